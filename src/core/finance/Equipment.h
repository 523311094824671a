#pragma once

#include "Fuels.h"

#include <vector>

// Equipment for heating or cooling a building, in the order of the cost table's rows. The woodstove has no row in this
// table, so it costs nothing but its fuel and its room.
enum class Equipment {
    GeothermalHeatPump, Boiler, CoolingTower, Furnace, AirSourceHeatPump, GasFiredHeatPump, Chiller, AirCooledChiller,
    WaterCooledChiller, UnitaryAirConditioner, Corvessan, Woodstove
};

inline constexpr int numberOfCostSystems = int(Equipment::Woodstove);

struct EquipmentFacts {
    std::optional<Text> name;   // empty for a trade name, which isn't translated
    std::vector<Fuel> fuels;    // possible fuels; the first one is preset
    const Quantity &efficiency; // how manufacturers state the efficiency: EER, COP or percent
    // Preset costs per ft² of floor space: $ for the installation, $ a year for the maintenance.
    double installationCost = 0, maintenanceCost = 0;
};

const EquipmentFacts &factsOf(Equipment);
QString nameOf(Equipment);
std::optional<Equipment> equipmentNamed(const QString &name);
