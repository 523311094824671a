/*
 * Checks both halves of the heat pump model: fitting curves to the ratings of a pump, and using
 * those curves to rate one unit, a group of units or a time step. The fits store their results in
 * the coefficients and flowCf of the pump, and rateUnit, ratePumps and LOGetWatts work from these.
 * The tests start from NewPump and set only a few values, so the expected numbers can be worked
 * out by hand. Pairs hold cooling at index 0 and heating at index 1. Capacities are in kBtu/h,
 * power is in kW and water flow in gpm.
 */
#include "core/heatpumps/PerformanceFit.h"
#include "core/heatpumps/PerformanceModel.h"

#include <gtest/gtest.h>

// Returns a pump that has the same ratings at any temperature: 36 kBtu/h and 3 kW in cooling, 30 kBtu/h and 2.5 kW in
// heating.
static pump constantPump()
{
    // Only the constant terms are set, so temperature has no influence. The rating flows of 6 and
    // 9 gpm are the two points between which the factors in flowCf are applied.
    pump made = NewPump(waterToAir);
    made.coefficients.capacity[0] = {36, 30};
    made.coefficients.watts[0] = {3, 2.5};
    made.ratingFlow(firstFlow) = 6;
    made.ratingFlow(secondFlow) = 9;
    return made;
}

// Compares capacity, power, efficiency, water flow and part load factor.
static void expectRating(const SideRating &rating, const SideRating &expected)
{
    EXPECT_NEAR(rating.capacity, expected.capacity, 5e-5);
    EXPECT_NEAR(rating.watts, expected.watts, 5e-5);
    // Looser than the others because the expected efficiencies are rounded: 0.2931 × 36 / 3 is
    // 3.5172, not 3.517.
    EXPECT_NEAR(rating.efficiency, expected.efficiency, 5e-4);
    EXPECT_NEAR(rating.flowRate, expected.flowRate, 5e-5);
    EXPECT_NEAR(rating.plf, expected.plf, 5e-5);
}

