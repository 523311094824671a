/*
 * Takes the basis of a small design, changes one thing in it and compares it with the basis taken
 * afterwards. A table pairs each change with the answer expected in monthly mode and on the design
 * day, and the loop runs every row in both modes. The second test looks at the curves part of the
 * basis alone, once with a sized length and once with a given one.
 */
#include "core/design/DesignFile.h"
#include "core/design/borehole/BoreholeDocument.h"
#include "support/Results.h"

#include <functional>
#include <gtest/gtest.h>

// Checks whether a change puts results out of date, both in a simulation and on the design day.
TEST(Basis, ChangesWithWhatResultsDependOnAlone)
{
    using Document = BoreholeDocument;
    // A row can fail in both directions: if the basis misses a change that alters results, or if
    // it reacts to one that doesn't. The row named nothing shows that two calls on an equal
    // document agree. The last row multiplies by the next double above 1, so only a basis taken
    // from rounded values stays equal.
    const struct {
        const char *name;
        std::function<void(Document &)> change;
        bool forSimulations, forTheDesignDay;
    } rows[] = {
        {"nothing", [](Document &) {}, false, false},
        {"a gain", [](Document &d) { d.ZoneList[0].gains[3][heating] = 5; }, true, true},
        {"a rating", [](Document &d) { d.ZoneList[0].pump.watts[cooling] = 2; }, true, true},
        {"another zone", [](Document &d) { d.ZoneList.emplace_back(); }, true, true},
        {"the flow", [](Document &d) { d.flowRate = 2.5; }, true, true},
        {"a month", [](Document &d) { d.ZoneList[0].totalLoads[6][0] = 900; }, true, false},
        {"the first month of a house", [](Document &d) { d.ZoneList[0].totalLoads[0][1] = 900; }, true, true},
        {"a cold month of a morning's peak", [](Document &d) { d.ZoneList[1].totalLoads[0][1] = 9000; }, true, true},
        {"a month with less than the usual", [](Document &d) { d.ZoneList[2].totalLoads[0][1] = 900; }, true, false},
        {"an hour", [](Document &d) { d.ZoneList[0].hourlyLoads[4000][1] = 7; }, true, false},
        {"another model of equal ratings", [](Document &d) { d.ZoneList[0].pump.name = "Aldermoor 4"; }, true, true},
        {"the curves of the heat pump", [](Document &d) { d.ZoneList[0].pump.curves = "steeper"; }, true, true},
        {"the place in the list", [](Document &d) { d.ZoneList[0].name = "Zone 7"; }, false, false},
        {"the ground", [](Document &d) { d.soilConductivity = 0.9; }, true, true},
        {"a bore of the grid file",
         [](Document &d) {
             d.grid.points[1] = {7, 0};
         },
         true, true},
        {"the same fluid, from the table", [](Document &d) { d.fluid = withAutomaticEntry(d.fluid); }, false, false},
        {"the project", [](Document &d) { d.projectName = "Library"; }, false, false},
        {"the results",
         [](Document &d) {
             // Results mustn't count, or storing them after a calculation would put them out of
             // date at once.
             changeResults(d, [](auto &results) { results.totalLength = {900, 800}; });
         },
         false, false},
        {"the 16th digit, which files round off", [](Document &d) { d.soilDiffusivity *= 1 + 3e-16; }, false, false},
    };
    for (const auto &row : rows) {
        for (const TimeMode mode : {TimeMode::Monthly, TimeMode::DesignDay}) {
            // A new document for each row and mode keeps one change from reaching the next.
            Document document;
            document.timeModeValue = mode;
            // The rows write to grid point 1 and to hour 4000, so both must exist before the
            // change.
            document.grid.points = {{0, 0}, {6, 0}};
            document.ZoneList.emplace_back().hourlyLoads.resize(8760);
            document.ZoneList[0].gains[Zone::residentialBlock][heating] = 9;
            document.ZoneList[0].pump.customPump = 0;
            document.ZoneList.resize(3);
            for (const int zone : {1, 2}) {
                document.ZoneList[zone].days = 7;
                document.ZoneList[zone].hours = {0, 2000};
                document.ZoneList[zone].gains = {{{0, 9}, {0, 1}}};
            }
            // Zone 1 has gains of 9 and 1, while those of this zone stay near their peak. Its
            // month of 900 counts in a simulation but not on the design day.
            document.ZoneList[2].gains = {{{0, 9}, {0, 8}, {0, 7}, {0, 6}}};
            const Basis before = basisOf(document, document);
            row.change(document);
            EXPECT_EQ(basisOf(document, document) != before,
                      mode == TimeMode::DesignDay ? row.forTheDesignDay : row.forSimulations)
                << row.name;
        }
    }
}

// Earlier versions calculated another annual load for fields that are sized with the curves of a heat pump. So these
// fields need another checksum, which puts their saved results out of date.
TEST(Basis, KnowsFieldsThatWereSizedWithCurves)
{
    BoreholeDocument document;
    Zone &zone = document.ZoneList.emplace_back();
    const auto differs = [&](const QString &curves) {
        zone.pump.curves = curves;
        const QString sized = basisOf(document, document).curves;
        document.fixedLengthMode = true;
        const QString given = basisOf(document, document).curves;
        // Back to sizing, as the next call starts by reading the sized basis.
        document.fixedLengthMode = false;
        return sized != given;
    };
    EXPECT_FALSE(differs({}));
    EXPECT_TRUE(differs("of the catalogue"));
}
