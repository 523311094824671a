#pragma once

#include "BoreholeDocument.h"

// A map of the field and the ground around it. It shows how strongly the bores have changed the temperature at each
// place by the end of the prediction time.
struct GFunctionMap {
    static constexpr int size = 135; // number of cells along each side; the field lies in the middle
    std::vector<float> z;            // the change of temperature in each cell, row by row, from 0 (weakest) to 1
    double boreLength = 0;           // length of each bore, ft
};

GFunctionMap gFunctionMap(const BoreholeDocument &);
