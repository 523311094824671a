/*
 * Checks the way from monthly totals and peaks to the design loads of a zone, and the import that
 * supplies them from files. Totals are in kBtu and monthly peaks in Btu/h, but the blocks of a
 * design day are in kBtu/h, so a factor of 1000 lies between them. The first tests cover the
 * formulas, the next ones what a zone takes over, keeps or warns about, and the last group reads
 * files and passes some of the results on to a zone. Messages come from a global text source,
 * which the tests replace with numbers and clear again.
 */
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "core/loads/LoadsImport.h"
#include "core/loads/LoadsQuantities.h"
#include "core/loads/MonthlyLoads.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

// Gathers one side of the four blocks of the day, so that a whole day can be compared at once.
static std::array<double, 4> blocks(const Zone &zone, int side)
{
    return {zone.gains[0][side], zone.gains[1][side], zone.gains[2][side], zone.gains[3][side]};
}

TEST(MonthlyLoads, makeADesignDay)
{
    using Day = std::array<double, 4>;
    // A factor of 0.5 asks for 24 * 120 * 0.5 = 1440 in a day. The peak block gives 4 * 120 = 480,
    // and the other 20 hours share the remaining 960, which makes 48 each. Cooling has its peak in
    // the second block and heating in the first.
    EXPECT_EQ(makeDesignDay(120, 0.5, cooling), (Day{48, 120, 48, 48}));
    EXPECT_EQ(makeDesignDay(120, 0.5, heating), (Day{120, 48, 48, 48}));
    EXPECT_EQ(makeDesignDay(120, 0.1, cooling), (Day{0, 120, 0, 0})); // a factor below that of the four peak hours
    // This is 1/6, the share of four hours in a day. Nothing may remain for the other blocks, not
    // even a rounding error, since the comparison is exact.
    EXPECT_EQ(makeDesignDay(120, 4 * 7 / 168.0, cooling), (Day{0, 120, 0, 0}));
    // A factor above 1 can't raise a block above the peak.
    EXPECT_EQ(makeDesignDay(120, 1.3, cooling), (Day{120, 120, 120, 120}));
}

TEST(MonthlyLoads, showSmallPeaksWithADecimal)
{
    // The decimal goes by the rounded value: 99.96 would become 100.0 and is shown as 100.
    // Dividing by the factor undoes the conversion that the text makes.
    for (const auto &[kW, text] : {std::pair(0.4, "0.4"), {3.7, "3.7"}, {99.96, "100"}, {240.4, "240"}})
        EXPECT_EQ(quantity::monthPeak.text(kW / quantity::monthPeak.factor, Units::Metric), text);
}

// The loads of a school: July has the largest total, but September has the largest peak.
TEST(MonthlyLoads, giveTheFiguresOfAYear)
{
    MonthlyLoads loads;
    for (int month = 0; month < 12; ++month) { // totals in kBtu, peaks in Btu/h
        loads.totalLoads[month][cooling] = month == 6 ? 200 : 100;
        loads.peakLoads[month][cooling] = month == 8 ? 1000 : 500;
    }
    const YearSummary figures = summariseYear(loads, cooling);
    EXPECT_EQ(figures.peakMonth, 8);
    EXPECT_EQ(figures.monthOfLargestDailyLoad(), 6);
    // July's total is set against the peak of the year, not that of July: 200 / (31 * 24 * 1) =
    // 0.2688.
    EXPECT_NEAR(figures.loadFactor(), 0.2688, 5e-5);
    // The year has 11 * 100 + 200 = 1300 kBtu, and the peak of 1000 Btu/h is 1 kBtu/h.
    EXPECT_EQ(figures.eqvHours(), 1300);
    // A side without loads has a peak of 0, by which nothing may be divided.
    EXPECT_EQ(summariseYear(loads, heating).loadFactor(), 0);
}

TEST(YearOfLoads, givesFullLoadHoursAndTheFactorOfTheMonthWithTheMostHeatADay)
{
    YearOfLoads year{100};
    year.monthlyLoads.fill(7300);
    // 12 * 7300 / 100 = 876 hours at full load.
    EXPECT_DOUBLE_EQ(year.eqvHours(), 876);
    EXPECT_DOUBLE_EQ(year.loadFactor(), 7300 / (28 * 100 * 24.0));
    // January gives 8000 / 31 = 258 a day, February 7300 / 28 = 261.
    year.monthlyLoads[0] = 8000; // January has 31 days, so February still has more load per day
    EXPECT_DOUBLE_EQ(year.loadFactor(), 7300 / (28 * 100 * 24.0));
    year.fullLoad = 0;
    EXPECT_EQ(year.eqvHours(), 0);
    EXPECT_EQ(year.loadFactor(), 0);
}

