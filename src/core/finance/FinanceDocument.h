#pragma once

#include "Equipment.h"
#include "FinanceResults.h"

#include "core/base/ProjectInfo.h"
#include "core/base/Typed.h"

// A system that cools and heats a building. Each pair has a value for cooling and one for heating.
struct SystemDetails {
    Sides<Equipment> equipmentName{Equipment::AirCooledChiller, Equipment::Boiler};
    Sides<Fuel> fuelType{};
    Sides<int> eqvFullLoadHours{};                  // per year
    Sides<double> installedCapacity{};              // kBtu/h
    Sides<double> unitEfficiency{};                 // a COP, or a fraction such as 0.8; 0 if a side has no equipment
    Sides<double> circulationPumpPower{};           // shaft power in kW
    Sides<double> circulationPumpMotorEfficiency{}; // percent
    Sides<double> annualAdditionalPower{};          // the power of other equipment in kW, used during full-load hours
    Sides<double> installationArea{};               // the area of the mechanical room in ft²
    Sides<double> waterUsage{};                     // gpm per ton
    Typed typedHours, typedCapacity;                // whether the user typed hours and capacity

    double circulationPumpInputPower(int side) const; // returns the electrical power in kW
    bool inUse() const { return unitEfficiency != Sides<double>{}; }
    void setEquipmentAndFitFuel(int side, Equipment);
    void replaceUnusableFuel(int side); // replaces a fuel that the equipment can't use by its default fuel
    bool operator==(const SystemDetails &) const = default;
};

struct UtilityCostInfo {
    Sides<double> cost{};      // the price per unit in $, in summer (cooling) and in winter (heating)
    double inflationRate = 4;  // percent a year
    Sides<double> nightCost{}; // the price at night; files contain it, but no calculation uses it
    bool operator==(const UtilityCostInfo &) const = default;
};

// The costs of equipment that uses a certain fuel, in $ per ft² of the building's floor space.
struct EquipmentCosts {
    double installationCost = 0, controlsCost = 0;
    double maintenanceCost = 0; // per year
    int replacementPeriod = 0;  // years; 0 means that the equipment is never replaced
    bool operator==(const EquipmentCosts &) const = default;
};

struct CO2Emissions {
    double rate = 1.5; // the emissions of electricity in lb per kWh
    double cost = 20;  // $ per ton
    int delay = 2;     // the number of years until emissions cost money
    bool operator==(const CO2Emissions &) const = default;
};

struct TaxIncentives {
    double percentageTaxCredit = 0;
    double fixedTaxCredit = 0; // $; if this isn't 0, it is used instead of the percentage
    int conventionalDepreciationSchedule = 39, geothermalDepreciationSchedule = 10; // years
    double firstYearPercentageTaxCredit = 0; // the bonus depreciation in the first year, in percent of the cost
    double percentageTaxRate = 10;
    double renewableHeatIncentive = 0.05; // $ per kBtu
    bool operator==(const TaxIncentives &) const = default;
};

// The inputs of an analysis. Each pair has a value for cooling and one for heating.
struct FinanceInputs {
    static constexpr int mostYears = 999, mostHours = 8928;

    FinanceInputs();

    int numberOfYears = 20;
    bool importedPeriod = false; // whether numberOfYears is the prediction time of the imported design

    SystemDetails geoSystem{{Equipment::GeothermalHeatPump, Equipment::GeothermalHeatPump}};
    SystemDetails hybridSystem{{Equipment::CoolingTower, Equipment::Boiler}};
    // The conventional systems. Their full-load hours aren't stored here, because they are those of the geothermal
    // system: see conventionalSystem().
    std::array<SystemDetails, numberOfAlternateSystems> alternateSystem;

    // The ground loop. Its cost is calculated from its length or from the excavated area.
    bool costByArea = false;
    double totalPipeLength = 20, totalExcavatedArea = 20;          // ft, ft²
    double subsurfaceCostPerLength = 0, subsurfaceCostPerArea = 0; // $/ft, $/ft²

    ByFuel<UtilityCostInfo> utility;
    double discountRate = 4, maintenanceInflationRate = 4; // percent a year
    ByChoice<Equipment, ByFuel<EquipmentCosts>, numberOfCostSystems> systemTypeCosts{};
    CO2Emissions co2Data;
    double floorSpace = 10000; // ft²
    // The cost of the mechanical room: $/ft² to build it, and $/ft² a year to rent it.
    double buildingCost = 160, leaseRate = 1.25;
    TaxIncentives taxData;
    bool macrsCheck = false;   // whether the depreciation follows the US rules of MACRS, not equal yearly parts
    bool salvageCheck = false; // whether the results include salvage values

    // Returns a conventional system, with the full-load hours of the geothermal one.
    SystemDetails conventionalSystem(int index) const;

    // Returns the default full-load hours of the hybrid component: those of the heat pumps. For a side on which the
    // component has no capacity, the hours are 0.
    Sides<int> defaultHybridHours() const;

    // Returns the capacity of heat pumps and hybrid component together, in kBtu/h.
    Sides<double> totalPeakCapacity() const;

    // Call this after a change of the heat pumps' hours, or of the capacity of heat pumps or hybrid component. Gives
    // the hybrid component its default hours, and the conventional systems the total capacity. Values that the user
    // typed stay.
    void updateHybridHoursAndConventionalCapacity();

    // Call this after reading or importing values. Hours and capacities that differ from those that
    // updateHybridHoursAndConventionalCapacity() would set are marked as typed.
    void markNonDefaultHoursAndCapacityAsTyped();
    EquipmentCosts costsOf(const SystemDetails &, int side) const;
    double subsurfaceCost() const; // returns the cost of the ground loop in $
    bool loopHasNoPrice() const;   // returns whether there is a ground loop, but its price is 0
    bool operator==(const FinanceInputs &) const = default;
};

// An analysis that compares the costs of a geothermal system with those of five conventional ones over many years.
struct FinanceDocument : ProjectInfo, FinanceInputs {
    QString importedDesign; // the full path of the imported design; empty if none was imported from a file
    QString importedKind;   // the kind of the imported design, such as "Borehole Design"
    // The kind of design for which the user typed the price per length. If it is empty, it becomes the kind of the next
    // imported design.
    QString kindOfPricedLoop;
    std::optional<int> importedYears; // the prediction time of the imported design, if it is known
    Sides<bool> importedPeakOnly{}; // whether the imported design's tower and boiler serve only the peak load

    // What the window shows.
    int currentSystem = 0;
    Fuel currentUtility = Fuel::Electricity;
    Equipment currentCostSystem = Equipment::GeothermalHeatPump;
    Fuel currentCostFuelType = Fuel::Electricity;

    FinanceResults results;

    // Returns the fuel for which Other Costs shows the costs of this equipment at first: the one that it uses in the
    // conventional system shown. If that system doesn't have this equipment, searches the hybrid component and the
    // conventional systems that are in use. If none of them has it, returns its default fuel.
    Fuel fuelInUse(Equipment) const;
    const Comparison &comparison() const { return results.alternates.at(currentSystem); }
};
