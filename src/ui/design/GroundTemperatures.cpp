/*
 * Builds rows for ground temperatures: entries are bound to the caller's own values, while those
 * at depth are only shown, from a function the caller supplies.
 */
#include "GroundTemperatures.h"

#include "core/design/DesignQuantities.h"

void addGroundTemperature(FieldSet &fields, PageColumn *column, double &temperature)
{
    // In °F: an entry of 300 becomes 62, a typed 0 becomes 32.
    Rows(fields, column, "SOFrame(1)", Text::UndisturbedGroundTemperature)
        .number("SOGroundTempText", Text::GroundTemperature, &temperature,
                upTo(quantity::temperature, 212).outOfRangeBecomes(62).zeroBecomes(32));
}

static FieldRule dayOfYear(double usual)
{
    // With a usual day of 225, both 0 and 400 become 225.
    return upTo(quantity::count, 365).outOfRangeBecomes(usual);
}

void addYearlyAirTemperature(Rows &rows, YearlyWave &wave)
{
    // Unlike the other entries here, 0 is accepted.
    rows.number("SOAirTempSwingText", Wording(Text::RegionalAirTemperatureSwing).onTwoLines(),
                &wave.airTemperatureSwing, zeroTo(quantity::temperatureSwing, 212).outOfRangeBecomes(22));
    rows.sideHeads(Text::Summer, Text::Winter);
    rows.boxPair("SODayText", Text::WarmestOrColdestDay, &wave.extremeTemperatureDay, {dayOfYear(225), dayOfYear(34)})
        .plainBoxPair();
}

void addTemperaturesAtDepth(Rows &rows, const std::function<Sides<double>()> &temperatures)
{
    // The inner lambda copies the function, so the readout can still call it after this function
    // has returned.
    const auto atDepth = [&temperatures](int side) {
        return Readout([temperatures, side] { return temperatures()[side]; }, quantity::temperature);
    };
    rows.outputPair("SOCorrectedTempText", byUnits(Text::CorrectedTemperatureMetric, Text::CorrectedTemperatureEnglish),
                    atDepth)
        .withoutUnit();
}
