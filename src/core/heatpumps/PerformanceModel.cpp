#include "PerformanceModel.h"

#include "core/base/Arithmetic.h"
#include "core/base/LineDigest.h"

#include <algorithm>

using SourceCurve = std::array<Sides<double>, 3>;

// Returns 0 for a tiny slope. A curve through equal ratings should be level, but rounding errors tilt it a little.
static double withoutRoundingError(double value)
{
    return std::abs(value) <= 1e-6 ? 0 : value;
}

static double slopeAt(const SourceCurve &curve, int side, double temperature)
{
    return curve[1][side] + 2 * curve[2][side] * temperature;
}

enum class Turn { ToFall, ToRise };

// Follows a curve from this temperature towards warmer water, or towards colder water if `direction` is -1. Returns
// after how many degrees the curve begins to fall, or to rise.
static double degreesUntilCurveTurns(Turn turn, const SourceCurve &curve, int side, double temperature, int direction)
{
    const int mirror = turn == Turn::ToFall ? 1 : -1; // a curve that begins to rise falls in its mirror image
    const double slope = mirror * direction * withoutRoundingError(slopeAt(curve, side, temperature));
    const double bend = mirror * withoutRoundingError(2 * curve[2][side]); // the same in both directions
    if (slope < 0)
        return 0;
    return bend < 0 ? -slope / bend : unlimited;
}

// Returns the mildest water temperature at which the pump is rated on this side: the coldest for cooling, the warmest
// for heating. Returns nothing if it has no ratings there.
static std::optional<double> mildestRating(const pump &pump, int side)
{
    const auto rated = pump.ratedTemperatureRange(side);
    return !rated ? std::nullopt : std::optional(side == cooling ? rated->first : rated->second);
}

// Returns the water temperature at which to evaluate the pump's curves. Usually this is the inlet temperature.
//
// But water can be milder than at any rating. Milder water raises the capacity of a heat pump. It also raises the power
// in heating, and lowers it in cooling. The curves are used only as far as they behave like this.
static double temperatureForCurves(const pump &pump, int side, double inletTemp)
{
    const std::optional<double> mildest = mildestRating(pump, side);
    const int milder = side == cooling ? -1 : 1; // the direction towards milder water
    const double beyondRatings = mildest ? milder * (inletTemp - *mildest) : 0;
    if (beyondRatings <= 0)
        return inletTemp;
    const coefficients &curves = pump.coefficients;
    const Turn wrongTurnOfPower = side == cooling ? Turn::ToRise : Turn::ToFall;
    const double usable =
        std::min({beyondRatings, degreesUntilCurveTurns(Turn::ToFall, curves.capacity, side, *mildest, milder),
                  degreesUntilCurveTurns(wrongTurnOfPower, curves.watts, side, *mildest, milder)});
    return *mildest + milder * usable;
}

// Returns capacity and power of one unit at the first rating flow. `elt` is the entering temperature on the building's
// side.
static HeatMode performanceAtFirstRatingFlow(const pump &pump, int side, double inletTemp, double elt)
{
    const coefficients &curves = pump.coefficients;
    inletTemp = temperatureForCurves(pump, side, inletTemp);
    return {curve(curves.capacity, side, inletTemp) * curve(curves.capacityCorrection, side, elt),
            curve(curves.watts, side, inletTemp) * curve(curves.wattsCorrection, side, elt)};
}

// Corrects capacity and power for the flow on the building's side. Does nothing if this flow is 0.
static void correctForLoadFlow(HeatMode &unit, const pump &pump, int side, double loadFlow)
{
    const double percent = quotientOrZero(100 * loadFlow, pump.nominalFlow);
    if (percent == 0)
        return;
    unit.capacity *= curve(pump.coefficients.capacityFlowCorrection, side, percent);
    unit.watts *= curve(pump.coefficients.wattsFlowCorrection, side, percent);
}

// Returns capacity and power of one unit at the first rating flow. With EachZone, both are also corrected for the flow
// on the building's side.
static HeatMode ratedPerformanceFor(const LoadSide &load, const pump &pump, int side, double inletTemp,
                                    RatingMethod method)
{
    HeatMode unit = performanceAtFirstRatingFlow(pump, side, inletTemp, load.elt[side]);
    if (method == RatingMethod::EachZone)
        correctForLoadFlow(unit, pump, side, load.elf[side] == 0 ? pump.nominalFlow : load.elf[side]);
    return unit;
}

