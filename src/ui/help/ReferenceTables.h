#pragma once

#include "core/base/Units.h"

// The tables of the help pages as HTML, made from the data and functions that the calculations use.

QString fluidTables(Units);
QString pipeLinks(); // to the table of each type
QString pipeTables(Units);
QString boreholeResistanceTable(Units); // of a new design's U-tube, by grout, bore and placement
QString soilTable(Units);
QString swingTable(Units); // what is left of the yearly wave, by soil and depth
QString conversionTable();
QString fuelTable(); // CO2 from burning them, in both unit systems
QString runningTimeTable(Units);
