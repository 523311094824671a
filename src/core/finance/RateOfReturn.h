#pragma once

#include <optional>
#include <vector>

// The rate in percent at which the yearly flows are worth nothing together; the first belongs to year 0. Of several
// the one nearest to 10 %; none when there is none between -99 % and 10,000 %.
std::optional<double> internalRateOfReturn(std::vector<double> flows);
