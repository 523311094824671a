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

std::vector<ShownResult> resultRows(const BoreholeDocument &document, Units units)
{
    const SavedResults shown = currentResults(document);
    const bool metric = units == Units::Metric, simulated = document.timeModeValue != 0;
    const auto caption = [metric](int metricText, int englishText) { return GetResString(metric ? metricText : englishText); };
    const auto texts = [units](const Sides<double> &values, const Quantity &quantity) {
        return Sides<QString>{quantity.text(values[0], units), quantity.text(values[1], units)};
    };
    const auto COPs = [&](const Sides<double> &values) {
        return texts({shownCOP(values[0], 0, units), shownCOP(values[1], 1, units)}, quantity::plain);
    };

    const QString pile = GetResString(14411) + " (" + GetResString(metric ? 3306 : 3307) + "):";
    const QString peak = simulated ? GetResString(1512) + ' ' : QString();
    const QString pumpCOP = caption(2116, 9102);
    Sides<double> flow, change;
    for (int side : {0, 1}) {
        flow[side] = shown.savedFlowRate[side] * (1 - document.hybridPercent[side] / 100);
        change[side] = -shown.savedSoilTempChange[side];
    }
    const QString number = formatNumber(document.numberOfBoreholes, "###0");

    std::vector<ShownResult> rows{
        {"CATotalLengthLabel", caption(2104, 2105), texts(shown.savedTotalLength, quantity::length), 3},
        {"CABoreholeNumberLabel", document.energyPileMode ? GetResString(14410) + ':' : GetResString(2106), {number, number}},
        {"CABoreholeLengthLabel", document.energyPileMode ? pile : caption(2107, 2108),
         texts(shown.savedBoreLength, quantity::length), 3},
        {"CAUnitInletLabel", peak + caption(2109, 2110), texts(shown.savedInletTemp, quantity::temperature), 5, simulated},
        {"CAUnitOutletLabel", peak + caption(2111, 2112), texts(shown.savedOutletTemp, quantity::temperature), 5, simulated},
        {"CATotalCapacityLabel", caption(2122, 2123), texts(shown.savedTotalCapacity, quantity::capacity)},
        {"CAPeakLoadLabel", caption(2113, 2114), texts(shown.savedPeakLoad, quantity::capacity)},
        {"CAPeakDemandLabel", GetResString(2115), texts(shown.savedPeakDemand, quantity::plain)},
        {"CAPumpCOPLabel", pumpCOP, COPs(shown.savedPumpCOP), 0, simulated},
        {"CASystemCOPLabel", simulated ? GetResString(6603) + ' ' + pumpCOP : caption(2118, 9103),
         COPs(shown.savedSystemCOP), 0, simulated}};
    if (simulated) {
        const auto energy = [&](int side) { return formatNumber(shown.savedEnergyUsed[side], "#.00E+0"); };
        rows.push_back({"CAEnergyUsageLabel", GetResString(6539) + " (" + GetResString(5105) + "):",
                        {energy(0), energy(1)}, 0, true});
    }
    rows.push_back({"CAFlowRateLabel", caption(2120, 2121), texts(flow, quantity::flow)});

    ShownResult ground{"CASoilTempChangeLabel", caption(2150, 2151) + ':', texts(change, quantity::temperatureDifference)};
    for (int side : {0, 1}) {
        if (simulated)
            ground.text[side] = GetResString(6588);
        else if (change[side] > 0)
            ground.text[side].prepend('+');
    }
    ground.applies = !simulated;
    rows.push_back(ground);
    return rows;
}
