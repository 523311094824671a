#pragma once

#include "CirculationPumpInfo.h"
#include "PipingQuantities.h"

#include "core/base/TextTable.h"

#include <vector>

// The list of circulation pumps. PumpLinks.h links pumps to elements of the piping.

namespace quantity {
inline constexpr Quantity requiredFlow{0, pipingFlow.factor, "###0.0", "###0.00", pipingFlow.englishUnit,
                                       pipingFlow.metricUnit};
inline constexpr Quantity requiredHead{0, head.factor, "###0.0", "###0.00", head.englishUnit, head.metricUnit};
}

using PumpList = std::vector<CirculationPumpInfo>;

// Appends a copy of a pump. The copy serves no element, and its name has the number of its place in the list.
void copyPump(PumpList &, int place);
void sortPumps(PumpList &); // by name, capital letters before small ones

double totalCircPumpPower(const PumpList &); // electrical, in kW
TextTable pumpSummary(const PumpList &, Units);