TEST(PerformanceModel, ratesPumpsUnderTheirPeakLoads)
{
    pump flowSensitive = constantPump(), withoutFirstFlow = constantPump(), equalFlows = constantPump();
    flowSensitive.flowCf = {{{1.1, 1.1}, {0.9, 0.9}}}; // each gpm adds 1.2 and 1 kBtu/h and saves 0.1 and 0.083 kW
    withoutFirstFlow.flowCf = flowSensitive.flowCf;
    // With only one rating flow there is no second point to interpolate from, so the factors must
    // have no effect and 36 stays 36.
    withoutFirstFlow.ratingFlow(firstFlow) = 0;
    // Equal rating flows would mean dividing by a span of 0. Here, too, the factors must be
    // ignored.
    equalFlows.ratingFlow(secondFlow) = 6;
    equalFlows.flowCf = flowSensitive.flowCf;
    pump heatsOnly = constantPump();
    // Without a cooling capacity, efficiency and part load factor must come out as 0. The flow
    // still follows the load: 40 / 12 × 3 = 10 gpm.
    heatsOnly.coefficients.capacity[0][cooling] = heatsOnly.coefficients.watts[0][cooling] = 0;
    const struct {
        const char *what;
        pump unit;
        // For the whole building the results are totals. Two units give 72 kBtu/h for a load of
        // 30, so the part load factor is 30 / 72 = 0.4167, while capacity and power double
        // together and leave the efficiency as it was.
        int number;
        // For the whole building, the side with the larger ratio of load to capacity governs. With
        // 12 and 24 these are 12 / 36 = 0.33 and 24 / 30 = 0.8, so heating does.
        Sides<double> peaks;
        // The method decides what happens when the load exceeds the units. For a load of 72 on one
        // unit of 36, WholeBuilding rates two units on both sides, with a factor of 1. EachZone
        // keeps the one unit and reports a factor of 2, and its flow follows the capacity: 36 / 12
        // × 3 = 9 gpm, not 18.
        RatingMethod method;
        // Two units at a load of 64 get 64 / 12 × 3 = 16 gpm, or 8 each. That is two thirds of the
        // way from 6 to 9, so each gives 36 × 1.0667 = 38.4 kBtu/h and draws 3 × 0.9333 = 2.8 kW.
        // Heating has no load and no flow, and the same line continued down to 0 gpm gives 30 ×
        // 0.8 = 24 per unit.
        SideRating cooling, heating;
    } cases[] = {
        {"cooling governs",
         constantPump(),
         1,
         {30, 20},
         RatingMethod::WholeBuilding,
         {36, 3, 3.517, 7.5, 0.8333},
         {30, 2.5, 3.517, 5, 0.6667}},
        {"a standby unit costs no efficiency",
         constantPump(),
         2,
         {30, 20},
         RatingMethod::WholeBuilding,
         {72, 6, 3.517, 7.5, 0.4167},
         {60, 5, 3.517, 5, 0.3333}},
        {"each side",
         constantPump(),
         1,
         {30, 20},
         RatingMethod::EachZone,
         {36, 3, 3.517, 7.5, 0.8333},
         {30, 2.5, 3.517, 5, 0.6667}},
        {"heating governs",
         constantPump(),
         1,
         {12, 24},
         RatingMethod::WholeBuilding,
         {36, 3, 3.517, 3, 0.3333},
         {30, 2.5, 3.517, 6, 0.8}},
        {"a tie goes to cooling",
         constantPump(),
         1,
         {24, 20},
         RatingMethod::WholeBuilding,
         {36, 3, 3.517, 6, 0.6667},
         {30, 2.5, 3.517, 5, 0.6667}},
        {"cooling alone",
         constantPump(),
         1,
         {18, 0},
         RatingMethod::WholeBuilding,
         {36, 3, 3.517, 4.5, 0.5},
         {30, 2.5, 3.517, 0, 0}},
        {"undersized",
         constantPump(),
         1,
         {72, 0},
         RatingMethod::WholeBuilding,
         {72, 6, 3.517, 18, 1},
         {60, 5, 3.517, 0, 0}},
        {"undersized, each side",
         constantPump(),
         1,
         {72, 0},
         RatingMethod::EachZone,
         {36, 3, 3.517, 9, 2},
         {30, 2.5, 3.517, 0, 0}},
        {"no load", constantPump(), 2, {0, 0}, RatingMethod::WholeBuilding, {}, {}},
        {"the ground alone cools",
         heatsOnly,
         1,
         {40, 20},
         RatingMethod::WholeBuilding,
         {0, 0, 0, 10, 0},
         {30, 2.5, 3.517, 5, 0.6667}},
        {"two units off their rating flow",
         flowSensitive,
         2,
         {64, 0},
         RatingMethod::EachZone,
         {76.8, 5.6, 4.0195, 16, 0.8333},
         {48, 6, 2.3447, 0, 0}},
        {"at 1.2 times the capacity the flow follows the units",
         flowSensitive,
         1,
         {43.2, 36},
         RatingMethod::EachZone,
         {36, 3, 3.517, 9, 1.2},
         {30, 2.5, 3.517, 7.5, 1.2}},
        {"equal rating flows",
         equalFlows,
         1,
         {30, 20},
         RatingMethod::EachZone,
         {36, 3, 3.517, 7.5, 0.8333},
         {30, 2.5, 3.517, 5, 0.6667}},
        {"one rating flow",
         withoutFirstFlow,
         1,
         {30, 20},
         RatingMethod::WholeBuilding,
         {36, 3, 3.517, 7.5, 0.8333},
         {30, 2.5, 3.517, 5, 0.6667}},
    };
    for (const auto &example : cases) {
        SCOPED_TRACE(example.what);
        // The 3 is the flow in gpm for each 12 kBtu/h of load, so a load of 30 needs 30 / 12 × 3 =
        // 7.5 gpm.
        const auto rated =
            ratePumps(example.unit, example.number, example.peaks, {90, 40}, 3, {{67, 70}, {0, 0}}, example.method);
        expectRating(rated[0], example.cooling);
        expectRating(rated[1], example.heating);
    }
}

