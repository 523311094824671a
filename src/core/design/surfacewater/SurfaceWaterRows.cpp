#include "SurfaceWaterRows.h"

#include "SurfaceWaterRun.h"

#include "core/base/Arithmetic.h"
#include "core/base/Texts.h"
#include "core/design/LoopRows.h"

#include <algorithm>

std::vector<ResultRow> resultRows(const SurfaceWaterDocument &document, Units units, bool residential)
{
    static constexpr Quantity circuitLength{0, 0.304799, "###0.0", "###0.0"};
    const SurfaceWaterResults &results = document.results;
    const auto caption = [units](int metric, int english) { return unitText(units, metric, english); };
    const auto shown = [units](const Sides<double> &values, const Quantity &quantity) {
        return texts(values, quantity, units);
    };
    const auto counts = [](const Sides<int> &values) {
        return Sides<QString>{QString::number(values[0]), QString::number(values[1])};
    };

    const HeaderFlows flows = headerFlows(document);
    Sides<double> single, loss;
    Sides<ResultRow::Tone> tone{};
    for (int side : {0, 1}) {
        single[side] = quotientOrZero(results.totalLength[side], document.parallelLoops[side]);
        loss[side] = results.loopLoss[side] + results.headerLoss[side];
        if (!results.approachConverged[side])
            tone[side] = ResultRow::Unconverged;
    }

    std::vector<ResultRow> rows{
        {.control = "CATotalLengthLabel", .caption = caption(2104, 2105),
         .value = shown(results.totalLength, quantity::length), .strip = ResultRow::Lengths, .stripCaption = 3,
         .weight = ResultRow::Bold},
        {.control = "CALoopLengthLabel", .caption = caption(3102, 3103), .value = shown(single, circuitLength),
         .strip = ResultRow::Lengths, .stripCaption = 3, .weight = ResultRow::SideColour},
        {.control = "CALoopNumberLabel", .caption = caption(3104, 3104), .value = counts(document.parallelLoops)},
        {.control = "CAMaxParallelLoopNumberLabel", .caption = caption(3105, 3105),
         .value = counts(results.maxParallelLoops)},
        {.control = "CAApproachTempLabel", .caption = caption(3106, 3107),
         .value = shown(results.approachTemp, quantity::temperatureDifference), .tone = tone}};
    std::ranges::move(loopRows(loopFigures(document, results), units), std::back_inserter(rows));
    rows.insert(
        rows.end(),
        {{.control = "CAPrimaryHeaderFlowRateLabel", .caption = caption(3114, 3115),
          .value = shown(flows.primaryHeaderFlowRate, quantity::flow)},
         {.control = "CABranchHeaderFlowRateLabel", .caption = caption(3116, 3117),
          .value = shown(flows.branchHeaderFlowRate, quantity::flow), .shown = !residential},
         {.control = "CACircuitFlowRateLabel", .caption = caption(3118, 3119),
          .value = shown(flows.circuitFlowRate, quantity::flow)},
         {.control = "CALoopLossLabel", .caption = caption(3108, 3109),
          .value = shown(results.loopLoss, quantity::length), .startsGroup = true},
         {.control = "CAHeaderLossLabel", .caption = caption(3110, 3111),
          .value = shown(results.headerLoss, quantity::length)},
         {.control = "CATotalLossLabel", .caption = caption(3112, 3113), .value = shown(loss, quantity::length)}});
    return rows;
}
