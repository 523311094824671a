#pragma once

#include "core/base/Units.h"

// These functions return the tables of the help pages as HTML. They use the program's own data and formulas, so that
// the pages agree with its calculations.

QString fluidTablesHtml(Units);
QString pipeTableLinksHtml(); // links to the tables of all pipe types
QString pipeTablesHtml(Units);
// Returns the borehole resistances of a new design for several diameters, grouts and placements of the pipes.
QString boreholeResistancesHtml(Units);
QString soilPropertiesHtml(Units);
// Returns how much of the surface's yearly temperature swing remains at several depths, for each type of soil.
QString temperatureSwingByDepthHtml(Units);
QString unitConversionsHtml();
QString fuelEmissionsHtml(); // CO2 emissions of the fuels, in both unit systems
QString fullLoadHoursByRunningTimeHtml(Units);
