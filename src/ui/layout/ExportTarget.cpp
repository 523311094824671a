#include "ExportTarget.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/OptionDialog.h"
#include "ui/base/Shell.h"

#include <QPushButton>

using modResource::GetResString;

ChildWindow *chooseBoreholeDesign(const Shell &shell)
{
    QList<ChildWindow *> designs;
    QStringList captions;
    for (ChildWindow *window : shell.windows()) {
        if (window->objectName() == "frmBHDesign") {
            designs.append(window);
            captions.append(window->windowTitle());
        }
    }
    if (designs.isEmpty()) {
        message(GetResString(6572), QMessageBox::Warning); // No Design modules available for export.
        return nullptr;
    }
    OptionDialog dialog("frmExportGrid", GetResString(6570), GetResString(11282), GetResString(6571));
    dialog.acceptButton->setObjectName("cmdOK");
    dialog.acceptButton->setText(GetResString(9310)); // OK
    dialog.addList("lstGBDesignModule", captions, int(designs.size()) - 1);
    return designs.value(dialog.ask());
}
