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

static bool hasRatings(const pump &pump, int side)
{
    return std::ranges::any_of(ratingLevels, [&](RatingLevel level) {
        const HeatMode &rating = pump.rating(side, level).flowRate[firstFlow].mode[side];
        return rating.capacity != 0 || rating.watts != 0;
    });
}

// Returns the factor by which capacity or power (`value`) changes from the first rated water flow to the second. Pumps
// are rated at three water temperatures, and each can give another factor, so this is their mean. Returns 1 if no
// temperature has ratings at both flows.
static double factorForSecondFlow(const pump &pump, int side, double HeatMode::*value)
{
    if (pump.ratingFlow(secondFlow) == 0)
        return 1;
    double sum = 0;
    int count = 0;
    for (const RatingLevel level : ratingLevels) {
        const auto &flows = pump.rating(side, level).flowRate;
        const double atFirstFlow = flows[firstFlow].mode[side].*value,
                     atSecondFlow = flows[secondFlow].mode[side].*value;
        if (atFirstFlow != 0 && atSecondFlow != 0) {
            sum += atSecondFlow / atFirstFlow;
            ++count;
        }
    }
    return count > 0 ? sum / count : 1;
}

// Fits the curve of capacity or power (`value`) over the water temperature to the ratings at the first flow.
static FitFault fitOverTemperature(const pump &pump, int side, double HeatMode::*value,
                                   std::array<Sides<double>, 3> &curve)
{
    std::vector<double> temperatures, values;
    for (const RatingLevel level : ratingLevels) {
        const RatingRow &row = pump.rating(side, level);
        const double rated = row.flowRate[firstFlow].mode[side].*value;
        if (rated == 0) // data sheets have gaps
            continue;
        temperatures.push_back(row.temperature);
        values.push_back(rated);
    }
    return values.size() < 2 ? FitFault::TooFewPoints : fitCurve(curve, side, temperatures, values);
}

FitFault fitRatings(pump &pump, int side)
{
    pump.flowCf[ratedCapacity][side] = factorForSecondFlow(pump, side, &HeatMode::capacity);
    pump.flowCf[ratedPower][side] = factorForSecondFlow(pump, side, &HeatMode::watts);
    auto &curves = pump.coefficients;
    if (!hasRatings(pump, side)) { // for example a pump that only heats
        for (auto *curve : {&curves.capacity, &curves.watts}) {
            for (Sides<double> &term : *curve)
                term[side] = 0;
        }
        return FitFault::None;
    }
    const FitFault capacity = fitOverTemperature(pump, side, &HeatMode::capacity, curves.capacity);
    const FitFault watts = fitOverTemperature(pump, side, &HeatMode::watts, curves.watts);
    return firstFault(capacity, watts);
}

static bool hasCorrection(const CorrectionRow &row, int side)
{
    return row.capacityCorrection[side] != 1 || row.wattsCorrection[side] != 1;
}

// Returns how many rows the user has probably filled in. Rows at the end that are still as in a new pump are left out.
static size_t countEnteredRows(const CorrectionRows &rows, const CorrectionRows &ofNewPump, int side)
{
    const auto isUntouched = [&](size_t row) {
        return !hasCorrection(rows[row], side) && rows[row].point[side] == ofNewPump[row].point[side];
    };
    size_t count = rows.size();
    while (count > 3 && isUntouched(count - 1)) // a curve needs three points
        --count;
    // The user may have typed other temperatures or flows into the first two rows. If the unchanged third row doesn't
    // continue their rise or fall, it doesn't belong to them. Then only two rows are left, too few for a fit.
    const auto step = [&](size_t row) { return rows[row].point[side] - rows[row - 1].point[side]; };
    const bool thirdContinues = step(1) * step(2) > 0;
    return isUntouched(2) && !thirdContinues ? 2 : count;
}

