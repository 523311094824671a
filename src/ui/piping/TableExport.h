#pragma once

#include <QStringList>

class ReviewTable;

// Asks for a file name and writes the table to this file as CSV, sorted as it is shown. The remarks get a line of
// their own below the column heads.
void exportTable(const ReviewTable &table, const QStringList &remarks);
