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
    const bool unknown = results.pipesPerTrench == 0 && !fixed;
    const Sides<bool> withoutLength = MissingResults(results, fixed).length,
                      withoutField = unknown ? Sides<bool>{true, true} : withoutLength;
    const auto lengths = [&](const Sides<double> &values) {
        return sideTexts(values, quantity::length, units, withoutField);
    };

    // The length of all trenches together, of a single trench and of the pipe in it. `areas` is the area of the field.
    Sides<double> all, single, pipe, areas;
    for (int side : {cooling, heating}) {
        all[side] = quotientOrZero(results.requiredLength[side], results.pipesPerTrench);
        single[side] = fixed && trenches > 0 ? document.fieldArea[alongTrench] : quotientOrZero(all[side], trenches);
        areas[side] = fixed ? document.area() : results.fieldLength * single[side];
        pipe[side] = quotientOrZero(results.totalPipeLength[side], trenches);
    }
    LoopValues loop = loopValues(document, results);
    if (document.hybridPercent[cooling] != 0)
        loop.peakDemand[cooling] += document.extraKW[towerPump] + document.extraKW[towerFan];
    const bool showsArea = slab || fixed;
    const QString count = unknown ? GetResString(Text::NotAvailable) : QString::number(trenches);

    std::vector<ResultRow> rows{
        {.control = "CATotalLengthLabel",
         .caption = showsArea ? measured(Text::TotalArea, Text::SquareMetres, Text::SquareFeet)
                              : measured(Text::TotalTrenchLength, Text::UnitMetres, Text::UnitFeet),
         .value = showsArea ? sideTexts(areas, quantity::fieldArea, units, withoutField) : lengths(all),
         .strip = ResultRow::Lengths,
         .emphasis = ResultRow::Bold},
        {.control = "CATrenchLengthLabel",
         .caption =
             measured(slab ? Text::SinglePipeLineLength : Text::SingleTrenchLength, Text::UnitMetres, Text::UnitFeet),
         .value = lengths(single),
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
         .value = lengths(pipe),
         .shown = !slab}};
    std::ranges::move(loopRows(loop, units), std::back_inserter(rows));
    return rows;
}
