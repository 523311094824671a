/*
 * Rates heat pumps for the zones of a loads document, chooses them for the peak loads, and checks
 * when a pump is kept, updated or replaced. The tests put a pump from a test catalogue or one made
 * by hand into a zone, change an input, and call rateZones or one of the functions that choose
 * pumps. The results are then read from the zone's pump. The exact figures depend on the catalogue
 * files in DATA as well as on the code, so a change to either can make these tests fail.
 */
#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "core/loads/PumpSelection.h"

#include <gtest/gtest.h>

class PumpSelection : public testing::Test
{
protected:
    PumpSelection()
    {
        // The folder and the text source are shared by the whole process, so the destructor resets
        // both. The folder has to be set first, because readPumpList gets only the catalogue to
        // fill and no path.
        setProgramFolder(DATA);
        modResource::setTextSource([](Text id) {
            return id == Text::Zone ? "Zone" : id == Text::PumpNotInList ? "pump not found" : "?";
        });
        Catalogue catalogue;
        readPumpList(catalogue);
        pumpCache.emplace(catalogue);
        loads.ZoneList.resize(1);
        // The two peaks lie in different rows of gains, so each side's peak has to be found on its
        // own. An AS036 gets a part load factor of 30 / 35.4 = 0.85 for cooling and 20 / 28.2 =
        // 0.71 for heating.
        loads.ZoneList[0].gains[1][cooling] = 30;
        loads.ZoneList[0].gains[0][heating] = 20;
    }
    ~PumpSelection() override
    {
        setProgramFolder({});
        modResource::setTextSource({});
    }

    // The maker and the series must exist in the test catalogue, as the result is dereferenced
    // unchecked. The reference leads to the cache's own pumps, not to copies.
    const std::vector<pump> &series(const char *maker, const char *name) { return *pumpCache->pumps(maker, name); }
    // Looks the zone up at each call, so it still works after ZoneList was resized or replaced,
    // when a kept reference could dangle.
    Zone &zone() { return loads.ZoneList[0]; }

    // It is optional because the catalogue it is built from is filled only in the constructor's
    // body.
    std::optional<PumpCache> pumpCache;
    LoadsDocument loads;
};

// Returns the name and the number of units. Then follow, for cooling and heating, capacity, power, efficiency, water
// flow, part load factor and the flow on the building's side. The expected values are as calculated by the program:
// they guard against change.
static std::string values(const MiniPump &pump)
{
    const auto row = [&](auto &sides, int decimals) {
        return QString::number(sides[0], 'f', decimals) + "/" + QString::number(sides[1], 'f', decimals) + " ";
    };
    return (QString("%1 %2x ").arg(pump.name).arg(pump.number) + row(pump.capacity, 1) + row(pump.watts, 2)
            + row(pump.efficiency, 2) + row(pump.flowRate, 1) + row(pump.plf, 2) + row(pump.elf, 0))
        .trimmed()
        .toStdString();
}

TEST_F(PumpSelection, ratesASampleZone)
{
    const pump &unit = series("Aldermoor", "Air 2-6")[2];
    // The empty pair of flows stands for the pump's nominal flow, hence 1200/1200 at the end of
    // the expected text.
    SetPumpValues(zone(), unit, 1, loads, {designLoadTemp(loads, 0), {}}, RatingMethod::WholeBuilding);
    EXPECT_EQ(values(zone().pump), "AS036 1x 35.4/28.2 2.52/2.33 4.11/3.54 7.5/5.0 0.85/0.71 1200/1200");
    // The automatic choice must arrive at the same model and figures as the direct rating above.
    ASSERT_TRUE(autoSelectPump(zone(), series("Aldermoor", "Air 2-6"), loads));
    EXPECT_EQ(values(zone().pump), "AS036 1x 35.4/28.2 2.52/2.33 4.11/3.54 7.5/5.0 0.85/0.71 1200/1200");
    EXPECT_EQ(zone().pump.mfgName, "Aldermoor");
    EXPECT_EQ(zone().pump.customPump, 0);
}

