#include "core/design/HybridSystem.h"
#include "core/loads/DailyLoad.h"

#include <gtest/gtest.h>

using namespace modCalculations;

static Zone zone(const std::array<double, 4> &coolingLoads, double days, double capacity, double watts, int hours)
{
    Zone made;
    for (int block = 0; block < 4; ++block)
        made.gains[block][cooling] = coolingLoads[block];
    made.days = days;
    made.hours[cooling] = hours;
    made.pump.capacity[cooling] = capacity;
    made.pump.watts[cooling] = watts;
    return made;
}

TEST(ZoneLoads, addUpToThePeakOfTheFirstLargestBlock)
{
    const Zones zones{zone({10, 20, 20, 5}, 7, 16, 1.2, 1000), zone({0, 5, 5, 0}, 5, 20, 1.8, 2000)};
    const BlockLoads loads = SumZoneLoads(zones);
    EXPECT_EQ(loads.blockLoad, (BlockValues{{{10, 0}, {25, 0}, {25, 0}, {5, 0}}}));
    EXPECT_EQ(loads.peakLoad, (Sides<double>{25, 0}));
    EXPECT_EQ(loads.peakBlock, (Sides<int>{1, 0}));

    const PumpCapacities pumps = CalculatePumpCapacities(zones, loads.peakBlock);
    EXPECT_DOUBLE_EQ(pumps.peakDemand[cooling], 1.2 + 1.8 * 0.25); // the first pump draws at most its full power
    EXPECT_EQ(pumps.totalCapacity, (Sides<double>{36, 0}));

    const DailyLoads days = CalculateDailyLoadsAndLoadFactors(zones, loads.peakLoad, designMonthFactor);
    EXPECT_DOUBLE_EQ(days.dailyLoad[cooling], 4 * 50 + 12 * 5 + 24 * 5 * 2 * 2000 / 8760.0); // by its day, by its year
    EXPECT_DOUBLE_EQ(days.loadFactor[cooling], days.dailyLoad[cooling] / 600);
    EXPECT_EQ(days.loadFactor[heating], 0);

    ExtraPower extraKW;
    extraKW.fill(9); // the powers at the shafts, which are ignored
    extraKW[circulationPumps] = 0.2;
    extraKW[additionalPower] = 0.15;
    extraKW[towerPump] = 1;
    extraKW[towerFan] = 2;
    const SeasonalCOP cop = CalculateSeasonalCOP(zones, loads.peakLoad, pumps.peakDemand, extraKW, {});
    EXPECT_NEAR(cop.pumpCOP[cooling], 3.517, 1e-3);
    EXPECT_EQ(cop.pumpCOP[heating], 0);
    EXPECT_DOUBLE_EQ(cop.systemCOP[cooling], 25 / 3.412 / 2);
    const HybridShare tower{{30, 0}, {}};
    EXPECT_DOUBLE_EQ(
        CalculateSeasonalCOP(zones, loads.peakLoad, pumps.peakDemand, extraKW, tower).systemCOP[cooling],
        25 / 3.412 / 5);

    EXPECT_DOUBLE_EQ(CalculateLoadTonHours(zones)[1][0], 2000 * 5 / 12.0);
    EXPECT_EQ(SumZoneLoads({}).peakLoad, (Sides<double>{}));
}

