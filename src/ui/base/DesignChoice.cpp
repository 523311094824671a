#include "DesignChoice.h"

#include "ChildWindow.h"
#include "OptionDialog.h"
#include "Shell.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"

#include <algorithm>

using modResource::GetResString;

ChildWindow *chooseDesign(const Shell &shell, const DesignChoice &choice)
{
    QList<ChildWindow *> designs = shell.windows();
    designs.removeIf([&](const ChildWindow *window) { return !choice.kinds.contains(window->objectName()); });
    if (designs.isEmpty()) {
        message(GetResString(choice.noDesign), QMessageBox::Warning);
        return nullptr;
    }
    std::ranges::stable_sort(designs, {}, [&](const ChildWindow *design) {
        return std::pair(choice.kinds.indexOf(design->objectName()), design->slot());
    });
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
    ChildWindow *chosen = answer ? designs[*answer] : nullptr;
    // The design reads its grid file and its zone file again, because both may have changed since its window was last
    // active.
    if (chosen)
        chosen->refresh();
    return chosen;
}

ChildWindow *chooseBoreholeDesign(const Shell &shell)
{
    return chooseDesign(shell, {"frmExportGrid", "lstGBDesignModule", Text::ExportGrid, Text::SelectDesignModule,
                                Text::NoDesignsForExport, {"frmBHDesign"}});
}
