#pragma once

#include "BoreholeResults.h"

#include "core/calc/PipesInHole.h"
#include "core/calc/Soils.h"
#include "core/design/DesignDocument.h"
#include "core/layout/GridFile.h"

inline const QString noGridFile = "KVN_No_Grid_File";

enum RowDirection { rowsAcross, rowsDown };

// A field of vertical boreholes or energy piles. The document has the inputs of the engineer, and `results` has what
// was calculated. Pairs of values are for cooling and heating, unless another meaning is given.
struct BoreholeDocument : DesignDocument, SoilInputs, PipeInputs, Calculated<BoreholeResults> {
    static constexpr const char *fileKind = "Borehole Design"; // second line of its files
    static constexpr Version firstFileVersion{7, 5};
    static constexpr auto fileNumbers = LineReader::Numbers::Strict;
    static constexpr int mostBoreholes = 32767;
    static constexpr double mostYears = 1000; // limit for the prediction time: a simulation keeps every hour

    BoreholeDocument() { numberOfYears = 10; }

    TimeMode timeModeValue = TimeMode::DesignDay; // Monthly and Hourly need fixedLengthMode; see setDesignMode
    bool energyPileMode = false; // never changes while the window is open
    bool useGFunction = true;    // calculates the temperature penalty with the g-function, else with line sources

    double radiationLimit = 30; // ft, distance up to which bores affect each other
    std::vector<SoilLayer> soilLayers;

    // borehole or pile
    UTubeConfiguration uTubeConfiguration = singleUTube;
    PipePlacement pipePlacement = averagePlacement;
    double typedBoreholeDiameter = 5;                   // in
    double groutConductivity = 1;                       // Btu/(h·ft·°F)
    double boreholeResistance = 0.233;                  // h·ft·°F/Btu
    int pileSizeIndex = smallestPile;
    std::array<double, 2> pileDimension{300 / 25.4, 60 / 25.4}; // in, by PileMeasure
    double cementConductivity = 1, pileGroutConductivity = 1;   // Btu/(h·ft·°F)
    double insulationDepth = 0;                                 // ft

    // field
    std::array<int, 2> patternRows{1, 1}; // indexed by RowDirection
    double boreSeparation = 20;           // ft
    int boresPerCircuit = 1;
    int numberOfBoreholes = 1;
    bool useExternalGridFile = false;
    QString gridFileName = noGridFile;
    Grid grid;                            // from the grid file in use
    double fixedBoreLength = 300;         // ft, length of each bore in fixedLengthMode
    std::optional<double> typedBoreLength; // ft, typed for Fixed Length since the design was opened
    // A given length that differs from the sized one, in ft. The next given field has this length again, unless the
    // field was sized anew in the meantime.
    std::optional<double> lastGivenLength;

    std::array<SavedResults, 3> saved; // indexed by timeModeValue; not part of the design file

    // Returns the diameter of a borehole or energy pile in inches.
    double boreholeDiameter() const { return energyPileMode ? pileDimension[pileDiameter] : typedBoreholeDiameter; }
};
