#pragma once

#include "ui/base/FieldSet.h"

#include <QDialog>

// A modal dialog for entering values, with the buttons OK and Cancel.
class FormDialog : public QDialog
{
public:
    FormDialog(const QString &name, Text title);

    // Opens the dialog and returns whether the user pressed OK. OK also stores the value that the user is still typing.
    bool showAndAwaitOK(QWidget *content, Units units);

    FieldSet fields{this};
};