TEST(MonthlyLoads, updateTheirZone)
{
    Zone zone;
    zone.days = 5;
    zone.totalLoads[6][cooling] = 18600;
    zone.peakLoads[6][cooling] = 50000;
    EXPECT_EQ(setDesignLoads(zone, yearsFromMonths(zone, {})), QStringList());
    // 18600 kBtu in 744 hours at 50 kBtu/h is a factor of 0.5. The day has 600 kBtu, of which the
    // peak block takes 200, so 400 / 20 = 20 remain for each other hour.
    EXPECT_EQ(blocks(zone, 0), (std::array<double, 4>{20, 50, 20, 20}));
    EXPECT_EQ(blocks(zone, 1), (std::array<double, 4>{}));
    EXPECT_EQ(zone.hours, (Sides<int>{372, 0}));
    // The new day is worked out for a week of seven days, so the zone has to be set to that too.
    EXPECT_EQ(zone.days, 7);

    zone.totalLoads[7][cooling] = 450000;
    // July and August now make 468600 kBtu, or 9372 hours at 50 kBtu/h. The hours stop at those of
    // a year, and one warning reports the total that the peak can't give.
    EXPECT_EQ(setDesignLoads(zone, yearsFromMonths(zone, {})).size(), 1);
    EXPECT_EQ(zone.hours[cooling], 8760);
}

TEST(MonthlyLoads, keepWhatTheyDoNotSay)
{
    using Day = std::array<double, 4>;
    // The day typed before has its peak of 50 in the second block. A monthly total without a peak
    // uses it, and a peak without a total scales the whole day: 100 / 50 doubles each block and
    // leaves the hours as they were.
    const Day typed{10, 50, 20, 10}, none{};
    const struct {
        const char *months;
        Day before;
        double total, peak; // in July; the other months are empty
        // Tells zeros that a file really contains from months that were left empty. The former
        // clear the day and the hours, the latter change nothing.
        bool isGiven;
        Day after;
        int hours; // the zone had 1100 before
        bool lacksPeak = false;
    } cases[] = {
        {"none", typed, 0, 0, false, typed, 1100},
        {"zeros in a file", typed, 0, 0, true, none, 0},
        {"both", typed, 37200, 100000, false, {40, 100, 40, 40}, 372},
        {"a total", typed, 18600, 0, false, {20, 50, 20, 20}, 372}, // half of what the peak gives in July
        {"a peak", typed, 0, 100000, false, {20, 100, 40, 20}, 1100},
        {"a peak in a file", typed, 0, 100000, true, {20, 100, 40, 20}, 1100},
        {"a total without any peak", none, 18600, 0, false, none, 1100, true},
        {"a peak without any day", none, 0, 100000, false, {0, 100, 0, 0}, 1100},
    };
    for (const auto &example : cases) {
        SCOPED_TRACE(example.months);
        Zone zone;
        zone.days = 7;
        zone.hours = {1100, 900};
        for (int block = 0; block < 4; ++block)
            zone.gains[block] = {example.before[block], 5};
        zone.totalLoads[6][cooling] = example.total;
        zone.peakLoads[6][cooling] = example.peak;
        // The flag counts as 0 or 1 here, the number of messages expected. A total can't be turned
        // into a day if neither the months nor the old day have a peak.
        EXPECT_EQ(setDesignLoads(zone, yearsFromMonths(zone, {example.isGiven, false})).size(), example.lacksPeak);
        EXPECT_EQ(blocks(zone, cooling), example.after);
        // Heating has no monthly loads and isn't given by a file, so its day and hours must come
        // through each case unchanged.
        EXPECT_EQ(blocks(zone, heating), (Day{5, 5, 5, 5}));
        EXPECT_EQ(zone.hours, (Sides<int>{example.hours, 900}));
    }
}

TEST(MonthlyLoads, leaveTheDaysAWeekOfASideThatKeepsItsDay)
{
    Zone zone;
    zone.days = 5;
    // Heating has a day but no monthly loads, so it keeps this day, which was meant for five days
    // a week. The zone's days therefore can't be changed to seven for the sake of cooling.
    zone.gains[0][heating] = 40;
    zone.totalLoads[6][cooling] = 18600; // half of what the peak gives in July
    zone.peakLoads[6][cooling] = 50000;
    EXPECT_EQ(setDesignLoads(zone, yearsFromMonths(zone, {})), QStringList());
    EXPECT_EQ(zone.days, 5);
    // Comes to (840 - 200) / 20 = 32, compared with 20 in a week of seven days.
    const double rest = (24 * 50 * 0.5 * 7 / 5 - 4 * 50) / 20; // five days carry the load of seven
    EXPECT_EQ(blocks(zone, cooling), (std::array<double, 4>{rest, 50, rest, rest}));
}

