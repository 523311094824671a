#pragma once

#include <QStringList>
#include <array>
#include <optional>

// The fluids of a ground loop. Their properties come from a table, by type of fluid and freezing point.

enum FluidType : int {
    waterFluid, methanol, ethanol, ethyleneGlycol, propyleneGlycol, sodiumChloride, calciumChloride, fluidNamedByUser
};
static_assert(fluidNamedByUser == 7, "saved files hold this number, so a new fluid comes behind it");

inline constexpr std::array<double, 5> listedFreezePoints{32, 30, 25, 20, 15}; // °F

struct AntifreezeSolution {
    double freezePoint;       // °F; 32 if the solution is plain water
    double percentAntifreeze; // 100 for a fluid of the type water
    double fluidDensity;      // lb/ft³
    double specificHeat;      // Btu/(lb·°F)
    double fluidViscosity;    // lbf·s/ft²
    bool operator==(const AntifreezeSolution &) const = default;
};

// Returns the properties of the solution with this freezing point in °F, which must be one of listedFreezePoints.
// Returns nothing for any other freezing point, or for a fluid named by the user. For water, the freezing point is
// ignored. The result has its percentage by weight if `wantsPercentByWeight` is true, and otherwise by volume. That of
// salts is always by weight.
std::optional<AntifreezeSolution> antifreezeSolution(int fluidType, double listedFreezePoint,
                                                     bool wantsPercentByWeight);

// Returns the freezing point in °F of the solution with this percentage of antifreeze. Returns nothing if the table has
// no such solution.
std::optional<double> listedFreezePointOf(int fluidType, double percentAntifreeze, bool percentByWeight);

// Returns whether the share of this antifreeze is always a percentage by weight, as for salts.
bool alwaysByWeight(int fluidType);

// Returns the specific gravity of the pure antifreeze, or 1 for water, salts and fluids named by the user.
double antifreezeSpecificGravity(int fluidType);

// Returns the names of all fluids except those named by the user, in the order of FluidType.
QStringList fluidNames();

struct FluidInputs {
    int fluidType = waterFluid;
    QString fluidName;               // empty unless the user has named the fluid
    double percentAntifreeze = 100;
    bool percentByWeight = true;
    double freezePoint = 32;         // °F
    double specificHeat = 1;         // Btu/(lb·°F)
    double fluidDensity = 62.4;      // lb/ft³
    double fluidDesignTemperature = 32; // °F
    bool automaticEntry = false;     // whether the properties come from the antifreeze table
    double fluidViscosity = 3.73849E-05; // lbf·s/ft²; only used in piping
    bool operator==(const FluidInputs &) const = default;
};

// Returns whether the fluid's percentage of antifreeze is by weight. Otherwise it is by volume. percentByWeight alone
// doesn't tell this, because it can be false for salts, too.
bool isByWeight(const FluidInputs &);

// Sets the properties from the antifreeze table, by the fluid's type and freezing point. If the table has only plain
// water for this freezing point, the next lower one is used. Changes nothing if the table lacks the fluid or the
// freezing point.
void applyAntifreezeTable(FluidInputs &);

// Returns the fluid with automatic entry switched on and the properties from the antifreeze table.
FluidInputs withAutomaticEntry(FluidInputs);

// Returns whether both fluids have the same type, name, freezing point and kind of percentage. The other properties
// aren't compared.
bool sameSolution(const FluidInputs &, const FluidInputs &);
// Changes the type of the fluid and sets the properties of the new type. If one antifreeze replaces another, the
// freezing point stays, or becomes the next colder one that the table has for the new antifreeze. The properties that
// the user typed for a mixture stay if its freezing point is 32 °F.
void applyFluidType(FluidInputs &, int type);
// Call this while the user types the name of the fluid. If the text is the name of a listed fluid, in upper or lower
// case, the type becomes that of this fluid. Otherwise the fluid is one named by the user. The properties don't change
// yet.
void nameFluid(FluidInputs &, const QString &name);
// Call this when the user has finished typing the name. If it is the name of another listed fluid than `formerName`,
// sets the properties of this fluid, as applyFluidType does. But properties that the user typed by hand for water are
// kept.
void switchToNamedFluid(FluidInputs &, const QString &formerName);
