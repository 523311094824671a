/*
 * Saves zones, reads them back and compares, and checks what opening does when the zone file or
 * the hourly loads it names are damaged or absent. The fixture fills a document with three zones,
 * which the tests change, write into a temporary folder with SaveZoneFile and read with
 * OpenZoneFile. Problems that leave the zones usable come back as a list of messages, while a
 * damaged zone file throws a RuntimeError. One test works on the zone list in memory alone and
 * follows the place that each edit returns.
 */
#include "core/base/LineFile.h"
#include "core/base/Texts.h"
#include "core/loads/LoadsImport.h"
#include "core/loads/PumpSelection.h"
#include "core/loads/ZoneCommands.h"
#include "core/loads/ZoneFile.h"
#include "core/loads/ZoneFileOwner.h"
#include "support/SavedText.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

class ZoneFile : public testing::Test
{
protected:
    ZoneFile()
    {
        // Texts other than these two come out as their numbers, so a test can recognise a message
        // by its number, such as 11801, whatever the language.
        modResource::setTextSource([](Text id) {
            return id == Text::Zone ? "Zone" : id == Text::Untitled ? "Untitled" : QString::number(int(id));
        });
        document.flowRate = 2.5;
        document.inletTemp = {88.5, 41};
        document.activeSeries = "MakerSeries";
        document.inletLoadAirTemp = {66, 71};
        document.inletLoadWaterTemp = {54, 101};
        for (int zone : {0, 1, 2}) {
            NewZone(document, nullptr);
            Zone &made = document.ZoneList[zone];
            made.title = QString("Café %1").arg(zone);
            // The first zone alone gets 1.25 here, the others 2.25 and 3.25. The damage test
            // replaces that line and so hits the first zone, before any zone has been read whole.
            made.gains = {{{5, 6}, {7, 8}, {3, 4}, {1.25 + zone, 2}}};
            made.hours = {1200, 900};
            made.hoursAtPeak = {3, 4};
            for (int month = 0; month < 12; ++month) {
                // Each month has its own number, 101 to 112 and 201 to 212, so that two months or
                // two sides that change places can't go unnoticed.
                made.totalLoads[month] = {101.0 + month, 201.0 + month};
                made.peakLoads[month] = {5001.0 + month, 6001.0 + month};
            }
            made.pump = {.name = "Own", .mfgName = "Maker", .seriesName = "Series", .number = 2, .nominalFlow = 1150,
                         .capacity = {36, 30}, .watts = {2.5, 2.2}, .efficiency = {4.2, 4}, .flowRate = {9, 7.5},
                         .plf = {0.8, 0.7}, .elt = {66, 71}, .elf = {1200, 1100}};
        }
    }
    // The text source isn't part of the fixture and would outlive it, so it is emptied for the
    // tests that follow.
    ~ZoneFile() override { modResource::setTextSource({}); }

    QString path(const QString &name) const { return folder.filePath(name); }

    QTemporaryDir folder;
    LoadsDocument document;
};

TEST_F(ZoneFile, bringsBackWhatWasSaved)
{
    SaveZoneFile(document, path("site.zon"));
    EXPECT_EQ(document.workingZoneFile, "site.zon");
    EXPECT_FALSE(document.modified);
    EXPECT_EQ(textBelowVersion(path("site.zon")), textBelowVersion(FIXTURES "/zones.zon"));

    LoadsDocument read;
    read.designName = "Library";
    // The zone made here must disappear, as opening replaces the list: three zones are expected,
    // not four. The design name must survive.
    NewZone(read, nullptr);
    EXPECT_TRUE(OpenZoneFile(read, path("site.zon"), {}).isEmpty());
    EXPECT_EQ(read.ZoneList, document.ZoneList);
    EXPECT_EQ(read.inletTemp, document.inletTemp);
    EXPECT_EQ(read.activeSeries, "MakerSeries");
    EXPECT_EQ(read.inletLoadWaterTemp, document.inletLoadWaterTemp);
    EXPECT_EQ(read.zoneCount, 3);
    EXPECT_TRUE(read.hasZoneFile());
    EXPECT_FALSE(read.modified);
    EXPECT_EQ(read.designName, "Library");

    // Version 2.0 had no active series and no load temperatures.
    writeFile(path("older.zon"), encodeLines({"Zone Data File Version 2.0", "0", "2.5", "88.5", "41"}));
    // The first maker has no series and is passed over, so the series becomes "Maker" and "First"
    // joined. The document still holds 66 and 71 from the file before, which shows that an older
    // file brings the usual temperatures instead of leaving the old ones.
    OpenZoneFile(read, path("older.zon"), {{{"Empty"}, {}}, {{"Maker"}, {{"First"}}}});
    EXPECT_EQ(read.activeSeries, "MakerFirst");
    EXPECT_EQ(read.inletLoadAirTemp, (Sides<double>{67, 70}));
}

