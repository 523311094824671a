/*
 * Checks reading and writing of grid files through real files in temporary folders. Reading gives
 * either a grid or notices that say why the file was refused, and the first two tests cover one
 * outcome each. Points are held in feet whatever the file's units, while a metric file also has to
 * give back its metres unchanged. The last test writes a grid in both units and reads it again,
 * which ties the writer to what the reader accepts.
 */
#include "core/base/LineFile.h"
#include "core/layout/GridFile.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

// Writes the text with Windows line ends before reading it. The folder is deleted on return, so
// the result must hold all that the tests look at.
static GridFileResult read(const QString &text)
{
    const QTemporaryDir folder;
    writeFile(folder.filePath("grid.txt"), QString(text).replace('\n', "\r\n").toUtf8());
    return ReadGridFile(folder.filePath("grid.txt"));
}

static const QString head = "Korvane Grid Builder Data File Version 7.5\n6/1/2024\n\n";

TEST(GridFile, isReadInItsOwnUnitsAndVersion)
{
    // A line holds X, Y, group and ID. Without the last two the group is 1 and the ID 0. The
    // German file has four fields as well, but they are two numbers with decimal commas:
    // 6,10,-0,50 means 6.1 and -0.5. Empty cells and lines that a spreadsheet leaves at the end do
    // no harm.
    const struct {
        QString text;
        std::vector<GridPoint> points;
        std::array<double, 2> first; // coordinates of the first point in metres; feet are converted roughly
    } rows[] = {
        {head + "English\n1.50,2.00,1,1\n-10.00,0.00,2,3\n", {{1.5, 2, 1, 1}, {-10, 0, 2, 3}}, {0.4571985, 0.609598}},
        {head + "Metric\n3.048,6.096,2,5", {{10, 20, 2, 5}}, {3.048, 6.096}},
        {head + "metric\n1,2,3,\n", {{1 / 0.3048, 2 / 0.3048, 3, 0}}, {1, 2}},
        {"ENGLISH\n100,0\n", {{100, 0, 1, 0}}, {30.4799, 0}},
        {"metric\n3.048,6.096\n", {{10, 20, 1, 0}}, {3.048, 6.096}},
        {"English,,\n 1.5 ,-2, \n,,\n\n", {{1.5, -2, 1, 0}}, {0.4571985, -0.609598}}, // saved by a spreadsheet
        {"metric\n0,00,0,00\n6,10,-0,50\n", {{0, 0, 1, 0}, {6.1 / 0.3048, -0.5 / 0.3048, 1, 0}}, {0, 0}}, // German
        {head.first(head.indexOf('\n')) + ",,,,\n1/6/2024,,,,\n,,,,\nMetric,,,,\n3.048,6.096,2,5,\n,,,,\n",
         {{10, 20, 2, 5}},
         {3.048, 6.096}},
    };
    for (const auto &row : rows) {
        const GridFileResult result = read(row.text);
        // The checks below use the grid and index its points, so the test has to stop here if
        // there is none or their number differs.
        ASSERT_TRUE(result.grid) << row.text.toStdString();
        ASSERT_EQ(result.grid->points.size(), row.points.size()) << row.text.toStdString();
        for (size_t i = 0; i < row.points.size(); ++i) {
            EXPECT_DOUBLE_EQ(result.grid->points[i].x, row.points[i].x);
            EXPECT_DOUBLE_EQ(result.grid->points[i].y, row.points[i].y);
            EXPECT_EQ(result.grid->points[i].group, row.points[i].group);
            EXPECT_EQ(result.grid->points[i].ID, row.points[i].ID);
        }
        // 3.048 m is stored as 10 ft, and the rough factor 0.304799 would turn that into 3.04799.
        // The expected 3.048 shows that the metres of a metric file don't take this way.
        EXPECT_DOUBLE_EQ(result.grid->coordinatesInMetres()[0][0], row.first[0]);
        EXPECT_DOUBLE_EQ(result.grid->coordinatesInMetres()[0][1], row.first[1]);
    }
}

