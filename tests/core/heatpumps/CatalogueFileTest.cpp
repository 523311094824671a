/*
 * Checks how the pump catalogue is read from and written to disk, where one list file names the
 * makers with their series and each series has a file of its own. The fixture reads the list
 * first, because readPumps and encodeSeriesFile look up their series in that catalogue by a
 * SeriesPlace, the index of a maker and of a series within it. The tests then change files in the
 * folder or entries in memory, read again and compare what was kept, defaulted or cleared. Errors
 * arrive as RuntimeError, which errorOf turns into numbers.
 */
#include "core/heatpumps/CatalogueFile.h"
#include "core/heatpumps/PerformanceFit.h"
#include "support/ProgramFolder.h"
#include "support/SavedText.h"

#include <QFile>
#include <gtest/gtest.h>

class CatalogueFile : public testing::Test
{
protected:
    // The list can only be read here because folder and catalogue are members and so are complete
    // before the body runs.
    CatalogueFile() { readPumpList(catalogue); }

    // Runs the action and returns the number of the RuntimeError it throws, or 0 if it throws
    // none. Each such error must also name a path below /pumps/, so that a user can tell which
    // file is meant.
    static int errorOf(const std::function<void()> &action)
    {
        try {
            action();
            return 0;
        } catch (const RuntimeError &error) {
            EXPECT_TRUE(error.message().contains("/pumps/")) << error.what();
            return error.number();
        }
    }

    ProgramFolder folder;
    Catalogue catalogue;
};

TEST_F(CatalogueFile, writesWhatItRead)
{
    // Takes the text from disk before writing, since the write replaces it. The version line is
    // left out of the comparison and is checked on its own for the list.
    const auto expectSameText = [](const FileContent &file) {
        const QByteArray before = textBelowVersion(file.path);
        writeAllFilesOrNone({file});
        EXPECT_EQ(textBelowVersion(file.path), before);
    };
    // Stops the test here if it fails, because the places below index both makers.
    ASSERT_EQ(catalogue.size(), 2u);
    expectSameText(encodePumpListFile(catalogue));
    EXPECT_EQ(readLines(pumpListPath())[0], "Pump List File Version " KORVANE_VERSION);
    int models = 0;
    for (const SeriesPlace place : {SeriesPlace{0, 0}, {0, 1}, {1, 0}}) {
        std::vector<pump> pumps;
        readPumps(catalogue, place, pumps);
        models += int(pumps.size());
        expectSameText(encodeSeriesFile(catalogue, place, pumps));
    }
    // The first series has 7 of these models, so the other two share 14.
    EXPECT_EQ(models, 21);
}

