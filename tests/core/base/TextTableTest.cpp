/*
 * Checks the text that csvText makes of a TextTable: each field is followed by the separator,
 * lines are joined by CRLF with none after the last, and the separator depends on QLocale's
 * default.
 */
#include "core/base/TextTable.h"

#include <QLocale>
#include <gtest/gtest.h>

TEST(TextTable, CommasAndQuotationMarksLeaveTheColumnsInPlace)
{
    // A line break inside a field becomes one space. 1 1/4" stays bare, since its quotation mark
    // neither comes first nor stands beside a comma.
    const TextTable table{{"Name", "Size"},
                          {{"Loop, north", "1 1/4\""}, {"\"Old\" loop", "12,5 m"}, {"Two\r\nlines", "2\", long"}}};
    EXPECT_EQ(csvText(table), "Name,Size,\r\n"
                              "\"Loop, north\",1 1/4\",\r\n"
                              "\"\"\"Old\"\" loop\",\"12,5 m\",\r\n"
                              "Two lines,\"2\"\", long\",");
    EXPECT_EQ(csvText({table.heads, {}}), "Name,Size,");
}

TEST(TextTable, SemicolonsPartTheFieldsWhereTheDecimalMarkIsAComma)
{
    const TextTable table{{"Name", "Size"}, {{"Loop; north", "1,5"}, {"Loop\t2", "3"}}};
    EXPECT_EQ(csvText(table), "Name,Size,\r\n\"Loop; north\",\"1,5\",\r\n\"Loop\t2\",3,");
    const QLocale former;
    QLocale::setDefault(QLocale::German);
    EXPECT_EQ(csvText(table), "Name;Size;\r\n\"Loop; north\";\"1,5\";\r\n\"Loop\t2\";3;");
    // The default locale is shared by the whole process, so later tests would otherwise get
    // semicolons.
    QLocale::setDefault(former);
}

TEST(TextTable, NoNameBecomesAFormulaAndNumbersKeepTheirSign)
{
    const TextTable table{{"Name", "Group", "Flow"},
                          {{"=1+1", "@SUM(A1,A2)", "-2.5 gpm"}, {"+49 pump", "-x", "+3"}, {"a=b", "", "=4"}}};
    // The 2 covers Name and Group; "=4" in the third column stays bare.
    EXPECT_EQ(csvText(table, 2), "Name,Group,Flow,\r\n"
                                 "'=1+1,\"'@SUM(A1,A2)\",-2.5 gpm,\r\n"
                                 "'+49 pump,'-x,+3,\r\n"
                                 "a=b,,=4,");
}
