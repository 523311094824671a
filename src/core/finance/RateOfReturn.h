#pragma once

#include <optional>
#include <vector>

// Returns the internal rate of return in percent: the discount rate at which the present values of all yearly cash
// flows add up to 0. The first flow belongs to year 0. If there are several such rates, returns the first one that a
// search from 10 % outwards finds. Returns nothing if there is none between -99 % and 10,000 %.
std::optional<double> internalRateOfReturn(std::vector<double> flows);
