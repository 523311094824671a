/*
 * Tests the graph of monthly or hourly results: importing, printing and saving it, the placing of
 * its points and the marks on its time axis. Data comes either from a file written into the
 * temporary program folder or from a GraphedSteps passed to the constructor. Answers to dialogs
 * are set up before the click that opens them, in the order in which they appear. The outcome is
 * read from the check boxes, the window title and the curves of the plot.
 */
#include "core/base/LineFile.h"
#include "platform/Printing.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/graphs/frmEcGraph2D.h"

#include <QCheckBox>
#include <QDir>
#include <QLabel>
#include <QPrinter>
#include <gtest/gtest.h>
#include <qcustomplot.h>

class frmEcGraph2DTest : public testing::Test
{
protected:
    void write(const QString &file, const QString &units, const QStringList &rows)
    {
        QDir().mkpath(QFileInfo(folder.path(file)).path());
        // The units are in the sixth of ten heading lines, and the data rows start at the
        // eleventh.
        writeFile(folder.path(file),
                  encodeLines(QStringList{"", "", "", "", "", "Units: " + units, "", "", "", ""} + rows));
    }
    // Only prepares the answer; the dialog opens at the next click on the import button. Option 0
    // goes with the monthly data and 1 with the hourly data.
    void chooseData(int option)
    {
        dialogs.dialog("frmGraph2DSelectOptions", [option](QDialog &dialog) {
            click(dialog, QString("Graph2DOption(%1)").arg(option));
            click(dialog, "cmdOK");
        });
    }
    frmEcGraph2D &open(frmEcGraph2D *graph)
    {
        shell.show(graph);
        return *graph;
    }
    // Returns the state of the curves' check boxes: "x" ticked, "." not ticked, "-" disabled.
    static QString checked(const QWidget &graph)
    {
        QString state;
        for (int i = 0; i < 8; ++i) {
            const auto &box = child<QCheckBox>(graph, QString("GRGraphCheck(%1)").arg(i));
            // A ticked box gives "x" even when it is disabled, so "-" stands for a box that is
            // both disabled and not ticked.
            state += box.isChecked() ? 'x' : box.isEnabled() ? '.' : '-';
        }
        return state;
    }

    // The last six numbers differ from each other, so a curve that reads the wrong column shows
    // up. Curve 5 takes the fourth of them, 14.
    const QString row = " 1   5.  100.  100.  .  11.  12.  13.  14.  15.  16. ";
    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
};

TEST_F(frmEcGraph2DTest, ImportsADataFileInItsUnits)
{
    write("Monthly Data/old/May.txt", "Metric", {row, row, row});
    frmEcGraph2D &graph = open(new frmEcGraph2D(shell));
    EXPECT_EQ(graph.windowTitle(), "Graph of Results");
    EXPECT_FALSE(child(graph, "cmdPrint").isEnabled());

    chooseData(0);
    dialogs.file(folder.path("Monthly Data/old/May.txt"));
    click(graph, "cmdImport");
    EXPECT_EQ(graph.windowTitle(), "Graph Data - old\\May.txt");
    EXPECT_EQ(checked(graph), ".....x..");
    const auto *plot = graph.findChild<QCustomPlot *>();
    EXPECT_EQ(plot->yAxis->label(), "Temperature (C)");
    ASSERT_EQ(plot->graph(5)->dataCount(), 2); // the temperatures at the end of the first two months
    EXPECT_DOUBLE_EQ(plot->graph(5)->data()->at(0)->key, 1);
    EXPECT_DOUBLE_EQ(plot->graph(5)->data()->at(0)->value, 14);

    click(graph, "cmdClear");
    EXPECT_EQ(graph.windowTitle(), "Graph of Results");
    EXPECT_FALSE(child(graph, "cmdSave").isEnabled());
    click(graph, "GRGraphCheck(0)"); // has no effect while the graph is empty
    EXPECT_EQ(plot->graph(0)->dataCount(), 0);
}

