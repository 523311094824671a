/*
 * Checks that a data file shows numbers as formatNumber() does, and that its numbers are read by
 * the marks found in its rows, whatever the default locale is. That locale is shared by the whole
 * process, so a scope guard restores it even if a test ends early.
 */
#include "core/base/DataFile.h"

#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"

#include <QLocale>
#include <QScopeGuard>
#include <cmath>
#include <gtest/gtest.h>

TEST(DataFile, WritesValuesAsTheyReadElsewhere)
{
    constexpr int column = 14; // characters
    const QScopeGuard restore([former = QLocale()] { QLocale::setDefault(former); });
    for (const char *locale : {"en_US", "de_DE", "fr_FR"}) {
        QLocale::setDefault(QLocale(locale));
        for (const double value : {0.0, -0.004, 0.005, 0.125, -1.005, 2.675, 0.09, 40.0, 999.995, 1234.5, -1234567.891,
                                   9999999.995, 1e7, 123456789012345.678, 1e22, 5e-324}) {
            // The closest doubles above and below each value reveal any difference in rounding
            // between the two ways of formatting.
            for (const double next : {value, std::nextafter(value, 1e300), std::nextafter(value, -1e300)}) {
                DataLines lines({}, 1, 2);
                lines.row("", {next, 7});
                const QString text = formatNumber(next, "###,###.##"),
                              row = decodeText(lines.encoded()).split("\r\n")[DataLines::headLines];
                EXPECT_EQ(row.mid(column, text.size()), text) << locale << ' ' << next;
                // A text of 9 characters gives (0 + 2) * 14 = 28. One of 14 fills its column and
                // gives (1 + 2) * 14 = 42, so a gap remains.
                const qsizetype nextColumn = (text.size() / column + 2) * column; // a long text takes several
                EXPECT_EQ(row.mid(nextColumn), formatNumber(7, "###,###.##")) << locale;
            }
        }
    }
}

TEST(DataFile, IsReadWithItsOwnMarks)
{
    const auto read = [](const QString &row) {
        const std::vector rows{QStringView(row)};
        const DataNumbers numbers(rows);
        std::vector<double> values;
        for (const QStringView text : rows[0].split(' ', Qt::SkipEmptyParts))
            values.push_back(numbers.value(text));
        return values;
    };
    const QScopeGuard restore([former = QLocale()] { QLocale::setDefault(former); });
    for (const char *locale : {"en_US", "de_DE"}) {
        QLocale::setDefault(QLocale(locale));
        // The rows below spell these same five numbers with different marks; a lone mark stands
        // for 0.
        const std::vector expected{12.0, 1234.5, 0.0, -0.25, 1234567.0};
        for (const char *row : {"12 1,234.5 . -.25 1,234,567.", "12 1.234,5 , -,25 1.234.567,",
                                "12 1\u202F234,5 , -,25 1\u202F234\u202F567,", "12 1’234.5 . -.25 1’234’567."})
            EXPECT_EQ(read(row), expected) << row;
        // Here the marks contradict each other, or a text is no number.
        for (const char *row : {"54.5 12,5", "54.5 1,234.5,6", "54,5 54.5", "54.5 n/a", "54.5 nan"})
            EXPECT_THROW(read(row), RuntimeError) << row;
    }
}
