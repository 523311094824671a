#pragma once

#include "core/base/KnownFile.h"
#include "core/base/NamedFile.h"
#include "core/base/Notice.h"

#include <QMessageBox>
#include <functional>

// Message boxes and file dialogs. All texts are shown as plain text, not as HTML.

QWidget *dialogParent(); // the window to which a new dialog belongs

// Shows a message and returns the button that the user pressed. Without a title, the title is "Korvane".
// The desktop decides which button Return presses, unless there is a default button.

QMessageBox::StandardButton message(const QString &text, QMessageBox::Icon icon = QMessageBox::NoIcon,
                                    QMessageBox::StandardButtons buttons = QMessageBox::Ok, const QString &title = {},
                                    QMessageBox::StandardButton defaultButton = QMessageBox::NoButton);

void message(const Notice &notice, Units units = Units::English);

// If two files were found for a name, tells the user which of them was opened. Otherwise does nothing.
void showNotice(const NamedFile &file);

// Runs a command that the user started. If it throws an error, shows the error's message and returns false.
bool runAndShowError(const std::function<void()> &command);

struct FileChoice {
    QString folder; // the folder that the dialog shows at first
    QString name;   // the proposed name of the file; may be empty
    QString filter; // descriptions and patterns: "All Files (*.*)|*.*|Zone Files (*.zon)|*.zon"
    enum { firstFilter, lastFilter } chosenFilter = firstFilter;
    KnownFile opened = {}; // when saving: the file that the document already has
    // When saving: if the name still has the proposed ending, but the user has chosen another type, the file gets the
    // ending of that type. Qt's own dialog always does this.
    bool typeDecidesEnding = false;
};

// Call this before a file is saved. If the proposed folder is missing, for example on a USB stick that was removed,
// proposes a free name in the usual folder.
FileChoice inUsualFolderIfMissing(FileChoice choice, const QString &usualFolder);

// Lets the user choose an existing file. Returns its full path, or an empty text if the user cancelled.
QString openFileDialog(const FileChoice &choice);

// Lets the user choose where to save a file. Returns the full path, or an empty text if the user cancelled. A name
// without an ending from the dialog's filters gets the ending of the chosen filter.
//
// The dialog asks the user before a file is replaced. If several files will be saved under the chosen name,
// `pathsToWrite` returns the paths of all of them.
QString saveFileDialog(const FileChoice &choice,
                       const std::function<QStringList(const QString &path)> &pathsToWrite = {});

// Returns whether these files may be written. If some of them exist, asks the user; Return means No.
bool confirmReplacingExisting(const QStringList &paths, const QString &title = {});

// Returns whether a document may be saved to its file. If another program has changed or deleted the file since the
// document was opened or saved, asks the user.
bool confirmReplacing(const KnownFile &file, Text questionIfChanged = Text::FileChangedElsewhere);
