#pragma once

#include "CirculationPumpInfo.h"
#include "PipingQuantities.h"

#include "core/base/TextTable.h"

#include <vector>

// The list of circulation pumps. PumpLinks.h links pumps to elements of the piping.

namespace quantity {
inline constexpr Quantity requiredFlow{.factor = pipingFlow.factor, .english = "###0.0", .metric = "###0.00",
                                       .englishUnit = pipingFlow.englishUnit, .metricUnit = pipingFlow.metricUnit};
inline constexpr Quantity requiredHead{.factor = head.factor, .english = "###0.0", .metric = "###0.00",
                                       .englishUnit = head.englishUnit, .metricUnit = head.metricUnit};
}

using PumpList = std::vector<CirculationPumpInfo>;

// Adds a copy of a pump to the end of the list. The copy serves no element. It gets a new name, such as "Pump 3" for
// the third pump.
void appendCopyOfPump(PumpList &, int place);
void sortPumps(PumpList &); // sorts by name, with capital letters before small ones

double totalCircPumpPower(const PumpList &); // returns the electrical power in kW
TextTable pumpSummary(const PumpList &, Units);
