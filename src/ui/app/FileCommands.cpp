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

// Opens a design in a new window. The designs of one kind have numbers, as in "Borehole Design Project #2". A new
// window gets the lowest number that is free.
static void openDesignWindow(Korvane &shell, const DesignLauncher &launcher, const QString &path = {})
{
    std::set<int> usedNumbers;
    for (DesignWindow *design : designWindows(shell)) {
        if (design->objectName() == launcher.kind.window)
            usedNumbers.insert(design->slot());
    }
    int number = 1;
    while (usedNumbers.contains(number))
        ++number;
    if (number > maxWindowsPerKind)
        message(modResource::GetResString(Text::TooManyDesigns).arg(maxWindowsPerKind), QMessageBox::Warning);
    else
        shell.show(launcher.open(shell, number, path));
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
static FileChoice proposedFile(DesignWindow *design, const QString &newName = {})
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

// Returns the kind of design in a file, as its second line names it. Returns an empty text for an unreadable file.
static QString kindOfDesignIn(const QString &path)
{
    try {
        return readLines(path).value(1);
    } catch (const RuntimeError &) {
        return {};
    }
}

// Lets the user choose a file and opens its design. Nothing opens if the file contains no design.
static void chooseAndOpenDesign(Korvane &shell)
{
    if (shell.active())
        // Stores what the user is typing. A box doesn't store its text when a dialog takes the focus, because the focus
        // usually comes back. This time, the opened design gets the focus.
        shell.active()->settle();
    const QString path = openFileDialog(proposedFile(qobject_cast<DesignWindow *>(shell.active())));
    if (path.isEmpty() || warnIfOpenElsewhere(shell, path))
        return;
    const QString kind = kindOfDesignIn(path);
    for (const DesignLauncher &launcher : designLaunchers) {
        if (launcher.kind.fileKind == kind)
            openDesignWindow(shell, launcher, path);
    }
}

// Asks whether to save the design's zones, if they aren't saved. `newFile` is the path that Save As gives the design.
// Returns false if the user cancelled.
static bool askToSaveZones(DesignWindow &design, const QString &newFile = {})
{
    return design.checkZoneFile(newFile) != SaveAnswer::Cancelled;
}

// Writes the design to a file, which becomes its own. New designs then begin with the inputs of this one.
static bool saveToFileAndAsStartValues(DesignWindow &design, const QString &path)
{
    const bool saved = design.saveAsAndClaimZoneFile(path);
    if (saved)
        design.saveINIFile();
    return saved;
}

// Lets the user choose a file and saves the design in it. Returns false if the design wasn't saved.
//
// The user is also asked whether to save the design's zones:
// - for a new design, before the file is chosen, as in File > Save;
// - for a design that has a file, afterwards, because its zone file is proposed under the design's new name.
static bool saveDesignAs(Korvane &shell, DesignWindow &design)
{
    design.settle();
    const bool isNew = design.document().designFile.isEmpty();
    if (isNew && !askToSaveZones(design))
        return false;
    const QString usualFolder = programPath("work files");
    const QString unusedFile = unusedPath(usualFolder, design.windowTitle(), ".kvn");
    const FileChoice proposed = proposedFile(&design, QFileInfo(unusedFile).fileName());
    const QString path = saveFileDialog(inUsualFolderIfMissing(proposed, usualFolder));
    if (path.isEmpty() || warnIfOpenElsewhere(shell, path, &design))
        return false;
    // If the chosen folder contains a zone file with the same name but other zones, a new design would open that file
    // next time. So the user is asked again.
    const bool wouldOpenOtherZones = isNew && !otherZoneFileNearDesign(design.document(), path).isEmpty();
    if ((!isNew || wouldOpenOtherZones) && !askToSaveZones(design, path))
        return false;
    return saveToFileAndAsStartValues(design, path);
}

bool saveDesignAndAskAboutZones(Korvane &shell, DesignWindow &design)
{
    const QString path = design.document().designFile;
    if (path.isEmpty())
        return saveDesignAs(shell, design);
    design.settle();
    // The first question only comes if another program has changed the file.
    return confirmReplacing(design.file()) && askToSaveZones(design) && saveToFileAndAsStartValues(design, path);
}

static void askFormAndPrintDesign(DesignWindow &design, ProjectForm &PrintOption)
{
    design.settle();
    if (const auto form = askProjectReportForm(PrintOption, design.printsLoadsAndTemperatures(), design.residential()))
        design.Print_Click(*form);
}

void connectFileCommands(Korvane &shell)
{
    for (const DesignLauncher &launcher : designLaunchers)
        shell.onCommand(launcher.command, [&shell, &launcher] { openDesignWindow(shell, launcher); });
    shell.onCommand("mnuFileOpen", [&shell] { chooseAndOpenDesign(shell); });

    const auto active = [&shell] { return qobject_cast<DesignWindow *>(shell.active()); };
    shell.onCommand("mnuFileSave", [&shell, active] { saveDesignAndAskAboutZones(shell, *active()); });
    shell.onCommand("mnuFileSaveAs", [&shell, active] { saveDesignAs(shell, *active()); });
    // The form that the user chose last. The print dialog proposes it next time.
    const auto PrintOption = std::make_shared<ProjectForm>(ProjectForm::Concise);
    shell.onCommand("mnuFilePrint", [active, PrintOption] { askFormAndPrintDesign(*active(), *PrintOption); });
    shell.enableWhile({"mnuFileSave", "mnuFileSaveAs", "mnuFilePrint"}, [active] { return active() != nullptr; });
}
