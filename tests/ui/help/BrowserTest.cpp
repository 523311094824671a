/*
 * Drives the help browser through its widgets, with a test shell to hold its windows and a fake
 * desktop to catch the addresses that leave the program. The Browser tests open single pages by
 * name, while the Help tests reach the manual through the requests of HTMLHelp, which end in the
 * same kind of window. Both fixtures look up the newest window anew at each step, so something has
 * to be open before its page, address box or buttons are used. One test needs no window: it loads
 * the help pages directly and follows their links, anchors and pictures.
 */
#include "ui/help/frmBrowser.h"

#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/help/HTMLHelp.h"
#include "ui/help/HelpPage.h"
#include "ui/help/PagePictures.h"
#include "ui/help/PageView.h"

#include <QComboBox>
#include <QDesktopServices>
#include <QDir>
#include <QListWidget>
#include <QRegularExpression>
#include <QScrollBar>
#include <QTabBar>
#include <QTreeWidget>
#include <gtest/gtest.h>

namespace {

// Stands in for the desktop, and records the addresses that the program opens there.
class Desktop : public QObject
{
    Q_OBJECT

public:
    // The handlers are registered for the whole process and point to this object, so the
    // destructor has to take them away again. "file" and "mailto" are caught as well, so that a
    // test would notice if such an address were handed over.
    Desktop()
    {
        for (const QString &scheme : schemes)
            QDesktopServices::setUrlHandler(scheme, this, "open");
    }
    ~Desktop() override
    {
        for (const QString &scheme : schemes)
            QDesktopServices::unsetUrlHandler(scheme);
    }
    QStringList opened;

public slots:
    void open(const QUrl &address) { opened.append(address.toString()); }

private:
    const QStringList schemes{"http", "https", "file", "mailto"};
};

class Browser : public testing::Test
{
protected:
    void open(const QString &address) { frmBrowser::open(shell, address); }
    // Returns the window opened last, so the list must not be empty. With two help windows open,
    // this is the second one.
    ChildWindow &window() const { return *shell.windows().last(); }
    PageView &page() const { return child<PageView>(window(), "brwWebBrowser"); }
    // Return is pressed in the box itself, so the address takes the same way as one that a user
    // types.
    void go(const QString &address)
    {
        auto &box = child<QComboBox>(window(), "cboAddress");
        box.setEditText(address);
        QTest::keyClick(&box, Qt::Key_Return);
    }
    // Reduces the entries to their file names, because the full addresses contain the path of the
    // program folder. The order of the list is kept.
    QStringList visited() const
    {
        QStringList names;
        const auto &box = child<QComboBox>(window(), "cboAddress");
        for (int entry = 0; entry < box.count(); ++entry)
            names.append(QUrl(box.itemText(entry)).fileName());
        return names;
    }

    // Members are destroyed in reverse order, so the shell goes first, while the folder, the
    // desktop and the scripted dialogs still exist.
    ProgramFolder folder;
    Desktop desktop;
    DialogScript dialogs;
    TestShell shell;
};

class Help : public Browser
{
protected:
    Help() { help.CHMFile = "OnlineHelp/kvn.chm"; }
    // Tells which topic the page has been scrolled to: it takes the paragraph at a point just
    // inside the upper left corner. The selection of a block can begin with a paragraph separator,
    // which trimmed() removes along with the spaces.
    QString lineOnTop() const
    {
        QTextCursor top = page().cursorForPosition({20, 8});
        top.select(QTextCursor::BlockUnderCursor);
        return top.selectedText().trimmed();
    }

