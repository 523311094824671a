/*
 * Times three things on a chart with eight series of 87,600 points: drawing it after new data,
 * answering a turn of the mouse wheel, and making its picture. The chart is shared, and each
 * benchmark puts the data in again before its timed loop starts. Events are processed inside the
 * first two loops, so pending repaints count as well.
 */
#include "platform/Chart.h"

#include <QApplication>
#include <QWheelEvent>
#include <benchmark/benchmark.h>
#include <cmath>

// Returns eight series with a value for each hour of ten years, as the graph of a design's results has them.
static ChartData tenYears()
{
    ChartData data{"Hourly Data", {"Time (Hours)", 0, 87600, {24, 8760}}, {{"Temperature"}, {"Energy"}}, {}};
    for (int i = 0; i < 8; ++i) {
        ChartSeries series{.name = "EWT", .pen = QPen(Qt::red, 2), .yAxis = i < 2 ? 1 : 0};
        for (int hour = 1; hour <= 87600; ++hour) {
            series.x.push_back(hour);
            // The first sine has a period of a year and the second of a day. At hour 2190, which
            // is 91.25 days, both are 1, so series 0 reaches 60 + 15 + 5 = 80.
            series.y.push_back(60 + i + 15 * std::sin(hour * 2 * M_PI / 8760) + 5 * std::sin(hour * 2 * M_PI / 24));
        }
        data.series.push_back(std::move(series));
    }
    return data;
}

static Chart &shownChart()
{
    // Made at the first call, when a QApplication must already exist, and kept for the later
    // calls.
    static Chart *chart = new Chart;
    chart->resize(900, 560);
    chart->show();
    chart->setData(tenYears());
    QApplication::processEvents();
    return *chart;
}

static void draw(benchmark::State &state)
{
    Chart &chart = shownChart();
    const ChartData data = tenYears();
    for (auto _ : state) {
        chart.setData(data);
        QApplication::processEvents();
    }
}
BENCHMARK(draw)->Name("Graph/draw")->Unit(benchmark::kMillisecond);

static void zoom(benchmark::State &state)
{
    Chart &chart = shownChart();
    int turn = 120;
    for (auto _ : state) {
        QWheelEvent wheel({400, 300}, chart.mapToGlobal(QPointF(400, 300)), {}, {0, turn}, {}, {}, Qt::NoScrollPhase,
                          false);
        // sendEvent does not look for the widget under the pointer, so the child at that point is
        // addressed directly.
        QApplication::sendEvent(chart.childAt(400, 300), &wheel);
        QApplication::processEvents();
        // The turns go 120, -120, 120, so they cancel out in pairs instead of adding up.
        turn = -turn;
    }
}
BENCHMARK(zoom)->Name("Graph/zoom")->Unit(benchmark::kMillisecond);

static void picture(benchmark::State &state)
{
    Chart &chart = shownChart();
    for (auto _ : state)
        benchmark::DoNotOptimize(chart.picture());
}
BENCHMARK(picture)->Name("Graph/picture")->Unit(benchmark::kMillisecond);
