/*
 * Turns the results of a bore field simulation into three tables: the extreme inlet temperatures,
 * the values of each time step, and a key for two of the column heads. The tables of extremes and
 * time steps convert values to the wanted units and choose monthly or hourly wording by
 * results.hourly. The time step table relies on one list of temperature columns for both heads and
 * rows, and makes its rows only when they are asked for.
 */
#include "TemperatureBlocks.h"

#include "core/base/Numbers.h"
#include "core/design/TimeStepFile.h"

using modResource::GetResString;

namespace report {

// Only the monthly title has a text of its own. The hourly one is "Hourly" in place of "Monthly".
static QString titleOfExtremes(bool hourly)
{
    // The replacement needs the text of Text::Monthly to occur in the title exactly, capitals
    // included. A translation must keep to this, or the hourly title would still read as monthly.
    const QString monthlyTitle = GetResString(Text::MonthlyInletTemperatureResults);
    return hourly ? QString(monthlyTitle).replace(GetResString(Text::Monthly), GetResString(Text::Hourly))
                  : monthlyTitle;
}

Table inletTemperatureExtremes(const BoreholeResults &results, Units units)
{
    const auto row = [units](const char *name, Text caption, const Extreme &extreme, bool isKnown) {
        const QStringList temperatureAndStep{quantity::temperature.text(extreme.temperature, units),
                                             QString::number(extreme.step)};
        // An unknown extreme gets two dashes, one for the temperature and one for the step, so the
        // row keeps its three columns.
        return indented(resultRow(name, caption, isKnown ? temperatureAndStep : QStringList{"--", "--"}));
    };
    // The fluid is warmest in cooling and coldest in heating. Without a load on this side, the extreme isn't known.
    const bool isSimulated = !results.timeSteps.empty();
    // A load of zero on one side blanks only that side: a field used for heating alone shows its
    // minimum, but dashes for both maximums.
    const bool isMaximumKnown = isSimulated && results.simulatedLoad[cooling] > 0;
    const bool isMinimumKnown = isSimulated && results.simulatedLoad[heating] > 0;
    // The names are bound by position, the maximum first, and refer to the results themselves.
    const auto &[averageMaximum, averageMinimum] = results.inletAvgMaxMin;
    const auto &[peakMaximum, peakMinimum] = results.inletPkMaxMin;

    const Table table = form(titleOfExtremes(results.hourly),
                             {headingAcross(3, Text::AverageTemperature, Look::Muted),
                              row("MaxAT", Text::MaximumAverageTemperature, averageMaximum, isMaximumKnown),
                              row("MinAT", Text::MinimumAverageTemperature, averageMinimum, isMinimumKnown),
                              afterGap(headingAcross(3, Text::PeakTemperature, Look::Muted)),
                              row("MaxPT", Text::MaximumPeakTemperature, peakMaximum, isMaximumKnown),
                              row("MinPT", Text::MinimumPeakTemperature, peakMinimum, isMinimumKnown)});
    const Text step = results.hourly ? Text::Hours : Text::Month;
    return withHeads(table, {headRow({textFor(units, Text::TempMetric, Text::TempEnglish), step})});
}

Table timeStepLegend()
{
    // The heads come from the same texts as in timeStepHeads(), so the key can't differ from the
    // table it explains.
    const auto explained = [](Text head, Text meaning) {
        return Row{.cells = {{GetResString(head), Look::Strong}, {GetResString(meaning)}}};
    };
    return {.title = GetResString(Text::Key),
            .columns = {{1}, {8}},
            .rows = {explained(Text::HeatRateColumn, Text::HeatExtractionRate),
                     explained(Text::PowerColumn, Text::TotalPumpPower)}};
}

// Pairs each head with the member that holds its values. timeStepHeads() and timeStepRow() both
// run through this list, so a new entry adds a head, a unit and a figure at the same position.
static constexpr struct {
    Text head;
    double TimeStep::*value;
} temperatureColumns[]{{Text::BoreholeTemperatureColumn, &TimeStep::TBoreIn},
                       {Text::FluidTemperatureColumn, &TimeStep::TfIn},
                       {Text::ExitTemperatureColumn, &TimeStep::ExWTIn},
                       {Text::EWTColumn, &TimeStep::EWTIn},
                       {Text::MinEWTColumn, &TimeStep::MinEWTIn},
                       {Text::MaxEWTColumn, &TimeStep::MaxEWTIn}};

static std::vector<Row> timeStepHeads(bool hourly, Units units)
{
    Row heads{"StepHeads"}, unitRow{"StepUnits"};
    // Fills both rows at once, so each head has its unit below it.
    const auto add = [&](Text head, const QString &unit) {
        heads.cells.push_back({GetResString(head), Look::Strong});
        unitRow.cells.push_back({unit, Look::Unit});
    };
    add(Text::Time, GetResString(hourly ? Text::Hours : Text::InMonths));
    add(Text::HeatRateColumn, textFor(units, Text::InWattsPerMetre, Text::InBtuPerHourFoot));
    // Power has the same unit in both systems, and timeStepRow() shows it without conversion.
    add(Text::PowerColumn, "(kW-hr)");
    for (const auto &column : temperatureColumns)
        add(column.head, textFor(units, Text::InCelsius, Text::InFahrenheit));
    return {heads, ruled(unitRow)};
}

static Row timeStepRow(const TimeStep &step, Units units)
{
    const auto figure = [](double shown) { return Cell{formatNumber(shown, "###0.00")}; };
    // The first three cells must keep the order of the heads: time, heat rate, power.
    Row row{.cells = {{QString::number(step.timeCountIn)},
                      figure(quantity::heatPerLength.shown(step.Qin, units)),
                      figure(step.PowerIn())}};
    for (const auto &column : temperatureColumns)
        row.cells.push_back(figure(quantity::temperature.shown(step.*column.value, units)));
    // Shades every second row by its time count, so steps 2, 4 and 6 are tinted.
    row.tint = step.timeCountIn % 2 == 0;
    return row;
}

Table timeSteps(const BoreholeResults &results, Units units)
{
    const std::vector<Row> heads = timeStepHeads(results.hourly, units);
    const Column figures{.align = Qt::AlignRight};
    // The width follows the heads: three fixed columns and six temperatures make nine. A year in
    // hours has 8760 steps, so rows are made one at a time from their number, starting at 0. The
    // function captures the steps by value and not a reference to the results. Without steps the
    // count is 0, and only the heads remain.
    return {
        .columns = std::vector<Column>(heads.front().cells.size(), figures),
        .heads = heads,
        .small = true,
        .furtherRowCount = int(results.timeSteps.size()),
        .makeFurtherRow = [steps = results.timeSteps, units](int number) { return timeStepRow(steps[number], units); }};
}

}
