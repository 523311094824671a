#pragma once

#include <QStringList>

class ReviewTable;

// Asks for a file and writes the table into it as it stands, with the remarks in a line of their own.
void exportTable(const ReviewTable &table, const QStringList &remarks);
