/*
 * Saves borehole designs to temporary files, reopens them and checks what survives, what is
 * replaced and what is refused. Design files carry a project with its results, while the INI file
 * carries inputs that serve as defaults for new designs. Most of the file tests save the filled
 * document of the fixture, in some cases alter the saved text, and open the result in another
 * document. The remaining tests check work on a document itself: resistances, soil averages, the
 * fit of the pipes and the search for a grid file.
 */
#include "DesignFileFixture.h"

#include "core/design/LengthMode.h"
#include "core/design/borehole/BorePattern.h"
#include "core/design/borehole/BoreholeDocument.h"
#include "core/design/borehole/BoreholeResistance.h"
#include "core/design/borehole/SoilLayers.h"
#include "support/ProgramFolder.h"
#include "support/Results.h"
#include "support/SavedText.h"

#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

// The number of lines that older files have, too. The next line says what the results were calculated with.
static constexpr int olderLines = 107;

// GoogleTest builds a new fixture object for each test, and QTemporaryDir deletes its folder when
// it is destroyed. So the tests can share names such as a.kvn without seeing each other's files.
class BoreholeFile : public testing::Test
{
protected:
    QString path(const char *name) const { return folder.filePath(name); }
    static QByteArray read(const QString &path)
    {
        QFile file(path);
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        return file.readAll();
    }
    // Returns a document whose values differ from those of a new one, and in neighbouring lines of the file.
    static BoreholeDocument library()
    {
        BoreholeDocument d;
        d.calculatedWith = {"inputs", "loads", "curves"};
        d.projectName = "Library, east\nwing";
        d.designerName = "Ines Müller";
        d.designerPhone = "555-1";
        d.designerEmail = "ines@example.org";
        d.currentDate = QDate(2012, 10, 30);
        d.projectStartDate = QDate(2012, 11, 1);
        d.clientName = "City Council";
        d.addressLine1 = "1 Main St";
        d.addressLine2 = "Floor 2";
        d.city = "Harbour";
        d.state = "ME";
        d.zip = "04401";
        d.country = "USA";
        d.phone = "555-2";
        d.fax = "555-3";
        d.email = "council@example.org";
        d.comments = "two\r\nlines";
        d.inletTemp = {85, 45};
        d.extraKW = {1.8, 1.49142, 0.5, 0.1, 0.2, 0.3, 0.4};
        d.pumpMotorEfficiency = 82;
        d.coolingTowerMotorEfficiency = {83, 84};
        d.flowRate = 2.75;
        d.fluid = {.fluidType = fluidNamedByUser, .fluidName = "Brine, 20 %", .percentAntifreeze = 21.5,
                   .percentByWeight = false, .freezePoint = 15, .specificHeat = 0.93, .fluidDensity = 65.1,
                   .fluidDesignTemperature = 40, .automaticEntry = true};
        d.groundTemperature = 58;
        d.soilType = 4;
        d.pipeSizeIndex = 5;
        d.pipeTypeIndex = 20;
        d.uTubeConfiguration = doubleUTube;
        d.pipePlacement = alongOuterWall;
        d.boreholeResistance = 0.1573;
        d.pileGroutConductivity = 1.2;
        d.patternRows = {6, 4};
        d.numberOfBoreholes = 24;
        d.fixedLengthMode = d.fixedBySimulation = true;
        // The temperatures of the given field differ from inletTemp above, so a test can tell
        // which of the two a file has kept.
        d.givenFieldTemps = {{88.123456789, 41.5}, {95, 34}};
        d.activeSeries = "MakerSeries";
        d.workingZoneFile = "Library.zon";
        d.workingZoneDirectory = "/zones";
        d.linkType = "frmZoneManage";
        changeResults(d, [](auto &results) {
            results.peakLoad = {120, 96};
            results.peakDemand = {9, 8};
            results.totalCapacity = {130, 110};
            results.pumpCOP = {4.4, 3.8};
            results.systemCOP = {4.1, 3.5};
            results.systemFlowRate = {27.5, 22};
            results.temperaturePenalty = {2.1, -1.4};
            results.totalLength = {5150.4, 3916.8};
            results.annualLoadTonHours = {9000, 7000};
            results.leastCondenserCapacity = 55;
            results.boilerCapacity = 12;
        });
        d.hybridPercent = {25, 0};
        d.tower = {.coolingRange = 10, .condenserCapacity = 60, .coolingTowerFlowRate = 12, .coolingTowerHours = 500};
        d.peakOnly = {true, false};
        d.soilLayers = {{0, "Fill", 35, {0, "", 0.86, 0.61, 0, 0}}, {0, "Sand", 60, {1, "", 1.5, 2, 3, 0}}};
        return d;
    }

