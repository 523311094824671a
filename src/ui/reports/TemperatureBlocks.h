#pragma once

#include "ReportRows.h"

#include "core/design/borehole/BoreholeResults.h"

// Tables with the results of a bore field's last simulation. If there was no simulation, the
// tables have heads, but no values.
namespace report {

// Returns the highest and the lowest inlet temperature, for average and for peak loads, each with its month or hour.
Table inletTemperatureExtremes(const BoreholeResults &results, Units units);
Table timeStepLegend(); // explains two column heads of timeSteps()
Table timeSteps(const BoreholeResults &results, Units units); // one row for each month or hour

}
