#include "Hydraulics.h"

#include "core/base/Arithmetic.h"

double CalculateVelocity(double flowRate, double diameter)
{
    return quotientOrZero(flowRate * 0.4085, diameter * diameter);
}

double CalculateReynoldsNumber(double density, double velocity, double diameter, double viscosity)
{
    // All values are converted to SI units.
    return (density * 16.018463306) * (velocity * 0.3048) * (diameter * 0.0254) / (viscosity * 47.880259);
}

double CalculateDarcyFrictionFactor(double reynoldsNumber)
{
    constexpr double laminarBelow = 2000;
    if (reynoldsNumber < laminarBelow)
        return quotientOrZero(64, reynoldsNumber);

    // A cubic polynomial through Moody's curve for smooth pipes. Both axes are logarithmic. Their base is only nearly
    // 10, so std::log10 would give other results.
    constexpr double logOfBase = 2.303;
    const double x = std::log(reynoldsNumber) / logOfBase;
    return std::exp(-logOfBase * (((0.0030466 * x - 0.072988) * x + 0.71359) * x - 0.37616));
}

// Darcy-Weisbach equation: K = 8 f ρ L / (π² g D⁵)
double pressureLossPerSquaredFlow(double reynoldsNumber, double lengthInFeet, double diameterInInches, double density)
{
    constexpr double piSquaredTimesGravity = 317.5259218715; // ft/s²
    const double diameter = diameterInInches / 12; // ft
    return CalculateDarcyFrictionFactor(reynoldsNumber) * density * 8 * lengthInFeet
           / (diameter * diameter * diameter * diameter * diameter * piSquaredTimesGravity);
}

double CalculatePressureDropFromCoefficient(double coefficient, double flowRate)
{
    constexpr double cubicFeetASecondPerGpm = 0.0022280092272, feetOfWaterPerPsf = 0.016018463451;
    const double flow = flowRate * cubicFeetASecondPerGpm;
    return coefficient * flow * flow * feetOfWaterPerPsf;
}

void ParallelBranches::add(double coefficient)
{
    m_conductance += 1 / std::sqrt(coefficient);
    m_linearConductance += 1 / coefficient;
}

double ParallelBranches::resistance() const
{
    return quotientOrZero(1, m_conductance * m_conductance);
}

double ParallelBranches::linearResistance() const
{
    return quotientOrZero(1, m_linearConductance);
}

double ParallelBranches::share(double coefficient) const
{
    return 1 / (std::sqrt(coefficient) * m_conductance);
}