    QTemporaryDir folder;
};

TEST_F(BoreholeFile, OfAnEarlierVersionOpensWithoutItsNegativeCoolingRange)
{
    BoreholeDocument saved = library(), opened;
    // The condenser capacity is a valid value among negative ones, so it shows that opening the
    // file doesn't reset the whole tower.
    saved.tower = {.coolingRange = -58, .condenserCapacity = 60, .coolingTowerFlowRate = -2};
    saveKVNFile(saved, path("a.kvn"));
    openKVNFile(opened, path("a.kvn"));
    EXPECT_EQ(opened.tower.coolingRange, 0);
    EXPECT_EQ(opened.tower.coolingTowerFlowRate, 0);
    EXPECT_EQ(opened.tower.condenserCapacity, 60);
}

TEST_F(BoreholeFile, SavesADesignThatReopensAsItWas)
{
    const BoreholeDocument saved = library();
    saveKVNFile(saved, path("a.kvn"));
    EXPECT_EQ(readLines(path("a.kvn"))[0], "Korvane Data File Version " KORVANE_VERSION);
    // Compares all the text below the version with a stored file. A change to the format or to a
    // value in library() therefore needs a new bores.kvn.
    EXPECT_EQ(textBelowVersion(path("a.kvn")), textBelowVersion(FIXTURES "/bores.kvn"));
    BoreholeDocument d;
    openKVNFile(d, path("a.kvn"));
    EXPECT_EQ(d.projectName, "Library, east wing");
    EXPECT_EQ(d.comments, saved.comments);
    EXPECT_EQ(d.inletTemp, saved.inletTemp);
    EXPECT_EQ(d.ratingTemps(), saved.ratingTemps());
    EXPECT_EQ(d.fluid, saved.fluid);
    EXPECT_EQ(d.patternRows, saved.patternRows);
    EXPECT_EQ(d.boreholeResistance, saved.boreholeResistance);
    EXPECT_EQ(d.results.totalLength, saved.results.totalLength);
    EXPECT_EQ(d.results.heatCoolIndex, cooling);
    EXPECT_EQ(d.soilLayers.size(), 2u);
    EXPECT_EQ(d.soilLayers[1].soilType.thermalDiffusivity, 2);

    // Saving what was read must give the same bytes, which also covers saved fields without a
    // check above.
    saveKVNFile(d, path("b.kvn"));
    EXPECT_EQ(read(path("b.kvn")), read(path("a.kvn")));
}

