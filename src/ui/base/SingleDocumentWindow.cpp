/*
 * Runs a window that holds one document, with a command row, tabs and a calculation status. Two
 * marks are kept apart: `m_modified` says that changes aren't saved, `m_resultsCurrent` that the
 * results fit the inputs. Signals of the FieldSet set the first and clear the second when the user
 * edits. Opening a file clears both, while saving clears only `m_modified`.
 */
#include "SingleDocumentWindow.h"

#include "CommandRow.h"
#include "Form.h"
#include "SaveQuestion.h"

#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"

#include <QBoxLayout>
#include <QDir>
#include <QPushButton>
#include <QTabBar>
#include <QTabWidget>
#include <QToolButton>

using modResource::GetResString;

SingleDocumentWindow::SingleDocumentWindow(Shell &shell, const DocumentKind &kind)
    : ChildWindow(shell, kind.window), fields(this), m_kind(kind), m_commands(new CommandRow(this)),
      m_tabs(new QTabWidget), m_status(new CalculationStatus(kind.icon)), m_folder(programPath(kind.folder))
{
    setWindowTitle(GetResString(kind.caption));
    setWindowIcon(QIcon(":/icons/" + kind.icon + ".svg"));
    m_commands->add({iconCommand(kind.open.name, "open", kind.open.tip, [this] { open(); }),
                     iconCommand(kind.save.name, "save", kind.save.tip, [this] { save(); })});
    QLineEdit *fileBox = m_commands->addFileNameDisplay(kind.fileBox, kind.fileCaption);
    m_tabs->setObjectName(kind.tabs);
    arrangeParts();

    fields.onRefusedEntryRestore([this] { return rememberMarks(); });
    fields.onShow([this, fileBox] { showFile(fileBox, filePath()); });
    connect(&fields, &FieldSet::changed, this, &SingleDocumentWindow::markModified);
    connect(&fields, &FieldSet::inputChanged, this, &SingleDocumentWindow::markStale);
    connect(&m_status->run, &LongRun::ended, this, [this] { refresh(); });
}

void SingleDocumentWindow::arrangeParts()
{
    auto *status = new QHBoxLayout;
    status->addWidget(m_status);
    status->addStretch();
    status->addWidget(MetricCheck);
    MetricCheck->show();
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(13, 8, 13, 6);
    column->setSpacing(6);
    column->addWidget(m_commands);
    column->addWidget(m_tabs, 1);
    column->addLayout(status);
}

// Returns a function that marks the document as modified and its results as current only if they are now. Typing sets
// these marks, so a refused entry must take them back.
FieldSet::Restore SingleDocumentWindow::rememberMarks()
{
    // The marks are captured when this function is called, not when the entry is refused. Results
    // that were already stale need no action, since typing can't make them current.
    return [this, wasModified = m_modified, wereCurrent = m_resultsCurrent] {
        m_modified = wasModified;
        if (wereCurrent)
            markCurrent();
    };
}

void SingleDocumentWindow::begin()
{
    orderTabStops({m_commands, m_tabs->tabBar(), m_tabs});
    applyDefaults();
    refresh();
}

void SingleDocumentWindow::applyDefaults()
{
    // A missing file is no error: the window then keeps the values it has. A file that can't be
    // read shows a message, and begin() still goes on to refresh().
    if (const QString defaults = programPath(m_kind.defaultsFile); QFileInfo::exists(defaults))
        runAndShowError([&] { readDefaults(defaults); });
}

Page *SingleDocumentWindow::addTab(Text caption, int columns)
{
    auto *page = new Page({}, columns);
    addTab(caption, page);
    return page;
}

void SingleDocumentWindow::addTab(Text caption, QWidget *page)
{
    // A tab takes a single & as the mark of a shortcut key, so "R&D" must be passed as "R&&D" to
    // appear unchanged.
    m_tabs->addTab(page, GetResString(caption).replace('&', "&&"));
}

