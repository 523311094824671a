/*
 * Turns the stored values of piping elements into text, for the captions in the tree and for the
 * review table. Both outputs go through pipeQuantities in the same order and get their values from
 * pipeValueText() and branchPressureDropText(), so a value reads the same in both. Flows and
 * pressure drops are taken as they are stored in the element, so they are only as current as the
 * last calculation.
 */
#include "ElementTexts.h"

#include "PipingQuantities.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"

using modResource::GetResString;

static constexpr std::array pipeQuantities{displaySize,     displayType,           displayLength, displayFlowRate,
                                           displayVelocity, displayReynoldsNumber, displayVolume, displayPressureDrop};
// The list has 8 entries, so displayBranchPressureDrop must have the value 8. A pipe quantity
// inserted before it stops the build until it is listed above.
static_assert(pipeQuantities.size() == displayBranchPressureDrop, "the list lacks a quantity that pipes have");

QString displayQuantityName(DisplayQuantity which)
{
    // The quantity is the index, so the names must be in the order of the enumeration. The
    // assertion checks only their number. "Pressure Drop" is there twice: for a pipe and for the
    // whole branch, which gets its prefix below.
    static constexpr std::array names{
        Text::Size,           Text::Type,   Text::Length,       Text::FlowRate,     Text::Velocity,
        Text::ReynoldsNumber, Text::Volume, Text::PressureDrop, Text::PressureDrop, Text::GroupName};
    static_assert(names.size() == displayQuantityCount);
    const QString name = GetResString(names[which]);
    return which == displayBranchPressureDrop ? GetResString(Text::TotalBranch) + ' ' + name : name;
}

static QString withUnit(double value, const Quantity &quantity, const char *pattern, Units units)
{
    return formatNumber(quantity.shown(value, units), pattern) + ' ' + quantity.unit(units);
}

static QString pipeValueText(const Pipe &pipe, DisplayQuantity which, FlowCase flowCase, Units units)
{
    const FlowInfo &flow = pipe.pipeFlowInfo[flowCase];
    // The same index works for both lists, so changing the units changes only the name of the
    // size.
    const auto &sizes = units == Units::Metric ? textList::metricPipeSizes : textList::englishPipeSizes;
    switch (which) {
    case displaySize: return GetResString(sizes[pipe.pipeSize]);
    case displayType: return GetResString(textList::pipeTypes[pipe.pipeType]);
    case displayLength: return withUnit(pipe.length, quantity::length, "###0.0", units);
    case displayFlowRate: return withUnit(flow.flowRate, quantity::pipingFlow, "###0.00", units);
    case displayVelocity: return withUnit(flow.velocity, quantity::velocity, "###0.00", units);
    case displayReynoldsNumber: return formatNumber(flow.reynoldsNumber, "###0");
    case displayVolume: return withUnit(pipe.CalculateVolume(), quantity::fluidVolume, "###0.0", units);
    case displayPressureDrop: return withUnit(flow.pressureDrop, quantity::head, "###0.0", units);
    // Listing these two instead of writing a default lets the compiler warn when a new quantity
    // isn't handled.
    case displayBranchPressureDrop:
    case displayGroupName: break; // a pipe has no such value
    }
    return {};
}

static QString branchPressureDropText(const PipingUnit &unit, FlowCase flowCase, Units units)
{
    return withUnit(unit.flowResults[flowCase].branchTotalPressureDrop, quantity::head, "###0.0", units);
}

static bool showsQuantities(const PipingUnit &unit, const DisplayOptions &options)
{
    return unit.isCircuit() ? options.circuits : options.pipePairs;
}

