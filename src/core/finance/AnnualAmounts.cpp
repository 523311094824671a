/*
 * Derives each side's yearly load from its capacity and full-load hours, and from this load the
 * bought energy, the water and finally the CO2.
 */
#include "AnnualAmounts.h"

#include "core/base/Arithmetic.h"

AnnualAmounts annualAmounts(const SystemDetails &system, const CO2Emissions &co2Data)
{
    // With 3 gpm per ton, a load of 12000 kBtu needs 3 * 60 * 12000 / 12 = 180000 gallons.
    constexpr double minutesPerHour = 60, kBtuPerTonHour = 12;
    AnnualAmounts amounts;
    for (int side : {cooling, heating}) {
        const double hours = system.eqvFullLoadHours[side];
        const double load = hours * system.installedCapacity[side]; // kBtu
        const FuelFacts &fuel = factsOf(system.fuelType[side]);
        const double bought = quotientOrZero(load, system.unitEfficiency[side] * fuel.heatContent);
        const bool electric = system.fuelType[side] == Fuel::Electricity;
        const double auxiliaryPower = system.circulationPumpInputPower(side) + system.annualAdditionalPower[side]; // kW

        // Pumps and other equipment need electricity even if the side burns fuel: 2 kW over 1000
        // hours add 2000 kWh.
        amounts.annualPower[side] = auxiliaryPower * hours + (electric ? bought : 0);
        amounts.annualFuelAmount[side] = electric ? 0 : bought;
        // The water usage is stated in gallons a minute for each ton of load.
        amounts.annualWaterAmount[side] = system.waterUsage[side] * minutesPerHour * load / kBtuPerTonHour;
        amounts.annualPowerCO2Amount[side] = co2Data.rate * amounts.annualPower[side] / poundsPerTon;
        // This is 0 for an electric side, whose emissions are already counted through its power.
        amounts.annualOtherEnergyCO2Amount[side] = fuel.poundsOfCO2 * amounts.annualFuelAmount[side] / poundsPerTon;
        amounts.annualCO2Amount[side] = amounts.annualPowerCO2Amount[side] + amounts.annualOtherEnergyCO2Amount[side];
    }
    return amounts;
}