TEST_F(ZoneFile, whatFollowsFromTheLoadsOfAnEnteredPumpGoesOnFollowing)
{
    Catalogue none;
    PumpCache pumpCache(none);
    MiniPump &pump = document.ZoneList[0].pump;
    document.ZoneList[0].gains[3] = {10 / 0.2931, 20 / 0.2931};
    pump.enterCapacityAndAdaptEfficiency(cooling, 12 / 0.2931);
    pump.enterCapacityAndAdaptEfficiency(heating, 25 / 0.2931);
    // Flow rates and part load factors are to be calculated, but the heating factor is then typed.
    // After the file is read again, the typed one must stay and the others must follow the loads.
    pump.calculatesFlowRate = pump.calculatesPlf = {true, true};
    pump.enterPartLoadFactor(heating, 0.7);
    rateZones(document, pumpCache, RatingMethod::EachZone);
    SaveZoneFile(document, path("site.zon"));

    LoadsDocument read;
    OpenZoneFile(read, path("site.zon"), {});
    read.ZoneList[0].gains[3] = {15 / 0.2931, 10 / 0.2931};
    rateZones(read, pumpCache, RatingMethod::EachZone);
    const MiniPump &now = read.ZoneList[0].pump;
    // The new cooling load over the entered capacity: 15 / 12 = 1.25. The heating flow rate below
    // likewise uses the new load of 10, not the 20 that was saved.
    EXPECT_NEAR(now.plf[cooling], 1.25, 1e-12);
    EXPECT_EQ(now.plf[heating], 0.7);
    EXPECT_NEAR(now.flowRate[heating], 2.5 * 10 / 0.2931 / 12, 1e-12);
}

TEST_F(ZoneFile, neverLetsADamagedFileBeTheOneToSave)
{
    SaveZoneFile(document, path("site.zon"));
    const QStringList lines = readLines(path("site.zon"));
    const struct {
        const char *what;
        QByteArray content;
        RuntimeError::Number error;
        int zones; // the number that is read; -1: the document doesn't change
    } cases[] = {
        {"cut in the third zone", encodeLines(lines.first(10 + 3 * 86 - 1)), RuntimeError::EndOfFile, 2},
        {"text instead of a number", encodeLines(lines).replace("1.25\r\n", "x\r\n"), RuntimeError::EndOfFile, -1},
        {"cut in the first zone", encodeLines(lines.first(50)), RuntimeError::EndOfFile, -1},
        {"more zones than the file has", encodeLines(lines.first(1) + QStringList{"2000000000"} + lines.sliced(2)),
         RuntimeError::EndOfFile, 3},
        {"another program's file", "Project\r\n1\r\n", RuntimeError::TypeMismatch, -1},
        {"nothing", "", RuntimeError::TypeMismatch, -1},
        {"a picture", QByteArray(1 << 20, '\x89'), RuntimeError::TypeMismatch, -1},
        {"many rows", QByteArray("1,2\n").repeated(100000), RuntimeError::TypeMismatch, -1},
    };
    for (const auto &damage : cases) {
        SCOPED_TRACE(damage.what);
        writeFile(path("bad.zon"), damage.content);
        LoadsDocument read;
        NewZone(read, nullptr);
        read.workingZoneFile = "mine.zon";
        read.modified = false;
        try {
            OpenZoneFile(read, path("bad.zon"), {});
            ADD_FAILURE() << "was accepted";
        } catch (const RuntimeError &error) {
            EXPECT_EQ(error.number(), damage.error);
            EXPECT_TRUE(error.message().contains("bad.zon"));
        }
        EXPECT_EQ(read.zoneNumber(), damage.zones < 0 ? 1 : damage.zones);
        // Once zones have been replaced by part of a file, the document loses its file name and
        // counts as modified. Saving then can't put the shortened list over a file. If nothing was
        // read, the name and the one zone stay.
        EXPECT_EQ(read.hasZoneFile(), damage.zones < 0);
        EXPECT_EQ(shownZoneFileName(read), damage.zones < 0 ? "mine.zon" : "Untitled.zon");
        EXPECT_EQ(read.modified, damage.zones >= 0);
    }
}

