#include "YearlyCurve.h"

#include <algorithm>
#include <cmath>
#include <numbers>

QList<TimeStep> monthlyInletTemps(int years,
                                  const std::function<std::optional<Sides<double>>(int year)> &inletTempAfter)
{
    std::vector<Sides<double>> reached; // the highest and lowest temperatures after each year; [0] is after the first
    for (int year = 1; year <= years; ++year) {
        const std::optional<Sides<double>> inletTemp = inletTempAfter(year);
        if (!inletTemp)
            return {};
        reached.push_back(*inletTemp);
    }

    // The first year has the extremes that are reached after it. Later they change evenly from year to year.
    const auto extremesAfter = [&](int year) { return reached[size_t(std::clamp(year, 1, years) - 1)]; };
    QList<TimeStep> steps;
    for (int month = 1; month <= 12 * years; ++month) {
        const int fullYears = month / 12;
        const double part = month % 12 / 12.0; // of the running year
        const Sides<double> before = extremesAfter(fullYears), after = extremesAfter(fullYears + 1);
        const double warmest = before[cooling] + part * (after[cooling] - before[cooling]),
                     coldest = before[heating] + part * (after[heating] - before[heating]);
        TimeStep step{.timeCountIn = month};
        step.EWTIn = (warmest + coldest) / 2 + (warmest - coldest) / 2 * std::sin(std::numbers::pi / 6 * (month - 2));
        steps.push_back(step);
    }
    return steps;
}
