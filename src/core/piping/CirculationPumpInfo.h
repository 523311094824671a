#pragma once

#include "core/base/Arithmetic.h"

#include <QString>
#include <array>

struct CirculationPumpInfo {
    QString name;
    QString associationKey; // of the element whose flow and head it delivers; empty: none
    QString associatedName; // what that element was called when they were linked
    double pumpPower = 0;            // kW at the shaft, as typed: it doesn't follow from flow and head
    double pumpMotorEfficiency = 85; // percent
    double flowRate = 0;             // gpm
    double pressureDrop = 0;         // ft of head
    std::array<double, 8> coefficients{}; // room for a pump curve, in the file's order; nothing computes with it

    double inputPower() const { return quotientOrZero(pumpPower, pumpMotorEfficiency / 100); } // kW
    bool operator==(const CirculationPumpInfo &) const = default;
};
