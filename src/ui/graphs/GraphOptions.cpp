/*
 * Asks the user to pick one of two choices about graphs, through a shared template that turns the
 * number of the chosen option into an enum value, or into nothing if there is no answer.
 */
#include "GraphOptions.h"

#include "core/base/Texts.h"
#include "ui/base/OptionDialog.h"

template <class Answer>
static std::optional<Answer> askOneOfTwo(const QString &dialog, const QString &option, Text title, Text section,
                                         const std::array<Text, 2> &answers)
{
    const std::optional<int> answer = askOption({dialog, option, title, section, modResource::GetResStrings(answers)});
    // The number is cast without a check, so the enumerators of Answer must count from 0 in the
    // order of the two texts. For example, 1 becomes GraphSteps::Hourly or GraphScope::All.
    return answer ? std::optional(Answer(*answer)) : std::nullopt;
}

std::optional<GraphSteps> Graph2DOptions()
{
    return askOneOfTwo<GraphSteps>("frmGraph2DSelectOptions", "Graph2DOption", Text::GraphSelectionOptionsDialog,
                                   Text::ImportGraphDataType, {Text::MonthlyData, Text::HourlyData});
}

std::optional<GraphScope> Graph2DPrintOptions()
{
    return askOneOfTwo<GraphScope>("frmGraph2DPrintOptions", "Graph2DPrintOption", Text::GraphPrintOptionsDialog,
                                   Text::GraphPrintingOptions, {Text::PrintCurrentGraph, Text::PrintAllGraphs});
}

// This dialog and its options have the same names as those of Graph2DPrintOptions().
std::optional<GraphScope> Graph2DSaveOptions()
{
    return askOneOfTwo<GraphScope>("frmGraph2DPrintOptions", "Graph2DPrintOption", Text::GraphSaveOptionsDialog,
                                   Text::GraphSavingOptions, {Text::SaveCurrentGraph, Text::SaveAllGraphs});
}
