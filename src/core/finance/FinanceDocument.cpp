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

void FinanceInputs::updateUntypedHoursAndCapacity()
{
    hybridSystem.typedHours.follow(hybridSystem.eqvFullLoadHours, defaultHybridHours());
    for (SystemDetails &system : alternateSystem)
        system.typedCapacity.follow(system.installedCapacity, totalPeakCapacity());
}

void FinanceInputs::markTypedHoursAndCapacity()
{
    for (const int side : {cooling, heating}) {
        const int hours = hybridSystem.eqvFullLoadHours[side];
        const bool areDefault = hours == defaultHybridHours()[side];
        // Older versions saved the heat pumps' hours even for a component without capacity, whose default is 0 today.
        // Such hours matter only if the component has additional power, so only then are they regarded as typed.
        const bool areFormerDefault
            = hours == geoSystem.eqvFullLoadHours[side] && hybridSystem.annualAdditionalPower[side] == 0;
        hybridSystem.typedHours[side] = !areDefault && !areFormerDefault;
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
