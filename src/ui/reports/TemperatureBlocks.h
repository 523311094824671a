#pragma once

#include "ReportRows.h"

#include "core/design/borehole/BoreholeResults.h"

// Tables with the results of a bore field's last simulation. If there was no simulation, the
// tables have heads, but no values.
namespace report {

Table inletTemperatureExtremes(const BoreholeResults &results, Units units);
Table timeStepLegend();
Table timeSteps(const BoreholeResults &results, Units units); // one row for each month or hour

}
