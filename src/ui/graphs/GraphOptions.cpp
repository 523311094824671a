#include "GraphOptions.h"

#include "core/base/Texts.h"
#include "ui/base/OptionDialog.h"

#include <QPushButton>

using modResource::GetResString;

static std::optional<int> ask(const QString &dialog, Text title, Text section, const QString &option,
                              const QStringList &texts)
{
    OptionDialog question(dialog, GetResString(title), GetResString(section));
    question.addOptions(option, texts, 0);
    question.acceptButton->setObjectName("cmdOK");
    question.acceptButton->setText(GetResString(Text::OK));
    const int answer = question.ask();
    return answer < 0 ? std::nullopt : std::optional(answer);
}

std::optional<int> Graph2DOptions()
{
    return ask("frmGraph2DSelectOptions", Text::GraphSelectionOptionsDialog, Text::ImportGraphDataType, "Graph2DOption",
               {GetResString(Text::MonthlyData), GetResString(Text::HourlyData)});
}

std::optional<int> Graph2DPrintOptions()
{
    return ask("frmGraph2DPrintOptions", Text::GraphPrintOptionsDialog, Text::GraphPrintingOptions,
               "Graph2DPrintOption", {GetResString(Text::PrintCurrentGraph), GetResString(Text::PrintAllGraphs)});
}