// The design month can't have less load than the mean of the year suggests.
TEST(ZoneLoads, ofADesignMonthAreNeverMilderThanTheYear)
{
    const auto house = [](int hours, double days = 7) { return zone({0, 10, 0, 0}, days, 0, 0, hours); };
    // Adds monthly loads that give 2015.3 full-load hours at a peak of 10 kBtu/h, and 100 kBtu a day in July.
    const auto withMonths = [](Zone zone, int side = cooling) {
        for (int month = 0; month < 12; ++month)
            zone.totalLoads[month][side] = month == 6 ? 3100 : 1550 + 3 / 11.0;
        return zone;
    };
    // Makes the monthly loads those of a smaller building with a peak of its own.
    const auto ofHalfTheSize = [](Zone zone) {
        for (int month = 0; month < 12; ++month) {
            zone.totalLoads[month][cooling] /= 2;
            zone.peakLoads[month][cooling] = 5000;
        }
        return zone;
    };
    Zone halfTyped = house(2015);
    halfTyped.totalLoads[0][cooling] = 100;
    const double year = 2015 / 8760.0;
    const struct {
        const char *what;
        Zones zones;
        double loadFactor;
        double seasonalFactor = designMonthFactor;
    } cases[] = {
        {"few hours", {house(500)}, 4 / 24.0},
        {"many hours", {house(2015)}, 2 * year},
        {"five days a week", {house(2015, 5)}, 2 * year},
        {"most of the year", {house(6000)}, 1},
        {"a little at night", {zone({0, 0, 10, 1}, 7, 0, 0, 2015)}, 2 * year},
        {"another block by day", {zone({1, 10, 0, 0}, 7, 0, 0, 2015)}, 2 * year},
        {"a whole day, but few of them", {zone({10, 10, 10, 0}, 1, 0, 0, 2015)}, 2 * year},
        {"a peak at night", {zone({0, 0, 0, 10}, 7, 0, 0, 6000)}, 1},
        {"a warm day", {zone({8, 10, 8, 6}, 7, 0, 0, 2015)}, (26 * 4 + 6 * 12) / 240.0},
        {"the coldest weeks", {house(2015)}, 3 * year, coldestWeeksFactor},
        {"months", {withMonths(house(2015))}, 100 / 240.0},
        {"months, in a trench", {withMonths(house(2015))}, 100 / 240.0, coldestWeeksFactor},
        {"months of a smaller building", {ofHalfTheSize(withMonths(house(2015)))}, 100 / 240.0},
        {"months and somewhat more hours", {withMonths(house(2400))}, 100 / 240.0},
        {"months and many more hours", {withMonths(house(3000))}, 2 * 3000 / 8760.0},
        {"months and far fewer hours", {withMonths(house(1500))}, 2 * 1500 / 8760.0},
        {"months with more than the peak gives", {withMonths(zone({0, 4, 0, 0}, 7, 0, 0, 5038))}, 4 / 10.0},
        {"months that were half typed", {halfTyped}, 2 * year},
        {"months without hours", {withMonths(house(0))}, 4 / 24.0},
        {"months of the other side", {withMonths(house(2015), heating)}, 2 * year},
        {"months in a pond", {withMonths(house(2015))}, 4 / 24.0, 0},
        {"two zones", {house(2190), zone({10, 0, 0, 0}, 7, 0, 0, 500)}, (120 + 40) / 240.0},
        {"more than the peak all day", {house(8760), zone({0, 0, 10, 10}, 7, 0, 0, 0)}, 1},
    };
    for (const auto &example : cases)
        EXPECT_DOUBLE_EQ(
            CalculateDailyLoadsAndLoadFactors(example.zones, {10, 0}, example.seasonalFactor).loadFactor[cooling],
            example.loadFactor) << example.what;
}

TEST(ZoneLoads, takeThePowerOfAPumpFromItsEfficiencyWhereItWasNotGiven)
{
    Zone cooled = zone({24, 0, 0, 0}, 7, 34.12, 0, 1000);
    cooled.pump.efficiency[cooling] = 4;
    EXPECT_DOUBLE_EQ(CalculatePumpCapacities({cooled}, {}).peakDemand[cooling], 24 / 3.412 / 4);
    cooled.pump.watts[cooling] = 3.412;
    EXPECT_DOUBLE_EQ(CalculatePumpCapacities({cooled}, {}).peakDemand[cooling], 2.4);

    Zone heatedOnly = zone({}, 7, 0, 1.2, 0); // its cooling capacity was typed as 0
    EXPECT_DOUBLE_EQ(CalculatePumpCapacities({cooled, heatedOnly}, {}).pumpCOP[cooling], 34.12 / 3.412 / 3.412);
}

TEST(HybridSystem, takesItsShareOfThePeakAndOfTheYear)
{
    const std::vector<Sides<double>> tonHours{{6000, 5000}, {4000, 0}};
    HybridInputs in{.peakLoad = {120, 60}, .unreducedPeakLoad = {120, 60}, .pumpCOP = {4, 3}};
    const HybridSystem none = CalculateHybridSystem(tonHours, in);
    EXPECT_EQ(none.annualLoadTonHours, (Sides<double>{10000, 5000}));
    EXPECT_NEAR(none.annualGroundLoad, (-12500 + 10000 / 3.0) * 12 / 8760, 1e-9);
    EXPECT_EQ(none.leastCondenserCapacity, 0);

    in.peakLoad = {84, 60};
    in.share.hybridPercent = {30, 0};
    const HybridSystem tower = CalculateHybridSystem(tonHours, in);
    EXPECT_NEAR(tower.annualGroundLoad, (-12500 * 0.7 + 10000 / 3.0) * 12 / 8760, 1e-9);
    EXPECT_EQ(tower.leastCondenserCapacity, 36);
    EXPECT_EQ(tower.boilerCapacity, 0);

    in.share.peakOnly = {true, false};
    EXPECT_DOUBLE_EQ(CalculateHybridSystem(tonHours, in).annualGroundLoad, none.annualGroundLoad);
}

TEST(LoopFlow, leavesThePumpsWarmerInCoolingAndColderInHeating)
{
    const LoopFlow flow = CalculateFlowAndOutletTemperatures({60, 60}, 3, {90, 40}, {4, 4}, 62.4, 1);
    EXPECT_EQ(flow.systemFlowRate, (Sides<double>{15, 15}));
    EXPECT_NEAR(flow.outletTemp[cooling], 99.81, 5e-3);
    EXPECT_NEAR(flow.outletTemp[heating], 40 - 46352 / (15 * 0.1337 * 62.4 * 60), 1e-9);
    EXPECT_EQ(CalculateFlowAndOutletTemperatures({0, 60}, 3, {90, 40}, {4, 4}, 62.4, 0).outletTemp,
              (Sides<double>{90, 40}));
}
