#pragma once

#include "core/base/KnownFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Notice.h"

#include <QMessageBox>
#include <functional>

// Messages and file dialogs. Texts are plain; without a title a message carries the program's name.

QWidget *dialogParent(); // the window that a new dialog belongs to

QMessageBox::StandardButton message(const QString &text, QMessageBox::Icon icon = QMessageBox::NoIcon,
                                    QMessageBox::StandardButtons buttons = QMessageBox::Ok, const QString &title = {});

void message(const Notice &notice, Units units = Units::English);
void tell(const NamedFile &file); // which of two was taken, if there were two

// Runs a command that the user started. A failure is shown, and the answer is false.
bool attempt(const std::function<void()> &command);

struct FileChoice {
    QString folder;     // where the dialog starts
    QString name;       // proposed, may be empty
    QString filter;     // "All Files (*.*)|*.*|Zone Files (*.zon)|*.zon"
    int chosenFilter = 1; // counted from 1
    KnownFile opened = {};  // the file of the document that is to be saved
};

// The chosen file's full path, empty when the user cancelled.
QString openFileDialog(const FileChoice &choice);

// A name without any of the dialog's endings gets that of the chosen filter. Before a file is replaced, the user is
// asked; 'written' tells which files a path stands for when it isn't just that one.
QString saveFileDialog(const FileChoice &choice,
                       const std::function<QStringList(const QString &path)> &written = {});

// Asks before a document is saved over what other programs did with its file since it was opened.
bool mayReplace(const KnownFile &file, Text changed = Text::FileChangedElsewhere);
