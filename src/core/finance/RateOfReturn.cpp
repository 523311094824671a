#include "RateOfReturn.h"

#include <algorithm>
#include <cmath>
#include <numeric>

// Returns whether the present value of the cash flows is above 0. `growth` is 1 + rate / 100. If it is below 1, the
// value at the end of the period is calculated instead. This value has the same sign, but can't overflow.
static bool hasPositiveValue(const std::vector<double> &flows, double growth)
{
    const auto compound = [growth](double value, double flow) { return value * growth + flow; };
    const auto discount = [growth](double value, double flow) { return value / growth + flow; };
    return (growth < 1 ? std::accumulate(flows.begin(), flows.end(), 0.0, compound)
                       : std::accumulate(flows.rbegin(), flows.rend(), 0.0, discount)) > 0;
}

static double rootBetween(const std::vector<double> &flows, double near, double far)
{
    const bool nearGains = hasPositiveValue(flows, near);
    while (std::abs(far - near) > 1e-12) {
        const double middle = (near + far) / 2;
        (hasPositiveValue(flows, middle) == nearGains ? near : far) = middle;
    }
    return (near + far) / 2;
}

std::optional<double> internalRateOfReturn(std::vector<double> flows)
{
    // Years without a cash flow at the beginning or at the end don't change the rate. They are removed, because they
    // could make the present value so small that it is rounded to 0.
    flows.erase(flows.begin(), std::ranges::find_if(flows, [](double flow) { return flow != 0; }));
    while (!flows.empty() && flows.back() == 0)
        flows.pop_back();

    constexpr double guess = 1.1, lowest = 0.01, highest = 101, step = 1.02;
    const bool guessGains = hasPositiveValue(flows, guess);
    for (double above = guess, below = guess; above < highest || below > lowest;) {
        for (const auto &[reached, factor] : {std::pair{&above, step}, std::pair{&below, 1 / step}}) {
            const double next = std::clamp(*reached * factor, lowest, highest);
            if (hasPositiveValue(flows, next) != guessGains)
                return (rootBetween(flows, *reached, next) - 1) * 100;
            *reached = next;
        }
    }
    return std::nullopt;
}
