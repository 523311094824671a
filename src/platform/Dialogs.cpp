#include "Dialogs.h"

#include "core/base/Folders.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"

#include <QApplication>
#include <QFileDialog>
#include <QHeaderView>
#include <QLineEdit>
#include <QMainWindow>
#include <QPointer>
#include <QRegularExpression>
#include <QTreeView>
#include <memory>

QWidget *dialogParent()
{
    // The window that was active when this function was last called, apart from modal dialogs.
    static QPointer<QWidget> lastActiveWindow;
    if (QWidget *active = QApplication::activeWindow()) {
        if (!active->isModal())
            lastActiveWindow = active;
        return active;
    }
    // For a moment after a dialog has closed, no window is active. The new dialog then belongs to another open dialog
    // or, if there is none, to the same window as the dialog before.
    if (QWidget *modal = QApplication::activeModalWidget())
        return modal;
    if (lastActiveWindow && lastActiveWindow->isVisible())
        return lastActiveWindow;
    for (QWidget *window : QApplication::topLevelWidgets()) {
        if (window->isVisible() && qobject_cast<QMainWindow *>(window))
            return window;
    }
    return nullptr;
}

QMessageBox::StandardButton message(const QString &text, QMessageBox::Icon icon, QMessageBox::StandardButtons buttons,
                                    const QString &title, QMessageBox::StandardButton defaultButton)
{
    const QString lines = QString(text).replace("\r\n", "\n").replace('\r', '\n');
    QMessageBox box(icon, title.isEmpty() ? "Korvane" : title, lines, buttons, dialogParent());
    box.setTextFormat(Qt::PlainText);
    box.setDefaultButton(defaultButton);
    return QMessageBox::StandardButton(box.exec());
}

void message(const Notice &notice, Units units)
{
    static constexpr QMessageBox::Icon icons[]{QMessageBox::NoIcon, QMessageBox::Information, QMessageBox::Warning};
    message(notice.text(units), icons[notice.kind]);
}

void showNotice(const NamedFile &file)
{
    if (const QString notice = file.notice(); !notice.isEmpty())
        message(notice, QMessageBox::Information);
}

bool runAndShowError(const std::function<void()> &command)
{
    try {
        command();
        return true;
    } catch (...) {
        message(currentError().message(), QMessageBox::Warning);
        return false;
    }
}

// Returns the file endings in a filter of a file dialog: ".bmp" and ".jpg" for "Pictures (*.bmp *.jpg)".
static QStringList endingsInFilter(const QString &filter)
{
    QStringList found;
    for (const QString &pattern : filter.section('(', -1).remove(')').split(' ')) {
        if (pattern.startsWith("*."))
            found.append(pattern.mid(1));
    }
    return found;
}

// A file dialog in which the user can type names with quotation marks, and leave out the ending: "House" opens
// "House.kvn". Qt's own dialog would take quotation marks for the ends of names, and would look for a file "House". If
// the desktop has its own file dialog, that dialog is shown unchanged.
//
// Don't add Q_OBJECT: Qt would then never show the desktop's own dialog.
class FileDialog : public QFileDialog
{
public:
    FileDialog() : QFileDialog(dialogParent()) {}

    // Returns whether the user sees Qt's own dialog, not that of the desktop.
    bool isQtsOwn() const { return nameBox(); }

    // Returns the path of the chosen file.
    QString path() const { return m_pathMisreadByQt.isEmpty() ? selectedFiles().value(0) : m_pathMisreadByQt; }

protected:
    // Qt calls this function when the user accepts the typed name. Qt itself would take a quotation mark in the name
    // for the border between two files, and would look for a file "House" if the user means "House.kvn". The right path
    // is then stored here, and path() returns it.
    void accept() override
    {
        m_pathMisreadByQt = isQtsOwn() ? pathIfMisreadByQt(nameBox()->text()) : QString();
        const QFileInfo file(m_pathMisreadByQt);
        const bool isUsableFile = !file.isDir() && (acceptMode() == AcceptSave || file.exists());
        if (!m_pathMisreadByQt.isEmpty() && isUsableFile)
            QDialog::accept(); // only closes the dialog; QFileDialog::accept() would misread the typed name first
        else
            QFileDialog::accept(); // for example goes to a folder, or says that a file is missing
    }

private:
    QLineEdit *nameBox() const { return findChild<QLineEdit *>("fileNameEdit"); } // null in the desktop's own dialog

