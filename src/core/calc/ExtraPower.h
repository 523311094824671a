#pragma once

#include <array>

// What a system draws besides its heat pumps, kW. A motor has its input and behind it the power at its shaft.
using ExtraPower = std::array<double, 7>;
enum ExtraPowerPlace {
    circulationPumps, circulationPumpsShaft,
    additionalPower,
    towerPump, towerPumpShaft,
    towerFan, towerFanShaft
};
