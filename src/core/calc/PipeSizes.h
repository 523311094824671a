#pragma once

#include <QString>

enum PipeFace { pipeOutside, pipeInside }; // the places of a pipe's two diameters
enum PileMeasure { pileDiameter, pileWall };

// Places in the lists of pipe types, pipe sizes and piles.
inline constexpr int pipeSDR11 = 1, pipeRAUPEX = 5, pipeCopper = 6;
inline constexpr int threeQuarterInchPipe = 3, oneInchPipe = 4, oneAndAQuarterInchPipe = 5, oneAndAHalfInchPipe = 6,
                     fiveInchPipe = 12;
inline constexpr int pileOfTheUser = 0, smallestPile = 1, largestPile = 8; // the user's measures are typed

// The built-in catalogue of pipes: 27 types (0 "SDR9" ... 26 "SDR32.5") in 24 nominal sizes (0 "3/8 in." ... 23 "24
// in.").
namespace modPipeDiameterList {

inline constexpr int typeCount = 27, sizeCount = 24;

// In inches. -1 where the type lacks the size; error 9 outside the catalogue.
double GetPipeDimension(PipeFace, int size, int type);
bool isMade(int size, int type);     // the type comes in that size
QString sizeFault(int size, int type); // a sentence that says which size the type lacks; empty for a pipe that is made

int GetPipeTypeIndex(const QString &name); // SDR11 for a name that is none
QString GetPipeTypeName(int type);
int GetPipeSizeIndex(const QString &name); // 1 in. for a name that is none
double GetPipeConductivity(int type);      // of the wall, Btu/(h·ft·°F)

}

namespace modPileDiameterList {

int GetPileSizeIndex(const QString &name);      // "300mm | 60mm" ... "1000mm | 130mm", else the user's
double GetPileDimension(PileMeasure, int size); // in mm

}
