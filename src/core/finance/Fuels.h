#pragma once

#include "ByChoice.h"

#include "core/base/Units.h"

// What a building buys from utilities and dealers. Water isn't a fuel, but it is metered and paid for like the others.
enum class Fuel { Electricity, FuelOil, NaturalGas, Propane, Wood, Coal, Biomass, Water };

inline constexpr std::array utilities{Fuel::Electricity, Fuel::FuelOil, Fuel::NaturalGas, Fuel::Propane,
                                      Fuel::Wood,        Fuel::Coal,    Fuel::Biomass,    Fuel::Water};
template <class Value> using ByFuel = ByChoice<Fuel, Value, utilities.size()>;

inline constexpr double poundsPerTon = 2000;

struct FuelFacts {
    Text name;
    const Quantity &amount, &price; // how they are shown: per kWh, gallon, therm or ton
    double heatContent = 0;         // kBtu per unit
    double poundsOfCO2 = 0;         // per unit burnt
};

const FuelFacts &factsOf(Fuel);
QString nameOf(Fuel);
std::optional<Fuel> fuelNamed(const QString &name);
