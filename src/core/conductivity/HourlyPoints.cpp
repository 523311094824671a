#include "HourlyPoints.h"

#include <cmath>

std::vector<HourlyPoint> hourlyPoints(const ConductivityDocument &document)
{
    const std::vector<LoggedRow> &rows = document.test.rows;
    const int wholeHours = rows.empty() ? 0 : int(rows.back().hours());
    std::vector<HourlyPoint> points;
    size_t row = 0;
    for (int hour = 0; hour < wholeHours; ++hour) {
        while (rows[row].hours() < hour)
            ++row;
        points.push_back(
            {hour, document.rise(row), rows[row].power, document.flowRate(row), fittedRise(document, hour)});
    }
    return points;
}

std::optional<double> fittedRise(const ConductivityDocument &document, double hours)
{
    const TestResults &results = document.results;
    if (!results.hasFit() || hours <= 0)
        return {};
    // The rises are measured from the ground temperature. If the user has changed it after the analysis, the line must
    // move by the same amount as the measured rises.
    const double groundChange = document.groundTemp - results.groundTemp;
    return results.intercept + results.slope * std::log(hours) - groundChange;
}