TEST(MonthlyLoads, areNamedWhereThePeakCannotGiveThem)
{
    Zone zone;
    zone.name = "Zone 2";
    // The peak is given for January but holds for the whole year. At 100 kBtu/h a month of 31 days
    // can have 74400 kBtu and one of 30 days 72000.
    zone.peakLoads[0][heating] = 100000;
    zone.totalLoads[6][heating] = 81000; // 9 % more than the peak can give, which is accepted
    EXPECT_EQ(setDesignLoads(zone, yearsFromMonths(zone, {})), QStringList());
    // This is about 14 % too much for November and 10 % for December. One message comes for the
    // side, and it names November.
    zone.totalLoads[10][heating] = zone.totalLoads[11][heating] = 82000;
    modResource::setTextSource([](Text id) {
        return id == Text::MonthlyTotalTooLarge ? "%1, %2, %3" : QString::number(int(id));
    });
    const QString november = QString::number(int(Text::November)), side = QString::number(int(Text::Heating));
    EXPECT_EQ(setDesignLoads(zone, yearsFromMonths(zone, {})), QStringList("Zone 2, " + side + ", " + november));
    modResource::setTextSource({});
}

TEST(MonthlyLoads, areDoubtedWhereThePeakGivesMoreInAnHour)
{
    modResource::setTextSource([](Text id) { return QString::number(int(id)); });
    // A month with a peak of 135 kBtu/h can't have a total of 20.888 kBtu, as a single hour at the
    // peak gives more. Such a total may be 20888 with its comma misread.
    const QStringList warning(QString::number(int(Text::MonthlyTotalTooSmall)));
    const struct {
        const char *months;
        double july, august;             // the totals, kBtu
        double peakInJuly, peakInAugust; // Btu/h
        bool isDoubted;
    } cases[] = {
        {"20888 read as 20.888", 20.888, 950, 135000, 90000, true},
        {"a total that was rounded", 80, 950, 100000, 90000, false},
        {"only the peak is known", 0, 950, 135000, 90000, false},
        {"two months with the peak", 20.888, 950, 135000, 135000, false},
        {"only the year's peak is known", 20.888, 30, 0, 0, true},
        {"the year's peak may be in August", 20.888, 950, 0, 0, false},
    };
    // The doubt needs a month that surely contains the peak. If two months share it or only the
    // year's peak is known, a large enough total in August explains it, so July's small total
    // passes. With 20.888 and 30 no month can hold a peak of 135, so the warning comes. A total of
    // 80 against 100 is close enough to be a matter of rounding.
    for (const auto &example : cases) {
        Zone zone;
        zone.gains[1][cooling] = 135; // is used if the months have no peak
        zone.totalLoads[6][cooling] = example.july;
        zone.totalLoads[7][cooling] = example.august;
        zone.peakLoads[6][cooling] = example.peakInJuly;
        zone.peakLoads[7][cooling] = example.peakInAugust;
        EXPECT_EQ(setDesignLoads(zone, yearsFromMonths(zone, {})), example.isDoubted ? warning : QStringList())
            << example.months;
    }
    modResource::setTextSource({});
}

// Replaces texts by their numbers for each test, so that messages don't depend on a language, and
// gives each test a folder of its own.
class LoadsImport : public testing::Test
{
protected:
    LoadsImport() { modResource::setTextSource([](Text id) { return QString::number(int(id)); }); }
    ~LoadsImport() override { modResource::setTextSource({}); }

    ImportedLoads read(const QString &name, const QByteArray &content) const
    {
        writeFile(folder.filePath(name), content);
        return readLoadsFile(folder.filePath(name));
    }

    QTemporaryDir folder;
};

// Returns the items of a Trane file. The totals of the months are 1 to 12 for cooling and 21 to 32 for heating. The
// peaks are 1000 times as large.
static QByteArrayList traneItems()
{
    QByteArrayList items{"\"Totals, kBtu\""};
    for (const int first : {1, 21}) {
        for (int month = 0; month < 12; ++month)
            items.append(QByteArray::number(first + month));
        // A total of the year that doesn't match its months, so that a test can tell which of the
        // two was used.
        items.append("777");
    }
    items.append("Peaks");
    for (const int first : {1, 21}) {
        for (int month = 0; month < 12; ++month)
            items.append(QByteArray::number(1000 * (first + month)));
        items.append("39000");
    }
    return items;
}

