#pragma once

#include "core/finance/FinanceDocument.h"
#include "platform/Chart.h"

enum class FinanceGraph { LifecycleVariable, Annual, Analysis, LifecycleFixed };

// Returns a bar chart that compares the geothermal system with the conventional system that is selected in the window.
// The bars of credits point upwards like those of costs, although credits reduce the total.
ChartData financeChart(const FinanceDocument &, FinanceGraph, Units);
