#pragma once

#include "Equipment.h"
#include "FinanceResults.h"

#include "core/base/ProjectInfo.h"
#include "core/base/Typed.h"

// A system that cools and heats a building. Each pair holds a value for cooling and one for heating.
struct SystemDetails {
    Sides<Equipment> equipmentName{Equipment::AirCooledChiller, Equipment::Boiler};
    Sides<Fuel> fuelType{};
    Sides<int> eqvFullLoadHours{};                  // per year
    Sides<double> installedCapacity{};              // kBtu/h
    Sides<double> unitEfficiency{};                 // COP, or a fraction of 1; 0 if a side has no equipment
    Sides<double> circulationPumpPower{};           // kW at the shaft
    Sides<double> circulationPumpMotorEfficiency{}; // percent
    Sides<double> annualAdditionalPower{};          // kW during the full-load hours
    Sides<double> installationArea{};               // ft² of mechanical room
    Sides<double> waterUsage{};                     // gpm per ton
    Typed typedHours, typedCapacity;                // which values the user typed; see followHeatPumps()

    double circulationPumpInputPower(int side) const; // kW
    bool inUse() const { return unitEfficiency != Sides<double>{}; }
    void setEquipment(int side, Equipment); // keeps the fuel if the equipment can run on it
    bool operator==(const SystemDetails &) const = default;
};

struct UtilityCostInfo {
    Sides<double> cost{};      // $ per unit, in summer and in winter
    double inflationRate = 4;  // percent a year
    Sides<double> nightCost{}; // not used, only kept for the files
    bool operator==(const UtilityCostInfo &) const = default;
};

// What equipment costs with one kind of fuel, in $ per ft² of the building's floor space.
struct EquipmentCosts {
    double installationCost = 0, controlsCost = 0;
    double maintenanceCost = 0; // per year
    int replacementPeriod = 0;  // years; 0: never
    bool operator==(const EquipmentCosts &) const = default;
};

struct CO2Emissions {
    double rate = 1.5; // lb per kWh of electricity
    double cost = 20;  // $ per ton
    int delay = 2;     // years until emissions cost money
    bool operator==(const CO2Emissions &) const = default;
};

struct TaxIncentives {
    double percentageTaxCredit = 0;
    double fixedTaxCredit = 0; // $; replaces the percentage unless it is 0
    int conventionalDepreciationSchedule = 39, geothermalDepreciationSchedule = 10; // years
    double firstYearPercentageTaxCredit = 0; // bonus depreciation
    double percentageTaxRate = 10;
    double renewableHeatIncentive = 0.05; // $ per kBtu
    bool operator==(const TaxIncentives &) const = default;
};

// The inputs of an analysis. Each pair holds a value for cooling and one for heating.
struct FinanceInputs {
    static constexpr int mostYears = 999, mostHours = 8928;

    FinanceInputs();

    int numberOfYears = 20;
    bool importedPeriod = false; // the period is the prediction time of the imported design

    SystemDetails geoSystem{{Equipment::GeothermalHeatPump, Equipment::GeothermalHeatPump}};
    SystemDetails hybridSystem{{Equipment::CoolingTower, Equipment::Boiler}};
    // The conventional systems as entered, without full-load hours. conventionalSystem() returns them with hours.
    std::array<SystemDetails, numberOfAlternateSystems> alternateSystem;

    // the ground loop
    bool costByArea = false;                                       // if not, by length
    double totalPipeLength = 20, totalExcavatedArea = 20;          // ft, ft²
    double subsurfaceCostPerLength = 0, subsurfaceCostPerArea = 0; // $/ft, $/ft²

    ByFuel<UtilityCostInfo> utility;
    double discountRate = 4, maintenanceInflationRate = 4; // percent a year
    ByChoice<Equipment, ByFuel<EquipmentCosts>, numberOfCostSystems> systemTypeCosts{};
    CO2Emissions co2Data;
    double floorSpace = 10000; // ft²
    // The mechanical room: $/ft² to build, $/ft² a year to rent.
    double buildingCost = 160, leaseRate = 1.25;
    TaxIncentives taxData;
    bool macrsCheck = false;   // depreciation by MACRS, not in equal yearly parts
    bool salvageCheck = false; // the results include salvage values

    // Returns a conventional system with the full-load hours of the geothermal one.
    SystemDetails conventionalSystem(int index) const;

    // Returns the heat pumps' full-load hours, or 0 where the hybrid component has no capacity.
    Sides<int> hybridHours() const;

    // Returns the capacity of heat pumps and hybrid component together, in kBtu/h.
    Sides<double> totalPeakCapacity() const;

    // Call this when the heat pumps have changed. Updates the hybrid component's hours and the conventional systems'
    // capacities, except those that the user typed.
    void followHeatPumps();

    // Call this after reading or importing values. Marks those as typed that followHeatPumps() wouldn't have set.
    void findTypedValues();
    EquipmentCosts costsOf(const SystemDetails &, int side) const;
    double subsurfaceCost() const; // $
    bool loopHasNoPrice() const;   // whether there is a ground loop, but no price for it
    bool operator==(const FinanceInputs &) const = default;
};

// An analysis that compares a geothermal system with five conventional ones over its whole life.
struct FinanceDocument : ProjectInfo, FinanceInputs {
    QString importedDesign; // full path of the design's file; empty if there is none
    QString importedKind;   // the kind of this design, as the second line of its file says
    // The kind of design for which the user typed the price by length. If empty, it
    // becomes the kind of the next import.
    QString pricedKind;
    Sides<bool> importedPeakOnly{}; // tower, boiler: whether it served only the peak load

    // what the window shows
    int currentSystem = 0;
    Fuel currentUtility = Fuel::Electricity;
    Equipment currentCostSystem = Equipment::GeothermalHeatPump;
    Fuel currentCostFuelType = Fuel::Electricity;

    FinanceResults results;

    // Returns the fuel of this equipment in the current conventional system, or else in the hybrid component. If
    // neither has this equipment, returns the first fuel that it can run on.
    Fuel fuelInUse(Equipment) const;
    const Comparison &comparison() const { return results.alternates.at(currentSystem); }
};
