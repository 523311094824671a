#pragma once

// Returns the thermal diffusivity of moist ground in ft²/day. The conductivity is in Btu/(h·ft·°F). Specific heat and
// density are those of dry ground, in Btu/(lb·°F) and lb/ft³. Returns 0 if the ground has no density or specific heat.
double calculateDiffusivity(double conductivity, double specificHeat, double density, double moisturePercent);

// Returns the power in hp that a pump needs to deliver this flow in gpm against this head in ft.
double calculatePumpPower(double head, double flow, double efficiencyPercent);