TEST_F(BoreholeFile, TellsWhetherItsResultsBelongToItsInputs)
{
    // Stores the basis first and sets the separation after it, so that a separation other than the
    // usual one acts as a later edit. The conductivity of 1/3 has no finite decimal form, so the
    // file can only hold it rounded, and the basis of the reopened design must match all the same.
    const auto reopened = [this](double separation, TimeMode timeMode) {
        BoreholeDocument d = library();
        d.timeModeValue = timeMode;
        d.soilConductivity = 1 / 3.0;
        d.calculatedWith = basisOf(d, d);
        d.boreSeparation = separation;
        saveKVNFile(d, path("a.kvn"));
        BoreholeDocument read;
        openKVNFile(read, path("a.kvn"));
        return resultsBelong(read);
    };
    const double unchanged = library().boreSeparation;
    EXPECT_FALSE(reopened(unchanged + 5, TimeMode::DesignDay)); // an edit after the calculation
    EXPECT_FALSE(reopened(unchanged, TimeMode::Monthly)); // the file has no lines for results of a simulation
    // Comes last because the file it leaves, whose results belong to its inputs, is altered below.
    EXPECT_TRUE(reopened(unchanged, TimeMode::DesignDay));

    QStringList lines = readLines(path("a.kvn"));
    // Index 107 is the 108th line, the first one beyond those of older files. Without a matching
    // basis the results count as out of date, but their values are still read.
    lines[olderLines] = "1"; // as an earlier version wrote it
    writeFile(path("a.kvn"), encodeLines(lines));
    BoreholeDocument earlier;
    openKVNFile(earlier, path("a.kvn"));
    EXPECT_FALSE(resultsBelong(earlier));
    EXPECT_EQ(earlier.results.totalLength, library().results.totalLength);
}

TEST_F(BoreholeFile, KeepsWhichSideFailed)
{
    BoreholeDocument d = library();
    d.calculatedWith = {};
    changeResults(d, [](auto &results) { results.failed = {false, true}; });
    saveKVNFile(d, path("a.kvn"));
    BoreholeDocument read;
    openKVNFile(read, path("a.kvn"));
    EXPECT_EQ(read.results.failed, d.results.failed);
}

TEST_F(BoreholeFile, OpensWithOneRowIfItsBoxWasSavedEmpty)
{
    saveKVNFile(library(), path("a.kvn"));
    QStringList lines = readLines(path("a.kvn"));
    // Finds the line by its text, so the test doesn't depend on its place. The assertion has to
    // stop the test if the line is missing, as the index would be -1.
    const qsizetype rows = lines.indexOf("6,4");
    ASSERT_GE(rows, 0);
    lines[rows] = "0,4";
    writeFile(path("a.kvn"), encodeLines(lines));
    BoreholeDocument read;
    openKVNFile(read, path("a.kvn"));
    EXPECT_EQ(read.patternRows, (std::array{1, 4}));
}

TEST_F(BoreholeFile, RefusesWhatIsCutOrWrong)
{
    saveKVNFile(library(), path("a.kvn"));
    const QStringList lines = readLines(path("a.kvn"));
    // Tries every length from 0 to 106 lines, so that even a cut right after a complete value is
    // refused.
    for (int length = 0; length < olderLines; ++length) {
        writeFile(path("cut.kvn"), encodeLines(lines.first(length)));
        BoreholeDocument d;
        EXPECT_THROW(openKVNFile(d, path("cut.kvn")), RuntimeError) << length;
    }
    // The faults are placed relative to this index. The line at it needs two numbers, so both a
    // letter within the first and a missing second are refused.
    const int body = 19;
    for (const auto &[line, text] : {std::pair(body, "9x,40"), {body, "90"}, {body + 15, "8"}, {body + 17, "sixty"},
                                     {0, "Korvane Data File Version 8.1"}, {0, "no version"}}) {
        QStringList wrong = lines;
        wrong[line] = text;
        writeFile(path("wrong.kvn"), encodeLines(wrong));
        BoreholeDocument d;
        EXPECT_THROW(openKVNFile(d, path("wrong.kvn")), RuntimeError) << text;
        EXPECT_EQ(d.groundTemperature, BoreholeDocument().groundTemperature); // lines after the faulty one aren't read
        // The version is checked before the project name is read, whereas the other faults come
        // after the name. So a refused design file can leave the document partly filled.
        EXPECT_EQ(d.projectName, line == 0 ? "" : "Library, east wing");
    }

    QStringList endless = lines;
    endless[body + 28] = "1E5"; // years; the hours of so many would fill the memory
    writeFile(path("endless.kvn"), encodeLines(endless));
    BoreholeDocument d;
    EXPECT_THROW(openKVNFile(d, path("endless.kvn")), RuntimeError);
    EXPECT_EQ(d.numberOfYears, BoreholeDocument().numberOfYears);
}

