/*
 * Sizes the circuits and headers of a pond design and checks lengths, temperatures, head losses,
 * flow limits and notices. pond() builds a design with load on both sides, and the tests change
 * the inputs they are about. calculateSurfaceWater returns a run and leaves the document as it
 * was; storeRunAndUpdateInputs then puts the results into it and may lower the number of circuits.
 * Two tables at the end check the circuit curves and the soil temperature by themselves.
 */
#include "core/design/surfacewater/CircuitCurves.h"
#include "core/design/surfacewater/HeaderSoil.h"
#include "core/design/surfacewater/SurfaceWaterRun.h"

#include <functional>
#include <gtest/gtest.h>

// Returns the design of a boathouse on a pond, with a single zone.
static SurfaceWaterDocument pond(const std::function<void(SurfaceWaterDocument &)> &change = [](auto &) {})
{
    SurfaceWaterDocument document;
    Zone zone;
    // Cooling peaks at 120 and heating at 96, in different blocks. That is 10 and 8 tons, so 3 gpm
    // per ton gives flows of 30 and 24.
    zone.gains = {{{70, 40}, {120, 20}, {90, 30}, {20, 96}}};
    zone.pump.capacity = {130, 100};
    zone.pump.watts = {8, 7};
    document.ZoneList = {zone};
    document.parallelLoops = {12, 4};
    document.loopHeadLoss = {1.5, 2};
    document.headers[0].headerHeadLoss = {2, 2.5};
    change(document);
    return document;
}

// As calculated by the program: guards against change.
TEST(SurfaceWaterRun, sizesCircuitsAndHeaders)
{
    const struct {
        const char *name;
        std::function<void(SurfaceWaterDocument &)> change;
        Sides<double> totalLength, approachTemp, outletTemp, loopLoss, headerLoss;
        Sides<int> maxParallelLoops;
    } rows[] = {
        {"coils", [](auto &d) { d.extraEqvLength = 30; },
         {3397.1679, 3811.5009}, {8.662478, -3.22712}, {64.66868, 29.91769}, {5.54575, 19.6575}, {4, 5}, {10, 5}},
        {"slinkies on branches",
         [](auto &d) {
             d.flowRate = 2.5;
             d.loopStyle = slinkyCircuits;
             d.loopPipeSize = 3;
             d.headers[0].headerLines = 2;
             d.headers[0].headerLength = {0, 40};
             d.headers[1].headerLines = 3;
             d.headers[1].headerLength = {60, 25};
             d.headers[1].headerHeadLoss = {1, 1.5};
         },
         {3180.5341, 2887.1099}, {7.521271, -3.390439}, {66.60241, 28.70123}, {5.9635, 14.43555}, {3.3, 4.55}, {8, 4}},
        {"far from the water's temperature",
         [](auto &d) {
             d.inletTemp = {85, 32};
             d.headers[0].headerLength = {0, 0};
         },
         {1499.9937, 2189.2759}, {39, -7.2}, {94.66868, 25.91769}, {2.24999, 10.94638}, {0, 0}, {10, 5}},
    };
    for (const auto &row : rows) {
        SurfaceWaterDocument document = pond(row.change);
        SurfaceWaterRun run = calculateSurfaceWater(document);
        EXPECT_TRUE(run.notices.empty()) << row.name;
        storeRunAndUpdateInputs(document, std::move(run));
        const SurfaceWaterResults &results = document.results;
        for (int side : {cooling, heating}) {
            EXPECT_NEAR(results.totalLength[side], row.totalLength[side], 1e-3) << row.name << side;
            EXPECT_NEAR(results.approachTemp[side], row.approachTemp[side], 1e-5) << row.name << side;
            EXPECT_TRUE(results.approachConverged[side]) << row.name << side;
            EXPECT_NEAR(document.typedTemperatures().outletTemp[side], row.outletTemp[side], 1e-4) << row.name << side;
            // Follows from the length of one circuit, its extra length and the loss per 100 ft:
            // for the coils in cooling, (3397.17 / 10 + 30) * 1.5 / 100 = 5.546. The divisor is
            // the number of circuits after the cut, not the 12 entered.
            EXPECT_NEAR(results.loopLoss[side], row.loopLoss[side], 1e-4) << row.name << side;
            // Header lengths count twice, for the way out and back: with branches, cooling loses 2
            // * 40 / 100 * 2 + 2 * 85 / 100 * 1 = 3.3.
            EXPECT_NEAR(results.headerLoss[side], row.headerLoss[side], 1e-9) << row.name << side;
        }
        EXPECT_EQ(results.maxParallelLoops, row.maxParallelLoops) << row.name;
        // The 12 entered for cooling exceed the limit of 10 or 8 and are cut to it; heating's 4
        // stay, since its limit is 5 or 4.
        EXPECT_EQ(document.parallelLoops, (Sides<int>{row.maxParallelLoops[cooling], 4}))
            << row.name; // as many as get their minimum flow
        const auto &[forCooling, forHeating] = results.totalLength;
        EXPECT_EQ(results.heatCoolIndex, forCooling > forHeating ? cooling : heating) << row.name;
    }
}

