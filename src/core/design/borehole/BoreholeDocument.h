#pragma once

#include "BoreholeResults.h"

#include "core/calc/Soils.h"
#include "core/design/DesignDocument.h"

inline const QString noGridFile = "KVN_No_Grid_File";

// A field of vertical boreholes or energy piles: what the engineer entered, and apart from it what was computed.
// Pairs are cooling and heating unless said otherwise.
struct BoreholeDocument : DesignDocument, HybridShare {
    BoreholeDocument()
    {
        numberOfYears = 10;
        workingZoneDirectory = "\\zones";
    }

    int timeModeValue = 0;       // 0 design day, 1 monthly, 2 hourly
    bool energyPileMode = false; // fixed for the window's life
    bool useGFunction = false;   // the field's g-function gives the temperature penalty, else line sources

    // soil
    double groundTemperature = 62;  // °F
    double soilConductivity = 1.3;  // Btu/(h·ft·°F)
    double soilDiffusivity = 0.75;  // ft²/day
    int soilType = 9;               // of the soil list on the tab; 9 is "Other"
    double radiationLimit = 30;     // ft
    std::vector<SoilLayer> soilLayers;

    // pipe and borehole
    int pipeSizeIndex = 4, pipeTypeIndex = 1;
    int flowRegime = 0;                                 // 0 turbulent
    int uTubeConfiguration = 0;                         // 0 single, 1 double, 2 triple
    int pipePlacement = 1;                              // 0 close together, 1 average, 2 along the outer wall
    std::array<double, 2> pipeDiameter{1.315, 1.076};   // in, outer and inner
    double pipeResistance = 0.104;                      // h·ft·°F/Btu
    double typedBoreholeDiameter = 5;                   // in
    double groutConductivity = 1;                       // Btu/(h·ft·°F)
    double boreholeResistance = 0.233;                  // h·ft·°F/Btu
    int pileSizeIndex = 1;
    std::array<double, 2> pileDimension{300 / 25.4, 60 / 25.4}; // in, external and wall
    double cementConductivity = 1, pileGroutConductivity = 1;   // Btu/(h·ft·°F)
    double insulationDepth = 0;                                 // ft

    // field
    std::array<int, 2> patternRows{1, 1}; // across, down
    double boreSeparation = 20;           // ft
    int boresPerCircuit = 1;
    int numberOfBoreholes = 1;
    bool useExternalGridFile = false;
    QString gridFileName = noGridFile;
    std::vector<std::array<double, 2>> gridTable; // x and y in metres of the bores of the grid file in use
    bool fixedLengthMode = false;
    double fixedBoreLength = 300;         // ft, of one bore
    Sides<double> inletTempBeforeFixedLength{90, 40}, outletTempBeforeFixedLength{95, 34}; // °F

    // extra power, tower and boiler
    std::array<double, 2> coolingTowerMotorEfficiency{85, 85}; // percent, pump and fan
    double coolingRange = 0;                                   // °F across the tower

    bool coolInletOutOfRange = false, heatInletOutOfRange = false; // of the selected heat pump's ratings

    BoreholeResults results;
    std::array<SavedResults, 3> saved; // by timeModeValue; no file holds them

    double boreholeDiameter() const { return energyPileMode ? pileDimension[0] : typedBoreholeDiameter; } // in
};
