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
    constexpr double gasCO2 = 11.84526, coalCO2 = 5377.69338926; // pounds from a therm and from a ton
    static constexpr ByFuel<FuelFacts> table{{{
        {Text::Electricity, kilowattHours, pricePerKilowattHour, BtuPerWh}, // the user types the emissions per kWh
        {Text::FuelOil, gallons, pricePerGallon, oilHeat, poundsEmitted(74100, oilHeat)},
        {Text::NaturalGas, therms, pricePerTherm, gasHeat, gasCO2},
        {Text::Propane, gallons, propanePrice, propaneHeat, poundsEmitted(63100, propaneHeat)},
        {Text::Wood, shortTons, pricePerTon, woodHeat, poundsEmitted(112000, woodHeat)},
        {Text::Coal, shortTons, pricePerTon, coalHeat, coalCO2},
        {Text::Biomass, shortTons, pricePerTon, biomassHeat}, // biomass is regarded as free of emissions
        {Text::Water, gallons, waterPrice},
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
