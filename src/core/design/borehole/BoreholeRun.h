#pragma once

#include "BoreholeDocument.h"

#include "core/design/SizingRun.h"

// Returns the positions of the bores, from the rows of the pattern or from the grid file.
modGFunction::BoreField fieldOf(const BoreholeDocument &);

struct BoreholeRun : SizingRun<BoreholeResults> {
    int numberOfBoreholes = 0;
};

// Calculates a design in its design mode. This finds the bore length for given temperatures, finds the temperatures of
// a given field, or simulates a given field month by month or hour by hour. The Calculate button passes an empty share
// for tower and boiler.
BoreholeRun calculateBorehole(const BoreholeDocument &, const HybridShare &, PumpRating &, RunControl &);

// Calculates BoreholeResults::lengthByGFunction for a design that was opened from a file, because files have
// no line for this value.
std::optional<double> lengthByGFunction(const BoreholeDocument &, PumpRating &);

// Returns the message that monthly and hourly loads must be entered in the average block.
Notice noticeOfMissingAverageBlock(bool residential);

// Simulates a given field with the loads and flows of its latest results, without calculating the design day again.
BoreholeRun simulateBorehole(const BoreholeDocument &, bool hourly, PumpRating &, RunControl &);

DesignDayCurve designDayCurve(const BoreholeDocument &, PumpRating &, RunControl &);

// The results of a design in each design mode up to its own. Tower and boiler have the same share in all modes. Hours
// are simulated for only one year.
struct ModeRuns {
    std::array<SavedResults, 3> saved;
    BoreholeRun run; // for the design's own mode, with the notices of all modes
};
ModeRuns calculateModes(const BoreholeDocument &, PumpRating &, RunControl &);

// Copies the results of a completed run to the document and to `saved`. Any other run changes nothing.
void applyRun(BoreholeDocument &, BoreholeRun &&);
