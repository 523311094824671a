#pragma once

#include "core/base/Units.h"

#include <vector>

inline constexpr int numberOfAlternateSystems = 5;

inline double total(const Sides<double> &sides)
{
    return sides[cooling] + sides[heating];
}

// What a system uses and emits in a year.
struct AnnualAmounts {
    Sides<double> annualPower{};       // kWh
    Sides<double> annualFuelAmount{};  // in the unit of the fuel: gallons, therms or tons
    Sides<double> annualWaterAmount{}; // gallons
    Sides<double> annualPowerCO2Amount{}, annualOtherEnergyCO2Amount{}, annualCO2Amount{}; // tons
};

// The costs of a system for cooling and for heating, in $. Names with "annual" mean costs per year, names with
// "lifecycle" mean present values over the analysis period.
struct SystemResults : AnnualAmounts {
    Sides<double> annualPowerCost{}, annualOtherEnergyCost{}, annualWaterCost{}, annualCO2Cost{},
        annualMaintenanceCost{}, annualMechanicalRoomLeaseCost{};
    Sides<double> lifecyclePowerCost{}, lifecycleOtherEnergyCost{}, lifecycleWaterCost{}, lifecycleCO2Cost{},
        lifeCycleMaintenanceCost{}, lifeCycleMechanicalRoomLeaseCost{};
    Sides<double> lifecycleInstallationCost{}, lifeCycleControlsCost{}, lifeCycleReplacementCost{},
        lifeCycleSalvageCost{};
};

struct AnnualCosts {
    double Energy = 0, CO2Emissions = 0, Water = 0, Maintenance = 0, MechanicalRoomLease = 0;
    double Total = 0;
};

// Present values over the analysis period. Credits are stored as positive values, but subtracted from the total.
struct LifeCycleCosts : AnnualCosts {
    double Installation = 0; // of the equipment and its room
    double SubsurfaceEquipmentCost = 0, controlsInstallationCost = 0, replacementCost = 0;
    double totalTaxCredit = 0, depreciation = 0, Salvage = 0;

    double totalInstall() const { return controlsInstallationCost + Installation + SubsurfaceEquipmentCost; }
};

// The costs of one system, which are a column in the tables that compare systems.
struct CostSummary {
    AnnualCosts annual;
    LifeCycleCosts lifecycle;
    // Present values from year 0 to the end of the analysis period. The Total of year 0 is the installation cost.
    std::vector<AnnualCosts> years;
};

// A conventional system, and what the geothermal system saves in comparison with it.
struct Comparison : CostSummary {
    // Special values of `irr`: the conventional system has no yearly costs to compare, or there is no rate of return.
    static constexpr double noComparison = -888.88, noRate = -999.99;

    SystemResults system;
    double annualSavings = 0, lifecycleSavings = 0;       // $
    double annualCO2Reduction = 0, totalCO2Reduction = 0; // tons
    double simplePayback = 0;                             // years; also 0 if the system never pays back
    double irr = 0;                                       // percent, above the discount rate
};

// All results of an analysis. Each calculation replaces them as a whole.
struct FinanceResults {
    SystemResults geoSystem, hybridSystem;
    CostSummary geo; // heat pumps, hybrid component and ground loop together
    std::array<Comparison, numberOfAlternateSystems> alternates;
    double geoFirstYearBonusDep = 0;  // tax saved by the bonus depreciation
    double annualRHI = 0, npvRHI = 0; // renewable heat incentive; not part of any total
};
