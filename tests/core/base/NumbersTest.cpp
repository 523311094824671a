/*
 * Checks how numbers become text and how text becomes numbers. Formatting follows patterns of "0"
 * and "#" with the marks of the default locale. Reading comes in several degrees of strictness:
 * leading digits only, a whole text as a user enters it, and a cell of a file whose decimal mark
 * is known. Most tests set the default locale of the process themselves and end with the English
 * one, as it would otherwise carry over to the next test.
 */
#include "core/base/Numbers.h"
#include "core/base/RuntimeError.h"

#include <QLocale>
#include <cmath>
#include <gtest/gtest.h>

TEST(Numbers, followTheirPattern)
{
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
    // Halves are rounded away from zero: 2.5 gives 3 and -2.5 gives -3. 2.675 is stored slightly
    // below its decimal value and must still give 2.68, so rounding has to go by the decimal
    // digits. -0.004 loses its sign when it is rounded to zero, but keeps it with three decimals.
    const double values[] = {0, -0.004, 0.5, 2.5, -2.5, 0.25, 2.675, -1234.565, 1234567.885};
    // A "0" in a pattern forces a digit, while "#" shows one only if needed. Zero is therefore "0"
    // with "###0" and empty with "###". The decimal point remains even without digits, as in "."
    // for "###,###.##".
    const struct {
        const char *pattern;
        // In the order of `values` above: text i belongs to value i.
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
    // The mantissa 9.9996 rounds to 10.00, so the carry has to raise the exponent from 2 to 3.
    EXPECT_EQ(formatNumber(999.96, "#.00E+0"), "1.00E+3");
    EXPECT_EQ(formatNumber(3.73849e-05, "0.00#E-#"), "3.738E-5");
    // Here the carry adds a digit before the point.
    EXPECT_EQ(formatNumber(99.96, "###0.0"), "100.0");
    EXPECT_EQ(formatNumber(100 * 0.3048, "###0.0"), "30.5");
    // The pattern keeps its English marks; only the result takes those of the locale.
    QLocale::setDefault(QLocale(QLocale::German, QLocale::Germany));
    EXPECT_EQ(formatNumber(1234567.885, "#,##0.00"), "1.234.567,89");
    EXPECT_EQ(plainNumber(1.5), "1,5");
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
    EXPECT_EQ(plainNumber(12.0), "12");
}

TEST(Numbers, areReadByTheirLeadingDigits)
{
    QLocale::setDefault(QLocale(QLocale::German, QLocale::Germany)); // must make no difference
    // Reading stops at the first character that does not fit: "1,234.5" gives 1, and the
    // unfinished exponent of "1E" is dropped. Blanks are skipped even inside a number, so "7 .5"
    // is 7.5. A text without leading digits gives 0.
    const std::pair<const char *, double> rows[] = {{"", 0},        {"abc", 0},    {"-", 0},        {".", 0},
                                                    {"  7.5", 7.5}, {"7 .5", 7.5}, {"\t7.5", 7.5},  {"12abc", 12},
                                                    {"1,234.5", 1}, {".5", 0.5},   {"-.25", -0.25}, {"5.", 5},
                                                    {"+3", 3},      {"2,5", 2},    {"1E-05", 1e-5}, {"1.2E+16", 1.2e16},
                                                    {"1E", 1},      {"1E+", 1},    {"#TRUE#", 0},   {"&H10", 0},
                                                    {"inf", 0},     {"nan", 0},    {"1E-400", 0},   {"3-4", 3}};
    for (const auto &[text, value] : rows)
        EXPECT_EQ(leadingNumberOrZero(QString(text)), value) << text;
    // A number too large for a double becomes a very large one here, not an error as in
    // localNumberOrThrow().
    EXPECT_GT(leadingNumberOrZero(u"1E400"), 1e300);
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
}

// Returns 0 if the text was read. The value itself is not checked here.
static int errorOf(const QString &text)
{
    try {
        localNumberOrThrow(text);
        return 0;
    } catch (const RuntimeError &error) {
        return error.number();
    }
}

TEST(Numbers, areReadWholeInTheUsersFormat)
{
    const QLocale english(QLocale::English, QLocale::UnitedStates), german(QLocale::German), french(QLocale::French),
        swiss(QLocale::German, QLocale::Switzerland), persian(QLocale::Persian);
    // With two different marks, the last one is the decimal mark, and a repeated mark separates
    // groups. A single mark is a group mark only if the locale uses it so and the digits allow it:
    // in English "1,370" is 1370, but "1,37" has too few digits after the comma, "0,370" starts
    // with a zero and "1234,567" has too many digits before it, so these are decimals. German
    // swaps the roles of the marks. Brackets mean a negative number.
    const std::tuple<QLocale, const char *, double> rows[] = {{english, "1,234.5", 1234.5},
                                                              {english, "(2,000.00)", -2000},
                                                              {english, " 12 ", 12},
                                                              {english, "-0.5", -0.5},
                                                              {english, "5.", 5},
                                                              {english, "1e3", 1000},
                                                              {english, "1,370", 1370},
                                                              {english, "1,37", 1.37},
                                                              {english, "0,370", 0.37},
                                                              {english, "-0,370", -0.37},
                                                              {english, "1234,567", 1234.567},
                                                              {english, "1.234,5", 1234.5},
                                                              {english, "1.234.567", 1234567},
                                                              {english, "1 234,5", 1234.5},
                                                              {english, "1'234.5", 1234.5},
                                                              {english, "1.234", 1.234},
                                                              {english, "1,23,456.5", 123456.5},
                                                              {english, "\u20135", -5},
                                                              {english, "\u0663\u066b\u0665", 3.5},
                                                              {german, "1.002,5", 1002.5},
                                                              {german, "1.370", 1370},
                                                              {german, "90.5", 90.5},
                                                              {german, "0.280", 0.28},
                                                              {german, "1,234.5", 1234.5},
                                                              {french, "1\u202f234,5", 1234.5},
                                                              {french, "1.234", 1.234},
                                                              {swiss, "1,370", 1.37},
                                                              {swiss, "1,234.5", 1234.5},
                                                              {persian, "1\u066c234\u066b5", 1234.5}};
    for (const auto &[locale, text, value] : rows) {
        QLocale::setDefault(locale);
        EXPECT_EQ(localNumberOrThrow(QString(text)), value) << locale.name().toStdString() << ' ' << text;
        // With a unit behind it, the same text must give the same value. Only the bracketed number
        // reads as 0, as it does not start with a digit or sign.
        EXPECT_EQ(leadingEnteredNumberOrZero(QString(text) + " kW"), *text == '(' ? 0 : value) << text;
    }
    QLocale::setDefault(english);
    // Among these are groups of a wrong length, as in "123,45,678", a repeated decimal mark, and
    // brackets that are empty, unclosed or combined with a minus sign.
    for (const char *text : {"", "-", ".", "12abc", "1 2", "nan", "inf", "(", "()", "(-5)", "1E", "1,2,3", "1.5,2",
                             "1.5.2", "123,45,678", "84,585 144"})
        EXPECT_EQ(errorOf(text), RuntimeError::TypeMismatch) << text;
    EXPECT_EQ(errorOf("1E400"), RuntimeError::Overflow);
}

TEST(Numbers, areReadWholeFromTheCellsOfAFile)
{
    using Number = std::optional<double>;
    // The decimal mark is given, so nothing is guessed from the locale: "1.234" is 1.234 with a
    // point and 1234 with a comma. Empty braces mean that the cell holds no number, which is
    // reported by an empty result instead of an exception. "0,123" is refused with a decimal
    // point, since no group follows a leading zero.
    const std::tuple<QString, Number, Number> cells[] = {// cell, value with decimal point, value with decimal comma
                                                         {"+1.5e3", 1500, {}},   {"-1,234,567.5", -1234567.5, {}},
                                                         {"1.234", 1.234, 1234}, {"1\u202f234,5", {}, 1234.5},
                                                         {"0,123", {}, 0.123},   {"1234,567", {}, 1234.567},
                                                         {"1,23,456", 123456, {}}, {"12 kW", {}, {}},
                                                         {"inf", {}, {}},        {"+-1", {}, {}},
                                                         {",", {}, {}},          {"", {}, {}}};
    for (const auto &[cell, byPoint, byComma] : cells) {
        EXPECT_EQ(cellNumber(cell, DecimalMark::Point), byPoint) << cell.toStdString();
        EXPECT_EQ(cellNumber(cell, DecimalMark::Comma), byComma) << cell.toStdString();
    }
}

TEST(Numbers, becomeWholeWithHalvesToTheEvenOne)
{
    // A half goes to the even neighbour: 2.5 to 2, 3.5 to 4 and -12.5 to -12. This differs from
    // formatNumber(), which rounds 2.5 up to 3.
    EXPECT_EQ(toInt16(2.5), 2);
    EXPECT_EQ(toInt16(3.5), 4);
    EXPECT_EQ(toInt32(-12.5), -12);
    // The even neighbour is 32768, one above the largest 16-bit number.
    EXPECT_THROW(toInt16(32767.5), RuntimeError);
    EXPECT_THROW(toInt32(NAN), RuntimeError);
    // Limits the value to the range where toInt16() would throw.
    EXPECT_EQ(clampInt16(40000), 32767);
    // Infinity is refused when writing, because cellNumber() does not accept "inf" when the file
    // is read again.
    EXPECT_THROW(formatForFileOrThrow(INFINITY), RuntimeError);
    EXPECT_EQ(formatForFileOrThrow(3.73849e-05), "3.73849E-05");
    // A reader accepts the number.
    EXPECT_TRUE(cellNumber(formatForFileOrThrow(leadingNumberOrZero(u"-1e999")), DecimalMark::Point));
}
