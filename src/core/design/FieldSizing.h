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

// What a calculation returns besides the results of the design.
struct SizingOutcome {
    // The temperatures of the fluid, in °F: those for which a length was found, or those that a given field reaches.
    LoopTemperatures temperatures;
    // Whether the design can store the results. False if the user cancelled, or if a notice says why there are none.
    // If the calculation found no result for a side, SizingResults::failed says so, and the results are stored.
    bool mayBeStored = false;
    std::vector<Notice> notices; // messages for the user, in the order in which to show them
    HybridShare share;           // the share of cooling tower and boiler with which the loads were calculated
};

// The thermal properties of a field. With them, findLengths finds the length for given temperatures, and
// findTemperatures finds the temperatures for a given length.
struct LoopField {
    Sides<double> resistance;        // thermal resistance between fluid and ground, h·ft·°F/Btu
    // Raises the ground's resistance to the peak load, because some heat flows between the two legs of a U-tube.
    double shortCircuitFactor = 1;
    Sides<double> groundTemperature; // temperature of the undisturbed ground, °F
    // How many feet of straight pipe one foot of a slinky coil's trench replaces. 1 for straight pipes and bores.
    Sides<double> pipePerFoot{1, 1};
    std::function<Neighbours(double totalLength)> neighbours;
    Text failureText = Text::FixedLengthFailed; // the message if a given field is too small for the loads
};

// Calculates the length in ft that the field needs for cooling and for heating, if the fluid has the temperatures of
// `outcome`. If a side fails, its length is 0 and a notice gives the reason. The field will be built with the longer of
// the two lengths. Therefore the annual load is calculated with the heat pumps at the temperatures that such a field
// reaches.
Sides<double> findLengths(SizingResults &, SizingOutcome &outcome, const LoopField &, const DesignDocument &,
                          PumpRating &);

// Returns whether an inlet temperature is possible in a ground loop: from 0 to 212 °F. With any other temperature, the
// calculation fails for this side. impossibleInletNotice returns the notice for this case.
bool isPossibleInlet(double temperature);
Notice impossibleInletNotice(Text message = Text::FixedLengthFailed);

// Calculates the temperatures that a field of this length reaches at the design loads, and stores them in `outcome`.
// `results` already has the loads, and gets the power that the heat pumps draw at these temperatures. The search begins
// with the inlet temperatures startTemp. If a side has no load or fails, it keeps the inlet temperature that the user
// typed.
void findTemperatures(SizingResults &results, SizingOutcome &outcome, const LoopField &, double totalLength,
                      const Sides<double> &startTemp, const DesignDocument &, PumpRating &);

// Calculates the temperatures of a given field. They depend on the annual load of the ground, and this load depends on
// how the heat pumps are rated. So `calculate` runs twice: first with heat pumps rated at fixed start temperatures,
// then with heat pumps rated at the temperatures that the first run found. More runs would hardly change the result,
// and in a field that is much too short they would diverge. If a side fails in the second run, returns the result of
// the first one.
template <class Document, class Calculate>
auto calculateGivenFieldTwice(Document document, PumpRating &pumps, Calculate calculate)
{
    document.ZoneList = pumps.zonesRatedAt(fixedLengthStart);
    auto first = calculate(document);
    if (!first.mayBeStored)
        return first;
    document.ZoneList = pumps.zonesRatedAt(first.temperatures.inletTemp);
    auto second = calculate(document);
    return second.results.noSideFailed() ? second : first;
}