TEST_F(PumpSelection, typedPumpValuesUpdateTheirDependentValues)
{
    SetPumpValues(zone(), series("Aldermoor", "Air 2-6")[2], 1, loads, {designLoadTemp(loads, 0), {}},
                  RatingMethod::EachZone);
    MiniPump &pump = zone().pump;
    const double capacity = pump.capacity[cooling];
    // Acts like a user who types a cooling figure: it calls the setter and then rates all zones.
    // The rating must keep what was typed and update only what depends on it.
    const auto type = [&](void (MiniPump::*figure)(int side, double), double value) {
        (pump.*figure)(cooling, value);
        rateZones(loads, *pumpCache, RatingMethod::EachZone);
    };
    type(&MiniPump::enterEfficiencyAndAdaptPower, 5);
    EXPECT_EQ(pump.customPump, 1);
    EXPECT_DOUBLE_EQ(pump.power(cooling), capacity / (5 * BtuPerWh));
    EXPECT_DOUBLE_EQ(pump.plf[cooling], 30 / capacity);
    type(&MiniPump::enterPowerAndAdaptEfficiency, 4);
    EXPECT_DOUBLE_EQ(pump.efficiency[cooling], capacity / (4 * BtuPerWh));
    // The power of 4 was typed before and stays, so the efficiency adapts to the new capacity. The
    // peak of 30 now needs 30 / 20 = 1.5 times what the pump can give, so the peak exceeds it. The
    // pump has no model in the catalogue any more, hence the nullptr.
    type(&MiniPump::enterCapacityAndAdaptEfficiency, 20);
    EXPECT_DOUBLE_EQ(pump.efficiency[cooling], 20 / (4 * BtuPerWh));
    EXPECT_DOUBLE_EQ(pump.plf[cooling], 1.5);
    EXPECT_TRUE(peakExceedsPumps(zone(), cooling, nullptr, loads, RatingMethod::EachZone));

    type(&MiniPump::enterFlowRate, 9);
    type(&MiniPump::enterPartLoadFactor, 0.8);
    // With a peak of 15 and a capacity of 20, a calculated part load factor would be 0.75. The
    // typed 0.8 and the typed flow of 9 have to survive the rating.
    zone().gains[1][cooling] = 15;
    rateZones(loads, *pumpCache, RatingMethod::EachZone);
    EXPECT_EQ(pump.flowRate[cooling], 9);
    EXPECT_EQ(pump.plf[cooling], 0.8);

    clearPump(zone(), loads); // without an entered power, it is calculated from capacity and efficiency
    type(&MiniPump::enterCapacityAndAdaptEfficiency, 40);
    type(&MiniPump::enterEfficiencyAndAdaptPower, 4);
    EXPECT_DOUBLE_EQ(pump.power(cooling), 40 / (4 * BtuPerWh));
    // The flow follows the peak and not the capacity of 40: the peak of 15 is divided by 12 and
    // multiplied by the document's flow rate. That it isn't 9 shows that clearPump also dropped
    // the typed flow.
    EXPECT_DOUBLE_EQ(pump.flowRate[cooling], loads.flowRate * 15 / 12);
}

// Returns a pump that has these capacities at any temperature.
static pump unitOf(double cooling, double heating = 1)
{
    pump unit = NewPump(waterToAir);
    // Only the constant term is set, which is why the temperatures don't matter.
    unit.coefficients.capacity[0] = {cooling, heating};
    return unit;
}

