/*
 * Drives the report preview through its widgets, keys and dialogs, then checks the page shown, the
 * window returned or the PDF left on disk. The fixture builds reports of a known page count and
 * supplies a scratch folder, scripted dialog answers and a parent window. Answers to dialogs are
 * set up before the click or save that opens them, since that call runs the dialog before it
 * returns.
 */
#include "core/base/LineFile.h"
#include "core/base/RuntimeError.h"
#include "platform/Printing.h"
#include "support/DialogScript.h"
#include "support/FullDisk.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/reports/ReportFrame.h"
#include "ui/reports/ReportWindow.h"

#include <QPointer>
#include <QPrinter>
#include <QProgressDialog>
#include <QPushButton>
#include <gtest/gtest.h>

namespace {

class Preview : public testing::Test
{
protected:
    // Replacements capture the fixture by reference, so none may stay installed once it is gone.
    ~Preview() override { replacePrintDialog({}); }

    // Each page ends in a break, the last one too; that trailing break adds no blank page, so
    // ofPages(7) ends at page 7.
    static report::Report ofPages(int pages)
    {
        report::Report made = report::emptyReport("rptTest", "Test Report", "Test", {});
        for (int page = 0; page < pages; ++page) {
            made.add(report::Paragraph{"A page"});
            made.add(report::PageBreak{});
        }
        return made;
    }

    // A missing file yields a text that matches no PDF marker, so a count gives 0 and the test
    // fails without crashing.
    static QByteArray bytes(const QString &path) { return contentOf(path).value_or("no file"); }

    ProgramFolder folder;
    DialogScript dialogs;
    QWidget mainWindow;
};

}

TEST_F(Preview, KeysAndThePageBoxTurnPagesAtAnyZoom)
{
    ReportWindow &window = *ReportWindow::open(&mainWindow, ofPages(7));
    const auto after = [&](Qt::Key key) {
        QTest::keyClick(&child(window, "sheets"), key);
        return child<QLineEdit>(window, "txtPage").text();
    };
    // Starting each round with End makes it independent of the page the previous zoom left behind.
    for (const char *zoom : {"25 %", "300 %"}) {
        pickEntry(window, "cboZoom", zoom);
        EXPECT_EQ(after(Qt::Key_End), "7");
        EXPECT_EQ(after(Qt::Key_PageUp), "6");
        EXPECT_EQ(after(Qt::Key_Home), "1");
        EXPECT_EQ(after(Qt::Key_PageDown), "2");
    }
    // Changing the zoom must keep page 4, so one step down gives 5; 99 is beyond the end and
    // becomes 7.
    enter(window, "txtPage", "4");
    pickEntry(window, "cboZoom", "50 %");
    EXPECT_EQ(after(Qt::Key_PageDown), "5");
    enter(window, "txtPage", "99");
    EXPECT_EQ(child<QLineEdit>(window, "txtPage").text(), "7");
}

TEST_F(Preview, OutlivesTheAskingWindowAndIsReplacedOnlyOnRequest)
{
    auto asking = std::make_unique<QWidget>(&mainWindow);
    // QPointer turns null if the window dies with its asker, and the comparison after the reset
    // then fails.
    const QPointer<ReportWindow> first = ReportWindow::updateOrOpen(asking.get(), ofPages(1));
    asking.reset();
    EXPECT_EQ(ReportWindow::updateOrOpen(&mainWindow, ofPages(2)), first);
    EXPECT_NE(ReportWindow::open(&mainWindow, ofPages(3)), first);
    // Two pages show that the second report replaced the first in place and the third went
    // elsewhere.
    EXPECT_EQ(first->pages().count(), 2);
}

TEST_F(Preview, PrintsTheChosenPagesAndSavesAllAsText)
{
    ReportWindow &window = *ReportWindow::open(&mainWindow, ofPages(5));
    replacePrintDialog([&](QPrinter &printer) {
        printer.setOutputFileName(folder.path("some.pdf"));
        printer.setFromTo(2, 3);
        return true;
    });
    click(window, "cmdPrint");
    // The newline keeps the page tree's "/Type /Pages" out of the count; pages 2 to 3 inclusive
    // make 2.
    EXPECT_EQ(bytes(folder.path("some.pdf")).count("/Type /Page\n"), 2);

    dialogs.file(folder.path("all"));
    click(window, "cmdSaveAs");
    EXPECT_EQ(bytes(folder.path("all.pdf")).count("/Type /Page\n"), 5);
    EXPECT_TRUE(bytes(folder.path("all.pdf")).contains("/ToUnicode"));
}

TEST_F(Preview, ProposesANameWithThatOfTheDocument)
{
    TestShell shell;
    auto *design = new ChildWindow(shell, "frmBHDesign");
    shell.show(design);
    // Only the text after the first " - " is put in front, so "Harbour - B" stays whole; a title
    // without that separator adds nothing.
    for (const auto &[title, proposed] : {std::pair("Borehole Design Project #1", "Test Report.pdf"),
                                          {"Borehole Design Project - Harbour - B", "Harbour - B - Test Report.pdf"}}) {
        design->setWindowTitle(title);
        dialogs.dialog("QFileDialog", [&](QDialog &dialog) {
            EXPECT_EQ(child<QLineEdit>(dialog, "fileNameEdit").text(), proposed);
            dialog.reject();
        });
        click(*ReportWindow::updateOrOpen(design, ofPages(1)), "cmdSaveAs");
    }
}

TEST_F(Preview, AFullDiskIsReportedAndLeavesNoStump)
{
    ReportWindow &window = *ReportWindow::open(&mainWindow, ofPages(2));
    replacePrintDialog([&](QPrinter &printer) {
        printer.setOutputFileName(folder.path("stump.pdf"));
        return true;
    });
    dialogs.message(RuntimeError(RuntimeError::DiskFull, folder.path("stump.pdf")).message(), QMessageBox::Warning);
    {
        const FullDisk full;
        click(window, "cmdPrint");
    }
    EXPECT_FALSE(QFile::exists(folder.path("stump.pdf")));
}

TEST_F(Preview, ACancelledPdfKeepsTheOldFile)
{
    const QString path = folder.path("old.pdf");
    ASSERT_TRUE(savePdf(path, 1, [](QPainter &, const QRectF &, int) {}, "Old"));
    const QByteArray old = bytes(path);
    dialogs.dialog("frmPrintProgress", [](QDialog &progress) { progress.findChild<QPushButton *>()->click(); });
    // 200 pages at 20 ms take about 4 seconds, which leaves time to cancel midway.
    EXPECT_FALSE(savePdf(path, 200, [](QPainter &, const QRectF &, int) { QTest::qSleep(20); }, "New"));
    EXPECT_EQ(bytes(path), old);
}
