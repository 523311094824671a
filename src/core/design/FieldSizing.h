#pragma once

#include "LengthMode.h"
#include "PumpRating.h"
#include "SizingResults.h"

#include "core/base/Notice.h"

#include <functional>

// How the bores or trenches of a field affect each other.
struct Neighbours {
    double temperaturePenalty = 0; // °F by which the neighbours make the ground colder over the years
    // How much neighbouring bores add to the ground's thermal resistance within a month, in h·ft·°F/Btu.
    double monthlyResistance = 0;
};

// The thermal properties of a field. With them, findLengths finds the length for given temperatures, and
// findTemperatures finds the temperatures for a given length.
struct LoopField {
    Sides<double> resistance;        // thermal resistance between fluid and ground, h·ft·°F/Btu
    // Raises the ground's resistance to the peak load, because some heat flows between the two legs of a U-tube.
    double shortCircuitFactor = 1;
    Sides<double> groundTemperature; // temperature of the undisturbed ground, °F
    Sides<double> pipePerFoot{1, 1}; // ft of straight pipe that have the same effect as one foot of the field
    std::function<Neighbours(double totalLength)> neighbours;
    Text failureText = Text::FixedLengthFailed; // the message if a given field is too small for the loads
};

// Calculates the length in ft that the field needs for cooling and for heating. If a side fails, its length is 0 and a
// notice gives the reason. The field will be built with the longer of the two lengths. Therefore the annual load is
// calculated with the heat pumps at the temperatures that such a field reaches.
Sides<double> findLengths(SizingResults &, const LoopField &, const LoopTemperatures &, const DesignDocument &,
                          const HybridShare &, PumpRating &, std::vector<Notice> &);

// Returns whether an inlet temperature is possible in a ground loop: from 0 to 212 °F. With any other temperature, the
// calculation fails for this side. impossibleInletNotice returns the notice for this case.
bool isPossibleInlet(double temperature);
Notice impossibleInletNotice(Text message = Text::FixedLengthFailed);

// Calculates the temperatures that a field of this length reaches at the design loads. They are found step by step. In
// each step, the heat pumps are rated again, because their power depends on the temperature. If a side has no load or
// fails, it keeps the inlet temperature that the user typed.
void findTemperatures(LoopTemperatures &, SizingResults &, const LoopField &, double totalLength,
                      const Sides<double> &startTemp, const DesignDocument &, const HybridShare &, PumpRating &,
                      std::vector<Notice> &);

// Calculates the temperatures of a given field. They depend on the annual load of the ground, and this load depends on
// how the heat pumps are rated. So `calculate` runs twice: first with heat pumps rated at fixed start temperatures,
// then with heat pumps rated at the temperatures that the first run found. More runs would hardly change the result,
// and in a field that is much too short they would diverge. If the second run fails, returns the result of the first
// one.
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
