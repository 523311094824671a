/*
 * Turns the results of a surface-water design into the rows of a results table, each with a
 * caption and a text for cooling and for heating. Stored results are first combined into derived
 * values, such as the length of one circuit and the total head loss, and each side is checked for
 * missing load, missing length and lack of convergence. The rows are then built in display order:
 * lengths, circuits and approach temperature, then the rows from loopRows, then flows and head
 * losses. The document is only read.
 */
#include "SurfaceWaterRows.h"

#include "SurfaceWaterRun.h"

#include "core/base/Arithmetic.h"
#include "core/base/Texts.h"
#include "core/design/LoopRows.h"

#include <algorithm>

std::vector<ResultRow> resultRows(const SurfaceWaterDocument &document, Units units)
{
    // Like quantity::length, but with a slightly rougher factor.
    static constexpr Quantity circuitLength{.factor = 0.304799, .english = "###0.0", .metric = "###0.0"};
    const SurfaceWaterResults &results = document.results;
    const auto caption = [units](Text metric, Text english) { return textFor(units, metric, english); };
    // Converts and formats without any flags for missing values. Rows that need such flags call
    // sideTexts with a fourth argument instead.
    const auto shown = [units](const Sides<double> &values, const Quantity &quantity) {
        return sideTexts(values, quantity, units);
    };
    // Counts have no unit, so they skip the conversion that `shown` makes.
    const auto counts = [](const Sides<int> &values) {
        return Sides<QString>{QString::number(values[cooling]), QString::number(values[heating])};
    };

    // The flows are worked out here from the document, as SurfaceWaterResults has no fields of its
    // own for them.
    const HeaderFlows flows = headerFlows(document);
    Sides<double> single, loss;
    // Value-initialised, so a side that converged keeps the default tone.
    Sides<ResultRow::Tone> tone{};
    // A side without load has no approach temperature, and a side without length has no head loss.
    Sides<bool> withoutLoad{}, withoutLength{};
    for (int side : {cooling, heating}) {
        // Both flags need hasLoadOnLoop(), so they stay false for both sides when it returns
        // false, even if a peak load or length is 0.
        withoutLoad[side] = results.hasLoadOnLoop() && results.peakLoad[side] <= 0;
        withoutLength[side] = results.hasLoadOnLoop() && results.totalLength[side] <= 0;
        // totalLength covers all circuits together: 3000 ft in 10 circuits gives 300 ft for each.
        single[side] = quotientOrZero(results.totalLength[side], document.parallelLoops[side]);
        // The circuits are parallel, so the loss of just one counts, however many there are. With
        // 12 ft in the circuit and 8 ft in the headers, the total is 20 ft.
        loss[side] = results.loopLoss[side] + results.headerLoss[side];
        // Judged for each side, so cooling can be marked as unconverged while heating keeps its
        // normal look.
        if (!results.approachConverged[side])
            tone[side] = ResultRow::Unconverged;
    }
    // Used for the circuit, header and total losses, so that all three treat a side without length
    // alike. It refers to `withoutLength`, which the loop above must have filled before the first
    // call.
    const auto losses = [&](const Sides<double> &values) {
        return sideTexts(values, quantity::length, units, withoutLength);
    };
    // Uses the load flag rather than the length flag, because the approach temperature loses its
    // meaning when a side has no load.
    const Sides<QString> approach =
        sideTexts(results.approachTemp, quantity::temperatureDifference, units, withoutLoad);

    // The order of the entries is the order of the returned rows. Both lengths pass results.failed
    // to sideTexts, so a failed side is treated the same in the total and in the single circuit.
    std::vector<ResultRow> rows{{.control = "CATotalLengthLabel",
                                 .caption = caption(Text::TotalLengthMetric, Text::TotalLengthEnglish),
                                 .value = sideTexts(results.totalLength, quantity::length, units, results.failed),
                                 .strip = ResultRow::Lengths,
                                 .emphasis = ResultRow::Bold},
                                {.control = "CALoopLengthLabel",
                                 .caption = caption(Text::CircuitLengthMetric, Text::CircuitLengthEnglish),
                                 .value = sideTexts(single, circuitLength, units, results.failed),
                                 .strip = ResultRow::Lengths,
                                 .emphasis = ResultRow::SideColour},
                                {.control = "CALoopNumberLabel",
                                 .caption = caption(Text::NumberOfCircuits, Text::NumberOfCircuits),
                                 .value = counts(document.parallelLoops)},
                                {.control = "CAMaxParallelLoopNumberLabel",
                                 .caption = caption(Text::MaxParallelCircuits, Text::MaxParallelCircuits),
                                 .value = counts(results.maxParallelLoops)},
                                {.control = "CAApproachTempLabel",
                                 .caption = caption(Text::ApproachTempMetric, Text::ApproachTempEnglish),
                                 .value = approach,
                                 .tone = tone}};
    // The vector from loopRows is a temporary, so its rows can be moved instead of copied. This
    // must stay between the two blocks to keep these rows in the middle.
    std::ranges::move(loopRows(loopValues(document, results), units), std::back_inserter(rows));
    // The branch flow is hidden only in Residential mode without branches; otherwise its row is
    // shown even if there are none.
    rows.insert(rows.end(),
                {{.control = "CAPrimaryHeaderFlowRateLabel",
                  .caption = caption(Text::PrimaryHeaderMetric, Text::PrimaryHeaderEnglish),
                  .value = shown(flows.primaryHeaderFlowRate, quantity::flow)},
                 {.control = "CABranchHeaderFlowRateLabel",
                  .caption = caption(Text::BranchHeaderMetric, Text::BranchHeaderEnglish),
                  .value = shown(flows.branchHeaderFlowRate, quantity::flow),
                  .shown = !document.residential || document.hasBranches()},
                 {.control = "CACircuitFlowRateLabel",
                  .caption = caption(Text::CircuitMetric, Text::CircuitEnglish),
                  .value = shown(flows.circuitFlowRate, quantity::flow)},
                 {.control = "CALoopLossLabel",
                  .caption = caption(Text::CircuitLossMetric, Text::CircuitLossEnglish),
                  .value = losses(results.loopLoss),
                  .startsGroup = true},
                 {.control = "CAHeaderLossLabel",
                  .caption = caption(Text::HeaderLossMetric, Text::HeaderLossEnglish),
                  .value = losses(results.headerLoss)},
                 {.control = "CATotalLossLabel",
                  .caption = caption(Text::TotalHeadLossMetric, Text::TotalHeadLossEnglish),
                  .value = losses(loss)}});
    return rows;
}
