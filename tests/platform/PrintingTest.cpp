/*
 * Prints through `printPages`, which calls a painter function for the chosen pages, numbered from
 * 0, and returns false if the user cancels. `replacePrintDialog` puts a function in place of the
 * print dialog, and an empty one brings the real dialog back. Since this setting outlives a test,
 * each test that changes it must undo it. Other tests operate the real dialog through
 * `DialogScript`, and a `PrintServer` collects the jobs so that their bytes can be searched. The
 * last tests deal with the paper size, the drawing of a chart on a page and saved pictures.
 */
#include "platform/Printing.h"
#include "core/base/LineFile.h"
#include "platform/Chart.h"
#include "support/DialogScript.h"
#include "support/PrintServer.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QDir>
#include <QFile>
#include <QLineEdit>
#include <QPainter>
#include <QPrinter>
#include <QPushButton>
#include <QScopeGuard>
#include <QTemporaryDir>
#include <QTest>
#include <gtest/gtest.h>

TEST(Printing, OneJobHoldsTheChosenPages)
{
    const QTemporaryDir folder;
    const QString file = folder.filePath("graphs.pdf");
    replacePrintDialog([&](QPrinter &printer) {
        printer.setOutputFileName(file);
        printer.setPrintRange(QPrinter::PageRange);
        // The dialog counts pages from 1, so 2 to 4 reach the painter as 1 to 3.
        printer.setFromTo(2, 4);
        return true;
    });
    Chart chart;
    chart.setData({"Time", {}, {{}}, {{"EWT", {0, 1}, {40, 60}, QPen(Qt::red)}}});
    QList<int> pages;
    EXPECT_TRUE(printPages(5, [&](QPainter &painter, const QRectF &page, int number) {
        EXPECT_GT(page.width(), page.height());
        chart.paint(painter, page);
        pages.append(number);
    }, "Graphs"));
    EXPECT_EQ(pages, QList({1, 2, 3})); // the second to the fourth
    QFile pdf(file);
    ASSERT_TRUE(pdf.open(QIODevice::ReadOnly));
    // The line break after "/Page" keeps the "/Pages" entry of the PDF out of the count.
    EXPECT_EQ(pdf.readAll().count("/Type /Page\n"), 3);

    // This stands for a cancelled dialog: the result is false and no page may be painted.
    replacePrintDialog([](QPrinter &) { return false; });
    EXPECT_FALSE(printPages(1, [](QPainter &, const QRectF &, int) { FAIL(); }, "Graphs"));
    replacePrintDialog({});
}

TEST(Printing, ToAFileIsProposedUnderTheTitleOnEveryDesktop)
{
    DialogScript dialogs;
    dialogs.dialog("QPrintDialog", [](QDialog &dialog) {
        const auto *file = dialog.findChild<QLineEdit *>("filename");
        // The slash can't be part of a file name and is left out, and ".2" isn't taken for an
        // ending.
        EXPECT_EQ(file ? file->text() : "no file", QDir::home().filePath("Harbour OfficeLawn 1.2.pdf"));
        dialog.reject();
    });
    EXPECT_FALSE(printPages(1, [](QPainter &, const QRectF &, int) {}, "Harbour Office/Lawn 1.2"));
}

TEST(Printing, AListOfPagesIsLeftToThePrinterOnlyForItsEvenPages)
{
    PrintServer server;
    for (const bool onlyEven : {false, true}) {
        DialogScript dialogs;
        dialogs.dialog("QPrintDialog", [&](QDialog &dialog) {
            dialog.findChild<QAbstractButton *>("pagesRadioButton")->click();
            dialog.findChild<QLineEdit *>("pagesLineEdit")->setText("2,4-6");
            if (onlyEven)
                dialog.findChild<QComboBox *>("pageSetCombo")->setCurrentText("Even Pages");
            dialog.findChild<QDialogButtonBox *>()->button(QDialogButtonBox::Ok)->click();
        });
        QList<int> pages;
        EXPECT_TRUE(printPages(7, [&](QPainter &, const QRectF &, int number) { pages.append(number); }, "Lawn"));
        // For the even pages the whole document is sent and the printer does the choosing. If just
        // pages 2, 4, 5 and 6 were sent, they would be sheets 1 to 4, and the even sheets would be
        // pages 4 and 6, without page 2.
        EXPECT_EQ(pages, onlyEven ? QList({0, 1, 2, 3, 4, 5, 6}) : QList({1, 3, 4, 5}));
        const QList<QByteArray> jobs = server.takeJobs();
        ASSERT_EQ(jobs.size(), 1);
        EXPECT_EQ(jobs[0].contains("page-ranges"), onlyEven);
        // In the job, a value follows its name after two bytes with its length, here 0 and 4. The
        // size 14 must be given, because the text would otherwise end at the zero byte.
        EXPECT_EQ(jobs[0].contains(QByteArray("page-set\0\4even", 14)), onlyEven);
    }
}

