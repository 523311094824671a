/*
 * Puts known results into a document and checks the caption and the two values, cooling first, of
 * one result row per case. A case picks trenches or slab, may change the document, and then picks
 * the units. The order of calls matters: inputs first, then the case's change, then the results,
 * then resultRows.
 */
#include "core/design/horizontal/HorizontalRows.h"
#include "support/Results.h"

#include <functional>
#include <gtest/gtest.h>

TEST(HorizontalRows, followArrangementModeAndUnits)
{
    using Document = HorizontalDocument;
    const auto fixed = [](Document &document) { document.fixedLengthMode = true; };
    // Clears both counts, so a length per trench has no divisor. The row must then show 0.0.
    const auto none = [](Document &document) { document.numberOfTrenches = document.slabPipeLines = 0; };
    // The tower's 2 kW belong to cooling alone: 3 + 0.5 + 0.5 + 2 = 6.0, while heating stays at 2
    // + 1 = 3.0 despite its 10 %.
    const auto tower = [](Document &document) { document.hybridPercent = {30, 10}; };
    const struct {
        const char *control;
        bool slab;
        std::function<void(Document &)> change;
        Units units;
        QStringList row; // empty if the row isn't shown
    } rows[] = {
        {"CATotalLengthLabel", false, {}, Units::English, {"Total Trench Length (ft):", "300.0", "200.0"}},
        {"CATotalLengthLabel", false, fixed, Units::Metric, {"Total Area (m^2):", "4459.3", "4459.3"}},
        {"CATotalLengthLabel", true, {}, Units::English, {"Total Area (ft^2):", "18000.0", "12000.0"}},
        {"CATrenchLengthLabel", false, {}, Units::Metric, {"Single Trench Length (m):", "30.5", "20.3"}},
        {"CATrenchLengthLabel", false, fixed, Units::English, {"Single Trench Length (ft):", "400.0", "400.0"}},
        {"CATrenchLengthLabel", false, none, Units::English, {"Single Trench Length (ft):", "0.0", "0.0"}},
        {"CATrenchLengthLabel", true, {}, Units::English, {"Single Pipe Line Length (ft):", "150.0", "100.0"}},
        {"CATrenchNumberLabel", true, {}, Units::English, {"Pipe Lines:", "4", "4"}},
        {"CAPipeLengthPerTrenchLabel", false, {}, Units::English,
         {"Single Trench Pipe Length (ft):", "200.0", "133.3"}},
        {"CAPipeLengthPerTrenchLabel", true, {}, Units::English, {}},
        {"CAPeakDemandLabel", false, {}, Units::English, {"Peak Demand (kW):", "4.0", "3.0"}},
        {"CAPeakDemandLabel", false, tower, Units::English, {"Peak Demand (kW):", "6.0", "3.0"}},
        {"CATotalCapacityLabel", false, {}, Units::English,
         {"Total Unit Capacity (kBtu/Hr):", "N/A", "N/A"}}, // no file has this value, and there are no zones
    };
    for (const auto &row : rows) {
        Document document(row.slab);
        document.numberOfTrenches = 3;
        document.slabPipeLines = 4;
        // In fixed mode the area comes from here: 120 · 400 = 48000 ft², or 4459.3 m², for both
        // sides.
        document.fieldArea = {120, 400};
        document.extraKW[circulationPumps] = document.extraKW[additionalPower] = 0.5;
        document.extraKW[towerPump] = document.extraKW[towerFan] = 1;
        if (row.change)
            row.change(document);
        // Must follow the case's change, because document.trenches() is read here.
        changeResults(document, [&](auto &results) {
            results.trenches = document.trenches();
            results.pipesPerTrench = row.slab ? 1 : 2;
            results.fieldLength = 120;
            // Trenches: 600 / 2 pipes = 300 ft in total, and 300 / 3 = 100 ft or 30.5 m for one.
            // Slab: 600 / 4 lines = 150 ft, times 120 ft = 18000 ft².
            results.requiredLength = results.totalPipeLength = {600, 400};
            results.unreducedPeakLoad = {90, 80};
            results.peakDemand = {3, 2};
            results.temperaturePenalty = {-2.7, 2.7};
        });
        QStringList shown;
        for (const ResultRow &result : resultRows(document, row.units)) {
            // A row that is hidden or absent leaves the list empty, which is what an empty
            // expectation stands for.
            if (result.control == row.control && result.shown)
                shown = {result.caption, result.value[0], result.value[1]};
        }
        EXPECT_EQ(shown, row.row) << row.control << row.slab;
    }
}
