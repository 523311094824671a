#pragma once

#include "ReportRows.h"

#include "core/design/borehole/BoreholeResults.h"

// What the last simulation of a bore field found. Without one the tables have their heads and no figures.
namespace report {

Table inletExtremes(const BoreholeResults &results, Units units);
Table timeStepKey();
Table timeSteps(const BoreholeResults &results, Units units); // every month or hour

}
