#include "PerformanceFit.h"

#include "core/base/Polynomial.h"
#include "core/base/Texts.h"

#include <algorithm>
#include <cmath>
#include <span>

template <size_t Terms>
static FitFault fitCurve(std::array<Sides<double>, Terms> &curve, int side, const std::vector<double> &x,
                         const std::vector<double> &y)
{
    const int order = std::min(Terms, x.size()) - 1; // two points give a line
    const auto fitted = FitPolynomial(x, y, order);
    if (!fitted)
        return FitFault::RepeatedPoints;
    for (size_t power = 0; power < Terms; ++power)
        curve[power][side] = power < fitted->size() ? (*fitted)[power] : 0;
    return FitFault::None;
}

static FitFault firstFault(FitFault a, FitFault b)
{
    return a == FitFault::None ? b : a;
}

FitFault fitRatings(pump &pump, int side)
{
    const auto at = [&](RatingLevel level, RatedFlow flow) {
        return pump.rating(side, level).flowRate[flow].mode[side];
    };
    const bool hasSecondFlow = pump.ratingFlow(secondFlow) != 0;
    const bool hasSide = std::ranges::any_of(ratingLevels, [&](RatingLevel level) {
        return at(level, firstFlow).capacity != 0 || at(level, firstFlow).watts != 0;
    });
    const auto fit = [&](double HeatMode::*value, auto &curve, double &flowFactor) {
        std::vector<double> temperatures, values;
        double ratios = 0;
        int rated = 0; // number of temperatures with ratings at both flows
        for (const RatingLevel level : ratingLevels) {
            const double atFirstFlow = at(level, firstFlow).*value, atSecondFlow = at(level, secondFlow).*value;
            if (atFirstFlow == 0) // data sheets have gaps
                continue;
            temperatures.push_back(pump.rating(side, level).temperature);
            values.push_back(atFirstFlow);
            if (hasSecondFlow && atSecondFlow != 0) {
                ratios += atSecondFlow / atFirstFlow;
                ++rated;
            }
        }
        flowFactor = rated > 0 ? ratios / rated : 1;
        if (!hasSide) {
            for (auto &term : curve)
                term[side] = 0;
            return FitFault::None;
        }
        return values.size() < 2 ? FitFault::TooFewPoints : fitCurve(curve, side, temperatures, values);
    };
    const FitFault capacity = fit(&HeatMode::capacity, pump.coefficients.capacity, pump.flowCf[ratedCapacity][side]);
    const FitFault watts = fit(&HeatMode::watts, pump.coefficients.watts, pump.flowCf[ratedPower][side]);
    return firstFault(capacity, watts);
}

// Returns the rows of corrections that a fit uses. All five rows of a new pump have factors of 1. If the user has typed
// other factors into some rows, the rows at the end that are still as in a new pump are left out. The third row is only
// left out if its point doesn't continue the order of rows 1 and 2.
static std::span<const CorrectionRow> rowsToFit(const CorrectionRows &rows, const CorrectionRows &ofNewPump, int side)
{
    const auto corrects = [side](const CorrectionRow &row) {
        return row.capacityCorrection[side] != 1 || row.wattsCorrection[side] != 1;
    };
    const auto isUntouched = [&](size_t row) {
        return !corrects(rows[row]) && rows[row].point[side] == ofNewPump[row].point[side];
    };
    const auto step = [&](size_t row) { return rows[row].point[side] - rows[row - 1].point[side]; };
    size_t count = rows.size();
    while (count > 3 && isUntouched(count - 1))
        --count;
    if (isUntouched(2) && step(1) * step(2) <= 0)
        count = 2;
    const std::span entered(rows.data(), count);
    return std::ranges::any_of(entered, corrects) ? entered : rows;
}

static FitFault fitCorrection(std::span<const CorrectionRow> rows, Sides<double> CorrectionRow::*factor, int side,
                              std::array<Sides<double>, 4> &curve)
{
    std::vector<double> points, factors;
    for (const CorrectionRow &row : rows) {
        const double point = row.point[side], value = (row.*factor)[side];
        if (point <= 0 || value <= 0) {
            if (points.size() < 3)
                return std::nearbyint(point) == 0 ? FitFault::TooFewPoints : FitFault::UnusablePoints;
            break;
        }
        points.push_back(point);
        factors.push_back(value);
    }
    return points.size() < 3 ? FitFault::TooFewPoints : fitCurve(curve, side, points, factors);
}

static FitFault fitCorrections(const pump &unit, CorrectionRows pump::*rows, std::array<Sides<double>, 4> &capacity,
                               std::array<Sides<double>, 4> &watts)
{
    const pump made = NewPump(unit.pumpType);
    FitFault fault = FitFault::None;
    for (int side : {cooling, heating}) {
        const auto entered = rowsToFit(unit.*rows, made.*rows, side);
        fault = firstFault(fault, fitCorrection(entered, &CorrectionRow::capacityCorrection, side, capacity));
        fault = firstFault(fault, fitCorrection(entered, &CorrectionRow::wattsCorrection, side, watts));
    }
    return fault;
}

