/*
 * Tests the two tools that work out loads from months, the importer and the calculator of
 * equivalent hours, and then how a loads window takes over their results. Data comes in by
 * pasting, typing or reading a file, and goes out through copyLoadsTo(), which writes to a zone
 * and returns a list that is empty if there is nothing to report. The last test opens both tools
 * beside a loads window in one shell and answers the dialog that asks for the tool and the side.
 * Expected dialogs are announced before the action that causes them.
 */
#include "core/base/LineFile.h"
#include "core/loads/Zone.h"
#include "support/DialogScript.h"
#include "support/LoadsControls.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/loads/frmAvgBlock.h"
#include "ui/loads/frmEqvHoursCalc.h"
#include "ui/loads/frmImport1.h"

#include <QClipboard>
#include <QLabel>
#include <gtest/gtest.h>

class MonthlyTools : public testing::Test
{
protected:
    // Unlike the fixture for loads windows, this doesn't activate the window. A test that needs a
    // loads window to notice a newly opened tool calls Form_Activate() itself.
    template <class Window> Window &open()
    {
        auto *window = new Window(shell);
        shell.show(window);
        return *window;
    }
    static QString text(const QWidget &window, const QString &name)
    {
        if (const auto *label = window.findChild<QLabel *>(name))
            return label->text();
        return child<QLineEdit>(window, name).text();
    }
    // Pastes into one box by the platform's own key sequence, as opposed to the paste button of a
    // tool. The clipboard is filled first.
    static void paste(const QWidget &window, const QString &box, const QString &text)
    {
        QApplication::clipboard()->setText(text);
        type(window, box, {});
        QTest::keySequence(&child(window, box), QKeySequence::Paste);
    }
    // Builds twelve lines in which only July, at index 6, may differ, so that a test can tell the
    // largest month from the others.
    static QString months(const QString &most, const QString &july)
    {
        QStringList lines(12, most);
        lines[6] = july;
        return lines.join('\n') + '\n';
    }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
};

// The buttons of the importer.
static constexpr const char *clearButton = "cmdImport(0)", *openFileButton = "cmdImport(2)",
                            *pasteButton = "cmdImport(3)", *hoursCalculatorButton = "cmdImport(4)";

