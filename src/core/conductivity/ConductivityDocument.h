#pragma once

#include "LoggedTest.h"
#include "TestUnits.h"

#include "core/base/ProjectInfo.h"
#include "core/calc/PipeSizes.h"
#include "core/calc/PipesInHole.h"

// The rows of a test that an analysis looks at; both belong to it.
struct RowInterval {
    size_t first = 0, last = 0;

    size_t steps() const { return last - first; }
};

inline constexpr size_t qualityPlaces = 11; // files have room for so many checks

struct TestResults {
    RowInterval intervalRows;
    double groundTemp = 0;                         // °F, from which the rise was counted
    double slope = 0, intercept = 0;               // °F: the rise is intercept + slope * ln(hours)
    double thermalConductivity = 0;                // Btu/(h·ft·°F)
    double boreholeResistance = 0;                 // h·ft·°F/Btu; 0: unknown, as without a diffusivity
    double averagePower = 0, averageHeatFlux = 0;  // W, W/ft
    double averageFlowRate = 0;                    // gpm
    std::array<bool, qualityPlaces> qualityPassed{true, true, true, true, true, true}; // as in qualityChecks

    bool hasFit() const { return intervalRows.steps() > 0; } // results read from a file have none
    bool areGraded() const { return thermalConductivity != 0; }
    QString resistanceText(Units) const; // "N/A" while it is unknown or impossible
};

// A thermal-conductivity test: the bore, what was logged at it, and what follows for the ground.
struct ConductivityDocument : ProjectInfo {
    static constexpr std::array<double, 2> usualInterval{12, 40};

    QString projectAddress, projectCity, projectState, projectZip; // of the test site
    QDate projectEndDate = now().date(); // the test's last day; currentDate is that of the drilling

    double groundTemp = 51; // °F, undisturbed; 0: not set
    bool estimatesGroundTemp = false;
    double boreholeLength = 250, boreholeDiameter = 5; // ft, in
    bool lengthEntered = false;                        // for this test, not a former one

    // for reference only
    UTubeConfiguration uTubeConfiguration = singleUTube;
    int pipeSize = oneInchPipe;
    double groutConductivity = 1;
    QString drillingMethod = "Standard";
    double drillingTime = 5; // h

    double thermalDiffusivity = 0; // ft²/day; 0: unknown
    bool estimatesDiffusivity = false;
    double specificHeat = 0.2, dryDensity = 100, moisture = 0; // Btu/(lb·°F), lb/ft³, %

    std::vector<TCUnit> tcUnits{TCUnit()};
    int selectedModel = ownTestUnit;
    std::array<double, 3> fitFlowRate{5, 10, 15}, fitPressureDrop{1, 2, 3}; // gpm and psi of the user's own unit

    std::array<double, 2> intervalTime = usualInterval; // first and last hour of the analysis
    std::array<double, 2> foundInterval{-1, -1};        // those that an analysis set; they end with their test
    std::array<std::array<double, 2>, qualityPlaces> qualityThreshold{{{1.5, 10}, {5, 0}, {1, 0}, {25, 20}}}; // %

    QString importFileName; // see loggerFileName
    LoggedTest test;
    TestResults results;

    bool hasTest() const { return !test.rows.empty(); }
    bool lacksGroundTemp() const { return groundTemp == 0 && !estimatesGroundTemp; }
    double rise(size_t row) const { return test.rows[row].temperature - groundTemp; }
    double flowRate(size_t row) const { return ::flowRate(test, row, testUnit()); }
    const TCUnit &testUnit() const { return tcUnits.at(size_t(selectedModel)); }
    PipesInHole pipesInHole() const;
    RowInterval fullRange() const { return {1, test.rows.size() - 2}; } // without the first and the last row
    std::array<double, 2> hoursOf(RowInterval) const;
    std::array<double, 2> nextInterval() const; // of another test: what was typed, else the usual one
    QString diffusivityText(Units) const; // as a result: "N/A" while it is unknown

    void takeTestUnits(std::vector<TCUnit>); // and chooses the first model of the table, if it has one
    void takeTest(LoggedTest);               // in place of the former one, its results
    void estimateGroundTemp();               // these two while their switch is on
    void estimateDiffusivity();
    void fitOwnTestUnit(); // through its three points; "Fitting error." unless they have three pressure drops
};