FitFault fitTemperatureCorrections(pump &pump)
{
    return fitCorrections(pump, &pump::eat, pump.coefficients.capacityCorrection, pump.coefficients.wattsCorrection);
}

FitFault fitFlowCorrections(pump &pump)
{
    return fitCorrections(pump, &pump::elf, pump.coefficients.capacityFlowCorrection,
                          pump.coefficients.wattsFlowCorrection);
}

FitFault calculateCoefficients(pump &pump, PumpFit fit)
{
    return fit == LoadTemperatures ? fitTemperatureCorrections(pump)
         : fit == LoadFlows        ? fitFlowCorrections(pump)
                                   : fitRatings(pump, fit == HeatingSource ? heating : cooling);
}

// Returns the values of all curves at the points of the ratings and corrections, and the factors for the water flow.
// Comparing these values shows how much a fit changes a pump.
static std::vector<double> curveValuesAtPoints(const pump &pump)
{
    const coefficients &curves = pump.coefficients;
    std::vector<double> values;
    const auto add = [&values](const auto &capacity, const auto &watts, int side, double x) {
        values.insert(values.end(), {x > 0 ? curve(capacity, side, x) : 0, x > 0 ? curve(watts, side, x) : 0});
    };
    for (int side : {cooling, heating}) {
        for (const RatingLevel level : ratingLevels)
            add(curves.capacity, curves.watts, side, pump.rating(side, level).temperature);
        for (const CorrectionRow &row : pump.eat)
            add(curves.capacityCorrection, curves.wattsCorrection, side, row.point[side]);
        for (const CorrectionRow &row : pump.elf)
            add(curves.capacityFlowCorrection, curves.wattsFlowCorrection, side, row.point[side]);
        values.insert(values.end(), {pump.flowCf[ratedCapacity][side], pump.flowCf[ratedPower][side]});
    }
    return values;
}

bool needsFit(const pump &given, PumpFit fit)
{
    pump fitted = given;
    const FitFault fault = calculateCoefficients(fitted, fit);
    if (fault == FitFault::TooFewPoints && (fit == CoolingSource || fit == HeatingSource))
        // There are too few ratings for any curve, for example if capacities are given without power.
        return true;
    return !std::ranges::equal(curveValuesAtPoints(given), curveValuesAtPoints(fitted), [](double is, double should) {
        return std::abs(is - should) <= 1e-3 * std::abs(should) + 1e-9;
    });
}

QString notFittedMessage(const QStringList &pumpNames)
{
    return modResource::GetResString(Text::PumpsNotFitted).arg(pumpNames.join(", "));
}

QString fitMessage(FitFault fault)
{
    switch (fault) {
    case FitFault::None: return {};
    case FitFault::TooFewPoints: return modResource::GetResString(Text::ThreeFittingValuesRequired);
    case FitFault::UnusablePoints: return modResource::GetResString(Text::CheckInputFittingValues);
    case FitFault::RepeatedPoints: return "Fitting error.";
    }
    return {};
}

coefficients DisplayCoefficientsMetric(const coefficients &english)
{
    coefficients metric = english;
    for (int side : {cooling, heating}) {
        const auto &capacity = english.capacity, &watts = english.watts;
        metric.capacity[0][side] = 0.2931 * capacity[0][side] + 9.382 * capacity[1][side] + 300.075 * capacity[2][side];
        metric.capacity[1][side] = 0.528 * capacity[1][side] + 33.75 * capacity[2][side];
        metric.capacity[2][side] = 0.949 * capacity[2][side];
        metric.watts[0][side] = watts[0][side] + 32.004 * watts[1][side] + 1021.43 * watts[2][side];
        metric.watts[1][side] = 1.8 * watts[1][side] + 114.97 * watts[2][side];
        metric.watts[2][side] = 3.236 * watts[2][side];
        for (auto curve : {&coefficients::capacityCorrection, &coefficients::wattsCorrection}) {
            const auto &from = english.*curve;
            auto &to = metric.*curve;
            const bool coolingPower = side == cooling && curve == &coefficients::wattsCorrection;
            to[0][side] = from[0][side] + 32.004 * from[1][side] + 1021.43 * from[2][side] + 32768 * from[3][side];
            to[1][side] = 1.8 * from[1][side] + (coolingPower ? 115.2 : 114.97) * from[2][side]
                        + 5529.6 * from[3][side];
            to[2][side] = 3.236 * from[2][side] + 311.04 * from[3][side];
            to[3][side] = 5.832 * from[3][side];
        }
    }
    return metric;
}
