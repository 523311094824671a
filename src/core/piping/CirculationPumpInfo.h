#pragma once

#include "core/base/Arithmetic.h"

#include <QString>
#include <array>

struct CirculationPumpInfo {
    QString name;
    QString associationKey; // key of the element that the pump serves; empty: none
    QString associatedName; // the element's name when the pump was linked to it
    double pumpPower = 0;            // kW at the shaft; typed, not calculated from flow and head
    double pumpMotorEfficiency = 85; // percent
    double flowRate = 0;             // gpm
    double pressureDrop = 0;         // ft of head
    std::array<double, 8> coefficients{}; // of a pump curve; read and saved, but not used

    double inputPower() const { return quotientOrZero(pumpPower, pumpMotorEfficiency / 100); } // electrical, in kW
    bool operator==(const CirculationPumpInfo &) const = default;
};
