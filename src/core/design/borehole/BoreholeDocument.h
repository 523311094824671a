#pragma once

#include "BoreholeResults.h"

#include "core/calc/PipesInHole.h"
#include "core/calc/Soils.h"
#include "core/design/DesignDocument.h"
#include "core/layout/GridFile.h"

inline const QString noGridFile = "KVN_No_Grid_File";

enum RowDirection { rowsAcross, rowsDown };

// A field of vertical boreholes or energy piles. The document has the inputs of the engineer, and `results` has what
// was calculated. The two values of `Sides` are for cooling and heating.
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
    double fixedBoreLength = 300;         // length of each bore in a given field, ft
    // The length in ft that the user typed for each bore of a given field since the design was opened.
    std::optional<double> typedBoreLength;
    // The length in ft that each bore had in the last given field, if it differs from the sized length. The next given
    // field starts with this length. A new sizing of the field clears this value.
    std::optional<double> lastGivenLength;

    // The latest results in each design mode, indexed by timeModeValue. They aren't saved in the design file.
    std::array<SavedResults, 3> saved;

    // Returns the diameter of a borehole or energy pile in inches.
    double boreholeDiameter() const { return energyPileMode ? pileDimension[pileDiameter] : typedBoreholeDiameter; }
};
