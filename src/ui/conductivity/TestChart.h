#pragma once

#include "core/conductivity/HourlyPoints.h"
#include "platform/Chart.h"

// Says which curves a graph of a conductivity test shows, and whether its time axis is logarithmic.
struct TestView {
    bool temperature = false, logarithmic = false, power = false, flow = false;
    bool fit = true; // the fitted line, which is only shown with `temperature`
};

namespace testColours {
inline const QColor temperature{"#303088"}, fit{"#FF0000"}, power{"#800080"}, flow{"#006400"};
}

ChartData testChart(const std::vector<HourlyPoint> &points, TestView view, Units units);