TEST_F(PumpSelection, takesTheFewestUnitsWithTheLeastSurplus)
{
    pump flowSensitive = unitOf(12);
    flowSensitive.flowCf[ratedCapacity][cooling] = 1.1;
    flowSensitive.ratingFlow(firstFlow) = 3;
    flowSensitive.ratingFlow(secondFlow) = 4;
    // The number of units counts first: for a peak of 25, two units of 14 win over three of 10.
    // Then the surplus decides. In "larger on one side" the surpluses are 5 and 10 against 3 and
    // 12, so their sums are equal, but the first pump's larger one is smaller and it is chosen.
    const struct {
        const char *what;
        std::vector<pump> pumps;
        Sides<double> peaks;
        // Holds the index in the list and the number of units, or nothing if no pump fits. A peak
        // of 1001 would take 101 units of 10, which is over the limit.
        std::optional<PumpChoice> choice;
    } cases[] = {
        {"one side", {unitOf(10), unitOf(14)}, {25, 0}, PumpChoice{1, 2}},
        {"too little at the load's flow", {flowSensitive}, {11.8, 0}, PumpChoice{0, 1}},
        {"larger on one side", {unitOf(15, 20), unitOf(13, 22)}, {10, 10}, PumpChoice{0, 1}},
        {"the later of equals", {unitOf(15, 20), unitOf(15, 20)}, {10, 10}, PumpChoice{1, 1}},
        {"a side without load plays no part", {unitOf(15, 0), unitOf(14, -5)}, {10, 0}, PumpChoice{1, 1}},
        {"the ground alone cools", {unitOf(0, 15), unitOf(0, 30)}, {40, 20}, PumpChoice{1, 1}},
        {"only the other pump cools", {unitOf(0, 30), unitOf(25, 30)}, {40, 20}, PumpChoice{1, 2}},
        {"the ground alone cools, and nothing is heated", {unitOf(0, 15)}, {10, 0}, {}},
        {"no load", {unitOf(10)}, {0, 0}, {}},
        {"more than a hundred units", {unitOf(10)}, {1001, 0}, {}},
        {"no pumps", {}, {10, 10}, {}},
    };
    // A cooling capacity of 0 doesn't rule a pump out if no pump in the list cools: for peaks of
    // 40 and 20, one unit with a heating capacity of 30 is enough. As soon as another pump cools
    // with 25, that one is taken, with two units for the 40. Without a heating load, a pump that
    // can't cool has nothing to cover and isn't chosen.
    for (const auto &example : cases) {
        SCOPED_TRACE(example.what);
        // The peaks from the constructor have to go first, or they would count beside those of the
        // case.
        zone().gains = {};
        zone().gains[2] = example.peaks;
        const auto loadSide = [](const pump &) { return LoadSide{{67, 70}}; };
        EXPECT_EQ(AutoFindBestPump(example.pumps, zone(), loads, loadSide), example.choice);
    }
    // A peak of 11 gives a flow of 11 × 3 / 12 = 2.75, which is 0.25 below the first rating flow
    // of 3. The capacity changes by a tenth between the flows 3 and 4, so the factor here is
    // 0.975. 12 × 0.975 = 11.7 leaves 0.7 above the peak.
    EXPECT_NEAR(capacitySurplus(flowSensitive, 1, 0, 11, 90, 3, {}, RatingMethod::EachZone), 0.7, 1e-12);
}

TEST_F(PumpSelection, eachPumpOfASeriesIsTriedAtTheLoadTemperatureOfItsType)
{
    // One unit of either pump covers the peak of 28. The water pump leaves 30 - 28 = 2 over and
    // the air pump 32, so water must win.
    pump air = unitOf(60), water = unitOf(33);
    water.pumpType = waterToWater;
    water.name = "water";
    water.coefficients.capacityCorrection = {{{0, 1}, {1 / 55.0, 0}}}; // the factor is 1 at 55 °F
    loads.inletLoadWaterTemp[cooling] = 50; // lowers the capacity to 30 kBtu/h
    zone().gains = {{{28, 0}}};
    // The first pass leaves 55 in the zone without marking it as typed. The second pass must
    // therefore go back to the document's 50 instead of rating at 55.
    for (const double warmer : {55.0, 50.0}) {
        ASSERT_TRUE(autoSelectPump(zone(), {air, water}, loads));
        EXPECT_EQ(zone().pump.name, "water");
        EXPECT_EQ(zone().pump.elt[cooling], 50);
        zone().pump.elt[cooling] = warmer;
    }
    // Once it is marked as typed, the temperature is kept and used for the rating: 33 × 54 / 55 =
    // 32.4.
    zone().pump.elt[cooling] = 54;
    zone().pump.eltTyped[cooling] = true;
    ASSERT_TRUE(autoSelectPump(zone(), {air, water}, loads));
    EXPECT_EQ(zone().pump.elt[cooling], 54);
    EXPECT_NEAR(zone().pump.capacity[cooling], 32.4, 1e-9);
    ASSERT_TRUE(autoSelectPump(zone(), {air}, loads)); // a temperature of water doesn't apply to air
    EXPECT_EQ(zone().pump.elt[cooling], 67);
}