    HTMLHelp help{shell};
};

// Returns what the first group of the pattern matched, in the order of the text and with
// duplicates, so the pattern needs a group.
QStringList captured(const QString &html, const char *pattern)
{
    QStringList found;
    for (const QRegularExpressionMatch &match : QRegularExpression(pattern).globalMatch(html))
        found.append(match.captured(1));
    return found;
}

QStringList anchorsOf(const QString &html)
{
    // The space before the name keeps out attributes that merely end in it, such as data-id.
    return captured(html, R"re( (?:id|name)="([^"]+)")re");
}

}

TEST_F(Browser, NoPageHasAMarkLeftOrADeadLink)
{
    QStringList paths{folder.path("OnlineHelp/kvn.chm")};
    // Each page is tried under its metric name too. Since ".htm" is also the start of ".html",
    // SoilTables.html becomes SoilTablesMetric.html.
    for (const QFileInfo &file : QDir(folder.path("HelpFiles")).entryInfoList(QDir::Files))
        paths << file.filePath() << file.filePath().replace(".htm", "Metric.htm");
    // The manual and two names for each file make 25 paths from 12 files. Without this check, an
    // empty folder would let the test pass with next to nothing read.
    ASSERT_GE(paths.size(), 25);
    for (const QString &path : paths) {
        SCOPED_TRACE(qPrintable(path));
        const QString html = loadHelpPage(path);
        // Takes up to 40 characters after the braces, so that a failure shows which mark was left.
        EXPECT_EQ(captured(html, R"((\{\{.{0,40}))"), QStringList());
        // removeDuplicates() returns how many entries it removed, so 0 means that no anchor occurs
        // twice.
        EXPECT_EQ(anchorsOf(html).removeDuplicates(), 0);
        for (const QString &link : captured(html, R"re(href="([^"]*)")re")) {
            // Links are relative to the page they are on; one like "#grid" resolves to the page
            // itself with a fragment.
            const QUrl target = QUrl::fromLocalFile(path).resolved(link);
            QString linked;
            EXPECT_NO_THROW(linked = loadHelpPage(target.toLocalFile())) << qPrintable(link);
            EXPECT_TRUE(!target.hasFragment() || anchorsOf(linked).contains(target.fragment())) << qPrintable(link);
        }
        for (const QString &picture : captured(html, R"re(src="([^"]*)")re"))
            EXPECT_FALSE(drawingForHelpPage(QUrl(picture).path(), 1).isNull()) << qPrintable(picture);
    }
}

TEST_F(Browser, TablesShowTheProgramsValuesInEitherUnits)
{
    // The metric figures come from unrounded values: 1.32 in. would give 33.5 mm, but the page has
    // 33.4. The freezing point is (20 - 32) * 5 / 9 = -6.7 °C.
    const struct {
        const char *what, *page, *row;
    } cases[]{
        {"a fluid that freezes at 20 °F", "FluidTables.html", "20.0 18.3 18.8 63.5 0.97"},
        {"the same fluid", "FluidTablesMetric.html", "-6.7 18.3 18.8 1017.3 4.065"},
        {"diameters and volume of a pipe", "PipeTables.html", "1 in. (25 mm) 1.32 1.08 4.72"},
        {"diameters and volume of a pipe", "PipeTablesMetric.html", "1 in. (25 mm) 33.4 27.3 58.7"},
        {"resistances of a borehole; 0.233 is that of a new design", "PipeTables.html", "5.00 1.00 0.280 0.233 0.180"},
        {"a soil", "SoilTables.html", "Average Rock 1.40 0.96 35.0"},
        {"the same soil", "SoilTablesMetric.html", "Average Rock 2.42 0.089 2,346"},
        {"a unit", "ConversionTable.html", "1 hP = 0.74571 kW 1 kW = 1.341 hP"},
        {"the emissions of a fuel", "C02EmissionsRates.htm", "Fuel Oil 23.96 lbs / Gallon 2.871 kg / Liter"},
        {"20 % of the 8760 hours of a year", "RunTimeHelp.html", "20 1752"}};
    for (const auto &[what, name, row] : cases) {
        open(name);
        // simplified() turns the breaks between table cells into single spaces, so a row can be
        // compared as one string.
        EXPECT_TRUE(page().toPlainText().simplified().contains(row)) << what;
    }
}

TEST_F(Browser, ListsEachAddressOnceAndGoesBack)
{
    open("SoilTables.html");
    EXPECT_FALSE(child(window(), "Back").isEnabled());
    emit page().anchorClicked(QUrl("SoilTablesMetric.html"));
    go("Resources.html");
    // The page was first opened by its bare name and now comes with its full path, yet it must
    // count as the same entry.
    go(folder.path("HelpFiles/SoilTables.html"));
    // The newest address comes first, and a page visited again moves to the front. Back still
    // follows the visits themselves, so it leads to Resources.
    EXPECT_EQ(visited(), (QStringList{"SoilTables.html", "Resources.html", "SoilTablesMetric.html"}));
    click(window(), "Back");
    EXPECT_EQ(window().windowTitle(), "Resources");
    click(window(), "Forward");
    EXPECT_EQ(window().windowTitle(), "Soil Properties");
}

TEST_F(Browser, NamesAMissingPageAndHandsOnlyTheWebToTheDesktop)
{
    open("Gone.html");
    // A bare name is looked up in HelpFiles, and the message shows the full path that was tried.
    EXPECT_TRUE(page().toPlainText().contains(folder.path("HelpFiles/Gone.html")));
    for (const char *address : {"/bin/sh", "file:///bin/sh", "mailto:someone@example.com"}) {
        go(address);
        EXPECT_TRUE(page().toPlainText().startsWith("Korvane can't show this page")) << address;
    }
    go("https://example.com/a");
    open("http://example.com/forum");
    // Web addresses reach the desktop from the address box and from open() alike, and the three
    // refused ones have left no trace here.
    EXPECT_EQ(desktop.opened, (QStringList{"https://example.com/a", "http://example.com/forum"}));
    EXPECT_EQ(shell.windows().size(), 1);
}

TEST_F(Help, ContentsIndexAndSearchLeadToTheirTopics)
{
    help.HHDisplayContents();
    auto &contents = child<QTreeWidget>(window(), "trvContents");
    // Making an entry current is enough to move the page; no click or key is needed.
    contents.setCurrentItem(contents.findItems("Grid files", Qt::MatchRecursive).at(0));
    EXPECT_EQ(lineOnTop(), "Grid files");

    help.HHDisplayIndex();
    // The keyword is only half typed, and Return has to complete it.
    type(window(), "txtKeyword", "energy pil");
    QTest::keyClick(&child(window(), "txtKeyword"), Qt::Key_Return);
    EXPECT_TRUE(lineOnTop().contains("foundation piles")) << qPrintable(lineOnTop());

    go("Tutorial.html"); // the search must lead back to the manual
    help.HHDisplaySearch();
    type(window(), "txtSearch", "bernier HOURLY");
    QTest::keyClick(&child(window(), "txtSearch"), Qt::Key_Return);
    EXPECT_EQ(child<QListWidget>(window(), "lstSearch").count(), 1);
    EXPECT_EQ(lineOnTop(), "Bore length");
    EXPECT_EQ(shell.windows().size(), 1);
}

TEST_F(Help, AClickOnTheTabContentsKeepsTheFoundTopic)
{
    help.HHDisplaySearch();
    type(window(), "txtSearch", "bernier HOURLY");
    QTest::keyClick(&child(window(), "txtSearch"), Qt::Key_Return);
    QTabBar &tabs = *child<QTabWidget>(window(), "tabHelp").tabBar();
    // A real click moves the focus as it does for a user. An item view that gets the focus may
    // make its first entry current, and a change of the current entry moves the page, which would
    // lose the topic found.
    QTest::mouseClick(&tabs, Qt::LeftButton, {}, tabs.tabRect(0).center());
    EXPECT_TRUE(child(window(), "trvContents").hasFocus());
    EXPECT_EQ(lineOnTop(), "Bore length");
}

TEST_F(Help, TheManualNeverScrollsSideways)
{
    help.HHDisplayContents();
    // Tries 15 widths from 1000 to 1098, since a page can fit at one width and be a few pixels too
    // wide at another.
    for (int width = 1000; width < 1100; width += 7) {
        window().resize(width, 700);
        EXPECT_EQ(page().horizontalScrollBar()->maximum(), 0) << width;
    }
}

TEST_F(Help, EveryKeywordHasItsPlaceInThePage)
{
    help.HHDisplayIndex();
    const auto &index = child<QListWidget>(window(), "lstIndex");
    ASSERT_GT(index.count(), 50);
    for (int row = 0; row < index.count(); ++row) {
        // Back to the top first: a keyword without an anchor leaves the page there, and the value
        // 0 gives it away.
        page().verticalScrollBar()->setValue(0);
        page().scrollToAnchor(index.item(row)->text());
        EXPECT_GT(page().verticalScrollBar()->value(), 0) << qPrintable(index.item(row)->text());
    }
}

TEST_F(Help, RequestsFindTheirTopic)
{
    // All properties are set before the first request, so each request has to pick its own. The
    // keywords are tried in turn and without regard to case, so the second one is found; the
    // unknown ALink falls back to HHDefaultURL.
    help.HHTopicURL = "grid";
    help.HHTopicID = 2;
    help.HHKeyword = "no such word; grid files";
    help.HHALink = "no such word";
    help.HHDefaultURL = "trust";
    const std::pair<void (HTMLHelp::*)(), QString> requests[]{{&HTMLHelp::HHDisplayTopicURL, "grid"},
                                                              {&HTMLHelp::HHDisplayTopicID, "main"},
                                                              {&HTMLHelp::HHDisplayKeyword, "Grid files"},
                                                              {&HTMLHelp::HHDisplayALink, "trust"}};
    for (const auto &[request, anchor] : requests) {
        (help.*request)();
        EXPECT_EQ(page().source().fragment(), anchor);
    }
    EXPECT_EQ(help.HHWndHandle(), &window());
    // A new window name opens a second window, and from then on the handle is that of the new one.
    // HHClose closes both.
    help.HHWindow = "Second";
    help.HHDisplayIndex();
    EXPECT_EQ(help.HHWndHandle(), &window());
    EXPECT_EQ(shell.windows().size(), 2);
    help.HHClose();
    EXPECT_TRUE(shell.windows().isEmpty());
}

TEST_F(Help, AWrongOrMissingFileOpensNothing)
{
    help.CHMFile = "kvn.htm";
    dialogs.message("kvn.htm is not a valid HTML Help file.", QMessageBox::Warning, "HTML Help Class");
    help.HHDisplayContents();
    // The ending is accepted in capitals, so this name gets past the first check and fails only
    // because the file is missing.
    help.CHMFile = "gone.CHM";
    dialogs.message("The file " + folder.path("gone.CHM")
                        + " does not exist.\nPlease make sure the correct path and file name have been specified.",
                    QMessageBox::Warning, "HTML Help Class");
    help.HHDisplayIndex();
    EXPECT_TRUE(shell.windows().isEmpty());
}

#include "BrowserTest.moc"
