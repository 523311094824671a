#include "Fuels.h"

#include "FinanceQuantities.h"

// Returns the pounds of CO2 from burning one unit of a fuel. Its emission factor is given in kg/TJ, as in greenhouse
// gas inventories.
static constexpr double poundsEmitted(double kilogramsPerTerajoule, double kBtuPerUnit)
{
    constexpr double BtuPerTerajoule = 947817120, poundsPerKilogram = 2.20462262;
    return kilogramsPerTerajoule / BtuPerTerajoule * kBtuPerUnit * 1000 * poundsPerKilogram;
}

const FuelFacts &factsOf(Fuel fuel)
{
    using namespace quantity;
    // The heat in kBtu from one unit: a gallon, a short ton, or 100 ft³ of natural gas, which gas bills call a therm.
    constexpr double oilHeat = 139, propaneHeat = 91.6, gasHeat = 103.1, woodHeat = 3.5 * poundsPerTon,
                     coalHeat = 12 * poundsPerTon, biomassHeat = 6.5 * poundsPerTon;
    // Emissions of CO2 from burning a fuel. Those of natural gas and coal are given in pounds per unit, the others in
    // kilograms per terajoule of heat.
    constexpr double gasPoundsPerTherm = 11.84526, coalPoundsPerTon = 5377.69338926;
    constexpr double oilKgPerTJ = 74100, propaneKgPerTJ = 63100, woodKgPerTJ = 112000;
    static constexpr ByFuel<FuelFacts> table{{{
        {Text::Electricity, kilowattHours, pricePerKilowattHour, BtuPerWh}, // the user types the emissions per kWh
        {Text::FuelOil, gallons, pricePerGallon, oilHeat, poundsEmitted(oilKgPerTJ, oilHeat)},
        {Text::NaturalGas, therms, pricePerTherm, gasHeat, gasPoundsPerTherm},
        {Text::Propane, gallons, propanePrice, propaneHeat, poundsEmitted(propaneKgPerTJ, propaneHeat)},
        {Text::Wood, shortTons, pricePerTon, woodHeat, poundsEmitted(woodKgPerTJ, woodHeat)},
        {Text::Coal, shortTons, pricePerTon, coalHeat, coalPoundsPerTon},
        {Text::Biomass, shortTons, pricePerTon, biomassHeat}, // biomass is regarded as free of emissions
        {Text::Water, gallons, waterPrice}, // isn't burnt, but has a price and an inflation rate like the fuels
    }}};
    return table[fuel];
}

QString nameOf(Fuel fuel)
{
    return modResource::GetResString(factsOf(fuel).name);
}

std::optional<Fuel> fuelNamed(const QString &name)
{
    for (const Fuel fuel : utilities) {
        if (nameOf(fuel) == name)
            return fuel;
    }
    return std::nullopt;
}
