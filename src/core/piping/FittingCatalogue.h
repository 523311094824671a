#pragma once

#include "PipingUnit.h"

#include <QStringList>

inline constexpr int catalogueFittingCount = 14; // the types 0 to 13: seven for socket fusion, seven for butt fusion

// "None", "Other" and those of the catalogue: a type stands at its number less PipeFitting::none.
QStringList listOfFittingNames();

// In ft. Only SDR11 from 5/8 to 12 in. has any; all else is 0.
double catalogueEqvLength(int fittingTypeID, CataloguePipe);
