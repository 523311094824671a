#pragma once

#include "Fuels.h"

#include <vector>

// Equipment for heating or cooling a building, in the order of the rows of the cost table. The woodstove has no row in
// this table. So the only costs of a woodstove are those of its fuel and its room.
enum class Equipment {
    GeothermalHeatPump, Boiler, CoolingTower, Furnace, AirSourceHeatPump, GasFiredHeatPump, Chiller, AirCooledChiller,
    WaterCooledChiller, UnitaryAirConditioner, Corvessan, Woodstove
};

inline constexpr int numberOfCostSystems = int(Equipment::Woodstove);

struct EquipmentFacts {
    std::optional<Text> name;   // empty if the equipment has a trade name, which isn't translated
    std::vector<Fuel> fuels;    // the fuels that the equipment can use; the first one is the default
    const Quantity &efficiency; // the form in which manufacturers state the efficiency: EER, COP, percent or kW/ton
    // Default costs per ft² of floor space: $ for the installation, and $ a year for the maintenance.
    double installationCost = 0, maintenanceCost = 0;
};

const EquipmentFacts &factsOf(Equipment);
QString nameOf(Equipment);
std::optional<Equipment> equipmentNamed(const QString &name);
