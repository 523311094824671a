#include "ModeComparison.h"

#include "core/base/Texts.h"
#include "core/base/Words.h"
#include "core/design/DesignQuantities.h"

#include <cmath>
#include <limits>

using modResource::GetResString;

namespace {

constexpr double none = std::numeric_limits<double>::quiet_NaN();

}

std::vector<ComparedResult> compareModes(const std::array<SavedResults, 3> &saved, Units units)
{
    const bool metric = units == Units::Metric;
    const auto text = [metric](Text metricText, Text englishText) {
        return GetResString(metric ? metricText : englishText);
    };
    std::vector<ComparedResult> rows;
    const auto add = [&](const QString &control, const QString &caption, const Quantity &quantity, auto value) {
        // Temperatures can really be 0 °C. Any other value that is shown as 0 is regarded as missing.
        const bool canBeZero = quantity.offset != 0;
        const QString zero = quantity.text(0, units);
        ComparedResult row{control, caption, {}};
        for (int side : {cooling, heating}) {
            for (size_t mode = 0; mode < saved.size(); ++mode) {
                const double stored = value(saved[mode], side);
                const QString shown = std::isnan(stored) ? QString() : quantity.text(stored, units);
                const bool isMissing = shown.isEmpty() || (!canBeZero && shown == zero);
                row.text[saved.size() * side + mode] = isMissing ? "--" : shown;
            }
        }
        rows.push_back(row);
    };
    const auto member = [](Sides<double> SavedResults::*values) {
        return [values](const SavedResults &mode, int side) { return (mode.*values)[side]; };
    };
    const auto temperature = [](Sides<double> SavedResults::*values) {
        return [values](const SavedResults &mode, int side) {
            return mode.withoutTemperatures[side] ? none : (mode.*values)[side];
        };
    };
    const auto COP = [units](Sides<double> SavedResults::*values) {
        return [values, units](const SavedResults &mode, int side) {
            return quantity::COP[side].shown((mode.*values)[side], units);
        };
    };

    const QString peak = GetResString(Text::Peak) + ' ',
                  system = GetResString(Text::System) + " (" + GetResString(Text::Seasonal) + ") ";
    add("predictionTimeLbl", withDetail(Text::PredictionTime, Text::UnitYears) + ':', quantity::years,
        [](const SavedResults &mode, int) { return mode.savedPredictionTime; });
    add("CATotalLengthLabel", text(Text::TotalLengthMetric, Text::TotalLengthEnglish), quantity::length,
        member(&SavedResults::savedTotalLength));
    add("CABoreholeNumberLabel", GetResString(Text::BoreholeNumber), quantity::count,
        [](const SavedResults &mode, int) { return mode.savedNumOfBoreholes; });
    add("CABoreholeLengthLabel", text(Text::BoreholeLengthMetric, Text::BoreholeLengthEnglish), quantity::length,
        member(&SavedResults::savedBoreLength));
    add("CASoilTempChangeLabel", text(Text::GroundTemperatureChangeMetric, Text::GroundTemperatureChangeEnglish) + ':',
        quantity::temperatureDifference,
        [](const SavedResults &mode, int side) { return -mode.savedSoilTempChange[side]; }); // stored as a decrease
    add("CAUnitInletLabel", peak + text(Text::UnitInletMetric, Text::UnitInletEnglish), quantity::temperature,
        temperature(&SavedResults::savedInletTemp));
    add("CAUnitOutletLabel", peak + text(Text::UnitOutletMetric, Text::UnitOutletEnglish), quantity::temperature,
        temperature(&SavedResults::savedOutletTemp));
    add("CATotalCapacityLabel", text(Text::TotalUnitCapacityMetric, Text::TotalUnitCapacityEnglish), quantity::capacity,
        member(&SavedResults::savedTotalCapacity));
    add("CAPeakLoadLabel", text(Text::PeakLoadMetric, Text::PeakLoadEnglish), quantity::capacity,
        member(&SavedResults::savedPeakLoad));
    add("CAPeakDemandLabel", GetResString(Text::PeakDemand), quantity::plain, member(&SavedResults::savedPeakDemand));
    add("CAPumpCOPLabel", text(Text::HeatPumpCOP, Text::HeatPumpEEROrCOP), quantity::plain,
        COP(&SavedResults::savedPumpCOP));
    add("CASystemCOPLabel", system + text(Text::COP, Text::EEROrCOP) + ':', quantity::plain,
        COP(&SavedResults::savedSystemCOP));
    add("CAEnergyUsageLabel", withDetail(Text::AvgAnnualPower, Text::UnitKilowattHours) + ':', quantity::annualEnergy,
        member(&SavedResults::savedEnergyUsed));
    add("equipFlowRateLabel",
        withDetail(Text::EquipFlowRate, quantity::flow.unit(units)) + ':', quantity::flow,
        member(&SavedResults::savedEquipFlowRate));
    add("CAFlowRateLabel", text(Text::SystemFlowRateMetric, Text::SystemFlowRateEnglish), quantity::flow,
        member(&SavedResults::savedFlowRate));
    return rows;
}
