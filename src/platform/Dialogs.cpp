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

QWidget *dialogParent()
{
    static QPointer<QWidget> lastActiveWindow; // the last active window that wasn't a dialog
    if (QWidget *active = QApplication::activeWindow()) {
        if (!active->isModal())
            lastActiveWindow = active;
        return active;
    }
    // Just after a dialog has closed, no window is active yet.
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
                                    const QString &title)
{
    const QString lines = QString(text).replace("\r\n", "\n").replace('\r', '\n');
    QMessageBox box(icon, title.isEmpty() ? "Korvane" : title, lines, buttons, dialogParent());
    box.setTextFormat(Qt::PlainText);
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

bool attempt(const std::function<void()> &command)
{
    try {
        command();
        return true;
    } catch (...) {
        message(currentError().message(), QMessageBox::Warning);
        return false;
    }
}

// Returns the endings that a filter names, for example ".bmp" and ".jpg" for "Pictures (*.bmp *.jpg)".
static QStringList endings(const QString &filter)
{
    QStringList found;
    for (const QString &pattern : filter.section('(', -1).remove(')').split(' ')) {
        if (pattern.startsWith("*."))
            found.append(pattern.mid(1));
    }
    return found;
}

// A file dialog that accepts names with quotation marks, and names without their ending. Qt's own dialog splits names
// at quotation marks, and finds no file without its ending. Dialogs of the desktop aren't changed.
//
// The class has no Q_OBJECT, because Qt would then never show the dialog of the desktop.
class FileDialog : public QFileDialog
{
public:
    FileDialog() : QFileDialog(dialogParent()) {}

    QString path() const { return m_typed.isEmpty() ? selectedFiles().value(0) : m_typed; }

protected:
    void accept() override
    {
        const auto *name = findChild<QLineEdit *>("fileNameEdit");
        m_typed = name && wouldBeSplit(name->text()) ? directory().absoluteFilePath(name->text()) : QString();
        if (name && acceptMode() == AcceptOpen && !QFileInfo::exists(path())) {
            for (const QString &ending : endings(selectedNameFilter())) {
                if (QFileInfo(path() + ending).isFile())
                    m_typed = path() + ending;
            }
        }
        const QFileInfo typed(m_typed);
        if (m_typed.isEmpty() || typed.isDir() || (acceptMode() == AcceptOpen && !typed.exists()))
            QFileDialog::accept();
        else
            QDialog::accept();
    }

private:
    static bool wouldBeSplit(const QString &name)
    {
        // Qt itself writes quotation marks around the names of chosen files, for example "a.txt" "b.txt".
        static const QRegularExpression quoted(R"re(^"[^"]*"( "[^"]*")*$)re");
        return name.contains('"') && !quoted.match(name).hasMatch();
    }

    QString m_typed; // path of a typed name that Qt would misread; otherwise empty
};

static void setUpDialog(QFileDialog &dialog, const FileChoice &choice)
{
    QStringList filters;
    const QStringList parts = choice.filter.split('|');
    for (qsizetype i = 0; i + 1 < parts.size(); i += 2) {
        const QString pattern = parts[i + 1] == "*.*" ? "*" : parts[i + 1]; // "*.*" would hide files without an ending
        filters.append(parts[i].section('(', 0, 0).trimmed() + " (" + QString(pattern).replace(';', ' ') + ')');
    }
    dialog.setNameFilters(filters);
    dialog.selectNameFilter(filters.value(choice.chosenFilter - 1));
    // In Qt's own dialog, the columns of names, sizes and dates are too narrow.
    if (auto *files = dialog.findChild<QTreeView *>("treeView")) {
        files->header()->setStretchLastSection(false);
        files->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
        files->header()->setSectionResizeMode(0, QHeaderView::Stretch);
        files->hideColumn(2); // the type of each file, for example "plain text document"
    }
    dialog.setDirectory(existingPath(choice.folder));
    if (!choice.name.isEmpty())
        dialog.selectFile(choice.name);
}

QString openFileDialog(const FileChoice &choice)
{
    FileDialog dialog;
    dialog.setFileMode(QFileDialog::ExistingFile);
    setUpDialog(dialog, choice);
    return dialog.exec() == QDialog::Accepted ? dialog.path() : QString();
}

static QString withEnding(const QString &path, const QFileDialog &dialog)
{
    for (const QString &filter : dialog.nameFilters()) {
        for (const QString &ending : endings(filter)) {
            if (path.endsWith(ending, Qt::CaseInsensitive))
                return path;
        }
    }
    return path + endings(dialog.selectedNameFilter()).value(0);
}

static bool askYesNo(const QString &question, QMessageBox::Icon icon, const QString &title)
{
    QMessageBox box(icon, title, question, QMessageBox::Yes | QMessageBox::No, dialogParent());
    box.setTextFormat(Qt::PlainText);
    box.setDefaultButton(QMessageBox::No);
    return box.exec() == QMessageBox::Yes;
}

bool confirmReplacing(const KnownFile &file, Text changed)
{
    // An unchanged file can be replaced without a question. If the whole folder is missing, there is no question
    // either, because saving will fail and report that.
    const KnownFile::State state = file.state();
    if (state == KnownFile::Same || (state == KnownFile::Gone && !ensureFolder(QFileInfo(file.path()).path())))
        return true;
    return askYesNo(modResource::GetResString(state == KnownFile::Gone ? Text::FileGone : changed),
                    QMessageBox::Question, "Korvane");
}

static bool confirmReplacing(const QStringList &paths, const QString &title)
{
    QStringList names;
    for (const QString &path : paths) {
        if (const QFileInfo file(path); file.exists() && !file.isDir())
            names.append(file.fileName());
    }
    const Text question = names.size() == 1 ? Text::FileAlreadyExists : Text::FilesAlreadyExist;
    return names.isEmpty()
           || askYesNo(modResource::GetResString(question).arg(names.join(", ")), QMessageBox::Warning, title);
}

QString saveFileDialog(const FileChoice &choice, const std::function<QStringList(const QString &path)> &pathsToWrite)
{
    FileDialog dialog;
    dialog.setAcceptMode(QFileDialog::AcceptSave);
    dialog.setFileMode(QFileDialog::AnyFile);
    dialog.setOption(QFileDialog::DontConfirmOverwrite); // Qt would ask about the name without its ending
    setUpDialog(dialog, choice);
    while (dialog.exec() == QDialog::Accepted) {
        const QString path = withEnding(dialog.path(), dialog);
        const bool changed = isSameFile(path, choice.opened.path()) && choice.opened.state() != KnownFile::Same;
        if (changed ? confirmReplacing(choice.opened)
                    : confirmReplacing(pathsToWrite ? pathsToWrite(path) : QStringList(path), dialog.windowTitle()))
            return path;
    }
    return {};
}
