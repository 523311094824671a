#pragma once

#include "core/base/Notice.h"
#include "core/base/Units.h"

enum UTubeConfiguration { singleUTube, doubleUTube, tripleUTube };
enum PipePlacement { closeTogether, averagePlacement, alongOuterWall };

inline int numberOfUTubes(UTubeConfiguration configuration) { return configuration + 1; }

// Returns the thermal resistance of the grout or concrete around pipes, in h·ft·°F/Btu. `diameterRatio` is the diameter
// of the hole divided by that of the pipe.
double fillingResistance(PipePlacement, double diameterRatio, double conductivity);

// The U-tubes in a borehole or in a hollow pile. Diameters are in inches.
struct PipesInHole {
    double holeDiameter, outerDiameter;
    int uTubes;

    double totalDiameter() const; // an estimate of the diameter that the hole must have
    bool fit() const;

    // Returns a message which says that the pipes don't fit, without testing whether this is true. It gives the
    // diameter of the hole and the one that the pipes need.
    Notice pipesDoNotFitNotice(Units) const;
};
