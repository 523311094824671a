#pragma once

#include <QString>

enum PipeFace { pipeOutside, pipeInside };
enum PileMeasure { pileDiameter, pileWall };

// Indexes in the lists of pipe types, pipe sizes and pile sizes. For userDefinedPile, the user types the pile's
// measures.
inline constexpr int pipeSDR11 = 1, pipeRAUPEX = 5, pipeCopper = 6;
inline constexpr int threeQuarterInchPipe = 3, oneInchPipe = 4, oneAndAQuarterInchPipe = 5, oneAndAHalfInchPipe = 6,
                     fiveInchPipe = 12;
inline constexpr int userDefinedPile = 0, smallestPile = 1, largestPile = 8;

// The built-in catalogue of pipes. Its 27 types go from 0 ("SDR9") to 26 ("SDR32.5"), and its 24 nominal sizes from 0
// ("3/8 in.") to 23 ("24 in.").
namespace modPipeDiameterList {

inline constexpr int typeCount = 27, sizeCount = 24;

// Returns the outer or inner diameter in inches, or -1 if the type isn't made in this size. Throws Subscript if the
// catalogue has no such type or size.
double GetPipeDimension(PipeFace, int size, int type);
bool isMade(int size, int type);
// Returns a message which says that the type isn't made in this size, or an empty text if it is. The message ends with
// a space, because callers add another sentence.
QString missingSizeMessage(int size, int type);

int GetPipeTypeIndex(const QString &name); // returns pipeSDR11 for an unknown name
QString GetPipeTypeName(int type);
int GetPipeSizeIndex(const QString &name); // returns oneInchPipe for an unknown name

// Returns the thermal conductivity of the pipe's wall in Btu/(h·ft·°F).
double GetPipeConductivity(int type);

}

namespace modPileDiameterList {

// Returns the index for a name such as "300mm | 60mm", or userDefinedPile for an unknown name.
int GetPileSizeIndex(const QString &name);

// Returns a measure of a listed pile in mm. The size is from smallestPile to largestPile.
double GetPileDimension(PileMeasure, int size);

}
