#pragma once

#include "TimeStep.h"

#include <functional>
#include <optional>
#include <vector>

// Returns the inlet temperature of each month over whole years. In each year it follows a sine that is highest in month
// 5 and lowest in month 11. inletTempAfter returns the highest and lowest temperatures that the field reaches after
// this number of years. If it returns nothing for any year, there is no curve.
QList<TimeStep> yearlyCurve(int years,
                            const std::function<std::optional<Sides<double>>(int year)> &inletTempAfter);
