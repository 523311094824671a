/*
 * Lets the user pick one of the open windows that can act as a GridTarget, in a modal dialog. One
 * pass over the shell's windows fills the list and a parallel vector, through which the chosen row
 * becomes a pointer again.
 */
#include "ExportGrid.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/Form.h"
#include "ui/base/GridTarget.h"
#include "ui/base/Shell.h"

#include <QApplication>
#include <QDialog>
#include <QListWidget>
#include <QPushButton>

using modResource::GetResString;

GridTarget *chooseGridTarget(const Shell &shell)
{
    QDialog dialog(QApplication::activeWindow());
    dialog.setObjectName("frmExportGrid");
    dialog.setWindowTitle(GetResString(6570)); // Export Grid
    auto *list = new QListWidget;
    list->setObjectName("lstGBDesignModule");
    std::vector<GridTarget *> targets;
    for (ChildWindow *window : shell.windows()) {
        // The cast selects windows by type, whatever their object name. Row n of the list must
        // stay targets[n], so the list can't be sorted on its own.
        if (auto *target = dynamic_cast<GridTarget *>(window)) {
            targets.push_back(target);
            list->addItem(window->windowTitle());
        }
    }
    if (targets.empty()) {
        message(GetResString(6572), QMessageBox::Warning); // No Design modules available for export.
        return nullptr;
    }
    list->setCurrentRow(list->count() - 1);

    auto *frame = new Section("GBExportFrame", GetResString(11282)); // Design Module Selection
    frame->wide(label("lblGBExportData", GetResString(6571)));
    frame->wide(list, 1);
    QPushButton *accept = button("cmdOK", GetResString(9310)), *cancel = button("cmdCancel", GetResString(2861));
    accept->setDefault(true);
    QObject::connect(accept, &QPushButton::clicked, &dialog, &QDialog::accept);
    QObject::connect(cancel, &QPushButton::clicked, &dialog, &QDialog::reject);
    QObject::connect(list, &QListWidget::itemDoubleClicked, &dialog, &QDialog::accept);
    fillWindow(&dialog, frame, {}, {accept, cancel}, true);
    // Without a current row, currentRow() is -1, which as size_t would index far outside the
    // vector. That case gives null, as Cancel does.
    return dialog.exec() == QDialog::Accepted && list->currentRow() >= 0 ? targets[size_t(list->currentRow())] : nullptr;
}
