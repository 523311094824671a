#include "BoreholeRows.h"

#include "core/base/Arithmetic.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/base/Words.h"
#include "core/design/DesignQuantities.h"
#include "core/design/LoopRows.h"

using modResource::GetResString;

static Sides<bool> withoutTemperatures(const BoreholeDocument &document)
{
    if (document.timeModeValue == TimeMode::DesignDay)
        return MissingResults(document.results, document.fixedLengthMode).temperature;
    return document.results.isCalculated() ? document.results.failed : Sides<bool>{true, true};
}

SavedResults currentResults(const BoreholeDocument &document)
{
    const BoreholeResults &results = document.results;
    const TimeMode mode = document.timeModeValue;
    SavedResults shown;
    for (int side : {cooling, heating}) {
        const double share = document.hybridPercent[side], rest = document.peakOnLoop(side);
        shown.savedInletTemp[side] = mode == TimeMode::DesignDay   ? document.ratingTemps()[side]
                                     : mode == TimeMode::Monthly ? results.inletPkMaxMin[side].temperature
                                                 : results.inletAvgMaxMin[side].temperature;
        shown.savedFlowRate[side] =
            results.systemFlowRate[side] * (mode == TimeMode::DesignDay ? rest : document.energyOnLoop(side));
        // The total capacity is only shown for the design day. A simulation treats all heat pumps as one that covers
        // any load.
        if (mode == TimeMode::DesignDay) {
            shown.savedTotalCapacity[side] = results.totalCapacity[side] * rest;
            shown.savedEquipFlowRate[side] = quotientOrZero(
                results.systemFlowRate[side] * results.totalCapacity[side], results.unreducedPeakLoad[side]);
        }
        // If the cooling tower or boiler takes only peak loads, the simulation of hours uses the whole load of this
        // side.
        shown.savedPeakLoad[side] = mode == TimeMode::Hourly && document.peakOnly[side]
            ? results.unreducedPeakLoad[side]
            : results.peakLoad[side];
        if (results.isCalculated()) {
            shown.savedPeakDemand[side] = (mode == TimeMode::DesignDay ? results.peakDemand : results.peakPower)[side] +
                document.extraKW[circulationPumps] + document.extraKW[additionalPower];
            if (side == cooling && share != 0)
                shown.savedPeakDemand[side] += document.extraKW[towerPump] + document.extraKW[towerFan];
        }
        if (document.fixedLengthMode) {
            shown.savedBoreLength[side] = document.fixedBoreLength;
            shown.savedTotalLength[side] = document.numberOfBoreholes * document.fixedBoreLength;
        } else {
            shown.savedTotalLength[side] = results.totalLength[side];
            if (document.numberOfBoreholes > 0)
                shown.savedBoreLength[side] = results.totalLength[side] / document.numberOfBoreholes;
        }
    }
    shown.savedOutletTemp = mode == TimeMode::DesignDay ? document.temperaturesInUse().outletTemp
        : mode == TimeMode::Monthly                     ? results.outletPkMaxMin
                                                        : results.outletAvgMaxMin;
    shown.withoutTemperatures = withoutTemperatures(document);
    shown.savedSoilTempChange = results.temperaturePenalty;
    shown.savedPumpCOP = mode == TimeMode::DesignDay ? results.pumpCOP : results.timeStepPumpCOP;
    shown.savedSystemCOP = mode == TimeMode::DesignDay ? results.systemCOP : results.seasonalCOP;
    shown.savedEnergyUsed = results.annualEnergy;
    shown.savedPredictionTime = document.numberOfYears;
    shown.savedNumOfBoreholes = document.numberOfBoreholes;
    const MissingResults missing(results, document.fixedLengthMode);
    for (const int side : {cooling, heating}) {
        if (missing.performance[side])
            shown.savedPeakDemand[side] = shown.savedPumpCOP[side] = shown.savedSystemCOP[side] =
                shown.savedEnergyUsed[side] = 0;
        if (missing.groundChange[side])
            shown.savedSoilTempChange[side] = 0;
    }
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

static void disable(ResultRow &row)
{
    row.value = notAvailable();
    row.enabled = false;
}

// Adapts a row to the results of a simulation. Changes the caption, and gives the values the colour of the design mode.
// Values that are out of range stay red.
static void adaptRowToSimulation(ResultRow &row, TimeMode timeModeValue, const QString &pumpCOP)
{
    if (isTemperature(row))
        row.caption.prepend(GetResString(Text::Peak) + ' ');
    else if (row.control == "CASystemCOPLabel")
        row.caption = GetResString(Text::Seasonal) + ' ' + pumpCOP;
    else if (row.control == "CATotalCapacityLabel")
        return disable(row);
    else if (row.control != "CAPumpCOPLabel")
        return;
    for (ResultRow::Tone &tone : row.tone) {
        if (tone == ResultRow::Normal)
            tone = timeModeValue == TimeMode::Monthly ? ResultRow::Monthly : ResultRow::Hourly;
    }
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
    // remain. All other values are shown as "N/A" until the next calculation.
    const bool unknown = !document.results.isCalculated() && (simulated || results.savedTotalLength != Sides<double>{});
    const bool typedTemperatures = !document.fixedLengthMode;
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
         .stripCaption = 3,
         .emphasis = ResultRow::Bold},
        {.control = "CABoreholeNumberLabel",
         .caption =
             document.energyPileMode ? GetResString(Text::EnergyPileNumber) + ':' : GetResString(Text::BoreholeNumber),
         .value = {number, number}},
        {.control = "CABoreholeLengthLabel",
         .caption = document.energyPileMode ? pile : caption(Text::BoreholeLengthMetric, Text::BoreholeLengthEnglish),
         .value = sideTexts(results.savedBoreLength, quantity::length, units, missing.length),
         .strip = ResultRow::Lengths,
         .stripCaption = 3,
         .emphasis = ResultRow::SideColour}};

    const Sides<bool> out = simulated ? document.results.inletOutOfRange
                                      : Sides<bool>{document.coolInletOutOfRange, document.heatInletOutOfRange};
    const LoopValues figures{.inletTemp = results.savedInletTemp,
                             .outletTemp = results.savedOutletTemp,
                             .totalCapacity = results.savedTotalCapacity,
                             .peakLoad = results.savedPeakLoad,
                             .peakDemand = results.savedPeakDemand,
                             .pumpCOP = results.savedPumpCOP,
                             .systemCOP = results.savedSystemCOP,
                             .systemFlowRate = results.savedFlowRate,
                             .inletOutOfRange = out,
                             .withoutTemperatures = results.withoutTemperatures,
                             .withoutPerformance = missing.performance};
    for (ResultRow &row : loopRows(figures, units)) {
        if (unknown && !(isTemperature(row) && typedTemperatures))
            row.value = notAvailable();
        if (simulated)
            adaptRowToSimulation(row, document.timeModeValue, caption(Text::HeatPumpCOP, Text::HeatPumpEEROrCOP));
        if (row.control == "CAFlowRateLabel") {
            const ResultRow::Tone tone =
                document.timeModeValue == TimeMode::Monthly ? ResultRow::Monthly : ResultRow::Hourly;
            rows.push_back({.control = "CAEnergyUsageLabel",
                            .caption = withDetail(Text::AvgAnnualPower, Text::UnitKilowattHours) + ':',
                            .value = unknown ? notAvailable()
                                             : sideTexts(results.savedEnergyUsed, quantity::annualEnergy, units,
                                                         missing.performance),
                            .tone = {tone, tone},
                            .shown = simulated});
        }
        rows.push_back(std::move(row));
    }

    rows.push_back(groundChangeRow(results.savedSoilTempChange, units, missing.groundChange));
    if (unknown)
        rows.back().value = notAvailable();
    if (simulated)
        disable(rows.back());
    return rows;
}
