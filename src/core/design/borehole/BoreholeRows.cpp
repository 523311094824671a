#include "BoreholeRows.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/base/Words.h"
#include "core/design/DesignQuantities.h"
#include "core/design/LoopRows.h"

#include <algorithm>

using modResource::GetResString;

// Returns results for the Results tab, after a calculation of the design day. Sets only the results that simulations of
// months or hours calculate differently or don't have. The caller sets the others.
static SavedResults designDayResults(const BoreholeDocument &document)
{
    const BoreholeResults &results = document.results;
    SavedResults shown;
    shown.savedInletTemp = document.ratingTemps();
    shown.savedOutletTemp = document.temperaturesInUse().outletTemp;
    shown.withoutTemperatures = MissingResults(results, document.fixedLengthMode).temperature;
    shown.savedPeakLoad = results.peakLoad;
    shown.savedPeakDemand = results.peakDemand;
    shown.savedPumpCOP = results.pumpCOP;
    shown.savedSystemCOP = results.systemCOP;
    for (const int side : {cooling, heating}) {
        const double shareOnLoop = document.peakShareOnLoop(side); // what tower and boiler leave, from 0 to 1
        const double wholeLoad = results.unreducedPeakLoad[side];  // with the share of tower and boiler
        const double flowForWholeLoad = results.systemFlowRate[side], capacity = results.totalCapacity[side];
        shown.savedFlowRate[side] = flowForWholeLoad * shareOnLoop;
        // Like the load, the capacity is shown without the share of tower or boiler.
        shown.savedTotalCapacity[side] = capacity * shareOnLoop;
        // The flow is proportional to the load. This is the flow for a load that uses the full capacity.
        shown.savedEquipFlowRate[side] = quotientOrZero(flowForWholeLoad * capacity, wholeLoad);
    }
    return shown;
}

// Returns what a simulation of months or hours has found for the heat pumps: temperatures, loads, power, COPs and flow.
// The caller adds the lengths and the other values of the Results tab. A simulation treats all heat pumps as one that
// covers any load, so there is no total capacity.
static SavedResults simulatedResults(const BoreholeDocument &document)
{
    const BoreholeResults &results = document.results;
    const bool hourly = document.timeModeValue == TimeMode::Hourly;
    const Sides<Extreme> &inlet = results.inletPkMaxMin; // the hottest and the coldest of all steps
    SavedResults shown;
    shown.savedInletTemp = {inlet[cooling].temperature, inlet[heating].temperature};
    shown.savedOutletTemp = results.outletPkMaxMin;
    shown.withoutTemperatures = results.isCalculated() ? results.failed : Sides<bool>{true, true};
    shown.savedPeakDemand = results.peakPower;
    shown.savedPumpCOP = results.timeStepPumpCOP;
    shown.savedSystemCOP = results.seasonalCOP;
    for (const int side : {cooling, heating}) {
        // The flow is that for the load which cooling tower and boiler leave to the ground loop. If they take only peak
        // loads, energyShareOnLoop is 1, and the flow isn't reduced.
        shown.savedFlowRate[side] = results.systemFlowRate[side] * document.energyShareOnLoop(side);
        // The simulation of hours ignores a tower or boiler that takes only peak loads. That of months doesn't.
        const bool isWholeLoad = hourly && document.peakOnly[side];
        shown.savedPeakLoad[side] = isWholeLoad ? results.unreducedPeakLoad[side] : results.peakLoad[side];
    }
    return shown;
}

// Adds the power of the pumps that move the fluid, and of the cooling tower if there is one, to that of the heat pumps.
static double withPumpAndTowerPower(double heatPumps, int side, const BoreholeDocument &document)
{
    const ExtraPower &extra = document.extraKW;
    const double power = heatPumps + extra[circulationPumps] + extra[additionalPower];
    const bool hasTower = side == cooling && document.hybridPercent[cooling] != 0;
    return hasTower ? power + (extra[towerPump] + extra[towerFan]) : power;
}