TEST_F(BoreholeFile, KeepsInputsAsDefaults)
{
    BoreholeDocument last = library();
    last.fixedBySimulation = false; // the user has fixed the length
    last.fixedBoreLength = 720;
    saveINIFile(last, path("kvnbh.ini"));
    BoreholeDocument d;
    readINIFile(d, path("kvnbh.ini"));
    EXPECT_EQ(d.inletTemp, (Sides<double>{85, 45})); // the typed temperatures, not those of the given field
    EXPECT_EQ(d.groundTemperature, 58);
    EXPECT_EQ(d.designerName, "Ines Müller");
    // The name, the pattern of 6 by 4 and the fixed length belong to one project, so the next
    // design starts without them.
    EXPECT_EQ(d.projectName, "");
    EXPECT_EQ(d.patternRows, (std::array{1, 1}));
    EXPECT_FALSE(d.fixedLengthMode);
    EXPECT_EQ(d.ratingTemps(), d.inletTemp);
    EXPECT_EQ(boreLength(d), boreLength(BoreholeDocument())); // not that of the last project

    // The first 200 bytes are too few. Unlike a refused design file, this one must leave the
    // temperatures of the document as they were.
    writeFile(path("kvnbh.ini"), read(path("kvnbh.ini")).first(200));
    BoreholeDocument untouched;
    EXPECT_THROW(readINIFile(untouched, path("kvnbh.ini")), RuntimeError);
    EXPECT_EQ(untouched.inletTemp, BoreholeDocument().inletTemp);
}

TEST_F(BoreholeFile, OpensAsPilesOrBoresWithTheirMeasuredResistance)
{
    // The same document is read into in both rounds, so opening the file of bores must also switch
    // the pile mode off again.
    BoreholeDocument written, read;
    for (const bool piles : {true, false}) {
        written.energyPileMode = piles;
        // A value unlike the calculated one shows that opening a design doesn't calculate its
        // resistance anew.
        written.boreholeResistance = 0.5;
        written.calculatedWith = basisOf(written, written);
        saveKVNFile(written, path("a.kvn"));
        openKVNFile(read, path("a.kvn"));
        EXPECT_EQ(read.energyPileMode, piles);
        EXPECT_EQ(read.boreholeResistance, 0.5);
        EXPECT_TRUE(resultsBelong(read));
    }
    // After the loop this document describes bores with a resistance of 0.5. Neither is taken over
    // below: the mode is the one set on the reading document beforehand, and the resistance is
    // calculated for that mode.
    saveINIFile(written, path("a.ini"));
    for (const bool piles : {true, false}) { // new designs calculate their resistance
        BoreholeDocument usual;
        usual.energyPileMode = read.energyPileMode = piles;
        readINIFile(read, path("a.ini"));
        updatePipeAndBoreholeResistance(usual);
        EXPECT_NEAR(read.boreholeResistance, usual.boreholeResistance, 5e-4);
    }
}

TEST_F(BoreholeFile, ANewBoreHasNoPipesThatFitOnlyIntoAPile)
{
    BoreholeDocument pile, bore;
    pile.energyPileMode = true;
    pile.uTubeConfiguration = tripleUTube;
    pile.pipeSizeIndex = fiveInchPipe;
    pile.setCatalogueDiameters();
    saveINIFile(pile, path("a.ini"));
    readINIFile(bore, path("a.ini"));
    EXPECT_EQ(bore.uTubeConfiguration, singleUTube);
    EXPECT_EQ(bore.pipeDiameter, BoreholeDocument().pipeDiameter);
    EXPECT_NEAR(bore.boreholeResistance, 0.233, 5e-4);
    BoreholeDocument spoiled; // saved by an earlier version with pipes that don't fit
    spoiled.uTubeConfiguration = tripleUTube;
    spoiled.pipeDiameter = pile.pipeDiameter;
    saveINIFile(spoiled, path("a.ini"));
    readINIFile(bore, path("a.ini"));
    EXPECT_EQ(bore.uTubeConfiguration, singleUTube);
}

