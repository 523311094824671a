#pragma once

#include "core/base/Units.h"

enum class TimeMode { DesignDay, Monthly, Hourly }; // how a borehole design is calculated

// One month or hour of a simulation. Heat is per foot of bore and positive when taken out of the ground.
struct TimeStep {
    int timeCountIn = 0;      // from 1
    double Qin = 0;           // Btu/(h·ft)
    Sides<double> sidePower{}; // kWh
    double TBoreIn = 0, TfIn = 0, ExWTIn = 0, EWTIn = 0, MinEWTIn = 0, MaxEWTIn = 0; // °F

    double PowerIn() const { return sidePower[cooling] + sidePower[heating]; }
    bool operator==(const TimeStep &) const = default;
};