// Sets the results to 0 that the calculation couldn't find.
static void setMissingResultsToZero(SavedResults &shown, const MissingResults &missing)
{
    for (const int side : {cooling, heating}) {
        if (missing.performance[side])
            shown.savedPeakDemand[side] = shown.savedPumpCOP[side] = shown.savedSystemCOP[side] =
                shown.savedEnergyUsed[side] = 0;
        if (missing.groundChange[side])
            shown.savedSoilTempChange[side] = 0;
    }
}

SavedResults currentResults(const BoreholeDocument &document)
{
    const BoreholeResults &results = document.results;
    const bool simulated = document.timeModeValue != TimeMode::DesignDay;
    SavedResults shown = simulated ? simulatedResults(document) : designDayResults(document);
    shown.savedSoilTempChange = results.temperaturePenalty;
    shown.savedEnergyUsed = results.annualEnergy;
    shown.savedPredictionTime = document.numberOfYears;
    shown.savedNumOfBoreholes = document.numberOfBoreholes;

    for (const int side : {cooling, heating}) {
        // Without results, the power is 0, too, although that of the fluid's pumps is known.
        const double ofHeatPumps = shown.savedPeakDemand[side];
        shown.savedPeakDemand[side] = results.isCalculated() ? withPumpAndTowerPower(ofHeatPumps, side, document) : 0;
        if (document.fixedLengthMode) {
            shown.savedBoreLength[side] = document.fixedBoreLength;
            shown.savedTotalLength[side] = document.numberOfBoreholes * document.fixedBoreLength;
        } else {
            shown.savedTotalLength[side] = results.totalLength[side];
            if (document.numberOfBoreholes > 0)
                shown.savedBoreLength[side] = results.totalLength[side] / document.numberOfBoreholes;
        }
    }

    // A side for which the calculation has failed may still have some values.
    setMissingResultsToZero(shown, MissingResults(results, document.fixedLengthMode));
    return shown;
}

static bool isTemperature(const ResultRow &row)
{
    return row.strip == ResultRow::Temperatures;
}

static Sides<QString> notAvailable()
{
    return {GetResString(Text::NotAvailable), GetResString(Text::NotAvailable)};
}

static void showAsNotAvailable(ResultRow &row)
{
    row.value = notAvailable();
    row.enabled = false;
}

static ResultRow::Tone toneOfMode(TimeMode mode)
{
    return mode == TimeMode::Monthly ? ResultRow::Monthly : ResultRow::Hourly;
}

// Adapts a row to the results of a simulation. `pumpCOPCaption` is the caption of the row with the heat pumps' COP.
static void adaptRowToSimulation(ResultRow &row, TimeMode mode, const QString &pumpCOPCaption)
{
    const bool isPumpCOP = row.control == "CAPumpCOPLabel", isSystemCOP = row.control == "CASystemCOPLabel";
    if (row.control == "CATotalCapacityLabel")
        showAsNotAvailable(row); // a simulation has no total capacity
    else if (isTemperature(row))
        row.caption.prepend(GetResString(Text::Peak) + ' ');
    else if (isSystemCOP)
        row.caption = GetResString(Text::Seasonal) + ' ' + pumpCOPCaption;

    const bool comesFromTimeSteps = isTemperature(row) || isPumpCOP || isSystemCOP;
    if (comesFromTimeSteps) // values that are out of range stay red
        std::ranges::replace(row.tone, ResultRow::Normal, toneOfMode(mode));
}

// Returns the row with the electricity that the heat pumps use in a year. Only a simulation calculates it.
static ResultRow energyRow(const Sides<QString> &value, TimeMode mode)
{
    const ResultRow::Tone tone = toneOfMode(mode);
    return {.control = "CAEnergyUsageLabel",
            .caption = withDetail(Text::AvgAnnualPower, Text::UnitKilowattHours) + ':',
            .value = value,
            .tone = {tone, tone},
            .shown = mode != TimeMode::DesignDay};
}

