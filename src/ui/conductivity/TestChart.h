#pragma once

#include "core/conductivity/HourlyPoints.h"
#include "platform/Chart.h"

// The curves that a graph of a conductivity test shows, on the screen as well as in the report.
struct TestView {
    bool temperature = false, logarithmic = false, power = false, flow = false;
    bool fit = true; // the fitted line; needs `temperature`, too
};

namespace testColours {
inline const QColor temperature{"#303088"}, fit{"#FF0000"}, power{"#800080"}, flow{"#006400"};
}

ChartData testChart(const std::vector<HourlyPoint> &points, TestView view, Units units);
