#include "BoreholeRun.h"

#include "BorePattern.h"
#include "BoreholeRows.h"
#include "Simulation.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/calc/PipeResistance.h"

#include <algorithm>

using namespace modCalculations;
using modGFunction::BoreField;

BoreField fieldOf(const BoreholeDocument &document)
{
    return document.useExternalGridFile
               ? BoreField(document.gridTable)
               : BoreField(document.patternRows[rowsAcross], document.patternRows[rowsDown], document.boreSeparation);
}

namespace {

constexpr int passLimit = 100;
constexpr double penaltyLimit = 20; // °F

double boreLength(const BoreholeDocument &document, const BoreholeRun &run)
{
    return document.fixedLengthMode
        ? document.fixedBoreLength
        : quotientOrZero(std::max(run.results.totalLength[cooling], run.results.totalLength[heating]),
                         run.numberOfBoreholes);
}

void calculateGFunction(BoreholeRun &run, const BoreholeDocument &document, const BoreField &field)
{
    run.results.gFunctionBoreLength = boreLength(document, run);
    run.results.gFunctionTable
        = CalculateGFunction(field, run.results.gFunctionBoreLength, document.boreholeDiameter() / 12);
}

// The design-day method. Three pulses of heat, over the years, a month and the peak, give the bore length of each side;
// the temperature penalty of the field depends on that length and the length on the penalty.
class Sizing
{
public:
    Sizing(const BoreholeDocument &document, const HybridShare &share, bool residential)
        : m_document(document), m_field(fieldOf(document))
    {
        run.numberOfBoreholes = m_field.numberOfBoreholes();
        if (!startSizing(run, document, share, document.tower.coolingRange, residential))
            return;
        if (document.useExternalGridFile && document.gridTable.empty()) {
            run.notices.push_back({Text::GridFileUnusable});
            return;
        }
        setYears(document.numberOfYears);
        ready = true;
    }

    void setYears(double years)
    {
        m_years = years;
        results.groundResistance =
            CalculateGroundResistances(results.peakBlock, m_document.boreholeDiameter() / 12, years,
                                       m_document.soilDiffusivity, m_document.soilConductivity);
    }

    // The length without a penalty, with which simulations begin.
    void sizeOnce()
    {
        results.temperaturePenalty = {-3, 3};
        calculateRequiredLength();
        results.temperaturePenalty = {};
        calculateRequiredLength();
    }

    void calculateGFunction() { ::calculateGFunction(run, m_document, m_field); }

    bool iterateLength(RunControl &);
    void solveTemperatures(const Sides<double> &startTemp, PumpRating &);

    BoreholeRun run;
    BoreholeResults &results = run.results;
    bool ready = false;

private:
    void calculateRequiredLength()
    {
        try {
            results.totalLength = CalculateRequiredLength(
                {m_document.boreholeResistance, GetShortCircuitFactor(m_document.boresPerCircuit, m_document.flowRate),
                 results.peakLoad, results.peakDemand, results.loadFactor, results.annualGroundLoad,
                 results.groundResistance, ground(), run.inletTemp, run.outletTemp},
                results.temperaturePenalty);
        } catch (const RuntimeError &) {
            results.totalLength = {1, 1}; // too short to pass for a result
        }
    }

    void calculateTemperaturePenalty()
    {
        const auto [across, down] = m_document.patternRows;
        const FieldInputs field{m_document.boreSeparation, m_document.radiationLimit, across, down,
                                m_document.soilDiffusivity, m_document.soilConductivity,
                                m_years, results.annualGroundLoad};
        if (results.totalLength == Sides<double>{})
            results.temperaturePenalty = {};
        else if (m_document.useGFunction)
            results.temperaturePenalty =
                CalculateTemperaturePenaltyFromGFunction(field, results.totalLength, boreLength(m_document, run),
                                                         m_document.boreholeDiameter(), results.gFunctionTable);
        else
            results.temperaturePenalty = CalculateTemperaturePenalty(field, results.totalLength);
    }

    struct LengthSearch {
        bool careful = false;
        Sides<bool> invalid{}, converged{};
        int passes = 0;
    };
    bool approachLengths(LengthSearch &, RunControl &);
    Sides<bool> settled(const LengthSearch &);
    bool isBurdened(int side) const;
    double approach(int side) const; // °F that the fluid is warmer than the ground in cooling, colder in heating
    bool isUsedUp(int side) const;

    Sides<double> ground() const { return {m_document.groundTemperature, m_document.groundTemperature}; }