TEST_F(frmEcGraph2DTest, ARefusedFileLeavesTheGraphAsItWas)
{
    write("Hourly Data/words.txt", "Imperial", {row});
    write("Hourly Data/short.txt", "English", {" 1  2. 3."});
    write("Elsewhere/May.txt", "English", {row});
    // This graph is on show before the imports, and the end of the test expects its title, file
    // name and value 54 again.
    GraphedSteps shown{
        {{1, 5, {100, 0}, 51, 52, 53, 54, 55, 56}}, true, Units::English, "June.txt", "Borehole Design Project #1"};
    frmEcGraph2D &graph = open(new frmEcGraph2D(shell, shown));

    chooseData(1);
    dialogs.file(folder.path("Elsewhere/May.txt"));
    // A file outside the directory is turned down before the message about waiting, whereas the
    // other two files are refused after it.
    dialogs.message("Must select from the 'Hourly Data' directory.", QMessageBox::NoIcon);
    click(graph, "cmdImport");
    const QString wait = "This may take a few moments to load.  Please be patient.",
                  refused = "Data file verification error.";
    chooseData(1);
    dialogs.file(folder.path("Hourly Data/short.txt"));
    dialogs.message(wait, QMessageBox::NoIcon);
    dialogs.message(refused, QMessageBox::NoIcon);
    click(graph, "cmdImport");
    chooseData(1);
    dialogs.file(folder.path("Hourly Data/words.txt"));
    dialogs.message(wait, QMessageBox::NoIcon);
    // Wrong units bring a message of their own before the general one. The short file has valid
    // units but too few numbers, and gets the general one alone.
    dialogs.message("Unit designation in file must be either 'English' or 'Metric'.", QMessageBox::NoIcon);
    dialogs.message(refused, QMessageBox::NoIcon);
    click(graph, "cmdImport");

    EXPECT_EQ(graph.windowTitle(), "Graph of Results - Borehole Design Project #1");
    EXPECT_EQ(child<QLabel>(graph, "lblFileName").text(), "June.txt");
    EXPECT_EQ(checked(graph), ".....x..");
    EXPECT_EQ(graph.findChild<QCustomPlot *>()->graph(5)->data()->at(0)->value, 54);
}

TEST_F(frmEcGraph2DTest, PrintsEverySeriesOnAPageAndSavesABitmap)
{
    GraphedSteps shown{QList<TimeStep>(24), false, Units::English, "MonthlyData_1.TXT", "A"};
    frmEcGraph2D &graph = open(new frmEcGraph2D(shell, shown));
    // Stands in for the system's print dialog: true accepts it, and the output goes to a PDF file
    // that can be examined.
    replacePrintDialog([&](QPrinter &printer) {
        EXPECT_EQ(printer.docName(), "Graph of Results - A");
        printer.setOutputFileName(folder.path("graphs.pdf"));
        return true;
    });
    dialogs.dialog("frmGraph2DPrintOptions", [](QDialog &dialog) {
        click(dialog, "Graph2DPrintOption(1)");
        click(dialog, "cmdOK");
    });
    dialogs.message("Print All Graphs?", QMessageBox::Question, "Korvane", QMessageBox::Ok);
    click(graph, "cmdPrint");
    // The replacement refers to local objects of this test, so it must be taken away before they
    // are gone.
    replacePrintDialog({});
    QFile pdf(folder.path("graphs.pdf"));
    ASSERT_TRUE(pdf.open(QIODevice::ReadOnly));
    // The line break keeps "/Type /Pages", the page tree of the PDF, out of the count. Eight pages
    // are one for each curve.
    EXPECT_EQ(pdf.readAll().count("/Type /Page\n"), 8);
    EXPECT_EQ(checked(graph), ".......x");

    dialogs.dialog("QFileDialog", [this](QDialog &dialog) {
        const auto &files = dynamic_cast<QFileDialog &>(dialog);
        // The suggested name comes from the data file: "MonthlyData_1.TXT" becomes
        // "MonthlyData_1.bmp".
        EXPECT_EQ(files.selectedFiles(), QStringList(folder.path("Graph Images/MonthlyData_1.bmp")));
        dialog.accept();
    });
    click(graph, "cmdSave");
    EXPECT_FALSE(QImage(folder.path("Graph Images/MonthlyData_1.bmp"), "BMP").isNull());
}

