#pragma once

#include "BoreholeDocument.h"

#include "core/design/SizingRun.h"

modGFunction::BoreField fieldOf(const BoreholeDocument &); // of its rows or its grid file

struct BoreholeRun : SizingRun<BoreholeResults> {
    int numberOfBoreholes = 0;
};

// Calculate in the document's design mode: bore length for given temperatures, temperatures for a given length, or the
// simulation of a field month by month or hour by hour. A plain Calculate passes an empty share.
BoreholeRun calculateBorehole(const BoreholeDocument &, const HybridShare &, PumpRating &, RunControl &);

// What the results of a design hold of it, for one that was opened: its file has no line for that.
std::optional<double> gFunctionLength(const BoreholeDocument &, PumpRating &);

// Where simulations get their loads from, to whoever linked the design to the zone manager.
Notice monthsInAverageBlock(bool residential);

// A simulation of the field as it was last sized.
BoreholeRun simulateBorehole(const BoreholeDocument &, bool hourly, PumpRating &, RunControl &);

DesignDayCurve designDayCurve(const BoreholeDocument &, PumpRating &, RunControl &);

// The design in each mode up to its own, with one set of shares; hours are simulated for a single year.
struct ModeRuns {
    std::array<SavedResults, 3> saved;
    BoreholeRun run; // in the design's own mode, with the notices of all
};
ModeRuns calculateModes(const BoreholeDocument &, PumpRating &, RunControl &);

// Puts a completed run into the document and among its saved results; any other run changes nothing.
void takeRun(BoreholeDocument &, BoreholeRun &&);
