#pragma once

#include "core/finance/FinanceDocument.h"
#include "platform/Report.h"

// Adds all inputs of an analysis to the report, written as in their boxes.
void addInputs(report::Report &, const FinanceInputs &, Units, bool withConventionalSystems);

QString conventionalTitle(int index); // "Alternate System 2"
