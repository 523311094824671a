#pragma once

#include "DesignDocument.h"

// Where the search for a given field's temperatures starts, °F: for a calculation; for a year of its curve, and in a
// horizontal design until it is calculated.
inline constexpr Sides<double> fixedLengthStart{90, 40}, mildFixedLengthStart{85, 40};

// In fixed-length mode the field is given and the fluid temperatures follow from it. The designed ones wait meanwhile.
void switchFixedLength(DesignDocument &, bool on, const Sides<double> &startTemp = fixedLengthStart);
