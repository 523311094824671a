#pragma once

#include <QStringList>

// What tabs and reports call the choices of a design, by their stored numbers. Plain runs of texts are in TextLists.h.
QStringList uTubeNames();        // uTubeConfiguration
QStringList pileSizeNames();     // pileSizeIndex; 0 is "Other"
QStringList soilTypeNames();     // soilType; the last is "Other"
QStringList headerSoilNames();   // soilType around the headers of a surface-water design
QStringList circuitStyleNames(); // loopStyle
