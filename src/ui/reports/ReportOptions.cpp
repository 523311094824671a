/*
 * Asks the user in a dialog which form of a report to print. Both functions fill in an
 * OptionQuestion, pass it to askOption() and cast the position of the chosen option to an enum.
 * The texts must therefore be in the same order as the values of the enum.
 */
#include "ReportOptions.h"

#include "ui/base/OptionDialog.h"

using modResource::GetResStrings;

// Both ends are included: from WithLoads to TemperaturesOnly the places are 2, 3, 4 and 5.
template <class Form> static QList<int> placesBetween(Form first, Form last)
{
    QList<int> all;
    for (int place = int(first); place <= int(last); ++place)
        all.append(place);
    return all;
}

std::optional<ProjectForm> askProjectReportForm(ProjectForm &last, bool withLoadsAndTemperatures, bool residential)
{
    // Residential has no text here, because it is never an option of its own.
    static constexpr std::array forms{Text::ConciseForm, Text::DetailedForm, Text::InputsWithLoadsForm,
                                      Text::InputsWithLoadsAndTempsForm, Text::DetailedTemperaturesForm,
                                      Text::TemperaturesOnlyForm};
    OptionQuestion question{"frmPROptions", "PrintOption", Text::ProjectReportOptionsDialog,
                            Text::ProjectReportSelection, GetResStrings(forms), int(last)};
    if (!withLoadsAndTemperatures)
        question.disabled = placesBetween(ProjectForm::WithLoads, ProjectForm::TemperaturesOnly);
    if (residential) // the dialog then shows only the concise form, which the user can print or cancel
        question.hidden = placesBetween(ProjectForm::Detailed, ProjectForm::TemperaturesOnly);
    const std::optional<int> answer = askOption(question);
    if (!answer)
        return {};
    // A cancelled dialog leaves `last` unchanged. In Residential mode the position of the chosen
    // option is stored, not Residential, so `last` can still preselect an option next time.
    last = ProjectForm(*answer);
    return residential ? ProjectForm::Residential : last;
}

std::optional<ZoneForm> askZoneReportForm(std::optional<ZoneForm> answerIfClosed, bool averageBlock)
{
    static constexpr std::array forms{Text::ConciseForm, Text::DetailedForm, Text::Equipment, Text::Loads, Text::Names};
    OptionQuestion question{"frmZNOptions", "LOPrintOption", Text::ZoneReportOptionsDialog, Text::ZoneReportSelection,
                            GetResStrings(forms)};
    if (averageBlock)
        question.hidden = {int(ZoneForm::Equipment), int(ZoneForm::Names)};
    bool closedByTitleBar = false;
    if (const std::optional<int> answer = askOption(question, &closedByTitleBar))
        return ZoneForm(*answer);
    return closedByTitleBar ? answerIfClosed : std::nullopt;
}
