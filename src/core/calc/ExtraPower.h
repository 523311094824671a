#pragma once

#include <array>

// The power that a system needs in addition to its heat pumps, in kW. For each motor there are two values: the electric
// power that it takes up, and the power at its shaft.
using ExtraPower = std::array<double, 7>;
enum ExtraPowerPlace {
    circulationPumps, circulationPumpsShaft,
    additionalPower,
    towerPump, towerPumpShaft,
    towerFan, towerFanShaft
};
