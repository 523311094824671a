/*
 * Checks how tables treat words and numbers, given the count of leading columns that hold text.
 * Typed keys are sent to an editable-list table and a review table alike, and sorting is tried in
 * both directions under several locales.
 */
#include "ui/base/ReviewTable.h"
#include "ui/base/Table.h"

#include <QLocale>
#include <QTest>
#include <gtest/gtest.h>

// Digits that were meant for a box must not select another row.
TEST(ReviewTableTest, TypingSelectsARowByItsWordsButNotByItsNumbers)
{
    const TextTable shown{{"Name", "Length"}, {{"Bore", "100.0"}, {"Circuit", "20.0"}, {"2nd circuit", "30.0"}}};
    constexpr int noCell = -1;
    const struct {
        int textColumns, column;
        const char *typed;
        // In the second case "2" finds "2nd circuit" in a text column. In the third and fourth the
        // column holds numbers, so row 0 stays selected.
        int selectedRow;
    } cases[]{{1, 0, "c", 1}, {1, 0, "2", 2}, {1, 1, "2", 0}, {0, 0, "2", 0}, {0, noCell, "2", noCell}};
    for (const auto &[textColumns, column, typed, selectedRow] : cases) {
        Table list("list", textColumns);
        list.setHeads(shown.heads);
        list.setRows(shown.rows);
        ReviewTable review("review");
        review.setTable(shown, {.textColumns = textColumns});
        for (QTableView *table : std::initializer_list<QTableView *>{&list, &review}) {
            // Column -1 makes an invalid index, so the last case starts without a current cell and
            // must still have row -1 after typing.
            table->setCurrentIndex(table->model()->index(0, column));
            QTest::keyClicks(table, typed);
            EXPECT_EQ(table->currentIndex().row(), selectedRow) << textColumns << ' ' << column << ' ' << typed;
        }
    }
}

TEST(ReviewTableTest, WordsSortByTheAlphabetAndNumbersByTheirValue)
{
    const struct {
        const char *locale;
        int textColumns;
        QStringList cells, sorted;
    } cases[]{{"en_US", 1, {"Pump 2", "bore", "Pump 10"}, {"bore", "Pump 10", "Pump 2"}},
              {"en_US", 0, {"10", "9", "100"}, {"9", "10", "100"}},
              {"en_US", 0, {"100.0 ft. hd", "-5.5 ft. hd", "25.0 ft. hd"},
               {"-5.5 ft. hd", "25.0 ft. hd", "100.0 ft. hd"}},
              {"de_DE", 0, {"10,25 L/s", "9,80 L/s", "10,5 L/s"}, {"9,80 L/s", "10,25 L/s", "10,5 L/s"}},
              {"en_US", 0, {"10\"", "1 1/4\"", "3/4\"", "1\""}, {"3/4\"", "1\"", "1 1/4\"", "10\""}},
              {"en_US", 0, {"SDR17", "SCH40", "SDR11"}, {"SCH40", "SDR11", "SDR17"}}};
    for (const auto &[locale, textColumns, cells, sorted] : cases) {
        // The locale decides how a number is read: in German "10,25" is 10.25 and so comes before
        // "10,5".
        QLocale::setDefault(QLocale(locale));
        ReviewTable table("table");
        TextTable rows{{"Head"}, {}};
        for (const QString &cell : cells)
            rows.rows.append({cell});
        table.setTable(rows, {.textColumns = textColumns});
        for (const Qt::SortOrder order : {Qt::DescendingOrder, Qt::AscendingOrder}) {
            table.sortBy(0, order);
            QStringList shown;
            // Descending rows are put in at the front, which turns them round, so one expected
            // list serves both orders.
            for (const QStringList &row : table.shown().rows)
                shown.insert(order == Qt::AscendingOrder ? shown.size() : 0, row[0]);
            EXPECT_EQ(shown, sorted);
        }
    }
    // The default locale belongs to the whole process and would leak into later tests.
    QLocale::setDefault(QLocale::system());
}
