#pragma once

#include "Fuels.h"

#include <vector>

// What heats or cools a building, in the order of the cost table's rows. A woodstove has no row and so costs nothing.
enum class Equipment {
    GeothermalHeatPump, Boiler, CoolingTower, Furnace, AirSourceHeatPump, GasFiredHeatPump, Chiller, AirCooledChiller,
    WaterCooledChiller, UnitaryAirConditioner, Corvessan, Woodstove
};

inline constexpr int numberOfCostSystems = int(Equipment::Woodstove);

struct EquipmentFacts {
    std::optional<Text> name;   // none for a trade name
    std::vector<Fuel> fuels;    // that it can run on; a new choice starts with the first
    const Quantity &efficiency; // as its makers state it
    double installationCost = 0, maintenanceCost = 0; // start values, $ and $ a year for each ft² of floor space
};

const EquipmentFacts &factsOf(Equipment);
QString nameOf(Equipment);
std::optional<Equipment> equipmentNamed(const QString &name);
