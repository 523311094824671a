#include "Rounding.h"

#include "CostLines.h"

#include <algorithm>
#include <cmath>

void roundToAddUp(const std::vector<double *> &parts, double total, int decimals)
{
    constexpr double mostSteps = 1e14; // a double has no digits left for the decimals of larger numbers
    const double scale = std::pow(10, decimals);
    if (!std::ranges::all_of(parts, [&](const double *part) { return std::abs(*part) * scale < mostSteps; }))
        return;
    std::vector<double> steps, remainders;
    double lacking = std::round(total * scale);
    for (const double *part : parts) {
        steps.push_back(std::round(*part * scale));
        remainders.push_back(*part * scale - steps.back());
        lacking -= steps.back();
    }
    const double step = lacking > 0 ? 1 : -1;
    for (size_t moved = 0; moved < std::min<double>(std::abs(lacking), parts.size()); ++moved) {
        const auto nearest = std::ranges::max_element(remainders, {}, [step](double rest) { return rest * step; });
        steps[nearest - remainders.begin()] += step;
        *nearest -= step;
    }
    for (size_t part = 0; part < parts.size(); ++part)
        *parts[part] = steps[part] / scale + 0.0; // never -0
}

namespace {

constexpr int cents = 2;
using Systems = std::initializer_list<SystemResults *>;
using SideCosts = Sides<double> SystemResults::*;

void roundLinesToAddUp(LifeCycleCosts &costs)
{
    std::vector<double *> lines, credits;
    for (const auto *group : {&variableCostLines(), &fixedCostLines()}) {
        for (const CostLine &line : *group) {
            lines.push_back(&(costs.*line.member));
            if (line.credit)
                credits.push_back(lines.back());
        }
    }
    const auto turnCredits = [&] { std::ranges::for_each(credits, [](double *credit) { *credit = 0 - *credit; }); };
    turnCredits();
    roundToAddUp({&costs.Total}, costs.Total, cents);
    roundToAddUp(lines, costs.Total, cents);
    turnCredits();
}

void roundSidesToAddUp(double line, Systems systems, std::initializer_list<SideCosts> kinds)
{
    std::vector<double *> parts;
    for (SystemResults *system : systems) {
        for (const SideCosts kind : kinds)
            parts.insert(parts.end(), {&(system->*kind)[cooling], &(system->*kind)[heating]});
    }
    roundToAddUp(parts, line, cents);
}

void roundAnnualCostsToAddUp(AnnualCosts &costs, Systems systems)
{
    using Side = SystemResults;
    LifeCycleCosts lines{costs};
    roundLinesToAddUp(lines);
    costs = lines;
    roundSidesToAddUp(costs.Energy, systems, {&Side::annualPowerCost, &Side::annualOtherEnergyCost});
    roundSidesToAddUp(costs.CO2Emissions, systems, {&Side::annualCO2Cost});
    roundSidesToAddUp(costs.Water, systems, {&Side::annualWaterCost});
    roundSidesToAddUp(costs.Maintenance, systems, {&Side::annualMaintenanceCost});
    roundSidesToAddUp(costs.MechanicalRoomLease, systems, {&Side::annualMechanicalRoomLeaseCost});
}

void roundLifeCycleCostsToAddUp(LifeCycleCosts &costs, Systems systems)
{
    using Side = SystemResults;
    roundLinesToAddUp(costs);
    roundSidesToAddUp(costs.Energy, systems, {&Side::lifecyclePowerCost, &Side::lifecycleOtherEnergyCost});
    roundSidesToAddUp(costs.CO2Emissions, systems, {&Side::lifecycleCO2Cost});
    roundSidesToAddUp(costs.Water, systems, {&Side::lifecycleWaterCost});
    roundSidesToAddUp(costs.Maintenance, systems, {&Side::lifeCycleMaintenanceCost});
    roundSidesToAddUp(costs.MechanicalRoomLease, systems, {&Side::lifeCycleMechanicalRoomLeaseCost});
}

}

FinanceResults roundedToCents(FinanceResults results)
{
    roundAnnualCostsToAddUp(results.geo.annual, {&results.geoSystem, &results.hybridSystem});
    roundLifeCycleCostsToAddUp(results.geo.lifecycle, {&results.geoSystem, &results.hybridSystem});
    for (Comparison &compared : results.alternates) {
        roundAnnualCostsToAddUp(compared.annual, {&compared.system});
        roundLifeCycleCostsToAddUp(compared.lifecycle, {&compared.system});
        compared.annualSavings = compared.annual.Total - results.geo.annual.Total;
        compared.lifecycleSavings = compared.lifecycle.Total - results.geo.lifecycle.Total;
    }
    return results;
}
