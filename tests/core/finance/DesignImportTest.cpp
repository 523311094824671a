/*
 * Checks how importDesign carries a ground loop design into a FinanceDocument: full-load hours,
 * the capacities of heat pumps, tower, boiler and conventional systems, loop length, excavated
 * area and analysis period. Some tests open sample designs with opened and import them into a new
 * document with imported. Others build a BoreholeDocument from zoneOf and set its results through
 * changeResults, so that the expected numbers can be worked out by hand. Tests that import
 * repeatedly keep one FinanceDocument, because the outcome then depends on what the former import
 * and the user left in it. In a Sides pair, cooling comes first and heating second.
 */
#include "core/design/DesignFile.h"
#include "core/design/borehole/BoreholeDocument.h"
#include "core/design/horizontal/HorizontalDocument.h"
#include "core/design/horizontal/HorizontalRows.h"
#include "core/design/surfacewater/SurfaceWaterDocument.h"
#include "core/finance/DesignImport.h"
#include "core/loads/ZoneFile.h"
#include "support/Results.h"

#include <gtest/gtest.h>

// The design file only names its zone file, so the zones are read separately and copied into the
// design. Without them importDesign would refuse it.
template <class Design> static Design opened(const QString &name)
{
    Design design;
    openKVNFile(design, DATA "/work files/" + name);
    LoadsDocument loads;
    OpenZoneFile(loads, DATA "/zones/" + design.workingZoneFile, {});
    design.ZoneList = loads.ZoneList;
    return design;
}

// importDesign returns nothing on success and a message on refusal, so EXPECT_FALSE demands
// success. The new document has no earlier values that could influence the result.
static FinanceDocument imported(const auto &design)
{
    FinanceDocument document;
    EXPECT_FALSE(importDesign(document, design, &design.results, groundLoop(design)));
    return document;
}

// Entries of gains that a test leaves out are zero by aggregate initialisation, so {{{100, 80}}}
// has a load in the first entry alone.
static Zone zoneOf(const std::array<Sides<double>, 4> &gains, Sides<int> hours)
{
    Zone zone;
    zone.gains = gains;
    zone.hours = hours;
    return zone;
}

// As calculated by the program: guards against change.
TEST(DesignImport, TakesABoreholeDesignStraightAfterOpen)
{
    const auto design = opened<BoreholeDocument>("Harbour Office.kvn");
    const FinanceDocument document = imported(design);
    EXPECT_EQ(document.geoSystem.eqvFullLoadHours, (Sides<int>{1005, 1083}));
    EXPECT_NEAR(document.geoSystem.installedCapacity[cooling], 150.7, 0.05);
    EXPECT_NEAR(document.geoSystem.installedCapacity[heating], 141.2, 0.05);
    EXPECT_NEAR(document.totalPipeLength, 2778.66, 0.005);
    EXPECT_EQ(document.conventionalSystem(4).installedCapacity, document.geoSystem.installedCapacity);
    EXPECT_EQ(document.projectName, design.projectName);
    EXPECT_TRUE(document.importedPeriod);
}

TEST(DesignImport, TheAreaDugUpIsThatOfTheTrenchesNotOfEachPipeNorOfTheirField)
{
    auto design = opened<HorizontalDocument>("Harbour Lawn.kvn");
    const double area = imported(design).totalExcavatedArea;
    ASSERT_EQ(design.pipesPerTrench, 4);
    // Four pipes share a trench, so the trenches are a quarter as long as the pipe. Without the
    // division by 4 the area would come out four times too large.
    EXPECT_DOUBLE_EQ(area, imported(design).totalPipeLength / 4 * design.trenchDimension[trenchWidth] / 12);
    design.fixedLengthMode = true; // the length is fixed at the calculated one
    EXPECT_NEAR(imported(design).totalExcavatedArea, area, 0.01 * area);
}

TEST(DesignImport, TheAreaOfASlabIsTheOneItsDesignShows)
{
    auto design = opened<HorizontalDocument>("Harbour Lawn.kvn");
    design.energySlabMode = true;
    // The first row holds the area as text, one value for each side, and heatCoolIndex picks the
    // side that the design goes by. The text is rounded, hence the tolerance of 0.05 below.
    const QString shown = resultRows(design, Units::English).front().value[design.results.heatCoolIndex];
    EXPECT_NEAR(imported(design).totalExcavatedArea, shown.toDouble(), 0.05);
}

