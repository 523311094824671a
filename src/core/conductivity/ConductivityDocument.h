#pragma once

#include "LoggedTest.h"
#include "TestUnits.h"

#include "core/base/ProjectInfo.h"
#include "core/calc/PipeSizes.h"
#include "core/calc/PipesInHole.h"

// The rows of a test that an analysis uses: those from `first` to `last`, including both.
struct RowInterval {
    size_t first = 0, last = 0;

    size_t steps() const { return last - first; }
};

inline constexpr size_t qualityPlaces = 11; // files have room for this number of quality checks, but only six are used

struct TestResults {
    RowInterval intervalRows;
    double groundTemp = 0; // the document's ground temperature at the time of the analysis, °F
    // The fitted line. After the first hours, the temperature in °F has risen by intercept + slope * ln(hours).
    double slope = 0, intercept = 0;
    double thermalConductivity = 0; // Btu/(h·ft·°F)
    double boreholeResistance = 0;  // h·ft·°F/Btu; 0 if it is unknown, for example because the diffusivity is missing
    double averagePower = 0, averageHeatFlux = 0; // W, W/ft
    double averageFlowRate = 0;                   // gpm
    // Whether the test passed each quality check. Index: QualityCheck::verdict.
    std::array<bool, qualityPlaces> qualityPassed{true, true, true, true, true, true};

    // Returns whether the results include a fitted line. Results that were read from a project file have none.
    bool hasFit() const { return intervalRows.steps() > 0; }
    // Returns whether the verdicts in qualityPassed are shown. Without a conductivity they may be mere start values.
    bool haveVerdicts() const { return thermalConductivity != 0; }
    // Returns results without any values. Only the verdicts stay, because a project file can have some in the unused
    // places, and they must be saved again.
    TestResults emptied() const { return {.qualityPassed = qualityPassed}; }
    QString resistanceText(Units) const; // returns "N/A" if the resistance is unknown or impossible
};

// A thermal conductivity test: the borehole, the logged readings, and the results for the ground.
struct ConductivityDocument : ProjectInfo {
    static constexpr std::array<double, 2> usualInterval{12, 40};

    QString projectAddress, projectCity, projectState, projectZip; // the address of the test site
    // The last day of the test. `currentDate` is the day on which the hole was drilled.
    QDate projectEndDate = now().date();
    // Whether the project's file has no last day, as before version 6.6. Until the logger's file is read, the first day
    // is then also the last.
    bool lacksEndDate = false;
    // The first and the last day of the test as the program has set them: to the day on which the project was begun, or
    // to the days in the logger's file. If projectStartDate or projectEndDate isn't the same as here, the user typed
    // it.
    std::array<QDate, 2> datesSetByProgram{projectStartDate, projectEndDate};

    double groundTemp = 51; // the temperature of the undisturbed ground in °F; 0 if the user hasn't entered it
    bool estimatesGroundTemp = false;
    double boreholeLength = 250, boreholeDiameter = 5; // ft, in
    bool lengthEntered = false; // whether the user entered boreholeLength for this test, so that it isn't a default

    // These values describe the borehole, but don't change the results.
    UTubeConfiguration uTubeConfiguration = singleUTube;
    int pipeSize = oneInchPipe;
    double groutConductivity = 1;
    QString drillingMethod = "Standard";
    double drillingTime = 5; // h

    double thermalDiffusivity = 0; // ft²/day; 0 if it is unknown
    bool estimatesDiffusivity = false;
    double specificHeat = 0.2, dryDensity = 100, moisture = 0; // Btu/(lb·°F), lb/ft³, %

    std::vector<TCUnit> tcUnits{TCUnit()};
    int selectedModel = ownTestUnit;
    // Three points for the user's own test unit: flow in gpm, pressure drop in psi.
    std::array<double, 3> fitFlowRate{5, 10, 15}, fitPressureDrop{1, 2, 3};

    std::array<double, 2> intervalTime = usualInterval; // the first and the last hour that the analysis uses
    // The interval that the last analysis chose by itself: the full range of the test. If an hour in intervalTime isn't
    // the same as here, the user typed it.
    std::array<double, 2> intervalSetByAnalysis{-1, -1};
    // The limits of the quality checks in percent. Indexes: QualityCheck::row and column.
    std::array<std::array<double, 2>, qualityPlaces> qualityThreshold{{{1.5, 10}, {5, 0}, {1, 0}, {25, 20}}};

    QString importFileName; // the name of the logger's file, in the form that loggerFileName() returns
    LoggedTest test;
    TestResults results;

    bool hasTest() const { return !test.rows.empty(); }
    bool lacksGroundTemp() const { return groundTemp == 0 && !estimatesGroundTemp; }
    double rise(size_t row) const { return test.rows[row].temperature - groundTemp; }
    double flowRate(size_t row) const { return ::flowRate(test, row, testUnit()); }
    const TCUnit &testUnit() const { return tcUnits.at(size_t(selectedModel)); }
    PipesInHole pipesInHole() const;
    // Returns the largest interval that can be analysed. It leaves out the first row, because its time is 0, which has
    // no logarithm, and also the last row.
    RowInterval fullRange() const { return {1, test.rows.size() - 2}; }
    std::array<double, 2> hoursOf(RowInterval) const;

    // Returns the hours with which the next test is analysed. Hours that the user typed are kept. Hours that an
    // analysis set are replaced by the usual ones. If this puts them in the wrong order, both become the usual ones.
    std::array<double, 2> intervalForNextTest() const;
    QString diffusivityText(Units) const; // returns "N/A" if the diffusivity is unknown

    // Replaces the list of test units. Chooses the first model after "Other", which comes first in the list.
    void setTestUnits(std::vector<TCUnit>);

    // Replaces the test and clears the results. Hours that an analysis has chosen become the usual ones again.
    void replaceTestAndResetAnalysis(LoggedTest);

    // Sets the first and the last day of the test to those in the logger's file. If `keepsTyped` is true, a date that
    // the user typed stays.
    void takeDatesFromTest(bool keepsTyped);

    // Call this after a project was opened. Its dates then count as typed, so that another import of its logger file
    // keeps them. But a project without a logger file may have been saved before anybody typed the dates. Both are the
    // same day then, and the first import replaces them.
    void guessWhetherDatesWereTyped();

    // Sets the ground temperature to the loop's temperature before the heating. Does nothing if the user types the
    // ground temperature.
    void estimateGroundTemp();

    // Calculates the diffusivity from the measured conductivity. Does nothing if the user types the diffusivity.
    void estimateDiffusivity();

    // Call these functions when the user switches an estimate on or off. The value is estimated anew, or becomes
    // unknown until the user types it.
    void resetGroundTemp();
    void resetDiffusivity();

    // Calculates the coefficients of the user's own test unit from its three points. Throws "Fitting error." if two
    // points have the same pressure drop.
    void fitOwnTestUnit();
};
