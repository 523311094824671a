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

// Adds a copy of a pump to the end of the list. The copy serves no element. It gets a new name, such as "Pump 3" for
// the third pump.
void copyPump(PumpList &, int place);
void sortPumps(PumpList &); // sorts by name, with capital letters before small ones

double totalCircPumpPower(const PumpList &); // returns the electrical power in kW
TextTable pumpSummary(const PumpList &, Units);
