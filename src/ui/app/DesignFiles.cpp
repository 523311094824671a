/*
 * Creates, opens and saves the files of design windows. The constructor ties menu commands to
 * create and open, while save and saveAs are given a design. A document holds its file as a
 * folder, a name and the flag currentFileCheck, from which filePath builds the path; saveAs sets
 * all three after a successful write. Open and Save As refuse a file that another design window
 * shows.
 */
#include "DesignFiles.h"

#include "Korvane.h"
#include "Launchers.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/design/DesignWindow.h"

#include <QFileInfo>

static constexpr int mostWindowsOfAKind = 50;

QList<DesignWindow *> designWindows(const Korvane &shell)
{
    QList<DesignWindow *> designs;
    for (ChildWindow *window : shell.windows()) {
        if (auto *design = qobject_cast<DesignWindow *>(window))
            designs.append(design);
    }
    return designs;
}

static QString filePath(DesignWindow &design)
{
    const DesignDocument &document = design.document();
    return document.currentFileCheck ? document.directoryName + '/' + document.FileName : QString();
}

static FileChoice designFile(const QString &folder, const QString &name)
{
    return {folder, name, "All Files (*.*)|*.*|Text Files(*.txt)|*.txt|Korvane Files (*.kvn)|*.kvn", 3};
}

DesignFiles::DesignFiles(Korvane &shell) : m_shell(shell)
{
    // The handlers keep `this` and a reference to the launcher, so both must exist for as long as
    // the commands can run.
    for (const DesignLauncher &kind : designLaunchers)
        shell.on(kind.command, [this, &kind] { create(kind); });
    shell.on("mnuFileOpen", [this] { open(); });
}

void DesignFiles::create(const DesignLauncher &kind, const QString &path)
{
    int highest = 0; // a lower slot stays free until all above it are
    for (DesignWindow *design : designWindows(m_shell)) {
        if (design->objectName() == kind.kind.window)
            highest = std::max(highest, design->document().myID - kind.kind.idOffset);
    }
    // The limit applies to the slot number: with slots 1 and 3 in use, the next window gets 4, and
    // with slot 50 in use, nothing opens.
    if (highest < mostWindowsOfAKind)
        m_shell.show(kind.open(m_shell, highest + 1, path));
}

// `self` is left out of the search, so that Save As can write to the design's own file again.
bool DesignFiles::isOpenElsewhere(const QString &path, const DesignWindow *self) const
{
    for (DesignWindow *design : designWindows(m_shell)) {
        if (design != self && QFileInfo(filePath(*design)) == QFileInfo(path)) {
            message(modResource::GetResString(1201), QMessageBox::Warning); // File already open.
            return true;
        }
    }
    return false;
}

void DesignFiles::open()
{
    FileChoice choice = designFile(programPath("work files"), {});
    if (auto *design = qobject_cast<DesignWindow *>(m_shell.active()))
        choice = designFile(design->document().directoryName, design->document().FileName);
    const QString path = openFileDialog(choice);
    if (path.isEmpty() || isOpenElsewhere(path))
        return;
    // The second line names the kind of design. If no launcher has this kind, nothing opens.
    const QString kindOfFile = readLines(path).value(1);
    for (const DesignLauncher &kind : designLaunchers) {
        if (kind.kind.fileKind == kindOfFile)
            create(kind, path);
    }
}

bool DesignFiles::save(DesignWindow &design)
{
    if (!design.document().currentFileCheck)
        return saveAs(design);
    // Input that is still being typed must be stored before the zones are checked and the file is
    // written. An answer of 2 ends the save before the design's file is touched.
    design.settle();
    if (design.checkZoneFile() == 2 || !design.saveKVNFile(filePath(design)))
        return false;
    design.saveINIFile();
    return true;
}

bool DesignFiles::saveAs(DesignWindow &design)
{
    design.settle();
    if (design.checkZoneFile() == 2)
        return false;
    DesignDocument &document = design.document();
    const QString path = saveFileDialog(document.currentFileCheck
                                            ? designFile(document.directoryName, document.FileName)
                                            : designFile(programPath("work files"), design.windowTitle() + ".kvn"));
    if (path.isEmpty() || isOpenElsewhere(path, &design) || !design.saveKVNFile(path))
        return false;
    // The document takes over the path only now, so a cancelled or failed save leaves it with its
    // former file. From here on, save() writes to the new file without asking for a name.
    document.directoryName = QFileInfo(path).path();
    document.FileName = QFileInfo(path).fileName();
    document.currentFileCheck = true;
    design.showFile();
    design.saveINIFile();
    return true;
}
