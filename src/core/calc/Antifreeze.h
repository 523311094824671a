#pragma once

#include <QStringList>
#include <array>
#include <optional>

// The properties of the fluid in the loop, by the type of fluid and its freezing point.

enum FluidType : int {
    waterFluid, methanol, ethanol, ethyleneGlycol, propyleneGlycol, sodiumChloride, calciumChloride, fluidNamedByUser
};
static_assert(fluidNamedByUser == 7, "saved files hold this number, so a new fluid comes behind it");

inline constexpr std::array<double, 5> listedFreezePoints{32, 30, 25, 20, 15}; // °F

struct AntifreezeSolution {
    double freezePoint;       // °F; 32 if the table has plain water for the requested one
    double percentAntifreeze;
    double fluidDensity;      // lb/ft³
    double specificHeat;      // Btu/(lb·°F)
    double fluidViscosity;    // lbf·s/ft²
    bool operator==(const AntifreezeSolution &) const = default;
};

// Returns the properties of a fluid for a freezing point in °F. Returns nothing for a fluid named by the user, or if
// the freezing point isn't one of listedFreezePoints.
std::optional<AntifreezeSolution> antifreezeSolution(int fluidType, double freezePoint, bool percentByWeight);

// Returns the freezing point of a solution with this percentage of antifreeze, in °F. Returns nothing if the table has
// no such solution.
std::optional<double> freezePointOf(int fluidType, double percentAntifreeze, bool percentByWeight);

bool alwaysByWeight(int fluidType); // true for salts, whose percentage is never one by volume
// Returns the specific gravity of the pure antifreeze, or 1 for water, salts and fluids named by the user.
double antifreezeSpecificGravity(int fluidType);

QStringList fluidNames(); // all but those named by the user, in the order of FluidType

struct FluidInputs {
    int fluidType = waterFluid;
    QString fluidName;               // only for a fluid named by the user
    double percentAntifreeze = 100;
    bool percentByWeight = true;
    double freezePoint = 32;         // °F
    double specificHeat = 1;         // Btu/(lb·°F)
    double fluidDensity = 62.4;      // lb/ft³
    double fluidDesignTemperature = 32; // °F
    bool automaticEntry = false;     // the properties come from the antifreeze table
    double fluidViscosity = 3.73849E-05; // lbf·s/ft²; only piping uses it
    bool operator==(const FluidInputs &) const = default;
};

// Sets the properties from the antifreeze table. Nothing changes if the table lacks the fluid or the freezing point.
void applyAntifreezeTable(FluidInputs &);
FluidInputs withAutomaticEntry(FluidInputs); // returns the fluid with automatic entry switched on
// Returns whether both have the same type, freezing point and kind of percentage. Their properties aren't compared.
bool sameSolution(const FluidInputs &, const FluidInputs &);
// Changes the type of the fluid, and its properties to match. An antifreeze that replaces another one gets the same
// freezing point, or the next colder one in its table.
void chooseFluid(FluidInputs &, int type);
// Sets type and name of the fluid while the user types the name, and leaves the properties as they are. The name of a
// listed fluid selects this fluid, in upper or lower case.
void nameFluid(FluidInputs &, const QString &name);
// Call this when the name is complete. If the name selected another listed fluid, this sets the properties as
// chooseFluid does. But properties that the user typed by hand for water are kept.
void finishNamingFluid(FluidInputs &, const QString &formerName);