TEST(GridFile, isRefusedWholeWithTheReason)
{
    const std::vector<Notice> unusable{{Text::GridFileUnusable, {}}},
        unitWord{{Text::UnknownUnitsInFile, {}}, {Text::GridFileUnusable, {}}};
    const auto line = [](int number) {
        return std::vector<Notice>{{.uiString = Text::GridFileUnusable, .lead = QString("Line %1: ").arg(number)}};
    };
    const struct {
        const char *what;
        QString text;
        std::vector<Notice> notices;
    } rows[] = {
        {"empty", "", unusable},
        {"only a head", head, unusable},
        {"no points", head + "English\n", unusable},
        {"three fields", head + "English\n1,2,3\n", line(5)},
        {"an empty line between points", head + "English\n1,2,3,4\n\n1,2,3,4", line(6)},
        {"no X", head + "English\n,2,3,4\n", line(5)},
        {"five fields", head + "English\n1,2,3,4,5\n", line(5)},
        {"too large a group", head + "English\n1,2,40000,4\n", line(5)},
        {"one field", "english\n12\n", line(2)},
        {"a semicolon", "english\n0,0\n6,1;0,0\n", line(3)},
        {"headings", "english\nX,Y\n6,1\n", line(2)},
        {"a decimal comma", "english\n1,6,1\n", line(2)},
        {"an unclear decimal comma", "english\n0,00,0,00\n6,1,0,00\n", line(3)},
        {"a unit", "english\n6 ft,1\n", line(2)},
        {"not a number", "english\nnan,1\n", line(2)},
        {"too many points", "english\n" + QString("1,2\n").repeated(32768), line(32769)},
        {"a blank behind the unit", head + "English \n1,2,3,4\n", unitWord},
        {"the unit in odd letters", "eNGLISH\n1,2\n", unitWord},
        {"an unknown version", "Grid Version 6.9\nx\n\nEnglish\n1,2,3,4\n", unitWord},
    };
    for (const auto &[what, text, notices] : rows) {
        const GridFileResult result = read(text);
        EXPECT_FALSE(result.grid) << what;
        EXPECT_EQ(result.notices, notices) << what;
    }
    EXPECT_EQ(ReadGridFile("/nowhere/grid.txt").notices, unusable);
}

TEST(GridFile, IsWrittenInTheUnitsShownAndReadBackInFeet)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("field.txt");
    // The values test the rounding to two decimals. -0.001 must become 0.00 without a minus sign,
    // and 25.1266 ft gives 25.13 or, as 7.6586 m, 7.66.
    const std::vector<GridPoint> points{{1.5, 2, 1, 1}, {-10, -0.001, 2, 3}, {100, 25.1266, 1, 2}};
    const struct {
        Units units;
        QStringList lines;
    } cases[]{{Units::English, {"English", "1.50,2.00,1,1", "-10.00,0.00,2,3", "100.00,25.13,1,2"}},
              {Units::Metric, {"Metric", "0.46,0.61,1,1", "-3.05,0.00,2,3", "30.48,7.66,1,2"}}};
    for (const auto &[units, lines] : cases) {
        WriteGridFile(path, points, units);
        const QStringList written = readLines(path);
        EXPECT_EQ(written.first(), "Korvane Grid Builder Data File Version " KORVANE_VERSION);
        // Skips the three lines of the head, whose date changes from day to day.
        EXPECT_EQ(written.mid(3), lines);
        const GridFileResult read = ReadGridFile(path);
        ASSERT_TRUE(read.grid);
        ASSERT_EQ(read.grid->points.size(), 3u);
        // Rounding costs some accuracy: -10 ft is written as -3.05 m, which is read as about
        // -10.007 ft.
        EXPECT_NEAR(read.grid->points[1].x, -10, 0.02);
        EXPECT_EQ(read.grid->points[1].group, 2);
        EXPECT_EQ(read.grid->points[1].ID, 3);
    }
}
