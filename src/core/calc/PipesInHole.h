#pragma once

#include "core/base/Notice.h"
#include "core/base/Units.h"

enum UTubeConfiguration { singleUTube, doubleUTube, tripleUTube };
enum PipePlacement { closeTogether, averagePlacement, alongOuterWall };

inline int numberOfUTubes(UTubeConfiguration configuration) { return configuration + 1; }

// Of the grout or concrete around pipes, h·ft·°F/Btu. `ratio` is the hole's diameter over the pipe's.
double fillingResistance(PipePlacement, double ratio, double conductivity);

// U-tubes in a borehole, or in the hollow of a pile. Diameters in inches.
struct PipesInHole {
    double holeDiameter, outerDiameter;
    int uTubes;

    double bundle() const; // the diameter that the pipes need
    bool fit() const;
    Notice misfit(Units) const; // tells both diameters
};