// Goes through one long session with the importer, in which later steps rely on the values left by
// earlier ones. The order of the steps can't be changed freely.
TEST_F(MonthlyTools, TheImporterShowsWhatFollowsFromTheMonths)
{
    auto &importer = open<frmImport1>();
    // The cooling total is 11 × 100 + 200 = 1300 and the largest peak is 1, which makes 1300
    // hours. July's part load factor is 200 / (31 × 24 × 1) = 0.27.
    QApplication::clipboard()->setText(months("100\t0.5\t7\t1", "200\t1\t7\t1"));
    click(importer, pasteButton);
    EXPECT_EQ(text(importer, "lblHours"), "1300");
    EXPECT_EQ(text(importer, "lblPLF(6)"), "0.27");
    const auto isBold = [&](const char *name) { return child(importer, name).font().bold(); };
    EXPECT_TRUE(isBold(julyPeak) && isBold("lblPLF(6)"));
    EXPECT_FALSE(isBold("lblPeak(11)") || isBold("lblPLF(11)"));
    // The two bold marks have different causes: the peak mark follows the largest peak, now in
    // September, while the factor's mark follows the largest load per day. Afterwards the 0.5
    // makes July's 1 the largest peak again.
    enter(importer, "lblPeak(8)", "2");
    EXPECT_TRUE(isBold("lblPeak(8)") && isBold("lblPLF(6)")); // July still has the largest load per day
    enter(importer, "lblPeak(8)", "0.5");
    importer.setUnits(Units::Metric);
    EXPECT_EQ(text(importer, julyTotal), "58.6");
    EXPECT_EQ(text(importer, julyPeak), "0.3");
    // 293.1 kWh / 0.2931 = 1000 kBtu, so the year's total becomes 1000 + 10 × 100 + 200 = 2200.
    enter(importer, januaryTotal, "293.1");
    importer.setUnits(Units::English);
    EXPECT_EQ(text(importer, januaryTotal), "1000.0");
    EXPECT_EQ(text(importer, yearTotal), "2200.0");

    // The fourth value would be refused for its sign if it were read, but it lies after December,
    // so no message is expected.
    paste(importer, octoberTotal, "1\n2.5\n1,234\n-99\n");
    EXPECT_EQ(text(importer, novemberTotal), "2.5");
    EXPECT_EQ(text(importer, decemberTotal), "1234.0");
    EXPECT_EQ(text(importer, januaryTotal), "1000.0"); // values after December are ignored

    paste(importer, octoberTotal, "5\t0.1\n6\t0.2\n");
    EXPECT_EQ(text(importer, novemberTotal) + text(importer, "lblPeak(10)"), "6.00.2");
    // Restores October and November, because the refused pastes below are checked against this
    // 2.5.
    paste(importer, octoberTotal, "1\n2.5\n");

    const QString positive = modResource::GetResString(Text::LoadsPositiveExpected);
    dialogs.message("Line 2: " + positive, QMessageBox::Warning);
    // One bad line refuses the whole paste, so the 7 before it isn't taken either. The message
    // names the line, and the column too if the table has several. A line of headings is refused
    // in the same way, as it holds no number.
    paste(importer, octoberTotal, "7\n-2\n");
    EXPECT_EQ(text(importer, novemberTotal), "2.5");
    dialogs.message("Line 7, column 3: " + positive, QMessageBox::Warning);
    QApplication::clipboard()->setText(months("100\t0.5\t7\t1", "200\t1\t-7\t1"));
    click(importer, pasteButton);
    const QString number = modResource::GetResString(Text::LoadsNumberExpected);
    dialogs.message("Line 1, column 1: " + number, QMessageBox::Warning);
    QApplication::clipboard()->setText("Cooling\tPeak\n" + months("100\t0.5\t7\t1", "200\t1\t7\t1"));
    click(importer, pasteButton);

    QApplication::clipboard()->setText("no table");
    click(importer, pasteButton);
    EXPECT_EQ(text(importer, januaryTotal), "1000.0");

    // The zone has both sides after this copy. The checks below depend on that: a later table
    // without heating must leave the heating load and the heating months as they are.
    Zone zone;
    EXPECT_EQ(importer.copyLoadsTo(zone, 0).size(), 1);
    EXPECT_EQ(zone.totalLoads[11][0], 1234);
    EXPECT_EQ(zone.gains[1][0], 1);
    EXPECT_EQ(zone.gains[0][1], 1);
    click(importer, clearButton);
    QApplication::clipboard()->setText(months("0\t0", "0\t0"));
    click(importer, pasteButton);
    EXPECT_EQ(importer.copyLoadsTo(zone, 0), QStringList());
    EXPECT_EQ(zone.gains[1][0], 0); // the table has a cooling load of 0
    EXPECT_EQ(zone.gains[0][1], 1); // the table has no heating loads
    EXPECT_TRUE(zone.hasMonths(heating) && !zone.hasMonths(cooling));

    // The same again through a box instead of the button: a pasted 0 is a statement and replaces
    // the former 185.3, while the missing heating side changes nothing.
    zone.gains[1][0] = 185.3;
    click(importer, clearButton);
    paste(importer, januaryTotal, months("0\t0", "0\t0"));
    EXPECT_EQ(importer.copyLoadsTo(zone, 0), QStringList());
    EXPECT_EQ(zone.gains[1][0], 0);
    EXPECT_EQ(zone.gains[0][1], 1);
}