TEST_F(PumpSelection, aLoadTemperatureInAFileCountsAsTypedIfTheZoneHasAHeatPump)
{
    const pump air = unitOf(60);
    zone().gains = {{{28, 0}}};
    // Files can have any temperature for a zone without a heat pump. The user can't have typed it.
    clearPump(zone(), loads);
    loads.inletLoadAirTemp[cooling] = 75;
    // The zone has no heat pump here, so nothing counts as typed and the choice takes the
    // document's new 75.
    guessWhichPumpValuesWereTyped(loads);
    ASSERT_TRUE(autoSelectPump(zone(), {air}, loads));
    EXPECT_EQ(zone().pump.elt[cooling], 75);
    // A temperature stays typed when the user enters other values of the pump by hand.
    zone().pump.elt[cooling] = 80;
    zone().pump.turnIntoCustomPump();
    // Now the zone has a pump whose 80 differs from the document's 75. It counts as typed, so
    // choosing a pump leaves it alone.
    guessWhichPumpValuesWereTyped(loads);
    ASSERT_TRUE(autoSelectPump(zone(), {air}, loads));
    EXPECT_EQ(zone().pump.elt[cooling], 80);
}

TEST_F(PumpSelection, aTypedNameChoosesAModelOfTheSeriesOrEndsTheUseOfTheCatalogue)
{
    const auto type = [&](const char *name) {
        switchToNamedPumpOrRename(zone(), name, loads, *pumpCache, RatingMethod::EachZone);
        rateZones(loads, *pumpCache, RatingMethod::EachZone);
        return values(zone().pump);
    };
    SetPumpValues(zone(), series("Aldermoor", "Air 2-6")[2], 2, loads, {{66, 71}, {1100, 1000}},
                  RatingMethod::EachZone);
    // The change of model keeps the two units but replaces the flows of 1100 and 1000 with the
    // nominal 1400 of the new model. The part load factor is for both units together: 30 / 79.7 =
    // 0.38.
    EXPECT_EQ(type("AS042"), "AS042 2x 79.7/63.7 6.21/5.44 3.76/3.43 7.5/5.0 0.38/0.31 1400/1400");
    const MiniPump before = zone().pump;
    // No model has this name, so the pump becomes a custom one and keeps the figures of the AS042.
    type("WP 1.02");
    EXPECT_EQ(zone().pump.customPump, 1);
    EXPECT_EQ(zone().pump.capacity, before.capacity);
    EXPECT_EQ(zone().pump.watts, before.watts);
    // A pump from the catalogue would get another capacity at these temperatures. The custom one
    // is neither rated anew nor replaced, and no message is given for it.
    loads.inletTemp = {95, 35};
    EXPECT_EQ(rateOrReplacePumps(loads, *pumpCache, RatingMethod::EachZone), QStringList());
    EXPECT_EQ(zone().pump.name, "WP 1.02");
    EXPECT_EQ(zone().pump.capacity, before.capacity);

    zone().pump.enterCapacityAndAdaptEfficiency(cooling, 50);
    type("AS042"); // a pump with a typed capacity keeps it, even with a model's name
    EXPECT_EQ(zone().pump.customPump, 1);
    EXPECT_EQ(zone().pump.capacity[cooling], 50);
}

TEST_F(PumpSelection, aTypedNameChoosesAModelHoweverTheZoneHasLostItsSeries)
{
    // This is the maker followed directly by the name of the series. It tells where to look a
    // typed name up when the zone's pump no longer names a series.
    loads.activeSeries = "AldermoorAir 2-6";
    // Both have the name of a model but no series. Only the second has capacities, and these
    // decide whether the pump counts as entered by hand.
    const MiniPump ownWithoutRatings{.name = "AS036"}, fromFile{.name = "AS036", .capacity = {40, 40}};
    const struct {
        const char *what, *typed;
        std::function<void()> lose;
        bool chosen;
    } cases[] = {
        {"cleared", "AS036", [&] { clearPump(zone(), loads); }, true},
        {"unknown name", " as036 ",
         [&] { switchToNamedPumpOrRename(zone(), "AS0366", loads, *pumpCache, RatingMethod::EachZone); }, true},
        {"number of units", "as036", [&] { zone().pump.turnIntoCustomPump(); }, true},
        {"the same name in another series before", "AS036", [&] { zone().pump = ownWithoutRatings; }, true},
        {"a capacity that was taken back", "AS036",
         [&] {
             clearPump(zone(), loads);
             // A capacity of 0 takes the typed one back, so nothing entered by hand is left that
             // would have to be kept.
             zone().pump.enterCapacityAndAdaptEfficiency(cooling, 0);
         },
         true},
        {"entered by hand in a file", "AS036",
         [&] {
             zone().pump = fromFile;
             guessWhichPumpValuesWereTyped(loads);
         },
         false},
    };
    for (const auto &example : cases) {
        SCOPED_TRACE(example.what);
        // Starts with an AS024, so the AS036 expected at the end can't be a leftover from this
        // line.
        SetPumpValues(zone(), series("Aldermoor", "Air 2-6")[0], 2, loads, {}, RatingMethod::EachZone);
        example.lose();
        switchToNamedPumpOrRename(zone(), example.typed, loads, *pumpCache, RatingMethod::EachZone);
        // A customPump of 0 means that the pump comes from the catalogue. The name is compared
        // without regard to case or outer blanks, and the zone gets the catalogue's spelling.
        EXPECT_EQ(zone().pump.customPump == 0, example.chosen);
        EXPECT_EQ(zone().pump.name, "AS036");
    }
}

