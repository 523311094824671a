/*
 * Prepares the rows about heat pumps and ground loop in two steps. loopValues() gathers numbers
 * from the document and its results and decides which of them are missing; loopRows() then turns
 * them into captions and texts in the chosen units. The numbers stay in English units until
 * Quantity writes them, so a change of units needs only the second step.
 */
#include "LoopRows.h"

#include "core/base/Texts.h"

static QString textOrNotAvailable(double value, const Quantity &quantity, Units units, bool isMissing)
{
    // The flag decides, not the value: a 0 that isn't marked as missing is written as a number.
    return isMissing ? modResource::GetResString(Text::NotAvailable) : quantity.text(value, units);
}

// Uses one quantity for both sides, so it doesn't suit values whose unit differs between cooling
// and heating. Without the last argument, neither side is missing.
Sides<QString> sideTexts(const Sides<double> &values, const Quantity &quantity, Units units, const Sides<bool> &missing)
{
    return {textOrNotAvailable(values[cooling], quantity, units, missing[cooling]),
            textOrNotAvailable(values[heating], quantity, units, missing[heating])};
}

LoopValues loopValues(const DesignDocument &document, const SizingResults &results)
{
    // Added to the demand of both sides alike: with 3 kW for circulation and 1 kW of additional
    // power, heat pumps that draw 40 kW are shown with 44. The results themselves keep the demand
    // without it.
    const double circulation = document.extraKW[circulationPumps] + document.extraKW[additionalPower];
    // Files of earlier versions lack the total capacity. It is normally calculated when the file is opened. This isn't
    // possible if the zones are missing or have changed since.
    const bool unknown = results.totalCapacity == Sides<double>{} && results.unreducedPeakLoad != Sides<double>{};
    // Depends on the mode as well as on the results, and tells temperatures apart from
    // performance, so a row can show "N/A" while others have numbers.
    const MissingResults missing(results, document.fixedLengthMode);
    const LoopTemperatures loop = document.temperaturesInUse();
    // The peak load shown is the unreduced one, including what a cooling tower or boiler takes. An
    // unknown total capacity is marked on both sides together, since the test above compares both
    // sides at once.
    return {.inletTemp = loop.inletTemp,
            .outletTemp = loop.outletTemp,
            .totalCapacity = results.totalCapacity,
            .peakLoad = results.unreducedPeakLoad,
            .peakDemand = {results.peakDemand[cooling] + circulation, results.peakDemand[heating] + circulation},
            .pumpCOP = results.pumpCOP,
            .systemCOP = results.systemCOP,
            .systemFlowRate = results.systemFlowRate,
            .inletOutOfRange = {document.coolInletOutOfRange, document.heatInletOutOfRange},
            .withoutTemperatures = missing.temperature,
            .withoutPerformance = missing.performance,
            .withoutCapacity = {unknown, unknown}};
}

// The rows for peak load and flow rate pass no flags for missing values, so they show a number
// even if others show "N/A". Each control text must match the beginning of the window's label
// names, because the labels are found by it.
std::vector<ResultRow> loopRows(const LoopValues &figures, Units units)
{
    // Metric comes first here and in each call below; swapped arguments would compile and show the
    // wrong unit.
    const auto caption = [units](Text metric, Text english) { return textFor(units, metric, english); };
    // In English units, cooling is shown as an EER and heating as a COP, so each side has a quantity of its own.
    const auto textOfCOP = [&](const Sides<double> &values, int side) {
        return textOrNotAvailable(values[side], quantity::COP[side], units, figures.withoutPerformance[side]);
    };
    // Judges each side by itself, so one inlet temperature can be marked while the other looks
    // normal. Only the inlet row uses it, as the flags concern no other value.
    const auto tone = [&](int side) {
        return figures.inletOutOfRange[side] ? ResultRow::OutOfRange : ResultRow::Normal;
    };
    // The window repeats the two rows of temperatures in the strip above its tabs.
    return {{.control = "CAUnitInletLabel",
             .caption = caption(Text::UnitInletMetric, Text::UnitInletEnglish),
             .value = sideTexts(figures.inletTemp, quantity::temperature, units, figures.withoutTemperatures),
             .strip = ResultRow::Temperatures,
             .tone = {tone(cooling), tone(heating)},
             .startsGroup = true},
            {.control = "CAUnitOutletLabel",
             .caption = caption(Text::UnitOutletMetric, Text::UnitOutletEnglish),
             .value = sideTexts(figures.outletTemp, quantity::temperature, units, figures.withoutTemperatures),
             .strip = ResultRow::Temperatures},

            {.control = "CATotalCapacityLabel",
             .caption = caption(Text::TotalUnitCapacityMetric, Text::TotalUnitCapacityEnglish),
             .value = sideTexts(figures.totalCapacity, quantity::capacity, units, figures.withoutCapacity),
             .startsGroup = true},
            {.control = "CAPeakLoadLabel",
             .caption = caption(Text::PeakLoadMetric, Text::PeakLoadEnglish),
             .value = sideTexts(figures.peakLoad, quantity::capacity, units)},
            {.control = "CAPeakDemandLabel",
             .caption = caption(Text::PeakDemand, Text::PeakDemand),
             .value = sideTexts(figures.peakDemand, quantity::plain, units, figures.withoutPerformance)},
            {.control = "CAPumpCOPLabel",
             .caption = caption(Text::HeatPumpCOP, Text::HeatPumpEEROrCOP),
             .value = {textOfCOP(figures.pumpCOP, cooling), textOfCOP(figures.pumpCOP, heating)}},
            {.control = "CASystemCOPLabel",
             .caption = caption(Text::SystemCOP, Text::SystemEEROrCOP),
             .value = {textOfCOP(figures.systemCOP, cooling), textOfCOP(figures.systemCOP, heating)}},
            {.control = "CAFlowRateLabel",
             .caption = caption(Text::SystemFlowRateMetric, Text::SystemFlowRateEnglish),
             .value = sideTexts(figures.systemFlowRate, quantity::flow, units)}};
}