TEST(PerformanceModel, correctsForTemperaturesAndFlows)
{
    pump unit = constantPump();
    // The load flow enters its correction as a percentage of this value: 960 of 1200 is 80, which
    // gives 0.9 + 0.001 × 80 = 0.98.
    unit.nominalFlow = 1200;
    unit.coefficients.capacity = {{{40, 20}, {-0.2, 0.5}, {0.001, 0}}};
    unit.coefficients.capacityCorrection = {{{0.33, 1.14}, {0.01, -0.002}}};
    unit.coefficients.capacityFlowCorrection = {{{0.9, 0.9}, {0.001, 0.001}}};
    unit.flowCf[0] = {1.1, 1.1};
    // 30.383 is (40 - 18 + 8.1) × (0.33 + 0.7) × (0.9 + 0.08). The flow of 7.5 gpm lies half way between the rating
    // flows, so it adds half of 10 %.
    EXPECT_NEAR(rateUnit(unit, cooling, 90, 7.5, 70, 960).capacity, 30.38294 * 1.05, 1e-9);
    EXPECT_NEAR(rateUnit(unit, cooling, 90, 6, 70, 0).capacity, 30.1 * 1.03, 1e-9); // no correction for the load flow
    // The heating curve gives 20 + 0.5 × 40 = 40. Both load corrections are exactly 1 here (1.14 -
    // 0.14 and 0.9 + 0.1), which leaves the full 10 % of the second rating flow.
    EXPECT_NEAR(rateUnit(unit, heating, 40, 9, 70, 1200).capacity, 40 * 1.1, 1e-9);
    EXPECT_NEAR(rateUnit(unit, heating, 40, 9, 70, 1200).efficiency, 0.2931 * 44 / 2.5, 1e-9);
}

TEST(PerformanceModel, drawsPowerForTheLoadsOfATimeStep)
{
    pump unit = constantPump();
    unit.ewt = NewPump(waterToAir).ewt; // a new pump has no rating flows
    const Sides<double> power = LOGetWatts(unit, 70, {18, 0}, {67, 70});
    // Half of the 36 kBtu/h is needed, so half of the 3 kW is drawn.
    EXPECT_NEAR(power[0], 1.5, 1e-12);
    EXPECT_EQ(power[1], 0);
    unit.coefficients.wattsCorrection = {{{0.33, 1}, {0.01, 0}}};
    // The correction is 0.33 + 0.01 × 77 = 1.1. At 67 it would be 1.
    EXPECT_NEAR(LOGetWatts(unit, 70, {18, 0}, {77, 70})[cooling], 1.5 * 1.1, 1e-12);
    // A new pump has no capacity to divide the load by and must draw nothing.
    EXPECT_EQ(LOGetWatts(NewPump(waterToAir), 70, {18, 9}, {67, 70}), (Sides<double>{0, 0}));
}

// Sets the ratings for heating. The arrays are the capacities at the two flows, in kBtu/h.
static void setRatings(pump &unit, const std::array<double, 3> &temperatures, const std::array<double, 3> &flow1,
                       const std::array<double, 3> &flow2)
{
    unit.ratingFlow(secondFlow) = 9;
    for (const RatingLevel level : ratingLevels) {
        RatingRow &row = unit.rating(heating, level);
        row.temperature = temperatures[level];
        // Members that are not named here become 0, so nothing from an earlier call remains in the
        // row.
        row.flowRate[firstFlow].mode[heating] = {.capacity = flow1[level], .watts = 2};
        row.flowRate[secondFlow].mode[heating] = {.capacity = flow2[level], .watts = 0};
    }
}

