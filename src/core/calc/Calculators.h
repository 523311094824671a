#pragma once

// The thermal diffusivity of moist ground, ft²/day, from its conductivity in Btu/(h·ft·°F) and its dry specific heat
// and density in Btu/(lb·°F) and lb/ft³. Water counts with 1 and 62.4. 0 for ground without density or specific heat.
double calculateDiffusivity(double conductivity, double specificHeat, double density, double moisturePercent);

// What a pump takes up, hp, for a head in ft and a flow in gpm.
double calculatePumpPower(double head, double flow, double efficiencyPercent);
