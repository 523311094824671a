/*
 * Writes a filled-in surface water design and reads it back whole, shortened, damaged and as
 * defaults. lake() supplies the design, the fixture saves and opens it, and some tests edit the
 * saved lines by index. These indexes count from head, so a change to the number of comment lines
 * in lake() has to be matched there. A damaged design file still gives what could be read, while a
 * shortened defaults file is refused as a whole.
 */
#include "DesignFileFixture.h"

#include "core/design/surfacewater/SurfaceWaterDocument.h"
#include "support/Results.h"
#include "support/SavedText.h"

// Returns a design in which neighbouring lines of the file have different values.
static SurfaceWaterDocument lake()
{
    SurfaceWaterDocument document;
    document.calculatedWith = {"inputs", "loads", "curves"};
    document.projectName = "Boathouse";
    document.currentDate = {2012, 10, 30};
    document.projectStartDate = {2012, 11, 1};
    document.comments = "South shore\r\nsecond draft";
    document.designerEmail = "a@example.org";
    document.extraKW = {1, 2, 3};
    document.fluid = {.fluidType = propyleneGlycol, .percentAntifreeze = 12.9, .percentByWeight = false,
                      .freezePoint = 25, .specificHeat = 0.9816, .fluidDensity = 63.21, .fluidDesignTemperature = 30,
                      .automaticEntry = true};
    document.airTemperatureSwing = 0; // the ground is then as warm in each season, and no number needs rounding
    document.soilType = wetSoil;
    document.loopStyle = slinkyCircuits;
    document.loopPipeSize = 5;
    document.parallelLoops = {8, 6};
    document.loopHeadLoss = {1.5, 2.25};
    // Filled by position, so the values must follow the order of the fields: 2 lines of pipe size
    // 8 with the coefficients 0.014 and 0.0019, then 60 in water and 40 in soil.
    document.headers = {
        {{2, 8, 0.014, 0.0019, {60, 40}, {2, 2.5}, {71, 36}}, {3, 7, 0.013, 0.0018, {20, 0}, {1, 1.5}, {72, 37}}}};
    document.surfaceWaterType = WaterType::Reservoir;
    document.activeSeries = "MakerSeries";
    document.workingZoneFile = "boathouse.zon";
    document.workingZoneDirectory = "/zones";
    document.reservedFileValue = 9;
    document.linkType = "frmAvgBlock";
    changeResults(document, [](auto &results) {
        results.peakLoad = {120, 96};
        results.peakDemand = {9, 8};
        results.pumpCOP = {4.4, 3.8};
        results.systemCOP = {4.1, 3.5};
        results.systemFlowRate = {27.5, 22};
        results.approachTemp = {2.1, -1.4};
        results.loopLoss = {3.5, 4.5};
        results.totalLength = {3397.2, 3811.5};
        results.maxParallelLoops = {10, 7};
        results.headerLoss = {4, 5};
        results.totalCapacity = {130, 110};
        results.annualLoadTonHours = {9000, 7000};
    });
    return document;
}

struct SurfaceWaterFile : DesignFileFixture<SurfaceWaterDocument> {
    SurfaceWaterFile() : DesignFileFixture(lake()) {}
};

constexpr int head = 17 + 2; // including two lines of comments

TEST_F(SurfaceWaterFile, holdsEachValueOnItsLine)
{
    saved();
    EXPECT_EQ(textBelowVersion(path), textBelowVersion(FIXTURES "/pond.kvn"));
}

TEST_F(SurfaceWaterFile, givesTheSameDesignBack)
{
    const QStringList lines = saved();
    const SurfaceWaterDocument document = opened(lines);
    EXPECT_EQ(document.comments, "South shore\r\nsecond draft");
    EXPECT_TRUE(document.hasZoneFile());
    // lake() doesn't set this; heating is the longer side, with 3811.5 against 3397.2.
    EXPECT_EQ(document.results.heatCoolIndex, heating);
    // Saving what was opened must give identical lines, which also catches fields that the checks
    // above don't name.
    saveKVNFile(document, path);
    EXPECT_EQ(readLines(path), lines);
}

TEST_F(SurfaceWaterFile, ofAnOlderVersionGetsTheMissingValues)
{
    // The cut drops lines that the older version lacks, so percentByWeight comes back as true
    // although lake() saved false.
    QStringList lines = saved().mid(0, head + 89);
    lines[0] = "Korvane Data File Version 6.1";
    lines[head + 9] = lines[head + 71] = "0"; // no primary header line and no circuit
    lines[head + 53] = "1"; // older lists of pipe sizes begin with 3/4 in.
    SurfaceWaterDocument document = opened(lines);
    // The 1 becomes 4, a shift of 3 that also turns the untouched header size 8 into 11.
    EXPECT_EQ(document.loopPipeSize, 4);
    EXPECT_EQ(document.headers[0].headerPipeSize, 11);
    EXPECT_EQ(document.headers[0].headerLines, 1);
    EXPECT_EQ(document.parallelLoops, (Sides<int>{1, 6}));
    EXPECT_EQ(document.fluid.freezePoint, 25);
    EXPECT_TRUE(document.fluid.percentByWeight);
    EXPECT_FALSE(document.fluid.automaticEntry);

    lines[0] = "Korvane Data File Version 1.5";
    // Two lines fewer and a still older version: no link is read, and the freezing point is 32
    // instead of 25.
    document = opened(lines.mid(0, head + 87));
    EXPECT_EQ(document.linkType, "");
    EXPECT_EQ(document.fluid.freezePoint, 32);
}

TEST_F(SurfaceWaterFile, keepsWhatCouldBeReadOfADamagedOne)
{
    // These numbers count from one: the pipe size is index head + 53 in the test above. Its saved
    // 5 is lost and 4 takes its place, while the branch length of 20 still arrives.
    openDamaged({head + 51, head + 54}, [](const SurfaceWaterDocument &document) { // lines of soil type and pipe size
        EXPECT_EQ(document.headers[1].headerLength[0], 20);
        EXPECT_EQ(document.loopPipeSize, 4);
    });
}

TEST_F(SurfaceWaterFile, ofDefaultsStartsTheNextDesign)
{
    SurfaceWaterDocument last = lake();
    last.fluid.percentByWeight = true;
    saveINIFile(last, path);
    EXPECT_EQ(readLines(path).value(33), "80");
    EXPECT_EQ(readLines(path).mid(42, 2), (QStringList{"30", "1"}));
    SurfaceWaterDocument next;
    readINIFile(next, path);
    EXPECT_EQ(next.loopPipeSize, 5);
    EXPECT_EQ(next.surfaceWaterType, WaterType::Reservoir);
    EXPECT_EQ(next.headers[0].headerPipeSize, SurfaceWaterDocument().headers[0].headerPipeSize); // isn't a default
    EXPECT_EQ(next.fluid.freezePoint, 25); // follows from 12.9 % of propylene glycol

    // 32 lines end before index 33, which was checked above. The refusal must leave the document
    // unchanged, or a new design would start with half of the defaults.
    writeFile(path, encodeLines(readLines(path).mid(0, 32)));
    SurfaceWaterDocument untouched;
    EXPECT_THROW(readINIFile(untouched, path), RuntimeError);
    EXPECT_EQ(untouched.loopPipeSize, SurfaceWaterDocument().loopPipeSize);
}
