#pragma once

#include "core/conductivity/HourlyPoints.h"
#include "platform/Chart.h"

// What a graph of a conductivity test shows; the same on the screen and in the report.
struct TestView {
    bool temperature = false, logarithmic = false, power = false, flow = false;
    bool fit = true; // with the temperature
};

namespace testColours {
inline const QColor temperature{"#303088"}, fit{"#FF0000"}, power{"#800080"}, flow{"#006400"};
}

ChartData testChart(const std::vector<HourlyPoint> &points, TestView view, Units units);
