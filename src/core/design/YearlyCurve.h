#pragma once

#include "TimeStep.h"

#include <functional>
#include <optional>
#include <vector>

// Entering temperatures month by month over whole years, between those that the design reaches after each year: a sine
// that is highest in month 5 and lowest in month 11. A year without an answer ends it, and there is no curve.
QList<TimeStep> yearlyCurve(int years,
                            const std::function<std::optional<Sides<double>>(int year)> &inletTempAfter);
