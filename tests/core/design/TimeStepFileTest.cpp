/*
 * Checks text files of time steps in both directions: values read by column and converted by unit,
 * bad rows refused, and written files read back to the same steps. Reading tests build a file from
 * ten header lines and the given rows; writing tests encode steps, write them into a program
 * folder and parse the result. The default locale and the clock are shared by the whole process,
 * so tests that change them set them back.
 */
#include "core/design/TimeStepFile.h"

#include "core/base/Clock.h"
#include "core/base/LineFile.h"
#include "core/design/DesignDocument.h"
#include "core/loads/ApsFile.h"
#include "support/ProgramFolder.h"

#include <QLocale>
#include <QScopeGuard>
#include <gtest/gtest.h>

static TimeStepFile read(const QString &unitLine, const QStringList &rows)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("MonthlyData.txt");
    writeFile(path, encodeLines(QStringList{"Korvane", "Project Name: A", "Filename: ", "Zone Filename: ", "Date: ",
                                            unitLine, " ", "Month  Q", "  #", " "}
                                + rows));
    return readTimeSteps(path);
}

// Eleven columns of 14 characters. The third, 1,234.5, is the sum of the next two, 1,000.5 + 234;
// the expected step doesn't list it, and PowerIn() has to give it. A lone point means 0.
static const QString row = " 1            -9.84         1,234.5       1,000.5       234.          52.           53.    "
                           "       54.           .             50.           14.          ";

TEST(TimeStepFile, ReadsTheValuesOfItsUnits)
{
    // The former locale is captured when the guard is made, so this must precede setDefault.
    const QScopeGuard restore([former = QLocale()] { QLocale::setDefault(former); });
    QLocale::setDefault(QLocale::German); // the file keeps its English decimal marks
    const TimeStepFile english = read("Units: English", {row, row});
    ASSERT_EQ(english.units, Units::English);
    ASSERT_EQ(english.steps.size(), 2u);
    EXPECT_EQ(english.steps[1], (TimeStep{1, -9.84, {1000.5, 234}, 52, 53, 54, 0, 50, 14}));
    EXPECT_EQ(english.steps[1].PowerIn(), 1234.5);

    const TimeStepFile metric = read("Units:  metric ", {row});
    ASSERT_EQ(metric.units, Units::Metric);
    // 54 °C × 1.8 + 32 = 129.2 °F; the row's lone point is 0 °C and gives the 32 below.
    EXPECT_DOUBLE_EQ(metric.steps[0].ExWTIn, 129.2);
    EXPECT_DOUBLE_EQ(metric.steps[0].EWTIn, 32);
    EXPECT_NEAR(metric.steps[0].Qin, -10.23, 0.005); // Btu/(h·ft) for -9.84 W/m

    EXPECT_FALSE(read("Units: Imperial", {row}).units);
}

TEST(TimeStepFile, RefusesWhatIsNoDataFile)
{
    // No rows, an empty row after a good one, a row moved one character to the left by its lost
    // leading space, and a word in place of a number. "n/a" is as long as "52.", so there the
    // columns stay aligned.
    for (const QStringList &rows : {QStringList{}, QStringList{row, ""}, QStringList{row.trimmed()},
                                    QStringList{QString(row).replace("52.", "n/a")}})
        EXPECT_THROW(read("Units: English", rows), RuntimeError) << rows.size();
}

TEST(TimeStepFile, WritesWhatItAndOtherProgramsRead)
{
    const ProgramFolder folder;
    setClock([] { return QDateTime({2012, 3, 14}, {9, 5, 7}); });
    DesignDocument design;
    design.projectName = "Café";
    const QList<TimeStep> steps{{1, -9.84, {1000.5, 0}, 52, 53, 54, 50, 49, 55},
                                      {2, 0.001, {0, 5}, 32, 33, 34, 30, 29, 35}};

    const QString months = folder.path("Monthly Data/MonthlyData_03-14-2012_09_05_07.txt");
    // Months go out in English units and hours in metric ones, so the checks below cover both an
    // exact round trip and a converted one.
    const FileContent hours = encodeTimeSteps(steps, true, design, Units::Metric);
    writeAllFilesOrNone({encodeTimeSteps(steps, false, design, Units::English), hours,
                         encodeApsExchange(steps, {3412 * 8.76, 0}, design)});
    const QStringList lines = readLines(months);
    EXPECT_EQ(lines[1], "Project Name: Café");
    EXPECT_EQ(lines[4], "Date: 03/14/2012 09:05:07");
    EXPECT_EQ(lines[10],
              " 1            -9.84         1,000.5       1,000.5       .             52.           53.           54.   "
              "        50.           49.           55.");
    EXPECT_EQ(readTimeSteps(months).steps[0], steps[0]);

    const QString heads = readLines(hours.path)[7]; // each above its column, 14 characters wide
    // A missing head gives -1, which is too far even from the first position tested, 14.
    for (const auto &[head, column] :
         {std::pair("Q ", 1), {"Power-Heating", 4}, {"T Borewall", 5}, {"Average EWT", 8}, {"Maximum EWT", 10}})
        EXPECT_NEAR(heads.indexOf(head), 14 * column, 4) << head;

    const TimeStepFile metric = readTimeSteps(hours.path);
    EXPECT_EQ(metric.units, Units::Metric);
    EXPECT_NEAR(metric.steps[1].EWTIn, 30, 0.01);

    const ApsHour hour = ReadAPSTempData()[0];
    EXPECT_EQ(hour.coolingPower, 1000.5);
    // The step has 50 °F, handed over as 10 °C.
    EXPECT_EQ(hour.enteringWater, 10);
    setClock([] { return QDateTime::currentDateTime(); });
}

TEST(TimeStepFile, HasOneEncodingHoweverLongItIs)
{
    const ProgramFolder folder;
    const QScopeGuard restore([former = QLocale()] { QLocale::setDefault(former); });
    DesignDocument design;
    QList<TimeStep> steps;
    for (int hour = 1; hour <= 1234; ++hour)
        steps.append({hour, 0, {double(hour), 0}}); // only late values need a thousands separator
    // The thousands separator of sv_SE exists in Windows-1252, that of fr_FR doesn't.
    for (const char *locale : {"en_US", "sv_SE", "fr_FR"}) {
        QLocale::setDefault(QLocale(locale));
        // Plain ASCII, a name that Windows-1252 can hold and one that it can't.
        for (const QString name : {"Office", "Caf\u00E9", "\u65E5\u672C"}) {
            design.projectName = name;
            const FileContent file = encodeTimeSteps(steps, true, design, Units::English);
            writeAllFilesOrNone({file});
            EXPECT_EQ(readLines(file.path)[1], "Project Name: " + name) << locale;
            EXPECT_EQ(readTimeSteps(file.path).steps, steps) << locale;
        }
    }
}
