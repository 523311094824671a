#pragma once

#include "CirculationPumpInfo.h"
#include "PipingQuantities.h"

#include "core/base/TextTable.h"

#include <vector>

// The circulation pumps as a list; what joins them to elements is in PumpLinks.h.

namespace quantity {
inline constexpr Quantity requiredFlow{0, pipingFlow.factor, "###0.0", "###0.00", pipingFlow.englishUnit,
                                       pipingFlow.metricUnit};
inline constexpr Quantity requiredHead{0, head.factor, "###0.0", "###0.00", head.englishUnit, head.metricUnit};
}

using PumpList = std::vector<CirculationPumpInfo>;

void copyPump(PumpList &, int place); // to the end, unlinked, and named by its place there
void sortPumps(PumpList &);           // by the codes of their names' characters

double totalCircPumpPower(const PumpList &); // kW of input
TextTable pumpSummary(const PumpList &, Units);
