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
    // Typed flows have few decimals. So a circuit may get 0.1 % less than its minimum flow.
    constexpr double most = 32767, roundingError = 1e-3;
    const double least = document.minflowRate[side];
    if (least <= 0)
        return document.parallelLoops[side];
    return std::max(int(std::min(systemFlowRate / least * (1 + roundingError), most)), 1);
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
    // The flow in a branch is calculated differently in water and in soil. In the water, the whole flow is divided by
    // the number of branches. In the soil, only the flow of one primary line is divided by this number.
    if (branch.headerLines > 0)
        pass(branch.headerLength[inWater], branch.headerWaterCoefficient, branch.headerWaterTemperature[side],
             systemFlowRate / branch.headerLines);
    pass(primary.headerLength[inWater], primary.headerWaterCoefficient, primary.headerWaterTemperature[side],
         primaryFlow);
    if (branch.headerLines > 0)
        pass(branch.headerLength[inSoil], branch.headerSoilCoefficient, soilTemp, primaryFlow / branch.headerLines);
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
    double &last = results.approachTemp[side];
    last = side == cooling ? 90 : -60; // far from all real values, so that the first pass is never the last one
    double fluidTemp = inletTemp;
    for (int pass = 0; pass < 4; ++pass) {
        const double next = approach(fluidTemp);
        const bool converged = last == 0 || std::abs((last - next) / last) <= 0.05;
        last = next;
        if (converged)
            return;
        fluidTemp = waterTemp + next;
    }
    last = approach(inletTemp);
    results.approachConverged[side] = false;
}

double totalCircuitLength(const SurfaceWaterRun &run, const SurfaceWaterDocument &document, int side)
{
    const SurfaceWaterResults &results = run.results;
    const double approachTemp = results.approachTemp[side];
    // The curves give the length for 3 gpm per ton. For another flow, the length is adapted: it is inversely
    // proportional to the mean temperature difference between fluid and water.
    const LoopFlow reference = CalculateFlowAndOutletTemperatures(results.peakLoad, 3, run.temperatures.inletTemp,
                                                                  results.peakDemand, document.fluid.fluidDensity,
                                                                  document.fluid.specificHeat);
    const auto meanDifference = [&](const Sides<double> &outletTemp) {
        return approachTemp + (outletTemp[side] - run.temperatures.inletTemp[side]) / 2;
    };
    const double perTon = circuitLengthPerTon(document.loopStyle, side, document.loopPipeSize, approachTemp);
    const double length =
        quotientOrThrow(perTon * meanDifference(reference.outletTemp), meanDifference(run.temperatures.outletTemp));
    return std::max(length, 0.0) * results.peakLoad[side] / 12;
}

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
    if (!startSizing(run, document, {}))
        return run;

    bool converged = true;
    for (int side : {cooling, heating}) {
        results.maxParallelLoops[side] = maxParallelLoops(document, results.systemFlowRate[side], side);
        calculateApproachTemperature(results, document, side);
        const bool loaded = results.peakLoad[side] > 0;
        if (const auto impossible = approachWarning(results.approachTemp[side], side); impossible && loaded) {
            run.notices.push_back(*impossible);
        } else if (!results.failed[side]) {
            results.totalLength[side] = totalCircuitLengthOrZero(run, document, side);
            converged &= !loaded || results.totalLength[side] > 0;
        }
        results.failed[side] = loaded && results.totalLength[side] == 0;
        calculateHeadLosses(results, document, side);
    }
    if (!converged)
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
