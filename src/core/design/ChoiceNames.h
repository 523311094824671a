#pragma once

#include <QStringList>

// The names of a design's choices, for tabs and reports. The document stores the index of the chosen name. More such
// lists are in TextLists.h.
QStringList uTubeNames();        // for uTubeConfiguration
QStringList pileSizeNames();     // for pileSizeIndex; the first name is "Other"
QStringList soilTypeNames();     // for soilType; the last name is "Other"
QStringList headerSoilNames();   // for the soilType of a SurfaceWaterDocument
QStringList circuitStyleNames(); // for loopStyle