TEST(PerformanceFit, fitsTheSourceSide)
{
    pump unit = NewPump(waterToAir);
    // Marks both sides with a 7. The heating fit has to replace its own and leave that of cooling.
    unit.coefficients.capacity[0] = {7, 7};
    setRatings(unit, {30, 50, 70}, {40, 45, 48}, {42, 46.8, 49.44});
    EXPECT_EQ(fitRatings(unit, heating), FitFault::None);
    // Through 40, 45 and 48 the second difference is -2, so the square term is -2 / (2 × 20²) =
    // -0.0025. The slope of 0.25 between 30 and 50 then gives 0.45, and 40 - 13.5 + 2.25 = 28.75
    // is the constant.
    EXPECT_NEAR(unit.coefficients.capacity[0][heating], 28.75, 1e-9);
    EXPECT_NEAR(unit.coefficients.capacity[1][heating], 0.45, 1e-10);
    EXPECT_NEAR(unit.coefficients.capacity[2][heating], -0.0025, 1e-12);
    EXPECT_NEAR(unit.coefficients.watts[0][heating], 2, 1e-9);
    // The mean of the ratios 42 / 40, 46.8 / 45 and 49.44 / 48, which are 1.05, 1.04 and 1.03.
    EXPECT_NEAR(unit.flowCf[ratedCapacity][heating], 1.04, 1e-12);
    EXPECT_EQ(unit.flowCf[ratedPower][heating], 1); // there is no power at the second flow
    EXPECT_EQ(unit.coefficients.capacity[0][cooling], 7);

    setRatings(unit, {30, 50, 70}, {40, 0, 48}, {42, 46.8, 0}); // only the first row has ratings at both flows
    fitRatings(unit, heating);
    EXPECT_NEAR(unit.flowCf[ratedCapacity][heating], 1.05, 1e-12);

    unit.ratingFlow(secondFlow) = 0;
    fitRatings(unit, heating);
    // Without a second flow the factor must go back to 1 instead of keeping the 1.05 of the
    // previous fit.
    EXPECT_EQ(unit.flowCf[ratedCapacity][heating], 1);

    // A fit that fails must leave the coefficients as they were.
    const coefficients before = unit.coefficients;
    setRatings(unit, {66.3, 66.3, 70}, {40, 45, 48}, {42, 46.8, 49.44});
    EXPECT_EQ(fitRatings(unit, heating), FitFault::RepeatedPoints);
    EXPECT_EQ(unit.coefficients, before);
}

// Fitted parabolas turn somewhere. Past that point a heating pump in ever warmer water would seem
// to lose capacity or draw less power, so rateUnit holds the temperature there. It never holds it
// inside the rated range, and it does not limit the harsher end: 20 °F in heating and 110 °F in
// cooling are used as they are.
TEST(PerformanceModel, milderFluidNeverMakesAPumpWorse)
{
    const auto fitted = [](int side, const std::array<double, 3> &capacity, const std::array<double, 3> &watts) {
        pump unit = NewPump(waterToAir);
        for (const RatingLevel level : ratingLevels) {
            RatingRow &row = unit.rating(side, level);
            // The rows are at 60, 80 and 100 °F for cooling and at 30, 50 and 70 °F for heating.
            row.temperature = (side == cooling ? 60 : 30) + 20 * level;
            row.flowRate[firstFlow].mode[side] = {capacity[level], watts[level]};
        }
        EXPECT_EQ(fitRatings(unit, side), FitFault::None);
        return unit;
    };
    const struct {
        const char *what;
        pump unit;
        int side;
        // The temperature at which the curves must be read. Power of 2, 2.35 and 2.5 fits 0.0375x
        // - 0.00025x², which peaks at 75, so 100 counts as 75. With 2, 2.5 and 2.4 the peak is
        // near 57, within the ratings, so the limit is the last rating, 70. In cooling, capacity
        // turns at 50 and power at 60. Coming down from the ratings, 60 is met first.
        double temperature, countsAs;
    } cases[] = {
        {"power that soon falls", fitted(heating, {40, 50, 60}, {2, 2.35, 2.5}), heating, 100, 75},
        {"before it does", fitted(heating, {40, 50, 60}, {2, 2.35, 2.5}), heating, 74, 74},
        {"capacity that falls first", fitted(heating, {40, 45, 48}, {2, 2.5, 3}), heating, 100, 90},
        {"power that fell before the last rating", fitted(heating, {40, 50, 60}, {2, 2.5, 2.4}), heating, 72, 70},
        {"an inverter, slower in warm water", fitted(heating, {30, 30, 30}, {2.2, 1.5, 1}), heating, 72, 70},
        {"nothing that turns", fitted(heating, {40, 50, 61}, {2, 2.1, 2.3}), heating, 100, 100},
        {"colder than rated", fitted(heating, {40, 50, 60}, {2, 2.5, 2.4}), heating, 20, 20},
        {"cooling with cold water", fitted(cooling, {40, 38, 34}, {2, 2.2, 2.8}), cooling, 40, 60},
        {"cooling with water hotter than rated", fitted(cooling, {40, 38, 34}, {2, 2.2, 2.8}), cooling, 110, 110},
    };
    for (const auto &[what, unit, side, temperature, countsAs] : cases) {
        // Zero flows keep the flow corrections out, so the rating must equal the bare curves.
        const SideRating rating = rateUnit(unit, side, temperature, 0, 70, 0);
        EXPECT_NEAR(rating.capacity, curve(unit.coefficients.capacity, side, countsAs), 1e-9) << what;
        EXPECT_NEAR(rating.watts, curve(unit.coefficients.watts, side, countsAs), 1e-9) << what;
    }
    // Equal capacities should give a level curve, but for some numbers the fit leaves a tiny slope.
    for (int capacity = 20; capacity < 40; ++capacity) {
        const double same = capacity / 0.2931;
        const pump unit = fitted(cooling, {same, same, same}, {1.6, 1.8, 2});
        // Power rises by 0.01 kW per °F, which gives 1.4 at 40 °F. If the tiny slope counted as a
        // turn, the temperature would be held at 60 and the result would be 1.6.
        EXPECT_NEAR(rateUnit(unit, cooling, 40, 0, 70, 0).watts, 1.4, 1e-6) << capacity;
    }
}