// Returns by how much capacity and power change for each gpm of water flow above the first rating flow. Both are 0 if
// the pump is rated at one flow only.
static HeatMode performanceChangePerGpm(const HeatMode &unit, const pump &pump, int side)
{
    if (pump.ratingFlow(firstFlow) == 0 || pump.ratingFlow(secondFlow) == 0)
        return {};
    const double addedFlow = pump.ratingFlow(secondFlow) - pump.ratingFlow(firstFlow);
    const double addedCapacity = unit.capacity * (pump.flowCf[ratedCapacity][side] - 1);
    const double addedPower = unit.watts * (pump.flowCf[ratedPower][side] - 1);
    return {quotientOrZero(addedCapacity, addedFlow), quotientOrZero(addedPower, addedFlow)};
}

// Capacity, power and water flow of several equal heat pumps together.
struct LoadedUnits {
    HeatMode all;
    double flowRate = 0;
};

// Returns capacity, power and water flow of several units under a peak load. The flow follows from the load, and
// changes capacity and power. But if the load is at least 20 % larger than the capacity at the first rating flow, the
// flow follows from this capacity. Then capacity and power stay those of the first rating flow.
static LoadedUnits unitsUnderPeakLoad(double peak, const HeatMode &unit, const pump &pump, int unitCount, int side,
                                      double flowPerTon)
{
    const bool hasCapacity = unitCount > 0 && unit.capacity > 0;
    const bool flowFollowsLoad = hasCapacity && peak / (unitCount * unit.capacity) < 1.2;
    double flow = 0; // of one unit
    if (flowFollowsLoad)
        flow = flowPerTon * peak / unitCount / kBtuPerTon;
    else if (hasCapacity)
        flow = flowPerTon * unit.capacity / kBtuPerTon;
    const double aboveRatingFlow = flowFollowsLoad ? flow - pump.ratingFlow(firstFlow) : 0;
    const HeatMode changePerGpm = performanceChangePerGpm(unit, pump, side);
    return {{unitCount * (unit.capacity + aboveRatingFlow * changePerGpm.capacity),
             unitCount * (unit.watts + aboveRatingFlow * changePerGpm.watts)},
            unitCount * flow};
}

struct GoverningSide {
    int side;
    double capacityRatio; // the capacity of the other side divided by that of the governing side
};

// Returns the side whose peak load is larger in proportion to its capacity. If only one side has a capacity, returns
// this side. If neither has one, both are regarded as equal.
static GoverningSide findGoverningSide(const Sides<SideRating> &ratings, const Sides<double> &peaks)
{
    const bool cools = ratings[cooling].capacity > 0, heats = ratings[heating].capacity > 0;
    if (cools != heats)
        return {cools ? cooling : heating, 0};
    const double coolingToHeating = cools ? ratings[cooling].capacity / ratings[heating].capacity : 1;
    const bool heatingGoverns = peaks[cooling] / coolingToHeating < peaks[heating];
    return heatingGoverns ? GoverningSide{heating, coolingToHeating} : GoverningSide{cooling, 1 / coolingToHeating};
}

// Calculates power and water flow for a changed capacity. The efficiency stays.
static void updatePowerAndFlow(SideRating &rating, double peak, double flowPerTon)
{
    rating.watts = rating.efficiency > 0 ? rating.capacity / (rating.efficiency * BtuPerWh) : 0;
    rating.flowRate = peak * flowPerTon / kBtuPerTon;
}

// Adapts the ratings to the governing side: cooling or heating, whichever has the larger peak load in proportion to its
// capacity.
//
// Pumps that cover this peak load keep their capacity. If they are too small, the capacities of both sides are raised
// in the same proportion until the load is covered.
static void scaleRatingsToGoverningSide(Sides<SideRating> &ratings, const Sides<double> &peaks, double flowPerTon)
{
    if (peaks == Sides<double>{0, 0}) {
        ratings = {};
        return;
    }
    const auto [governing, capacityRatio] = findGoverningSide(ratings, peaks);
    const int other = 1 - governing; // its capacity is `capacityRatio` times that of the governing side
    const double ratedPlf = ratings[governing].plf; // the part-load factor: peak load divided by rated capacity
    const bool coversPeak = ratedPlf > 0 && ratedPlf <= 1, hasPower = ratings[governing].watts != 0;

    // With the rated factor, the capacity stays the rated one. With the factor 1, it becomes equal to the peak load.
    // The factor 1 is also used for pumps without a rated power, because their ratings are incomplete.
    const double plf = coversPeak && hasPower ? ratedPlf : 1;
    ratings[governing].plf = plf;
    ratings[governing].capacity = peaks[governing] / plf;
    ratings[other].capacity = capacityRatio * peaks[governing] / plf;
    ratings[other].plf = quotientOrZero(peaks[other], ratings[other].capacity);
    for (int side : {cooling, heating})
        updatePowerAndFlow(ratings[side], peaks[side], flowPerTon);
}

