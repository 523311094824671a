/*
 * Checks editing the catalogue of heat pumps and the calculations for a single pump. The editing
 * tests work on real files in a temporary folder: the catalogue's list names manufacturers, series
 * and their files, and each series file holds pumps. A CatalogueDocument has the list and one open
 * series in memory, so the tests compare it with what is on disk, also when a write fails or a
 * second document has written in between. The later tests need no files and cover default
 * temperatures, test conditions and the conversion of coefficients.
 */
#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "core/heatpumps/CatalogueDocument.h"
#include "core/heatpumps/CatalogueFile.h"
#include "core/heatpumps/TestPerformance.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

// Starts with two manufacturers on disk. The series added last, that of alpha, is the open one,
// and the tests rely on this whenever they use EditSeries or add pumps.
class CatalogueEditing : public testing::Test
{
protected:
    // The folder and the source of texts are global, so both must be set before the first add.
    // Apart from the two words needed for the names of pumps, a text is just its number.
    CatalogueEditing()
    {
        setProgramFolder(folder.path());
        modResource::setTextSource([](Text id) {
            return id == Text::Pump ? "Pump" : id == Text::Copy ? "Copy" : QString::number(int(id));
        });
        add("Beta", "Two", "beta-two", SeriesChange::NewManufacturer);
        add("alpha", "One", "alpha-one", SeriesChange::NewManufacturer);
    }
    // Resets the global settings while the temporary folder still exists, since members are
    // destroyed after this body.
    ~CatalogueEditing() override
    {
        setProgramFolder({});
        modResource::setTextSource({});
    }

    // Returns noText if the change was made, otherwise the text that tells why it was refused.
    Text add(const QString &maker, const QString &series, const QString &file, SeriesChange change)
    {
        return changeOrRefuseSeries(document, {{maker, "Street"}, {series, file}}, change);
    }
    // Reads the list from disk into a catalogue of its own, so it shows what was really written
    // and not what the document believes.
    QStringList listed() const
    {
        Catalogue onDisk;
        readPumpList(onDisk);
        QStringList entries;
        for (const CatalogueManufacturer &maker : onDisk) {
            for (const PumpSeriesInfo &series : maker.seriesInfo)
                entries.append(maker.mfgInfo.mfgName + '/' + series.seriesName + '/' + series.FileName);
        }
        return entries;
    }

    QTemporaryDir folder;
    CatalogueDocument document;
};

TEST_F(CatalogueEditing, refusesEntriesThatClash)
{
    // Names of files must not lead out of the folder, and they clash regardless of case, while
    // names of manufacturers are told apart by case.
    const struct {
        const char *maker, *series, *file;
        SeriesChange change;
        Text text;
    } cases[] = {
        {"", "Three", "new", SeriesChange::NewManufacturer, Text::RecheckEntryFields},
        {"Gamma", "", "new", SeriesChange::NewManufacturer, Text::RecheckEntryFields},
        {"Gamma", "Three", "", SeriesChange::NewManufacturer, Text::RecheckEntryFields},
        {"Gamma", "Three", "../new", SeriesChange::NewManufacturer, Text::RecheckEntryFields},
        {"Gamma", "Three", "C:new", SeriesChange::NewManufacturer, Text::RecheckEntryFields},
        {"Beta", "Three", "new", SeriesChange::NewManufacturer, Text::ManufacturerAlreadyExists},
        {"Beta", "Two", "new", SeriesChange::NewSeries, Text::SeriesNameAlreadyExists},
        {"Beta", "Three", "ALPHA-one", SeriesChange::NewSeries, Text::FilenameAlreadyExists},
        {"Beta", "Two", "beta-two", SeriesChange::EditSeries,
         Text::ManufacturerAlreadyExists}, // but the series of alpha is open
        {"alpha", "One", "Beta-Two", SeriesChange::EditSeries, Text::FilenameAlreadyExists},
        {"alpha", "One", "left-behind", SeriesChange::EditSeries,
         Text::FilenameAlreadyExists}, // this file exists, but isn't in the list
    };
    // Must exist before the cases run. Renaming the open series to this name would overwrite a
    // file that no entry in the list mentions.
    writeFile(seriesPath("left-behind"), "something");
    const QStringList before = listed();
    for (const auto &entry : cases) {
        EXPECT_EQ(add(entry.maker, entry.series, entry.file, entry.change), entry.text) << entry.file;
        EXPECT_EQ(listed(), before);
    }
    EXPECT_EQ(add("BETA", "Two", "new", SeriesChange::NewManufacturer), noText); // "BETA" is another maker than "Beta"

    // A manufacturer with 101 series is full, so even an entry that clashes with nothing is
    // refused.
    Catalogue full{{{"Full"}, std::vector<PumpSeriesInfo>(101)}};
    EXPECT_EQ(whyRefused(full, {{"Full"}, {"One more", "one-more"}}, SeriesChange::NewSeries),
              Text::RecheckEntryFields);
}