// A table of two columns goes to the side that is shown, here first cooling and then heating. One
// with four columns has a fixed order, so it switches the view to cooling.
TEST_F(MonthlyTools, TheImporterPastesTwoColumnsForTheShownSide)
{
    auto &importer = open<frmImport1>();
    const auto pasteAndReadJuly = [&](const char *july) {
        QApplication::clipboard()->setText(months(july, july));
        click(importer, pasteButton);
        return text(importer, julyTotal);
    };
    EXPECT_EQ(pasteAndReadJuly("100\t1"), "100.0");
    click(importer, "cmdCoolHeat(1)");
    EXPECT_EQ(pasteAndReadJuly("700\t7"), "700.0");
    click(importer, "cmdCoolHeat(0)");
    EXPECT_EQ(text(importer, julyTotal), "100.0");
    click(importer, "cmdCoolHeat(1)");
    // The heating cells of this table are empty, so the 700 pasted before is still there when
    // heating is shown again. The zeros in the table after it do replace it.
    EXPECT_EQ(pasteAndReadJuly("300\t3\t\t"), "300.0"); // four columns begin with cooling, which is then shown
    click(importer, "cmdCoolHeat(1)");
    EXPECT_EQ(text(importer, julyTotal), "700.0");
    EXPECT_EQ(pasteAndReadJuly("200\t2\t0\t0"), "200.0");
    click(importer, "cmdCoolHeat(1)");
    EXPECT_EQ(text(importer, julyTotal), "0.0");
}

// A file is taken over only after it was read to its end. Both failures below must leave the
// title, the format, the hours and the total of the first file on display.
TEST_F(MonthlyTools, TheImporterReadsAFileWholeOrNotAtAll)
{
    auto &importer = open<frmImport1>();
    const auto year = [](const QString &month, const QString &total) {
        return (QStringList(12, month) + QStringList{total}).join(',');
    };
    // Each group has twelve months and a thirteenth value for the year. The importer adds up the
    // months itself: it shows 12 × 20 = 240 and not the 260 of the file. The peaks are a
    // thousandth of the file's numbers, so heating has 240 / 0.5 = 480 hours.
    const QString totals = "\"Totals\"," + year("10", "130") + ',' + year("20", "260");
    writeFile(folder.path("Loads Files/Hall.gt1"),
              encodeLines({totals, "", "\"Peaks\"", year("1000", "1000"), year("500", "500")}));
    // The second line of peaks is missing here, so reading runs past the end after the totals were
    // already read.
    writeFile(folder.path("Loads Files/cut.gth"), encodeLines({totals, "\"Peaks\"", year("1000", "1000")}));
    dialogs.file(folder.path("Loads Files/Hall.gt1"));
    click(importer, openFileButton);
    click(importer, "cmdCoolHeat(1)");
    const auto shown = [&] {
        return QStringList{text(importer, "lblTitle(2)"), text(importer, "lblTitle(3)"), text(importer, "lblHours"),
                           text(importer, yearTotal)};
    };
    EXPECT_EQ(shown(), QStringList({"Hall.gt1", "Trane Trace 700", "480", "240.0"}));

    dialogs.file(folder.path("Loads Files/cut.gth"));
    dialogs.message("Input past end of file: " + folder.path("Loads Files/cut.gth") + " - 62", QMessageBox::Warning);
    click(importer, openFileButton);
    writeFile(folder.path("Loads Files/hours.gtc"), "1");
    dialogs.file(folder.path("Loads Files/hours.gtc"));
    dialogs.message("Unrecognized loads file type. " + modResource::GetResString(Text::TablesImportedInLoads),
                    QMessageBox::NoIcon);
    click(importer, openFileButton);
    EXPECT_EQ(shown(), QStringList({"Hall.gt1", "Trane Trace 700", "480", "240.0"}));
}

