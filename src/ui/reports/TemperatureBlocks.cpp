#include "TemperatureBlocks.h"

#include "core/base/Numbers.h"
#include "core/design/TimeStepFile.h"

using modResource::GetResString;

namespace report {

Table inletTemperatureExtremes(const BoreholeResults &results, Units units)
{
    // Returns the row of one extreme: the highest temperature if `side` is cooling, the lowest one if it is heating.
    // Without a simulated load on this side, the temperature isn't known.
    const auto extreme = [&](const char *name, Text caption, const Sides<Extreme> &ofSides, int side) {
        const bool isKnown = !results.timeSteps.empty() && results.simulatedLoad[side] > 0;
        QStringList values{"--", "--"};
        if (isKnown) {
            const auto &[temperature, step] = ofSides[side];
            values = {quantity::temperature.text(temperature, units), QString::number(step)};
        }
        return indented(resultRow(name, caption, values));
    };
    const Text step = results.hourly ? Text::Hours : Text::Month;
    QString title = GetResString(Text::MonthlyInletTemperatureResults);
    if (results.hourly) // this title has no text of its own
        title.replace(GetResString(Text::Monthly), GetResString(Text::Hourly));
    const Table table =
        form(title, {headingAcross(3, Text::AverageTemperature, Look::Muted),
                     extreme("MaxAT", Text::MaximumAverageTemperature, results.inletAvgMaxMin, cooling),
                     extreme("MinAT", Text::MinimumAverageTemperature, results.inletAvgMaxMin, heating),
                     afterGap(headingAcross(3, Text::PeakTemperature, Look::Muted)),
                     extreme("MaxPT", Text::MaximumPeakTemperature, results.inletPkMaxMin, cooling),
                     extreme("MinPT", Text::MinimumPeakTemperature, results.inletPkMaxMin, heating)});
    return withHeads(table, {headRow({textFor(units, Text::TempMetric, Text::TempEnglish), step})});
}

Table timeStepLegend()
{
    const auto explained = [](Text head, Text meaning) {
        return Row{.cells = {{GetResString(head), Look::Strong}, {GetResString(meaning)}}};
    };
    return {.title = GetResString(Text::Key),
            .columns = {{1}, {8}},
            .rows = {explained(Text::HeatRateColumn, Text::HeatExtractionRate),
                     explained(Text::PowerColumn, Text::TotalPumpPower)}};
}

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
    const auto add = [&](Text head, const QString &unit) {
        heads.cells.push_back({GetResString(head), Look::Strong});
        unitRow.cells.push_back({unit, Look::Unit});
    };
    add(Text::Time, GetResString(hourly ? Text::Hours : Text::InMonths));
    add(Text::HeatRateColumn, textFor(units, Text::InWattsPerMetre, Text::InBtuPerHourFoot));
    add(Text::PowerColumn, "(kW-hr)");
    for (const auto &column : temperatureColumns)
        add(column.head, textFor(units, Text::InCelsius, Text::InFahrenheit));
    return {heads, ruled(unitRow)};
}

static Row timeStepRow(const TimeStep &step, Units units)
{
    const auto figure = [](double shown) { return Cell{formatNumber(shown, "###0.00")}; };
    Row row{.cells = {{QString::number(step.timeCountIn)},
                      figure(quantity::heatPerLength.shown(step.Qin, units)),
                      figure(step.PowerIn())}};
    for (const auto &column : temperatureColumns)
        row.cells.push_back(figure(quantity::temperature.shown(step.*column.value, units)));
    row.tint = step.timeCountIn % 2 == 0;
    return row;
}

Table timeSteps(const BoreholeResults &results, Units units)
{
    const std::vector<Row> heads = timeStepHeads(results.hourly, units);
    const Column figures{.align = Qt::AlignRight};
    return {.columns = std::vector<Column>(heads.front().cells.size(), figures),
            .heads = heads,
            .small = true,
            .steps = int(results.timeSteps.size()),
            .step = [steps = results.timeSteps, units](int number) { return timeStepRow(steps[number], units); }};
}

}
