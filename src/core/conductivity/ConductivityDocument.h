#pragma once

#include "LoggedTest.h"
#include "TestUnits.h"

#include "core/base/ProjectInfo.h"
#include "core/calc/PipeSizes.h"
#include "core/calc/PipesInHole.h"

// The rows of a test that an analysis uses, from the first to the last inclusive.
struct RowInterval {
    size_t first = 0, last = 0;

    size_t steps() const { return last - first; }
};

inline constexpr size_t qualityPlaces = 11; // the number of checks that files have room for

struct TestResults {
    RowInterval intervalRows;
    double groundTemp = 0;                         // °F, of the ground when the test was analysed
    double slope = 0, intercept = 0;               // °F: the temperature rises by intercept + slope * ln(hours)
    double thermalConductivity = 0;                // Btu/(h·ft·°F)
    double boreholeResistance = 0;                 // h·ft·°F/Btu; 0 if unknown, for example without a diffusivity
    double averagePower = 0, averageHeatFlux = 0;  // W, W/ft
    double averageFlowRate = 0;                    // gpm
    std::array<bool, qualityPlaces> qualityPassed{true, true, true, true, true, true}; // index: QualityCheck::verdict

    // Returns whether the results include a fitted line. Results that were read from a file have none.
    bool hasFit() const { return intervalRows.steps() > 0; }
    bool haveVerdicts() const { return thermalConductivity != 0; }
    QString resistanceText(Units) const; // "N/A" if the resistance is unknown or impossible
};

// A thermal conductivity test: the borehole, the logged readings, and the results for the ground.
struct ConductivityDocument : ProjectInfo {
    static constexpr std::array<double, 2> usualInterval{12, 40};

    QString projectAddress, projectCity, projectState, projectZip; // of the test site
    // The last day of the test. `currentDate` is the day on which the hole was drilled.
    QDate projectEndDate = now().date();

    double groundTemp = 51; // °F, of the undisturbed ground; 0: not entered
    bool estimatesGroundTemp = false;
    double boreholeLength = 250, boreholeDiameter = 5; // ft, in
    bool lengthEntered = false;                        // whether the user entered the length for this test

    // These values describe the borehole, but don't change the results.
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
    // Three points for the user's own test unit: flow in gpm, pressure drop in psi.
    std::array<double, 3> fitFlowRate{5, 10, 15}, fitPressureDrop{1, 2, 3};

    std::array<double, 2> intervalTime = usualInterval;  // the first and the last hour that the analysis uses
    std::array<double, 2> intervalSetByAnalysis{-1, -1}; // hours that an analysis set, not the user
    std::array<std::array<double, 2>, qualityPlaces> qualityThreshold{{{1.5, 10}, {5, 0}, {1, 0}, {25, 20}}}; // %

    QString importFileName; // as loggerFileName() returns it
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

    // Returns the interval for the next test. Hours that the user typed stay. Hours that an
    // analysis set become the usual ones.
    std::array<double, 2> intervalForNextTest() const;
    QString diffusivityText(Units) const; // "N/A" if the diffusivity is unknown

    // Replaces the list of test units and chooses its first model after "Other".
    void setTestUnits(std::vector<TCUnit>);

    // Replaces the test and clears the results.
    void replaceTest(LoggedTest);

    // These two set the value if the user wants it to be estimated.
    void estimateGroundTemp();
    void estimateDiffusivity();

    // Fits the coefficients of the user's own test unit to its three points. Throws "Fitting error." unless these have
    // three different pressure drops.
    void fitOwnTestUnit();
};