TEST_F(ZoneFile, readsTheHourlyLoadsThatAZoneNames)
{
    document.ZoneList.resize(1);
    document.ZoneList[0].hourlyLoadsFile = "C:\\Loads\\year.csv"; // the file now lies beside the zone file
    SaveZoneFile(document, path("site.zon"));
    LoadsDocument read;
    // value(0) gives an empty string if there is no message, so the check fails instead of reading
    // past the list.
    EXPECT_TRUE(OpenZoneFile(read, path("site.zon"), {}).value(0).startsWith("11801")); // the file wasn't found
    EXPECT_EQ(read.ZoneList[0].hourlyLoadsFile, "C:\\Loads\\year.csv");

    writeFile(path("year.csv"), QByteArray("1,2\n").repeated(8759));
    EXPECT_TRUE(OpenZoneFile(read, path("site.zon"), {}).value(0).contains("11806")); // an hour is missing
    EXPECT_FALSE(read.includesHourlyData);

    writeFile(path("year.csv"), "Cooling,Heating\n" + QByteArray("1,2\n").repeated(8760));
    // The saved zone must have the totals of this file, or opening would find a difference between
    // the two.
    EXPECT_EQ(setZoneLoads(document.ZoneList[0], readLoadsFile(path("year.csv"))), QStringList());
    SaveZoneFile(document, path("site.zon"));
    EXPECT_TRUE(OpenZoneFile(read, path("site.zon"), {}).isEmpty());
    EXPECT_TRUE(read.includesHourlyData);
    EXPECT_EQ(read.ZoneList[0].hourlyLoads.size(), 8760u);

    // Against the heating sum of 17520, 2.01 gives 17607.6, which is 0.5 % more and passes, while
    // 2.03 gives 17782.8, 1.5 % more, and is reported.
    for (const auto &[hours, changed] : {std::pair("1,2.01\n", false), {"1,2.03\n", true}}) {
        writeFile(path("year.csv"), QByteArray(hours).repeated(8760)); // the file was exported again
        EXPECT_EQ(OpenZoneFile(read, path("site.zon"), {}).value(0).startsWith("14734"), changed) << hours;
    }
}

TEST_F(ZoneFile, keepsZonesWholeWhenTheListChanges)
{
    document.ZoneList[2].hourlyLoads.resize(8760);
    const Zone last = document.ZoneList[2];
    Zone copy = last;
    // Three zones were made, so the copy is the fourth by name although two are left. Refreshing
    // the list later names it by its place, "Zone 3".
    copy.name = "Zone 4";
    EXPECT_EQ(RemoveZone(document, 0), 0);
    EXPECT_EQ(document.ZoneList[1], last);
    EXPECT_EQ(CopyZone(document, 1), 2);
    EXPECT_EQ(document.ZoneList[2], copy);
    EXPECT_EQ(RefreshZoneList(document), 0);
    EXPECT_EQ(document.ZoneList[2].name, "Zone 3");
    // The result is the place to go to next: the one before if the last zone was removed, and -1
    // when the list is empty.
    EXPECT_EQ(RemoveZone(document, 2), 1);
    EXPECT_EQ(RemoveZone(document, 1), 0);
    EXPECT_EQ(RemoveZone(document, 0), -1);
    EXPECT_FALSE(document.modified);
    EXPECT_EQ(document.zoneCount, 0);
    EXPECT_EQ(CopyZone(document, -1), -1);
    EXPECT_EQ(RemoveZone(document, -1), -1);
}

TEST_F(ZoneFile, mendsAnInputThatWasDividedByThePartLoadFactor)
{
    document.ZoneList.resize(1);
    for (const int customPump : {0, 1}) { // a pump from the catalogue, or one of which the user typed a value
        document.ZoneList[0].pump = {.customPump = customPump, .capacity = {34.12, 68.24}, .watts = {5, 5},
                                     .efficiency = {4, 4}, .plf = {0.2, 0.5}};
        SaveZoneFile(document, path("site.zon"));
        OpenZoneFile(document, path("site.zon"), {});
        // Heating needs 5 for twice the capacity at the same efficiency, so 2.5 belongs to
        // cooling. The saved 5 is 2.5 / 0.5. Heating already agrees and must stay.
        EXPECT_NEAR(document.ZoneList[0].pump.watts[cooling], 2.5, 1e-9) << customPump;
        EXPECT_EQ(document.ZoneList[0].pump.watts[heating], 5) << customPump;
    }
}

TEST_F(ZoneFile, givesBoxesThatWereSavedEmptyTheirUsualValues)
{
    document.ZoneList.resize(2);
    Zone &emptied = document.ZoneList[0], &zeros = document.ZoneList[1];
    // An empty box is saved as -1, which differs from a typed 0. The first zone must get usual
    // values, and the second must come back unchanged.
    emptied.days = emptied.pump.number = -1;
    emptied.pump.elt = emptied.pump.elf = {-1, -1};
    zeros.days = 0; // can be typed, and so can the others
    zeros.pump.elt = zeros.pump.elf = {0, 0};
    SaveZoneFile(document, path("site.zon"));
    LoadsDocument read;
    OpenZoneFile(read, path("site.zon"), {});
    const Zone &zone = read.ZoneList[0];
    EXPECT_EQ(zone.days, 7);
    EXPECT_EQ(zone.pump.number, 1);
    EXPECT_EQ(zone.pump.elt, document.inletLoadAirTemp);
    EXPECT_FALSE(zone.pump.eltTyped[heating]);
    // The usual air flow is the nominal flow of this pump, 1150.
    EXPECT_EQ(zone.pump.elf, (Sides<double>{1150, 1150}));
    EXPECT_EQ(read.ZoneList[1], zeros);
}