// Checks the delivered catalogue: its curves must be those that the program would fit to the ratings.
TEST_F(CatalogueFile, holdsTheCoefficientsOfItsRatings)
{
    PumpCache pumpCache(catalogue);
    for (const CatalogueManufacturer &maker : catalogue) {
        for (const PumpSeriesInfo &series : maker.seriesInfo) {
            for (const pump &stored : *pumpCache.pumps(maker.mfgInfo.mfgName, series.seriesName)) {
                // Only the ratings are copied from the stored pump. Its coefficients are not, so a
                // fit that did nothing would show up as a difference.
                pump fitted = NewPump(stored.pumpType);
                fitted.ewt = stored.ewt;
                fitted.eat = stored.eat;
                fitted.elf = stored.elf;
                EXPECT_EQ(fitRatings(fitted, cooling), FitFault::None);
                EXPECT_EQ(fitRatings(fitted, heating), FitFault::None);
                EXPECT_EQ(fitTemperatureCorrections(fitted), FitFault::None);
                EXPECT_EQ(fitFlowCorrections(fitted), FitFault::None);
                // Evaluates both curves by Horner's rule from the highest power down and compares
                // the values, not the coefficients. The tolerance is relative: at 40 kBtu/h it is
                // 4e-8.
                const auto compare = [&](const auto &curve, const auto &expected, int side, double x) {
                    double value = 0, wanted = 0;
                    for (size_t i = curve.size(); i-- > 0;) {
                        value = value * x + curve[i][side];
                        wanted = wanted * x + expected[i][side];
                    }
                    EXPECT_NEAR(value, wanted, 1e-9 * wanted)
                        << stored.name.toStdString() << " side " << side << " at " << x;
                };
                const coefficients &a = fitted.coefficients, &b = stored.coefficients;
                for (int side : {cooling, heating}) {
                    // Two quadratics that agree at three different temperatures are the same
                    // curve, so the three rating levels are enough.
                    for (const RatingLevel level : ratingLevels) {
                        const double x = stored.rating(side, level).temperature;
                        compare(a.capacity, b.capacity, side, x);
                        compare(a.watts, b.watts, side, x);
                    }
                    for (int row = 0; row < 5; ++row) {
                        compare(a.capacityCorrection, b.capacityCorrection, side, stored.eat[row].point[side]);
                        compare(a.wattsCorrection, b.wattsCorrection, side, stored.eat[row].point[side]);
                        compare(a.capacityFlowCorrection, b.capacityFlowCorrection, side, stored.elf[row].point[side]);
                        compare(a.wattsFlowCorrection, b.wattsFlowCorrection, side, stored.elf[row].point[side]);
                    }
                    for (int k : {0, 1})
                        EXPECT_NEAR(fitted.flowCf[k][side], stored.flowCf[k][side], 1e-9);
                }
            }
        }
    }
}

TEST_F(CatalogueFile, readsOlderSeries)
{
    const SeriesPlace place{0, 0};
    std::vector<pump> full, read;
    readPumps(catalogue, place, full);
    QStringList lines = readLines(seriesPath("aldermoor-air-2-6"));

    lines[0] = "Aldermoor Air 2-6 List Version 2.0";
    // The first section ends after 13 + 7 × 154 = 1091 lines. The second adds 2 + 7 × 55 = 387,
    // which makes 1478. The rest of the full file is a third section that version 2.0 does not
    // have.
    writeFile(seriesPath("aldermoor-air-2-6"), encodeLines(lines.first(13 + 7 * 154 + 2 + 7 * 55)));
    readPumps(catalogue, place, read);
    ASSERT_EQ(read.size(), 7u);
    // The last pump is the one to look at, because a wrong section length would shift it the
    // furthest.
    EXPECT_EQ(read[6].coefficients, full[6].coefficients);
    // The recommended flow belongs to the section that was cut off, so it stays 0.
    EXPECT_EQ(read[6].recommendedFlow[0], 0);

    lines[0] = "Aldermoor Air 2-6 List Version 1.0";
    writeFile(seriesPath("aldermoor-air-2-6"), encodeLines(lines.first(13 + 7 * 154)));
    readPumps(catalogue, place, read);
    ASSERT_EQ(read.size(), 7u);
    EXPECT_EQ(read[6].coefficients.capacity, full[6].coefficients.capacity);
    // What the first section does not hold must keep the values of a new pump, not zeros, which
    // would wipe out a capacity they multiply.
    EXPECT_EQ(read[6].coefficients.capacityFlowCorrection, NewPump(waterToAir).coefficients.capacityFlowCorrection);
    EXPECT_EQ(read[6].flowCf[0], full[6].flowCf[0]);
    EXPECT_EQ(read[6].flowCf[1], (Sides<double>{1, 1}));
    EXPECT_EQ(read[6].elf, NewPump(waterToAir).elf);
    EXPECT_EQ(read[6].nominalFlow, 0);
}

TEST_F(CatalogueFile, givesPumpsTheNamesOfTheirCatalogueEntry)
{
    // Changes the entry in memory only. The pumps must take the name from there, not from the
    // files.
    catalogue[0].mfgInfo.mfgName = "Renamed";
    PumpCache pumpCache(catalogue);
    EXPECT_EQ(pumpCache.pumps("Renamed", "Air 2-6")->front().mfgInfo.mfgName, "Renamed");
    // Maker and series must belong together, otherwise the result is a null pointer.
    EXPECT_EQ(pumpCache.pumps("Tarnbeck", "Air 2-6"), nullptr);
}

