#pragma once

#include "LengthMode.h"
#include "PumpRating.h"
#include "SizingResults.h"

#include "core/base/Notice.h"

#include <functional>

// What the parts of a field do to each other.
struct Neighbours {
    double temperaturePenalty = 0; // °F, over the years; positive when the field grows colder
    double monthlyResistance = 0;  // h·ft·°F/Btu, beside that of a part alone
};

// A field of ground loops: its length is sought for given fluid temperatures, or these for a given length.
struct LoopField {
    Sides<double> resistance;        // between fluid and ground, h·ft·°F/Btu
    double shortCircuitFactor = 1;
    Sides<double> groundTemperature; // °F, undisturbed
    Sides<double> pipePerFoot{1, 1}; // what a foot of its length does, in feet of straight pipe
    std::function<Neighbours(double totalLength)> neighbours;
    Text tooSmall = Text::FixedLengthFailed; // what the user hears where a given one can't hold the loads
};

// The length that each side needs, ft. One without a length has failed, and the user hears why. The heat of the year is
// that of heat pumps at the temperatures that they meet in the longer field, which has milder ones for the other side.
Sides<double> findLengths(SizingResults &, const LoopField &, const LoopTemperatures &, const DesignDocument &,
                          const HybridShare &, PumpRating &, std::vector<Notice> &);

// Outside 0 to 212 °F it is no fluid of a ground loop, and the side fails with this message.
bool isPossibleInlet(double temperature);
Notice impossibleInlet(Text message = Text::FixedLengthFailed);

// The temperatures that a field of this length reaches at the design loads. The heat pumps are rated anew at each
// that is tried, so the side's power and the temperature settle together. A side without load keeps the temperature
// that the user typed, and so does one that fails.
void solveFixedLength(LoopTemperatures &, SizingResults &, const LoopField &, double totalLength,
                      const Sides<double> &startTemp, const DesignDocument &, const HybridShare &, PumpRating &,
                      std::vector<Notice> &);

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
