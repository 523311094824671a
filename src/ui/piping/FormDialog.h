#pragma once

#include "ui/base/FieldSet.h"

#include <QDialog>

// A modal dialog of fields over OK and Cancel.
class FormDialog : public QDialog
{
public:
    FormDialog(const QString &name, Text title);

    bool ask(QWidget *content, Units units); // true: OK, and what was being typed is taken in

    FieldSet fields{this};
};
