#include "TestChart.h"

#include "core/base/Words.h"
#include "core/conductivity/TestQuantities.h"

using modResource::GetResString;

enum YAxis { temperatureAxis, powerAxis, flowAxis };

// Returns the curves of a conductivity test: temperature with the fitted line, power, and flow. If power and flow are
// both shown, they share an axis. The chart calls the temperature rise above that of the ground simply "Temperature".
ChartData testChart(const std::vector<HourlyPoint> &points, TestView view, Units units)
{
    ChartSeries rise{.name = GetResString(Text::TempSeries), .pen = {testColours::temperature, 2},
                     .yAxis = temperatureAxis, .visible = view.temperature};
    ChartSeries fit{.name = GetResString(Text::TempFitSeries), .pen = {testColours::fit, 1.5, Qt::DashLine},
                    .yAxis = temperatureAxis, .visible = view.temperature && view.fit};
    ChartSeries power{.name = GetResString(Text::PowerSeries), .pen = {testColours::power, 2},
                      .yAxis = powerAxis, .visible = view.power};
    const bool sharesPowerAxis = view.power;
    ChartSeries flow{.name = GetResString(Text::FlowRate), .pen = {testColours::flow, 2},
                     .yAxis = sharesPowerAxis ? powerAxis : flowAxis, .visible = view.flow};
    for (const HourlyPoint &point : points) {
        const auto add = [&](ChartSeries &series, const Quantity &quantity, double value) {
            series.x.push_back(point.hour);
            series.y.push_back(quantity.shown(value, units));
        };
        add(rise, quantity::temperatureDifference, point.rise);
        add(power, testQuantity::power, point.power);
        add(flow, testQuantity::flow, point.flow);
        if (point.fit)
            add(fit, quantity::temperatureDifference, *point.fit);
    }

    const QString powerTitle = withDetail(Text::Power, testQuantity::power.unit(units));
    const QString flowTitle = withDetail(Text::FlowRate, testQuantity::flow.unit(units));
    return {.title = GetResString(Text::HourlyData),
            .x = {.title = withDetail(Text::Time, Text::Hours), .logarithmic = view.logarithmic},
            // An axis is hidden while none of its curves is shown.
            .y = {{withDetail(Text::Temperature, quantity::temperature.unit(units))},
                  {.title = view.flow ? powerTitle + " & " + flowTitle : powerTitle, .low = 0},
                  {.title = flowTitle, .low = 0}}, // begins at 0, so that small changes of the flow look small
            .series = {rise, fit, power, flow}};
}