TEST(PerformanceModel, isRatedWhereThereIsACapacity)
{
    pump unit = NewPump(waterToAir);
    EXPECT_EQ(unit.ratedTemperatureRange(cooling), std::nullopt);
    // The row at 70 °F has no capacity and must not widen the range. The upper end therefore comes
    // from the last row, at 50.
    setRatings(unit, {30, 70, 50}, {40, 0, 45}, {});
    EXPECT_EQ(unit.ratedTemperatureRange(heating), std::pair(30.0, 50.0));
}

TEST(PerformanceFit, passesOverTheGapsOfADataSheet)
{
    pump unit = NewPump(waterToAir);
    setRatings(unit, {30, 50, 70}, {40, 0, 48}, {0, 0, 0});
    // Capacity now lacks its middle point and power its last. Each is fitted to its own two
    // remaining points, as a straight line: (40 + 48) / 2 = 44 at 50 °F.
    unit.rating(heating, warmestRating).flowRate[firstFlow].mode[heating].watts = 0;
    EXPECT_TRUE(needsFit(unit, HeatingSource));
    EXPECT_EQ(fitRatings(unit, heating), FitFault::None);
    EXPECT_NEAR(curve(unit.coefficients.capacity, heating, 50), 44, 1e-9);
    EXPECT_NEAR(curve(unit.coefficients.watts, heating, 70), 2, 1e-9);
    EXPECT_FALSE(needsFit(unit, HeatingSource));

    for (RatingRow &row : unit.ewt)
        row.flowRate[0].mode[1].watts = 0;
    // Capacities without any power cannot be fitted, and the pump must go on asking for a fit.
    EXPECT_EQ(fitRatings(unit, heating), FitFault::TooFewPoints);
    EXPECT_TRUE(needsFit(unit, HeatingSource));
    setRatings(unit, {30, 50, 70}, {0, 0, 0}, {0, 0, 0});
    // Needed again because setRatings has just put 2 kW back into each row.
    for (RatingRow &row : unit.ewt)
        row.flowRate[0].mode[1].watts = 0;
    EXPECT_EQ(fitRatings(unit, heating), FitFault::None); // a pump that only cools needs no ratings here
    EXPECT_EQ(curve(unit.coefficients.capacity, heating, 50), 0);
}

