#include "SurfaceWaterRun.h"

#include "CircuitCurves.h"
#include "HeaderSoil.h"
#include "PipingRules.h"

#include "core/base/Arithmetic.h"

#include <algorithm>

using namespace modCalculations;

namespace {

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
// `fluidTemp` is the temperature with which it leaves the circuits.
double headerTemperatureChange(const SurfaceWaterDocument &document, double systemFlowRate, double fluidTemp, int side)
{
    if (systemFlowRate == 0)
        return 0;
    const auto &[primary, branch] = document.headers;
    const double soilTemp = correctedGroundTemperature(document)[side],
                 primaryFlow = systemFlowRate / primary.headerLines;
    double temp = fluidTemp;
    const auto pass = [&temp](double length, double coefficient, double surroundings, double lineFlow) {
        temp += length * coefficient * (surroundings - temp) / lineFlow;
    };
    if (document.hasBranches()) {
        // In the water, the flow is calculated as if the primary lines shared these branches. In the soil, each primary
        // line has so many branches of its own.
        const double flowInBranch = systemFlowRate / branch.headerLines;
        pass(branch.headerLength[inWater], branch.headerWaterCoefficient, branch.headerWaterTemperature[side],
             flowInBranch);
    }
    pass(primary.headerLength[inWater], primary.headerWaterCoefficient, primary.headerWaterTemperature[side],
         primaryFlow);
    if (document.hasBranches()) {
        const double flowInBranch = primaryFlow / branch.headerLines;
        pass(branch.headerLength[inSoil], branch.headerSoilCoefficient, soilTemp, flowInBranch);
    }
    pass(primary.headerLength[inSoil], primary.headerSoilCoefficient, soilTemp, primaryFlow);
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

// Returns the length of all circuits together in ft.
double totalCircuitLength(const SurfaceWaterRun &run, const SurfaceWaterDocument &document, int side)
{
    const SurfaceWaterResults &results = run.results;
    const double approachTemp = results.approachTemp[side];
    // The curves give the length for this flow. For another flow, the length is adapted: it is inversely proportional
    // to the mean temperature difference between fluid and water.
    constexpr double flowOfCurves = 3; // gpm per ton
    const Sides<double> &inletTemp = run.temperatures.inletTemp;
    const LoopFlow reference = CalculateFlowAndOutletTemperatures(results.peakLoad, flowOfCurves, inletTemp,
                                                                  results.peakDemand, document.fluid.fluidDensity,
                                                                  document.fluid.specificHeat);
    const auto meanDifference = [&](const Sides<double> &outletTemp) {
        return approachTemp + (outletTemp[side] - inletTemp[side]) / 2;
    };
    const double perTonByCurves = circuitLengthPerTon(document.loopStyle, side, document.loopPipeSize, approachTemp);
    const double perTon = quotientOrThrow(perTonByCurves * meanDifference(reference.outletTemp),
                                          meanDifference(run.temperatures.outletTemp));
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

void calculateHeadLosses(SurfaceWaterResults &results, const SurfaceWaterDocument &document, int side)
{
    const int loops = std::min(document.parallelLoops[side], results.maxParallelLoops[side]);
    results.loopLoss[side] = document.loopHeadLoss[side] * (document.extraEqvLength + results.totalLength[side] / loops)
                             / 100;
    for (const HeaderInputs &header : document.headers) {
        if (header.headerLines > 0)
            results.headerLoss[side] += 2 * header.headerHeadLoss[side]
                                        * (header.headerLength[inWater] + header.headerLength[inSoil]) / 100;
    }
}

}

SurfaceWaterRun calculateSurfaceWater(const SurfaceWaterDocument &document)
{
    SurfaceWaterRun run;
    SurfaceWaterResults &results = run.results;
    const HybridShare withoutTower;
    if (!startSizing(run, document, withoutTower))
        return run;

    bool allLengthsFound = true;
    for (int side : {cooling, heating}) {
        results.maxParallelLoops[side] = maxParallelLoops(document, results.systemFlowRate[side], side);
        calculateApproachTemperature(results, document, side);
        const bool loaded = results.peakLoad[side] > 0;
        const bool hasPossibleHeatPumps = !results.failed[side]; // startSizing has checked this
        if (const auto impossible = approachWarning(results.approachTemp[side], side); impossible && loaded) {
            run.notices.push_back(*impossible);
        } else if (hasPossibleHeatPumps) {
            results.totalLength[side] = totalCircuitLengthOrZero(run, document, side);
            allLengthsFound &= !loaded || results.totalLength[side] > 0;
        }
        results.failed[side] = loaded && results.totalLength[side] == 0;
        calculateHeadLosses(results, document, side);
    }
    if (!allLengthsFound)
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