TEST(Printing, ToAFileAsksAboutTheOneThatItWouldReplace)
{
    const QTemporaryDir folder;
    const QString file = folder.filePath("Office 1.2.pdf");
    writeFile(file, "old");
    DialogScript dialogs;
    dialogs.dialog("QPrintDialog", [&](QDialog &dialog) {
        // The name is typed without its ending, but the question must be about "Office 1.2.pdf",
        // the file that would be lost.
        dialog.findChild<QLineEdit *>("filename")->setText(folder.filePath("Office 1.2"));
        dialog.findChild<QDialogButtonBox *>()->button(QDialogButtonBox::Ok)->click();
        // The click on OK returns after the question has been answered. The print dialog is then
        // still open and has to be closed as well.
        dialog.reject();
    });
    dialogs.dialog("QMessageBox", [&](QDialog &question) {
        EXPECT_TRUE(dynamic_cast<QMessageBox &>(question).text().contains(file));
        question.reject();
    });
    EXPECT_FALSE(printPages(1, [](QPainter &, const QRectF &, int) {}, "Office"));
    EXPECT_EQ(contentOf(file), "old");
}

// Prints a document with this title on the printer of a PrintServer, from the last page to the first.
static bool printReversed(const QString &title, int pages, const PagePainter &paint)
{
    // The guard also restores the dialog when `printPages` throws, as some callers below expect it
    // to.
    const auto restore = qScopeGuard([] { replacePrintDialog({}); });
    replacePrintDialog([](QPrinter &printer) {
        EXPECT_EQ(printer.printerName(), "Office");
        printer.setPageOrder(QPrinter::LastPageFirst);
        return true;
    });
    return printPages(pages, paint, title);
}

TEST(Printing, ThePrinterReversesPagesAfterSelectingEvenOnes)
{
    PrintServer server;
    QList<int> pages;
    EXPECT_TRUE(printReversed("Lawn", 4, [&](QPainter &, const QRectF &, int number) { pages.append(number); }));
    // The pages are painted in their usual order, and the job asks the printer to turn them round.
    EXPECT_EQ(pages, QList({0, 1, 2, 3}));
    const QList<QByteArray> jobs = server.takeJobs();
    ASSERT_EQ(jobs.size(), 1);
    EXPECT_TRUE(jobs[0].contains(QByteArray("job-name\0\4Lawn", 14)));
    EXPECT_TRUE(jobs[0].contains(QByteArray("outputorder\0\7reverse", 20)));
    EXPECT_EQ(jobs[0].count("/Type /Page\n"), 4);
}

TEST(Printing, NothingOfAnUnfinishedJobIsPrinted)
{
    PrintServer server;
    DialogScript dialogs;
    dialogs.dialog("frmPrintProgress", [](QDialog &progress) { progress.findChild<QPushButton *>()->click(); });
    // 200 pages of 20 ms take about 4 seconds, which leaves time for the progress window to appear
    // and be cancelled.
    EXPECT_FALSE(printReversed("Cancelled", 200, [](QPainter &, const QRectF &, int) { QTest::qSleep(20); }));
    const auto fail = [](QPainter &, const QRectF &, int) { throw RuntimeError(RuntimeError::InvalidCall); };
    EXPECT_THROW(printReversed("Failed", 1, fail), RuntimeError);
    // Neither the cancelled job nor the one whose painter failed may leave a part of itself on the
    // server.
    EXPECT_TRUE(server.takeJobs().isEmpty());

    // A later job must still work and arrive alone, without remains of the two before it.
    EXPECT_TRUE(printReversed("Next", 1, [](QPainter &, const QRectF &, int) {}));
    EXPECT_EQ(server.takeJobs().size(), 1);
}

