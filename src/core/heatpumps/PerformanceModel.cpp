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

// Follows a curve from this temperature towards warmer water, or towards colder water if `direction` is -1. Returns
// after how many degrees the curve begins to fall, or to rise if `sign` is -1.
static double degreesUntilTurn(const SourceCurve &curve, int side, double temperature, int direction, int sign)
{
    const double slope = sign * direction * withoutRoundingError(slopeAt(curve, side, temperature));
    const double bend = sign * withoutRoundingError(2 * curve[2][side]);
    return slope < 0 ? 0 : bend < 0 ? -slope / bend : unlimited;
}

// Returns the mildest water temperature at which the pump is rated on this side: the coldest for cooling, the warmest
// for heating. Returns nothing if it has no ratings there.
static std::optional<double> mildestRating(const pump &pump, int side)
{
    const auto rated = pump.ratedTemperatureRange(side);
    return !rated ? std::nullopt : std::optional(side == cooling ? rated->first : rated->second);
}

// Returns the water temperature at which to evaluate the pump's curves. Usually this is the inlet temperature. But
// water can be milder than at any rating. There the curves are only used as far as they make sense: in heating, warmer
// water must not lower the capacity or the power, and in cooling, colder water must not lower the capacity or raise the
// power.
static double temperatureForCurves(const pump &pump, int side, double inletTemp)
{
    const std::optional<double> mildest = mildestRating(pump, side);
    const int milder = side == cooling ? -1 : 1;
    const double beyond = mildest ? milder * (inletTemp - *mildest) : 0;
    if (beyond <= 0)
        return inletTemp;
    const coefficients &curves = pump.coefficients;
    return *mildest + milder * std::min({beyond, degreesUntilTurn(curves.capacity, side, *mildest, milder, 1),
                                         degreesUntilTurn(curves.watts, side, *mildest, milder, milder)});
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

static void correctForLoadFlow(HeatMode &unit, const pump &pump, int side, double elf)
{
    const double percent = quotientOrZero(100 * elf, pump.nominalFlow);
    if (percent == 0)
        return;
    unit.capacity *= curve(pump.coefficients.capacityFlowCorrection, side, percent);
    unit.watts *= curve(pump.coefficients.wattsFlowCorrection, side, percent);
}

// Returns capacity and power of one unit at the first rating flow. With EachSide, both are also corrected for the flow
// on the building's side.
static HeatMode performanceFor(const LoadSide &load, const pump &pump, int side, double inletTemp, RatingMethod method)
{
    HeatMode unit = performanceAtFirstRatingFlow(pump, side, inletTemp, load.elt[side]);
    if (method == RatingMethod::EachSide)
        correctForLoadFlow(unit, pump, side, load.elf[side] == 0 ? pump.nominalFlow : load.elf[side]);
    return unit;
}

// Returns by how much capacity and power change for each gpm of water flow above the first rating flow. Both are 0 if
// the pump is rated at one flow only.
static HeatMode performanceChangePerGpm(const HeatMode &unit, const pump &pump, int side)
{
    if (pump.ratingFlow(firstFlow) == 0 || pump.ratingFlow(secondFlow) == 0)
        return {};
    const double between = pump.ratingFlow(secondFlow) - pump.ratingFlow(firstFlow);
    return {quotientOrZero(unit.capacity * (pump.flowCf[ratedCapacity][side] - 1), between),
            quotientOrZero(unit.watts * (pump.flowCf[ratedPower][side] - 1), between)};
}

// Capacity, power and water flow of several equal heat pumps together.
struct LoadedUnits {
    HeatMode all;
    double flowRate = 0;
};

// Returns capacity, power and water flow of several units under a peak load. The flow follows from the load. But if the
// load is at least 20 % larger than the capacity, the flow follows from the capacity.
static LoadedUnits unitsUnderPeakLoad(double peak, const HeatMode &unit, const pump &pump, int unitCount, int side,
                                      double flowPerTon)
{
    double flow = 0, beyondRating = 0;
    if (unitCount > 0 && unit.capacity > 0) {
        if (peak / (unitCount * unit.capacity) < 1.2) {
            flow = flowPerTon * peak / unitCount / kBtuPerTon;
            beyondRating = flow - pump.ratingFlow(firstFlow);
        } else {
            flow = flowPerTon * unit.capacity / kBtuPerTon;
        }
    }
    const HeatMode slope = performanceChangePerGpm(unit, pump, side);
    return {{unitCount * (unit.capacity + beyondRating * slope.capacity),
             unitCount * (unit.watts + beyondRating * slope.watts)},
            unitCount * flow};
}

// Finishes the ratings for RatingMethod::GoverningSide. The governing side is the one whose peak load is larger in
// proportion to its capacity. If the pumps are too small for this load, the capacities of both sides are raised in the
// same proportion until the load is covered. A side without any capacity stays without it.
static void scaleRatingsToGoverningSide(Sides<SideRating> &sides, const Sides<double> &peaks, double flowPerTon)
{
    double coolingToHeating = sides[heating].capacity > 0 ? sides[cooling].capacity / sides[heating].capacity : 1;
    if (coolingToHeating == 0)
        coolingToHeating = 1;
    const bool cools = sides[cooling].capacity > 0, heats = sides[heating].capacity > 0;
    const bool heatingGoverns = cools == heats ? peaks[cooling] / coolingToHeating < peaks[heating] : heats;
    const int governing = heatingGoverns ? heating : cooling, other = 1 - governing;
    const double otherToGoverning = cools != heats ? 0 : heatingGoverns ? coolingToHeating : 1 / coolingToHeating;

    double &plf = sides[governing].plf;
    if (!(plf > 0 && plf <= 1))
        plf = 1;
    sides[governing].capacity = peaks[governing] / plf;
    sides[other].capacity = otherToGoverning * peaks[governing] / plf;
    for (int side : {cooling, heating}) {
        SideRating &rating = sides[side];
        rating.watts = rating.efficiency > 0 ? rating.capacity / (rating.efficiency * BtuPerWh) : 0;
        rating.flowRate = peaks[side] * flowPerTon / kBtuPerTon;
    }
    if (governing == heating || sides[other].capacity != 0)
        sides[other].plf = quotientOrZero(peaks[other], sides[other].capacity);
    if (peaks[cooling] == 0 && peaks[heating] == 0) {
        for (SideRating &rating : sides)
            rating.efficiency = rating.plf = 0;
    }
}

Sides<SideRating> ratePumps(const pump &pump, int unitCount, const Sides<double> &peaks, const Sides<double> &inletTemp,
                            double flowPerTon, const LoadSide &load, RatingMethod method)
{
    Sides<SideRating> sides;
    for (int side : {cooling, heating}) {
        const HeatMode unit = performanceFor(load, pump, side, inletTemp[side], method);
        const LoadedUnits units = unitsUnderPeakLoad(peaks[side], unit, pump, unitCount, side, flowPerTon);
        SideRating &rating = sides[side];
        rating.capacity = units.all.capacity;
        rating.watts = units.all.watts;
        if (method == RatingMethod::GoverningSide && rating.watts == 0)
            continue;
        rating.efficiency = quotientOrZero(rating.capacity, rating.watts * BtuPerWh);
        rating.flowRate = units.flowRate;
        rating.plf = quotientOrZero(peaks[side], rating.capacity);
    }
    if (method == RatingMethod::GoverningSide)
        scaleRatingsToGoverningSide(sides, peaks, flowPerTon);
    return sides;
}

double capacitySurplus(const pump &pump, int unitCount, int side, double peak, double inletTemp, double flowPerTon,
                       const LoadSide &load, RatingMethod method)
{
    const HeatMode unit = performanceFor(load, pump, side, inletTemp, method);
    return unitsUnderPeakLoad(peak, unit, pump, unitCount, side, flowPerTon).all.capacity - peak;
}

SideRating rateUnit(const pump &pump, int side, double inletTemp, double waterFlow, double elt, double elf)
{
    HeatMode unit = performanceAtFirstRatingFlow(pump, side, inletTemp, elt);
    correctForLoadFlow(unit, pump, side, elf);
    const HeatMode slope = performanceChangePerGpm(unit, pump, side);
    const double beyondRating = waterFlow - pump.ratingFlow(firstFlow);
    SideRating rating;
    rating.capacity = unit.capacity + beyondRating * slope.capacity;
    rating.watts = unit.watts + beyondRating * slope.watts;
    rating.efficiency = quotientOrZero(0.2931 * rating.capacity, rating.watts);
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
        const std::optional<double> mildest = mildestRating(pump, side);
        for (const SourceCurve &source : {curves.capacity, curves.watts}) {
            const double slope = mildest ? slopeAt(source, side, *mildest) : 0;
            // In earlier versions of the program, a slope that is only a rounding error ended both curves too early.
            // Designs with this pump may have wrong results. The additional word changes the checksum, which shows
            // these designs as out of date.
            if (slope != 0 && withoutRoundingError(slope) == 0)
                sum.addWords("level");
        }
    }
    return sum.sum();
}
