#pragma once

#include "core/finance/FinanceDocument.h"
#include "platform/Report.h"

// Adds the inputs of an analysis to the report. The numbers have the same units and decimals as in the window.
void addInputs(report::Report &, const FinanceInputs &, Units, bool withConventionalSystems);

QString conventionalTitle(int index); // "Alternate System 2"
