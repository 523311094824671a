#include "Equipment.h"

#include "FinanceQuantities.h"

static constexpr int equipmentCount = numberOfCostSystems + 1;

const EquipmentFacts &factsOf(Equipment equipment)
{
    using enum Fuel;
    using namespace quantity;
    static const std::vector driven{Electricity, NaturalGas, Propane};
    static const std::vector fired{Electricity, FuelOil, NaturalGas, Propane, Wood, Coal, Biomass};
    // In each row: name, fuels, the form in which the efficiency is stated, and the default costs of installation and
    // of yearly maintenance in $ per ft² of floor space.
    static const ByChoice<Equipment, EquipmentFacts, equipmentCount> table{{{
        {Text::GeothermalHeatPump, driven, statedAsCOP, 5.5, 0.1},
        {Text::Boiler, fired, statedAsPercent, 2, 0.25},
        {Text::CoolingTower, {Electricity}, statedAsPercent, 1.5, 0.2},
        {Text::Furnace, fired, statedAsPercent, 2, 0.25},
        {Text::AirSourceHeatPump, driven, statedAsCOP, 3.5, 0.19},
        {Text::GasFiredHeatPump, {NaturalGas, Propane}, statedAsCOP, 3.5, 0.19},
        {Text::Chiller, driven, statedAsEER, 3, 0.5},
        {Text::AirCooledChiller, driven, statedAsEER, 3, 0.5},
        {Text::WaterCooledChiller, driven, statedAsKilowattsPerTon, 3, 0.5},
        {Text::UnitaryAirConditioner, driven, statedAsEER, 2.25, 0.5},
        {std::nullopt, driven, statedAsEER, 2.25, 0.5}, // Corvessan, a trade name that isn't translated
        {Text::Woodstove, {Wood, Biomass}, statedAsPercent},
    }}};
    return table[equipment];
}

QString nameOf(Equipment equipment)
{
    const std::optional<Text> name = factsOf(equipment).name;
    return name ? modResource::GetResString(*name) : "Corvessan";
}

std::optional<Equipment> equipmentNamed(const QString &name)
{
    for (int row = 0; row < equipmentCount; ++row) {
        if (nameOf(Equipment(row)) == name)
            return Equipment(row);
    }
    return std::nullopt;
}
