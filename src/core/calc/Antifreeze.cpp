#include "Antifreeze.h"

#include "core/base/TextLists.h"
#include "core/base/Units.h"

#include <algorithm>
#include <tuple>

struct Row {
    double percentByWeight, fluidDensity, specificHeat, fluidViscosity;
};

struct Fluid {
    // The specific gravity of the pure antifreeze, or 1 for salts, whose share is always a percentage by weight.
    double specificGravity;
    std::array<Row, 5> rows;
};

static constexpr Row pureWater{0, 62.4, 1, 3.738492E-05};

// The properties of the antifreezes, from methanol to calcium chloride, for each of listedFreezePoints.
static constexpr std::array<Fluid, 6> fluids{{
    {0.7913, {{pureWater, {2, 61.766, 1.022, 4.04E-05}, {6.3, 61.744, 1.027, 4.490368E-05},
               {10, 61.4, 1.022, 5.639067E-05}, {13.6, 61.19, 1.012, 6.892193E-05}}}},
    {0.7892, {{pureWater, {1.9, 62.1, 1.021, 4.177086844E-05}, {9, 61.3, 1.021, 8.9807367166E-05},
               {12.9, 60.9, 1.021, 1.1486988824E-04}, {16.5, 60.5, 1.011, 1.4619803957E-04}}}},
    {1.09678, {{pureWater, {2.5, 62.612, 1.001, 3.95E-05}, {8.8, 63.509, 0.98, 4.73E-05},
                {14.6, 63.958, 0.95, 5.63E-05}, {20, 64.577, 0.9197, 6.64E-05}}}},
    {0.96527, {{pureWater, {5.9, 62.761, 0.9916, 4.83E-05}, {12.9, 63.21, 0.9816, 6.5E-05},
                {18.3, 63.509, 0.9716, 8.31E-05}, {23.5, 63.958, 0.9608, 1.3157823E-04}}}},
    {1, {{pureWater, {2, 63, 0.96, 3.8E-05}, {6.4, 65.454, 0.9195, 4.04E-05},
          {10.1, 67.25, 0.8815, 4.34E-05}, {13.3, 68.895, 0.8669, 5.430212E-05}}}},
    {1, {{pureWater, pureWater, pureWater, {11.3, 68.895, 0.835, 5.012504E-05}, {14.3, 70.84, 0.795, 6.26563E-05}}}},
}};
static_assert(fluids.size() == fluidNamedByUser - 1, "each antifreeze has its properties");

double antifreezeSpecificGravity(int fluidType)
{
    return fluidType > waterFluid && fluidType < fluidNamedByUser ? fluids[size_t(fluidType - 1)].specificGravity : 1;
}

bool alwaysByWeight(int fluidType)
{
    return fluidType == sodiumChloride || fluidType == calciumChloride;
}

std::optional<AntifreezeSolution> antifreezeSolution(int fluidType, double listedFreezePoint, bool wantsPercentByWeight)
{
    if (fluidType == waterFluid) {
        return AntifreezeSolution{.freezePoint = 32,
                                  .percentAntifreeze = 100, // the share of the chosen fluid, which is water itself
                                  .fluidDensity = pureWater.fluidDensity,
                                  .specificHeat = pureWater.specificHeat,
                                  .fluidViscosity = pureWater.fluidViscosity};
    }
    const auto listed = std::find(listedFreezePoints.begin(), listedFreezePoints.end(), listedFreezePoint);
    const bool isAntifreeze = fluidType >= methanol && fluidType <= calciumChloride;
    if (!isAntifreeze || listed == listedFreezePoints.end())
        return {};
    const Fluid &fluid = fluids[size_t(fluidType - methanol)];
    const Row &row = fluid.rows[size_t(listed - listedFreezePoints.begin())];
    // An antifreeze without a mixture for this freezing point has a row of plain water there, which freezes at 32 °F.
    const bool isOnlyWater = row.percentByWeight == 0;
    double percent = row.percentByWeight;
    // The table has percentages by weight. This converts them to percentages by volume.
    if (!wantsPercentByWeight && !alwaysByWeight(fluidType))
        percent = 100 * percent / (percent + (100 - percent) * fluid.specificGravity);
    return AntifreezeSolution{.freezePoint = isOnlyWater ? 32 : listedFreezePoint,
                              .percentAntifreeze = percent,
                              .fluidDensity = row.fluidDensity,
                              .specificHeat = row.specificHeat,
                              .fluidViscosity = row.fluidViscosity};
}