TEST_F(PumpSelection, aPumpsFiguresFollowAllThatTheyDependOn)
{
    SetPumpValues(zone(), series("Aldermoor", "Air 2-6")[0], 2, loads, {{67, 70}, {}}, RatingMethod::EachZone);
    const LoadsDocument before = loads;
    // The figures can be checked against each other. A load of 50 in another row becomes the peak:
    // the flow is 50 / 12 × 3 = 12.5 and the part load factor 50 / 47.7 = 1.05. Three units share
    // the flow of 7.5, which is 2.5 for each, as with two units at a flow rate of 2. Both cases
    // therefore have the same efficiencies, 3.84/3.49.
    const struct {
        const char *what;
        std::function<void()> edit;
        const char *figures;
    } cases[] = {
        {"nothing", [] {},
         "AS024 2x 46.8/37.1 3.45/3.09 3.98/3.52 7.5/5.0 0.64/0.54 800/800"},
        {"a load", [&] { zone().gains[0][cooling] = 50; },
         "AS024 2x 47.7/37.1 3.28/3.09 4.26/3.52 12.5/5.0 1.05/0.54 800/800"},
        {"the inlet temperature", [&] { loads.inletTemp[cooling] = 95; },
         "AS024 2x 45.5/37.1 3.70/3.09 3.61/3.52 7.5/5.0 0.66/0.54 800/800"},
        {"the flow", [&] { loads.flowRate = 2; },
         "AS024 2x 46.3/36.7 3.53/3.08 3.84/3.49 5.0/3.3 0.65/0.55 800/800"},
        {"the number of units", [&] { zone().pump.number = 3; },
         "AS024 3x 69.5/55.0 5.30/4.61 3.84/3.49 7.5/5.0 0.43/0.36 800/800"},
        {"the load's temperature", [&] { zone().pump.elt = {73, 65}; },
         "AS024 2x 51.0/37.5 3.51/2.94 4.26/3.74 7.5/5.0 0.59/0.53 800/800"},
        {"the load's flow", [&] { zone().pump.elf = {640, 800}; },
         "AS024 2x 45.8/37.1 3.38/3.09 3.98/3.52 7.5/5.0 0.65/0.54 640/800"},
    };
    for (const auto &example : cases) {
        // Each case starts from the same document, so its figures show the effect of a single
        // edit.
        loads = before;
        example.edit();
        rateZones(loads, *pumpCache, RatingMethod::EachZone);
        EXPECT_EQ(values(zone().pump), example.figures) << example.what;
    }
}

