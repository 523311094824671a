/*
 * Lays out blocks of a report on pages and inspects the marks, which are pieces of text with their
 * boxes. The helpers build a report from blocks, make a table with numbered rows, and collect
 * matching texts over all pages while checking that they stay within the page. The tests then look
 * at where pages end, when rows are made, and how long texts are broken.
 */
#include "platform/ReportPages.h"

#include <gtest/gtest.h>

using namespace report;

static Pages paged(std::vector<Block> blocks)
{
    return Pages({.fontFamily = "Times New Roman", .title = "Title", .blocks = std::move(blocks)});
}

static Table numbered(int rows)
{
    Table table{.columns = {{1}}, .heads = {{"", {{"Head"}}}}};
    for (int i = 0; i < rows; ++i)
        table.rows.push_back({"", {{QString("row %1").arg(i)}}});
    return table;
}

// Returns the matching texts in page order, so that callers can find lost, doubled or exchanged
// rows.
static QStringList allTexts(const Pages &pages, const QString &beginning)
{
    QStringList found;
    for (int page = 0; page < pages.count(); ++page) {
        for (const Mark &mark : pages.marks(page)) {
            if (!mark.text.startsWith(beginning))
                continue;
            found.append(mark.text);
            EXPECT_LE(mark.box.bottom(), 12960) << qPrintable(mark.text);
            EXPECT_LE(mark.box.right(), pages.report().width) << qPrintable(mark.text);
        }
    }
    return found;
}

TEST(ReportPages, ALongTableRepeatsItsHeadsAndKeepsPairsOfRowsTogether)
{
    Table table = numbered(300);
    // Rows 0 and 1 form a pair, then 2 and 3, and so on. A page with an odd number of rows would
    // have split one.
    for (size_t i = 0; i < table.rows.size(); i += 2)
        table.rows[i].keepWithNext = true;
    const Pages pages = paged({table});
    EXPECT_EQ(allTexts(pages, "row").size(), 300);
    for (int page = 0; page < pages.count(); ++page) {
        const QStringList texts = pages.texts(page);
        EXPECT_EQ(texts.count("Head"), 1);
        EXPECT_EQ(texts.filter("row").size() % 2, 0);
        EXPECT_EQ(texts.last(), QString("%1 / %2").arg(page + 1).arg(pages.count()));
    }
}

TEST(ReportPages, StepsAreMadeOnlyForThePageThatIsAskedForAndNoneIsLost)
{
    int made = 0;
    Table table = numbered(0);
    table.furtherRowCount = 1000;
    table.makeFurtherRow = [&](int step) { return ++made, Row{"", {{QString("step %1").arg(step)}}}; };
    const Pages pages = paged({table, Paragraph{"The end"}});
    EXPECT_EQ(made, 0);
    EXPECT_EQ(pages.texts(3).first(), "Head");
    // The three pages before this one hold more than 60 rows together, so their rows can't have
    // been made.
    EXPECT_LT(made, 60);
    const QStringList steps = allTexts(pages, "step");
    ASSERT_EQ(steps.size(), 1000);
    for (int step = 0; step < 1000; ++step)
        ASSERT_EQ(steps[step], QString("step %1").arg(step));
    EXPECT_TRUE(pages.texts(pages.count() - 1).contains("The end"));
}

TEST(ReportPages, AChapterAndItsShortTableStayTogetherWhereverThePageEnds)
{
    const Table shortTable{.columns = {{1}}, .rows = {{"", {{"first"}}}, {"", {{"second"}}}, {"", {{"third"}}}}};
    // The growing table moves the end of the page step by step across the chapter and the short
    // table.
    for (int before = 35; before < 52; ++before) {
        // The two page breaks at the end must not add empty pages.
        const Pages pages = paged({numbered(before), Chapter{"Chapter"}, shortTable, PageBreak{}, PageBreak{}});
        const QStringList last = pages.texts(pages.count() - 1);
        EXPECT_TRUE(last.contains("Chapter") && last.contains("first") && last.contains("third")) << before;
        EXPECT_LE(pages.count(), 2);
    }
}

TEST(ReportPages, WhatIsTallerThanAPageRunsOn)
{
    // The percent sign and the tag must come out as they are, not as a placeholder or markup.
    const QString lines = QString("line 25%p & <b>\r\n").repeated(120);
    const Table oneTallRow{.columns = {{1}}, .rows = {{"", {{lines}}}}, .panel = true};
    for (const Block &block : {Block(Paragraph{lines, true}), Block(oneTallRow)}) {
        const Pages pages = paged({block});
        EXPECT_EQ(pages.count(), 3);
        EXPECT_EQ(allTexts(pages, "line"), QStringList(120, "line 25%p & <b>"));
    }
}

TEST(ReportPages, WordsWrapButNumbersAreSetSmaller)
{
    // The name has no blank, so it can only wrap inside the word. Its pieces, joined, must give
    // the whole name again.
    const QString name = "Wing" + QString(60, 'w');
    const Table table{.columns = {{1}, {1}, {13}}, .rows = {{"", {{"-1,234,567.89"}, {name}, {"next"}}}}};
    QString number, rejoined;
    // The widths 1, 1 and 13 add up to 15, so the first column ends at 8955 / 15 = 597 and the
    // second at 1194.
    const double column = 8955 / 15.0;
    for (const Mark &mark : paged({table}).marks(0)) {
        // The slash keeps out the page number "1 / 1".
        if (mark.text.contains('1') && !mark.text.contains('/')) {
            number += mark.text;
            EXPECT_LE(mark.box.right(), column);
        } else if (mark.text.contains('w', Qt::CaseInsensitive)) {
            rejoined += mark.text;
            EXPECT_LE(mark.box.right(), 2 * column);
        }
    }
    EXPECT_EQ(number, "-1,234,567.89");
    EXPECT_EQ(rejoined, name);
}
