#include "FieldSizing.h"

#include "core/base/Arithmetic.h"
#include "core/base/Texts.h"
#include "core/calc/RequiredLength.h"

#include <algorithm>

using modResource::GetResString;

static constexpr int passLimit = 100;

// Returns how much colder the fluid is than the undisturbed ground, multiplied by the length of the field, in °F·ft.
// This product hardly depends on the length.
static double tempDropTimesLength(int side, const SizingResults &results, const LoopField &field,
                                  const Neighbours &neighbours, double totalLength)
{
    modCalculations::Pulses groundResistance = results.groundResistance;
    groundResistance[modCalculations::monthlyPulse] += neighbours.monthlyResistance;
    // degreeFeetNeeded is made for straight pipes. A trench with a coil is treated as a longer straight pipe.
    const double pipePerFoot = field.pipePerFoot[side];
    const double degreeFeetOfPipe = modCalculations::degreeFeetNeeded(
        side,
        {field.resistance, field.shortCircuitFactor, results.peakLoad, results.peakDemand, results.loadFactor,
         results.annualGroundLoad, groundResistance},
        neighbours.temperaturePenalty * totalLength * pipePerFoot);
    return degreeFeetOfPipe / pipePerFoot;
}

namespace {

// A field with a certain length, and its heat pumps as they run in this field.
struct BuiltField {
    const LoopField &field;
    const DesignDocument &document;
    const HybridShare &share;
    PumpRating &pumps;
    SizingResults results;         // with the power of the heat pumps as it was rated last
    LoopTemperatures temperatures; // those at which the heat pumps were rated last, °F

    double totalLength = 0;        // ft
    Neighbours neighbours{};       // how the bores or trenches affect each other; no effect without a length

    void setLength(double feet)
    {
        totalLength = feet;
        neighbours = feet > 0 ? field.neighbours(feet) : Neighbours{};
    }

    // Returns the temperature in °F at which the fluid enters the heat pumps, if these draw the power that was rated
    // last.
    double reachedInletTemp(int side) const
    {
        return field.groundTemperature[side]
               - tempDropTimesLength(side, results, field, neighbours, totalLength) / totalLength
               + (temperatures.inletTemp[side] - temperatures.outletTemp[side]) / 2;
    }

    // Returns the length in ft with which this side reaches the typed temperatures, if its bores or trenches affect
    // each other as in this field. `difference` is that of usableTempDifference.
    double neededLength(int side, const SizingResults &atTypedTemps, double difference) const
    {
        const double drop = tempDropTimesLength(side, atTypedTemps, field, neighbours, totalLength);
        const double degreeFeet = side == cooling ? -drop : drop;
        return std::max(finiteValue(degreeFeet / difference), 0.0);
    }

    // Calculates power and outlet temperatures of the heat pumps again, for the present inlet temperatures.
    void ratePumps()
    {
        const Sides<double> &inletTemp = temperatures.inletTemp;
        temperatures.outletTemp =
            rerateDayAndCalculateOutletTemps(results, document, share, pumps.zonesRatedAt(inletTemp), inletTemp);
    }
};

}

static Notice iterationNotice(Text text)
{
    return {text, "  " + GetResString(Text::Iterations) + " = " + QString::number(passLimit)};
}

static double meanFluidTemp(int side, const LoopTemperatures &loop)
{
    return (loop.inletTemp[side] + loop.outletTemp[side]) / 2;
}

// Returns by how many °F the fluid is warmer than the ground in cooling, or colder in heating. Without such a
// difference, no heat flows in the right direction.
static double usableTempDifference(int side, const LoopField &field, const LoopTemperatures &loop)
{
    const double fluid = meanFluidTemp(side, loop), ground = field.groundTemperature[side];
    return side == cooling ? fluid - ground : ground - fluid;
}

// Marks the sides as failed whose typed temperatures let no heat flow in the right direction, and adds notices.
static void failWithoutUsableDifference(SizingResults &results, std::vector<Notice> &notices, const LoopField &field,
                                        const LoopTemperatures &typed)
{
    for (const int side : {cooling, heating}) {
        if (results.peakLoad[side] == 0 || usableTempDifference(side, field, typed) > 0)
            continue;
        results.failed[side] = true;
        const Text reason = side == cooling ? Text::CoolingFluidNotWarmer : Text::HeatingFluidNotColder;
        const std::vector<double> temperatures{meanFluidTemp(side, typed), field.groundTemperature[side]};
        notices.push_back({reason, {}, Notice::Warning, {}, temperatures});
    }
}

