#pragma once

#include "BoreholeDocument.h"

// A map of the field and the ground around it. It shows how strongly the bores have changed the temperature at each
// place by the end of the prediction time.
struct GFunctionMap {
    static constexpr int size = 135; // number of cells along each side; the field lies in the middle
    std::vector<float> z;            // how strongly each cell's temperature has changed, from 0 to 1, row by row
    double boreLength = 0;           // length of each bore, ft
};

GFunctionMap mapOfTemperatureChange(const BoreholeDocument &);
