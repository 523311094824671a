#pragma once

#include <QStringList>

// Return the names of the options from which the user chooses, for tabs and reports. A document stores the index of the
// chosen name. More such lists are in TextLists.h.
QStringList uTubeNames();        // for uTubeConfiguration
QStringList pileSizeNames();     // for pileSizeIndex; the first name is "Other"
QStringList soilTypeNames();     // for soilType; the last name is "Other"
QStringList headerSoilNames();   // the soil around the header pipes: for the soilType of a SurfaceWaterDocument
QStringList circuitStyleNames(); // for the loopStyle of a SurfaceWaterDocument