std::optional<double> listedFreezePointOf(int fluidType, double percentAntifreeze, bool percentByWeight)
{
    for (const double listed : listedFreezePoints) {
        const auto solution = antifreezeSolution(fluidType, listed, percentByWeight);
        if (solution && quantity::percent.readsSame(percentAntifreeze, solution->percentAntifreeze))
            return solution->freezePoint;
    }
    return {};
}

QStringList fluidNames()
{
    return modResource::GetResStrings(textList::fluids);
}

// Returns whether the table has this freezing point for the fluid. For the warmer freezing points, the tables of some
// antifreezes have only plain water, which freezes at 32 °F.
static bool isInTable(int fluidType, double freezePoint)
{
    const auto solution = antifreezeSolution(fluidType, freezePoint, true);
    return solution && solution->freezePoint == freezePoint;
}

// Returns the freezing point for a new type of fluid: the former one if the fluid's table has it, or else the next
// colder one in the table. If all are warmer, returns the coldest. For a fluid named by the user, returns the former
// one.
static double listedFreezePointUpTo(int fluidType, double former)
{
    if (fluidType == fluidNamedByUser)
        return former;
    for (const double listed : listedFreezePoints) { // from warm to cold
        if (listed <= former && isInTable(fluidType, listed))
            return listed;
    }
    return listedFreezePoints.back();
}

void applyAntifreezeTable(FluidInputs &fluid)
{
    auto solution = antifreezeSolution(fluid.fluidType, fluid.freezePoint, fluid.percentByWeight);
    const bool tableHasOnlyWater = solution && solution->freezePoint > fluid.freezePoint;
    if (tableHasOnlyWater)
        solution = antifreezeSolution(fluid.fluidType, listedFreezePointUpTo(fluid.fluidType, fluid.freezePoint),
                                      fluid.percentByWeight);
    if (!solution)
        return;
    fluid.freezePoint = solution->freezePoint;
    fluid.percentAntifreeze = solution->percentAntifreeze;
    fluid.fluidDensity = solution->fluidDensity;
    fluid.specificHeat = solution->specificHeat;
    fluid.fluidViscosity = solution->fluidViscosity;
}

bool isByWeight(const FluidInputs &fluid)
{
    return fluid.percentByWeight || alwaysByWeight(fluid.fluidType);
}

FluidInputs withAutomaticEntry(FluidInputs fluid)
{
    fluid.automaticEntry = true;
    applyAntifreezeTable(fluid);
    return fluid;
}

bool sameSolution(const FluidInputs &one, const FluidInputs &other)
{
    const auto listed = [](const FluidInputs &fluid) {
        return std::tie(fluid.fluidType, fluid.fluidName, fluid.freezePoint, fluid.percentByWeight);
    };
    return listed(one) == listed(other);
}

// Replaces a fluid of the type `former` by a fluid of another type.
static void replaceFluid(FluidInputs &fluid, int former, int type)
{
    constexpr double ofWater = 32; // °F
    const bool bothAreMixtures = former != waterFluid && type != waterFluid;
    fluid.fluidType = type;
    fluid.fluidName.clear();
    fluid.freezePoint = bothAreMixtures ? listedFreezePointUpTo(type, fluid.freezePoint) : ofWater;
    // For 32 °F, the table has only the properties of water. So the properties that the user typed for a mixture stay.
    const bool typedPropertiesStay = bothAreMixtures && !fluid.automaticEntry && fluid.freezePoint == ofWater;
    if (!typedPropertiesStay)
        applyAntifreezeTable(fluid);
}

void applyFluidType(FluidInputs &fluid, int type)
{
    replaceFluid(fluid, fluid.fluidType, type);
}

static int fluidTypeNamedOrUserDefined(const QString &name)
{
    const QStringList listed = fluidNames();
    const auto found = std::ranges::find_if(listed, [typed = name.trimmed()](const QString &known) {
        return known.compare(typed, Qt::CaseInsensitive) == 0;
    });
    return found == listed.end() ? fluidNamedByUser : int(found - listed.begin());
}

void nameFluid(FluidInputs &fluid, const QString &name)
{
    fluid.fluidType = fluidTypeNamedOrUserDefined(name);
    fluid.fluidName = fluid.fluidType == fluidNamedByUser ? name : QString();
}

void switchToNamedFluid(FluidInputs &fluid, const QString &formerName)
{
    const int named = fluid.fluidType, former = fluidTypeNamedOrUserDefined(formerName);
    const bool typedForWater = former == waterFluid && !fluid.automaticEntry;
    if (named != fluidNamedByUser && named != former && !typedForWater)
        replaceFluid(fluid, former, named);
}
