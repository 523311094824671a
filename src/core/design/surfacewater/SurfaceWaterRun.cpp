#include "SurfaceWaterRun.h"

#include "CircuitCurves.h"
#include "HeaderSoil.h"
#include "PipingRules.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

using namespace modCalculations;

namespace {

// Returns how many circuits can get at least their minimum flow. Without a minimum flow, there is no limit, and the
// design keeps its present number of circuits.
int maxParallelLoops(const SurfaceWaterDocument &document, double systemFlowRate, int side)
{
    constexpr double mostLoops = 32767; // a tiny minimum flow could give more than an int can hold
    // Typed flows have few decimals. So a circuit may get 0.1 % less than its minimum flow.
    constexpr double roundingError = 1e-3;
    const double least = document.minflowRate[side];
    if (least <= 0)
        return document.parallelLoops[side];
    const double loops = systemFlowRate / least * (1 + roundingError);
    return std::max(int(std::min(loops, mostLoops)), 1);
}

// Returns how much warmer the fluid gets in the headers on its way from the circuits to the heat pumps, in °F.
// `fluidTemp` is the temperature with which it leaves the circuits. The fluid flows through the water and then through
// the soil: each time first in the branches, if there are any, and then in the lines of the primary header.
double headerTemperatureChange(const SurfaceWaterDocument &document, double systemFlowRate, double fluidTemp, int side)
{
    if (systemFlowRate == 0)
        return 0;
    const auto &[primary, branch] = document.headers;
    const double soilTemp = correctedGroundTemperature(document)[side],
                 primaryFlow = systemFlowRate / primary.headerLines;
    double temp = fluidTemp;
    const auto flowThrough = [&temp](double length, double coefficient, double surroundings, double flowInLine) {
        temp += length * coefficient * (surroundings - temp) / flowInLine;
    };

    if (document.hasBranches()) {
        // branch.headerLines is the number of branches on each primary line. So with several primary lines, this flow
        // is larger than that in a branch, and the water changes the temperature too little. The formula stays, because
        // the results of existing designs would change.
        const double flowAsWithOnePrimaryLine = systemFlowRate / branch.headerLines;
        flowThrough(branch.headerLength[inWater], branch.headerWaterCoefficient, branch.headerWaterTemperature[side],
                    flowAsWithOnePrimaryLine);
    }
    flowThrough(primary.headerLength[inWater], primary.headerWaterCoefficient, primary.headerWaterTemperature[side],
                primaryFlow);
    if (document.hasBranches()) {
        const double flowInBranch = primaryFlow / branch.headerLines;
        flowThrough(branch.headerLength[inSoil], branch.headerSoilCoefficient, soilTemp, flowInBranch);
    }
    flowThrough(primary.headerLength[inSoil], primary.headerSoilCoefficient, soilTemp, primaryFlow);
    return temp - fluidTemp;
}

// Calculates the approach temperature, which is that of the fluid that leaves the circuits minus that of the water. It
// depends on the heat that the headers exchange, and this heat depends on the approach temperature. So both are
// calculated in several passes. If four passes aren't enough, the first estimate is used.
void calculateApproachTemperature(SurfaceWaterResults &results, const SurfaceWaterDocument &document, int side)
{
    const double inletTemp = document.inletTemp[side], waterTemp = document.loopWaterTemperature[side];
    const auto approach = [&](double fluidTemp) {
        return inletTemp - waterTemp - headerTemperatureChange(document, results.systemFlowRate[side], fluidTemp, side);
    };
    // The first pass has no previous value. This one is far from all real values, so another pass always follows.
    double previous = side == cooling ? 90 : -60;
    double fluidTemp = inletTemp;
    for (int pass = 0; pass < 4; ++pass) {
        const double next = approach(fluidTemp);
        // There is no relative change from 0. In this case, the next value is used.
        const bool isSettled = previous == 0 || std::abs((previous - next) / previous) <= 0.05;
        if (isSettled) {
            results.approachTemp[side] = next;
            return;
        }
        previous = next;
        fluidTemp = waterTemp + next;
    }
    results.approachTemp[side] = approach(inletTemp);
    results.approachConverged[side] = false;
}

// Returns the length of all circuits together in ft. The curves of circuitLengthPerTon give the length for a flow of 3
// gpm per ton. For another flow, the length is adapted: it is inversely proportional to the mean temperature difference
// between the fluid in the circuits and the water around them.
double totalCircuitLength(const SurfaceWaterRun &run, const SurfaceWaterDocument &document, int side)
{
    const SurfaceWaterResults &results = run.results;
    // The fluid that leaves the circuits, minus the water. Like all differences here, it is negative in heating.
    const double approachTemp = results.approachTemp[side];
    constexpr double flowOfCurves = 3; // gpm per ton
    const LoopTemperatures &atHeatPumps = run.temperatures;
    const LoopFlow byCurves = CalculateFlowAndOutletTemperatures(results.peakLoad, flowOfCurves, atHeatPumps.inletTemp,
                                                                 results.peakDemand, document.fluid.fluidDensity,
                                                                 document.fluid.specificHeat);
    const auto meanDifference = [&](const Sides<double> &outletTemp) {
        // The fluid enters the circuits so much warmer than it leaves them.
        const double warmingInHeatPumps = outletTemp[side] - atHeatPumps.inletTemp[side];
        return approachTemp + warmingInHeatPumps / 2;
    };
    const double perTonByCurves = circuitLengthPerTon(document.loopStyle, side, document.loopPipeSize, approachTemp);
    const double perTon = quotientOrThrow(perTonByCurves * meanDifference(byCurves.outletTemp),
                                          meanDifference(atHeatPumps.outletTemp));
    return std::max(perTon, 0.0) * results.peakLoad[side] / 12; // 12 kBtu/h are a ton
}

// Returns 0 if the length can't be calculated, for example because fluid and water have the same mean temperature.
double totalCircuitLengthOrZero(const SurfaceWaterRun &run, const SurfaceWaterDocument &document, int side)
{
    try {
        return totalCircuitLength(run, document, side);
    } catch (const RuntimeError &) {
        return 0;
    }
}

// Returns false and adds a warning if the side has a load and its circuits would have to cool the fluid below the
// temperature of the water, or heat it above this temperature.
bool isApproachPossibleOrNotify(SurfaceWaterRun &run, int side)
{
    const bool hasLoad = run.results.peakLoad[side] > 0;
    const std::optional<Notice> warning = approachWarning(run.results.approachTemp[side], side);
    if (!hasLoad || !warning)
        return true;
    run.notices.push_back(*warning);
    return false;
}

void calculateHeadLosses(SurfaceWaterResults &results, const SurfaceWaterDocument &document, int side)
{
    const int loops = std::min(document.parallelLoops[side], results.maxParallelLoops[side]);
    results.loopLoss[side] = document.loopHeadLoss[side] * (document.extraEqvLength + results.totalLength[side] / loops)
                             / 100;
    double headerLoss = 0;
    for (const HeaderInputs &header : document.headers) {
        if (header.headerLines > 0)
            headerLoss += 2 * header.headerHeadLoss[side]
                          * (header.headerLength[inWater] + header.headerLength[inSoil]) / 100;
    }
    results.headerLoss[side] = headerLoss;
}

}