static ResultRow groundChangeRow(const Sides<double> &temperaturePenalty, Units units, const Sides<bool> &missing)
{
    ResultRow row{.control = "CASoilTempChangeLabel",
                  .caption =
                      textFor(units, Text::GroundTemperatureChangeMetric, Text::GroundTemperatureChangeEnglish) + ':',
                  .value = sideTexts({-temperaturePenalty[cooling], -temperaturePenalty[heating]},
                                     quantity::temperatureDifference, units, missing),
                  .startsGroup = true};
    for (int side : {cooling, heating}) {
        if (temperaturePenalty[side] < 0 && !missing[side])
            row.value[side].prepend('+');
    }
    return row;
}

std::vector<ResultRow> resultRows(const BoreholeDocument &document, Units units)
{
    const SavedResults results = currentResults(document);
    const bool metric = units == Units::Metric, simulated = document.timeModeValue != TimeMode::DesignDay;
    // When the user chooses another design mode, the results are discarded. Only the lengths and typed temperatures
    // remain. All other values are shown as "N/A" until the next calculation, also in a new given field. Only a new
    // design without any length shows zeros.
    const bool unknown = !document.results.isCalculated() && (simulated || results.savedTotalLength != Sides<double>{});
    const auto caption = [metric](Text metricText, Text englishText) {
        return GetResString(metric ? metricText : englishText);
    };
    const QString pile =
        withDetail(Text::EnergyPileLength, metric ? Text::UnitMetres : Text::UnitFeet) + ':';
    const QString number = formatNumber(document.numberOfBoreholes, "###0");
    const MissingResults missing(document.results, document.fixedLengthMode);

    std::vector<ResultRow> rows{
        {.control = "CATotalLengthLabel",
         .caption = caption(Text::TotalLengthMetric, Text::TotalLengthEnglish),
         .value = sideTexts(results.savedTotalLength, quantity::length, units, missing.length),
         .strip = ResultRow::Lengths,
         .emphasis = ResultRow::Bold},
        {.control = "CABoreholeNumberLabel",
         .caption =
             document.energyPileMode ? GetResString(Text::EnergyPileNumber) + ':' : GetResString(Text::BoreholeNumber),
         .value = {number, number}},
        {.control = "CABoreholeLengthLabel",
         .caption = document.energyPileMode ? pile : caption(Text::BoreholeLengthMetric, Text::BoreholeLengthEnglish),
         .value = sideTexts(results.savedBoreLength, quantity::length, units, missing.length),
         .strip = ResultRow::Lengths,
         .emphasis = ResultRow::SideColour}};

    const Sides<bool> outOfRange = simulated ? document.results.inletOutOfRange
                                             : Sides<bool>{document.coolInletOutOfRange, document.heatInletOutOfRange};
    const LoopValues figures{.inletTemp = results.savedInletTemp,
                             .outletTemp = results.savedOutletTemp,
                             .totalCapacity = results.savedTotalCapacity,
                             .peakLoad = results.savedPeakLoad,
                             .peakDemand = results.savedPeakDemand,
                             .pumpCOP = results.savedPumpCOP,
                             .systemCOP = results.savedSystemCOP,
                             .systemFlowRate = results.savedFlowRate,
                             .inletOutOfRange = outOfRange,
                             .withoutTemperatures = results.withoutTemperatures,
                             .withoutPerformance = missing.performance};
    const Sides<QString> energy =
        sideTexts(results.savedEnergyUsed, quantity::annualEnergy, units, missing.performance);
    for (ResultRow &row : loopRows(figures, units)) {
        const bool isTyped = isTemperature(row) && !document.fixedLengthMode;
        if (unknown && !isTyped)
            row.value = notAvailable();
        if (simulated)
            adaptRowToSimulation(row, document.timeModeValue, caption(Text::HeatPumpCOP, Text::HeatPumpEEROrCOP));
        if (row.control == "CAFlowRateLabel") // the energy stands above the flow
            rows.push_back(energyRow(unknown ? notAvailable() : energy, document.timeModeValue));
        rows.push_back(std::move(row));
    }

    ResultRow groundChange = groundChangeRow(results.savedSoilTempChange, units, missing.groundChange);
    if (unknown)
        groundChange.value = notAvailable();
    if (simulated)
        showAsNotAvailable(groundChange);
    rows.push_back(std::move(groundChange));
    return rows;
}
