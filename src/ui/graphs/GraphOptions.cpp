#include "GraphOptions.h"

#include "core/base/Texts.h"
#include "ui/base/OptionDialog.h"

#include <QPushButton>

using modResource::GetResString;

static std::optional<int> ask(const QString &dialog, int title, int section, const QString &option,
                              const QStringList &texts)
{
    OptionDialog question(dialog, GetResString(title), GetResString(section));
    question.addOptions(option, texts, 0);
    question.acceptButton->setObjectName("cmdOK");
    question.acceptButton->setText(GetResString(9310)); // OK
    const int answer = question.ask();
    return answer < 0 ? std::nullopt : std::optional(answer);
}

std::optional<int> Graph2DOptions()
{
    return ask("frmGraph2DSelectOptions", 6530, 6529, "Graph2DOption", {GetResString(9041), GetResString(11802)});
}

std::optional<int> Graph2DPrintOptions()
{
    return ask("frmGraph2DPrintOptions", 6531, 6534, "Graph2DPrintOption", {GetResString(6532), GetResString(6533)});
}
