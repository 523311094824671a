#include "DesignChoice.h"

#include "ChildWindow.h"
#include "OptionDialog.h"
#include "Shell.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"

#include <QPushButton>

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
    OptionDialog dialog(choice.dialog, GetResString(choice.title), GetResString(Text::DesignModuleSelection),
                        GetResString(choice.question));
    dialog.acceptButton->setObjectName("cmdOK");
    dialog.acceptButton->setText(GetResString(Text::OK));
    dialog.addList(choice.list, captions, int(designs.size()) - 1);
    ChildWindow *chosen = designs.value(dialog.ask());
    if (!chosen && choice.cancelled != noText)
        message(GetResString(choice.cancelled));
    return chosen;
}

ChildWindow *chooseBoreholeDesign(const Shell &shell, Text cancelled)
{
    return chooseDesign(shell, {"frmExportGrid", "lstGBDesignModule", Text::ExportGrid, Text::SelectDesignModule,
                                Text::NoDesignsForExport, {"frmBHDesign"}, cancelled});
}
