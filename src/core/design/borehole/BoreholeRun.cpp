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
               ? BoreField(document.grid.coordinatesInMetres())
               : BoreField(document.patternRows[rowsAcross], document.patternRows[rowsDown], document.boreSeparation);
}

namespace {

// Calculates the length or the temperatures of a field for the design day. The heat that flows through the ground is
// treated as three pulses: one lasts for years, one for a month and one for the hours of the peak load.
class Sizing
{
public:
    Sizing(const BoreholeDocument &document, const HybridShare &share)
        : Sizing(document, share, fieldOf(document), document.useGFunction ? byGFunction : byLineSources)
    {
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
    }

    // Call this after findLength. A field that was sized without the g-function can come out much too short. If the
    // g-function gives a length that is over 10 % longer, or finds no length, stores this in the results, so that the
    // window can warn.
    void storeLengthByGFunctionIfMuchLonger(PumpRating &pumps)
    {
        constexpr double tolerated = 1.1;
        if (m_neighbourMethod == byGFunction || !results.noSideFailed())
            return;
        const double needed = lengthNeededByGFunction(pumps), found = results.totalLength[results.heatCoolIndex];
        if (needed == 0 || needed > tolerated * found)
            results.lengthByGFunction = needed;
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
    bool ready = false; // false if the calculation can't continue; a notice then gives the reason

private:
    enum NeighbourMethod { byLineSources, byGFunction }; // how the effect of neighbouring bores is calculated

    Sizing(const BoreholeDocument &document, const HybridShare &share, const BoreField &bores, NeighbourMethod method)
        : m_document(document), m_field(bores), m_neighbourMethod(method)
    {
        run.numberOfBoreholes = m_field.numberOfBoreholes();
        if (!startSizing(run, document, share))
            return;
        if (document.useExternalGridFile && document.grid.points.empty()) {
            run.notices.push_back({Text::GridFileUnusable});
            return;
        }
        field = {.resistance = {document.boreholeResistance, document.boreholeResistance},
                 .shortCircuitFactor = GetShortCircuitFactor(document.boresPerCircuit, document.flowRate),
                 .groundTemperature = {document.groundTemperature, document.groundTemperature},
                 .neighbours = [this](double totalLength) { return calculateNeighbours(totalLength); }};
        setYears(document.numberOfYears);
        ready = true;
    }

    // Calculates how the bores of a field with this length affect each other. The g-function depends on the length, so
    // it is calculated again for a new length and replaces the former one in the results.
    Neighbours calculateNeighbours(double totalLength)
    {
        const auto [across, down] = m_document.patternRows;
        const FieldInputs inputs{m_document.boreSeparation, m_document.radiationLimit, across, down,
                                 m_document.soilDiffusivity, m_document.soilConductivity,
                                 m_years, results.annualGroundLoad};
        if (m_neighbourMethod == byLineSources)
            return {CalculateTemperaturePenalty(inputs, totalLength)};
        const double boreLength = quotientOrThrow(totalLength, run.numberOfBoreholes);
        if (boreLength != m_tableLength)
            calculateGFunction(boreLength);
        // The heat of the design month needs time to reach the neighbouring bores. Its effect is calculated after 45
        // days.
        constexpr double days = 45;
        const double diameterInInches = m_document.boreholeDiameter();
        return {CalculateTemperaturePenaltyFromGFunction(inputs, totalLength, boreLength, diameterInInches,
                                                         results.gFunctionTable),
                CalculateNeighbourResistance(inputs, days, boreLength, diameterInInches, results.gFunctionTable)};
    }

    // Returns the total length in ft that the governing side needs according to the g-function, or 0 if no length is
    // found.
    double lengthNeededByGFunction(PumpRating &pumps) const
    {
        try {
            Sizing sizing(m_document, run.share, m_field, byGFunction);
            sizing.findLength(pumps);
            return sizing.results.totalLength[sizing.results.heatCoolIndex];
        } catch (const RuntimeError &) {
            return 0; // the g-function needs some inputs that line sources don't need, and one of these is impossible
        }
    }

    const BoreholeDocument &m_document;
    BoreField m_field;
    NeighbourMethod m_neighbourMethod;
    double m_years = 0, m_tableLength = 0; // m_tableLength: bore length in ft for which the g-function was calculated
};

// Marks the sides as failed whose simulated inlet temperature is impossible, and adds a notice.
void failSidesWithImpossibleInlet(BoreholeRun &run)
{
    for (const int side : {cooling, heating}) {
        if (isPossibleInlet(run.temperatures.inletTemp[side]))
            continue;
        run.results.failed[side] = true;
        addNewNotices(run.notices, {impossibleInletNotice()});
    }
}

// Simulates a given field by months or hours, and checks the temperatures that it reaches. Sets run.mayBeStored if the
// simulation was completed. If cooling or heating has failed, the temperatures are meaningless. All time steps are then
// removed, so that no graph, file or report shows them.
void simulateAndCheckTemperatures(BoreholeRun &run, const BoreholeDocument &document, bool hourly, PumpRating &pumps,
                                  RunControl &control)
{
    if (hourly)
        simulateHours(run, document, pumps, control);
    else
        simulateMonths(run, document, pumps, control);
    const bool isCompleted = run.mayBeStored; // set by both simulations after their last step
    if (!isCompleted) // the user cancelled, or a notice says why nothing can be simulated
        return;

    failSidesWithImpossibleInlet(run);
    BoreholeResults &results = run.results;
    for (const int side : {cooling, heating}) {
        const bool hasNoLoad = results.systemFlowRate[side] <= 0; // no fluid then enters the heat pumps for this side
        const bool hasNoSimulatedInlet = results.failed[side] || hasNoLoad;
        if (hasNoSimulatedInlet)
            run.temperatures.moveInlet(side, document.inletTemp[side]); // to the temperature that the user typed
        if (results.failed[side])
            results.inletOutOfRange[side] = false; // only the simulated temperature was out of range
    }
    if (!results.noSideFailed())
        results.timeSteps.clear();
}

// Calculates a design in the mode that the user has chosen, with the heat pumps as they are rated in the document.
BoreholeRun calculateOnce(const BoreholeDocument &document, const HybridShare &share, PumpRating &pumps,
                          RunControl &control)
{
    Sizing sizing(document, share);
    BoreholeRun &run = sizing.run;
    if (!sizing.ready) // a notice gives the reason
        return std::move(run);
    const bool simulated = document.timeModeValue != TimeMode::DesignDay;
    if (simulated && !pumps.hasAverageBlock()) { // only the Average Block window has monthly and hourly loads
        run.notices.push_back(noticeOfMissingAverageBlock(document.residential));
        return std::move(run);
    }

    if (simulated) {
        sizing.calculateGFunction(document.fixedBoreLength);
        // This also sets run.mayBeStored.
        simulateAndCheckTemperatures(run, document, document.timeModeValue == TimeMode::Hourly, pumps, control);
        warnIfLoadsDifferFromDesignDay(run, document);
    } else if (document.fixedLengthMode) {
        sizing.solveTemperatures(fixedLengthStart, pumps);
        run.mayBeStored = true;
    } else {
        sizing.findLength(pumps);
        // If the user has chosen a simpler method than the g-function, the length can be much too short. The window
        // then warns with the length that is stored here.
        sizing.storeLengthByGFunctionIfMuchLonger(pumps);
        // Finding a length with the g-function takes a while, so the user may have cancelled meanwhile.
        constexpr double allDone = 1;
        const bool isCancelled = !control.proceed(allDone);
        run.mayBeStored = !isCancelled;
    }
    return std::move(run);
}

}

BoreholeRun calculateBorehole(const BoreholeDocument &document, const HybridShare &share, PumpRating &pumps,
                              RunControl &control)
{
    const auto calculate = [&](const BoreholeDocument &design) {
        return calculateOnce(design, share, pumps, control);
    };
    // A simulation rates its heat pump in each time step by itself, so it runs only once.
    const bool simulated = document.timeModeValue != TimeMode::DesignDay;
    return document.fixedLengthMode && !simulated ? calculateGivenFieldTwice(document, pumps, calculate)
                                                  : calculate(document);
}

std::optional<double> lengthByGFunctionIfMuchLonger(const BoreholeDocument &document, PumpRating &pumps)
{
    if (document.useGFunction || document.fixedLengthMode)
        return {};
    Sizing sizing(document, document.hybridShare());
    if (sizing.ready) {
        sizing.findLength(pumps);
        sizing.storeLengthByGFunctionIfMuchLonger(pumps);
    }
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
    if (!pumps.hasAverageBlock()) { // only the Average Block window has monthly loads
        run.notices.push_back({Text::MustUseAverageBlock});
        return run;
    }
    if (document.ZoneList.empty()) {
        run.notices.push_back({Text::EnterMonthsFirst});
        return run;
    }
    if (!checkDiametersAndNotify(document, run.notices))
        return run;
    run.results = document.results;
    run.results.failed = {}; // the simulation decides anew which side fails
    run.temperatures = document.temperaturesInUse();
    run.share = document.hybridShare();
    run.numberOfBoreholes = document.numberOfBoreholes;
    run.results.gFunctionTable =
        CalculateGFunction(fieldOf(document), document.fixedBoreLength, document.boreholeDiameter() / 12);
    simulateAndCheckTemperatures(run, document, hourly, pumps, control);
    return run;
}

InletTempsOverYears inletTempsOverYears(const BoreholeDocument &document, PumpRating &pumps, RunControl &control)
{
    const HybridShare &share = document.hybridShare();
    BoreholeDocument given = document;
    given.fixedBoreLength = boreLength(document);
    switchFixedLength(given, true);
    // As in calculateGivenFieldTwice, the annual load is that of heat pumps at the temperatures that the field reaches.
    given.ZoneList = pumps.zonesRatedAt(calculateBorehole(given, share, pumps, control).temperatures.inletTemp);
    Sizing sizing(given, share);
    return solveTemperaturesOfEachYear(sizing, document.numberOfYears, pumps, control);
}

ModeRuns calculateModesToCompare(const BoreholeDocument &document, PumpRating &pumps, RunControl &control)
{
    ModeRuns runs;
    std::vector<Notice> noticesOfAllModes;
    for (const TimeMode mode : {TimeMode::DesignDay, TimeMode::Monthly, TimeMode::Hourly}) {
        if (mode > document.timeModeValue)
            break;
        BoreholeDocument design = document;
        design.timeModeValue = mode;
        if (mode == TimeMode::Hourly)
            design.numberOfYears = 1; // hours of many years would take too long
        BoreholeRun run = calculateBorehole(design, document.hybridShare(), pumps, control);
        addNewNotices(noticesOfAllModes, run.notices);
        if (run.mayBeStored) {
            // The table of results is made from a design. So a copy of the run is stored in this copy of the design.
            storeRunAndUpdateInputs(design, BoreholeRun(run));
            runs.saved[size_t(mode)] = currentResults(design);
        }
        if (mode == document.timeModeValue)
            runs.runInChosenMode = std::move(run);
    }
    runs.runInChosenMode.notices = noticesOfAllModes;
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
        document.formerBoreLengths.last.reset(); // the next given field starts with the new sized length
    document.saved[size_t(document.timeModeValue)] = currentResults(document);
}
