/*
 * Wraps a caller's content in a modal dialog of fixed size. The caller binds its boxes to `fields`
 * and then calls showAndAwaitOK(), which adds the buttons, fills in the values and blocks until
 * the dialog closes. Each call makes new buttons, so a dialog is opened only once.
 */
#include "FormDialog.h"

#include "platform/ClicksAndKeys.h"
#include "platform/Dialogs.h"
#include "ui/base/EnterKey.h"
#include "ui/base/Form.h"

#include <QKeyEvent>
#include <QLayout>
#include <QPushButton>

using modResource::GetResString;

FormDialog::FormDialog(const QString &name, Text title) : QDialog(dialogParent())
{
    setObjectName(name);
    setWindowTitle(GetResString(title));
}

bool FormDialog::showAndAwaitOK(QWidget *content, Units units)
{
    QPushButton *ok = button("OKButton", GetResString(Text::OK));
    QPushButton *cancel = button("CancelButton", GetResString(Text::Cancel));
    for (QPushButton *made : {ok, cancel})
        made->setMinimumWidth(fontMetrics().averageCharWidth() * 12);
    fillWindow(this, content, {}, {ok, cancel}, InSmallWindow::ContentShrinks);
    // The dialog keeps the size that its layout asks for, and the user can't resize it.
    layout()->setSizeConstraint(QLayout::SetFixedSize);
    ok->setDefault(true);
    fields.onClick(ok, [this] { accept(); });
    connect(cancel, &QPushButton::clicked, this, &QDialog::reject);

    fields.show(units);
    return exec() == QDialog::Accepted;
}

// Gets the keys that the control with the focus doesn't use, such as Enter on a list or a check box.
void FormDialog::keyPressEvent(QKeyEvent *event)
{
    // Handling Enter here keeps QDialog from pressing the default button, OK.
    if (isEnter(*event) && focusWidget())
        focusNextInput(focusWidget());
    else
        QDialog::keyPressEvent(event);
}
