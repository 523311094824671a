#pragma once

#include "BoreholeDocument.h"

#include "core/base/Notice.h"
#include "core/design/PumpRating.h"

// The outcome of a calculation, to be taken over whole or not at all.
struct BoreholeRun {
    bool completed = false;            // else refused, failed or cancelled: the notices say why
    std::vector<Notice> notices;       // in the order to be shown
    BoreholeResults results;
    Sides<double> inletTemp{}, outletTemp{}; // °F; in fixed-length mode the inlet temperatures are a result
    int numberOfBoreholes = 0;
    HybridShare share;
};

// Calculate in the document's design mode. A plain Calculate passes an empty share.
BoreholeRun calculateBorehole(const BoreholeDocument &, const HybridShare &, PumpRating &, RunControl &,
                              bool residential = false);

// The single runs behind it: the design day, and the simulations of an already sized field.
BoreholeRun sizeBorehole(const BoreholeDocument &, const HybridShare &, PumpRating &, RunControl &,
                         bool residential = false);
BoreholeRun simulateMonthly(const BoreholeDocument &, PumpRating &, RunControl &);
BoreholeRun simulateHourly(const BoreholeDocument &, PumpRating &, RunControl &);

// Puts a completed run into the document and among its saved results; leaves it alone after any other.
void takeRun(BoreholeDocument &, BoreholeRun &&);

// What a change of the design mode does: no results, lengths and saved results stay.
void clearResults(BoreholeDocument &);