// As calculated by the program: guards against change.
TEST(BoreholeResistance, FollowsPipesGroutAndPile)
{
    // The resistance of the pipes, and that of the bore with each placement of the pipes
    const double expected[3][4]{
        {0.1044, 0.2801, 0.2330, 0.1802}, {0.0709, 0.1976, 0.1752, 0.1374}, {0.0569, 0.1615, 0.1492, 0.1184}};
    BoreholeDocument d;
    for (const UTubeConfiguration configuration : {singleUTube, doubleUTube, tripleUTube}) {
        for (const PipePlacement placement : {closeTogether, averagePlacement, alongOuterWall}) {
            d.uTubeConfiguration = configuration;
            d.pipePlacement = placement;
            updatePipeAndBoreholeResistance(d);
            // The enum values serve as indices: the configuration picks the row, and the placement
            // picks the column, after the first one for the pipes. So configuration 0 with
            // placement 1 leads to expected[0][2], which is 0.2330.
            EXPECT_NEAR(d.pipeResistance, expected[d.uTubeConfiguration][0], 5e-5);
            EXPECT_NEAR(d.boreholeResistance, expected[d.uTubeConfiguration][1 + d.pipePlacement], 5e-5);
        }
    }
    d = {};
    d.pipeResistance = 0.2; // typed
    // Keeps the typed resistance of the pipes and adds the share of the bore. For the usual bore
    // that share follows from the table above: 0.2330 - 0.1044 = 0.1286.
    updateBoreholeResistance(d);
    EXPECT_NEAR(d.boreholeResistance, 0.2 + 0.1286, 5e-5);
    d.energyPileMode = true;
    updatePipeAndBoreholeResistance(d);
    EXPECT_NEAR(d.boreholeResistance, 0.3446, 5e-5);
    d.groutConductivity = 3; // of boreholes, so piles ignore it
    d.pileGroutConductivity = 0.8;
    d.cementConductivity = 1.2;
    updatePipeAndBoreholeResistance(d);
    EXPECT_NEAR(d.boreholeResistance, 0.3707, 5e-5);
    d.pipeResistance = 0.2;
    d.pipeDiameter = {1, 0}; // such a pipe can only come from a file
    updatePipeAndBoreholeResistance(d);
    // No resistance can be calculated with a diameter of 0, so the earlier value must stay.
    EXPECT_EQ(d.pipeResistance, 0.2);
}

TEST(SoilInputs, KeepTheirTypeThoughTheirValuesWereRounded)
{
    // The products are about 0.7511 and 0.6028. The match has to allow for rounded values, but
    // 0.77 below is too far from the first to be the same soil.
    SoilInputs soil{.soilConductivity = 1.3 * 0.5777892, .soilDiffusivity = 0.056 * 10.7639104, // 1.3 W/mK, 0.056 m²/d
                    .soilType = heavyDampSoil};
    EXPECT_EQ(soil.matchingSoilType(), heavyDampSoil);
    soil.soilConductivity = 0.77;
    EXPECT_EQ(soil.matchingSoilType(), otherSoil);
}

TEST(GivenField, ReturnsToTheUsualTemperatureWhereItsFileHasNone)
{
    BoreholeDocument design;
    design.inletTemp = {85, 0}; // a side without load in a file of an earlier version
    // Switching on and off again must keep the typed 85, while the 0 gives way to the usual 40.
    switchFixedLength(design, true);
    switchFixedLength(design, false);
    EXPECT_EQ(design.inletTemp, (Sides<double>{85, 40}));
}

