#pragma once

#include "Equipment.h"
#include "FinanceResults.h"

#include "core/base/ProjectInfo.h"
#include "core/base/Typed.h"

// The equipment that cools and that heats.
struct SystemDetails {
    Sides<Equipment> equipmentName{Equipment::AirCooledChiller, Equipment::Boiler};
    Sides<Fuel> fuelType{};
    Sides<int> eqvFullLoadHours{};                  // a year
    Sides<double> installedCapacity{};              // kBtu/h
    Sides<double> unitEfficiency{};                 // a COP or a fraction; 0: the side has no such equipment
    Sides<double> circulationPumpPower{};           // kW at the shaft
    Sides<double> circulationPumpMotorEfficiency{}; // percent
    Sides<double> annualAdditionalPower{};          // kW during the full-load hours
    Sides<double> installationArea{};               // ft² of mechanical room
    Sides<double> waterUsage{};                     // gpm per ton
    Typed typedHours, typedCapacity;                // see FinanceInputs::followHeatPumps

    double circulationPumpInputPower(int side) const; // kW
    bool inUse() const { return unitEfficiency != Sides<double>{}; }
    void setEquipment(int side, Equipment); // keeps the fuel if the equipment can run on it
    bool operator==(const SystemDetails &) const = default;
};

struct UtilityCostInfo {
    Sides<double> cost{};      // $ a unit, in summer and in winter
    double inflationRate = 4;  // percent a year
    Sides<double> nightCost{}; // without a use; files carry it along
    bool operator==(const UtilityCostInfo &) const = default;
};

// What equipment costs with one fuel, in $ for each ft² of the building's floor space.
struct EquipmentCosts {
    double installationCost = 0, controlsCost = 0;
    double maintenanceCost = 0; // a year
    int replacementPeriod = 0;  // years; 0: never
    bool operator==(const EquipmentCosts &) const = default;
};

struct CO2Emissions {
    double rate = 1.5; // lb for each kWh of electricity
    double cost = 20;  // $ a ton
    int delay = 2;     // years until it is charged
    bool operator==(const CO2Emissions &) const = default;
};

struct TaxIncentives {
    double percentageTaxCredit = 0;
    double fixedTaxCredit = 0; // $; holds over the percentage
    int conventionalDepreciationSchedule = 39, geothermalDepreciationSchedule = 10; // years
    double firstYearPercentageTaxCredit = 0; // bonus depreciation
    double percentageTaxRate = 10;
    double renewableHeatIncentive = 0.05; // $ a kBtu
    bool operator==(const TaxIncentives &) const = default;
};

// What the engineer enters for an analysis. Pairs are cooling and heating.
struct FinanceInputs {
    static constexpr int mostYears = 999, mostHours = 8928;

    FinanceInputs();

    int numberOfYears = 20;
    bool importedPeriod = false; // the period is a design's prediction time

    SystemDetails geoSystem{{Equipment::GeothermalHeatPump, Equipment::GeothermalHeatPump}};
    SystemDetails hybridSystem{{Equipment::CoolingTower, Equipment::Boiler}};
    std::array<SystemDetails, numberOfAlternateSystems> alternateSystem; // without hours: see conventionalSystem

    // the ground loop
    bool costByArea = false;                                       // else by length
    double totalPipeLength = 20, totalExcavatedArea = 20;          // ft, ft²
    double subsurfaceCostPerLength = 0, subsurfaceCostPerArea = 0; // $/ft, $/ft²

    ByFuel<UtilityCostInfo> utility;
    double discountRate = 4, maintenanceInflationRate = 4; // percent a year
    ByChoice<Equipment, ByFuel<EquipmentCosts>, numberOfCostSystems> systemTypeCosts{};
    CO2Emissions co2Data;
    double floorSpace = 10000;                   // ft²
    double buildingCost = 160, leaseRate = 1.25; // of a mechanical room: $/ft², $/ft² a year
    TaxIncentives taxData;
    bool macrsCheck = false;   // the geothermal system is written off by MACRS, else in a straight line
    bool salvageCheck = false; // salvage counts

    SystemDetails conventionalSystem(int index) const; // running the hours of the geothermal one
    Sides<int> hybridHours() const;                    // those of the heat pumps where it has a capacity
    Sides<double> sharedPeak() const;                  // of heat pumps and hybrid component, kBtu/h
    void followHeatPumps(); // the hybrid component's hours and the conventional capacities that nobody typed
    void findTypedValues(); // after reading or importing them
    EquipmentCosts costsOf(const SystemDetails &, int side) const;
    double subsurfaceCost() const; // $
    bool loopHasNoPrice() const;   // though there is a loop
    bool operator==(const FinanceInputs &) const = default;
};

// A geothermal system against five conventional ones, over its life.
struct FinanceDocument : ProjectInfo, FinanceInputs {
    QString importedDesign; // the full path of its file; empty while it has none
    QString importedKind;   // as the second line of its file says it
    QString pricedKind;     // of the designs that the price by length was typed for; empty: that of the next import
    Sides<bool> importedPeakOnly{}; // its tower, its boiler served the peak alone

    // what the window shows
    int currentSystem = 0;
    Fuel currentUtility = Fuel::Electricity;
    Equipment currentCostSystem = Equipment::GeothermalHeatPump;
    Fuel currentCostFuelType = Fuel::Electricity;

    FinanceResults results;

    Fuel fuelInUse(Equipment) const; // by the conventional system shown, else by the hybrid one, else its first
    const Comparison &comparison() const { return results.alternates.at(currentSystem); }
};
