/*
 * Builds a dialog whose boxes edit the function's own copy of the order, and hands that copy back
 * after OK, so the proposed values stay untouched on the caller's side.
 */
#include "frmGHXModuleOptions.h"

#include "FormDialog.h"
#include "ModuleForm.h"

#include "ui/base/EnterKey.h"

std::optional<ModuleOrder> askModuleSettings(ModuleKind kind, ModuleOrder order, Units units)
{
    FormDialog dialog("frmGHXModuleOptions", Text::ModuleAndManifoldBuilder);
    auto *column = new PageColumn;
    // The box is bound to this string by its address, so `order` must outlive the dialog.
    const Row groupName = Rows(dialog.fields, column, "lblGHXTitle(3)", Text::GroupName)
                              .text("txtGroupName", Text::GroupName, &order.groupName);

    const ModuleForm form(dialog.fields, kind, order.settings, ModuleForm::Purpose::NewModule);
    form.addReturnStyleList(column);
    QWidget *numberOfOutlets = form.addOutletBoxes(column);
    form.addRunoutBoxes(column);
    setEnterTarget(groupName, numberOfOutlets); // Enter passes over the list in between

    return dialog.showAndAwaitOK(column, units) ? std::optional(order) : std::nullopt;
}
