#include "ShellFixture.h"

#include "core/base/LineFile.h"
#include "core/design/TimeStepFile.h"
#include "ui/design/borehole/frmBHDesign.h"

class Exports : public ShellFixture
{
};

TEST_F(Exports, TheLastCalculatedFieldGoesIntoAnIdfFileWhileItsWindowIsOpen)
{
    const QAction *command = korvane().command("mnuFileExportIDF");
    EXPECT_FALSE(command->isEnabled());
    choose("NewBorehole");
    auto &design = dynamic_cast<frmBHDesign &>(*korvane().active());
    Zone &zone = design.document().ZoneList.emplace_back();
    zone.gains[0] = {40, 30};
    zone.pump.capacity = {48, 48};
    zone.pump.watts = {3, 3};
    click(design, "CACalculateCommand(1)");
    ASSERT_TRUE(command->isEnabled());

    DialogScript dialogs;
    dialogs.file(path("IDF Files/Field.idf"));
    choose("mnuFileExportIDF");
    EXPECT_TRUE(read("IDF Files/Field.idf").startsWith("GroundHeatExchanger:Vertical,\r\n"));
    EXPECT_EQ(read("IDF Files/Field.idf"), read("GFunct5.idf"));

    dialogs.dialog("QMessageBox",
                   [](QDialog &question) { dynamic_cast<QMessageBox &>(question).button(QMessageBox::No)->click(); });
    design.parentWidget()->close();
    EXPECT_FALSE(command->isEnabled());
}

TEST_F(Exports, AnApsFileIsRefusedPlainlyAndLeavesNothing)
{
    writeFiles({encodeApsExchange(std::vector<TimeStep>(24), {}, DesignDocument())});
    korvane().command("mnuExportAPS")->setEnabled(true); // as after a simulation of hours
    DialogScript dialogs;
    dialogs.message("APS files are written by a converter of their own program, which this system doesn't have.",
                    QMessageBox::Warning);
    choose("mnuExportAPS");
    EXPECT_TRUE(dialogs.done());
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files), QStringList("APS_tempData.txt"));
}