SurfaceWaterRun calculateSurfaceWater(const SurfaceWaterDocument &document)
{
    SurfaceWaterRun run;
    SurfaceWaterResults &results = run.results;
    const HybridShare withoutTower;
    if (!startSizing(run, document, withoutTower))
        return run;

    bool isAnyLengthMissing = false;
    for (int side : {cooling, heating}) {
        results.maxParallelLoops[side] = maxParallelLoops(document, results.systemFlowRate[side], side);
        calculateApproachTemperature(results, document, side);
        if (!isApproachPossibleOrNotify(run, side))
            results.failed[side] = true;
        // A side can also have failed before, in startSizing, because of its heat pumps.
        if (!results.failed[side]) {
            results.totalLength[side] = totalCircuitLengthOrZero(run, document, side);
            const bool hasLoad = results.peakLoad[side] > 0;
            results.failed[side] = hasLoad && results.totalLength[side] == 0;
            isAnyLengthMissing |= results.failed[side];
        }
        calculateHeadLosses(results, document, side);
    }
    if (isAnyLengthMissing)
        run.notices.push_back({Text::DoesNotConverge});
    results.heatCoolIndex = governingSide(results.totalLength);
    run.mayBeStored = true;
    return run;
}

void storeRunAndUpdateInputs(SurfaceWaterDocument &document, SurfaceWaterRun &&run)
{
    if (!applySizing(document, run))
        return;
    const SurfaceWaterResults &results = document.results;
    for (int side : {cooling, heating}) {
        if (results.systemFlowRate[side] > 0) // a side without load has no flow and keeps its number of circuits
            document.parallelLoops[side] = std::min(document.parallelLoops[side], results.maxParallelLoops[side]);
    }
}

HeaderFlows headerFlows(const SurfaceWaterDocument &document)
{
    HeaderFlows flows{};
    for (int side : {cooling, heating}) {
        const double flow = document.results.systemFlowRate[side];
        flows.primaryHeaderFlowRate[side] = quotientOrZero(flow, document.headers[primaryHeader].headerLines);
        flows.branchHeaderFlowRate[side] = quotientOrZero(flows.primaryHeaderFlowRate[side],
                                                          document.headers[branchHeader].headerLines);
        flows.circuitFlowRate[side] = quotientOrZero(flow, document.parallelLoops[side]);
    }
    return flows;
}