TEST(DesignImport, SurfaceWaterLeavesThePeriod)
{
    const auto design = opened<SurfaceWaterDocument>("Harbour Basin.kvn");
    const FinanceDocument document = imported(design);
    // The sides need different lengths, and the longer one is the length to be paid for.
    EXPECT_EQ(document.totalPipeLength, std::ranges::max(design.results.totalLength));
    EXPECT_EQ(document.numberOfYears, FinanceDocument().numberOfYears);
    EXPECT_FALSE(document.importedPeriod);
}

TEST(DesignImport, ABuildingThatOnlyHeatsWithABoilerBeside)
{
    BoreholeDocument design;
    // Both zones have their heating peak of 20 in the second entry, so the building needs 40.
    // Their hours average (20 * 912 + 20 * 913) / 40 = 912.5, of which 912 is kept. The 500
    // cooling hours belong to no load and must become 0.
    design.ZoneList = {zoneOf({{{0, 10}, {0, 20}}}, {500, 912}), zoneOf({{{0, 20}, {0, 20}}}, {500, 913})};
    // Power is entered for the tower's pump and fan although the results have no tower. It must
    // not reach the hybrid system.
    design.extraKW[towerPump] = 0.5;
    design.extraKW[towerFan] = 0.8;
    changeResults(design, [](auto &results) {
        results.seasonalCOP = {0, 3.5};
        results.boilerCapacity = 15;
    });
    const FinanceDocument document = imported(design);
    EXPECT_EQ(document.geoSystem.eqvFullLoadHours, (Sides<int>{0, 912}));
    // The boiler takes 15 of the 40, which leaves 25 for the heat pumps. The conventional system
    // below has no such help and gets all 40.
    EXPECT_EQ(document.geoSystem.installedCapacity, (Sides<double>{0, 25}));
    EXPECT_EQ(document.hybridSystem.eqvFullLoadHours, (Sides<int>{0, 912}));
    EXPECT_EQ(document.hybridSystem.annualAdditionalPower[cooling], 0); // without a tower there is no tower pump or fan
    EXPECT_EQ(document.alternateSystem[0].installedCapacity, (Sides<double>{0, 40}));
}

// The heat pumps have the capacity that tower and boiler don't take over. If these serve only the peak load, the heat
// pumps have the capacity for the whole load.
TEST(DesignImport, TheHeatPumpsServeWhatTheDesignLeavesThem)
{
    BoreholeDocument design;
    design.ZoneList = {zoneOf({{{100, 80}}}, {1000, 900})};
    // The load is 100 for cooling and 80 for heating, and the boiler has 20. The heat pumps are
    // relieved by the required condenser capacity, not by the chosen one: with 30 required and 60
    // chosen they keep 100 - 30 = 70, while the hybrid system is listed with the 60 that is
    // bought. With peakOnly the heat pumps keep the whole 100 and 80, and the hybrid hours become
    // 1. If nothing is required, the chosen condenser counts neither with its capacity nor with
    // its hours.
    const struct {
        double required, chosen, towerHours;
        bool peakOnly;
        Sides<double> heatPumps, hybrid;
        Sides<int> hybridHours;
    } cases[]{{30, 30, 1000, false, {70, 60}, {30, 20}, {1000, 900}},
              {30, 60, 500, false, {70, 60}, {60, 20}, {500, 900}}, // the condenser is larger than required
              {30, 60, 500, true, {100, 80}, {60, 20}, {1, 1}},
              {0, 60, 0, false, {100, 60}, {0, 20}, {0, 900}}};     // a condenser without any load
    for (const auto &[required, chosen, towerHours, peakOnly, heatPumps, hybrid, hybridHours] : cases) {
        changeResults(design, [&](auto &results) {
            results.seasonalCOP = {4, 3.5};
            results.boilerCapacity = 20;
            results.leastCondenserCapacity = required;
        });
        design.tower = {.condenserCapacity = chosen, .coolingTowerHours = towerHours};
        design.peakOnly = {peakOnly, peakOnly};
        const FinanceDocument document = imported(design);
        EXPECT_EQ(document.geoSystem.installedCapacity, heatPumps);
        EXPECT_EQ(document.geoSystem.eqvFullLoadHours, (Sides<int>{1000, 900}));
        EXPECT_EQ(document.hybridSystem.installedCapacity, hybrid);
        EXPECT_EQ(document.hybridSystem.eqvFullLoadHours, hybridHours);
        // However the load is shared out in the design, a conventional system has to carry all of
        // it.
        EXPECT_EQ(document.alternateSystem[4].installedCapacity, (Sides<double>{100, 80}));
    }
}

