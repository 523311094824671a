#pragma once

#include "BoreholeDocument.h"

#include "core/design/SizingRun.h"

// Returns the positions of the bores, from the rows of the pattern or from the grid file.
modGFunction::BoreField fieldOf(const BoreholeDocument &);

struct BoreholeRun : SizingRun<BoreholeResults> {
    int numberOfBoreholes = 0;
};

// Calculates a design in the way that the user has chosen. This finds the bore length for given temperatures, finds the
// temperatures of a given field, or simulates a given field by months or hours. The Calculate button passes a share of
// 0 % for cooling tower and boiler.
BoreholeRun calculateBorehole(const BoreholeDocument &, const HybridShare &, PumpRating &, RunControl &);

// Calculates the value for BoreholeResults::lengthByGFunction after a design was opened, because design files have no
// line for it. Returns nothing if this value isn't needed.
std::optional<double> lengthByGFunctionIfMuchLonger(const BoreholeDocument &, PumpRating &);

// Returns the message that monthly and hourly loads must be entered in the Average Block window. In Residential mode,
// the message also asks the user to choose Commercial first.
Notice noticeOfMissingAverageBlock(bool residential);

// Simulates a given field by months or hours. Uses the loads and flows of its latest results, and doesn't calculate the
// design day again.
BoreholeRun simulateBorehole(const BoreholeDocument &, bool hourly, PumpRating &, RunControl &);

InletTempsOverYears inletTempsOverYears(const BoreholeDocument &, PumpRating &, RunControl &);

struct ModeRuns {
    std::array<SavedResults, 3> saved; // the main results of each mode, for the table that compares them
    BoreholeRun runInChosenMode; // with the notices of all modes
};
// Calculates a design in several modes to compare their results: for the design day, then for months, then for hours,
// up to the mode that the user has chosen. Hours are simulated for only one year.
ModeRuns calculateModesToCompare(const BoreholeDocument &, PumpRating &, RunControl &);

// Moves the results of a run to the document, and adds them to `saved`. If the results may not be stored, changes
// nothing.
void storeRunAndUpdateInputs(BoreholeDocument &, BoreholeRun &&);