TEST_F(CatalogueEditing, keepsTheListSortedAndTheSeriesOpen)
{
    // Sorting ignores case: by character codes, Beta would come before alpha.
    EXPECT_EQ(listed(), (QStringList{"alpha/One/alpha-one", "Beta/Two/beta-two"}));
    addPump(document);
    document.pumps[0].nominalFlow = 400;
    // Renaming also saves the pumps under the new file name, so the flow of 400 can be read back
    // below. The entry moves behind Beta, and currentSeries must follow it to place 1.
    EXPECT_EQ(add("Zeta", "Renamed", "new-name", SeriesChange::EditSeries), noText);
    EXPECT_EQ(listed(), (QStringList{"Beta/Two/beta-two", "Zeta/Renamed/new-name"}));
    EXPECT_EQ(document.currentSeries, (SeriesPlace{1, 0}));
    EXPECT_FALSE(document.modified);
    openSeries(document, {1, 0});
    EXPECT_EQ(document.pumps.at(0).nominalFlow, 400);

    // Takes the entry out of the list but leaves the file of the series. A new series may
    // therefore take over that file with its pumps, whereas renaming an open series to an existing
    // file is refused.
    removeOpenSeriesFromListFile(document);
    EXPECT_EQ(listed(), QStringList{"Beta/Two/beta-two"});
    EXPECT_FALSE(document.currentSeries);
    EXPECT_EQ(
        changeOrRefuseSeries(document, {{"Omega", "", "Town"}, {"Back", "new-name"}}, SeriesChange::NewManufacturer),
        noText);
    EXPECT_EQ(document.pumps.size(), 1u); // read from the file of the deleted series
    // The first address line was left empty and comes back as it was for the deleted entry. The
    // one that was given is kept.
    EXPECT_EQ(document.catalogue[1].mfgInfo.addressLine1, "Street");
    EXPECT_EQ(document.catalogue[1].mfgInfo.addressLine2, "Town");
}

TEST_F(CatalogueEditing, losesNothingWhenAWriteFails)
{
    addPump(document);
    const QStringList before = listed();
    // The list is set aside, and a folder that isn't empty takes its name, so that no file can be
    // written there.
    QFile::rename(pumpListPath(), folder.filePath("kept"));
    QDir(folder.path()).mkpath("pumps/PumpList.kvn/in the way"); // a folder in place of the list's file
    EXPECT_THROW(add("alpha", "Renamed", "new-name", SeriesChange::EditSeries), RuntimeError);
    EXPECT_THROW(add("Gamma", "Three", "gamma", SeriesChange::NewManufacturer), RuntimeError);
    EXPECT_THROW(removeOpenSeriesFromListFile(document), RuntimeError);
    // The document must stay as it was, with its unsaved pump, and the new series files must not
    // be left behind without an entry in the list.
    EXPECT_TRUE(document.modified);
    EXPECT_EQ(document.pumps.size(), 1u);
    EXPECT_FALSE(QFile::exists(seriesPath("new-name")));
    EXPECT_FALSE(QFile::exists(seriesPath("gamma")));

    // The folder has to go first, because QFile::rename doesn't replace anything that exists.
    QDir(folder.filePath("pumps/PumpList.kvn")).removeRecursively();
    QFile::rename(folder.filePath("kept"), pumpListPath());
    // If the list can only be read in part, it must not be written.
    writeFile(pumpListPath(), encodeLines(readLines(pumpListPath()).first(12)));
    EXPECT_THROW(add("Gamma", "Three", "gamma", SeriesChange::NewManufacturer), RuntimeError);
    // Had the shortened list been written back, the entries beyond the cut would be lost for good.
    EXPECT_EQ(readLines(pumpListPath()).size(), 12);
}

