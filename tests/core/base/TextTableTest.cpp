#include "core/base/TextTable.h"

#include <gtest/gtest.h>

TEST(TextTable, CommasAndQuotationMarksLeaveTheColumnsInPlace)
{
    const TextTable table{{"Name", "Size"},
                          {{"Loop, north", "1 1/4\""}, {"\"Old\" loop", "12,5 m"}, {"Two\r\nlines", "2\", long"}}};
    EXPECT_EQ(csvText(table), "Name,Size,\r\n"
                              "\"Loop, north\",1 1/4\",\r\n"
                              "\"\"\"Old\"\" loop\",\"12,5 m\",\r\n"
                              "Two lines,\"2\"\", long\",");
    EXPECT_EQ(csvText({table.heads, {}}), "Name,Size,");
}
