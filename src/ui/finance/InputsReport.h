#pragma once

#include "core/finance/FinanceDocument.h"
#include "platform/Report.h"

// Every input of an analysis, as its box reads.
void addInputs(report::Report &, const FinanceInputs &, Units, bool withConventionalSystems);

QString conventionalTitle(int index); // "Alternate System 2"
