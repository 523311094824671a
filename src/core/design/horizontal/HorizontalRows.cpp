/*
 * Turns the stored results of a horizontal design into captioned rows of text with a value for
 * cooling and one for heating. Lengths per trench, and the area of a sized field, are derived here
 * from the stored pipe lengths. A given field takes its number of trenches and its area from the
 * inputs instead. The rows about the field come first, then those that loopRows makes from the
 * loop values.
 */
#include "HorizontalRows.h"

#include "core/base/Arithmetic.h"
#include "core/base/Texts.h"
#include "core/base/Words.h"
#include "core/design/DesignQuantities.h"
#include "core/design/LoopRows.h"

#include <algorithm>

using modResource::GetResString;

std::vector<ResultRow> resultRows(const HorizontalDocument &document, Units units)
{
    const HorizontalResults &results = document.results;
    const bool metric = units == Units::Metric, slab = document.energySlabMode, fixed = document.fixedLengthMode;
    const auto measured = [metric](Text text, Text metricUnit, Text englishUnit) {
        return withDetail(text, metric ? metricUnit : englishUnit) + ':';
    };
    const int trenches = fixed ? document.trenches() : results.trenches;
    const bool isFieldUnknown = !fixed && !results.isFieldKnown();
    // If the number of trenches is unknown, both sides lack the values that depend on it. The
    // total pipe length doesn't, so its row uses withoutLength.
    const Sides<bool> withoutLength = MissingResults(results, fixed).length,
                      withoutField = isFieldUnknown ? Sides<bool>{true, true} : withoutLength;
    const auto lengths = [&](const Sides<double> &values) {
        return sideTexts(values, quantity::length, units, withoutField);
    };

    Sides<double> allTrenches, singleTrench, pipeInTrench, area;
    for (int side : {cooling, heating}) {
        // requiredLength counts each pipe of a trench. For example, 3000 ft with 2 pipes per
        // trench are 1500 ft of trench, or 300 ft for each of 5 trenches.
        allTrenches[side] = quotientOrZero(results.requiredLength[side], results.pipesPerTrench);
        const bool isGiven = fixed && trenches > 0;
        singleTrench[side] =
            isGiven ? document.fieldArea[alongTrench] : quotientOrZero(allTrenches[side], trenches);
        // fieldLength is the measure across the trenches, as the run stored it, so its product
        // with the length of one trench is the area.
        area[side] = fixed ? document.area() : results.fieldLength * singleTrench[side];
        // In a slinky coil, this is longer than the trench, because totalPipeLength includes the
        // loops.
        pipeInTrench[side] = quotientOrZero(results.totalPipeLength[side], trenches);
    }
    // This is a separate copy, so the tower's power added below reaches the rows but not the
    // stored results.
    LoopValues loop = loopValues(document, results);
    // So far, this is the power without the cooling tower.
    if (document.hybridPercent[cooling] != 0)
        loop.peakDemand[cooling] += document.extraKW[towerPump] + document.extraKW[towerFan];
    const bool showsArea = slab || fixed;
    const QString count = isFieldUnknown ? GetResString(Text::NotAvailable) : QString::number(trenches);

    std::vector<ResultRow> rows{
        {.control = "CATotalLengthLabel",
         .caption = showsArea ? measured(Text::TotalArea, Text::SquareMetres, Text::SquareFeet)
                              : measured(Text::TotalTrenchLength, Text::UnitMetres, Text::UnitFeet),
         .value = showsArea ? sideTexts(area, quantity::fieldArea, units, withoutField) : lengths(allTrenches),
         .strip = ResultRow::Lengths,
         .emphasis = ResultRow::Bold},
        {.control = "CATrenchLengthLabel",
         .caption =
             measured(slab ? Text::SinglePipeLineLength : Text::SingleTrenchLength, Text::UnitMetres, Text::UnitFeet),
         .value = lengths(singleTrench),
         .strip = ResultRow::Lengths,
         .emphasis = ResultRow::SideColour},
        {.control = "CATrenchNumberLabel",
         .caption = GetResString(slab ? Text::PipeLines : Text::TrenchNumber) + ':',
         .value = {count, count}},
        {.control = "CATotalPipeLengthLabel",
         .caption = measured(Text::TotalPipeLength, Text::UnitMetres, Text::UnitFeet),
         .value = sideTexts(results.totalPipeLength, quantity::length, units, withoutLength)},
        {.control = "CAPipeLengthPerTrenchLabel",
         .caption = measured(Text::SingleTrenchPipeLength, Text::UnitMetres, Text::UnitFeet),
         .value = lengths(pipeInTrench),
         .shown = !slab}};
    std::ranges::move(loopRows(loop, units), std::back_inserter(rows));
    return rows;
}
