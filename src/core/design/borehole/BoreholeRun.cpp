#include "BoreholeRun.h"

#include "BorePattern.h"
#include "BoreholeRows.h"
#include "Simulation.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/calc/PipeResistance.h"

#include <algorithm>

using namespace modCalculations;
using modGFunction::BoreField;

BoreField fieldOf(const BoreholeDocument &document)
{
    return document.useExternalGridFile
               ? BoreField(document.grid.coordinates())
               : BoreField(document.patternRows[rowsAcross], document.patternRows[rowsDown], document.boreSeparation);
}

namespace {

// Calculates the length or the temperatures of a field for the design day. The heat that flows through the ground is
// treated as three pulses: one lasts for years, one for a month and one for the hours of the peak load.
class Sizing
{
public:
    Sizing(const BoreholeDocument &document, const HybridShare &share)
        : m_document(document), m_field(fieldOf(document)), m_useGFunction(document.useGFunction)
    {
        run.numberOfBoreholes = m_field.numberOfBoreholes();
        if (!startSizing(run, document, share))
            return;
        if (document.useExternalGridFile && document.grid.points.empty()) {
            run.notices.push_back({Text::GridFileUnusable});
            return;
        }
        field = {{document.boreholeResistance, document.boreholeResistance},
                 GetShortCircuitFactor(document.boresPerCircuit, document.flowRate),
                 {document.groundTemperature, document.groundTemperature},
                 {1, 1},
                 [this](double totalLength) { return neighbours(totalLength); }};
        setYears(document.numberOfYears);
        ready = true;
    }
    Sizing(const Sizing &) = delete;

    void setYears(double years)
    {
        m_years = years;
        results.groundResistance =
            CalculateGroundResistances(results.peakBlock, m_document.boreholeDiameter() / 12, years,
                                       m_document.soilDiffusivity, m_document.soilConductivity);
    }

    void findLength(PumpRating &pumps)
    {
        results.totalLength = findLengths(results, run, field, m_document, pumps);
        if (!m_useGFunction && results.noSideFailed())
            compareWithGFunction(pumps);
    }

    void solveTemperatures(const Sides<double> &startTemp, PumpRating &pumps)
    {
        const double totalLength = run.numberOfBoreholes * m_document.fixedBoreLength;
        results.totalLength = {totalLength, totalLength};
        findTemperatures(results, run, field, totalLength, startTemp, m_document, pumps);
    }

    void calculateGFunction(double boreLength)
    {
        m_tableLength = boreLength;
        results.gFunctionTable = CalculateGFunction(m_field, boreLength, m_document.boreholeDiameter() / 12);
    }

    BoreholeRun run;
    BoreholeResults &results = run.results;
    LoopField field;
    bool ready = false;

private:
    Neighbours neighbours(double totalLength)
    {
        // The heat of the design month needs time to reach the neighbouring bores. Its effect is calculated after 45
        // days.
        constexpr double days = 45;
        const auto [across, down] = m_document.patternRows;
        const FieldInputs inputs{m_document.boreSeparation, m_document.radiationLimit, across, down,
                                 m_document.soilDiffusivity, m_document.soilConductivity,
                                 m_years, results.annualGroundLoad};
        if (!m_useGFunction)
            return {CalculateTemperaturePenalty(inputs, totalLength)};
        const double boreLength = quotientOrThrow(totalLength, run.numberOfBoreholes);
        if (boreLength != m_tableLength)
            calculateGFunction(boreLength);
        const double diameter = m_document.boreholeDiameter();
        return {CalculateTemperaturePenaltyFromGFunction(inputs, totalLength, boreLength, diameter,
                                                         results.gFunctionTable),
                CalculateNeighbourResistance(inputs, days, boreLength, diameter, results.gFunctionTable)};
    }

    void compareWithGFunction(PumpRating &pumps)
    {
        constexpr double tolerated = 1.1;
        const BoreholeResults ofLineSources = results;
        const double tableLength = m_tableLength;
        m_useGFunction = true;
        SizingOutcome unshown = run;
        double longer = 0;
        try {
            const Sides<double> lengths = findLengths(results, unshown, field, m_document, pumps);
            longer = lengths[results.heatCoolIndex];
        } catch (const RuntimeError &) {
            // The g-function needs some inputs that line sources don't need. If such an input is impossible, `longer`
            // stays 0, which means that the g-function finds no length.
        }
        m_useGFunction = false;
        m_tableLength = tableLength;
        results = ofLineSources;
        if (longer == 0 || longer > tolerated * results.totalLength[results.heatCoolIndex])
            results.lengthByGFunction = longer;
    }

