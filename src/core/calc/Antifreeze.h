#pragma once

#include <QStringList>
#include <array>
#include <optional>

// Properties of the loop's fluid by its type and freezing point.

enum FluidType : int {
    waterFluid, methanol, ethanol, ethyleneGlycol, propyleneGlycol, sodiumChloride, calciumChloride, fluidNamedByUser
};
static_assert(fluidNamedByUser == 7, "saved files hold this number, so a new fluid comes behind it");

inline constexpr std::array<double, 5> listedFreezePoints{32, 30, 25, 20, 15}; // °F

struct AntifreezeSolution {
    double freezePoint;       // °F; 32 where the fluid has no values for the one asked for
    double percentAntifreeze;
    double fluidDensity;      // lb/ft³
    double specificHeat;      // Btu/(lb·°F)
    double fluidViscosity;    // lbf·s/ft²
    bool operator==(const AntifreezeSolution &) const = default;
};

// Nothing for a fluid named by the user and for a freezing point that isn't listed.
std::optional<AntifreezeSolution> antifreezeSolution(int fluidType, double freezePoint, bool percentByWeight);

// The freezing point to which a solution with that percentage belongs; nothing when it isn't one of the table.
std::optional<double> freezePointOf(int fluidType, double percentAntifreeze, bool percentByWeight);

bool alwaysByWeight(int fluidType); // the salts
double antifreezeSpecificGravity(int fluidType); // of the pure antifreeze; 1 for water, the salts and the user's own

QStringList fluidNames(); // by type, without the user's own

struct FluidInputs {
    int fluidType = waterFluid;
    QString fluidName;               // of one named by the user
    double percentAntifreeze = 100;
    bool percentByWeight = true;
    double freezePoint = 32;         // °F
    double specificHeat = 1;         // Btu/(lb·°F)
    double fluidDensity = 62.4;      // lb/ft³
    double fluidDesignTemperature = 32; // °F
    bool automaticEntry = false;     // properties come from the antifreeze table
    double fluidViscosity = 3.73849E-05; // lbf·s/ft²; only piping uses it
    bool operator==(const FluidInputs &) const = default;
};

void applyAntifreezeTable(FluidInputs &);  // where it has a row for the type and the freezing point
FluidInputs enteredFromTable(FluidInputs); // with automatic entry
bool sameSolution(const FluidInputs &, const FluidInputs &); // for the table, whatever was typed
void chooseFluid(FluidInputs &, int type); // one antifreeze in place of another protects from the same frost
// A name that is being typed changes no property. One of the list counts in any letter case, any other is the user's
// own; once it is complete, a listed fluid brings its properties as if it had been chosen.
void nameFluid(FluidInputs &, const QString &name);
void takeNamedFluid(FluidInputs &, const QString &formerName);
