#pragma once

#include "FinanceDocument.h"

// Analyses are saved as .fin files, without the project information. Their results are saved, but not read: they are
// calculated anew. If reading fails, the error names the path and the line.
FinanceDocument openFinanceFile(const QString &path);
void saveFinanceFile(const FinanceDocument &, const QString &path);

// The defaults file holds the rates, costs and options of the analysis that was saved last. New analyses start with
// them. If reading fails, the document keeps the values before the faulty line.
void ReadINIFile(FinanceDocument &, const QString &path);
void saveINIFile(const FinanceDocument &, const QString &path);