// The importer's button opens the calculator through a command of the shell, which the test
// connects itself. Heating is shown at that moment, so its peak of 100 and its months go over: 12
// × 7300 / 100 = 876 hours. Box 0 has the peak, boxes 1 to 12 the months and box 13 the hours.
TEST_F(MonthlyTools, TheCalculatorTakesTheShownSideAndAnswersHours)
{
    QObject::connect(shell.command("mnuEqvHours"), &QAction::triggered, [this] { open<frmEqvHoursCalc>(); });
    auto &importer = open<frmImport1>();
    QApplication::clipboard()->setText(months("1\t1\t7300\t100", "1\t1\t7300\t100"));
    click(importer, pasteButton);
    click(importer, "cmdCoolHeat(1)");
    click(importer, hoursCalculatorButton);
    auto &calculator = dynamic_cast<frmEqvHoursCalc &>(*shell.window("frmEqvHoursCalc"));
    EXPECT_EQ(text(calculator, "txtEqvHours(0)"), "100.0");
    EXPECT_EQ(text(calculator, "txtEqvHours(13)"), "876");

    Zone zone;
    EXPECT_EQ(calculator.copyLoadsTo(zone, 1), QStringList());
    // Only the heating side is checked; the cooling hours are compared with themselves.
    EXPECT_EQ(zone.hours, (Sides<int>{zone.hours[0], 876}));
    EXPECT_EQ(zone.gains[0][1], 100);
    EXPECT_EQ(zone.gains[1][1], 0); // four hours a day at the peak exceed 7300 kBtu a month

    // Three pastes are refused, for a heading, a negative number and a second column. None of them
    // may leave a trace, so April still has its 7300.
    dialogs.message("Line 1: " + modResource::GetResString(Text::LoadsNumberExpected), QMessageBox::Warning);
    paste(calculator, "txtEqvHours(3)", "Heating\n74400\n100");
    dialogs.message("Line 3: " + modResource::GetResString(Text::LoadsPositiveExpected), QMessageBox::Warning);
    paste(calculator, "txtEqvHours(3)", "74400\n100\n-7300");
    EXPECT_EQ(text(calculator, "txtEqvHours(4)"), "7300.0");
    dialogs.message(modResource::GetResString(Text::PastedMonthsExpected), QMessageBox::Warning);
    paste(calculator, "txtEqvHours(3)", "7\t1\n7\t1\n");
    // A dash counts as 0. With March at 74400, April at 100, May at 0 and nine months at 7300, the
    // total is 140200, which makes 1402 hours at a peak of 100.
    paste(calculator, "txtEqvHours(3)", "74400\n100\n\u2013");
    EXPECT_EQ(text(calculator, "txtEqvHours(4)"), "100.0");
    EXPECT_EQ(text(calculator, "txtEqvHours(5)"), "0.0");
    EXPECT_EQ(text(calculator, "txtEqvHours(13)"), "1402");
    EXPECT_EQ(calculator.copyLoadsTo(zone, 0), QStringList());
    EXPECT_EQ(zone.gains[0][0], 100); // all hours of March are at the peak
    // Typed hours take precedence over those from the months until the box is emptied.
    enter(calculator, "txtEqvHours(13)", "1200");
    EXPECT_EQ(calculator.copyLoadsTo(zone, 0), QStringList());
    EXPECT_EQ(zone.hours[0], 1200);
    enter(calculator, "txtEqvHours(13)", ""); // the hours are calculated from the months again
    // At a peak of 50, the hours double to 2804. March would need 74400 / 50 = 1488 hours but has
    // only 744, and one message is returned, although the hours are stored all the same.
    enter(calculator, "txtEqvHours(0)", "50");
    EXPECT_EQ(calculator.copyLoadsTo(zone, 0).size(), 1);
    EXPECT_EQ(zone.hours[0], 2804);
    click(calculator, "cmdEqvHours(2)");
    // The peak of 50 is the one stored in the zone by the copy before: 10000 / 50 = 200 hours.
    enter(calculator, "txtEqvHours(7)", "10000"); // the zone's peak is used, because none was entered
    EXPECT_EQ(calculator.copyLoadsTo(zone, 0), QStringList());
    EXPECT_EQ(zone.hours[0], 200);
    EXPECT_EQ(zone.gains[1][0], 50);
    click(calculator, "cmdEqvHours(2)");
    for (const char *box : {"txtEqvHours(3)", "txtEqvHours(13)"})
        EXPECT_EQ(text(calculator, box), "0.0");
}