// Repeats the calculation until the lengths and the annual load stay the same. A few passes are enough, because the
// length has little influence on the values that are calculated from it: the effect of neighbours within a month, and
// the temperature penalty multiplied by the length.
Sides<double> findLengths(SizingResults &results, SizingOutcome &outcome, const LoopField &field,
                          const DesignDocument &document, PumpRating &pumps)
{
    const LoopTemperatures &typed = outcome.temperatures;
    Sides<double> difference;
    Sides<bool> possible;
    for (const int side : {cooling, heating}) {
        difference[side] = usableTempDifference(side, field, typed);
        possible[side] = difference[side] > 0 && !results.failed[side];
    }

    // `results` has the heat pumps at the typed temperatures, for which the lengths are calculated. But the field is
    // built with the longer of the two lengths, where the heat pumps run at better temperatures. The annual load is
    // that of these heat pumps, so the built field gets its own copy of results and temperatures.
    BuiltField built{field, document, outcome.share, pumps, results, typed};
    Sides<double> lengths{};
    bool settled = false;
    for (int pass = 0; !settled && pass < passLimit; ++pass) {
        const double annualLoad =
            modCalculations::annualGroundLoad(results.annualLoadTonHours, built.results.pumpCOP, outcome.share);
        // The lengths of two passes alone could agree by chance, so the annual load must stay the same, too.
        settled = std::abs(annualLoad - results.annualGroundLoad) <= 0.001 * std::ranges::max(results.peakLoad);
        results.annualGroundLoad = built.results.annualGroundLoad = annualLoad;

        for (const int side : {cooling, heating}) {
            const double former = lengths[side];
            lengths[side] = possible[side] ? built.neededLength(side, results, difference[side]) : 0;
            settled &= std::abs(lengths[side] - former) <= 0.001 * lengths[side];
        }

        built.setLength(lengths[governingSide(lengths)]);
        results.temperaturePenalty.fill(built.neighbours.temperaturePenalty);
        for (const int side : {cooling, heating}) {
            if (!possible[side] || built.totalLength == 0)
                continue;
            // A field that is long enough for this side can't reach a worse temperature than the typed one.
            const double inletTemp = built.reachedInletTemp(side), worst = typed.inletTemp[side];
            built.temperatures.inletTemp[side] =
                side == cooling ? std::min(inletTemp, worst) : std::max(inletTemp, worst);
        }
        built.ratePumps();
    }

    failWithoutUsableDifference(results, outcome.notices, field, typed);
    if (!settled || (results.noSideFailed() && lengths == Sides<double>{})) {
        results.failed = {true, true};
        lengths = {};
        outcome.notices.push_back(iterationNotice(Text::DoesNotConverge));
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

// Finds the temperature at which the fluid enters the heat pumps, and stores it in built.temperatures. Returns nothing
// if it was found, or else a notice with the reason.
static std::optional<Notice> findInletTempOrNotice(BuiltField &built, int side)
{
    double &inletTemp = built.temperatures.inletTemp[side];
    for (int pass = 0; pass < passLimit; ++pass) {
        const double former = inletTemp;
        inletTemp = built.reachedInletTemp(side);
        if (!isPossibleInlet(inletTemp))
            return impossibleInletNotice(built.field.failureText);
        built.ratePumps();
        if (std::abs(inletTemp - former) <= 0.1)
            return {};
    }
    return iterationNotice(built.field.failureText);
}

// Calls findInletTempOrNotice if the field has a length. Returns false if no temperature was found, and adds the
// notice. Cooling and heating have the same message, which is shown only once.
static bool findInletTempOrNotify(BuiltField &built, int side, std::vector<Notice> &notices)
{
    const Text message = built.field.failureText;
    const std::optional<Notice> fault =
        built.totalLength > 0 ? findInletTempOrNotice(built, side) : impossibleInletNotice(message);
    const bool isShownForOtherSide = std::ranges::find(notices, message, &Notice::uiString) != notices.end();
    if (fault && !isShownForOtherSide)
        notices.push_back(*fault);
    return !fault;
}

void findTemperatures(SizingResults &results, SizingOutcome &outcome, const LoopField &field, double totalLength,
                      const Sides<double> &startTemp, const DesignDocument &document, PumpRating &pumps)
{
    const Sides<double> &typed = document.inletTemp;
    const auto hasLoad = [&results](int side) { return results.systemFlowRate[side] > 0; };
    LoopTemperatures start = outcome.temperatures;
    for (const int side : {cooling, heating})
        start.moveInlet(side, hasLoad(side) ? startTemp[side] : typed[side]);

    BuiltField built{field, document, outcome.share, pumps, results, start};
    built.setLength(totalLength);
    Sides<bool> &failed = built.results.failed;
    for (const int side : {cooling, heating}) {
        if (!hasLoad(side))
            continue;
        // Finds the temperature step by step. Each step rates the heat pumps again, because their power depends on it.
        // If the heat pumps can't heat, heating has failed before, and the user has already been told.
        const bool isFound = !failed[side] && findInletTempOrNotify(built, side, outcome.notices);
        if (!isFound) {
            failed[side] = true;
            built.temperatures.inletTemp[side] = typed[side];
            built.ratePumps(); // for the typed temperature
        }
    }

    results = built.results;
    results.temperaturePenalty.fill(built.neighbours.temperaturePenalty);
    results.heatCoolIndex = cooling; // the length is the same for both sides, so it doesn't matter which one governs
    results.seasonalCOP = results.pumpCOP; // only a simulation of months or hours finds a mean for the year
    outcome.temperatures = built.temperatures;
}