// Returns the ratings of `unitCount` equal units together, for cooling and for heating. Peak loads and capacities are
// in kBtu/h. `flowPerTon` is the water flow in gpm for each ton of load.
Sides<SideRating> ratePumps(const pump &pump, int unitCount, const Sides<double> &peaks, const Sides<double> &inletTemp,
                            double flowPerTon, const LoadSide &load, RatingMethod method)
{
    constexpr double kBtuPerKWh = BtuPerWh; // the same number, because both units are 1000 times larger
    Sides<SideRating> ratings;
    for (int side : {cooling, heating}) {
        const HeatMode unit = ratedPerformanceFor(load, pump, side, inletTemp[side], method);
        const LoadedUnits units = unitsUnderPeakLoad(peaks[side], unit, pump, unitCount, side, flowPerTon);
        SideRating &rating = ratings[side];
        rating.capacity = units.all.capacity;
        rating.watts = units.all.watts; // in kW, despite its name
        rating.efficiency = quotientOrZero(rating.capacity, rating.watts * kBtuPerKWh);
        rating.flowRate = units.flowRate;
        rating.plf = quotientOrZero(peaks[side], rating.capacity);
    }
    // This method regards a whole building as one zone, with pumps that must cover its peak load. If they are too
    // small, their capacity is raised here.
    if (method == RatingMethod::WholeBuilding)
        scaleRatingsToGoverningSide(ratings, peaks, flowPerTon);
    return ratings;
}

double capacitySurplus(const pump &pump, int unitCount, int side, double peak, double inletTemp, double flowPerTon,
                       const LoadSide &load, RatingMethod method)
{
    const HeatMode unit = ratedPerformanceFor(load, pump, side, inletTemp, method);
    return unitsUnderPeakLoad(peak, unit, pump, unitCount, side, flowPerTon).all.capacity - peak;
}

SideRating rateUnit(const pump &pump, int side, double inletTemp, double waterFlow, double loadTemp, double loadFlow)
{
    HeatMode unit = performanceAtFirstRatingFlow(pump, side, inletTemp, loadTemp);
    correctForLoadFlow(unit, pump, side, loadFlow);
    const HeatMode changePerGpm = performanceChangePerGpm(unit, pump, side);
    const double aboveRatingFlow = waterFlow - pump.ratingFlow(firstFlow);
    SideRating rating;
    rating.capacity = unit.capacity + aboveRatingFlow * changePerGpm.capacity;
    rating.watts = unit.watts + aboveRatingFlow * changePerGpm.watts;
    rating.efficiency = quotientOrZero(kWhPerKBtu * rating.capacity, rating.watts);
    rating.flowRate = waterFlow;
    return rating;
}

Sides<double> LOGetWatts(const pump &pump, double fluidTemp, const Sides<double> &loads, const Sides<double> &elt)
{
    Sides<double> power{};
    for (int side : {cooling, heating}) {
        const HeatMode unit = performanceAtFirstRatingFlow(pump, side, fluidTemp, elt[side]);
        power[side] = quotientOrZero(loads[side] * unit.watts, unit.capacity);
    }
    return power;
}

// Returns whether a curve is almost level at the mildest rating, with a slope that is only a rounding error. Earlier
// versions of the program took this slope for real. They could rate such a pump wrongly for water that is milder than
// at any rating. So designs with this pump may have wrong results.
static bool didEarlierVersionsMisjudgeCurve(const SourceCurve &curve, const pump &pump, int side)
{
    const std::optional<double> mildest = mildestRating(pump, side);
    const double slope = mildest ? slopeAt(curve, side, *mildest) : 0;
    return slope != 0 && withoutRoundingError(slope) == 0;
}

// Returns a checksum of the coefficients and flows from which a pump's capacity and power are calculated. Designs store
// it. If it changes, they are shown as out of date.
QString checksumOfCurves(const pump &pump)
{
    LineDigest sum;
    const auto add = [&sum](const auto &curve) {
        for (const Sides<double> &terms : curve)
            sum.line(terms[cooling], terms[heating]);
    };
    const coefficients &curves = pump.coefficients;
    add(curves.capacity);
    add(curves.watts);
    for (const auto &correction : {curves.capacityCorrection, curves.wattsCorrection, curves.capacityFlowCorrection,
                                   curves.wattsFlowCorrection})
        add(correction);
    add(pump.flowCf);
    sum.line(pump.ratingFlow(firstFlow), pump.ratingFlow(secondFlow), pump.nominalFlow);
    for (const int side : {cooling, heating}) {
        for (const SourceCurve &source : {curves.capacity, curves.watts}) {
            // Earlier versions of the program could rate a pump wrongly if one of its curves is level. Any additional
            // word changes the checksum, so that designs with such wrong results are calculated again.
            if (didEarlierVersionsMisjudgeCurve(source, pump, side))
                sum.addWords("level");
        }
    }
    return sum.sum();
}
