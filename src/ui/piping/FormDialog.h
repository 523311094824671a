#pragma once

#include "ui/base/FieldSet.h"

#include <QDialog>

// A modal dialog for entering values, with the buttons OK and Cancel. Enter goes on to the next control, and presses OK
// only when this button has the focus.
class FormDialog : public QDialog
{
public:
    FormDialog(const QString &name, Text title);

    // Opens the dialog and returns whether the user pressed OK. OK also stores the value that the user is still typing.
    bool showAndAwaitOK(QWidget *content, Units units);

    FieldSet fields{this};

protected:
    void keyPressEvent(QKeyEvent *event) override;
};
