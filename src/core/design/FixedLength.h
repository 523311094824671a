#pragma once

#include "DesignDay.h"
#include "LengthMode.h"
#include "PumpRating.h"

#include "core/calc/GroundResponse.h"

// A given field of ground loops, for which the fluid temperatures are sought.
struct FixedField {
    double totalLength;                     // ft
    double resistance;                      // between fluid and ground, h·ft·°F/Btu
    double shortCircuitFactor = 1;
    Sides<double> groundTemperature;        // °F, undisturbed
    Sides<double> temperaturePenalty;       // °F
    modCalculations::Pulses groundResistance; // h·ft·°F/Btu
    int passes;                               // allowed to each side
};

struct LoopTemperatures {
    Sides<double> inletTemp, outletTemp; // °F, of the heat pumps
};

// The temperatures that the field reaches at the design loads, starting from those given. The heat pumps are rated anew
// at each of them, so the side's power and the temperature settle together. Returns the sides that failed, as those
// beyond 0 to 212 °F: they keep their start.
Sides<bool> solveFixedLength(LoopTemperatures &, DesignDay &, const FixedField &, const DesignDocument &,
                             const HybridShare &, PumpRating &, std::vector<Notice> &);

// The heat that the ground takes in a year depends on the heat pumps, which the zones bring along as they were rated
// last. A design of given length is therefore calculated with pumps rated where the solution starts and again with
// pumps rated at its result, so that it doesn't depend on what was calculated before. More passes would change nothing
// that is seen, or drive a field that is much too short beyond all bounds; when the second one fails, the first counts.
template <class Document, class Calculate>
auto settlePumps(Document document, PumpRating &pumps, Calculate calculate)
{
    document.ZoneList = pumps.zonesAt(fixedLengthStart);
    auto first = calculate(document);
    if (!first.completed)
        return first;
    document.ZoneList = pumps.zonesAt(first.inletTemp);
    auto second = calculate(document);
    return second.results.complete() ? second : first;
}
