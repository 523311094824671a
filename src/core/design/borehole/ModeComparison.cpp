#include "ModeComparison.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"

using modResource::GetResString;

namespace {

constexpr Quantity annualEnergy{0, 1, "#.00E+0", "#.00E+0"}; // kWh

// A mode that was never calculated holds zeros; 0 °F is -17.8 °C.
bool isNothing(const QString &text, const Quantity &quantity)
{
    return text == formatNumber(0, quantity.english)
           || (quantity.offset != 0 && text == formatNumber(-17.8, quantity.metric));
}

}

std::vector<ComparedResult> compareModes(const std::array<SavedResults, 3> &saved, Units units)
{
    const bool metric = units == Units::Metric;
    const auto text = [metric](int metricText, int englishText) {
        return GetResString(metric ? metricText : englishText);
    };
    std::vector<ComparedResult> rows;
    const auto add = [&](const QString &control, const QString &caption, const Quantity &quantity, auto value) {
        ComparedResult row{control, caption, {}};
        for (int side : {0, 1}) {
            for (int mode : {0, 1, 2}) {
                const QString shown = quantity.text(value(saved[mode], side), units);
                row.text[3 * side + mode] = isNothing(shown, quantity) ? "--" : shown;
            }
        }
        rows.push_back(row);
    };
    const auto member = [](Sides<double> SavedResults::*values) {
        return [values](const SavedResults &mode, int side) { return (mode.*values)[side]; };
    };
    const auto COP = [units](Sides<double> SavedResults::*values) {
        return [values, units](const SavedResults &mode, int side) {
            return quantity::COP[side].shown((mode.*values)[side], units);
        };
    };

    const QString peak = GetResString(1512) + ' ', system = GetResString(11018) + " (" + GetResString(6603) + ") ";
    add("CATotalLengthLabel", text(2104, 2105), quantity::length, member(&SavedResults::savedTotalLength));
    add("CABoreholeNumberLabel", GetResString(2106), quantity::count,
        [](const SavedResults &mode, int) { return mode.savedNumOfBoreholes; });
    add("CABoreholeLengthLabel", text(2107, 2108), quantity::length, member(&SavedResults::savedBoreLength));
    add("CASoilTempChangeLabel", text(2150, 2151) + ':', quantity::temperatureDifference,
        [](const SavedResults &mode, int side) { return -mode.savedSoilTempChange[side]; });
    add("CAUnitInletLabel", peak + text(2109, 2110), quantity::temperature, member(&SavedResults::savedInletTemp));
    add("CAUnitOutletLabel", peak + text(2111, 2112), quantity::temperature, member(&SavedResults::savedOutletTemp));
    add("CATotalCapacityLabel", text(2122, 2123), quantity::capacity, member(&SavedResults::savedTotalCapacity));
    add("CAPeakLoadLabel", text(2113, 2114), quantity::capacity, member(&SavedResults::savedPeakLoad));
    add("CAPeakDemandLabel", GetResString(2115), quantity::plain, member(&SavedResults::savedPeakDemand));
    add("CAPumpCOPLabel", text(2116, 9102), quantity::plain, COP(&SavedResults::savedPumpCOP));
    add("CASystemCOPLabel", system + text(2844, 2845), quantity::plain, COP(&SavedResults::savedSystemCOP));
    add("CAEnergyUsageLabel", GetResString(6539) + " (" + GetResString(5105) + "):", annualEnergy,
        member(&SavedResults::savedEnergyUsed));
    add("equipFlowRateLabel", GetResString(6592) + " (" + text(3214, 3215) + "):", quantity::flow,
        [](const SavedResults &mode, int side) { // what the installed capacity needs rather than the peak load
            const double peakLoad = mode.savedPeakLoad[side];
            return peakLoad == 0 ? 0 : mode.savedFlowRate[side] * mode.savedTotalCapacity[side] / peakLoad;
        });
    add("CAFlowRateLabel", text(2120, 2121), quantity::flow, member(&SavedResults::savedFlowRate));
    return rows;
}
