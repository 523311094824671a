#include "DesignChoice.h"

#include "ChildWindow.h"
#include "OptionDialog.h"
#include "Shell.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"

#include <algorithm>

using modResource::GetResString;

// Returns the open designs of these kinds, sorted by kind and number.
static QList<ChildWindow *> openDesigns(const Shell &shell, const QStringList &kinds)
{
    QList<ChildWindow *> designs = shell.windows();
    designs.removeIf([&](const ChildWindow *window) { return !kinds.contains(window->objectName()); });
    std::ranges::stable_sort(designs, {}, [&](const ChildWindow *design) {
        return std::pair(kinds.indexOf(design->objectName()), design->slot());
    });
    return designs;
}

// Asks the user to choose one of `designs`. Returns null if the user cancels.
static ChildWindow *askForDesign(const QList<ChildWindow *> &designs, const DesignChoice &choice)
{
    QStringList captions;
    for (const ChildWindow *design : designs)
        captions.append(design->windowTitle());
    qsizetype preselected = designs.indexOf(choice.preselected);
    if (preselected < 0)
        preselected = designs.size() - 1;
    const std::optional<int> answer = askOption(
        {.dialog = choice.dialog, .option = choice.list, .title = choice.title, .section = Text::DesignModuleSelection,
         .texts = captions, .preselected = int(preselected), .question = GetResString(choice.question),
         .asList = true});
    return answer ? designs[*answer] : nullptr;
}

ChildWindow *chooseDesign(const Shell &shell, const DesignChoice &choice)
{
    const QList<ChildWindow *> designs = openDesigns(shell, choice.kinds);
    if (designs.isEmpty()) {
        message(GetResString(choice.noDesign), QMessageBox::Warning);
        return nullptr;
    }
    ChildWindow *chosen = askForDesign(designs, choice);
    // The caller needs the design's present data. Its grid file and its zone file may have changed since its window was
    // last active, so it reads them again.
    if (chosen)
        chosen->refresh();
    return chosen;
}

ChildWindow *chooseBoreholeDesign(const Shell &shell)
{
    return chooseDesign(shell, {"frmExportGrid", "lstGBDesignModule", Text::ExportGrid, Text::SelectDesignModule,
                                Text::NoDesignsForExport, {"frmBHDesign"}});
}
