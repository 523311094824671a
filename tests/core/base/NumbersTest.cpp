#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"

#include <QLocale>
#include <cmath>
#include <gtest/gtest.h>

TEST(Numbers, followTheirPattern)
{
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
    const double values[] = {0, -0.004, 0.5, 2.5, -2.5, 0.25, 2.675, -1234.565, 1234567.885};
    const struct {
        const char *pattern;
        const char *texts[9];
    } rows[] = {
        {"###0", {"0", "0", "1", "3", "-3", "0", "3", "-1235", "1234568"}},
        {"###", {"", "", "1", "3", "-3", "", "3", "-1235", "1234568"}},
        {"000", {"000", "000", "001", "003", "-003", "000", "003", "-1235", "1234568"}},
        {"###,###", {"", "", "1", "3", "-3", "", "3", "-1,235", "1,234,568"}},
        {"#,###,##0", {"0", "0", "1", "3", "-3", "0", "3", "-1,235", "1,234,568"}},
        {"###0.0", {"0.0", "0.0", "0.5", "2.5", "-2.5", "0.3", "2.7", "-1234.6", "1234567.9"}},
        {"###0.0#", {"0.0", "0.0", "0.5", "2.5", "-2.5", "0.25", "2.68", "-1234.57", "1234567.89"}},
        {"##0.00", {"0.00", "0.00", "0.50", "2.50", "-2.50", "0.25", "2.68", "-1234.57", "1234567.89"}},
        {"###0.000", {"0.000", "-0.004", "0.500", "2.500", "-2.500", "0.250", "2.675", "-1234.565", "1234567.885"}},
        {"#.00", {".00", ".00", ".50", "2.50", "-2.50", ".25", "2.68", "-1234.57", "1234567.89"}},
        {"#,##0.00", {"0.00", "0.00", "0.50", "2.50", "-2.50", "0.25", "2.68", "-1,234.57", "1,234,567.89"}},
        {"###,###.##", {".", ".", ".5", "2.5", "-2.5", ".25", "2.68", "-1,234.57", "1,234,567.89"}},
        {"#.00E+0",
         {"0.00E+0", "-4.00E-3", "5.00E-1", "2.50E+0", "-2.50E+0", "2.50E-1", "2.68E+0", "-1.23E+3", "1.23E+6"}},
        {"0.00#E-#",
         {"0.00E0", "-4.00E-3", "5.00E-1", "2.50E0", "-2.50E0", "2.50E-1", "2.675E0", "-1.235E3", "1.235E6"}},
    };
    for (const auto &row : rows) {
        for (int i = 0; i < 9; ++i)
            EXPECT_EQ(formatNumber(values[i], row.pattern).toStdString(), row.texts[i])
                << row.pattern << " of " << values[i];
    }
    EXPECT_EQ(formatNumber(2, "###,###.##"), "2.");
    EXPECT_EQ(formatNumber(999.96, "#.00E+0"), "1.00E+3");
    EXPECT_EQ(formatNumber(3.73849e-05, "0.00#E-#"), "3.738E-5");
    EXPECT_EQ(formatNumber(99.96, "###0.0"), "100.0");
    EXPECT_EQ(formatNumber(100 * 0.3048, "###0.0"), "30.5");
    QLocale::setDefault(QLocale(QLocale::German, QLocale::Germany));
    EXPECT_EQ(formatNumber(1234567.885, "#,##0.00"), "1.234.567,89");
    EXPECT_EQ(plainNumber(1.5), "1,5");
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
    EXPECT_EQ(plainNumber(12.0), "12");
}

TEST(Numbers, areReadByTheirLeadingDigits)
{
    QLocale::setDefault(QLocale(QLocale::German, QLocale::Germany)); // the point is the same everywhere
    const std::pair<const char *, double> rows[] = {{"", 0},        {"abc", 0},    {"-", 0},        {".", 0},
                                                    {"  7.5", 7.5}, {"7 .5", 7.5}, {"\t7.5", 7.5},  {"12abc", 12},
                                                    {"1,234.5", 1}, {".5", 0.5},   {"-.25", -0.25}, {"5.", 5},
                                                    {"+3", 3},      {"2,5", 2},    {"1E-05", 1e-5}, {"1.2E+16", 1.2e16},
                                                    {"1E", 1},      {"1E+", 1},    {"#TRUE#", 0},   {"&H10", 0},
                                                    {"inf", 0},     {"nan", 0},    {"1E-400", 0},   {"3-4", 3}};
    for (const auto &[text, value] : rows)
        EXPECT_EQ(leadingNumber(QString(text)), value) << text;
    EXPECT_GT(leadingNumber(u"1E400"), 1e300);
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
}

static int errorOf(const QString &text)
{
    try {
        localNumber(text);
        return 0;
    } catch (const RuntimeError &error) {
        return error.number();
    }
}

TEST(Numbers, areReadWholeInTheUsersFormat)
{
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
    const std::pair<const char *, double> rows[] = {{"1,234.5", 1234.5}, {"12,34", 1234}, {"(2,000.00)", -2000},
                                                    {" 12 ", 12},        {"-0.5", -0.5},  {"5.", 5},
                                                    {"1e3", 1000}};
    for (const auto &[text, value] : rows)
        EXPECT_EQ(localNumber(QString(text)), value) << text;
    for (const char *text : {"", "-", ".", "12abc", "1 2", "nan", "inf", "(", "()", "(-5)", "1E"})
        EXPECT_EQ(errorOf(text), RuntimeError::TypeMismatch) << text;
    EXPECT_EQ(errorOf("1E400"), RuntimeError::Overflow);
    QLocale::setDefault(QLocale(QLocale::German, QLocale::Germany));
    EXPECT_EQ(localNumber(u"1.002,5"), 1002.5);
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
}

TEST(Numbers, becomeWholeWithHalvesToTheEvenOne)
{
    EXPECT_EQ(toInt16(2.5), 2);
    EXPECT_EQ(toInt16(3.5), 4);
    EXPECT_EQ(toInt32(-12.5), -12);
    EXPECT_THROW(toInt16(32767.5), RuntimeError);
    EXPECT_THROW(toInt32(NAN), RuntimeError);
    EXPECT_EQ(nearest16(40000), 32767);
    EXPECT_EQ(wholeCut(-1.5), -1);
    EXPECT_THROW(fileNumber(INFINITY), RuntimeError);
    EXPECT_EQ(fileNumber(3.73849e-05), "3.73849E-05");
}

TEST(Numbers, arePastedAsASpreadsheetGivesThem)
{
    using Rows = std::vector<std::vector<double>>;
    EXPECT_EQ(pastedRows("1\t2\r\n3\t\r\n"), (Rows{{1, 2}, {3, 0}}));
    EXPECT_EQ(pastedRows("1\n2"), (Rows{{1}, {2}}));
    EXPECT_EQ(pastedRows("18,600\n1,23\nabc\nnan\n12 kW\n"), (Rows{{18600}, {1}, {0}, {0}, {12}}));
    EXPECT_EQ(pastedRows("12"), Rows());
    QLocale::setDefault(QLocale(QLocale::German, QLocale::Germany));
    EXPECT_EQ(pastedRows("12,5\n1.250\n"), (Rows{{12.5}, {1250}}));
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
}
