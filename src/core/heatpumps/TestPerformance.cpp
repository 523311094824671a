#include "TestPerformance.h"

TestConditions SetTestDefaults(const pump &unit)
{
    const double flow1 = unit.ewt[3].flowRate[0].flowRate, flow2 = unit.ewt[3].flowRate[1].flowRate;
    const double flow = flow2 > flow1 ? (flow1 + flow2) / 2 : flow1;
    TestConditions conditions;
    conditions.sourceEWT = {unit.ewt[4].temperature, unit.ewt[1].temperature};
    conditions.sourceFlow = {flow, flow};
    conditions.loadFlow = {unit.nominalFlow, unit.nominalFlow};
    for (int side : {cooling, heating})
        conditions.loadELT[side] = unit.eat[unit.eat[3].point[side] != 0 ? 2 : 1].point[side];
    return conditions;
}

Sides<SideRating> CalculateTestPerformance(const pump &unit, const TestConditions &test)
{
    Sides<SideRating> results;
    for (int side : {cooling, heating}) {
        results[side] = rateUnit(unit, side, test.sourceEWT[side], test.sourceFlow[side], test.loadELT[side],
                                 test.loadFlow[side]);
    }
    return results;
}