    // Returns the path that the user means by a typed name, if Qt would misread the name: because of its quotation
    // marks, or because it lacks the ending of an existing file. Returns an empty text for all other names.
    QString pathIfMisreadByQt(const QString &name) const
    {
        const bool isSplitByQt = wouldQtSplit(name); // then selectedFiles() has only parts of the name
        const QString path = isSplitByQt ? directory().absoluteFilePath(name) : selectedFiles().value(0);
        if (acceptMode() == AcceptOpen && !QFileInfo::exists(path)) {
            if (const QString completed = existingFileWithEnding(path); !completed.isEmpty())
                return completed;
        }
        return isSplitByQt ? path : QString();
    }

    // Returns the path with an ending of the chosen filter, if there is such a file. Otherwise returns an empty text.
    QString existingFileWithEnding(const QString &pathWithoutEnding) const
    {
        for (const QString &ending : endingsInFilter(selectedNameFilter())) {
            if (QFileInfo(pathWithoutEnding + ending).isFile())
                return pathWithoutEnding + ending;
        }
        return {};
    }

    // Returns whether Qt would take the name for those of several files, because it contains quotation marks.
    static bool wouldQtSplit(const QString &name)
    {
        // Qt itself writes quotation marks around the names of chosen files, such as "a.txt" "b.txt", and reads these
        // texts correctly.
        static const QRegularExpression quoted(R"re(^"[^"]*"( "[^"]*")*$)re");
        return name.contains('"') && !quoted.match(name).hasMatch();
    }

    QString m_pathMisreadByQt; // see pathIfMisreadByQt
};

// Returns the filters as Qt writes them: "Zone Files (*.zon)" for "Zone Files(*.zon)|*.zon". With `alsoInCapitals`, it
// is "Zone Files (*.zon *.ZON)".
static QStringList filtersForQt(const QString &filter, bool alsoInCapitals)
{
    QStringList filters;
    const QStringList parts = filter.split('|'); // names and patterns in turn
    for (qsizetype i = 0; i + 1 < parts.size(); i += 2) {
        const QString name = parts[i].section('(', 0, 0).trimmed();
        // The pattern "*.*" would hide files without an ending.
        QString patterns = parts[i + 1] == "*.*" ? "*" : QString(parts[i + 1]).replace(';', ' ');
        if (alsoInCapitals && patterns != "*")
            patterns += ' ' + patterns.toUpper();
        filters.append(name + " (" + patterns + ')');
    }
    return filters;
}

// Widens the columns of Qt's own dialog, which are too narrow for names, sizes and dates.
static void makeRoomForFileNames(QFileDialog &dialog)
{
    auto *files = dialog.findChild<QTreeView *>("treeView");
    if (!files)
        return; // a later version of Qt may give this list another name
    constexpr int nameColumn = 0, typeColumn = 2;
    files->header()->setStretchLastSection(false);
    files->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
    files->header()->setSectionResizeMode(nameColumn, QHeaderView::Stretch);
    files->hideColumn(typeColumn); // it has texts such as "plain text document"
}

// Stops Qt's own dialog from moving a file into another folder when the mouse slips during a click. The list of places
// at the left still accepts folders, which become shortcuts there.
static void refuseDroppedFiles(QFileDialog &dialog)
{
    for (const char *view : {"treeView", "listView"}) {
        if (auto *files = dialog.findChild<QAbstractItemView *>(view))
            files->setAcceptDrops(false);
    }
}

static void setUpDialog(FileDialog &dialog, const FileChoice &choice)
{
    // Some desktops' dialogs, such as GTK's, would hide LOG001.CSV if the pattern is "*.csv".
    const QStringList filters = filtersForQt(choice.filter, !dialog.isQtsOwn());
    dialog.setNameFilters(filters);
    dialog.selectNameFilter(choice.chosenFilter == FileChoice::lastFilter ? filters.last() : filters.first());
    if (dialog.isQtsOwn()) {
        makeRoomForFileNames(dialog);
        refuseDroppedFiles(dialog);
    }
    dialog.setDirectory(pathAsOnDisk(choice.folder));
    if (!choice.name.isEmpty())
        dialog.selectFile(choice.name);
}

FileChoice inUsualFolderIfMissing(FileChoice choice, const QString &usualFolder)
{
    if (QFileInfo::exists(choice.folder))
        return choice;
    const QString name = withoutEnding(choice.name), ending = choice.name.sliced(name.size());
    choice.folder = usualFolder;
    choice.name = QFileInfo(unusedPath(usualFolder, name, ending)).fileName();
    return choice;
}

QString openFileDialog(const FileChoice &choice)
{
    FileDialog dialog;
    dialog.setWindowTitle(QFileDialog::tr("Open")); // GTK's dialog would have no title
    dialog.setFileMode(QFileDialog::ExistingFile);
    setUpDialog(dialog, choice);
    return dialog.exec() == QDialog::Accepted ? dialog.path() : QString();
}

// Returns the chosen path, but without the proposed ending if the user has chosen a type with another ending. See
// FileChoice::typeDecidesEnding.
static QString withoutEndingOfOtherType(const FileDialog &dialog, const FileChoice &choice)
{
    const QString path = dialog.path(), proposed = '.' + QFileInfo(choice.name).suffix();
    const QStringList endings = endingsInFilter(dialog.selectedNameFilter()); // empty for "All Files"
    const bool isOtherType = !endings.isEmpty() && !endings.contains(proposed, Qt::CaseInsensitive);
    if (choice.typeDecidesEnding && !dialog.isQtsOwn() && isOtherType && path.endsWith(proposed, Qt::CaseInsensitive))
        return path.chopped(proposed.size());
    return path;
}

static QString withEndingOfFilter(const QString &path, const QFileDialog &dialog)
{
    for (const QString &filter : dialog.nameFilters()) {
        for (const QString &ending : endingsInFilter(filter)) {
            if (path.endsWith(ending, Qt::CaseInsensitive))
                return path;
        }
    }
    return path + endingsInFilter(dialog.selectedNameFilter()).value(0);
}

static bool askYesNo(const QString &question, QMessageBox::Icon icon, const QString &title = {})
{
    return message(question, icon, QMessageBox::Yes | QMessageBox::No, title, QMessageBox::No) == QMessageBox::Yes;
}

bool confirmReplacing(const KnownFile &file, Text questionIfChanged)
{
    const KnownFile::State state = file.state();
    if (state == KnownFile::Same)
        return true;
    // If the file's whole folder is missing, saving will fail and report the error. So there is no question before.
    if (state == KnownFile::Gone && !existsOrCreated(QFileInfo(file.path()).path()))
        return true;
    return askYesNo(modResource::GetResString(state == KnownFile::Gone ? Text::FileGone : questionIfChanged),
                    QMessageBox::Question);
}

bool confirmReplacingExisting(const QStringList &paths, const QString &title)
{
    QStringList names;
    for (const QString &path : paths) {
        if (const QFileInfo file(path); file.exists() && !file.isDir())
            names.append(file.fileName());
    }
    if (names.isEmpty())
        return true;
    const Text question = names.size() == 1 ? Text::FileAlreadyExists : Text::FilesAlreadyExist;
    return askYesNo(modResource::GetResString(question).arg(names.join(", ")), QMessageBox::Warning, title);
}

static std::unique_ptr<FileDialog> makeSaveDialog(const FileChoice &choice)
{
    auto dialog = std::make_unique<FileDialog>();
    dialog->setWindowTitle(QFileDialog::tr("Save As")); // GTK's dialog would have no title
    dialog->setAcceptMode(QFileDialog::AcceptSave);
    dialog->setFileMode(QFileDialog::AnyFile);
    // Qt would ask whether to replace a file before the ending is added to the name. saveFileDialog() asks with the
    // complete name.
    dialog->setOption(QFileDialog::DontConfirmOverwrite);
    setUpDialog(*dialog, choice);
    return dialog;
}

QString saveFileDialog(const FileChoice &choice, const std::function<QStringList(const QString &path)> &pathsToWrite)
{
    auto dialog = makeSaveDialog(choice);
    while (dialog->exec() == QDialog::Accepted) {
        const QString path = withEndingOfFilter(withoutEndingOfOtherType(*dialog, choice), *dialog);
        const bool isOwnFile = isSameFile(path, choice.opened.path());
        const bool changedElsewhere = isOwnFile && choice.opened.state() != KnownFile::Same;
        bool isConfirmed = false;
        if (changedElsewhere) // this question also says that another program has changed or deleted the file
            isConfirmed = confirmReplacing(choice.opened);
        else
            isConfirmed =
                confirmReplacingExisting(pathsToWrite ? pathsToWrite(path) : QStringList(path), dialog->windowTitle());
        if (isConfirmed)
            return path;
        // Shown again, the dialogs of GTK and KDE would have lost the folder, the name or the type. A new one has them.
        if (!dialog->isQtsOwn()) {
            const QString chosen = dialog->path(), type = dialog->selectedNameFilter();
            dialog = makeSaveDialog(choice);
            dialog->selectNameFilter(type);
            dialog->setDirectory(QFileInfo(chosen).path());
            dialog->selectFile(chosen);
        }
    }
    return {};
}
