/*
 * Turns the saved results of three design modes into rows of text that can be shown side by side.
 * compareModes first adjusts a copy of each mode through prepareForComparison. Its local function
 * add then reads one member of SavedResults from each copy for cooling and heating, formats it
 * with the quantity of the row, and appends the row. Values that weren't found travel as NaN up to
 * the formatting, where they become "--".
 */
#include "ModeComparison.h"

#include "core/base/Texts.h"
#include "core/base/Words.h"
#include "core/design/DesignQuantities.h"

#include <algorithm>
#include <cmath>
#include <limits>

using modResource::GetResString;

namespace {

// Marks a value that wasn't found. NaN is equal to nothing, not even itself, so test for it with
// std::isnan.
constexpr double none = std::numeric_limits<double>::quiet_NaN();

// Returns the results of a design mode as the comparison shows them: without temperatures that weren't found, with the
// COP in the chosen units, and with a positive change of the soil's temperature if the soil gets warmer.
SavedResults prepareForComparison(SavedResults mode, Units units)
{
    for (const int side : {cooling, heating}) {
        if (mode.withoutTemperatures[side])
            mode.savedInletTemp[side] = mode.savedOutletTemp[side] = none;
        // A stored decrease of 2 becomes -2 here, so ground that gets colder is shown with a minus
        // sign.
        mode.savedSoilTempChange[side] = -mode.savedSoilTempChange[side]; // stored as a decrease
        // A row has one quantity for both sides, but the quantity of a COP depends on the side. So
        // the COPs are converted here, and their rows use quantity::plain.
        for (Sides<double> *COP : {&mode.savedPumpCOP, &mode.savedSystemCOP})
            (*COP)[side] = quantity::COP[side].shown((*COP)[side], units);
    }
    return mode;
}

// The two overloads let add treat members with a value for each side and members with a single
// value alike.
double valueOfSide(const Sides<double> &values, int side)
{
    return values[side];
}

double valueOfSide(double value, int) // the same for both sides
{
    return value;
}

}

// The position of a mode in `saved` decides its column, so the order must be design day, months,
// hours.
std::vector<ComparedResult> compareModes(const std::array<SavedResults, 3> &saved, Units units)
{
    const bool metric = units == Units::Metric;
    const auto text = [metric](Text metricText, Text englishText) {
        return GetResString(metric ? metricText : englishText);
    };
    std::array<SavedResults, 3> compared;
    std::ranges::transform(saved, compared.begin(),
                           [units](const SavedResults &mode) { return prepareForComparison(mode, units); });
    std::vector<ComparedResult> rows;
    // `member` is a pointer to a member of SavedResults. Its type differs between the calls, hence
    // auto.
    const auto add = [&](const QString &control, const QString &caption, const Quantity &quantity, auto member) {
        // Temperatures can really be 0 °C. Any other value that is shown as 0 is regarded as missing.
        const bool canBeZero = quantity.offset != 0;
        // Zero is compared as text, after rounding and in the chosen units. So a small value that
        // rounds to 0 also counts as missing.
        const QString zero = quantity.text(0, units);
        ComparedResult row{control, caption, {}};
        for (int side : {cooling, heating}) {
            for (size_t mode = 0; mode < compared.size(); ++mode) {
                const double value = valueOfSide(compared[mode].*member, side);
                const QString shown = std::isnan(value) ? QString() : quantity.text(value, units);
                const bool isMissing = shown.isEmpty() || (!canBeZero && shown == zero);
                // Cooling fills places 0 to 2 and heating 3 to 5. The months (mode 1) in heating,
                // for example, go to 3 · 1 + 1 = 4.
                row.text[compared.size() * side + mode] = isMissing ? "--" : shown;
            }
        }
        rows.push_back(row);
    };

    const QString peak = GetResString(Text::Peak) + ' ',
                  system = GetResString(Text::System) + " (" + GetResString(Text::Seasonal) + ") ";
    // The order of these calls is the order of the rows.
    add("predictionTimeLbl", withDetail(Text::PredictionTime, Text::UnitYears) + ':', quantity::years,
        &SavedResults::savedPredictionTime);
    add("CATotalLengthLabel", text(Text::TotalLengthMetric, Text::TotalLengthEnglish), quantity::length,
        &SavedResults::savedTotalLength);
    add("CABoreholeNumberLabel", GetResString(Text::BoreholeNumber), quantity::count,
        &SavedResults::savedNumOfBoreholes);
    add("CABoreholeLengthLabel", text(Text::BoreholeLengthMetric, Text::BoreholeLengthEnglish), quantity::length,
        &SavedResults::savedBoreLength);
    add("CASoilTempChangeLabel", text(Text::GroundTemperatureChangeMetric, Text::GroundTemperatureChangeEnglish) + ':',
        quantity::temperatureDifference, &SavedResults::savedSoilTempChange);
    add("CAUnitInletLabel", peak + text(Text::UnitInletMetric, Text::UnitInletEnglish), quantity::temperature,
        &SavedResults::savedInletTemp);
    add("CAUnitOutletLabel", peak + text(Text::UnitOutletMetric, Text::UnitOutletEnglish), quantity::temperature,
        &SavedResults::savedOutletTemp);
    add("CATotalCapacityLabel", text(Text::TotalUnitCapacityMetric, Text::TotalUnitCapacityEnglish), quantity::capacity,
        &SavedResults::savedTotalCapacity);
    add("CAPeakLoadLabel", text(Text::PeakLoadMetric, Text::PeakLoadEnglish), quantity::capacity,
        &SavedResults::savedPeakLoad);
    add("CAPeakDemandLabel", GetResString(Text::PeakDemand), quantity::plain, &SavedResults::savedPeakDemand);
    add("CAPumpCOPLabel", text(Text::HeatPumpCOP, Text::HeatPumpEEROrCOP), quantity::plain,
        &SavedResults::savedPumpCOP);
    add("CASystemCOPLabel", system + text(Text::COP, Text::EEROrCOP) + ':', quantity::plain,
        &SavedResults::savedSystemCOP);
    add("CAEnergyUsageLabel", withDetail(Text::AvgAnnualPower, Text::UnitKilowattHours) + ':', quantity::annualEnergy,
        &SavedResults::savedEnergyUsed);
    // The unit in the caption comes from the quantity that also formats the values, so the two
    // can't disagree.
    add("equipFlowRateLabel",
        withDetail(Text::EquipFlowRate, quantity::flow.unit(units)) + ':', quantity::flow,
        &SavedResults::savedEquipFlowRate);
    add("CAFlowRateLabel", text(Text::SystemFlowRateMetric, Text::SystemFlowRateEnglish), quantity::flow,
        &SavedResults::savedFlowRate);
    return rows;
}