TEST(DesignImport, AConventionalSystemThatOnlyHeatsOrOnlyCoolsStaysSo)
{
    BoreholeDocument design;
    design.ZoneList = {zoneOf({{{100, 80}}}, {1000, 900})};
    changeResults(design, [](auto &results) { results.seasonalCOP = {4, 3.5}; });
    // The capacities are those in the document before the import. A single 0 in the conventional
    // system counts as the user's choice only if its other side has a capacity and the heat pumps
    // had one on the side that is 0. Otherwise the 0 is filled with the new load.
    const struct {
        const char *what;
        Sides<double> heatPumps, conventional, expected; // capacities
    } cases[]{{"cooling was set to 0", {90, 70}, {0, 70}, {0, 80}},
              {"heating was set to 0", {90, 70}, {95, 0}, {100, 0}},
              {"the system had no capacity at all", {90, 70}, {0, 0}, {100, 80}},
              {"the former building had no cooling load", {0, 70}, {0, 70}, {100, 80}}};
    for (const auto &[what, heatPumps, conventional, expected] : cases) {
        FinanceDocument document;
        document.geoSystem.installedCapacity = heatPumps;
        document.alternateSystem[1].installedCapacity = conventional;
        // The second round starts from the outcome of the first and imports again, so a side that
        // was kept at 0 must survive that as well, and a filled one must stay filled.
        for (const bool again : {false, true}) {
            EXPECT_FALSE(importDesign(document, design, &design.results, groundLoop(design), again));
            document.updateHybridHoursAndConventionalCapacity();
            EXPECT_EQ(document.alternateSystem[1].installedCapacity, expected) << what;
            // This system was left at its defaults, so it shows that the other one's zeros don't
            // spread.
            EXPECT_EQ(document.alternateSystem[0].installedCapacity, (Sides<double>{100, 80})) << what;
        }
    }
}

TEST(DesignImport, HoursTypedForABoilerAtThePeakStayWhileItServesThatAlone)
{
    BoreholeDocument design;
    design.ZoneList = {zoneOf({{{100, 80}}}, {1000, 900})};
    changeResults(design, [](auto &results) {
        results.seasonalCOP = {4, 3.5};
        results.boilerCapacity = 20;
    });
    FinanceDocument document;
    // Imports into the same document each time, so the order of the calls below matters: each one
    // finds the hours and the peak setting that the one before left.
    const auto importedHours = [&](bool peakOnly, bool again) {
        design.peakOnly = {false, peakOnly};
        EXPECT_FALSE(importDesign(document, design, &design.results, groundLoop(design), again));
        return document.hybridSystem.eqvFullLoadHours[heating];
    };
    EXPECT_EQ(importedHours(true, false), 1);
    document.hybridSystem.eqvFullLoadHours[heating] = 300;
    // The heat pumps' capacity is changed as well, to show that the typed hours survive this.
    document.geoSystem.installedCapacity = {90, 70};
    EXPECT_EQ(importedHours(true, true), 300);
    // Now the boiler serves more than the peak, so the typed 300 gives way to the heating hours of
    // the load. The switch back to the peak alone then starts from 1 again, because the 300 are
    // gone.
    EXPECT_EQ(importedHours(false, true), 900);
    EXPECT_EQ(importedHours(true, true), 1);
    document.hybridSystem.eqvFullLoadHours[heating] = 300;
    EXPECT_EQ(importedHours(true, false), 1); // the typed hours belonged to another building
}

