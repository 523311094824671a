#pragma once

#include "ByChoice.h"

#include "core/base/Units.h"

// What a building buys from utilities and dealers. Water is in this list because it also has a price per unit and an
// inflation rate.
enum class Fuel { Electricity, FuelOil, NaturalGas, Propane, Wood, Coal, Biomass, Water };

inline constexpr std::array utilities{Fuel::Electricity, Fuel::FuelOil, Fuel::NaturalGas, Fuel::Propane,
                                      Fuel::Wood,        Fuel::Coal,    Fuel::Biomass,    Fuel::Water};
template <class Value> using ByFuel = ByChoice<Fuel, Value, utilities.size()>;

inline constexpr double poundsPerTon = 2000;

struct FuelFacts {
    Text name;
    // The units in which amounts and prices are shown. The "unit" of a fuel is a kWh, gallon, therm or ton.
    const Quantity &amount, &price;
    double heatContent = 0; // kBtu per unit
    double poundsOfCO2 = 0; // emissions from burning one unit
};

const FuelFacts &factsOf(Fuel);
QString nameOf(Fuel);
std::optional<Fuel> fuelNamed(const QString &name);
