#pragma once

#include "DesignDocument.h"

// The temperatures of a given field are found step by step. These are the inlet temperatures in °F for the first step:
// fixedLengthStart for Calculate, and mildFixedLengthStart for the graph of the temperatures over the years.
inline constexpr Sides<double> fixedLengthStart{90, 40}, mildFixedLengthStart{85, 40};

// Switches Fixed Length or Fixed Area on or off. While this mode is on, the user fixes the size of the field, and its
// temperatures are calculated. Until the first calculation, the design shows startTemp as inlet temperatures. The typed
// inlet temperatures are kept and are used again when the mode is switched off.
void switchFixedLength(DesignDocument &, bool on, const Sides<double> &startTemp = fixedLengthStart);

// Call this when the results of a given field are removed. Until the next calculation, the design shows startTemp as
// inlet temperatures.
void forgetReachedTemperatures(DesignDocument &, const Sides<double> &startTemp = fixedLengthStart);
