#pragma once

#include "BoreholeDocument.h"

// How strongly the ground around the bores answers after the prediction time, over the whole field and its
// surroundings.
struct GFunctionMap {
    static constexpr int size = 135;  // cells along each side; the middle of the field lies in the middle one
    std::vector<float> z;             // size × size, across first, from the weakest answer (0) to the strongest (1)
    double boreLength = 0;            // ft, of one bore
};

GFunctionMap gFunctionMap(const BoreholeDocument &);
