/*
 * Computes ground diffusivity and pump power from English units, without shared state.
 */
#include "Calculators.h"

double calculateDiffusivity(double conductivity, double specificHeat, double density, double moisturePercent)
{
    const double water = moisturePercent / 100;
    // Water has specific heat 1, so 10 % moisture and 0.2 give 0.1 + 0.2 · 0.9 = 0.28.
    const double heat = water + specificHeat * (1 - water), weight = 62.4 * water + density * (1 - water);
    // The 24 turns hours into days.
    return heat == 0 || weight == 0 ? 0 : 24 * conductivity / (weight * heat);
}

double calculatePumpPower(double head, double flow, double efficiencyPercent)
{
    constexpr double perHorsepower = 3960; // ft·gpm of water
    return head * flow / (perHorsepower * efficiencyPercent / 100);
}