TEST_F(PumpSelection, zonesFollowAPumpThatWasCorrectedInTheCatalogue)
{
    const pump &air = series("Aldermoor", "Air 2-6")[2], &water = series("Tarnbeck", "Water 2-25")[2];
    const struct {
        const char *what;
        const pump &now;
        int formerType;
        double formerFlow; // on the building's side
        Sides<double> elt, elf;
    } cases[] = {
        {"25 L/min", water, waterToWater, 25 / 3.785412, {66, 71}, {water.nominalFlow, 4}},
        {"500 L/s", air, waterToAir, 500 * 2.11888, {66, 71}, {air.nominalFlow, 4}},
        {"water", air, waterToWater, 9, loads.inletLoadAirTemp, {air.nominalFlow, air.nominalFlow}},
    };
    for (const auto &[what, now, formerType, formerFlow, elt, elf] : cases) {
        // The copy keeps the name of the model, so the next rating finds the present entry of the
        // catalogue and has to notice what differs.
        pump former = now;
        former.pumpType = formerType;
        former.nominalFlow = formerFlow;
        // The flow of 0 makes the zone take the former nominal flow, while 4 is a flow of its own.
        // After the rating, the first follows the present nominal flow and the 4 stays. If the
        // type has changed, the temperatures and both flows are replaced, as those for water mean
        // nothing for air.
        SetPumpValues(zone(), former, 2, loads, {{66, 71}, {0, 4}}, RatingMethod::EachZone);
        rateZones(loads, *pumpCache, RatingMethod::EachZone);
        EXPECT_EQ(zone().pump.elt, elt) << what;
        EXPECT_EQ(zone().pump.elf, elf) << what;
        EXPECT_EQ(zone().pump.number, 2) << what;
    }
}

TEST_F(PumpSelection, theLoadFlowChangesWhatAPumpCanCover)
{
    const auto exceeds = [&](RatingMethod method) {
        return peakExceedsPumps(zone(), cooling, LOGetActivePump(zone().pump, *pumpCache), loads, method);
    };
    // This is just within reach of an AS036, which gives 35.4 at a peak of 30, so a lower flow is
    // enough to make it too small.
    zone().gains[1][cooling] = 35;
    ASSERT_TRUE(autoSelectPump(zone(), series("Aldermoor", "Air 2-6"), loads));
    EXPECT_FALSE(exceeds(RatingMethod::EachZone));
    zone().pump.elf[cooling] = 700; // cfm; the nominal flow is 1200
    rateZones(loads, *pumpCache, RatingMethod::EachZone);
    EXPECT_GT(zone().pump.plf[cooling], 1);
    EXPECT_TRUE(exceeds(RatingMethod::EachZone));
    EXPECT_FALSE(exceeds(RatingMethod::WholeBuilding)); // ignores this flow
    // Unlike rateZones, which only reports a factor above 1, this call takes a larger model.
    rateOrReplacePumps(loads, *pumpCache, RatingMethod::EachZone);
    EXPECT_EQ(zone().pump.name, "AS042");
    EXPECT_LT(zone().pump.plf[cooling], 1);
}

TEST_F(PumpSelection, updatingChoosesOnlyWhatItIsToChoose)
{
    const pump &unit = series("Aldermoor", "Air 2-6")[2];
    SetPumpValues(zone(), unit, 1, loads, {{66, 71}, {1100, 1000}}, RatingMethod::EachZone);
    // The copies differ only in what is set below: a custom pump, an unknown series, an unknown
    // model, and an unknown series in a zone without loads.
    loads.ZoneList.resize(5, zone());
    loads.ZoneList[1].pump.customPump = 1;
    loads.ZoneList[2].pump.seriesName = "Gone";
    loads.ZoneList[3].pump.name = "Gone";
    loads.ZoneList[4] = loads.ZoneList[2];
    loads.ZoneList[4].gains = {}; // without loads, no pump is chosen
    loads.ZoneList[2].name = "Zone 3";
    loads.ZoneList[3].name = "Zone 5";
    for (int unknown : {1, 2, 3, 4})
        loads.ZoneList[unknown].pump.curves.clear();
    // Taken after the zones are prepared and before the temperatures change, so it serves both for
    // comparison and as the start of the second half.
    const LoadsDocument before = loads;
    loads.inletTemp = {125, 25};

    // Stays valid when loads is assigned below, because it refers to the member and not to its
    // elements.
    const std::vector<Zone> &zones = loads.ZoneList;
    // For the whole building, pumps are rated but not replaced. The first zone therefore keeps its
    // AS036 with less capacity, and both the unknown series and the unknown model are reported.
    EXPECT_EQ(rateOrReplacePumps(loads, *pumpCache, RatingMethod::WholeBuilding),
              (QStringList{"Zone 3 pump not found", "Zone 5 pump not found"}));
    EXPECT_EQ(zones[0].pump.name, "AS036");
    EXPECT_LT(zones[0].pump.capacity[cooling], before.ZoneList[0].pump.capacity[cooling]);
    EXPECT_EQ(zones[0].pump.elf, (Sides<double>{1100, 1000}));
    for (int untouched : {1, 2, 3, 4})
        EXPECT_EQ(zones[untouched], before.ZoneList[untouched]);

    loads = before;
    loads.inletTemp = {125, 25};
    // Zone by zone, a model can be chosen from a series that is known, so the unknown model is
    // replaced and only the missing series is left to report.
    EXPECT_EQ(rateOrReplacePumps(loads, *pumpCache, RatingMethod::EachZone), QStringList{"Zone 3 pump not found"});
    EXPECT_EQ(zones[0].pump.name, "AS042"); // at these temperatures AS036 is too small
    EXPECT_EQ(zones[0].pump.elt, (Sides<double>{66, 71}));
    // The temperatures are kept, but the flows of 1100 and 1000 belonged to the AS036 and give way
    // to the nominal flow of the AS042.
    EXPECT_EQ(zones[0].pump.elf, (Sides<double>{1400, 1400}));
    EXPECT_EQ(zones[3].pump.name, "AS042");
    EXPECT_EQ(zones[1], before.ZoneList[1]);
}