TEST_F(CatalogueEditing, keepsWhatAnotherProgramWrote)
{
    // Stands for a second running program. It reads the list before Gamma is added, so its own
    // copy lacks Gamma when it adds Delta. All four entries survive only if the list on disk is
    // read again before each change.
    CatalogueDocument other;
    readCatalogue(other);
    openSeries(other, {0, 0});
    EXPECT_EQ(add("Gamma", "Three", "gamma", SeriesChange::NewManufacturer), noText);
    EXPECT_EQ(changeOrRefuseSeries(other, {{"Delta"}, {"Four", "delta"}}, SeriesChange::NewManufacturer), noText);
    EXPECT_EQ(listed().size(), 4);

    openSeries(document, {0, 0});
    openSeries(other, {0, 0});
    addPump(other);
    saveSeries(other);
    // Saving updates what a document knows of its file. The other document still knows the former
    // state and so notices the change.
    EXPECT_EQ(other.file.state(), KnownFile::Same);
    EXPECT_EQ(document.file.state(), KnownFile::Changed);

    removeOpenSeriesFromListFile(other);
    // The entry was removed by the other document, but alpha is still open in this one. Editing it
    // must put it back instead of failing.
    EXPECT_EQ(add("alpha", "Renamed", "alpha-one", SeriesChange::EditSeries), noText);
    EXPECT_TRUE(listed().contains("alpha/Renamed/alpha-one"));
}

TEST_F(CatalogueEditing, changesTheListOfPumps)
{
    // Returns the place of the new pump, which is the last one.
    EXPECT_EQ(addPump(document), 0);
    document.pumps[0].pumpType = waterToWater;
    document.pumps[0].ewt[4].temperature = 82;
    EXPECT_EQ(addPump(document), 1);
    EXPECT_EQ(document.pumps[1].name, "Pump 2");
    EXPECT_EQ(document.pumps[1].pumpType, waterToWater);
    EXPECT_EQ(document.pumps[1].ewt[4].temperature, 82);
    EXPECT_EQ(document.pumps[1].eat[2].capacityCorrection, (Sides<double>{1, 1}));
    EXPECT_EQ(document.pumps[1].eat[3].capacityCorrection, (Sides<double>{0, 0})); // only its temperature is copied
    EXPECT_EQ(copyPump(document, 0), 2);
    EXPECT_EQ(document.pumps[2].name, "Pump 1 Copy");
    EXPECT_EQ(copyPump(document, 0), 3);
    EXPECT_EQ(document.pumps[3].name, "Pump 1 Copy 2");
    document.pumps[3].name = "Pump 5";
    EXPECT_EQ(addPump(document), 4);
    // "Pump 5" would be the name of the fifth pump, but it is taken, so the number goes on to 6.
    EXPECT_EQ(document.pumps[4].name, "Pump 6");
    document.pumps.resize(3);

    // The flow remembers the place before sorting, so the checks can tell "A" (1) from "a" (2).
    // "b" goes last.
    for (int i : {0, 1, 2}) {
        document.pumps[i].name = QStringList{"b", "A", "a"}[i];
        document.pumps[i].nominalFlow = i;
    }
    sortPumpsByName(document);
    EXPECT_EQ(document.pumps[0].nominalFlow, 1);
    EXPECT_EQ(document.pumps[1].nominalFlow, 2);
    // removePump returns the place to select next: the same one if a pump follows, the one before
    // if the last was removed, and -1 if none is left. Without pumps there is nothing to save, so
    // modified is reset as well.
    EXPECT_EQ(removePump(document, 0), 0);
    EXPECT_EQ(removePump(document, 1), 0);
    EXPECT_TRUE(document.modified);
    EXPECT_EQ(removePump(document, 0), -1);
    EXPECT_FALSE(document.modified);
    addPump(document);
    EXPECT_EQ(document.pumps[0].name, "Pump 1");
}

