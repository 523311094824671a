#pragma once

#include "core/base/Units.h"

enum class TimeMode { DesignDay, Monthly, Hourly }; // how a borehole design is calculated

// One month or hour of a simulation. The ending "In" of some names has no meaning.
struct TimeStep {
    int timeCountIn = 0;       // number of the month or hour; the first one is 1
    double Qin = 0;            // heat taken from the ground, Btu/h per foot of bore; negative if heat flows into it
    Sides<double> sidePower{}; // kWh that the heat pumps use in this step
    // Temperatures in °F. TBoreIn is the temperature at the wall of the bore, TfIn the mean of the fluid. The fluid
    // enters the heat pumps with EWTIn and leaves them with ExWTIn. During the peak loads of a month, EWTIn falls to
    // MinEWTIn or rises to MaxEWTIn.
    double TBoreIn = 0, TfIn = 0, ExWTIn = 0, EWTIn = 0, MinEWTIn = 0, MaxEWTIn = 0;

    double PowerIn() const { return sidePower[cooling] + sidePower[heating]; }
    bool operator==(const TimeStep &) const = default;
};
