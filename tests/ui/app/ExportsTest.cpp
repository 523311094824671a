/*
 * Checks two export commands of the main window: the IDF file written from the active design, and
 * the APS file, which is refused with a warning. The answers to dialogs are queued in a
 * DialogScript before the command that raises them is chosen.
 */
#include "ShellFixture.h"

#include "core/base/LineFile.h"
#include "core/design/TimeStepFile.h"
#include "support/Calculation.h"
#include "ui/design/borehole/frmBHDesign.h"

#include <QMenu>

class Exports : public ShellFixture
{
};

TEST_F(Exports, TheActiveDesignsFieldGoesIntoAnIdfFileWhileItsResultsAreCurrent)
{
    // The menu isn't really opened here, so its aboutToShow signal is emitted by hand before the
    // state of the command is read.
    const auto offered = [this] {
        emit korvane().command("File")->menu()->aboutToShow();
        return korvane().command("mnuFileExportIDF")->isEnabled();
    };
    EXPECT_FALSE(offered());
    choose("NewBorehole");
    auto &design = dynamic_cast<frmBHDesign &>(*korvane().active());
    Zone &zone = design.document().ZoneList.emplace_back();
    zone.gains[0] = {40, 30};
    zone.pump.capacity = {48, 48};
    zone.pump.watts = {3, 3};
    runCalculation(design);
    ASSERT_TRUE(offered());

    DialogScript dialogs;
    dialogs.file(path("IDF Files/Field.idf"));
    choose("mnuFileExportIDF");
    EXPECT_TRUE(read("IDF Files/Field.idf").startsWith("GroundHeatExchanger:Vertical,\r\n"));

    choose("NewBorehole"); // has no results yet
    EXPECT_FALSE(offered());
    // Going back to the first design offers the export again without a new calculation, because
    // the command follows the active window.
    korvane().activate(&design);
    EXPECT_TRUE(offered());
}

TEST_F(Exports, AnApsFileIsRefusedPlainlyAndLeavesNothing)
{
    writeAllFilesOrNone({encodeApsExchange(QList<TimeStep>(24), {}, DesignDocument())});
    korvane().command("mnuExportAPS")->setEnabled(true); // as after an hourly simulation
    DialogScript dialogs;
    dialogs.message("APS files are written by a converter of their own program, which this system doesn't have.",
                    QMessageBox::Warning);
    choose("mnuExportAPS");
    EXPECT_TRUE(dialogs.done());
    // The input written at the start is still the only file, so the refused export has added none.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("APS_tempData.txt"));
}