QPushButton *SingleDocumentWindow::calculateCommand(const QString &name)
{
    QPushButton *command = m_status->calculateButton(name);
    connect(command, &QPushButton::clicked, this, [this] { runCommand([this] { calculate(); }); });
    return command;
}

void SingleDocumentWindow::edited()
{
    markModified();
    markStale();
    refresh();
}

void SingleDocumentWindow::markStale()
{
    m_resultsCurrent = false;
    m_status->setResultsCurrent(false);
    m_status->run.cancel(); // a running calculation uses the old inputs
}

void SingleDocumentWindow::markCurrent()
{
    m_resultsCurrent = true;
    m_status->setResultsCurrent(true);
}

bool SingleDocumentWindow::open()
{
    settle();
    // The answer No also lets the opening go on. Only Cancel or a failed save stops it.
    if (m_modified && !askToSaveChanges())
        return false;
    const QString path = openFileDialog({m_folder, fileName(), filter(), FileChoice::lastFilter});
    return !path.isEmpty() && open(path);
}

bool SingleDocumentWindow::open(const QString &path)
{
    m_status->run.cancel();
    const KnownFile file(path); // remembers the content before it is read
    bool isWhole = false;
    if (!runAndShowError([&] { isWhole = readFile(path); }))
        return false;
    // This is reached only if readFile() didn't throw. After an error, the window keeps its former
    // file, folder and marks.
    setFile(file);
    if (!isWhole)
        forgetFile(); // but the next file dialog begins in its folder
    markStale();
    runAndShowError([this] { opened(); });
    // Cleared only after opened(), so that changes made there don't count as edits by the user.
    m_modified = false;
    refresh();
    return true;
}

bool SingleDocumentWindow::save()
{
    settle();
    const QString usualFolder = programPath(m_kind.folder);
    QDir().mkpath(usualFolder);
    // The dialog appears with every save, even if the document already has a file. That file's
    // name is then proposed.
    const FileChoice proposed{m_folder, proposedName(), filter(), FileChoice::lastFilter, m_file};
    const QString path = saveFileDialog(inUsualFolderIfMissing(proposed, usualFolder));
    // If the user cancels, the path isn't confirmed or writing fails, the file and `m_modified`
    // stay as they were. askToSaveChanges() then reports false, so the window stays open.
    if (path.isEmpty() || !confirmWrite(path) || !runAndShowError([&] { writeFile(path); }))
        return false;
    // KnownFile is created after writing, because it has to remember the new content.
    setFile(KnownFile(path));
    m_modified = false;
    saved();
    refresh();
    // The document is already saved here, so a failure with the start values doesn't change the
    // result.
    writeOrWarnOnce(Text::StartValuesNotSaved, [this] { writeDefaults(programPath(m_kind.defaultsFile)); });
    return true;
}

bool SingleDocumentWindow::mayClose()
{
    if (hasAnythingToSave() && !askToSaveChanges())
        return false;
    // The calculation is cancelled only when closing is certain. If the user answers Cancel, it
    // goes on.
    m_status->run.cancel();
    return true;
}

bool SingleDocumentWindow::askToSaveChanges()
{
    return askToSaveBeforeClosing(proposedName(), [this] { return save(); }) != SaveAnswer::Cancelled;
}

void SingleDocumentWindow::setFile(const KnownFile &file)
{
    m_file = file;
    m_folder = QFileInfo(filePath()).path();
}

QString SingleDocumentWindow::fileName() const
{
    return QFileInfo(filePath()).fileName();
}

QString SingleDocumentWindow::untitledName() const
{
    return GetResString(Text::Untitled) + m_kind.suffix;
}

QString SingleDocumentWindow::proposedName() const
{
    return filePath().isEmpty() ? untitledName() : fileName();
}

QString SingleDocumentWindow::filter() const
{
    // Each filter is a description and a pattern, separated by |. With "Designs" and ".kvn", the
    // last one becomes "Designs (*.kvn)|*.kvn".
    return QString("All Files (*.*)|*.*|Text Files(*.txt)|*.txt|%1 (*%2)|*%2").arg(m_kind.files, m_kind.suffix);
}