TEST_F(LoadsImport, readsTraneFiles)
{
    const QByteArrayList items = traneItems();
    const ImportedLoads lines = read("a.gt3", items.join("\r\n"));
    // The first 27 items are the heading and both sets of totals, so the peaks begin after the
    // empty lines. The word behind the last item must not matter.
    const ImportedLoads rows =
        read("b.GTH", items.first(27).join(", ") + "\r\n\r\n\r\n" + items.sliced(27).join(",") + "\r\nmore\r\n");
    // Compares just the monthly figures, since path and type differ between the two files.
    EXPECT_EQ(static_cast<const MonthlyLoads &>(lines), static_cast<const MonthlyLoads &>(rows));
    EXPECT_EQ(lines.type, LoadsFileType::Trace700);
    EXPECT_EQ(rows.type, LoadsFileType::SystemAnalyzer);
    EXPECT_EQ(rows.totalLoads[11], (Sides<double>{12, 32}));
    EXPECT_EQ(rows.peakLoads[0], (Sides<double>{1000, 21000}));
    EXPECT_EQ(rows.yearTotal[1], 777);
    // 78 kBtu / 39 kBtu/h = 2. The year's total of 777 or the largest monthly peak of 12 kBtu/h
    // would give other results.
    EXPECT_EQ(rows.eqvHours[0], 2); // the sum of the months divided by the peak in the file
}

TEST_F(LoadsImport, readsTablesOfMonthsAndHours)
{
    const ImportedLoads months =
        read("m.csv", "Site,\"Metric\"\nMetric\n" + QByteArray("\"2,931.0\", 29.31 ,0,0,note\n").repeated(12));
    // 2931 kWh / 0.2931 = 10000 kBtu, and 29.31 kW is 100 kBtu/h or 100000 Btu/h. Twelve such
    // months make 1200 hours at full load.
    EXPECT_NEAR(months.totalLoads[0][cooling], 10000, 1e-9);
    EXPECT_NEAR(months.peakLoads[11][cooling], 100000, 1e-9);
    EXPECT_NEAR(months.eqvHours[0], 1200, 1e-9);

    QByteArray year = "cooling,heating\r\n";
    // Hour 744, counted from 0, is the first one after January. An error of one hour in the
    // division of the year would move the peak of 50 into January and change both sums.
    for (int hour = 0; hour < 8760; ++hour)
        year += hour == 31 * 24 ? "50,0\r\n" : "10,20\r\n"; // the peak is in the first hour of February
    const ImportedLoads hours = read("h.csv", year);
    EXPECT_EQ(hours.totalLoads[0], (Sides<double>{7440, 14880}));
    EXPECT_EQ(hours.totalLoads[1], (Sides<double>{6760, 13420}));
    EXPECT_EQ(hours.peakLoads[1], (Sides<double>{50000, 20000}));

    Zone zone;
    EXPECT_EQ(setZoneLoads(zone, hours), QStringList());
    // Cooling has 8759 * 10 + 50 = 87640 kBtu, which is 1752.8 hours at its peak and is rounded
    // up. Heating gives exactly 8759.
    EXPECT_EQ(zone.hours, (Sides<int>{1753, 8759}));
    EXPECT_EQ(zone.gains[1][cooling], 50);
    EXPECT_EQ(zone.hourlyLoads.size(), 8760u);
    EXPECT_EQ(zone.hourlyLoadsFile, hours.path);
    // Monthly loads must also remove the hourly loads of the import before, or the zone would keep
    // hours that don't belong to its months.
    EXPECT_EQ(setZoneLoads(zone, months), QStringList());
    EXPECT_TRUE(zone.hourlyLoads.empty());
    EXPECT_EQ(zone.hourlyLoadsFile, "");
}

TEST_F(LoadsImport, refusesLoadsThatOverflow)
{
    // Each number still fits a double. The first overflows when twelve months are added, the
    // second when the peak is converted to Btu/h.
    for (const char *month : {"1e308,10,0,0\n", "100,1e308,0,0\n"})
        EXPECT_THROW(read("m.csv", QByteArray(month).repeated(12)), RuntimeError) << month;
    EXPECT_NO_THROW(read("m.csv", QByteArray("1e8,1e6,0,0\n").repeated(12)));
}

TEST_F(LoadsImport, saysWhatIsWrongWithAFile)
{
    QByteArrayList wordInside = traneItems();
    // Replaces the year's peak of cooling, which stands between the two sets of monthly peaks.
    wordInside[40] = "many";
    const struct {
        const char *name;
        QByteArray content;
        const char *message;
    } cases[] = {
        {"a.gtc", "1", "1508"},
        {"a.gt1", traneItems().first(53).join(","), "Input past end of file"},
        {"a.gt1", wordInside.join(","), "Type mismatch"},
        {"a.gt1", QByteArray(100000, ','), "Input past end of file"},
        {"a.csv", "", "1508"},
        {"a.csv", QByteArray(1 << 20, '\x89'), "1508"},
        {"a.aps", "", "File not found"},
    };
    for (const auto &example : cases) {
        try {
            read(example.name, example.content);
            ADD_FAILURE() << example.name << " was accepted: " << example.message;
        } catch (const RuntimeError &error) {
            // Compares the beginning, as a message may go on with details. A number stands for a
            // text by its ID, the other messages are plain words.
            EXPECT_TRUE(error.message().startsWith(example.message)) << error.what();
        }
    }
}
