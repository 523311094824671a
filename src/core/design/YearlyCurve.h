#pragma once

#include "TimeStep.h"

#include <functional>
#include <optional>
#include <vector>

// Returns time steps with the inlet temperature of each month. In each year, the temperature follows a sine that is
// highest in month 5 and lowest in month 11. The function inletTempAfter must return the highest and the lowest
// temperature that the field reaches after a number of years. If it returns nothing for one of the years, the result is
// empty.
QList<TimeStep> monthlyInletTemps(int years,
                                  const std::function<std::optional<Sides<double>>(int year)> &inletTempAfter);
