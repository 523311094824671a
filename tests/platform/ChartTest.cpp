/*
 * Gives charts small sets of data and reads the result back from the QCustomPlot inside them:
 * ranges, visible axes, grids and tick labels. `setData` sets up the whole chart, and `showSeries`
 * and `extendAxisDownTo` then change what it shows. Where a test needs tick labels or the size of
 * the axis rectangle, it calls `picture` first, because QCustomPlot works these out when it draws.
 * Series on axis 0 belong to the left axis and those on axis 1 to the right.
 */
#include "platform/Chart.h"

#include <QTest>
#include <gtest/gtest.h>
#include <qcustomplot.h>

namespace {

// The points get 0, 1, 2 and so on as x, so {40, 60} runs from x = 0 to x = 1.
ChartSeries series(const QString &name, std::vector<double> y, int yAxis = 0)
{
    ChartSeries series{name, {}, std::move(y), QPen(Qt::red, 2)};
    // The values were moved out of `y` above, so the count must come from the series.
    for (size_t i = 0; i < series.y.size(); ++i)
        series.x.push_back(double(i));
    series.yAxis = yAxis;
    return series;
}

struct Shown {
    bool left, leftGrid, right, rightGrid;
    bool operator==(const Shown &) const = default;
};

// A grid counts only together with its axis, because its own flag can stay set while the axis is
// hidden.
Shown shown(Chart &chart)
{
    const auto *plot = chart.findChild<QCustomPlot *>();
    const QCPAxis *left = plot->yAxis, *right = plot->yAxis2;
    return {left->visible(), left->visible() && left->grid()->visible(), right->visible(),
            right->visible() && right->grid()->visible()};
}

}

TEST(Chart, AxesFollowTheSeriesShown)
{
    Chart chart;
    chart.setData(
        {"Loads", {"Time"}, {{"Temperature"}, {"Energy"}}, {series("EWT", {40, 60}), series("Q", {-5, 5}, 1)}});
    // With two axes in use neither has a grid, and a single axis gets its own.
    EXPECT_EQ(shown(chart), (Shown{true, false, true, false}));
    chart.showSeries(1, false);
    EXPECT_EQ(shown(chart), (Shown{true, true, false, false}));
    chart.showSeries(0, false);
    // Hiding the last series leaves the axes as they were, so the chart doesn't lose its frame.
    EXPECT_EQ(shown(chart), (Shown{true, true, false, false}));
    chart.showSeries(1, true);
    EXPECT_EQ(shown(chart), (Shown{false, false, true, true}));
    chart.setData({"Loads", {"Time"}, {{"Temperature"}}, {series("EWT", {40, 60})}});
    EXPECT_EQ(shown(chart), (Shown{true, true, false, false}));
}

TEST(Chart, ScalesToWhatIsShown)
{
    Chart chart;
    ChartData data{"", {"Time", 0, 0}, {{"Temperature"}}, {series("EWT", {40, 60}), series("Maximum EWT", {70, 95})}};
    // A hidden series must not stretch the axis: 70 stays outside until the series is shown.
    data.series[1].visible = false;
    chart.setData(data);
    const auto *plot = chart.findChild<QCustomPlot *>();
    EXPECT_EQ(plot->xAxis->range().size(), 1); // widened, because an empty range can't be drawn
    EXPECT_TRUE(plot->yAxis->range().contains(40) && plot->yAxis->range().contains(60));
    EXPECT_FALSE(plot->yAxis->range().contains(70));
    chart.showSeries(1, true);
    EXPECT_TRUE(plot->yAxis->range().contains(40) && plot->yAxis->range().contains(95));
    chart.extendAxisDownTo(0, -100);
    EXPECT_EQ(plot->yAxis->range().lower, -100);
    chart.extendAxisDownTo(0, 50);
    EXPECT_TRUE(plot->yAxis->range().contains(40)); // lower values stay visible
    // Limits that come with an axis are taken as they are, even for a level line at 50 that has no
    // height of its own.
    chart.setData({"", {"X"}, {{"Y", 49.8, 50.2}}, {series("Row", {50, 50})}});
    // The plot is looked up again, so that nothing depends on the earlier pointer after new data.
    EXPECT_EQ(chart.findChild<QCustomPlot *>()->yAxis->range(), QCPRange(49.8, 50.2));
}

TEST(Chart, KeepsTheFocusThatAClickGaveItWhenItGetsOtherData)
{
    QWidget window;
    Chart chart(&window);
    chart.resize(800, 500);
    window.show();
    // A widget can have the focus only in an active window.
    window.activateWindow();
    for (const double highest : {60, 70}) {
        chart.setData({"", {}, {{"Temperature"}}, {series("EWT", {40, highest})}});
        QApplication::processEvents();
        if (highest == 60) // the second time, the chart still has the focus
            QTest::mouseClick(chart.childAt(400, 300), Qt::LeftButton);
        EXPECT_TRUE(chart.hasFocus());
    }
    chart.clear();
    // `processEvents` can leave deferred deletions waiting. This carries them out, so the focus is
    // checked after widgets given up by the chart are gone.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    EXPECT_TRUE(chart.hasFocus());
}

