#pragma once

#include "core/base/Notice.h"
#include "core/base/Units.h"

// U-tubes in a borehole, or in the hollow of a pile. Diameters in inches.
struct PipesInHole {
    double holeDiameter, outerDiameter;
    int uTubes;

    double bundle() const; // the diameter that the pipes need
    bool fit() const;
    Notice misfit(Units) const; // tells both diameters
};