    const BoreholeDocument &m_document;
    BoreField m_field;
    bool m_useGFunction;
    double m_years = 0, m_tableLength = 0; // m_tableLength: bore length in ft for which the g-function was calculated
};

// Simulates a field and finds out for which sides the results are impossible. A side that fails or has no load keeps
// the inlet temperature that the user typed. If a side fails, all time steps are removed. Otherwise graphs, files and
// reports would show impossible temperatures. `failed` has the sides that have already failed on the design day.
void simulate(BoreholeRun &run, const BoreholeDocument &document, bool hourly, PumpRating &pumps, RunControl &control,
              const Sides<bool> &failed = {})
{
    (hourly ? simulateHours : simulateMonths)(run, document, pumps, control);
    BoreholeResults &results = run.results;
    for (const int side : {cooling, heating}) {
        const bool impossible = run.mayBeStored && !isPossibleInlet(run.temperatures.inletTemp[side]);
        if (impossible)
            addNewNotices(run.notices, {impossibleInletNotice()});
        results.failed[side] = failed[side] || impossible;
        results.inletOutOfRange[side] = results.inletOutOfRange[side] && !results.failed[side];
        if (results.failed[side] || results.systemFlowRate[side] <= 0)
            run.temperatures.moveInlet(side, document.inletTemp[side]);
    }
    if (!results.noSideFailed())
        results.timeSteps.clear();
}

BoreholeRun calculateOnce(const BoreholeDocument &document, const HybridShare &share, PumpRating &pumps,
                          RunControl &control)
{
    Sizing sizing(document, share);
    if (!sizing.ready)
        return std::move(sizing.run);
    if (document.timeModeValue != TimeMode::DesignDay) {
        if (!pumps.hasAverageBlock()) {
            sizing.run.notices.push_back(noticeOfMissingAverageBlock(document.residential));
            return std::move(sizing.run);
        }
        sizing.calculateGFunction(document.fixedBoreLength);
        const Sides<bool> failed = sizing.results.failed; // the sides that failed on the design day
        simulate(sizing.run, document, document.timeModeValue == TimeMode::Hourly, pumps, control, failed);
        warnIfLoadsDifferFromDesignDay(sizing.run, document);
    } else if (document.fixedLengthMode) {
        sizing.solveTemperatures(fixedLengthStart, pumps);
        sizing.run.mayBeStored = true;
    } else {
        sizing.findLength(pumps);
        sizing.run.mayBeStored = control.proceed(1);
    }
    return std::move(sizing.run);
}

}

BoreholeRun calculateBorehole(const BoreholeDocument &document, const HybridShare &share, PumpRating &pumps,
                              RunControl &control)
{
    const auto calculate = [&](const BoreholeDocument &design) {
        return calculateOnce(design, share, pumps, control);
    };
    return document.fixedLengthMode && document.timeModeValue == TimeMode::DesignDay
        ? calculateGivenFieldTwice(document, pumps, calculate)
        : calculate(document);
}

std::optional<double> lengthByGFunction(const BoreholeDocument &document, PumpRating &pumps)
{
    if (document.useGFunction || document.fixedLengthMode)
        return {};
    Sizing sizing(document, document);
    if (sizing.ready)
        sizing.findLength(pumps);
    return sizing.results.lengthByGFunction;
}

Notice noticeOfMissingAverageBlock(bool residential)
{
    const QString first = modResource::GetResString(Text::ChooseCommercialFirst) + ' ';
    return {.uiString = Text::MonthsInAverageBlock, .lead = residential ? first : QString()};
}

BoreholeRun simulateBorehole(const BoreholeDocument &document, bool hourly, PumpRating &pumps, RunControl &control)
{
    BoreholeRun run;
    if (!pumps.hasAverageBlock() || document.ZoneList.empty()) {
        run.notices.push_back({pumps.hasAverageBlock()
                                   ? Text::EnterMonthsFirst
                                   : Text::MustUseAverageBlock}); // only the Average Block window has monthly loads
        return run;
    }
    if (!hasUsableDiametersOrNotify(document, run.notices))
        return run;
    run.results = document.results;
    run.temperatures = document.temperaturesInUse();
    run.share = document;
    run.numberOfBoreholes = document.numberOfBoreholes;
    run.results.gFunctionTable =
        CalculateGFunction(fieldOf(document), document.fixedBoreLength, document.boreholeDiameter() / 12);
    simulate(run, document, hourly, pumps, control);
    return run;
}

InletTempsOverYears inletTempsOverYears(const BoreholeDocument &document, PumpRating &pumps, RunControl &control)
{
    BoreholeDocument fixed = document;
    fixed.fixedBoreLength = boreLength(document);
    switchFixedLength(fixed, true);
    fixed.ZoneList = pumps.zonesRatedAt(calculateBorehole(fixed, document, pumps, control).temperatures.inletTemp);
    Sizing sizing(fixed, document);
    return inletTempsOverYears(sizing, document.numberOfYears, pumps, control);
}

ModeRuns calculateModesToCompare(const BoreholeDocument &document, PumpRating &pumps, RunControl &control)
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
        runs.run = calculateBorehole(design, document, pumps, control);
        addNewNotices(notices, runs.run.notices);
        design.saved = {};
        storeRunAndUpdateInputs(design, BoreholeRun(runs.run));
        runs.saved[size_t(mode)] = design.saved[size_t(mode)];
    }
    runs.run.notices = notices;
    return runs;
}

void storeRunAndUpdateInputs(BoreholeDocument &document, BoreholeRun &&run)
{
    // A simulation doesn't size the field, so the lengths from the design day are kept.
    if (document.timeModeValue != TimeMode::DesignDay)
        run.results.totalLength = document.results.totalLength;
    if (!applySizing(document, run))
        return;
    document.numberOfBoreholes = run.numberOfBoreholes;
    if (!document.fixedLengthMode)
        document.lastGivenLength.reset();
    document.saved[size_t(document.timeModeValue)] = currentResults(document);
}
