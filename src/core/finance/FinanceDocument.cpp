#include "FinanceDocument.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

double SystemDetails::circulationPumpInputPower(int side) const
{
    return quotientOrZero(circulationPumpPower[side], circulationPumpMotorEfficiency[side] / 100);
}

void SystemDetails::setEquipmentAndFitFuel(int side, Equipment equipment)
{
    equipmentName[side] = equipment;
    replaceUnusableFuel(side);
}

void SystemDetails::replaceUnusableFuel(int side)
{
    const std::vector<Fuel> &fuels = factsOf(equipmentName[side]).fuels;
    if (std::ranges::find(fuels, fuelType[side]) == fuels.end())
        fuelType[side] = fuels.front();
}

// Sets the usual prices, with which a new analysis begins. A fuel has one price for summer and one for winter, in $ per
// kWh of electricity, per gallon of oil, propane or water, per 100 ft³ of gas, and per ton of all others. Equipment has
// prices per ft² of floor space.
FinanceInputs::FinanceInputs()
{
    utility[Fuel::Electricity] = {.cost = {0.09, 0.09}, .inflationRate = 3};
    utility[Fuel::FuelOil] = {.cost = {4, 4}, .inflationRate = 8};
    utility[Fuel::NaturalGas] = {.cost = {1.5, 1.5}, .inflationRate = 8};
    utility[Fuel::Propane] = {.cost = {3.5, 3.5}, .inflationRate = 7};
    utility[Fuel::Wood] = utility[Fuel::Biomass] = {.cost = {300, 300}};
    utility[Fuel::Coal] = {.cost = {40, 40}};
    utility[Fuel::Water] = {.cost = {0.0015, 0.0015}};
    for (int row = 0; row < numberOfCostSystems; ++row) {
        const EquipmentFacts &facts = factsOf(Equipment(row));
        for (const Fuel fuel : facts.fuels) {
            systemTypeCosts[Equipment(row)][fuel] = {.installationCost = facts.installationCost,
                                                     .maintenanceCost = facts.maintenanceCost};
        }
    }
}

SystemDetails FinanceInputs::conventionalSystem(int index) const
{
    SystemDetails system = alternateSystem.at(index);
    system.eqvFullLoadHours = geoSystem.eqvFullLoadHours;
    return system;
}

Sides<int> FinanceInputs::defaultHybridHours() const
{
    Sides<int> hours = geoSystem.eqvFullLoadHours;
    for (const int side : {cooling, heating}) {
        if (hybridSystem.installedCapacity[side] == 0)
            hours[side] = 0;
    }
    return hours;
}

Sides<double> FinanceInputs::totalPeakCapacity() const
{
    const Sides<double> &heatPumps = geoSystem.installedCapacity, &hybrid = hybridSystem.installedCapacity;
    return {heatPumps[cooling] + hybrid[cooling], heatPumps[heating] + hybrid[heating]};
}

void FinanceInputs::updateHybridHoursAndConventionalCapacity()
{
    hybridSystem.typedHours.follow(hybridSystem.eqvFullLoadHours, defaultHybridHours());
    for (SystemDetails &system : alternateSystem)
        system.typedCapacity.follow(system.installedCapacity, totalPeakCapacity());
}

void FinanceInputs::markNonDefaultHoursAndCapacityAsTyped()
{
    for (const int side : {cooling, heating}) {
        const int hours = hybridSystem.eqvFullLoadHours[side];
        const bool areDefault = hours == defaultHybridHours()[side];
        // For a component without capacity, older files have the heat pumps' hours instead of 0. These hours change the
        // results only if the component has additional power. So only then are they kept as typed.
        const bool areFormerDefault
            = hours == geoSystem.eqvFullLoadHours[side] && hybridSystem.annualAdditionalPower[side] == 0;
        hybridSystem.typedHours[side] = !areDefault && !areFormerDefault;
    }
    for (SystemDetails &system : alternateSystem)
        system.typedCapacity.markDifferent(system.installedCapacity, totalPeakCapacity(), quantity::capacity);
}

EquipmentCosts FinanceInputs::costsOf(const SystemDetails &system, int side) const
{
    const Equipment equipment = system.equipmentName[side];
    return equipment == Equipment::Woodstove ? EquipmentCosts{} : systemTypeCosts[equipment][system.fuelType[side]];
}

bool FinanceInputs::loopHasNoPrice() const
{
    return costByArea ? totalExcavatedArea > 0 && subsurfaceCostPerArea == 0
                      : totalPipeLength > 0 && subsurfaceCostPerLength == 0;
}

double FinanceInputs::subsurfaceCost() const
{
    return costByArea ? totalExcavatedArea * subsurfaceCostPerArea : totalPipeLength * subsurfaceCostPerLength;
}

Fuel FinanceDocument::fuelInUse(Equipment equipment) const
{
    std::vector<SystemDetails> systems{alternateSystem.at(currentSystem)};
    if (hybridSystem.installedCapacity[heating] > 0)
        systems.push_back(hybridSystem);
    std::ranges::copy_if(alternateSystem, std::back_inserter(systems), &SystemDetails::inUse);
    systems.push_back(hybridSystem); // names a boiler even if the design has none
    for (const SystemDetails &system : systems) {
        for (const int side : {cooling, heating}) {
            if (system.equipmentName[side] == equipment)
                return system.fuelType[side];
        }
    }
    return factsOf(equipment).fuels.front();
}