TEST(Chart, DrawsAPlanToScale)
{
    for (const double north : {30.0, 100.0, 300.0}) {
        Chart chart;
        chart.show();
        chart.setData({"Plan", {"X", 0, 100}, {{"Y", 0, north}}, {series("Bores", {5, 20})}, true});
        chart.resize(800, 500);
        chart.picture();
        const auto *plot = chart.findChild<QCustomPlot *>();
        EXPECT_EQ(plot->yAxis->range().upper, north);
        // One unit must be equally long both ways. If the axis rectangle is 360 pixels high for
        // 300 units north, 100 units take 120 pixels, and that must be its width, give or take 4.
        EXPECT_NEAR(plot->axisRect()->height() / north * 100, plot->axisRect()->width(), 4) << north;
    }
}

TEST(Chart, TheWheelZoomsTimeAloneAndAPlanBothWays)
{
    for (const bool plan : {false, true}) {
        Chart chart;
        chart.resize(800, 500);
        chart.show();
        chart.setData({"", {"X", 5401240, 5401340}, {{"Y"}}, {series("EWT", {40, 60})}, plan});
        chart.picture();
        auto *plot = chart.findChild<QCustomPlot *>();
        // Large coordinates on a plan must be written out with all their digits, not rounded or
        // with an exponent.
        EXPECT_TRUE(!plan || plot->xAxis->tickVectorLabels().contains("5,401,260"));
        const QCPRange time = plot->xAxis->range(), values = plot->yAxis->range();
        const QPointF middle = plot->axisRect()->center();
        // An angle of 120 is one notch of an ordinary mouse wheel.
        QWheelEvent wheel(middle, plot->mapToGlobal(middle), {}, {0, 120}, {}, {}, Qt::NoScrollPhase, false);
        QApplication::sendEvent(plot, &wheel);
        EXPECT_LT(plot->xAxis->range().size(), time.size());
        // The values must keep their range on a time chart and change it on a plan.
        EXPECT_EQ(plot->yAxis->range() == values, !plan);
    }
}

TEST(Chart, BarsFitTheirAxesWhichHaveZeroAtOneHeight)
{
    // Besides ordinary bars, the cases have a cost far below the other, costs and emissions on
    // opposite sides of zero, both below zero, and costs that are all zero and so give no range of
    // their own.
    const std::pair<std::vector<double>, std::vector<double>> cases[]{
        {{4, 2}, {30, 900}}, {{-5000, 2e6}, {3, 60}}, {{-40, -900}, {3, 60}}, {{-4, -9}, {-1, -2}}, {{0, 0}, {-3, 6}}};
    for (const auto &[costs, emissions] : cases) {
        ChartData data{"", {}, {{"Costs"}, {"CO2"}}, {series("Costs", costs), series("Emissions", emissions, 1)}};
        for (ChartSeries &bars : data.series)
            bars.shape = ChartSeries::Bars;
        Chart chart;
        chart.setData(data);
        const auto *plot = chart.findChild<QCustomPlot *>();
        const QCPRange left = plot->yAxis->range(), right = plot->yAxis2->range();
        EXPECT_TRUE(left.contains(0) && left.contains(costs[0]) && left.contains(costs[1])) << costs[1];
        EXPECT_TRUE(right.contains(0) && right.contains(emissions[0]) && right.contains(emissions[1])) << costs[1];
        // The part of the axis below zero must be the same on both sides. If the left one ran from
        // -5000 to 2,000,000, a right one up to 60 would have to begin at -0.15.
        EXPECT_NEAR(left.lower / left.size(), right.lower / right.size(), 1e-12) << costs[1];
        chart.picture();
        EXPECT_FALSE(plot->yAxis->tickVectorLabels().join("").contains('e')) << costs[1];
    }
}

TEST(Chart, LogarithmicAxisBeginsAboveZero)
{
    Chart chart;
    // The 49 points have x from 0 to 48. Zero has no logarithm, so the axis begins at 1, and the
    // label 50 would already lie beyond its end.
    ChartData data{"", {.logarithmic = true}, {{"Temperature"}}, {series("Temp.", std::vector<double>(49, 60))}};
    chart.setData(data);
    chart.picture();
    const QCPAxis *time = chart.findChild<QCustomPlot *>()->xAxis;
    EXPECT_EQ(time->range(), QCPRange(1, 48));
    EXPECT_EQ(time->tickVectorLabels().join(' '), "1 2 5 10 20");
}
