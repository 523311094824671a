#pragma once

#include "FinanceDocument.h"

// An analysis as a .fin file. It holds no project information, and its results are not read: Calculate makes them anew.
// A failure to read names path and line.
FinanceDocument openFinanceFile(const QString &path);
void saveFinanceFile(const FinanceDocument &, const QString &path);

// The rates, costs and options of the analysis saved last, with which a new one starts.
void ReadINIFile(FinanceDocument &, const QString &path); // after a failure it holds the values before the faulty line
void saveINIFile(const FinanceDocument &, const QString &path);