TEST(SoilLayers, AreWeightedByTheirThickness)
{
    BoreholeDocument d;
    d.soilLayers = {{0, "Fill", 35, {0, "", 0.8, 0.6, 0, 0}}, {0, "Sand", 105}, {0, "Layer 3"}};
    // The value is a reference into the document, so the layer must be copied before the entry.
    // updateSoilAverages needs both states, the old one as an argument and the new one in the
    // document.
    const auto enter = [&d](int layer, double &value, double entered) {
        const SoilLayer before = d.soilLayers[size_t(layer)];
        value = entered;
        updateSoilAverages(d, layer, before);
    };
    const auto expect = [&d](double conductivity, double diffusivity) {
        EXPECT_DOUBLE_EQ(d.soilConductivity, conductivity);
        EXPECT_DOUBLE_EQ(d.soilDiffusivity, diffusivity);
    };
    SoilLayer &fill = d.soilLayers[0], &sand = d.soilLayers[1];
    // (35 * 0.8 + 105 * 1.2) / 140 = 1.1. The third layer has no values and doesn't count.
    enter(1, sand.soilType.thermalConductivity, 1.2);
    expect(1.1, 0.75); // the diffusivity of the sand is still unknown
    enter(1, sand.soilType.thermalDiffusivity, 1);
    expect(1.1, 0.9);

    d.soilConductivity = 1.5; // typed after a test on the site
    // (35 * 0.8 + 105 * 1) / 140 = 0.95. The typed conductivity stays, as this entry has no effect
    // on the average conductivity.
    enter(0, fill.soilType.thermalDiffusivity, 0.8);
    expect(1.5, 0.95);
    // The layers are now equally thick, which gives (0.8 + 1) / 2 = 0.9. The typed 1.5 outlasts
    // even a new thickness.
    enter(0, fill.thickness, 105);
    expect(1.5, 0.9);
    // Only entering a conductivity replaces the typed one by the average again: (1 + 1.2) / 2 =
    // 1.1.
    enter(0, fill.soilType.thermalConductivity, 1);
    expect(1.1, 0.9);
    d.soilConductivity = 1.5;
    // Moves the sand to index 0, so the references to both layers mustn't be used from here on.
    // The diffusivity becomes that of the sand alone, 1, and the typed conductivity stays.
    removeSoilLayer(d, 0); // removes the fill; the third layer has no values
    expect(1.5, 1);
    // Removes the sand. Nothing is left to average, so both values stay.
    removeSoilLayer(d, 0);
    expect(1.5, 1);
}

TEST(GridFile, OfAProjectThatCameBackIsFoundByItsNameIfItHasTheSameNumberOfBores)
{
    const ProgramFolder program;
    const QString away = "/home/ann/School/Harbour School.txt";
    // With 20 bores the file of that name in the work folder is accepted, and its bare name
    // replaces the path. With 12 the number doesn't match, so the design keeps its path.
    for (const auto &[bores, name] : {std::pair(20, QString("Harbour School.txt")), {12, away}}) {
        BoreholeDocument design;
        design.useExternalGridFile = true;
        design.gridFileName = away;
        design.numberOfBoreholes = bores;
        EXPECT_EQ(bool(findGridFileAndStoreName(design, program.path("work files"))), bores == 20);
        EXPECT_EQ(design.gridFileName, name);
    }
}

TEST(BoreholeResistance, KnowsWhetherThePipesFit)
{
    BoreholeDocument d; // its 1 in. pipes need a hole of 2.63 in.
    // A hole of 2.6 in. passes though it is 0.03 in. too narrow, so the check allows for a small
    // shortfall, but not for 0.13 in.
    for (const auto &[diameter, fits] : {std::pair(2.5, false), {2.6, true}}) {
        d.typedBoreholeDiameter = diameter;
        EXPECT_EQ(pipesInHole(d).fit(), fits);
    }
    // The hole still has the 2.6 in. of the last round, enough for one U-tube but not for three.
    d.uTubeConfiguration = tripleUTube;
    EXPECT_FALSE(pipesInHole(d).fit());
}
