#pragma once

#include "LengthMode.h"
#include "PumpRating.h"
#include "SizingResults.h"

#include "core/base/Notice.h"

#include <functional>

// How the bores or trenches of a field affect each other.
struct Neighbours {
    double temperaturePenalty = 0; // °F over the years; positive if the ground gets colder
    double monthlyResistance = 0;  // h·ft·°F/Btu that neighbours add to the ground's resistance in a month
};

// The thermal properties of a field. They serve to find its length for given temperatures, or the
// temperatures of a given field.
struct LoopField {
    Sides<double> resistance;        // between fluid and ground, h·ft·°F/Btu
    double shortCircuitFactor = 1;
    Sides<double> groundTemperature; // °F, undisturbed
    Sides<double> pipePerFoot{1, 1}; // ft of straight pipe with the same effect as one foot of the field
    std::function<Neighbours(double totalLength)> neighbours;
    Text failureText = Text::FixedLengthFailed; // the message if a given field can't hold the loads
};

// Calculates the length that the field needs for each side, in ft. If a side fails, its length is 0 and a notice is
// added. The longer field is the one to be built. So the annual load is calculated with heat pumps at the temperatures
// that they have in this field.
Sides<double> findLengths(SizingResults &, const LoopField &, const LoopTemperatures &, const DesignDocument &,
                          const HybridShare &, PumpRating &, std::vector<Notice> &);

// Returns whether an inlet temperature is possible in a ground loop: from 0 to 212 °F. For any other temperature, its
// side fails with the notice that impossibleInletNotice returns.
bool isPossibleInlet(double temperature);
Notice impossibleInletNotice(Text message = Text::FixedLengthFailed);

// Calculates the temperatures that a field of this length reaches at the design loads. The heat pumps are rated again
// at each temperature that is tried, because their power depends on it. A side without load and a side that fails keep
// the inlet temperature that the user typed.
void findTemperatures(LoopTemperatures &, SizingResults &, const LoopField &, double totalLength,
                      const Sides<double> &startTemp, const DesignDocument &, const HybridShare &, PumpRating &,
                      std::vector<Notice> &);

// Calculates a given field twice: with heat pumps rated at fixed start temperatures, then with heat pumps rated at the
// temperatures found. Otherwise the result would depend on how the heat pumps were rated before, because the annual
// load depends on them. More passes would hardly change the result, and they would diverge in a field that is much too
// short. If the second calculation fails, returns the result of the first one.
template <class Document, class Calculate>
auto calculateGivenField(Document document, PumpRating &pumps, Calculate calculate)
{
    document.ZoneList = pumps.zonesRatedAt(fixedLengthStart);
    auto first = calculate(document);
    if (!first.completed)
        return first;
    document.ZoneList = pumps.zonesRatedAt(first.inletTemp);
    auto second = calculate(document);
    return second.results.complete() ? second : first;
}