TEST(DesignImport, APriceByLengthBelongsToTheKindOfDesignThatItWasGivenFor)
{
    const auto bores = opened<BoreholeDocument>("Harbour Office.kvn");
    const auto trenches = opened<HorizontalDocument>("Harbour Lawn.kvn");
    FinanceDocument document;
    const auto importWarns = [&document](const auto &design) {
        // This must be asked before the import, which records the new kind of design. Asked
        // afterwards, the change from boreholes to trenches would no longer be noticed.
        const bool otherLoop = hasPriceOfOtherLoop(document, groundLoop(design));
        EXPECT_FALSE(importDesign(document, design, &design.results, groundLoop(design)));
        return otherLoop;
    };
    document.subsurfaceCostPerLength = 18; // typed before any import, or in an older version
    EXPECT_FALSE(importWarns(bores));
    EXPECT_TRUE(importWarns(trenches));
    EXPECT_FALSE(importWarns(trenches)); // the user has been warned already
    // The price still belongs to boreholes, even after two imports of trenches, so returning to
    // them needs no warning.
    EXPECT_FALSE(importWarns(bores));
    // A price of 0 can't be wrong for another loop. The import that follows doesn't hand the kind
    // over to trenches either, which is why the last check still warns.
    document.subsurfaceCostPerLength = 0;
    EXPECT_FALSE(importWarns(trenches));

    FinanceDocument next; // starts with the price that was saved last
    next.subsurfaceCostPerLength = 18;
    // The kind has to travel with the price. Without it the 18 would look like a price typed
    // before any import, and trenches would be accepted without a warning.
    next.kindOfPricedLoop = document.kindOfPricedLoop;
    document = next;
    EXPECT_TRUE(importWarns(trenches));
}

TEST(DesignImport, KeepsValuesWithinWhatCanBeEntered)
{
    BoreholeDocument design;
    // The zones peak in different entries, so the building needs 10, not 20. The hours come to (10
    // * 8000 + 10 * 8000) / 10 = 16000, more than the 8928 that can be entered.
    design.ZoneList = {zoneOf({{{10, 0}}}, {8000, 0}), zoneOf({{{0, 0}, {10, 0}}}, {8000, 0})};
    changeResults(design, [](auto &results) { results.seasonalCOP = {4, 0}; });
    design.tower = {.condenserCapacity = 12, .coolingTowerHours = 50000};
    // A design for a year or less leaves the analysis period as it is.
    const int unchanged = FinanceDocument().numberOfYears;
    // The first entry names std::pair, from which the type of the others is deduced. 12.5 years
    // are cut to 12 and 1000 are limited to 999.
    for (const auto &[predicted, period] : {std::pair{12.5, 12}, {1, unchanged}, {0.4, unchanged}, {1000, 999}}) {
        design.numberOfYears = predicted;
        const FinanceDocument document = imported(design);
        EXPECT_EQ(document.numberOfYears, period);
        EXPECT_EQ(document.importedPeriod, predicted > 1);
        EXPECT_EQ(document.geoSystem.eqvFullLoadHours[cooling], 8928);
        EXPECT_EQ(document.hybridSystem.eqvFullLoadHours[cooling], 8928);
        // The condenser's 12 exceed the load of 10. The remainder for the heat pumps stops at 0
        // instead of becoming negative.
        EXPECT_EQ(document.geoSystem.installedCapacity[cooling], 0);
    }
}

TEST(DesignImport, ADesignWithoutZonesOrResultsChangesNothing)
{
    BoreholeDocument design;
    FinanceDocument document;
    // Dereferences the returned message, so it may only be used where the import is expected to
    // refuse.
    const auto refusal = [&](const SizingResults *results) {
        return importDesign(document, design, results, groundLoop(design))->uiString;
    };
    EXPECT_EQ(refusal(nullptr), Text::NotLinkedOrNoLoads);
    // With zones the next obstacle shows up, the absent results. The zones are thus checked first.
    design.ZoneList = {zoneOf({{{10, 10}}}, {1000, 1000})};
    EXPECT_EQ(refusal(nullptr), Text::CalculateBeforeImport);
    // These results have no seasonalCOP. Setting it, as the other tests do, is enough for the
    // import to accept them.
    EXPECT_EQ(refusal(&design.results), Text::DesignWithoutPumps);
    // Compares the inputs with those of a new document, so a refusal must come before anything is
    // written.
    EXPECT_TRUE(document.FinanceInputs::operator==({}));
}
