#include "GroundResponse.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

double modCalculations::GFactor(double fourier)
{
    if (fourier <= 0)
        return 0.13;
    // Approximations of the values in Ingersoll, Zobel and Ingersoll, "Heat Conduction", 1954.
    const double g =
        fourier >= 10 ? (std::log10(fourier) + 0.45247) / 5.60998 : (std::log10(fourier) + 0.89947) / 7.09472;
    return std::max(g, 0.0);
}

// Returns half of the exponential integral E1(z), where z is the square of the given root. Uses formulas 5.1.53 and
// 5.1.56 of Abramowitz and Stegun, "Handbook of Mathematical Functions", 1964. The second formula is meant for z >= 1.
// It is used from z = 0.25 on, where its error is 0.25 %.
double modCalculations::ExponentialIntegral(double rootOfArgument)
{
    if (rootOfArgument <= 0)
        return 0;
    const double z = rootOfArgument * rootOfArgument;
    const double z2 = RaiseToPower(z, 2), z3 = RaiseToPower(z, 3), z4 = RaiseToPower(z, 4);
    if (rootOfArgument <= 0.5) {
        return (-std::log(z) - 0.57721566 + 0.99999193 * z - 0.24991055 * z2 + 0.05519968 * z3 - 0.00976004 * z4
                + 0.00107857 * RaiseToPower(z, 5)) / 2;
    }
    const double above = z4 + 8.5733287 * z3 + 18.0590170 * z2 + 8.6347609 * z + 0.2677737;
    const double below = z4 + 9.5733223 * z3 + 25.6329561 * z2 + 21.0996531 * z + 3.9584969;
    return above / below / (2 * z) / finiteValue(std::exp(z));
}

double modCalculations::RaiseToPower(double x, int positivePower)
{
    double power = x;
    for (int i = 1; i < positivePower; ++i)
        power *= x;
    return power;
}

double modCalculations::FourierNumber(double diffusivity, double time, double diameter)
{
    return diameter == 0 ? 1e9 : 4 * diffusivity * time / (diameter * diameter);
}

modCalculations::Pulses modCalculations::CalculateTimePulses(const Sides<int> &peakBlock, double years)
{
    const double peakHours = peakBlock[cooling] == 3 || peakBlock[heating] == 3 ? 12 : 4;
    return {365 * years + 30 + peakHours / 24, 30 + peakHours / 24, peakHours / 24};
}

modCalculations::Pulses modCalculations::CalculateGroundResistances(const Sides<int> &peakBlock, double diameter,
                                                                    double years, double diffusivity,
                                                                    double conductivity)
{
    if (conductivity == 0)
        return {};
    const auto gFactor = [&](double days) { return GFactor(FourierNumber(diffusivity, days, diameter)); };
    const auto [annualStart, monthlyStart, peakStart] = CalculateTimePulses(peakBlock, years);
    const double annual = gFactor(annualStart), monthly = gFactor(monthlyStart), peak = gFactor(peakStart);
    return {(annual - monthly) / conductivity, (monthly - peak) / conductivity, peak / conductivity};
}

void modCalculations::CalculateGroundTemperatureAtDepth(Sides<double> &temperatures, double depth,
                                                        const GroundWave &wave)
{
    constexpr double pi = 3.141592653;
    // The year's wave begins on the coldest day. If this is -1, which switches off heating, the wave for cooling begins
    // at the end of December.
    const double coldestDay = wave.days[heating];
    for (int side : {cooling, heating}) {
        const bool keepsFormerTemperature = wave.days[side] < 0; // a negative day switches off this side's calculation
        if (keepsFormerTemperature)
            continue;
        temperatures[side] = wave.meanTemperature;
        if (wave.diffusivity == 0)
            continue;
        // The deeper the ground, the later and the weaker it follows the temperature at the surface: T. Kusuda and P.
        // Achenbach, ASHRAE Transactions 71, 1965. Deep ground keeps its mean temperature even below a heated hall,
        // where the surface is warmer all year. So surfaceOffset is damped, too.
        const double damping = std::exp(-depth * squareRoot(pi / (365 * wave.diffusivity)));
        const double lag = depth / 2 * squareRoot(365 / (pi * wave.diffusivity));
        const double daysAfterColdest = wave.days[side] - coldestDay - wave.surfaceLag - lag;
        const double phase = 2 * pi / 365 * daysAfterColdest;
        temperatures[side] += damping * (wave.surfaceOffset - wave.surfaceSwing * std::cos(phase));
    }
}
