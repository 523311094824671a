#pragma once

#include "DesignDocument.h"

// The inlet temperatures in °F with which the search for the temperatures of a given field starts. Calculate starts
// with fixedLengthStart. The curve over the years starts with mildFixedLengthStart, which a horizontal design also
// shows until it is calculated.
inline constexpr Sides<double> fixedLengthStart{90, 40}, mildFixedLengthStart{85, 40};

// Switches Fixed Length or Fixed Area on or off. While it is on, the field is given and its temperatures are
// calculated. The typed temperatures are kept and apply again when it is switched off.
void switchFixedLength(DesignDocument &, bool on, const Sides<double> &startTemp = fixedLengthStart);
