#pragma once

#include "BoreholeDocument.h"

// A map of the field and the ground around it. It shows how strongly each place responds to the heat of the bores at
// the end of the prediction time.
struct GFunctionMap {
    static constexpr int size = 135;  // cells along each side; the middle cell is the middle of the field
    std::vector<float> z;             // row by row, from the weakest response (0) to the strongest (1)
    double boreLength = 0;            // ft, of each bore
};

GFunctionMap gFunctionMap(const BoreholeDocument &);
