#pragma once

#include "core/base/Units.h"

#include <vector>

inline constexpr int numberOfAlternateSystems = 5;

inline double total(const Sides<double> &sides)
{
    return sides[cooling] + sides[heating];
}

// What a system uses and gives off in a year.
struct AnnualAmounts {
    Sides<double> annualPower{};       // kWh
    Sides<double> annualFuelAmount{};  // in the unit of the side's fuel
    Sides<double> annualWaterAmount{}; // gallons
    Sides<double> annualPowerCO2Amount{}, annualOtherEnergyCO2Amount{}, annualCO2Amount{}; // tons
};

// The costs of a system by season, in $: those of a year, and present values over the period.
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

// Present values over the period. Credits are positive and are taken off the total.
struct LifeCycleCosts : AnnualCosts {
    double Installation = 0; // of equipment and its room
    double SubsurfaceEquipmentCost = 0, controlsInstallationCost = 0, replacementCost = 0;
    double totalTaxCredit = 0, depreciation = 0, Salvage = 0;

    double totalInstall() const { return controlsInstallationCost + Installation + SubsurfaceEquipmentCost; }
};

// One column of a comparison.
struct CostSummary {
    AnnualCosts annual;
    LifeCycleCosts lifecycle;
    std::vector<AnnualCosts> years; // present values of years 0 to N; the Total of year 0 is the installed cost
};

// A conventional system, and what the geothermal one gains against it.
struct Comparison : CostSummary {
    static constexpr double noComparison = -888.88, noRate = -999.99; // in place of irr

    SystemResults system;
    double annualSavings = 0, lifecycleSavings = 0;       // $
    double annualCO2Reduction = 0, totalCO2Reduction = 0; // tons
    double simplePayback = 0;                             // years; 0 when it never pays back
    double irr = 0;                                       // percent, above the discount rate
};

// Everything that Calculate makes of an analysis. A run replaces it whole.
struct FinanceResults {
    SystemResults geoSystem, hybridSystem;
    CostSummary geo; // heat pumps, hybrid component and ground loop together
    std::array<Comparison, numberOfAlternateSystems> alternates;
    double geoFirstYearBonusDep = 0;  // the tax that the bonus depreciation saves
    double annualRHI = 0, npvRHI = 0; // renewable heat incentive; it enters no total
};
