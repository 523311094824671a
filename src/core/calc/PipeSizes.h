#pragma once

#include <QString>

enum PipeFace { pipeOutside, pipeInside }; // the places of a pipe's two diameters
enum PileMeasure { pileDiameter, pileWall };

// The built-in catalogue of pipes: 27 types (0 "SDR9" ... 26 "SDR32.5") in 24 nominal sizes (0 "3/8 in." ... 23 "24
// in.").
namespace modPipeDiameterList {

inline constexpr int typeCount = 27, sizeCount = 24;

// Outer (0) or inner (1) diameter in inches. -1 or 0 where the type lacks the size; error 9 outside the catalogue.
double GetPipeDimension(int which, int size, int type);

int GetPipeTypeIndex(const QString &name); // 1, "SDR11", for a name that is none
QString GetPipeTypeName(int type);
int GetPipeSizeIndex(const QString &name); // 4, "1 in. (25 mm)", for a name that is none
double GetPipeConductivity(int type);      // of the wall, Btu/(h·ft·°F)

}

namespace modPileDiameterList {

int GetPileSizeIndex(const QString &name); // 1 "300mm | 60mm" ... 8 "1000mm | 130mm", else 0
double GetPileDimension(int which, int size); // the pile's diameter (0) or its wall (1) in mm, for a size from 1 to 8

}
