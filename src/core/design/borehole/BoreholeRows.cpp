#include "BoreholeRows.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"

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
        shown.savedTotalCapacity[side] = mode == 0 ? results.totalCapacity[side] * (1 - share / 100) : results.peakLoad[side];
        if (results.peakLoad[side] > 0) {
            shown.savedPeakDemand[side] = (mode == 0 ? results.peakDemand : results.peakPower)[side] + document.extraKW[0]
                                          + document.extraKW[2];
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

std::vector<ResultRow> resultRows(const BoreholeDocument &document, Units units)
{
    const SavedResults results = currentResults(document);
    const bool metric = units == Units::Metric, simulated = document.timeModeValue != 0;
    const auto caption = [metric](int metricText, int englishText) { return GetResString(metric ? metricText : englishText); };
    const auto texts = [units](const Sides<double> &values, const Quantity &quantity) {
        return Sides<QString>{quantity.text(values[0], units), quantity.text(values[1], units)};
    };
    const auto COPs = [units](const Sides<double> &values) {
        return Sides<QString>{quantity::COP[0].text(values[0], units), quantity::COP[1].text(values[1], units)};
    };

    const ResultRow::Tone plain = document.timeModeValue == 1   ? ResultRow::Monthly
                                  : document.timeModeValue == 2 ? ResultRow::Hourly
                                                                : ResultRow::Normal;
    const Sides<ResultRow::Tone> tone{plain, plain};
    const Sides<bool> out = simulated ? document.results.inletOutOfRange
                                      : Sides<bool>{document.coolInletOutOfRange, document.heatInletOutOfRange};
    const Sides<ResultRow::Tone> inletTone{out[0] ? ResultRow::OutOfRange : plain, out[1] ? ResultRow::OutOfRange : plain};

    const QString pile = GetResString(14411) + " (" + GetResString(metric ? 3306 : 3307) + "):";
    const QString number = formatNumber(document.numberOfBoreholes, "###0");
    const QString peak = simulated ? GetResString(1512) + ' ' : QString();
    const QString pumpCOP = caption(2116, 9102);
    Sides<double> flow;
    Sides<QString> groundChange;
    for (int side : {0, 1}) {
        flow[side] = results.savedFlowRate[side] * (1 - document.hybridPercent[side] / 100);
        const double change = -results.savedSoilTempChange[side];
        groundChange[side] = simulated ? GetResString(6588) // N/A
                                       : (change > 0 ? "+" : "") + quantity::temperatureDifference.text(change, units);
    }
    const auto energy = [&](int side) { return formatNumber(results.savedEnergyUsed[side], "#.00E+0"); };

    return {{.control = "CATotalLengthLabel", .caption = caption(2104, 2105),
             .value = texts(results.savedTotalLength, quantity::length),
             .strip = ResultRow::Lengths, .stripCaption = 3, .weight = ResultRow::Bold},
            {.control = "CABoreholeNumberLabel", .caption = document.energyPileMode ? GetResString(14410) + ':' : GetResString(2106),
             .value = {number, number}},
            {.control = "CABoreholeLengthLabel", .caption = document.energyPileMode ? pile : caption(2107, 2108),
             .value = texts(results.savedBoreLength, quantity::length),
             .strip = ResultRow::Lengths, .stripCaption = 3, .weight = ResultRow::SideColour},

            {.control = "CAUnitInletLabel", .caption = peak + caption(2109, 2110),
             .value = texts(results.savedInletTemp, quantity::temperature),
             .strip = ResultRow::Temperatures, .stripCaption = 5, .tone = inletTone, .startsGroup = true},
            {.control = "CAUnitOutletLabel", .caption = peak + caption(2111, 2112),
             .value = texts(results.savedOutletTemp, quantity::temperature),
             .strip = ResultRow::Temperatures, .stripCaption = 5, .tone = tone},

            {.control = "CATotalCapacityLabel", .caption = caption(2122, 2123),
             .value = texts(results.savedTotalCapacity, quantity::capacity), .startsGroup = true},
            {.control = "CAPeakLoadLabel", .caption = caption(2113, 2114),
             .value = texts(results.savedPeakLoad, quantity::capacity)},
            {.control = "CAPeakDemandLabel", .caption = GetResString(2115),
             .value = texts(results.savedPeakDemand, quantity::plain)},
            {.control = "CAPumpCOPLabel", .caption = pumpCOP, .value = COPs(results.savedPumpCOP), .tone = tone},
            {.control = "CASystemCOPLabel", .caption = simulated ? GetResString(6603) + ' ' + pumpCOP : caption(2118, 9103),
             .value = COPs(results.savedSystemCOP), .tone = tone},
            {.control = "CAEnergyUsageLabel", .caption = GetResString(6539) + " (" + GetResString(5105) + "):",
             .value = {energy(0), energy(1)}, .tone = tone, .shown = simulated},
            {.control = "CAFlowRateLabel", .caption = caption(2120, 2121), .value = texts(flow, quantity::flow)},

            {.control = "CASoilTempChangeLabel", .caption = caption(2150, 2151) + ':', .value = groundChange,
             .startsGroup = true, .enabled = !simulated}};
}
