#pragma once

#include "core/base/Notice.h"

#include <QMessageBox>
#include <functional>

// Messages and file dialogs. Texts are plain; without a title a message carries the program's name.

QWidget *dialogParent(); // the window that a new dialog belongs to

QMessageBox::StandardButton message(const QString &text, QMessageBox::Icon icon = QMessageBox::NoIcon,
                                    QMessageBox::StandardButtons buttons = QMessageBox::Ok, const QString &title = {});

void message(const Notice &notice, Units units = Units::English);

// Runs a command that the user started. A failure is shown, and the answer is false.
bool attempt(const std::function<void()> &command);

struct FileChoice {
    QString folder;     // where the dialog starts
    QString name;       // proposed, may be empty
    QString filter;     // "All Files (*.*)|*.*|Zone Files (*.zon)|*.zon"
    int chosenFilter = 1; // counted from 1
};
// The chosen file's full path, empty when the user cancelled.
QString openFileDialog(const FileChoice &choice);
QString saveFileDialog(const FileChoice &choice, bool asksBeforeReplacing = true);