    const BoreholeDocument &m_document;
    BoreField m_field;
    double m_years = 0;
};

// Ends as soon as no side changes by more than 1 % from one pass to the next. A side that doesn't govern often drives
// its own penalty beyond all bounds; it then has no length, which is no failure.
//
// From a start that is too short the same can befall a side that governs, and lengths can jump to and fro for ever.
// Then sizing begins again with a field that is too long and goes in small steps.
bool Sizing::iterateLength(RunControl &control)
{
    results.temperaturePenalty = {-3, 3};
    calculateRequiredLength();
    const Sides<double> first = results.totalLength;
    calculateGFunction();
    calculateTemperaturePenalty();
    calculateRequiredLength();

    LengthSearch search;
    if (!approachLengths(search, control))
        return false;
    if (settled(search) != Sides<bool>{true, true}) {
        search = {.careful = true};
        results.totalLength = {4 * first[cooling], 4 * first[heating]};
        calculateGFunction();
        if (!approachLengths(search, control))
            return false;
        search.converged = settled(search);
    }
    judgeLengths(run, results.totalLength, ground(), search.invalid, search.converged,
                 {Text::DoesNotConverge,
                  "  " + modResource::GetResString(Text::Iterations) + " = " + QString::number(search.passes)});
    return true;
}

bool Sizing::approachLengths(LengthSearch &search, RunControl &control)
{
    auto &[careful, invalid, converged, pass] = search;
    const double step = careful ? 0.25 : 1;
    do {
        if (!control.proceed(double(pass) / passLimit))
            return false;
        if (pass > 0)
            calculateGFunction();
        ++pass;
        const Sides<double> previous = results.totalLength;
        calculateTemperaturePenalty();
        calculateRequiredLength();
        for (int side : {cooling, heating}) {
            double &length = results.totalLength[side];
            if (careful)
                length = previous[side] + step * ((isUsedUp(side) ? 2 * previous[side] : length) - previous[side]);
            const bool runsAway = std::abs(results.temperaturePenalty[side]) > penaltyLimit
                                  && !(careful && isBurdened(side)); // that one only grows longer
            if (runsAway || length <= 1) {
                length = 0.000001;
                invalid[side] = true;
            }
            converged[side] = std::abs(1 - previous[side] / length) <= 0.01 * step;
        }
    } while (pass < passLimit &&
             (!converged[cooling] || (!converged[heating] && !(invalid[cooling] && invalid[heating]))));
    return true;
}

// The side that the heat of the years works against.
bool Sizing::isBurdened(int side) const
{
    return side == cooling ? results.annualGroundLoad < 0 : results.annualGroundLoad > 0;
}

double Sizing::approach(int side) const
{
    const double difference = (run.inletTemp[side] + run.outletTemp[side]) / 2 - m_document.groundTemperature;
    return side == cooling ? difference : -difference;
}

// The ground between the bores becomes as warm as the cooling fluid, or as cold as the heating fluid. The equation then
// gives no length, but the side needs more than it has.
bool Sizing::isUsedUp(int side) const
{
    return isBurdened(side) && approach(side) > 0 && std::abs(results.temperaturePenalty[side]) >= approach(side);
}

// The sides that have found their length, or that are served by the field that the other one needs.
Sides<bool> Sizing::settled(const LengthSearch &search)
{
    const Sides<double> lengths = results.totalLength, penalty = results.temperaturePenalty;
    const double field = std::max(lengths[cooling], lengths[heating]);
    results.totalLength = {field, field};
    calculateTemperaturePenalty();
    calculateRequiredLength();
    Sides<bool> settled = search.converged;
    for (int side : {cooling, heating})
        if (search.invalid[side] && approach(side) > 0)
            settled[side] = !isUsedUp(side) && results.totalLength[side] <= field;
    results.totalLength = lengths;
    results.temperaturePenalty = penalty;
    return settled;
}

// The field is given and the fluid temperatures follow.
void Sizing::solveTemperatures(const Sides<double> &startTemp, PumpRating &pumps)
{
    const double totalLength = run.numberOfBoreholes * m_document.fixedBoreLength;
    run.inletTemp = startTemp;
    results.totalLength = {totalLength, totalLength};
    calculateTemperaturePenalty();
    results.failed = solveFixedLength(run, results,
                                      {totalLength, m_document.boreholeResistance,
                                       GetShortCircuitFactor(m_document.boresPerCircuit, m_document.flowRate), ground(),
                                       results.temperaturePenalty, results.groundResistance, passLimit},
                                      m_document, run.share, pumps, run.notices);
    results.seasonalCOP = results.pumpCOP;
    results.heatCoolIndex = cooling;
    if (std::abs(results.temperaturePenalty[cooling]) > penaltyLimit) { // the sides share it, as they share the length
        run.notices.push_back({Text::DoesNotConverge});
        results.totalLength = results.temperaturePenalty = {};
        results.failed = {true, true};
    }
}

BoreholeRun calculateOnce(const BoreholeDocument &document, const HybridShare &share, PumpRating &pumps,
                          RunControl &control, bool residential)
{
    Sizing sizing(document, share, residential);
    if (!sizing.ready)
        return std::move(sizing.run);
    if (document.timeModeValue != TimeMode::DesignDay) {
        if (!pumps.hasAverageBlock()) {
            sizing.run.notices.push_back({Text::RequiresMonthlyLoads});
            return std::move(sizing.run);
        }
        sizing.sizeOnce();
        sizing.calculateGFunction();
        (document.timeModeValue == TimeMode::Monthly ? simulateMonths : simulateHours)(sizing.run, document, pumps,
                                                                                       control);
        compareWithDesignDay(sizing.run, document);
    } else if (document.fixedLengthMode) {
        sizing.calculateGFunction();
        sizing.solveTemperatures(fixedLengthStart, pumps);
        sizing.run.completed = true;
    } else {
        sizing.run.completed = sizing.iterateLength(control);
    }
    return std::move(sizing.run);
}

}

