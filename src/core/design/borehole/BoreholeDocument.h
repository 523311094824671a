#pragma once

#include "BoreholeResults.h"

#include "core/calc/PipesInHole.h"
#include "core/calc/Soils.h"
#include "core/design/DesignDocument.h"
#include "core/layout/GridFile.h"

inline const QString noGridFile = "KVN_No_Grid_File";

enum RowDirection { rowsAcross, rowsDown };

// A field of vertical boreholes or energy piles: what the engineer entered, and in `results` what was computed.
// Pairs are cooling and heating unless said otherwise.
struct BoreholeDocument : DesignDocument, SoilInputs, PipeInputs, Calculated<BoreholeResults> {
    static constexpr const char *fileKind = "Borehole Design"; // second line of its files
    static constexpr Version firstFileVersion{7, 5};
    static constexpr auto fileNumbers = LineReader::Numbers::Strict;
    static constexpr int mostBoreholes = 32767;
    static constexpr double mostYears = 1000; // of prediction: a simulation keeps every hour of them

    BoreholeDocument() { numberOfYears = 10; }

    TimeMode timeModeValue = TimeMode::DesignDay; // months and hours need fixedLengthMode: see setDesignMode
    bool energyPileMode = false; // fixed for the window's life
    bool useGFunction = true;    // the field's g-function gives the temperature penalty, else line sources

    double radiationLimit = 30; // ft, how far a bore feels its neighbours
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
    std::array<int, 2> patternRows{1, 1}; // by RowDirection
    double boreSeparation = 20;           // ft
    int boresPerCircuit = 1;
    int numberOfBoreholes = 1;
    bool useExternalGridFile = false;
    QString gridFileName = noGridFile;
    Grid grid;                            // of the file in use
    double fixedBoreLength = 300;         // ft, of one bore; counts in fixedLengthMode
    std::optional<double> typedBoreLength; // for Fixed Length, since the design was opened
    std::optional<double> givenBoreLength; // not the sized one: returns until the field is sized anew

    std::array<SavedResults, 3> saved; // by timeModeValue; no file holds them

    // In inches.
    double boreholeDiameter() const { return energyPileMode ? pileDimension[pileDiameter] : typedBoreholeDiameter; }
};
