#pragma once

#include <optional>
#include <vector>

// Returns the rate in percent at which the present values of all yearly flows add up to 0. The first flow
// belongs to year 0. If there are several such rates, returns the one nearest to 10 %. Empty if there is
// none between -99 % and 10,000 %.
std::optional<double> internalRateOfReturn(std::vector<double> flows);