TEST_F(CatalogueEditing, namesPumpsWhoseCoefficientsDontBelongToTheirPoints)
{
    // Every rating level gets the same values, so the cooling source can be fitted before the test
    // starts to change points.
    EditedPump &pump = document.pumps[size_t(addPump(document))];
    for (const RatingLevel level : ratingLevels)
        pump.rating(cooling, level).flowRate[firstFlow].mode[cooling] = {40, 2};
    EXPECT_EQ(runFit(pump, CoolingSource), FitFault::None);
    pump.stale[CoolingSource] = true; // as after the focus was in a box, but nothing was changed
    EXPECT_EQ(pumpsNeedingFit(document), QStringList());
    // Now the points differ from those that the coefficients were fitted to, so being stale has
    // consequences.
    pump.rating(cooling, middleRating).flowRate[firstFlow].mode[cooling].capacity = 38;
    EXPECT_EQ(pumpsNeedingFit(document), QStringList("Pump 1"));
    pump.eat[0].point[cooling] = 0; // the load temperatures can't be fitted without this point
    // The new fit settles the cooling source, but the load temperatures can't be fitted, so the
    // pump stays on the list.
    EXPECT_EQ(runFit(pump, CoolingSource), FitFault::None);
    EXPECT_EQ(runFit(pump, LoadTemperatures), FitFault::TooFewPoints);
    EXPECT_EQ(pumpsNeedingFit(document), QStringList("Pump 1"));
}

TEST(PumpTest, takesTheLoadTemperaturesOfItsTypeWhereNoneWereTyped)
{
    pump unit = NewPump(waterToAir);
    unit.eat[1].point[heating] = 95;
    unit.pumpType = waterToWater;
    // Takes the former type, because a temperature counts as typed if it differs from the default
    // of that type. The 95 does and stays; the others change to the defaults for waterToWater.
    replaceDefaultLoadTemperatures(unit, waterToAir);
    CorrectionRows expected = NewPump(waterToWater).eat;
    expected[1].point[heating] = 95;
    EXPECT_EQ(unit.eat, expected);
}

TEST(PumpTest, startsInTheMiddleOfTheRatings)
{
    pump unit = NewPump(waterToAir);
    unit.nominalFlow = 800;
    unit.ratingFlow(firstFlow) = 3;
    unit.ratingFlow(secondFlow) = 5;
    const TestConditions full = defaultTestConditions(unit);
    EXPECT_EQ(full.sourceEWT, (Sides<double>{85, 50}));
    // The middle of the two flows, (3 + 5) / 2.
    EXPECT_EQ(full.sourceFlow, (Sides<double>{4, 4}));
    EXPECT_EQ(full.loadELT, (Sides<double>{67, 70}));
    EXPECT_EQ(full.loadFlow, (Sides<double>{800, 800}));
    // The first flow now lies above the second, so there is no middle to take and 6 is used
    // itself, not 5.5.
    unit.ratingFlow(firstFlow) = 6;
    unit.eat[3].point = {0, 75};
    const TestConditions partly = defaultTestConditions(unit);
    EXPECT_EQ(partly.sourceFlow, (Sides<double>{6, 6}));
    // A temperature of 0 means that the point is absent, so the cooling side starts from the
    // remaining points, at 64 instead of 67.
    EXPECT_EQ(partly.loadELT, (Sides<double>{64, 70}));
}

// As calculated by the program: guards against change.
TEST(PerformanceFit, showsCoefficientsForMetricUnits)
{
    coefficients english;
    english.capacity[1] = {1, 0};
    english.watts[2] = {1, 0};
    // Clears the constant terms, so that a single power contributes to each curve for cooling and
    // its conversion can be followed.
    english.capacityCorrection[0] = english.wattsCorrection[0] = {0, 0};
    english.capacityCorrection[3] = {1, 0};
    english.wattsCorrection[2] = {1, 1};
    const coefficients metric = DisplayCoefficientsMetric(english);
    const auto forCooling = [](const auto &curve) {
        std::vector<double> values;
        for (const auto &power : curve)
            values.push_back(power[cooling]);
        return values;
    };
    EXPECT_EQ(forCooling(metric.capacity), (std::vector<double>{9.382, 0.528, 0}));
    EXPECT_EQ(forCooling(metric.watts), (std::vector<double>{1021.43, 114.97, 3.236}));
    // With °F = 32 + 1.8 °C, the cube expands to 32³ = 32768, 3 * 32² * 1.8 = 5529.6, 3 * 32 *
    // 1.8² = 311.04 and 1.8³ = 5.832. A coefficient thus spreads to all lower powers.
    EXPECT_EQ(forCooling(metric.capacityCorrection), (std::vector<double>{32768, 5529.6, 311.04, 5.832}));
    EXPECT_EQ(metric.wattsCorrection[1], (Sides<double>{115.2, 114.97}));
    // The correction for flow must come through the conversion unchanged.
    EXPECT_EQ(metric.capacityFlowCorrection, english.capacityFlowCorrection);
}