// The transfer button needs an open tool, and the transfer itself needs a tool with loads. An
// empty importer therefore gives a message and leaves the typed 77. If several tools have loads,
// the user chooses.
TEST_F(MonthlyTools, ALoadsWindowTakesTheResultsOfTheToolThatTheUserNames)
{
    auto &loads = open<frmAvgBlock>();
    click(loads, "LONewCommand");
    EXPECT_FALSE(child(loads, transferButton).isEnabled());
    auto &importer = open<frmImport1>();
    loads.Form_Activate();
    enter(loads, afternoonCooling, "77");
    dialogs.message(modResource::GetResString(Text::NothingToTransfer), QMessageBox::Information);
    click(loads, transferButton);
    EXPECT_EQ(text(loads, afternoonCooling), "77.0");
    QApplication::clipboard()->setText(months("30000\t120\t5000\t50", "30000\t120\t5000\t50"));
    click(importer, pasteButton);
    auto &calculator = open<frmEqvHoursCalc>();
    loads.Form_Activate();
    // A reference, so that it shows the zone as it is after each transfer.
    const Zone &zone = loads.document().ZoneList.at(0);
    const auto acceptProposal = [this] {
        dialogs.dialog("frmTransferOptions", [](QDialog &dialog) { click(dialog, "cmdSelect"); });
    };
    acceptProposal(); // the importer, because the calculator is empty
    click(loads, transferButton);
    EXPECT_EQ(zone.gains[1][0], 120);
    // A peak of 80 and a single month of 8000, which makes 100 hours. From now on both tools have
    // loads, so the dialog is no longer settled by the importer alone.
    calculator.showHoursOf({80, {8000}}, cooling);
    const auto answer = [this](int option) {
        dialogs.dialog("frmTransferOptions", [option](QDialog &dialog) {
            click(dialog, QString("optMode(%1)").arg(option));
            click(dialog, "cmdSelect");
        });
    };

    // The hourly loads are put into the document directly, because only their removal by the
    // transfer matters here. The importer then gives 12 × 30000 / 120 = 3000 and 12 × 5000 / 50 =
    // 1200 hours.
    loads.document().ZoneList[0].hourlyLoads.resize(8760);
    loads.document().includesHourlyData = true;
    answer(1); // chooses the importer
    click(loads, transferButton);
    EXPECT_FALSE(loads.document().includesHourlyData); // monthly loads have replaced the hourly ones
    EXPECT_EQ(zone.gains[1][0], 120);
    EXPECT_EQ(zone.hours, (Sides<int>{3000, 1200}));
    EXPECT_EQ(zone.totalLoads[5][0], 30000);
    // The calculator has loads for one side only, so a second question asks where they go. Heating
    // is chosen although they were shown as cooling, and the cooling side keeps the importer's
    // values.
    answer(0); // chooses the calculator
    answer(1); // chooses heating
    click(loads, transferButton);
    EXPECT_EQ(zone.gains[1][0], 120);
    EXPECT_EQ(zone.gains[0][1], 80);
    EXPECT_EQ(zone.hours, (Sides<int>{3000, 100}));
    // The peak differs by side, 61 for heating and 60 for cooling, so the hours tell which side
    // was written: 8000 / 61 = 131 and 8000 / 60 = 133. Both questions are answered with what is
    // preselected.
    for (const int side : {heating, cooling}) { // the last tool and the side of its loads are preselected
        calculator.showHoursOf({60.0 + side, {8000}}, side);
        for (int question = 0; question < 2; ++question)
            acceptProposal();
        click(loads, transferButton);
        EXPECT_EQ(zone.hours[side], side == cooling ? 133 : 131);
    }
}
