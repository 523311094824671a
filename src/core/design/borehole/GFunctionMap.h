#pragma once

#include "BoreholeDocument.h"

// A map of the temperature in the field and in the ground around it, see mapOfTemperatureChange.
struct GFunctionMap {
    static constexpr int size = 135; // number of cells along each side; the field lies in the middle
    std::vector<float> z;            // how strongly each cell's temperature has changed, from 0 to 1, row by row
    double boreLength = 0;           // length of each bore, ft
};

// Calculates a picture of the field seen from above, with the ground around it: how strongly the bores have changed the
// temperature at each place by the end of the prediction time. The values go from 0 where they have changed it least to
// 1 where they have changed it most. Without bores, all values are 0.
GFunctionMap mapOfTemperatureChange(const BoreholeDocument &);