TEST_F(frmEcGraph2DTest, AMonthHasTheTemperaturesThatItLedTo)
{
    GraphedSteps shown{QList<TimeStep>(12), false, Units::English, "", "A"};
    // A step holds the temperature at its beginning, which is the end of the month before. The 80
    // of the eighth step therefore belongs to the point of July, at 7.
    shown.steps[7].EWTIn = 80; // the temperature at the beginning of August
    // December has no following step in the list, so its point takes the 42.6 from here. Without
    // such a value the curve is one point shorter, as with the three imported months that give two
    // points.
    shown.afterwards = TimeStep{.EWTIn = 42.6};
    const frmEcGraph2D &graph = open(new frmEcGraph2D(shell, shown));
    click(graph, "GRGraphCheck(0)");
    const auto *plot = graph.findChild<QCustomPlot *>();
    const auto &temperatures = *plot->graph(5)->data(), &heat = *plot->graph(0)->data();
    ASSERT_EQ(std::pair(temperatures.size(), heat.size()), std::pair(12, 12));
    for (int month = 1; month <= 12; ++month) {
        EXPECT_EQ(heat.at(month - 1)->key, month);
        EXPECT_EQ(temperatures.at(month - 1)->key, month);
        EXPECT_EQ(temperatures.at(month - 1)->value, month == 7 ? 80 : month == 12 ? 42.6 : 0);
    }
}

// Asks the axis ticker directly for the marks of a range, so that other ranges can be tried
// without zooming the plot. Marks between them and labels are not wanted, hence the null pointers.
static QVector<double> marksOf(const QCPAxis &time, const QCPRange &inSight)
{
    QVector<double> marks;
    time.ticker()->generate(inSight, QLocale(), 'g', 6, marks, nullptr, nullptr);
    return marks;
}

TEST_F(frmEcGraph2DTest, MonthsAreMarkedInYears)
{
    GraphedSteps shown{QList<TimeStep>(120), false, Units::English, "", "A"};
    shown.afterwards = TimeStep{};
    const QCPAxis *time = open(new frmEcGraph2D(shell, shown)).findChild<QCustomPlot *>()->xAxis;
    // The marks are 24 months apart, so each falls on a whole number of years.
    EXPECT_EQ(marksOf(*time, time->range()), (QVector<double>{0, 24, 48, 72, 96, 120}));
}

TEST_F(frmEcGraph2DTest, HoursAreMarkedInDaysWithinAYear)
{
    const GraphedSteps shown{QList<TimeStep>(hoursPerYear), true, Units::English, "", "A"};
    const QCPAxis *time = open(new frmEcGraph2D(shell, shown)).findChild<QCustomPlot *>()->xAxis;
    // The full year has marks every 1,752 hours, which is 73 days.
    EXPECT_EQ(marksOf(*time, time->range()), (QVector<double>{0, 1752, 3504, 5256, 7008, 8760}));
    // Marks are multiples of their distance and need not start at the edge: with 5 days or 120
    // hours, the first one from 1,000 on is 9 × 120 = 1,080.
    EXPECT_EQ(marksOf(*time, {1000, 1700}), (QVector<double>{1080, 1200, 1320, 1440, 1560, 1680}));
    // In a range of about two days the distance is half a day, and 1,008 is 84 × 12.
    EXPECT_EQ(marksOf(*time, {1000, 1050}), (QVector<double>{1008, 1020, 1032, 1044}));
}

TEST_F(frmEcGraph2DTest, ACurveOfEnteringTemperaturesOffersNothingElse)
{
    GraphedSteps shown{QList<TimeStep>(24), false, Units::English, "", "A"};
    // With this set, the other seven boxes are disabled and importing is off, but the curve can
    // still be printed.
    shown.inletOnly = true;
    frmEcGraph2D &graph = open(new frmEcGraph2D(shell, shown));
    EXPECT_EQ(checked(graph), "-----x--");
    EXPECT_EQ(child<QCheckBox>(graph, "GRGraphCheck(5)").text(), "Peak EWT");
    EXPECT_FALSE(child(graph, "cmdImport").isEnabled());
    EXPECT_TRUE(child(graph, "cmdPrint").isEnabled());
}
