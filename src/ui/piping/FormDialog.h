#pragma once

#include "ui/base/FieldSet.h"

#include <QDialog>

// A modal dialog for entering values, with the buttons OK and Cancel.
class FormDialog : public QDialog
{
public:
    FormDialog(const QString &name, Text title);

    // Opens the dialog. Returns whether the user pressed OK. A value that was still being typed is then stored, too.
    bool ask(QWidget *content, Units units);

    FieldSet fields{this};
};
