#pragma once

#include "PipingUnit.h"

#include <QStringList>

// The catalogue's fitting types have the numbers 0 to 13: seven for socket fusion, then seven for butt fusion.
inline constexpr int catalogueFittingCount = 14;

// Returns "None", "Other" and the names of the catalogue's types. The index of a type in this list is its
// number minus PipeFitting::none.
QStringList listOfFittingNames();

// Returns the length of pipe in ft that has the same pressure drop as the fitting. Returns 0 for pipes that the
// catalogue doesn't list: it has only SDR11 pipes from 5/8 to 12 in.
double catalogueEquivalentLength(int fittingTypeID, CataloguePipe);
