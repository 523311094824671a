#pragma once

#include "DesignDay.h"
#include "PumpRating.h"

#include "core/calc/GroundResponse.h"

#include <cmath>

// A given field of ground loops, for which the fluid temperatures are sought.
struct FixedField {
    double totalLength;                     // ft
    double resistance;                      // between fluid and ground, h·ft·°F/Btu
    double shortCircuitFactor = 1;
    Sides<double> groundTemperature;        // °F, undisturbed
    Sides<double> temperaturePenalty;       // °F
    modCalculations::Pulses groundResistance; // h·ft·°F/Btu
    int passes;                             // allowed to each side
    double lowest = -HUGE_VAL, highest = HUGE_VAL; // °F: a side beyond them fails
};

struct LoopTemperatures {
    Sides<double> inletTemp, outletTemp; // °F, of the heat pumps
};

// The temperatures that the field reaches at the design loads, starting from those given. The heat pumps are rated anew
// at each of them, so the side's power and the temperature settle together. A side that fails keeps its start.
void solveFixedLength(LoopTemperatures &, DesignDay &, const FixedField &, const DesignDocument &, const HybridShare &,
                      PumpRating &, std::vector<Notice> &);

// The heat that the ground takes in a year depends on the heat pumps, which the zones bring along as they were rated last.
// A design of given length is calculated again with pumps rated at its result until that stays, so that it doesn't depend
// on what was calculated before.
template <class Document, class Calculate>
auto settlePumps(Document document, PumpRating &pumps, Calculate calculate)
{
    constexpr int mostRuns = 10;
    constexpr double settled = 0.05; // °F
    for (int runs = 1;; ++runs) {
        auto run = calculate(document);
        const Sides<double> &reached = run.inletTemp, before = document.inletTemp;
        const bool same = std::abs(reached[0] - before[0]) < settled && std::abs(reached[1] - before[1]) < settled;
        if (same || !run.completed || runs == mostRuns)
            return run;
        document.ZoneList = pumps.zonesAt(reached);
        document.inletTemp = reached;
    }
}
