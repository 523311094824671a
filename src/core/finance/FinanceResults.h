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
    Sides<double> annualFuelAmount{};  // gallons, therms or tons, depending on the fuel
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

// The costs that recur every year. Each value is either a cost per year in $, or a present value: that of a single
// year, or that of all years together in LifeCycleCosts.
struct AnnualCosts {
    double Energy = 0, CO2Emissions = 0, Water = 0, Maintenance = 0, MechanicalRoomLease = 0;
    double Total = 0;
};

// Present values over the analysis period. Credits are stored as positive values, but subtracted from the total.
struct LifeCycleCosts : AnnualCosts {
    double Installation = 0; // the cost of installing the equipment and of building its room
    double SubsurfaceEquipmentCost = 0, controlsInstallationCost = 0, replacementCost = 0;
    double totalTaxCredit = 0, depreciation = 0, Salvage = 0;

    double totalInstall() const { return controlsInstallationCost + Installation + SubsurfaceEquipmentCost; }
};

// The costs of one system. The tables that compare systems have a column for each of them.
struct CostSummary {
    AnnualCosts annual;
    LifeCycleCosts lifecycle;
    // The present values of the yearly costs. years[0] has only a Total, the installation cost. years[1] is the first
    // year of operation, which PresentValues counts as year 0.
    std::vector<AnnualCosts> years;
};

// A conventional system, and what the geothermal system saves in comparison with it.
struct Comparison : CostSummary {
    // Special values of `irr`. noComparison means that the conventional system has no yearly costs to compare. noRate
    // means that there is no rate of return.
    static constexpr double noComparison = -888.88, noRate = -999.99;

    SystemResults system;
    double annualSavings = 0, lifecycleSavings = 0;       // $
    double annualCO2Reduction = 0, totalCO2Reduction = 0; // tons
    double simplePayback = 0; // the payback time in years; also 0 if the higher price is never paid back
    double irr = 0;           // the part of the internal rate of return that exceeds the discount rate, in percent
};

// All results of an analysis.
struct FinanceResults {
    SystemResults geoSystem, hybridSystem;
    CostSummary geo; // the costs of heat pumps, hybrid component and ground loop together
    std::array<Comparison, numberOfAlternateSystems> alternates;
    double geoFirstYearBonusDep = 0; // the tax in $ that the bonus depreciation saves
    // The renewable heat incentive: $ per year, and the present value of all years. No total includes it.
    double annualRHI = 0, npvRHI = 0;
};
