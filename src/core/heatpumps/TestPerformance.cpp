/*
 * Rates one unit for cooling and heating separately, under conditions that can start from defaults
 * in the middle of the pump's own data.
 */
#include "TestPerformance.h"

TestConditions defaultTestConditions(const pump &unit)
{
    const double flow1 = unit.ratingFlow(firstFlow), flow2 = unit.ratingFlow(secondFlow);
    // Flows of 6 and 10 give 8, but 9 and 0 (rated at one flow only) give 9.
    const double flow = flow2 > flow1 ? (flow1 + flow2) / 2 : flow1;
    TestConditions conditions;
    conditions.sourceFlow = {flow, flow};
    // The flow correction is then evaluated at 100 %.
    conditions.loadFlow = {unit.nominalFlow, unit.nominalFlow};
    for (int side : {cooling, heating}) {
        conditions.sourceEWT[side] = unit.rating(side, middleRating).temperature;
        // Of five corrections the third is in the middle, of three the second.
        const bool hasMoreThanThree = unit.eat[3].point[side] != 0;
        const size_t middleRow = hasMoreThanThree ? 2 : 1;
        conditions.loadELT[side] = unit.eat[middleRow].point[side];
    }
    return conditions;
}

Sides<SideRating> CalculateTestPerformance(const pump &unit, const TestConditions &test)
{
    Sides<SideRating> results;
    for (int side : {cooling, heating}) {
        // The part-load factor stays 0, because rateUnit knows no peak load.
        results[side] = rateUnit(unit, side, test.sourceEWT[side], test.sourceFlow[side], test.loadELT[side],
                                 test.loadFlow[side]);
    }
    return results;
}
