#include "BoreholeRows.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/design/LoopRows.h"

using modResource::GetResString;

SavedResults currentResults(const BoreholeDocument &document)
{
    const BoreholeResults &results = document.results;
    const int mode = document.timeModeValue;
    SavedResults shown;
    for (int side : {0, 1}) {
        const double share = document.hybridPercent[side];
        shown.savedInletTemp[side] = mode == 0   ? document.inletTemp[side]
                                     : mode == 1 ? results.inletPkMaxMin[side].temperature
                                                 : results.inletAvgMaxMin[side].temperature;
        shown.savedTotalCapacity[side] =
            mode == 0 ? results.totalCapacity[side] * (1 - share / 100) : results.peakLoad[side];
        if (results.systemFlowRate != Sides<double>{}) { // something was calculated
            shown.savedPeakDemand[side] =
                (mode == 0 ? results.peakDemand : results.peakPower)[side] + document.extraKW[0] + document.extraKW[2];
            if (share != 0)
                shown.savedPeakDemand[side] += document.extraKW[3] + document.extraKW[5]; // the tower's pump and fan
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
    shown.savedOutletTemp = mode == 0 ? document.outletTemp : mode == 1 ? results.outletPkMaxMin : results.outletAvgMaxMin;
    shown.savedSoilTempChange = results.temperaturePenalty;
    shown.savedPeakLoad = results.peakLoad;
    shown.savedPumpCOP = mode == 0 ? results.pumpCOP : results.timeStepPumpCOP;
    shown.savedSystemCOP = mode == 0 ? results.systemCOP : results.seasonalCOP;
    shown.savedEnergyUsed = results.annualEnergy;
    shown.savedFlowRate = results.systemFlowRate;
    shown.savedPredictionTime = formatNumber(document.numberOfYears, "###0.0");
    shown.savedNumOfBoreholes = document.numberOfBoreholes;
    shown.savedFixedLengthMode = mode == 0 && !document.fixedLengthMode;
    return shown;
}

// Extremes of a simulation stand in the colour of their mode, one out of range stays red.
static void describeSimulation(ResultRow &row, int timeModeValue, const QString &pumpCOP)
{
    if (row.control == "CAUnitInletLabel" || row.control == "CAUnitOutletLabel")
        row.caption.prepend(GetResString(Text::Peak) + ' ');
    else if (row.control == "CASystemCOPLabel")
        row.caption = GetResString(Text::Seasonal) + ' ' + pumpCOP;
    else if (row.control != "CAPumpCOPLabel")
        return;
    for (ResultRow::Tone &tone : row.tone) {
        if (tone == ResultRow::Normal)
            tone = timeModeValue == 1 ? ResultRow::Monthly : ResultRow::Hourly;
    }
}

std::vector<ResultRow> resultRows(const BoreholeDocument &document, Units units)
{
    const SavedResults results = currentResults(document);
    const bool metric = units == Units::Metric, simulated = document.timeModeValue != 0;
    const auto caption = [metric](Text metricText, Text englishText) {
        return GetResString(metric ? metricText : englishText);
    };
    const QString pile = GetResString(Text::EnergyPileLength) + " (" + GetResString(metric ? Text::UnitMetres : Text::UnitFeet) + "):";
    const QString number = formatNumber(document.numberOfBoreholes, "###0");

    std::vector<ResultRow> rows{
        {.control = "CATotalLengthLabel", .caption = caption(Text::TotalLengthMetric, Text::TotalLengthEnglish), .value = texts(results.savedTotalLength, quantity::length, units),
         .strip = ResultRow::Lengths, .stripCaption = 3, .weight = ResultRow::Bold},
        {.control = "CABoreholeNumberLabel", .caption = document.energyPileMode ? GetResString(Text::EnergyPileNumber) + ':' : GetResString(Text::BoreholeNumber),
         .value = {number, number}},
        {.control = "CABoreholeLengthLabel", .caption = document.energyPileMode ? pile : caption(Text::BoreholeLengthMetric, Text::BoreholeLengthEnglish),
         .value = texts(results.savedBoreLength, quantity::length, units),
         .strip = ResultRow::Lengths, .stripCaption = 3, .weight = ResultRow::SideColour}};

    Sides<double> flow;
    for (int side : {0, 1})
        flow[side] = results.savedFlowRate[side] * (1 - document.hybridPercent[side] / 100);
    const Sides<bool> out = simulated ? document.results.inletOutOfRange
                                      : Sides<bool>{document.coolInletOutOfRange, document.heatInletOutOfRange};
    for (ResultRow &row :
         loopRows({results.savedInletTemp, results.savedOutletTemp, results.savedTotalCapacity, results.savedPeakLoad,
                   results.savedPeakDemand, results.savedPumpCOP, results.savedSystemCOP, flow, out},
                  units)) {
        if (simulated)
            describeSimulation(row, document.timeModeValue, caption(Text::HeatPumpCOP, Text::HeatPumpEEROrCOP));
        if (row.control == "CAFlowRateLabel") {
            const auto energy = [&](int side) { return formatNumber(results.savedEnergyUsed[side], "#.00E+0"); };
            const ResultRow::Tone tone = document.timeModeValue == 1 ? ResultRow::Monthly : ResultRow::Hourly;
            rows.push_back({.control = "CAEnergyUsageLabel", .caption = GetResString(Text::AvgAnnualPower) + " (" + GetResString(Text::UnitKilowattHours) + "):",
                            .value = {energy(0), energy(1)}, .tone = {tone, tone}, .shown = simulated});
        }
        rows.push_back(std::move(row));
    }

    rows.push_back(groundChangeRow(results.savedSoilTempChange, units));
    if (simulated) {
        rows.back().value = {GetResString(Text::NotAvailable), GetResString(Text::NotAvailable)};
        rows.back().enabled = false;
    }
    return rows;
}
