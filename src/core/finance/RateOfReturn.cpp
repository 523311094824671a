#include "RateOfReturn.h"

#include <algorithm>
#include <cmath>
#include <numeric>

// Returns whether the present value of the cash flows is above 0. `growth` is 1 + rate / 100. If the rate is negative,
// the value at the end of the period is calculated instead, which has the same sign, but can't overflow.
static bool isPresentValuePositive(const std::vector<double> &cashFlows, double growth)
{
    const auto compound = [growth](double value, double flow) { return value * growth + flow; };
    const auto discount = [growth](double value, double flow) { return value / growth + flow; };
    return (growth < 1 ? std::accumulate(cashFlows.begin(), cashFlows.end(), 0.0, compound)
                       : std::accumulate(cashFlows.rbegin(), cashFlows.rend(), 0.0, discount)) > 0;
}

// Returns the growth (1 + rate / 100) at which the present value of the cash flows is 0. It must lie between `near` and
// `far`, at which the present values have different signs.
static double growthOfZeroValue(const std::vector<double> &cashFlows, double near, double far)
{
    const bool nearGains = isPresentValuePositive(cashFlows, near);
    while (std::abs(far - near) > 1e-12) {
        const double middle = (near + far) / 2;
        (isPresentValuePositive(cashFlows, middle) == nearGains ? near : far) = middle;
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

    // Growth is 1 + rate / 100. The search begins at 10 % and goes outwards, by turns one step up and one step down,
    // until the present value has another sign than at 10 %. The rate lies within this last step.
    constexpr double guess = 1.1, lowest = 0.01, highest = 101, step = 1.02;
    const bool guessGains = isPresentValuePositive(flows, guess);
    const auto rateWithin = [&](double near, double far) { return (growthOfZeroValue(flows, near, far) - 1) * 100; };
    double above = guess, below = guess;
    while (above < highest || below > lowest) {
        const double nextAbove = std::min(above * step, highest);
        if (isPresentValuePositive(flows, nextAbove) != guessGains)
            return rateWithin(above, nextAbove);
        above = nextAbove;

        const double nextBelow = std::max(below * (1 / step), lowest);
        if (isPresentValuePositive(flows, nextBelow) != guessGains)
            return rateWithin(below, nextBelow);
        below = nextBelow;
    }
    return std::nullopt;
}