TEST(PerformanceFit, fitsTheLoadSideToItsFilledRows)
{
    const struct {
        const char *what;
        std::array<double, 5> temperatures, factors;
        FitFault fault;
        // Coefficients from the constant term up, so {1, 0, 1, 0} is 1 + x², which gives 2, 5 and
        // 10 at 1, 2 and 3. A row of nines means that the fit failed and the old curve must still
        // be there.
        std::array<double, 4> curve;
    } cases[] = {
        {"a cubic through four points", {1, 2, 3, 4, 0}, {2, 9, 28, 65, 0}, FitFault::None, {1, 0, 0, 1}},
        {"three points give a quadratic", {1, 2, 3, 4, 5}, {2, 5, 10, 0, 26}, FitFault::None, {1, 0, 1, 0}},
        {"an empty row ends the list", {1, 2, 3, 0, 5}, {2, 5, 10, 1, 1}, FitFault::None, {1, 0, 1, 0}},
        {"two points", {1, 2, 0, 4, 5}, {2, 5, 1, 1, 1}, FitFault::TooFewPoints, {9, 9, 9, 9}},
        {"no factor", {60, 67, 70, 73, 75}, {1, 0, 1, 1, 1}, FitFault::UnusablePoints, {9, 9, 9, 9}},
        {"a temperature twice", {1, 2, 2, 0, 0}, {2, 5, 10, 0, 0}, FitFault::RepeatedPoints, {9, 9, 9, 9}},
        {"too close to tell apart", {1e-308, 2e-308, 3e-308, 0, 0}, {2, 5, 10, 0, 0}, FitFault::RepeatedPoints,
         {9, 9, 9, 9}},
    };
    for (const auto &example : cases) {
        SCOPED_TRACE(example.what);
        pump unit = NewPump(waterToAir);
        // The nines are values that none of the successful fits gives, which makes an untouched
        // curve easy to recognise.
        for (auto &power : unit.coefficients.capacityCorrection)
            power = {9, 9};
        for (int row = 0; row < 5; ++row) {
            unit.eat[row].point[0] = example.temperatures[row];
            unit.eat[row].capacityCorrection[0] = example.factors[row];
            unit.eat[row].wattsCorrection[0] = example.factors[row];
        }
        EXPECT_EQ(fitTemperatureCorrections(unit), example.fault);
        for (int power = 0; power < 4; ++power)
            EXPECT_NEAR(unit.coefficients.capacityCorrection[power][0], example.curve[power], 1e-9);
        EXPECT_NEAR(unit.coefficients.capacityCorrection[0][1], 1, 1e-9); // heating is fitted even if cooling fails
    }
}

// All five rows of a new pump have factors of 1. If the user types factors in three rows, only these must be fitted.
TEST(PerformanceFit, leavesOutTheLastRowsThatStillAreANewPumps)
{
    // Types the given factors into the first rows, fits and returns the curve at one temperature.
    // Rows beyond the typed ones keep the factor 1 of a new pump.
    const auto factorAt = [](double temperature, const std::vector<double> &typed) {
        pump unit = NewPump(waterToWater);
        for (size_t row = 0; row < typed.size(); ++row)
            unit.eat[row].capacityCorrection[heating] = typed[row];
        EXPECT_EQ(fitTemperatureCorrections(unit), FitFault::None);
        EXPECT_FALSE(needsFit(unit, LoadTemperatures));
        return curve(unit.coefficients.capacityCorrection, heating, temperature);
    };
    EXPECT_NEAR(factorAt(105, {}), 1, 1e-6);
    // The typed factors fall by 0.01 per °F to 0.9 at 110 °F, so 105 gives 0.95. If the two
    // untouched rows took part, their factors of 1 would bend the curve upwards.
    EXPECT_NEAR(factorAt(105, {1.1, 1, 0.9}), 0.95, 1e-6);
    EXPECT_NEAR(factorAt(120, {1.1, 1, 0.9, 0.85}), 0.8, 1e-6);
    EXPECT_NEAR(factorAt(105, {1.1, 1, 0.9, 1, 0.8}), 0.974, 0.001); // the fourth row is used, too: a typed one follows
}

TEST(PerformanceFit, lacksTheThirdRowWhereADataSheetHasTwo)
{
    const auto faultOf = [](const std::vector<double> &temperatures) {
        pump unit = NewPump(waterToWater); // has 110 °F in its third row
        for (size_t row = 0; row < temperatures.size(); ++row)
            unit.eat[row].point[heating] = temperatures[row];
        // With a factor other than 1 the first row counts as typed.
        unit.eat[0].capacityCorrection[heating] = 1.05;
        return fitTemperatureCorrections(unit);
    };
    // The 110 °F left in the third row does not continue the rise from 95 to 113, so the row
    // counts as missing and two points are too few. After 95 and 104 it does continue it, and
    // three rows are fitted.
    EXPECT_EQ(faultOf({95, 113}), FitFault::TooFewPoints);
    EXPECT_EQ(faultOf({113, 95}), FitFault::TooFewPoints);
    EXPECT_EQ(faultOf({95, 104}), FitFault::None);
    EXPECT_EQ(faultOf({130, 120, 110, 100, 90}), FitFault::None); // the warmest temperature may come first
}
