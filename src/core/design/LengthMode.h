#pragma once

#include "DesignDocument.h"

// In fixed-length mode the field is given and the fluid temperatures follow from it. The designed ones are set aside
// meanwhile and return when the mode is left.
void switchFixedLength(DesignDocument &, bool on, const Sides<double> &startTemp = {90, 40}); // °F
