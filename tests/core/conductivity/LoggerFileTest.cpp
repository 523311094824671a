/*
 * Writes logger files as text, imports them and checks the rows, the ground temperature and the
 * messages that come out. Small helpers make the times and rows; each test then alters single
 * readings or the header, and a temporary folder holds the file only during the import. An import
 * gives either a test, perhaps with notices, or no test and the reason. Limits are mostly checked
 * from both sides, with one case that just passes and one that just fails. The last test looks for
 * a file by the name saved in a project.
 */
#include "core/base/LineFile.h"
#include "core/conductivity/LoggerFile.h"
#include "core/conductivity/TestUnits.h"
#include "core/conductivity/TimeStamp.h"
#include "support/ProgramFolder.h"

#include <QDir>
#include <cmath>
#include <gtest/gtest.h>
#include <map>
#include <ranges>

// Six columns, which match the readings that the row helper adds by default. Tests append further
// columns at the end, so the first temperature is always column 5.
static const QString usualHeader = R"("#","Time, GMT","Current, A","Voltage, VAC","Temp, F","Temp, F")";

static LoggerReading imported(const QString &header, const QStringList &rows)
{
    const QTemporaryDir folder;
    writeFile(folder.filePath("log.csv"), encodeLines(QStringList{"Title", header} + rows));
    // The folder is deleted on return. The result has to be complete by then and must not refer to
    // the file.
    return readLoggerFile(folder.filePath("log.csv"));
}

// Gives every time the same readings: by default 20 A, 240 V and a mean temperature of 61. The row
// numbers start at 1 in each call, so they repeat when a test joins two lists.
static QStringList rowsAt(const QStringList &times, const QString &readings = "20,240,60,62")
{
    QStringList rows;
    // Time and readings are inserted together in one step, so a percent sign in one of them can't
    // be taken for a place marker.
    for (const QString &time : times)
        rows.append(QString("%1,%2,%3").arg(rows.size() + 1).arg(time, readings));
    return rows;
}

static QStringList minutes(int count, int step = 1)
{
    QStringList times;
    // Counts from 9:00 in UTC, where no hour is skipped or repeated. The seconds aren't written,
    // as many loggers leave them out.
    for (int row = 0; row < count; ++row)
        times.append(QDateTime({2024, 5, 14}, {9, 0}, Qt::UTC).addSecs(60 * step * row).toString("M/d/yyyy h:mm"));
    return times;
}

static std::vector<double> hoursOf(const LoggerReading &reading)
{
    std::vector<double> hours;
    // Throws if the import was refused, so a caller fails at once and doesn't compare an empty
    // list.
    for (const LoggedRow &row : reading.test.value().rows)
        hours.push_back(row.hours());
    return hours;
}