TEST_F(CatalogueFile, keepsOfADamagedFileWhatWasReadInFull)
{
    const SeriesPlace place{0, 0};
    const QStringList lines = readLines(seriesPath("aldermoor-air-2-6"));
    const auto edited = [&](int line, const QString &text) {
        QStringList copy = lines;
        copy[line] = text;
        return copy;
    };
    const struct {
        const char *what;
        QStringList lines;
        // A count of 2000000000 still fits a 32-bit int and fails at the end of the file, while
        // 3000000000 exceeds 2147483647 and overflows.
        RuntimeError::Number error;
        size_t pumps;
    } cases[] = {
        {"cut in the last section", lines.first(1522 - 2 * 6), RuntimeError::EndOfFile, 5},
        {"cut in the second section", lines.first(1200), RuntimeError::EndOfFile, 0},
        {"nothing", {}, RuntimeError::EndOfFile, 0},
        {"no count", edited(1, ""), RuntimeError::EndOfFile, 0},
        {"a count below zero", edited(1, "-3"), RuntimeError::EndOfFile, 0},
        {"a count beyond the file", edited(1, "2000000000"), RuntimeError::EndOfFile, 0},
        {"a count beyond a number", edited(1, "3000000000"), RuntimeError::Overflow, 0},
        {"no date", edited(5, "soon"), RuntimeError::TypeMismatch, 0},
        {"a picture", {QString(1 << 20, QChar(0x89)), QString(1 << 20, QChar(0))}, RuntimeError::EndOfFile, 0},
    };
    for (const auto &damage : cases) {
        writeFile(seriesPath("aldermoor-air-2-6"), encodeLines(damage.lines));
        // Starts with one pump, so that a size of 0 proves that the old content was dropped.
        std::vector<pump> pumps(1);
        EXPECT_EQ(errorOf([&] { readPumps(catalogue, place, pumps); }), damage.error) << damage.what;
        EXPECT_EQ(pumps.size(), damage.pumps) << damage.what;
    }

    writeFile(folder.path("pumps/PumpList.kvn"), encodeLines(readLines(folder.path("pumps/PumpList.kvn")).first(20)));
    EXPECT_EQ(errorOf([&] { readPumpList(catalogue); }), RuntimeError::EndOfFile);
    // The first maker was read in full before the cut and is kept.
    EXPECT_EQ(catalogue.size(), 1u);
}

TEST_F(CatalogueFile, changesNothingWithoutAFile)
{
    QFile::remove(folder.path("pumps/PumpList.kvn"));
    QFile::remove(seriesPath("aldermoor-air-2-6"));
    // Unlike a damaged file, a missing one must leave the caller's data alone, so the one pump and
    // the two makers have to survive.
    std::vector<pump> pumps(1);
    EXPECT_EQ(errorOf([&] { readPumps(catalogue, {0, 0}, pumps); }), RuntimeError::FileNotFound);
    EXPECT_EQ(errorOf([&] { readPumpList(catalogue); }), RuntimeError::FileNotFound);
    EXPECT_EQ(pumps.size(), 1u);
    EXPECT_EQ(catalogue.size(), 2u);
}

TEST_F(CatalogueFile, keepsSeriesWithoutPumpsAndMakersWithoutSeries)
{
    catalogue[0].seriesInfo.clear();
    const FileContent list = encodePumpListFile(catalogue), series = encodeSeriesFile(catalogue, {1, 0}, {});
    EXPECT_EQ(series.bytes, "Tarnbeck Water 2-25 List Version " KORVANE_VERSION "\r\n0\r\n");
    writeAllFilesOrNone({list, series});
    // Kept for comparison, because readPumpList overwrites the catalogue.
    const Catalogue written = catalogue;
    readPumpList(catalogue);
    EXPECT_EQ(catalogue, written);
    std::vector<pump> pumps(1);
    readPumps(catalogue, {1, 0}, pumps);
    EXPECT_TRUE(pumps.empty());
}
