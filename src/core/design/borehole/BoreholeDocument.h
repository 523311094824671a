#pragma once

#include "BoreholeResults.h"

#include "core/calc/PipesInHole.h"
#include "core/calc/Soils.h"
#include "core/design/DesignDocument.h"
#include "core/layout/GridFile.h"

inline const QString noGridFile = "KVN_No_Grid_File";

enum RowDirection { rowsAcross, rowsDown };

// The lengths in ft that each bore had in former given fields. The next given field starts with one of them, or else
// with the sized length.
struct FormerBoreLengths {
    // The length that the user typed for Fixed Length since the design was opened. Simulations never start with it.
    std::optional<double> typed;
    // The length of the last given field, if it differed from the sized one. Sizing the field clears this value.
    std::optional<double> last;

    double forSimulation(double sized) const { return last.value_or(sized); }
    double forFixedLength(double sized) const { return typed.value_or(last.value_or(sized)); }
};

// A field of vertical boreholes or energy piles. The document has the inputs of the user, and `results` has what was
// calculated. The two values of `Sides` are for cooling and heating.
struct BoreholeDocument : DesignDocument, SoilInputs, PipeInputs, Calculated<BoreholeResults> {
    static constexpr const char *fileKind = "Borehole Design"; // also the second line of design files
    static constexpr Version firstFileVersion{7, 5};
    static constexpr auto fileNumbers = LineReader::Numbers::Strict;
    static constexpr int mostBoreholes = 32767;
    static constexpr double mostYears = 1000; // longest prediction time; a simulation needs memory for each hour

    BoreholeDocument() { numberOfYears = 10; }

    TimeMode timeModeValue = TimeMode::DesignDay; // Monthly and Hourly need fixedLengthMode; see setDesignMode
    bool energyPileMode = false; // whether the bores are energy piles; never changes while the window is open
    bool useGFunction = true;    // whether the effect of neighbouring bores is calculated with the g-function

    // The distance from a bore, in ft, at which the temperature penalty is calculated. Without the g-function, the
    // penalty is 0 if half the separation of the bores is larger than this distance.
    double radiationLimit = 30;
    std::vector<SoilLayer> soilLayers;

    // borehole or pile
    UTubeConfiguration uTubeConfiguration = singleUTube;
    PipePlacement pipePlacement = averagePlacement;
    double typedBoreholeDiameter = 5;  // in
    double groutConductivity = 1;      // Btu/(h·ft·°F)
    double boreholeResistance = 0.233; // h·ft·°F/Btu
    int pileSizeIndex = smallestPile;
    std::array<double, 2> pileDimension{300 / 25.4, 60 / 25.4}; // in inches, indexed by PileMeasure
    double cementConductivity = 1, pileGroutConductivity = 1;   // Btu/(h·ft·°F)
    double insulationDepth = 0;                                 // ft

    // field
    std::array<int, 2> patternRows{1, 1}; // indexed by RowDirection
    double boreSeparation = 20;           // ft
    int boresPerCircuit = 1;
    int numberOfBoreholes = 1;
    bool useExternalGridFile = false;
    QString gridFileName = noGridFile;
    Grid grid;                            // the positions of the bores, if they come from a grid file
    // The last warning about points of the grid file that are probably no bores. Empty if there were no such points.
    QString lastGridWarning;
    double fixedBoreLength = 300;         // length of each bore while the field is a given one, ft
    FormerBoreLengths formerBoreLengths;  // where fixedBoreLength comes from when the field becomes a given one

    // The latest results in each design mode, indexed by timeModeValue. They aren't saved in the design file.
    std::array<SavedResults, 3> saved;

    // Returns the diameter of a borehole or energy pile in inches.
    double boreholeDiameter() const { return energyPileMode ? pileDimension[pileDiameter] : typedBoreholeDiameter; }
};
