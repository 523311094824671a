#pragma once

#include "core/base/Units.h"

enum class TimeMode { DesignDay, Monthly, Hourly }; // how a borehole design is calculated

// One month or hour of a simulation. Qin is the heat taken from the ground per foot of bore. It is negative if heat
// flows into the ground.
struct TimeStep {
    int timeCountIn = 0;      // from 1
    double Qin = 0;           // Btu/(h·ft)
    Sides<double> sidePower{}; // kWh
    // Temperatures in °F. TBoreIn is that of the bore's wall, and TfIn the mean of the fluid. The fluid leaves the heat
    // pumps with ExWTIn and enters them with EWTIn. MinEWTIn and MaxEWTIn are the extremes of EWTIn.
    double TBoreIn = 0, TfIn = 0, ExWTIn = 0, EWTIn = 0, MinEWTIn = 0, MaxEWTIn = 0;

    double PowerIn() const { return sidePower[cooling] + sidePower[heating]; }
    bool operator==(const TimeStep &) const = default;
};