TEST(SurfaceWaterRun, keepsTheCircuitsOfASideWithoutLoadAndOfRefusedLoads)
{
    for (const bool residential : {false, true}) {
        SurfaceWaterDocument document = pond([&](auto &d) {
            // Without load there is no flow to divide, and 201 is beyond what a Residential design
            // accepts. The 12 circuits must survive both, though the full load of 120 would cut
            // them to 10.
            for (Sides<double> &gain : d.ZoneList[0].gains)
                gain = {residential ? 201.0 : 0.0, gain[heating]};
        });
        document.residential = residential;
        storeRunAndUpdateInputs(document, calculateSurfaceWater(document));
        EXPECT_EQ(document.results.noSideFailed(), !residential);
        EXPECT_EQ(document.parallelLoops, (Sides<int>{12, 4}));
    }
}

TEST(SurfaceWaterRun, givesEachCircuitItsLeastFlow)
{
    // The flow of 30 over the least flow, rounded down, gives the most circuits: 30 / 2.8 = 10.7
    // allows 10. The limit is at least 1, even for 31, and at most 32767. With a least flow of 0
    // it is the entered number. 30 / 7.5007 = 3.9996 still counts as 4, while 30 / 7.54 = 3.98
    // gives 3.
    const struct {
        double minflowRate;
        int entered, most, used;
    } rows[] = {{2.8, 12, 10, 10}, {2.8, 6, 10, 6},   {31, 12, 1, 1},  {30, 12, 1, 1},
                {0, 12, 12, 12},   {7.5007, 4, 4, 4}, {7.54, 4, 3, 3}, {1e-9, 12, 32767, 12}};
    for (const auto &row : rows) {
        SurfaceWaterDocument document = pond();
        document.minflowRate[cooling] = row.minflowRate;
        document.parallelLoops[cooling] = row.entered;
        storeRunAndUpdateInputs(document, calculateSurfaceWater(document));
        EXPECT_EQ(document.results.maxParallelLoops[cooling], row.most) << row.minflowRate;
        EXPECT_EQ(document.parallelLoops[cooling], row.used) << row.minflowRate;
        EXPECT_DOUBLE_EQ(headerFlows(document).circuitFlowRate[cooling], 30.0 / row.used) << row.minflowRate;
    }
}

TEST(SurfaceWaterRun, marksAnApproachThatDoesNotSettle)
{
    SurfaceWaterDocument document = pond([](auto &d) {
        // A quarter of a ton on each side moves just 0.75 gpm through 100 ft of header in water,
        // so the header has a strong effect on the fluid's temperature.
        d.ZoneList[0].gains = {{{3, 3}}};
        d.headers[0].headerLength = {100, 0};
    });
    const SurfaceWaterResults results = calculateSurfaceWater(document).results;
    EXPECT_EQ(results.approachConverged, (Sides<bool>{false, false}));
    EXPECT_NEAR(results.approachTemp[cooling], -13, 1e-9);
    EXPECT_NEAR(results.approachTemp[heating], -1.733333, 1e-6);
}

