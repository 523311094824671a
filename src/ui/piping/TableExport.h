#pragma once

#include <QStringList>

class ReviewTable;

// Asks for a file name and writes the table to this file as CSV. The rows are in the order in which the table shows
// them. Below the column heads is a line with the remarks, if there are any.
void exportTableToChosenFile(const ReviewTable &table, const QStringList &remarks);