TEST_F(PumpSelection, zonesThatAreReadAgainKeepThePumpsOfTheirDesignWhereTheseCoverTheLoad)
{
    const auto chosen = [](const Zone &zone) { return zone.pump.name + ' ' + QString::number(zone.pump.number); };
    const pump &unit = series("Aldermoor", "Air 2-6")[2]; // an AS036
    SetPumpValues(zone(), unit, 1, loads, {{66, 71}, {}}, RatingMethod::EachZone);
    loads.ZoneList.resize(4, zone());
    // The titles tell which zone of the design belongs to which zone of the file.
    for (int i = 0; i < 4; ++i)
        loads.ZoneList[i].title = "ABCD"[i];
    loads.ZoneList[0].gains[1][cooling] = 50; // too much, as the engineer knows
    // Copied before the loads of B and C rise, so only A has its excessive load in the design as
    // well. That is why A keeps its pump and C doesn't.
    std::vector<Zone> design = loads.ZoneList;
    design[1].pump.number = 2;
    design[3].pump.number = 3;

    loads.ZoneList[1].gains[1][cooling] = 60; // fits into two
    loads.ZoneList[2].gains[1][cooling] = 60;
    const LoadsDocument file = loads;
    // B gets its two units back, which cover 60. C has one AS036 in the design, which is too
    // small, and gets an AS072 at the temperatures it had. D returns to three units.
    restorePumpsOrReplaceTooSmall(loads, design, *pumpCache, RatingMethod::EachZone);
    EXPECT_EQ(chosen(loads.ZoneList[0]), "AS036 1");
    EXPECT_EQ(chosen(loads.ZoneList[1]), "AS036 2");
    EXPECT_EQ(chosen(loads.ZoneList[2]), "AS072 1");
    EXPECT_EQ(loads.ZoneList[2].pump.elt, (Sides<double>{66, 71}));
    EXPECT_EQ(chosen(loads.ZoneList[3]), "AS036 3");

    loads = file;
    loads.ZoneList.erase(loads.ZoneList.begin()); // the others move up
    restorePumpsOrReplaceTooSmall(loads, design, *pumpCache, RatingMethod::EachZone);
    // D is now at index 2, where the design has C with one unit. Three units show that the zones
    // are matched by title and not by position.
    EXPECT_EQ(chosen(loads.ZoneList[2]), "AS036 3");

    // A series for houses that are cooled without heat pumps: a larger cooling load changes nothing.
    for (const pump &model : series("Aldermoor", "Air 2-6")) {
        // This changes the pumps in the cache itself, so it has to stay at the end of the test.
        // Other tests aren't affected, because each fixture builds its own cache.
        for (Sides<double> &term : const_cast<pump &>(model).coefficients.capacity)
            term[cooling] = 0;
    }
    loads.ZoneList = {design[3]};
    loads.ZoneList[0].gains[1][cooling] = 200;
    restorePumpsOrReplaceTooSmall(loads, {design[3]}, *pumpCache, RatingMethod::EachZone);
    EXPECT_EQ(chosen(loads.ZoneList[0]), "AS036 3");
}
