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
    constexpr double oil = 139, propane = 91.6, wood = 3.5 * poundsPerTon;
    constexpr double gas = 103.1; // kBtu in 100 ft³ of natural gas, which gas bills call a therm
    constexpr double poundsFromGas = 11.84526, poundsFromCoal = 5377.69338926; // CO2 from a therm and from a ton
    static constexpr ByFuel<FuelFacts> table{{{
        {Text::Electricity, kilowattHours, pricePerKilowattHour, BtuPerWh}, // the user types the emissions per kWh
        {Text::FuelOil, gallons, pricePerGallon, oil, poundsEmitted(74100, oil)},
        {Text::NaturalGas, therms, pricePerTherm, gas, poundsFromGas},
        {Text::Propane, gallons, propanePrice, propane, poundsEmitted(63100, propane)},
        {Text::Wood, shortTons, pricePerTon, wood, poundsEmitted(112000, wood)},
        {Text::Coal, shortTons, pricePerTon, 12 * poundsPerTon, poundsFromCoal},
        {Text::Biomass, shortTons, pricePerTon, 6.5 * poundsPerTon}, // biomass is regarded as free of emissions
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
