#pragma once

#include "core/base/Arithmetic.h"

#include <QString>
#include <array>

struct CirculationPumpInfo {
    QString name;
    QString associationKey; // the key of the piping element that the pump serves; empty if it serves none
    QString associatedName; // the name that this element had when the pump was linked to it
    double pumpPower = 0;   // the shaft power in kW, which the user types; it isn't calculated from flow and head
    double pumpMotorEfficiency = 85; // percent
    double flowRate = 0;             // gpm
    double pressureDrop = 0;         // ft of head
    std::array<double, 8> coefficients{}; // the coefficients of a pump curve: files contain them, but nothing uses them

    // Returns the electrical power in kW.
    double inputPower() const { return quotientOrZero(pumpPower, pumpMotorEfficiency / 100); }
    bool operator==(const CirculationPumpInfo &) const = default;
};