TEST(TimeStamp, ReadsWhatLoggersWrite)
{
    // The stamps below are compared as seconds after this midnight, which keeps the expected
    // numbers small.
    const qint64 midnight = secondsSinceJulianDayZero(u"5/14/2024 0:00:00", DateOrder::MonthFirst).value();
    // Half past twelve pm is 12.5 hours or 45,000 s, and one minute into the next day is 86,460 s.
    // Fractions of a second are cut off, not rounded: 59.999 gives 59. An empty value means that
    // the text is refused, for instance because there is no month 14 or because the time is
    // missing.
    const std::pair<QString, std::optional<qint64>> stamps[] = {
        {"05/14/24 12:00:07 AM", 7},     {"5/14/2024 12:30 pm", 45'000},     {"5-14-2024 1:00:00PM", 46'800},
        {" \"5.15.24 0:01\" ", 86'460},  {"2024-05-14T00:00:59.999", 59},    {"14/5/2024 9:00", {}},
        {"5/14/2024", {}},               {"5/14/2024 24:00", {}},            {"5/14/2024 9:00 o'clock", {}},
        {"3600", {}},                    {"", {}}};
    for (const auto &[text, seconds] : stamps) {
        const std::optional<qint64> read = secondsSinceJulianDayZero(text, DateOrder::MonthFirst);
        EXPECT_EQ(read ? *read - midnight : read, seconds) << qPrintable(text);
    }
}

TEST(LoggerFile, FollowsTheLoggersClock)
{
    // Read with the month first, the first list would jump from January to February. In the last
    // one the time steps back from 1.75 to 1 h; the rows keep the logger's times and order, and
    // nothing is added for the hour that came twice.
    const std::pair<QStringList, std::vector<double>> clocks[] = {
        {{"1/5/24 22:00", "1/5/24 23:00", "2/5/24 0:00", "2/5/24 1:30"}, {0, 1, 2, 3.5}}, // the day comes first
        {{"3/10/24 1:00", "3/10/24 2:00", "3/10/24 2:30", "3/10/24 3:00"}, {0, 1, 1.5, 2}}, // no such hour in the US
        {{"11/3/24 0:00", "11/3/24 1:45", "11/3/24 1:00", "11/3/24 3:00"}, {0, 1.75, 1, 3}}}; // the clock was set back
    for (const auto &[times, hours] : clocks)
        EXPECT_EQ(hoursOf(imported(usualHeader, rowsAt(times))), hours) << qPrintable(times[0]);
}

TEST(LoggerFile, SaysWhyItIsRefused)
{
    const QStringList rows = rowsAt(minutes(5));
    // Renames a needed column, so that its readings are still there but can't be recognised.
    const auto without = [](const char *column) { return QString(usualHeader).replace(column, "Batt"); };
    // Every file here is wrong in one way only. The step from 9:04 to 11:05 is 121 minutes, while
    // two hours pass in the test above. 20 A times 1e308 V is finite in each factor but infinite
    // as power. Three rows are too few, but other tests import four.
    const struct {
        const char *what;
        QString header;
        QStringList rows;
        Text why;
    } files[] = {
        {"no rows", usualHeader, {}, Text::CsvFormattingError},
        {"too few rows", usualHeader, rows.first(3), Text::CsvFormattingError},
        {"semicolons",
         QString(usualHeader).replace("\",", "\";"), {"1;5/14/2024 9:00;20,5;240,1;60,2;62,4"}, Text::CommasExpected},
        {"a missing temperature", usualHeader, rowsAt(minutes(5), "20,240,60,"), Text::TemperatureDataPossiblyCorrupt},
        {"no temperature of the first sensor",
         usualHeader, rowsAt(minutes(5), "0,240,0,62") + rowsAt({"5/14/2024 9:05", "5/14/2024 9:06"}, "20,240,0,62"),
         Text::TemperatureDataPossiblyCorrupt},
        {"quoted numbers", usualHeader, rowsAt(minutes(5), R"("20","240","60","62")"), Text::CsvFormattingError},
        {"no time", without("Time"), rows, Text::CsvFormattingError},
        {"no current", without("Current"), rows, Text::CsvFormattingError},
        {"no voltage", without("Voltage"), rows, Text::CsvFormattingError},
        {"an unknown column", usualHeader + R"(,"Stopped, x")", rows, Text::InvalidColumnName},
        {"three temperatures", usualHeader + R"(,"Temp, F")", rows, Text::WrongNumberOfTemperatureSets},
        {"an unknown unit", usualHeader.chopped(2) + "K\"", rows, Text::TemperatureUnitExpected},
        {"an infinite power", usualHeader, rowsAt(minutes(5), "20,1e308,60,62"), Text::CsvFormattingError},
        {"a word for a time", usualHeader, rows + rowsAt({"noon"}), Text::InvalidTimeData},
        {"a second header", usualHeader, rows + QStringList(usualHeader), Text::InvalidTimeData},
        {"a long gap", usualHeader, rows + rowsAt({"5/14/2024 11:05"}), Text::InvalidTimeData},
        {"the time of the first row again", usualHeader, rows + rowsAt({"5/14/2024 9:00"}), Text::InvalidTimeData},
        {"an earlier time", usualHeader, rows + rowsAt({"5/14/2024 8:59"}), Text::InvalidTimeData},
        {"an earlier time, with counts of the flow",
         usualHeader + R"(,"Counts, #")", rows + rowsAt({"5/14/2024 9:03"}), Text::InvalidTimeData},
    };
    for (const auto &file : files) {
        SCOPED_TRACE(file.what);
        const LoggerReading reading = imported(file.header, file.rows);
        EXPECT_FALSE(reading.test);
        // A refused file gives one reason only, even if several could be found.
        ASSERT_EQ(reading.notices.size(), 1u);
        EXPECT_EQ(reading.notices[0].uiString, file.why);
        EXPECT_EQ(reading.notices[0].lead == QString("Line %1: ").arg(2 + file.rows.size()),
                  file.why == Text::InvalidTimeData || file.why == Text::CommasExpected);
    }
    EXPECT_TRUE(imported(usualHeader + R"(,"Stopped, x")", rows).notices[0].text().startsWith("Stopped  : is an"));
}

TEST(LoggerFile, KnowsTheUnitOfTemperaturesInAnySpelling)
{
    // Builds the header from the two names and returns the mean of 60 and 62 in Fahrenheit, or 0
    // if the file is refused. Celsius gives (140 + 143.6) / 2 = 141.8, Fahrenheit 61.
    const auto meanIn = [](const QString &first, const QString &second) {
        const QString header = usualHeader.left(usualHeader.indexOf("Temp")) + first + R"(","Temp, )" + second + '"';
        const LoggerReading reading = imported(header, rowsAt(minutes(4)));
        return reading.test ? reading.test->rows[0].temperature : 0;
    };
    for (const char *unit : {"°C", "C", "c", "(C)", "[°C]", "deg C", "Deg. C", "degC", "Celsius", "Cels.", "ºC", "˚ C",
                             "øC", "Â°C", "oC", "°\u0421", "℃", "°C (S/N: 7 F)", "C (Loop F)", "degrees Celsius"})
        EXPECT_NEAR(meanIn(QString("Temp, ") + unit, unit), 141.8, 1e-9) << unit;
    for (const char *unit : {"", "°F", "F", "Ch1 F", "F (Loop C)", "(deg F)", "Fahrenheit", "ºF"})
        EXPECT_EQ(meanIn(QString("Temp, ") + unit, unit), 61) << unit;
    // Units that are neither of the two, or both at once, are refused, since a wrong guess would
    // spoil the result without notice.
    for (const char *unit : {"K", "°R", "mV", "Loop C", "°C or °F"})
        EXPECT_EQ(meanIn(QString("Temp, ") + unit, unit), 0) << unit;
    for (const char *noUnit : {"Temp, Inlet", "Temp, "}) {
        // Without a unit in either name the import goes on in Fahrenheit, but has to say so.
        EXPECT_EQ(imported(QString(usualHeader).replace("Temp, F", noUnit), rowsAt(minutes(4))).notices,
                  (std::vector<Notice>{{Text::TemperaturesTakenAsFahrenheit}}));
    }
    // A sensor without a unit takes that of the other one.
    EXPECT_NEAR(meanIn("Temp, °C", "Outlet"), 141.8, 1e-9);
    EXPECT_NEAR(meanIn("Temp, °C", ""), 141.8, 1e-9);
    // Each sensor is converted by its own unit: 60 °C is 140 °F, and the mean with 62 °F is 101.
    EXPECT_NEAR(meanIn("Temp, °C", "°F"), 101, 1e-9);
}

TEST(LoggerFile, SkipsLinesWithoutReadings)
{
    QStringList rows = rowsAt(minutes(4));
    // This insertion comes first, because the next one at the front moves all later rows down by
    // one.
    rows.insert(2, "9,5/14/2024 9:01:30,,, ,,Logged");
    // It is an hour earlier than the others but has no readings. The test must begin at 9:00, or
    // all the hours below would be greater by 1.
    rows.insert(0, "0,5/14/2024 8:00,,,,");
    for (const char *emptyHeaders : {"", ",,,", R"(,"", ,"")"}) { // as spreadsheets leave them
        const LoggerReading reading = imported(usualHeader + emptyHeaders, rows + QStringList{"", ",,,,,,,,"});
        EXPECT_EQ(hoursOf(reading), (std::vector{0.0, 1 / 60.0, 2 / 60.0, 3 / 60.0})) << emptyHeaders;
    }
}

TEST(LoggerFile, TakesNoGapForATemperature)
{
    // Puts a gap into one of 40 rows and returns how many rows have which mean temperature. A row
    // wrongly kept would show up as a second entry or as a fortieth row.
    const auto meansWith = [](const QString &header, const QString &temperatures, const QString &gap,
                              const QString &power = {}) {
        QStringList rows = rowsAt(minutes(40), "20,240," + temperatures);
        rows[7].replace(temperatures, gap);
        if (!power.isEmpty())
            rows[7].replace("20,240", power);
        const LoggerReading reading = imported(header, rows);
        // Compares a count with a truth value: there must be exactly one message if a row was lost
        // and none otherwise.
        EXPECT_EQ(reading.notices.size(), reading.test.value().rows.size() < 40); // a message names the lost row
        std::map<double, int> means;
        for (const LoggedRow &row : reading.test.value().rows)
            ++means[row.temperature];
        return means;
    };
    using Means = std::map<double, int>;
    for (const char *gap : {",", "60,", "60", "NAN,62", "60,ERR5", "-888.88,62", "60,9999", "0.00,62"})
        EXPECT_EQ(meansWith(usualHeader, "60,62", gap), (Means{{61, 39}})) << gap;
    // The row with the faulty current or voltage also gets temperatures of its own. If it were
    // kept, its mean of 71 would appear.
    for (const char *gap : {",240", "20,", "-888.88,240", "9999,240", "20,9999", "20,NAN"})
        EXPECT_EQ(meansWith(usualHeader, "60,62", "70,72", gap), (Means{{61, 39}})) << gap;
    const QString twoPairs = usualHeader + R"(,"Temp, F","Temp, F")";
    // All four sensors give 61.5. When one fails, its partner is left out of that row as well,
    // because an inlet alone is no mean; the other pair gives 62.
    EXPECT_EQ(meansWith(twoPairs, "60,62,61,63", "60,,61,63"), (Means{{61.5, 39}, {62, 1}}));
    EXPECT_EQ(meansWith(twoPairs, "60,62,64,0", "60,,64,0"), (Means{{61, 39}})); // the other pair is dead
}

TEST(LoggerFile, EndsWithTheHeatingAndNotWithAPowerCut)
{
    // Sets the current of some rows to that of the pump alone. The commas around the replaced text
    // keep it from matching inside a time or another reading.
    const auto withCurrentOff = [](int from, int count, int step, const char *pump) {
        QStringList rows = rowsAt(minutes(400, step));
        for (int row = from; row < from + count; ++row)
            rows[row].replace(",20,240", QString(",%1,240").arg(pump));
        return rows;
    };
    // Counted from the first row without heat to the first with heat again, 120 minutes of power
    // cut are bridged and 121 end the test. With a row every 30 minutes, 4 rows are those two
    // hours and 5 are too long. Heat that is off at the very beginning is no cut.
    const struct {
        int from, count;
        size_t kept;
        int step = 1;
    } cuts[]{{0, 60, 400},    // the fluid is pumped first
             {151, 120, 400}, // the power is back after two hours
             {151, 121, 151}, // the power is back even later
             {384, 16, 384},  // the power never comes back
             {399, 1, 399},   {60, 4, 400, 30}, {60, 5, 60, 30}};
    for (const auto &[from, count, kept, step] : cuts) {
        for (const char *pump : {"0", "1.5"}) { // the pump's current, if the meter includes it
            const LoggerReading reading = imported(usualHeader, withCurrentOff(from, count, step, pump));
            EXPECT_EQ(reading.test.value().rows.size(), kept) << from << ' ' << count << ' ' << pump;
            // The user is told just when rows are left out.
            EXPECT_EQ(reading.notices.empty(), kept == 400) << from << ' ' << count << ' ' << pump;
        }
    }
    const QStringList anotherTest = rowsAt({"5/16/2024 9:00"});
    // Keeps 20 rows after the heater went off, and then comes a test two days later. The heated
    // rows 0 to 150 are the 2.5 hours of the message, and the long gap behind them is no reason to
    // refuse the file.
    const LoggerReading ended = imported(usualHeader, withCurrentOff(151, 20, 1, "0").first(171) + anotherTest);
    EXPECT_TRUE(ended.notices.at(0).text().startsWith("2.5 hours of data imported."));
    // After only three rows without heat the date jumps back to 2000. That is an upset clock and
    // not the end of a test, so the file is refused.
    const QStringList clockUpset = withCurrentOff(151, 3, 1, "0").first(154) + rowsAt({"1/1/2000 0:00"});
    EXPECT_EQ(imported(usualHeader, clockUpset).notices.at(0).uiString, Text::InvalidTimeData);
}

TEST(LoggerFile, EndsWithTheHeatingOfAFewSlowRowsToo)
{
    QStringList rows = rowsAt(minutes(10));
    for (const int row : {7, 8, 9})
        rows[row].replace(",20,240", row == 8 ? ",0.2,240" : ",0,240"); // a meter may show a little without a current
    EXPECT_EQ(imported(usualHeader, rows).test.value().rows.size(), 7);
    // A file without any current has no heating whose end could be found, so every row stays.
    EXPECT_EQ(imported(usualHeader, rowsAt(minutes(10), "0,240,60,62")).test.value().rows.size(), 10);
}

TEST(LoggerFile, ReportsHoursOfPumpingBeforeTheHeater)
{
    // The message begins with the length of pumping: 66 rows of 1 minute are 1.1 hours, 60 of 5
    // minutes are 5.0 and 12 of 20 minutes are 4.0.
    const std::tuple<int, int, const char *> tests[] = {
        {1, 66, "1.1"}, {5, 60, "5.0"}, {20, 12, "4.0"}, {60, 10, ""}}; // rows every hour don't count as pumping
    for (const auto &[step, pumped, hours] : tests) {
        QStringList rows = rowsAt(minutes(400, step));
        for (int row = 0; row < pumped; ++row)
            rows[row].replace(",20,240", ",0,240");
        const LoggerReading reading = imported(usualHeader, rows);
        EXPECT_EQ(reading.test.value().rows.size(), 400) << step;
        EXPECT_EQ(reading.notices.empty() ? QString() : reading.notices[0].lead, hours) << step;
    }
}

TEST(LoggerFile, SaysWhichOfSeveralCurrentsOrVoltagesIsUsed)
{
    // The last of the columns counts. As a current the extra 10 gives 10 A times 240 V, 2400 W; as
    // a voltage it gives 20 A times 10 V, 200 W.
    const std::tuple<const char *, double, const char *> columns[] = {{"Current, A", 2400, "amperes"},
                                                                      {"Voltage, VAC", 200, "volts"}};
    for (const auto &[third, power, what] : columns) {
        const LoggerReading reading =
            imported(QString(R"("#","Time, GMT","Current, A","Voltage, VAC","%1","Temp, F","Temp, F")").arg(third),
                     rowsAt(minutes(4), "20,240,10,60,62"));
        EXPECT_EQ(reading.test.value().rows[0].power, power);
        EXPECT_TRUE(reading.notices.at(0).text().startsWith(QString("Line 2, column 5: only this column of ") + what));
    }
}

TEST(LoggerFile, MayHaveSeveralRowsAMinuteWithoutTheirSeconds)
{
    QStringList times;
    // Each minute appears three times, as a logger writes it that records every 20 seconds but
    // shows no seconds. Of the 15 rows 1 + 4 * 3 = 13 remain.
    for (const QString &time : minutes(5))
        times += {time, time, time};
    EXPECT_EQ(imported(usualHeader, rowsAt(times)).test.value().rows.size(), 13); // only one row of the first minute
    const LoggedTest counted = imported(usualHeader + R"(,"Counts, #")", rowsAt(times, "20,240,60,62,2")).test.value();
    // With counts there is one row a minute, as a flow needs a span of time. Its three counts of 2
    // are added up, which gives the 6 a minute below.
    EXPECT_EQ(counted.rows.size(), 5);
    EXPECT_EQ(flowRate(counted, 4, {}), 6);
}

TEST(LoggerFile, TakesTheGroundsTemperatureFromBeforeTheHeat)
{
    // Row number n, counted from 0, has the temperature 60 + n. So the result tells which row the
    // estimate was taken from: 65 means row 5.
    const auto groundTemp = [](const QString &currents) { // a row every 30 seconds, each one degree warmer
        QStringList rows;
        for (const QString &current : currents.split(' '))
            rows.append(QString("%1,5/14/2024 %2,%3,240,%4,%4")
                            .arg(rows.size() + 1)
                            .arg(QTime(9, 0).addSecs(30 * int(rows.size())).toString("h:mm:ss"), current)
                            .arg(60 + rows.size()));
        return imported(usualHeader, rows).test.value().estimatedGroundTemp;
    };
    EXPECT_EQ(groundTemp("0 0 0 0 0 0 20"), 65); // the temperature changes until the heater starts
    EXPECT_EQ(groundTemp("0 0 20 20 20 20"), 61);
    EXPECT_EQ(groundTemp("0 0.1 20 20 20 20"), 61);
    EXPECT_EQ(groundTemp("20 20 20 20 20 20"), 63); // there is no row before the heater
    EXPECT_EQ(groundTemp("1.5 1.5 1.5 1.5 20 20 20 20"), 63); // the meter includes the pump
    // The reading of 5 A belongs to a row that was already partly heated. The estimate therefore
    // comes from the row before it, row 2.
    EXPECT_EQ(groundTemp("1.5 1.5 1.5 5 20 20 20 20"), 62);   // the heater came on between two readings
    const QString pumping = QString(" 0").repeated(125), heating = QString(" 20").repeated(60);
    // The trial is row 3, and the 125 rows of pumping after it end with row 128, hence 188. At 30
    // seconds a row, that pause lasts over an hour.
    EXPECT_EQ(groundTemp("0 0 0 20" + pumping + heating), 188); // the heater was tried out first
    EXPECT_EQ(groundTemp("0 0 0 0 7 7 7 14 14 20 20 20 20"), 63); // the heater came on in stages
    EXPECT_EQ(groundTemp("-0.5 -0.5 -0.5 20 20 20 20"), 62); // what an idle meter shows
}

// Makes a row for each pair of current and temperature. Both sensors show the same value, so the
// mean is the temperature given.
static LoggerReading importedTest(int step, const std::vector<std::pair<double, double>> &currentsAndTemperatures)
{
    QStringList rows;
    for (const QString &time : minutes(int(currentsAndTemperatures.size()), step)) {
        // The number of rows made so far is the index of the next pair, so this has to come before
        // the row is added.
        const auto &[current, temperature] = currentsAndTemperatures[rows.size()];
        rows += rowsAt({time}, QString("%1,240,%2,%2").arg(current).arg(temperature));
    }
    return imported(usualHeader, rows);
}

TEST(LoggerFile, DistinguishesAHeaterThatCameOnWithinARowFromAPump)
{
    const auto groundTemp = [](const auto &rows) { return importedTest(10, rows).test.value().estimatedGroundTemp; };
    using Rows = std::vector<std::pair<double, double>>;
    // The row with 3 A is warmer than those before it, so some of its time was heated, and the
    // estimate is the 56 of the row before.
    EXPECT_EQ(groundTemp(Rows{{0, 56}, {0, 56}, {0, 56}, {3, 58}, {20, 66}, {20, 70}}), 56);
    // Here the 3 A come with colder fluid: the pump has started and brings water from the ground.
    // The 75 was the temperature of fluid at rest, so this row itself is the estimate.
    EXPECT_EQ(groundTemp(Rows{{0, 75}, {0, 75}, {0, 75}, {3, 56}, {20, 64}, {20, 68}}), 56);
    EXPECT_EQ(groundTemp(Rows{{-0.004, 60}, {-0.004, 58}, {-0.004, 56}, {20, 66}, {20, 70}}), 56); // an idle meter
}

TEST(LoggerFile, DistinguishesATrialOfTheHeaterFromTheTest)
{
    // The longer the heating, the longer the pause must be: 35 minutes are enough after 10, and
    // 100 after 45, but 80 are not. After 61 minutes of heating even a pause of 119 doesn't make
    // it a trial.
    const std::tuple<int, int, bool> trials[] = {
        {45, 100, true}, {45, 80, false}, {10, 35, true}, {10, 25, false}, {61, 119, false}}; // minutes: heating, pause
    for (const auto &[heated, pause, isTrial] : trials) {
        for (const double pump : {0.0, 1.5}) { // the pump's current, if the meter includes it
            std::vector<std::pair<double, double>> rows(heated + pause + 300, {20, 70});
            // Rows of heating come first, then the pause at 60 degrees, and 300 rows of the real
            // test at 70.
            std::fill_n(rows.begin() + heated, pause, std::pair(pump, 60.0));
            const LoggedTest test = importedTest(1, rows).test.value();
            // For 45 and 100 minutes the test begins at row 144, the last of the pause. 445 - 144
            // = 301 rows remain.
            const size_t begin = isTrial ? heated + pause - 1 : 0; // keeps the last row before the heater
            EXPECT_EQ(test.rows.size(), rows.size() - begin) << heated << ' ' << pause;
            // The time starts again at 0 with the first row that is kept, so the second one is at
            // 60 seconds.
            EXPECT_EQ(test.rows[1].seconds, 60) << heated << ' ' << pause;
            EXPECT_EQ(test.estimatedGroundTemp, isTrial ? 60 : 70) << heated << ' ' << pause;
        }
    }
}

TEST(LoggerFile, ReportsAFaultyRowOnlyIfItIsTheLastBeforeTheHeater)
{
    // The heater starts at row 5. A faulty row 1 changes nothing that matters, but row 4 would
    // have given the ground temperature. Row 3 then takes its place, and the user is told.
    for (const int faulty : {1, 4}) {
        std::vector<std::pair<double, double>> rows(60, {20, 70});
        std::fill_n(rows.begin(), 5, std::pair(0.0, 60.0));
        rows[faulty].second = 0;
        const LoggerReading reading = importedTest(1, rows);
        EXPECT_EQ(reading.test.value().rows.size(), 59);
        EXPECT_EQ(reading.test->estimatedGroundTemp, 60);
        EXPECT_EQ(reading.notices.size(), faulty == 4);
    }
}

TEST(LoggerFile, NoticesASensorThatDoesNotFollowTheOther)
{
    // One sensor rises with the logarithm of time and the other by a share of that. It returns the
    // mean in the last row, where the rise is ln 300, about 5.7, and checks the number of messages
    // on the way.
    const auto meanAtEnd = [](const QString &header, double shareOfRise, const char *otherPair, size_t doubts) {
        QStringList rows;
        for (const QString &time : minutes(300)) {
            const double rise = std::log(1.0 + double(rows.size())), other = shareOfRise * rise;
            rows += rowsAt({time}, QString("20,240,%1,%2%3").arg(60 + rise).arg(60 + other).arg(otherPair));
        }
        const LoggerReading reading = imported(header, rows);
        EXPECT_EQ(reading.notices.size(), doubts) << shareOfRise;
        return reading.test.value().rows.back().temperature;
    };
    meanAtEnd(usualHeader, 0.6, "", 0);
    // Between a share of 0.6 and one of 0.4 lies the limit for a doubt. With only one pair there
    // is nothing better to use, so the mean still takes both: (1 + 0.4) / 2 = 0.7 of the rise.
    EXPECT_NEAR(meanAtEnd(usualHeader, 0.4, "", 1), 60 + 0.7 * std::log(300), 1e-3); // averaged all the same
    const QString twoPairs = usualHeader + R"(,"Temp, F","Temp, F")";
    // With a second pair, the doubtful one can be left out altogether, and 61 and 63 give 62.
    EXPECT_EQ(meanAtEnd(twoPairs, 0, ",61,63", 1), 62);
}

TEST(LoggerFile, NoticesASensorThatDiesOnTheWay)
{
    const std::tuple<int, double, double> tests[] = { // the hour of its last reading, the slope, the last digit shown
        {10, 4, 0.01}, {30, 4, 0.01}, {30, 4, 0.1}, {48, 4, 0.01}, {48, 2, 1}};
    for (const auto &[lastReading, slope, digit] : tests) {
        // Rounds to the last digit that the logger shows. With a coarse digit a sound sensor
        // stands still for many rows, which must not be taken for its death.
        const auto shown = [&](double start, double hours) {
            return std::round((start + slope * std::log(hours)) / digit) * digit;
        };
        QStringList rows;
        for (const QString &time : minutes(48 * 6, 10)) {
            // The hours start at 1, where the logarithm is 0. After its last reading the second
            // sensor repeats the same value, as a stuck one does.
            const double hours = double(rows.size()) / 6 + 1, seen = std::min<double>(hours, lastReading);
            rows += rowsAt({time}, QString("20,240,%1,%2").arg(shown(70, hours)).arg(shown(65.4, seen)));
        }
        EXPECT_EQ(imported(usualHeader, rows).notices.size(), lastReading < 48) << lastReading << ' ' << digit;
    }
}

TEST(LoggerFile, LeavesOutAPairOfSensorsWithLongGaps)
{
    // Spoils the third temperature, in column 7, for a number of rows in the middle and counts the
    // means that result.
    const auto meansWith = [](int gap, const char *readings) {
        QStringList rows = rowsAt(minutes(400), "20,240,60,62,61,63");
        for (int row = 200; row < 200 + gap; ++row)
            rows[row].replace("60,62,61,63", readings);
        const LoggerReading reading = imported(usualHeader + R"(,"Temp, F","Temp, F")", rows);
        const QString doubt = reading.notices.empty() ? QString() : reading.notices[0].text();
        EXPECT_EQ(doubt.contains("Line 2, column 7: the pair"), gap > 60);
        std::map<double, int> means;
        for (const LoggedRow &row : reading.test.value().rows)
            ++means[row.temperature];
        return means;
    };
    using Means = std::map<double, int>;
    // 60 rows of gap are still bridged by the first pair alone, at 61, while the other 340 have
    // the mean of both, 61.5. With one more row the second pair is left out everywhere, so that
    // the mean doesn't jump within the test.
    EXPECT_EQ(meansWith(60, "60,62,-888.88,63"), (Means{{61, 60}, {61.5, 340}}));
    EXPECT_EQ(meansWith(61, "60,62,-888.88,63"), (Means{{61, 400}}));
}

TEST(LoggerFile, LeavesOutASuspectPairOfSensors)
{
    // The third case averages both pairs, (61 + 65) / 2 = 63, but with a doubt, as they lie 4
    // degrees apart. In the fourth the first pair shows no difference between its sensors, so only
    // the 65 of the second counts. The last has a fault in each pair and falls back on the mean of
    // all, 67.
    const std::tuple<const char *, double, Text> sensors[] = {
        {"60,62,61.9,63.9", 61.95, noText},
        {"60,71,61,72", 66, noText},                               // a strong heater
        {"60,62,64,66", 63, Text::TemperatureDataPossiblyCorrupt}, // one pair isn't in the loop
        {"60,60,64,66", 65, Text::TemperatureDataPossiblyCorrupt},
        {"60,62,64,0", 61, Text::TemperatureDataPossiblyCorrupt},
        {"60,80,64,64", 67, Text::BothTemperatureSetsCorrupt}};
    for (const auto &[temperatures, mean, doubt] : sensors) {
        // The fifth temperature, always 999, has no partner. It must influence neither the mean
        // nor the message.
        const LoggerReading reading = imported(usualHeader + R"(,"Temp, F","Temp, F","Temp, F")",
                                               rowsAt(minutes(4), QString("20,240,%1,999").arg(temperatures)));
        EXPECT_EQ(reading.test->estimatedGroundTemp, mean) << temperatures;
        EXPECT_EQ(reading.notices.empty() ? noText : reading.notices[0].uiString, doubt) << temperatures;
    }
}

TEST(LoggerFile, KnowsBothOrdersOfFourSensors)
{
    // The values are used for arithmetic below: an even one is an inlet, an odd one an outlet, and
    // half of it is the index of the pair. A new order would break that.
    enum { Inlet1, Outlet1, Inlet2, Outlet2 };
    const std::array<int, 4> pairByPair{Inlet1, Outlet1, Inlet2, Outlet2},
        inletsFirst{Inlet1, Inlet2, Outlet1, Outlet2};
    // An empty reading is a gap, while 58 is a plausible value that never changes.
    const struct {
        std::vector<int> faulty; // sensors
        QString reading;         // that they show
        QString doubt;           // at the begin of the second line of the message
        double inletAboveOutlet = 10;
    } tests[] = {{{}, ""},
                 {{Inlet2}, "58", "Please review"},
                 {{Outlet2}, "", "Line 2, column %1: the pair"},
                 {{Inlet2, Outlet2}, "58", "Please review", 5}};
    for (const auto &order : {pairByPair, inletsFirst}) {
        for (const auto &[faulty, reading, doubt, inletAboveOutlet] : tests) {
            QStringList rows;
            for (const QString &time : minutes(300)) {
                const double rise = 4 * std::log(1.0 + double(rows.size()));
                QStringList readings{"20", "240"};
                for (const int sensor : order) {
                    // The second pair lies 0.2 above the first. This small difference shows in the
                    // result whether the second pair was included.
                    const double sound = 60 + (sensor % 2 ? 0 : inletAboveOutlet) + (sensor / 2 ? 0.2 : 0) + rise;
                    readings += std::ranges::count(faulty, sensor) ? reading : QString::number(sound, 'f', 3);
                }
                rows += rowsAt({time}, readings.join(','));
            }
            const LoggerReading read = imported(usualHeader + R"(,"Temp, F","Temp, F")", rows);
            SCOPED_TRACE(QString("%1 %2 faulty").arg(order == inletsFirst).arg(faulty.size()).toStdString());
            // With all four sensors the mean starts at 60 + 5 + 0.1 = 65.1. With a fault in the
            // second pair only the first is left, and it starts at 65, or at 62.5 if the inlet is
            // just 5 above the outlet.
            const double begin = 60 + inletAboveOutlet / 2 + (faulty.empty() ? 0.1 : 0);
            EXPECT_NEAR(read.test->rows.back().temperature, begin + 4 * std::log(300), 0.01);
            // Takes the second line of the first message. It is empty if there is no message or if
            // that has a single line.
            const QString told = read.notices.empty() ? QString() : read.notices[0].text().section('\n', 1, 1);
            // If the inlets come first, the columns 5 and 6 are inlets and the second pair begins
            // at 6. Pair by pair it begins at 7.
            const int column = order == inletsFirst ? 6 : 7; // of the second pair
            EXPECT_TRUE(told.startsWith(doubt.contains('%') ? doubt.arg(column) : doubt)) << told.toStdString();
            EXPECT_EQ(told.isEmpty(), doubt.isEmpty());
        }
    }
}

TEST(LoggerFile, GivesTheFlowFromCountsOrTwoPressures)
{
    // One pressure gives no flow. Two differ by 2.5, and with the coefficients below that is 1 + 2
    // * 2.5 + 0.5 * 2.5² = 9.125. If there are counts too, they are preferred to the pressures.
    const std::pair<const char *, double> meters[] = {{R"(,"Pressure, PSIG")", 0},
                                                      {R"(,"Pressure, PSIG","Pressure, PSIG")", 9.125},
                                                      {R"(,"Pressure, PSIG","Pressure, PSIG","Counts, #")", 30}};
    for (const auto &[columns, flow] : meters) {
        const LoggerReading reading = imported(usualHeader + columns, rowsAt(minutes(4), "20,240,60,62,10,12.5,30"));
        EXPECT_EQ(flowRate(reading.test.value(), 2, {"", {1, 2, 0.5}}), flow) << columns;
    }

    const auto flowsOf = [](const QStringList &rows) {
        const LoggedTest test = imported(usualHeader + R"(,"Counts, #")", rows).test.value();
        std::vector<double> flows;
        for (size_t row = 0; row < test.rows.size(); ++row)
            flows.push_back(flowRate(test, row, {}));
        return flows;
    };
    QStringList rows = rowsAt(minutes(5), "20,240,60,62,30");
    // The next row then covers two minutes and 60 counts, which is still 30 a minute. If the
    // counts were lost with the row, it would show 15.
    rows[2].replace("60,62", ","); // the row is left out, but its gallons count
    EXPECT_EQ(flowsOf(rows), (std::vector{30.0, 30.0, 30.0, 30.0}));

    rows = rowsAt(minutes(180), "20,240,60,62,6");
    // The counts alternate between 6 and 7, as a meter with whole pulses shows a flow of 6.5.
    // After the first 60 rows the flow must be evened out to exactly that value.
    for (int row = 1; row < rows.size(); row += 2)
        rows[row].back() = '7';
    for (const double flow : std::views::drop(flowsOf(rows), 60))
        EXPECT_EQ(flow, 6.5);
    // In so short a test, the last row shows its own 110 and no mean with the rows before it.
    EXPECT_EQ(flowsOf(rowsAt(minutes(3), "20,240,60,62,100") + rowsAt({"5/14/2024 9:03"}, "20,240,60,62,110")).back(),
              110);
}

TEST(LoggerFile, IsFoundAgainByItsName)
{
    const ProgramFolder program;
    const QString inside = loggerFolder() + "/2024/a.csv", outside = program.path("b.csv");
    QDir(loggerFolder()).mkdir("2024");
    for (const QString &path : {inside, outside, loggerFolder() + "/b.csv"})
        writeFile(path, "x");
    // Inside the logger folder a file is saved by its path relative to that folder, with a
    // backslash, so the name still works when the folder moves.
    EXPECT_EQ(loggerFileName(inside), "2024\\a.csv");
    // The second argument is a folder that is searched too. It doesn't exist until the end of the
    // test, which must do no harm.
    const auto found = [&](const QString &name) { return findLoggerFile(name, program.path("zones")).path; };
    for (const QString &path : {inside, outside})
        EXPECT_EQ(found(loggerFileName(path)), path);
    QFile::remove(outside);
    // A full path that leads nowhere any more, even one from another computer, is reduced to its
    // file name and looked up in the logger folder.
    for (const QString &gone : {outside, QString("D:\\Tests\\b.csv")})
        EXPECT_EQ(found(gone), loggerFolder() + "/b.csv");
    writeFile(program.path("zones/b.csv"), "x");
    // There are now two files of this name, and the one in the folder given by the caller comes
    // before that in the logger folder.
    EXPECT_EQ(found("b.csv"), program.path("zones/b.csv"));
}