BoreholeRun calculateBorehole(const BoreholeDocument &document, const HybridShare &share, PumpRating &pumps,
                              RunControl &control, bool residential)
{
    const auto calculate = [&](const BoreholeDocument &design) {
        return calculateOnce(design, share, pumps, control, residential);
    };
    return document.fixedLengthMode && document.timeModeValue == TimeMode::DesignDay
        ? settlePumps(document, pumps, calculate)
        : calculate(document);
}

BoreholeRun simulateBorehole(const BoreholeDocument &document, bool hourly, PumpRating &pumps, RunControl &control)
{
    BoreholeRun run;
    if (!pumps.hasAverageBlock() || document.ZoneList.empty()) {
        run.notices.push_back({pumps.hasAverageBlock()
                                   ? Text::RequiresMonthlyLoads
                                   : Text::MustUseAverageBlock}); // no monthly loads, or not the window that has them
        return run;
    }
    if (!checkPipe(document, run.notices))
        return run;
    run.results = document.results;
    run.inletTemp = document.inletTemp;
    run.outletTemp = document.outletTemp;
    run.share = document;
    run.numberOfBoreholes = document.numberOfBoreholes;
    calculateGFunction(run, document, fieldOf(document));
    (hourly ? simulateHours : simulateMonths)(run, document, pumps, control);
    return run;
}

DesignDayCurve designDayCurve(const BoreholeDocument &document, PumpRating &pumps, RunControl &control,
                              bool residential)
{
    BoreholeDocument fixed = document;
    if (const double sized = requiredBoreLength(document); sized > 0 && !document.fixedLengthMode)
        fixed.fixedBoreLength = sized;
    fixed.fixedLengthMode = true;
    Sizing sizing(fixed, document, residential);
    if (sizing.ready)
        sizing.calculateGFunction();
    return designDayCurve(sizing, document.numberOfYears, pumps, control);
}

ModeRuns calculateModes(const BoreholeDocument &document, PumpRating &pumps, RunControl &control, bool residential)
{
    ModeRuns runs;
    std::vector<Notice> notices;
    for (const TimeMode mode : {TimeMode::DesignDay, TimeMode::Monthly, TimeMode::Hourly}) {
        if (mode > document.timeModeValue)
            break;
        BoreholeDocument design = document;
        design.timeModeValue = mode;
        if (mode == TimeMode::Hourly)
            design.numberOfYears = 1;
        runs.run = calculateBorehole(design, document, pumps, control, residential);
        addOnce(notices, runs.run.notices);
        design.saved = {};
        takeRun(design, BoreholeRun(runs.run));
        runs.saved[size_t(mode)] = design.saved[size_t(mode)];
    }
    runs.run.notices = notices;
    return runs;
}

void takeRun(BoreholeDocument &document, BoreholeRun &&run)
{
    if (document.timeModeValue != TimeMode::DesignDay) // the designed length stays
        run.results.totalLength = document.results.totalLength;
    if (!takeSizing(document, run))
        return;
    document.numberOfBoreholes = run.numberOfBoreholes;
    document.saved[size_t(document.timeModeValue)] = currentResults(document);
}

void clearResults(BoreholeDocument &document)
{
    BoreholeResults none;
    none.totalLength = document.results.totalLength;
    document.replaceResults(std::move(none));
    document.outletTemp = {32, 32};
    document.hybridPercent = {};
    document.tower.propose({});
    document.calculatedWith = {};
}
