#include "core/design/TimeStepFile.h"

#include "core/base/LineFile.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

static TimeStepFile read(const QString &unitLine, const QStringList &rows)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("MonthlyData.txt");
    writeFile(path, encodeLines(QStringList{"Korvane", "Project Name: A", "Filename: ", "Zone Filename: ", "Date: ", unitLine, " ", "Month  Q", "  #", " "} + rows));
    return readTimeSteps(path);
}

static const QString row = " 1            -9.84         1,234.5       1,000.5       234.          52.           53.           54.           .             50.           14.          ";

TEST(TimeStepFile, ReadsTheValuesOfItsUnits)
{
    const TimeStepFile english = read("Units: English", {row, row});
    ASSERT_EQ(english.units, Units::English);
    ASSERT_EQ(english.steps.size(), 2u);
    EXPECT_EQ(english.steps[1], (TimeStep{1, -9.84, {1000.5, 234}, 52, 53, 54, 0, 50, 14}));
    EXPECT_EQ(english.steps[1].PowerIn(), 1234.5);

    const TimeStepFile metric = read("Units:  metric ", {row});
    ASSERT_EQ(metric.units, Units::Metric);
    EXPECT_DOUBLE_EQ(metric.steps[0].ExWTIn, 129.2);
    EXPECT_DOUBLE_EQ(metric.steps[0].EWTIn, 32);
    EXPECT_DOUBLE_EQ(metric.steps[0].Qin, -9.84 * 3.412 * 0.3048);

    EXPECT_FALSE(read("Units: Imperial", {row}).units);
}

TEST(TimeStepFile, RefusesWhatIsNoDataFile)
{
    for (const QStringList &rows : {QStringList{}, QStringList{row, ""}, QStringList{row.trimmed()}, QStringList{QString(row).replace("52.", "n/a")}})
        EXPECT_THROW(read("Units: English", rows), RuntimeError) << rows.size();
}
