#include "Exports.h"

#include "Korvane.h"

#include "core/base/Folders.h"
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "core/design/borehole/IdfFile.h"
#include "core/layout/GridScript.h"
#include "core/loads/ApsFile.h"
#include "platform/Dialogs.h"
#include "ui/base/DesignChoice.h"
#include "ui/design/borehole/frmBHDesign.h"

#include <QAction>
#include <QDir>

using modResource::GetResString;

static QString makeFolderAndAskForFileName(const FileChoice &target)
{
    QDir().mkpath(target.folder);
    return saveFileDialog(target);
}

// Copies a file from the program folder to a place that the user chooses. `source` is its name in that folder.
static void saveCopyAs(const QString &source, const FileChoice &target)
{
    const std::optional<QByteArray> content = contentOf(programPath(source));
    if (!content)
        throw RuntimeError(RuntimeError::FileNotFound, programPath(source));
    const QString path = makeFolderAndAskForFileName(target);
    if (!path.isEmpty())
        writeFile(path, *content);
}

static frmBHDesign *activeBoreholeDesign(const Korvane &shell)
{
    return qobject_cast<frmBHDesign *>(shell.active());
}

static void askAndExportActiveDesignAsIdf(const Korvane &shell)
{
    const FileChoice target{programPath("IDF Files"), "GFunct.idf", "IDF Files (*.idf)|*.idf"};
    const QString path = makeFolderAndAskForFileName(target);
    if (!path.isEmpty())
        writeFile(path, encodeIdf(activeBoreholeDesign(shell)->document()));
}

static void exportAps()
{
    const auto askToContinue = [](const QString &question) {
        return message(question, QMessageBox::NoIcon, QMessageBox::Yes | QMessageBox::No) == QMessageBox::Yes;
    };
    const bool isWritten = WriteAPSFile(askToContinue); // to "newAPSFile.aps" in the program folder
    if (isWritten)
        saveCopyAs("newAPSFile.aps", {programPath("APS Files"), "APSFile.aps", "APS Files (*.aps)|*.aps"});
}

static void ExportGridToAutoCad(const Korvane &shell, DrawingUnit unit)
{
    auto *design = qobject_cast<frmBHDesign *>(chooseBoreholeDesign(shell));
    if (!design)
        return;
    const BoreholeDocument &document = design->document();
    if (document.grid.points.empty()) { // the design uses no grid file, or the file is missing
        message(GetResString(Text::MustSelectExternalGridFile));
        return;
    }
    const QString path = makeFolderAndAskForFileName(
        {programPath("CAD Files"), GetResString(Text::Untitled) + ".scr",
         "All Files (*.*)|*.*|Autocad Files(*.scr)|*.scr", FileChoice::lastFilter});
    if (!path.isEmpty())
        writeFile(path, drawingScriptOfGrid(document.grid.points, document.boreholeDiameter(), unit));
}

// Sets what the commands of File > Export File do, and when they are enabled.
void connectExportCommands(Korvane &shell)
{
    shell.onCommand("mnuFileExportIDF", [&shell] { askAndExportActiveDesignAsIdf(shell); });
    shell.enableWhile({"mnuFileExportIDF"}, [&shell] { // exports the active design
        frmBHDesign *design = activeBoreholeDesign(shell);
        return design && design->resultsCurrent();
    });
    shell.onCommand("mnuExportAPS", exportAps);
    shell.command("mnuExportAPS")->setEnabled(false); // until an hourly simulation has calculated what it exports

    const std::pair<const char *, DrawingUnit> units[] = {{"mnuExportACGFeet", DrawingUnit::Feet},
                                                          {"mnuExportACGInches", DrawingUnit::Inches},
                                                          {"mnuExportACGMeters", DrawingUnit::Meters},
                                                          {"mnuExportACGcentimeters", DrawingUnit::Centimeters}};
    for (const auto &[name, unit] : units)
        shell.onCommand(name, [&shell, unit = unit] { ExportGridToAutoCad(shell, unit); });
    // This is the submenu with these four commands. They export the positions of bores from a grid file. The user
    // chooses one of the open designs, so the submenu is enabled while any of them uses such a file.
    shell.enableWhile({"mnuExportAutoCadGrid"}, [&shell] {
        const auto windows = shell.windows();
        return std::any_of(windows.begin(), windows.end(), [](ChildWindow *window) {
            auto *design = qobject_cast<frmBHDesign *>(window);
            return design && design->document().useExternalGridFile;
        });
    });
}