QString elementCaption(const PipingUnit &unit, const DisplayOptions &options, FlowCase flowCase, Units units)
{
    if (!showsQuantities(unit, options))
        return unit.name;

    const bool showsSupply = options.pipes[supplyPipe], showsReturn = options.pipes[returnPipe];
    QString values;
    for (const DisplayQuantity which : pipeQuantities) {
        // Without any pipe, not even the space below may be added. Otherwise, the test for empty
        // values would fail and the name would get a bar with nothing after it.
        if (!options.quantities[which] || (!showsSupply && !showsReturn))
            continue;
        values += ' ';
        if (showsSupply)
            values += pipeValueText(unit.pipeSection[supplyPipe], which, flowCase, units) + " | ";
        if (showsReturn)
            values += '(' + pipeValueText(unit.pipeSection[returnPipe], which, flowCase, units) + ") | ";
    }
    if (options.quantities[displayBranchPressureDrop])
        values += " [" + branchPressureDropText(unit, flowCase, units) + "] | ";
    // This also happens if only the group name is ticked, because captions don't show it.
    if (values.isEmpty())
        return unit.name;

    // A quirk that is kept: without any pipe, a ticked size, type or length removes the bar after the name.
    const bool showsNoPipe = !showsSupply && !showsReturn;
    // With no pipe chosen, only the branch's pressure drop can be in the values here. Alone, it
    // gives "Loop A     | [12.3 ft. hd] | ". With the size ticked too, it gives "Loop A [12.3 ft.
    // hd] | ".
    const bool sizeTypeOrLengthTicked =
        options.quantities[displaySize] || options.quantities[displayType] || options.quantities[displayLength];
    const QString bar = showsNoPipe && sizeTypeOrLengthTicked ? "" : "     |";
    return unit.name + bar + values;
}

namespace {
// Keeps a heading together with the function that makes the text below it, so headings and cells
// can't get out of step.
struct Column {
    QString head;
    std::function<QString(const PipingUnit &)> cell;
};
}

static std::vector<Column> reviewColumns(const DisplayOptions &options, FlowCase flowCase, Units units)
{
    // A pointer to a data member serves as the function here: std::function calls it with the
    // element and gets the member's value.
    std::vector<Column> columns{{GetResString(Text::Name), &PipingUnit::name}};
    // The group name must stay directly after the name, because textColumns counts the text
    // columns from the left.
    if (options.quantities[displayGroupName])
        columns.push_back({displayQuantityName(displayGroupName), &PipingUnit::groupName});
    // The quantity is the outer loop, so the values of both pipes stand side by side: length of
    // one pipe, length of the other, then the flow rates.
    for (const DisplayQuantity which : pipeQuantities) {
        for (const PipeSide side : pipeSides) {
            if (!options.quantities[which] || !options.pipes[side])
                continue;
            // The function captures copies, because it is called after this loop and this function
            // have ended.
            columns.push_back(
                {GetResString(Text::Pipe) + ' ' + QString::number(side + 1) + '\n' + displayQuantityName(which),
                 [=](const PipingUnit &unit) {
                     return pipeValueText(unit.pipeSection[side], which, flowCase, units);
                 }});
        }
    }
    if (options.quantities[displayBranchPressureDrop])
        columns.push_back({GetResString(Text::TotalBranch) + '\n' + GetResString(Text::PressureDrop),
                           [=](const PipingUnit &unit) { return branchPressureDropText(unit, flowCase, units); }});
    return columns;
}

ElementReview tableOfElements(const PipingDocument &document, const DisplayOptions &options, Units units)
{
    const std::vector<Column> columns = reviewColumns(options, document.flowCase, units);
    ElementReview review{.textColumns = options.quantities[displayGroupName] ? 2 : 1};
    for (const Column &column : columns)
        review.table.heads.append(column.head);
    for (const PipingUnit &unit : document.network.units) {
        // A skipped element adds neither a row nor a key. So the key at an index belongs to the
        // row at the same index.
        if (!showsQuantities(unit, options))
            continue;
        QStringList &row = review.table.rows.emplace_back();
        for (const Column &column : columns)
            row.append(column.cell(unit));
        review.keys.append(unit.key);
    }
    return review;
}