// Returns the rows of corrections to which a curve is fitted: those that the user has filled in, or all five if these
// don't correct anything.
static std::span<const CorrectionRow> rowsToFit(const CorrectionRows &rows, const CorrectionRows &ofNewPump, int side)
{
    const std::span entered(rows.data(), countEnteredRows(rows, ofNewPump, side));
    const auto changes = [side](const CorrectionRow &row) { return hasCorrection(row, side); };
    return std::ranges::any_of(entered, changes) ? entered : rows;
}

// Fits the curve that gives a correction factor by temperature or flow (`point`). Three rows are enough, and the user
// can leave the others empty. So only the rows before the first unusable one are used.
static FitFault fitCorrection(std::span<const CorrectionRow> rows, Sides<double> CorrectionRow::*factor, int side,
                              std::array<Sides<double>, 4> &curve)
{
    const auto isUnusable = [&](const CorrectionRow &row) { return row.point[side] <= 0 || (row.*factor)[side] <= 0; };
    const auto firstUnusable = std::ranges::find_if(rows, isUnusable);
    const std::span usable(rows.begin(), firstUnusable);
    if (usable.size() < 3) {
        // The user gets one message if the next row is empty, and another if it has a wrong entry. A row is regarded as
        // empty if its point rounds to 0.
        const bool isEmpty = firstUnusable == rows.end() || std::nearbyint(firstUnusable->point[side]) == 0;
        return isEmpty ? FitFault::TooFewPoints : FitFault::UnusablePoints;
    }
    std::vector<double> points, factors;
    for (const CorrectionRow &row : usable) {
        points.push_back(row.point[side]);
        factors.push_back((row.*factor)[side]);
    }
    return fitCurve(curve, side, points, factors);
}

static FitFault fitCorrections(const pump &unit, CorrectionRows pump::*rows,
                               std::array<Sides<double>, 4> &capacityCurve, std::array<Sides<double>, 4> &wattsCurve)
{
    const pump made = NewPump(unit.pumpType);
    FitFault fault = FitFault::None;
    for (int side : {cooling, heating}) {
        const auto entered = rowsToFit(unit.*rows, made.*rows, side);
        fault = firstFault(fault, fitCorrection(entered, &CorrectionRow::capacityCorrection, side, capacityCurve));
        fault = firstFault(fault, fitCorrection(entered, &CorrectionRow::wattsCorrection, side, wattsCurve));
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
    const auto add = [&values](const auto &capacity, const auto &watts, int side, double point) {
        const bool isEntered = point > 0; // the user can leave rows of ratings and corrections empty
        values.insert(values.end(),
                      {isEntered ? curve(capacity, side, point) : 0, isEntered ? curve(watts, side, point) : 0});
    };
    for (int side : {cooling, heating}) {
        for (const RatingLevel level : ratingLevels)
            add(curves.capacity, curves.watts, side, pump.rating(side, level).temperature);
        for (const CorrectionRow &temperature : pump.eat)
            add(curves.capacityCorrection, curves.wattsCorrection, side, temperature.point[side]);
        for (const CorrectionRow &flow : pump.elf)
            add(curves.capacityFlowCorrection, curves.wattsFlowCorrection, side, flow.point[side]);
        values.insert(values.end(), {pump.flowCf[ratedCapacity][side], pump.flowCf[ratedPower][side]});
    }
    return values;
}

bool needsFit(const pump &given, PumpFit fit)
{
    pump fitted = given;
    const FitFault fault = calculateCoefficients(fitted, fit);
    // A curve that can't be fitted stays as it is, so the comparison below may find no difference. But a pump with too
    // few ratings must be reported, for example if it has capacities without power. Corrections may be missing.
    const bool areRatings = fit == CoolingSource || fit == HeatingSource;
    if (areRatings && fault == FitFault::TooFewPoints)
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
    // The factors follow from °F = 1.8 * °C + 32, but they are rounded, and not always in the same way. Keep each of
    // them, so that the window shows the same coefficients as before.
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
