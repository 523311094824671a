#pragma once

#include "FinanceDocument.h"

// Analyses are saved as .fin files. The files don't contain the information on project and client. They contain the
// results, but openFinanceFile skips these, so calculate them again after opening. If reading fails, the error names
// the path and the line.
FinanceDocument openFinanceFile(const QString &path);
void saveFinanceFile(const FinanceDocument &, const QString &path);

// The defaults file contains the rates, costs and options with which new analyses start. If reading it fails, the
// values before the faulty line are still applied.
void ReadINIFile(FinanceDocument &, const QString &path);
void saveINIFile(const FinanceDocument &, const QString &path);
