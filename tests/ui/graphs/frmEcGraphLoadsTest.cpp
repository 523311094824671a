/*
 * Tests the graph of monthly loads: the scaling of its four curves and the saving of one or all
 * views as pictures. The fixture opens a window whose only loads are in July and prepares the two
 * dialogs that a save goes through. The saving tests then look at the files on disk, at the
 * question about existing ones and at the ticks that must survive.
 */
#include "ui/graphs/frmEcGraphLoads.h"

#include "core/base/LineFile.h"
#include "core/loads/Zone.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/base/Caption.h"

#include <QFileDialog>
#include <QImageReader>
#include <gtest/gtest.h>
#include <qcustomplot.h>

namespace {

class LoadsGraph : public testing::Test
{
protected:
    void open(Units units)
    {
        // Index 6 is July. The values are multiples of 3,412, the Btu in a kilowatt hour, so
        // metric units give round numbers: 34,120 becomes 10 and 102,360 becomes 30.
        MonthlyLoads loads;
        loads.totalLoads[6] = {34120, 6824};
        loads.peakLoads[6] = {102360, 17060};
        shell.show(window = new frmEcGraphLoads(shell, loads, units));
    }
    void expectSaveDialogs(bool all, const QString &name)
    {
        dialogs.dialog("frmGraph2DPrintOptions", [all](QDialog &options) {
            EXPECT_EQ(options.windowTitle(), "Graph Save Options Dialog");
            // The flag serves as the index of the option: 0 saves the view as it is and 1 saves
            // all views.
            click(options, elementName("Graph2DPrintOption", all));
            click(options, "cmdOK");
        });
        dialogs.file(folder.path(name));
    }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    frmEcGraphLoads *window = nullptr;
};

}

TEST_F(LoadsGraph, PlotsThousandsInItsOwnUnits)
{
    for (const auto &[units, july] : {std::pair(Units::English, std::array{34.12, 6.824, 102.36, 17.06}),
                                      std::pair(Units::Metric, std::array{10.0, 2.0, 30.0, 5.0})}) {
        open(units);
        const auto *plot = window->findChild<QCustomPlot *>();
        EXPECT_EQ(plot->xAxis->label(), "Time (Months)");
        for (int series = 0; series < 4; ++series) {
            EXPECT_EQ(plot->graph(series)->dataMainKey(6), 7);
            EXPECT_NEAR(plot->graph(series)->dataMainValue(6), july[series], 1e-9);
            // The monthly totals belong to the left axis and the peaks to the right one.
            EXPECT_EQ(plot->graph(series)->valueAxis(), series < 2 ? plot->yAxis : plot->yAxis2);
        }
    }
}

TEST_F(LoadsGraph, TheNameDecidesFormatAndFiles)
{
    open(Units::English);
    // Unticks the second curve. Saving all views changes what is visible, and the end of the test
    // expects this choice to be back.
    click(*window, "GRGraphCheck(1)");
    const struct {
        bool all;
        // An ending that is not offered counts as part of the name, so "a.png" becomes
        // "a.png.bmp". The number of a view goes before the last ending only: "b.1.jpg" gives
        // "b.1_004.jpg".
        const char *chosen, *written, *format;
    } cases[]{{false, "a.JPG", "a.JPG", "jpeg"},
              {false, "a.png", "a.png.bmp", "bmp"},
              {true, "b.1.jpg", "b.1_004.jpg", "jpeg"},
              {true, "c", "c_001.bmp", "bmp"}};
    for (const auto &[all, chosen, written, format] : cases) {
        expectSaveDialogs(all, chosen);
        click(*window, "TCSaveCommand");
        QFile picture(folder.path(written));
        ASSERT_TRUE(picture.open(QFile::ReadOnly)) << written;
        // The format is read from the content of the file, so a bitmap under the name of a JPEG
        // would be noticed.
        EXPECT_EQ(QImageReader::imageFormat(&picture), format) << written;
    }
    EXPECT_NE(QImage(folder.path("c_001.bmp")), QImage(folder.path("c_002.bmp")));
    for (int view = 0; view < 4; ++view)
        EXPECT_EQ(window->findChild<QCustomPlot *>()->graph(view)->visible(), view != 1);
}

TEST_F(LoadsGraph, PicturesAreReplacedAfterOneQuestion)
{
    open(Units::English);
    const struct {
        bool all;
        // The files stay from case to case. When a_003.bmp is added, a_002.bmp is still there, and
        // one question names both.
        const char *existing, *question;
    } cases[]{{false, "a.bmp", "a.bmp already exists.\nDo you want to replace it?"},
              {true, "a_002.bmp", "a_002.bmp already exists.\nDo you want to replace it?"},
              {true, "a_003.bmp", "a_002.bmp, a_003.bmp already exist.\nDo you want to replace them?"}};
    for (const auto &[all, existing, question] : cases) {
        writeFile(folder.path(existing), "old");
        expectSaveDialogs(all, "a");
        dialogs.message(question, QMessageBox::Warning, "Save As", QMessageBox::No);
        // The answer No leads back to the file dialog, which has to be cancelled to end the save.
        dialogs.fileCancel();
        click(*window, "TCSaveCommand");
        EXPECT_EQ(readLines(folder.path(existing)), QStringList{"old"});
    }
    expectSaveDialogs(true, "a");
    dialogs.message(cases[2].question, QMessageBox::Warning, "Save As", QMessageBox::Yes);
    click(*window, "TCSaveCommand");
    // The text "old" cannot be read as a picture, so a valid image proves the replacement.
    EXPECT_FALSE(QImage(folder.path("a_003.bmp")).isNull());
}

TEST_F(LoadsGraph, APictureThatCannotBeWrittenKeepsAllOldOnes)
{
    open(Units::English);
    writeFile(folder.path("d_001.bmp"), "old");
    // A directory with the name of the third picture makes its writing fail. The question leaves
    // it out and names just the first file.
    QDir().mkpath(folder.path("d_003.bmp"));
    expectSaveDialogs(true, "d.bmp");
    dialogs.message("d_001.bmp already exists.\nDo you want to replace it?", QMessageBox::Warning, "Save As",
                    QMessageBox::Yes);
    dialogs.dialog("QMessageBox", [](QDialog &box) { box.accept(); });
    click(*window, "TCSaveCommand");
    // The first picture comes before the one that fails, and yet its old file must be untouched:
    // no file may be replaced until all can be written.
    EXPECT_EQ(readLines(folder.path("d_001.bmp")), QStringList{"old"});
    EXPECT_TRUE(child<QCheckBox>(*window, "GRGraphCheck(3)").isChecked());
}
