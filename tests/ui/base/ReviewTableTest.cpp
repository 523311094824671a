#include "ui/base/ReviewTable.h"

#include <QLocale>
#include <gtest/gtest.h>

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
        QLocale::setDefault(QLocale(locale));
        ReviewTable table("table");
        TextTable rows{{"Head"}, {}};
        for (const QString &cell : cells)
            rows.rows.append({cell});
        table.setTable(rows, {.textColumns = textColumns});
        for (const Qt::SortOrder order : {Qt::DescendingOrder, Qt::AscendingOrder}) {
            table.sortBy(0, order);
            QStringList shown;
            for (const QStringList &row : table.shown().rows)
                shown.insert(order == Qt::AscendingOrder ? shown.size() : 0, row[0]);
            EXPECT_EQ(shown, sorted);
        }
    }
    QLocale::setDefault(QLocale::system());
}
