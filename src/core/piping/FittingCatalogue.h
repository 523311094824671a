#pragma once

#include "PipingUnit.h"

#include <QStringList>

// The catalogue's fitting types have the numbers 0 to 13: seven for socket fusion, then seven for butt fusion.
inline constexpr int catalogueFittingCount = 14;

// Returns "None", "Other" and the names of the catalogue's types.
QStringList listOfFittingNames();
// Convert between the number of a fitting type and its index in listOfFittingNames().
constexpr int indexOfFittingType(int fittingTypeID)
{
    return fittingTypeID - PipeFitting::none;
}
constexpr int fittingTypeAt(int index)
{
    return index + PipeFitting::none;
}

// Returns the length of pipe in ft that has the same pressure drop as the fitting. Returns 0 if the catalogue doesn't
// list the fitting for this pipe. It has only SDR11 pipes from 5/8 to 12 in., and fewer sizes for some fittings.
double catalogueEquivalentLengthOrZero(int fittingTypeID, CataloguePipe);
