#pragma once

#include "core/finance/FinanceDocument.h"
#include "platform/Chart.h"

enum class FinanceGraph { LifecycleVariable, Annual, Analysis, LifecycleFixed };

// The geothermal system against the current conventional one, as bars. Credits point upwards like costs.
ChartData financeChart(const FinanceDocument &, FinanceGraph, Units);
