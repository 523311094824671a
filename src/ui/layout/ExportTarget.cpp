/*
 * Finds the open windows whose object name is "frmBHDesign" and offers their titles in an
 * OptionDialog. The answer is an index into the list of windows, collected in the same order as
 * the titles.
 */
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
        message(GetResString(Text::NoDesignsForExport), QMessageBox::Warning);
        return nullptr;
    }
    OptionDialog dialog("frmExportGrid", GetResString(Text::ExportGrid), GetResString(Text::DesignModuleSelection),
                        GetResString(Text::SelectDesignModule));
    dialog.acceptButton->setObjectName("cmdOK");
    dialog.acceptButton->setText(GetResString(Text::OK));
    // With three designs this passes 2, the index of the last.
    dialog.addList("lstGBDesignModule", captions, int(designs.size()) - 1);
    // value() returns null for an index outside the list, such as -1.
    return designs.value(dialog.ask());
}
