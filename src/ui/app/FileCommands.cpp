#include "FileCommands.h"

#include "Korvane.h"
#include "Launchers.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"
#include "core/loads/ZoneFileOwner.h"
#include "platform/Dialogs.h"
#include "ui/design/DesignWindow.h"
#include "ui/reports/ReportOptions.h"

#include <QAction>
#include <QFileInfo>
#include <set>

static constexpr int maxWindowsPerKind = 50;

QList<DesignWindow *> designWindows(const Korvane &shell)
{
    QList<DesignWindow *> designs;
    for (ChildWindow *window : shell.windows()) {
        if (auto *design = qobject_cast<DesignWindow *>(window))
            designs.append(design);
    }
    return designs;
}

static void openDesignWindow(Korvane &shell, const DesignLauncher &launcher, const QString &path = {})
{
    std::set<int> taken;
    for (DesignWindow *design : designWindows(shell)) {
        if (design->objectName() == launcher.kind.window)
            taken.insert(design->slot());
    }
    int slot = 1;
    while (taken.contains(slot))
        ++slot;
    if (slot > maxWindowsPerKind)
        message(modResource::GetResString(Text::TooManyDesigns).arg(maxWindowsPerKind), QMessageBox::Warning);
    else
        shell.show(launcher.open(shell, slot, path));
}

// Returns whether another design window shows this file. If so, the user sees a message.
static bool warnIfOpenElsewhere(const Korvane &shell, const QString &path, const DesignWindow *self = nullptr)
{
    for (DesignWindow *design : designWindows(shell)) {
        if (design != self && isSameFile(design->document().designFile, path)) {
            message(modResource::GetResString(Text::FileAlreadyOpen), QMessageBox::Warning);
            return true;
        }
    }
    return false;
}

// Returns what a file dialog for designs shows first: the design's own file, or otherwise the name `newName` in the
// usual folder for designs.
static FileChoice designFile(DesignWindow *design, const QString &newName = {})
{
    FileChoice choice{programPath("work files"), newName,
                      "All Files (*.*)|*.*|Text Files(*.txt)|*.txt|Korvane Files (*.kvn)|*.kvn",
                      FileChoice::lastFilter};
    if (design && !design->document().designFile.isEmpty()) {
        choice.folder = QFileInfo(design->document().designFile).path();
        choice.name = design->document().designFileName();
        choice.opened = design->file();
    }
    return choice;
}

static void chooseAndOpenDesign(Korvane &shell)
{
    if (shell.active())
        // Stores what the user is typing. A box doesn't store its text when a dialog takes the focus, because the focus
        // usually comes back. This time, the opened design gets the focus.
        shell.active()->settle();
    const QString path = openFileDialog(designFile(qobject_cast<DesignWindow *>(shell.active())));
    if (path.isEmpty() || warnIfOpenElsewhere(shell, path))
        return;
    QString kindOfFile;
    try {
        kindOfFile = readLines(path).value(1);
    } catch (const RuntimeError &) {
        // An unreadable file is treated like a file of another kind: no window opens.
    }
    for (const DesignLauncher &launcher : designLaunchers) {
        if (launcher.kind.fileKind == kindOfFile)
            openDesignWindow(shell, launcher, path);
    }
}

static bool saveDesignAs(Korvane &shell, DesignWindow &design)
{
    design.settle();
    // In a new design, the zones are saved first. If the design already has a file, the user first chooses the design's
    // new file name, because the zone file gets the same name.
    const bool named = !design.document().designFile.isEmpty();
    if (!named && design.checkZoneFile() == SaveAnswer::Cancelled)
        return false;
    const QString proposed = unusedPath(programPath("work files"), design.windowTitle(), ".kvn");
    const QString path = saveFileDialog(designFile(&design, QFileInfo(proposed).fileName()));
    if (path.isEmpty() || warnIfOpenElsewhere(shell, path, &design))
        return false;
    // For a new design, the question whether to save its zones was asked above. It is asked again if the chosen folder
    // contains a zone file with the same name but other zones, because the design would open that file next time.
    const bool asks = named || !zoneFileFoundInstead(design.document(), path).isEmpty();
    if ((asks && design.checkZoneFile(path) == SaveAnswer::Cancelled) || !design.saveAndSwitchTo(path))
        return false;
    design.saveINIFile();
    return true;
}

bool saveDesign(Korvane &shell, DesignWindow &design)
{
    if (design.document().designFile.isEmpty())
        return saveDesignAs(shell, design);
    design.settle();
    if (!confirmReplacing(design.file()) || design.checkZoneFile() == SaveAnswer::Cancelled
        || !design.saveAndSwitchTo(design.document().designFile))
        return false;
    design.saveINIFile();
    return true;
}

static void printDesign(DesignWindow &design, ProjectForm &PrintOption)
{
    design.settle();
    if (const auto form = askProjectReportForm(PrintOption, design.printsLoadsAndTemperatures(), design.residential()))
        design.Print_Click(*form);
}

void addFileCommands(Korvane &shell)
{
    for (const DesignLauncher &launcher : designLaunchers)
        shell.on(launcher.command, [&] { openDesignWindow(shell, launcher); });
    shell.on("mnuFileOpen", [&] { chooseAndOpenDesign(shell); });

    const auto active = [&shell] { return qobject_cast<DesignWindow *>(shell.active()); };
    shell.on("mnuFileSave", [&shell, active] { saveDesign(shell, *active()); });
    shell.on("mnuFileSaveAs", [&shell, active] { saveDesignAs(shell, *active()); });
    shell.on("mnuFilePrint", [active, PrintOption = std::make_shared<ProjectForm>(ProjectForm::Concise)] {
        printDesign(*active(), *PrintOption);
    });
    shell.enableWhile({"mnuFileSave", "mnuFileSaveAs", "mnuFilePrint"}, [active] { return active() != nullptr; });
}
