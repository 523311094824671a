#include "RateOfReturn.h"

#include <algorithm>
#include <cmath>
#include <numeric>

// Whether the flows gain at this growth, which is 1 + rate. Below 1 their future value tells: it has the sign of the
// present value and can't overflow.
static bool gains(const std::vector<double> &flows, double growth)
{
    const auto compound = [growth](double value, double flow) { return value * growth + flow; };
    const auto discount = [growth](double value, double flow) { return value / growth + flow; };
    return (growth < 1 ? std::accumulate(flows.begin(), flows.end(), 0.0, compound)
                       : std::accumulate(flows.rbegin(), flows.rend(), 0.0, discount)) > 0;
}

static double rootBetween(const std::vector<double> &flows, double near, double far)
{
    const bool nearGains = gains(flows, near);
    while (std::abs(far - near) > 1e-12) {
        const double middle = (near + far) / 2;
        (gains(flows, middle) == nearGains ? near : far) = middle;
    }
    return (near + far) / 2;
}

std::optional<double> internalRateOfReturn(std::vector<double> flows)
{
    // Years without a flow at either end change no root, but would let a value underflow to 0.
    flows.erase(flows.begin(), std::ranges::find_if(flows, [](double flow) { return flow != 0; }));
    while (!flows.empty() && flows.back() == 0)
        flows.pop_back();

    constexpr double guess = 1.1, lowest = 0.01, highest = 101, step = 1.02;
    const bool guessGains = gains(flows, guess);
    for (double above = guess, below = guess; above < highest || below > lowest;) {
        for (const auto &[reached, factor] : {std::pair{&above, step}, std::pair{&below, 1 / step}}) {
            const double next = std::clamp(*reached * factor, lowest, highest);
            if (gains(flows, next) != guessGains)
                return (rootBetween(flows, *reached, next) - 1) * 100;
            *reached = next;
        }
    }
    return std::nullopt;
}
