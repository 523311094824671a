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
    const std::vector<Fuel> &fuels = factsOf(equipment).fuels;
    if (std::ranges::find(fuels, fuelType[side]) == fuels.end())
        fuelType[side] = fuels.front();
}

FinanceInputs::FinanceInputs()
{
    utility[Fuel::Electricity] = {{0.09, 0.09}, 3};
    utility[Fuel::FuelOil] = {{4, 4}, 8};
    utility[Fuel::NaturalGas] = {{1.5, 1.5}, 8};
    utility[Fuel::Propane] = {{3.5, 3.5}, 7};
    utility[Fuel::Wood] = utility[Fuel::Biomass] = {{300, 300}};
    utility[Fuel::Coal] = {{40, 40}};
    utility[Fuel::Water] = {{0.0015, 0.0015}};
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

void FinanceInputs::followHeatPumps()
{
    hybridSystem.typedHours.follow(hybridSystem.eqvFullLoadHours, defaultHybridHours());
    for (SystemDetails &system : alternateSystem)
        system.typedCapacity.follow(system.installedCapacity, totalPeakCapacity());
}

void FinanceInputs::markTypedHoursAndCapacity()
{
    // If the hybrid component has no capacity, its default hours are 0. But older versions saved the heat pumps' hours
    // for it. These hours are regarded as typed only if the component has additional power, because only this power
    // depends on them.
    for (const int side : {cooling, heating}) {
        const int hours = hybridSystem.eqvFullLoadHours[side];
        const bool count = hours != geoSystem.eqvFullLoadHours[side] || hybridSystem.annualAdditionalPower[side] != 0;
        hybridSystem.typedHours[side] = hours != defaultHybridHours()[side] && count;
    }
    for (SystemDetails &system : alternateSystem)
        system.typedCapacity.markDifferent(system.installedCapacity, totalPeakCapacity());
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
    for (const SystemDetails &system : {alternateSystem.at(currentSystem), hybridSystem}) {
        for (const int side : {cooling, heating}) {
            if (system.equipmentName[side] == equipment)
                return system.fuelType[side];
        }
    }
    return factsOf(equipment).fuels.front();
}
