#pragma once

#include <array>

// The power in kW that a system needs in addition to its heat pumps. For each motor there are two values: the electric
// power that it draws, and the mechanical power at its shaft.
using ExtraPower = std::array<double, 7>;
enum ExtraPowerPlace {
    circulationPumps, circulationPumpsShaft,
    additionalPower,
    towerPump, towerPumpShaft,
    towerFan, towerFanShaft
};
