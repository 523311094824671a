#pragma once

#include "core/finance/FinanceDocument.h"
#include "platform/Chart.h"

enum class FinanceGraph { LifecycleVariable, Annual, Analysis, LifecycleFixed };

// Returns a bar chart that compares the geothermal system with the current conventional system. Credits also have bars
// that point upwards, although they reduce the costs.
ChartData financeChart(const FinanceDocument &, FinanceGraph, Units);