TEST(SurfaceWaterRun, showsNoLengthForASideThatCannotBeComputed)
{
    SurfaceWaterDocument document = pond([](auto &d) {
        d.headers[0].headerLength = {0, 0};
        d.loopWaterTemperature[cooling] = d.inletTemp[cooling];
        d.flowRate = 1e300; // inlet and outlet get as warm as the water
    });
    const SurfaceWaterRun failed = calculateSurfaceWater(document);
    EXPECT_EQ(failed.results.totalLength[cooling], 0);
    EXPECT_GT(failed.results.totalLength[heating], 1);
    EXPECT_EQ(failed.notices, (std::vector<Notice>{{Text::CoolingInletBelowWater, {}, Notice::Warning}}));

    const SurfaceWaterRun tooWarm = calculateSurfaceWater(pond([](auto &d) { d.inletTemp[heating] = 40; }));
    EXPECT_EQ(tooWarm.results.totalLength[heating], 0);
    EXPECT_EQ(tooWarm.notices, (std::vector<Notice>{{Text::HeatingInletAboveWater, {}, Notice::Warning}}));

    const SurfaceWaterRun warmedOnTheWay =
        calculateSurfaceWater(pond([](auto &d) { // the fluid leaves the circuits colder than the water
            d.headers[primaryHeader].headerLength = {0, 0};
            d.headers[primaryHeader].headerWaterTemperature[cooling] = 75;
            d.headers[primaryHeader].headerLength[inWater] = 1500;
        }));
    // The approach keeps its negative value as a result, while the length is set to 0.
    EXPECT_LT(warmedOnTheWay.results.approachTemp[cooling], 0);
    EXPECT_EQ(warmedOnTheWay.results.totalLength[cooling], 0);
    EXPECT_EQ(warmedOnTheWay.notices[0], (Notice{Text::CoolingInletBelowWater, {}, Notice::Warning}));

    // 70 kW are about 239 kBtu/h, more than the heating capacity of 100, so nothing would be left
    // to take from the water.
    const SurfaceWaterRun tooMuchPower =
        calculateSurfaceWater(pond([](auto &d) { d.ZoneList[0].pump.watts = {8, 70}; }));
    EXPECT_EQ(tooMuchPower.results.totalLength[heating], 0);
    EXPECT_EQ(tooMuchPower.results.failed, (Sides<bool>{false, true}));
    EXPECT_EQ(tooMuchPower.notices.size(), 1u);

    // The cooling inlet of this document still equals the water's temperature, but without load
    // that gives no notice.
    document.ZoneList[0].gains = {{{0, 40}}}; // nothing to cool
    const SurfaceWaterRun heatingOnly = calculateSurfaceWater(document);
    EXPECT_EQ(heatingOnly.results.totalLength[cooling], 0);
    EXPECT_TRUE(heatingOnly.notices.empty());

    // Loads beyond the Residential limit fail both sides, even cooling, which has no load.
    document.ZoneList[0].gains = {{{0, 224}}};
    document.residential = true;
    const SurfaceWaterRun beyond = calculateSurfaceWater(document);
    EXPECT_EQ(beyond.notices,
              (std::vector<Notice>{{Text::LoadsExceedResidentialLimit, {}}}));
    EXPECT_EQ(beyond.results.failed, (Sides<bool>{true, true}));
}

TEST(CircuitCurves, passIntoLinesFarFromTheWatersTemperature)
{
    // Pairs of rows stand on both sides of the point where a curve ends: 13 is still on the curve,
    // 13.01 already on the line. Coils of size 3 step there from 259.0 to 260.0, which the
    // tolerance of 0.06 tells apart.
    const struct {
        LoopStyle loopStyle;
        int side, loopPipeSize;
        double approachTemp, length;
    } rows[] = {{coilCircuits, cooling, 4, 10, 307.6}, {coilCircuits, cooling, 3, 13, 259.0},
                {coilCircuits, cooling, 3, 13.01, 260.0}, {coilCircuits, heating, 3, -9, 238.6},
                {coilCircuits, heating, 3, -9.01, 240.0}, {slinkyCircuits, cooling, 5, 13, 189.9},
                {slinkyCircuits, cooling, 5, 13.01, 190.0}, {slinkyCircuits, heating, 6, -5, 249.8}};
    for (const auto &row : rows)
        EXPECT_NEAR(circuitLengthPerTon(row.loopStyle, row.side, row.loopPipeSize, row.approachTemp), row.length, 0.06)
            << row.loopStyle << row.side << row.loopPipeSize << ' ' << row.approachTemp;
}

// As calculated by the program: guards against change.
TEST(HeaderSoil, isColderInWinter)
{
    // Wet soil follows the seasons more closely than dry: at depth 4, summer and winter lie 28.7
    // apart in wet soil and 16.8 in dry. At depth 0 average soil swings by 43.8, against 25.0 at
    // depth 4.
    const struct {
        HeaderSoilType soilType;
        double headerDepth, summer, winter;
    } rows[] = {{averageSoil, 4, 74.9, 49.9}, {drySoil, 4, 70.9, 54.1}, {wetSoil, 4, 76.7, 48.0},
                {averageSoil, 0, 83.8, 40.0}};
    for (const auto &row : rows) {
        SurfaceWaterDocument document;
        document.soilType = row.soilType;
        document.headerDepth = row.headerDepth;
        EXPECT_NEAR(correctedGroundTemperature(document)[cooling], row.summer, 0.05) << row.soilType << row.headerDepth;
        EXPECT_NEAR(correctedGroundTemperature(document)[heating], row.winter, 0.05) << row.soilType << row.headerDepth;
    }
}
