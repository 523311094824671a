#include "FieldSizing.h"

#include "core/base/Arithmetic.h"
#include "core/base/Texts.h"
#include "core/calc/RequiredLength.h"

#include <algorithm>

using modResource::GetResString;

static constexpr int passLimit = 100;

// Returns how the bores or trenches affect each other in a field of this length. Without a length, there is no effect.
static Neighbours effectOfNeighbours(const LoopField &field, double totalLength)
{
    return totalLength > 0 ? field.neighbours(totalLength) : Neighbours{};
}

// Returns how much colder the fluid is than the undisturbed ground, multiplied by the length of the field, in °F·ft.
// This product hardly depends on the length.
static double tempDropTimesLength(int side, const SizingResults &results, const LoopField &field,
                                  const Neighbours &neighbours, double totalLength)
{
    modCalculations::Pulses groundResistance = results.groundResistance;
    groundResistance[modCalculations::monthlyPulse] += neighbours.monthlyResistance;
    const double pipe = field.pipePerFoot[side];
    return modCalculations::degreeFeetNeeded(
               side, {field.resistance, field.shortCircuitFactor, results.peakLoad, results.peakDemand,
                      results.loadFactor, results.annualGroundLoad, groundResistance},
               neighbours.temperaturePenalty * totalLength * pipe) / pipe;
}

// Returns the temperature in °F at which the fluid enters the heat pumps if the field has this length. Uses the power
// of the heat pumps as it was rated last.
static double reachedInlet(int side, const LoopTemperatures &loop, const SizingResults &results, const LoopField &field,
                           const Neighbours &neighbours, double totalLength)
{
    return field.groundTemperature[side]
           - tempDropTimesLength(side, results, field, neighbours, totalLength) / totalLength
           + (loop.inletTemp[side] - loop.outletTemp[side]) / 2;
}

static Notice iterationNotice(Text text)
{
    return {text, "  " + GetResString(Text::Iterations) + " = " + QString::number(passLimit)};
}

// Repeats the calculation until the lengths and the annual load stay the same. A few passes are enough, because the
// length has little influence on the values that are calculated from it: the effect of neighbours within a month, and
// the temperature penalty multiplied by the length.
Sides<double> findLengths(SizingResults &results, const LoopField &field, const LoopTemperatures &loop,
                          const DesignDocument &document, const HybridShare &share, PumpRating &pumps,
                          std::vector<Notice> &notices)
{
    constexpr Sides<int> sign{-1, 1};
    // `difference` is the temperature difference in °F that moves the heat: fluid minus ground in cooling, and ground
    // minus fluid in heating.
    Sides<double> fluid, difference, lengths{};
    Sides<bool> possible;
    for (const int side : {cooling, heating}) {
        fluid[side] = (loop.inletTemp[side] + loop.outletTemp[side]) / 2;
        difference[side] = sign[side] * (field.groundTemperature[side] - fluid[side]);
        possible[side] = difference[side] > 0 && !results.failed[side];
    }
    SizingResults inLonger = results;
    LoopTemperatures reached = loop;
    Neighbours neighbours;
    double longer = 0;
    bool settled = false;
    for (int pass = 0; !settled && pass < passLimit; ++pass) {
        const double previousLoad = results.annualGroundLoad;
        results.annualGroundLoad = inLonger.annualGroundLoad =
            modCalculations::annualGroundLoad(results.annualLoadTonHours, inLonger.pumpCOP, share);
        const Sides<double> previous = lengths;
        // The calculation ends when both the lengths and the annual load stay the same. The lengths of two passes alone
        // could agree by chance.
        settled = std::abs(results.annualGroundLoad - previousLoad) <= 0.001 * std::ranges::max(results.peakLoad);
        for (const int side : {cooling, heating}) {
            const double drop = sign[side] * tempDropTimesLength(side, results, field, neighbours, longer);
            lengths[side] = possible[side] ? std::max(finiteValue(drop / difference[side]), 0.0) : 0;
            settled &= std::abs(lengths[side] - previous[side]) <= 0.001 * lengths[side];
        }
        longer = lengths[governingSide(lengths)];
        neighbours = effectOfNeighbours(field, longer);
        results.temperaturePenalty.fill(neighbours.temperaturePenalty);
        for (const int side : {cooling, heating}) {
            if (!possible[side] || longer == 0)
                continue;
            const double typed = loop.inletTemp[side],
                         inletTemp = reachedInlet(side, reached, inLonger, field, neighbours, longer);
            reached.inletTemp[side] = side == cooling ? std::min(inletTemp, typed) : std::max(inletTemp, typed);
        }
        reached.outletTemp =
            rerateForOutletTemps(inLonger, document, share, pumps.zonesRatedAt(reached.inletTemp), reached.inletTemp);
    }

    for (const int side : {cooling, heating}) {
        if (results.peakLoad[side] == 0 || difference[side] > 0)
            continue;
        results.failed[side] = true;
        const Text reason = side == cooling ? Text::CoolingFluidNotWarmer : Text::HeatingFluidNotColder;
        notices.push_back({reason, {}, Notice::Warning, {}, {fluid[side], field.groundTemperature[side]}});
    }
    if (!settled || (results.complete() && lengths == Sides<double>{})) {
        results.failed = {true, true};
        lengths = {};
        notices.push_back(iterationNotice(Text::DoesNotConverge));
    }
    results.heatCoolIndex = governingSide(lengths);
    return lengths;
}

bool isPossibleInlet(double temperature)
{
    return temperature >= 0 && temperature <= 212;
}

Notice impossibleInletNotice(Text message)
{
    return {message, "  " + GetResString(Text::InletTemperatures)};
}

void findTemperatures(LoopTemperatures &loop, SizingResults &results, const LoopField &field, double totalLength,
                      const Sides<double> &startTemp, const DesignDocument &document, const HybridShare &share,
                      PumpRating &pumps, std::vector<Notice> &notices)
{
    const auto rateAgain = [&] {
        loop.outletTemp =
            rerateForOutletTemps(results, document, share, pumps.zonesRatedAt(loop.inletTemp), loop.inletTemp);
    };
    const Sides<double> &typed = document.inletTemp;
    for (const int side : {cooling, heating})
        loop.moveInlet(side, results.systemFlowRate[side] > 0 ? startTemp[side] : typed[side]);
    const Neighbours neighbours = effectOfNeighbours(field, totalLength);
    results.temperaturePenalty.fill(neighbours.temperaturePenalty);
    results.heatCoolIndex = cooling;
    for (const int side : {cooling, heating}) {
        if (results.systemFlowRate[side] <= 0)
            continue;
        double &inletTemp = loop.inletTemp[side];
        bool possible = totalLength > 0 && !results.failed[side], settled = false;
        for (int pass = 0; possible && !settled && pass < passLimit; ++pass) {
            const double previous = inletTemp;
            inletTemp = reachedInlet(side, loop, results, field, neighbours, totalLength);
            possible = isPossibleInlet(inletTemp);
            settled = std::abs(inletTemp - previous) <= 0.1;
            if (possible)
                rateAgain();
        }
        if (possible && settled)
            continue;
        const bool failedBefore = std::exchange(results.failed[side], true);
        inletTemp = typed[side];
        rateAgain();
        if (!failedBefore && std::ranges::find(notices, field.failureText, &Notice::uiString) == notices.end())
            notices.push_back(possible ? iterationNotice(field.failureText) : impossibleInletNotice(field.failureText));
    }
    results.seasonalCOP = results.pumpCOP;
}