TEST(Printing, AJobThatNobodyAcceptsIsAnError)
{
    PrintServer server;
    server.refuseJobs();
    EXPECT_THROW(printReversed("Refused", 1, [](QPainter &, const QRectF &, int) {}), RuntimeError);
    // The server stops while the page is being painted, so the failure shows itself only when the
    // job is to be delivered.
    EXPECT_THROW(printReversed("Lost", 1, [&](QPainter &, const QRectF &, int) { server.stop(); }), RuntimeError);
}

TEST(Printing, PaperIsLetterWhereOfficesUseIt)
{
    const auto restore = qScopeGuard([all = qgetenv("LC_ALL"), paper = qgetenv("LC_PAPER"), former = QLocale()] {
        qputenv("LC_ALL", all);
        qputenv("LC_PAPER", paper);
        QLocale::setDefault(former);
    });
    // Without these two variables, the default locale decides. Otherwise the result would depend
    // on the computer that runs the test.
    qunsetenv("LC_ALL");
    qunsetenv("LC_PAPER");
    // The country matters and not the language: Spanish gives Letter in Colombia and A4 in Spain.
    for (const auto &[locale, paper] : {std::pair("en_US", QPageSize::Letter),
                                        {"fr_CA", QPageSize::Letter},
                                        {"es_CO", QPageSize::Letter},
                                        {"es_ES", QPageSize::A4}}) {
        QLocale::setDefault(QLocale(locale));
        EXPECT_EQ(usualPaper().id(), paper) << locale;
    }
    QLocale::setDefault(QLocale("en_US")); // the language of the windows
    // LC_ALL goes before LC_PAPER, and both go before the language of the windows. "C.UTF-8" names
    // no country, so the next source is asked: with "de_DE" in LC_PAPER the result is A4, and with
    // nothing there it is Letter, from "en_US".
    const struct {
        const char *all, *paper;
        QPageSize::PageSizeId expected;
    } cases[]{{"", "de_DE.UTF-8", QPageSize::A4},
              {"de_AT@euro", "en_US.UTF-8", QPageSize::A4},
              {"C.UTF-8", "de_DE", QPageSize::A4},
              {"C.UTF-8", "", QPageSize::Letter}};
    for (const auto &[all, paper, expected] : cases) {
        qputenv("LC_ALL", all);
        qputenv("LC_PAPER", paper);
        EXPECT_EQ(usualPaper().id(), expected) << all << ' ' << paper;
    }
}

TEST(Printing, AChartFillsThePageOfAnyPrinter)
{
    Chart chart;
    chart.resize(300, 200);
    chart.setData({"Time", {}, {{}}, {{"EWT", {0, 1}, {40, 60}, QPen(Qt::red)}}});
    const auto printed = [&chart](int dotsPerMetre) {
        QImage page(600, 400, QImage::Format_RGB32);
        page.fill(Qt::white);
        // The resolution is set before the painter begins, so that it draws for a device of this
        // resolution.
        page.setDotsPerMeterX(dotsPerMetre);
        page.setDotsPerMeterY(dotsPerMetre);
        QPainter painter(&page);
        chart.paint(painter, page.rect());
        painter.end();
        // Both images end with the same resolution, so that the comparison is about their pixels.
        page.setDotsPerMeterX(3780);
        page.setDotsPerMeterY(3780);
        return page;
    };
    const QImage page = printed(3780);
    EXPECT_EQ(page, printed(23622)); // these are 96 and 600 dots per inch
    // The page is 600 pixels wide, and these are its last two strips of 30. If the chart kept its
    // own width of 300, both would be white and equal.
    EXPECT_NE(page.copy(540, 0, 30, 400), page.copy(570, 0, 30, 400)); // the axes end near the page's right edge
}

TEST(Printing, APictureIsABitmapWhateverItsName)
{
    const QTemporaryDir folder;
    Chart chart;
    chart.resize(300, 200);
    savePicture(chart.picture(), folder.filePath("graph.png"));
    // The format is given, so a file that held a real PNG would not load and its size would be
    // wrong.
    EXPECT_EQ(QImage(folder.filePath("graph.png"), "BMP").size(), QSize(300, 200));
    // A folder can't be written as a file, and this must be reported as an error.
    EXPECT_THROW(savePicture(chart.picture(), folder.path()), RuntimeError);
}
