#pragma once

#include "core/base/Units.h"

// These functions return the tables of the help pages as HTML. The calculations use the same data and functions.

QString fluidTables(Units);
QString pipeLinks(); // links to the tables of all pipe types
QString pipeTables(Units);
QString boreholeResistanceTable(Units); // for a new design's U-tube, by bore, grout and placement of the pipes
QString soilTable(Units);
QString swingTable(Units); // how much of the yearly temperature swing is left, by soil and depth
QString conversionTable();
QString fuelTable(); // CO2 emissions of the fuels, in both unit systems
QString runningTimeTable(Units);
