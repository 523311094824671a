#pragma once

#include "BoreholeDocument.h"

#include "core/design/FixedLength.h"

// The outcome of a calculation, to be taken over whole or not at all.
struct BoreholeRun : LoopTemperatures {
    bool completed = false;      // else refused or cancelled: the notices say why
    std::vector<Notice> notices; // in the order to be shown
    BoreholeResults results;
    int numberOfBoreholes = 0;
    HybridShare share;
};

// Calculate in the document's design mode: bore length for given temperatures, temperatures for a given length, or the
// simulation of a field month by month or hour by hour. A plain Calculate passes an empty share.
BoreholeRun calculateBorehole(const BoreholeDocument &, const HybridShare &, PumpRating &, RunControl &,
                              bool residential = false);

// A simulation of the field as it was last sized.
BoreholeRun simulateBorehole(const BoreholeDocument &, bool hourly, PumpRating &, RunControl &);

// How the entering temperatures of the fixed field develop over the prediction time; without steps when that is shorter
// than a year or the user cancelled.
struct DesignDayCurve {
    std::vector<TimeStep> timeSteps;
    std::vector<Notice> notices;
};
DesignDayCurve designDayCurve(const BoreholeDocument &, PumpRating &, RunControl &, bool residential = false);

// Puts a completed run into the document and among its saved results; any other run changes nothing.
void takeRun(BoreholeDocument &, BoreholeRun &&);

// What a change of the design mode does: no results, but the lengths and the saved results stay.
void clearResults(BoreholeDocument &);
