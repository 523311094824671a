#include "Rounding.h"

#include "CostLines.h"

#include <algorithm>
#include <cmath>

void roundToAddUp(const std::vector<double *> &parts, double total, int decimals)
{
    // A step is the smallest amount that isn't rounded away, such as a cent. If a part has more steps than this, no
    // part is rounded, because a double has hardly any digits left for fractions of a step.
    constexpr double mostSteps = 1e14;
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
    // Rounding never causes more lacking steps than there are parts. More can only be lacking if `total` isn't the sum
    // of the parts. Then they can't add up anyway, and this limit only ends the loop early.
    const double moves = std::min<double>(std::abs(lacking), parts.size());
    for (int moved = 0; moved < moves; ++moved) {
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

void roundToCents(double &cost)
{
    roundToAddUp({&cost}, cost, cents);
}

std::vector<double *> recurringCosts(AnnualCosts &costs)
{
    return {&costs.Energy, &costs.CO2Emissions, &costs.Water, &costs.Maintenance, &costs.MechanicalRoomLease};
}

// Rounds one kind of cost of all systems, for cooling and for heating. `total` is the rounded cost to which they add
// up. Energy consists of two kinds: power and fuel.
void roundSidesToAddUp(double total, Systems systems, std::initializer_list<SideCosts> kinds)
{
    std::vector<double *> parts;
    for (SystemResults *system : systems) {
        for (const SideCosts kind : kinds)
            parts.insert(parts.end(), {&(system->*kind)[cooling], &(system->*kind)[heating]});
    }
    roundToAddUp(parts, total, cents);
}

void roundAnnualCostsToAddUp(AnnualCosts &costs, Systems systems)
{
    using Costs = SystemResults;
    roundToCents(costs.Total);
    roundToAddUp(recurringCosts(costs), costs.Total, cents);
    roundSidesToAddUp(costs.Energy, systems, {&Costs::annualPowerCost, &Costs::annualOtherEnergyCost});
    roundSidesToAddUp(costs.CO2Emissions, systems, {&Costs::annualCO2Cost});
    roundSidesToAddUp(costs.Water, systems, {&Costs::annualWaterCost});
    roundSidesToAddUp(costs.Maintenance, systems, {&Costs::annualMaintenanceCost});
    roundSidesToAddUp(costs.MechanicalRoomLease, systems, {&Costs::annualMechanicalRoomLeaseCost});
}

// Rounds the total to cents, and the lines of the cost table so that they add up to it. A line such as Energy is the
// sum of what all `systems` cost for cooling and for heating. So these costs are rounded, too, and add up to their
// line.
void roundLifeCycleCostsToAddUp(LifeCycleCosts &costs, Systems systems)
{
    std::vector<double *> lines = recurringCosts(costs), credits;
    for (const CostLine &line : fixedCostLines()) {
        lines.push_back(&(costs.*line.member));
        if (line.credit)
            credits.push_back(lines.back());
    }
    // The total is the sum of all lines only if credits are negative. 0 - x is used, because -x would turn 0 into -0.
    const auto changeSignOfCredits = [&] {
        for (double *credit : credits)
            *credit = 0 - *credit;
    };
    roundToCents(costs.Total);
    changeSignOfCredits();
    roundToAddUp(lines, costs.Total, cents);
    changeSignOfCredits();

    using Costs = SystemResults;
    roundSidesToAddUp(costs.Energy, systems, {&Costs::lifecyclePowerCost, &Costs::lifecycleOtherEnergyCost});
    roundSidesToAddUp(costs.CO2Emissions, systems, {&Costs::lifecycleCO2Cost});
    roundSidesToAddUp(costs.Water, systems, {&Costs::lifecycleWaterCost});
    roundSidesToAddUp(costs.Maintenance, systems, {&Costs::lifeCycleMaintenanceCost});
    roundSidesToAddUp(costs.MechanicalRoomLease, systems, {&Costs::lifeCycleMechanicalRoomLeaseCost});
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
