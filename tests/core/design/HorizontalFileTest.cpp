/*
 * Checks that a horizontal design survives being saved and opened, and that shortened or
 * relabelled files stand in for those of earlier versions. The tests save a design through the
 * fixture, cut or change lines by their number, open the result and compare inputs, results and
 * basis. The basis tells whether stored results still belong to the inputs. Files of defaults,
 * which start a new design, go through their own pair of functions. Because lines are addressed by
 * number, the tests depend on the order of the file and on the sample design.
 */
#include "DesignFileFixture.h"

#include "core/design/LengthMode.h"
#include "core/design/horizontal/TrenchRules.h"
#include "support/ProgramFolder.h"
#include "support/Results.h"
#include "support/SavedText.h"

// Returns a design in which neighbouring lines of the file have different values.
static HorizontalDocument design()
{
    HorizontalDocument document;
    document.calculatedWith = {"inputs", "loads", "curves"};
    document.projectName = "Library";
    document.currentDate = {2012, 10, 30};
    document.projectStartDate = {2012, 11, 1};
    // The two lines of this text take two lines of the file, which `head` counts.
    document.comments = "North field\r\nsecond draft";
    document.designerEmail = "a@example.org";
    document.inletTemp = {88.5, 41};
    document.extraKW = {1, 2, 3, 4, 5, 6, 7};
    document.fluid = {.fluidType = fluidNamedByUser, .fluidName = "Brine, cold", .percentAntifreeze = 20,
                      .percentByWeight = false, .freezePoint = 15, .specificHeat = 0.95, .fluidDensity = 64,
                      .fluidDesignTemperature = 30, .automaticEntry = true};
    document.soilType = 8;
    document.extremeTemperatureDay = {210, 28};
    document.pipeSizeIndex = 5;
    document.pipeTypeIndex = 4;
    document.trenchConfiguration = threeColumns;
    document.pipesPerTrench = 6;
    document.numberOfTrenches = 9;
    // Nine trenches at 14 take up the 126 across the field that is set below. Tests that derive
    // the number of trenches from the field rely on this.
    document.trenchDimension = {14, 7, 30};
    document.offsetPipes = true;
    document.slabPipeLines = 5;
    document.activeSeries = "MakerSeries";
    document.workingZoneFile = "library.zon";
    document.workingZoneDirectory = "/zones";
    document.linkType = "frmZoneManage";
    document.hybridPercent = {25, 10};
    document.peakOnly = {true, false};
    document.tower = {.coolingRange = 10, .condenserCapacity = 60, .coolingTowerFlowRate = 12,
                      .coolingTowerHours = 500};
    changeResults(document, [](auto &results) {
        results.annualGroundLoad = -800;
        results.unreducedPeakLoad = {180, 96};
        results.peakDemand = {9, 8};
        results.pumpCOP = {4.4, 3.8};
        results.systemCOP = {4.1, 3.5};
        results.systemFlowRate = {27.5, 22};
        results.temperaturePenalty = {2.1, -1.4};
        results.totalPipeLength = {3200, 1200};
        results.leastCondenserCapacity = 55;
        results.boilerCapacity = 12;
        results.requiredLength = {3161.017772, 1161.4};
        results.groundResistance = {0.3, 1.1, 3.73849e-05};
        // These three differ from the 9 trenches, 6 pipes and 126 of the inputs, so a test can
        // tell whether a result was read from the file or worked out from the inputs.
        results.trenches = 12;
        results.pipesPerTrench = 4;
        results.fieldLength = 168;
        results.totalCapacity = {194.4, 120};
        results.annualLoadTonHours = {9000, 7000};
    });
    document.fieldArea = {126, 350.5};
    document.slabThermalResistance = 0.4;
    document.airSpaceTemperature = {51, 52, 53, 54, 55, 56, 57, 58, 57.5, 56.5, 55.5, 59};
    document.fileValues.reservedFlowPairA = {1, 2};
    document.fileValues.reservedFlowPairB = {3, 4};
    document.fileValues.reservedSideValue = {5, 6};
    document.fileValues.reservedSideResult = {7, 8};
    return document;
}

// Number of lines above the numbered part of the file. Line n of that part is `head + n` counted
// from 1, and index `head + n - 1` in a list. Another line of comments in design() raises this by
// one.
constexpr int head = 17 + 2; // including two lines of comments

struct HorizontalFile : DesignFileFixture<HorizontalDocument> {
    HorizontalFile() : DesignFileFixture(design()) {}
};

TEST_F(HorizontalFile, holdsEachValueOnItsLine)
{
    saved();
    // The stored file fixes the order and the format of the lines. Since neighbouring values
    // differ, two swapped lines show up as a difference.
    EXPECT_EQ(textBelowVersion(path), textBelowVersion(FIXTURES "/trenches.kvn"));
}

TEST_F(HorizontalFile, givesTheSameDesignBack)
{
    const QStringList lines = saved();
    const HorizontalDocument document = opened(lines);
    EXPECT_EQ(document.comments, "North field\r\nsecond draft");
    EXPECT_TRUE(document.hasZoneFile());
    saveKVNFile(document, path);
    // Comparing the second file with the first covers each value that the file holds, without a
    // check for each field.
    EXPECT_EQ(readLines(path), lines);
}

TEST_F(HorizontalFile, peakOnlyIsAnInputOnlyWithATowerOrBoiler)
{
    for (const double share : {0, 25}) {
        HorizontalDocument document = design();
        document.hybridPercent = {share, 0};
        const Basis before = basisOf(document, document);
        // The sample has this set for cooling, so clearing it is a real change. With a share of 0
        // it has no effect on the calculation and the results must stay current.
        document.peakOnly = {};
        EXPECT_EQ(basisOf(document, document) != before, share != 0);
    }
}

TEST_F(HorizontalFile, ofAnOlderVersionGetsTheMissingValues)
{
    // Drops the lines that this version did not have yet. The values expected below are therefore
    // either defaults, such as 60 where the sample has 52, or derived from lines that are left.
    QStringList lines = saved().mid(0, head + 76);
    lines[0] = "Korvane Data File Version 7.2";
    HorizontalDocument document = opened(lines);
    EXPECT_EQ(document.pipeSizeIndex, 5);
    EXPECT_EQ(document.fieldArea[acrossTrenches], 9 * 14);
    // The required length of 3161.017772 spread over 54 pipes gives 58.537.
    EXPECT_NEAR(document.fieldArea[alongTrench], 58.54, 0.01); // as calculated for 9 trenches with 6 pipes each
    EXPECT_EQ(document.inletTemp, (Sides<double>{88.5, 41}));
    EXPECT_EQ(document.airSpaceTemperature[1], 60);
    EXPECT_FALSE(document.fluid.automaticEntry);

    const ProgramFolder program; // its folder "zones" also has a file of this name
    document.designFile = folder.filePath("library.kvn");
    // Both places hold a file of the same name, and the saved folder is a third one. The folder of
    // the design file has to win and to be stored in the document.
    for (const QString &place : {folder.path(), program.path("zones")})
        writeFile(place + "/library.zon", {});
    EXPECT_TRUE(findZoneFileAndStorePlace(document));
    EXPECT_EQ(document.workingZoneDirectory, folder.path());

    lines = lines.mid(0, head + 71);
    lines[0] = "Korvane Data File Version 5.0";
    document = opened(lines);
    // The line of the pipe size still says 5 and was read as 5 above. Under this version it comes
    // out as 8, and soil 8 as 3.
    EXPECT_EQ(document.pipeSizeIndex, 8);
    EXPECT_EQ(document.soilType, 3);
    EXPECT_TRUE(document.fluid.percentByWeight);
}

TEST_F(HorizontalFile, keepsWhatCouldBeReadOfADamagedOne)
{
    // The two days stand before both places and must be read. The sample has three columns, so a
    // single column shows that the default stayed in place of the damaged value.
    openDamaged({head + 27, head + 32}, [](const HorizontalDocument &document) { // pipe size, trench configuration
        EXPECT_EQ(document.extremeTemperatureDay, (Sides<double>{210, 28}));
        EXPECT_EQ(document.trenchConfiguration, singleColumn);
    });
}

TEST_F(HorizontalFile, ofASlabHoldsNoTrenches)
{
    HorizontalDocument slab(true);
    slab.slabPipeLines = 40;
    saveKVNFile(slab, path);
    // Starts as trenches and must become a slab by what the file says.
    HorizontalDocument again;
    openKVNFile(again, path);
    EXPECT_EQ(again.slabPipeLines, 40);
    // The tolerance allows for a value rounded to three decimals in the file.
    EXPECT_NEAR(again.slabThermalResistance, slab.slabThermalResistance, 5e-4);

    saveINIFile(design(), path);
    // The document is still a slab here, so it must not take over the 6 offset pipes of the
    // trenches in these defaults.
    readINIFile(again, path);
    EXPECT_EQ(again.pipesPerTrench, 1);
    EXPECT_FALSE(again.offsetPipes);
}

TEST_F(HorizontalFile, opensAsTheSlabOrTrenchesThatItWasWithItsResults)
{
    for (const bool slab : {false, true}) {
        HorizontalDocument written(slab);
        // Marks the results as current, so that resultsBelong() fails if opening changes any input
        // of the basis.
        written.calculatedWith = basisOf(written, written);
        saveKVNFile(written, path);
        for (const bool unlessTold : {false, true}) {
            // The document is first created as either kind, and the file must override this choice
            // in both cases.
            HorizontalDocument read(unlessTold);
            openKVNFile(read, path);
            EXPECT_EQ(read.energySlabMode, slab);
            EXPECT_TRUE(resultsBelong(read));
        }
    }
}

TEST_F(HorizontalFile, ofAnEarlierVersionOpensAsAskedButHasCurrentResultsOnlyAsTrenches)
{
    HorizontalDocument written = design();
    written.calculatedWith = basisOf(written, written);
    saveKVNFile(written, path);
    const QStringList lines = readLines(path);
    writeFile(path, encodeLines(lines.first(head + 110))); // without the lines from energySlabMode on
    for (const bool slab : {false, true}) {
        HorizontalDocument read(slab);
        openKVNFile(read, path);
        // Without its line in the file, the kind stays as the document was created. Opened as a
        // slab, the design has other inputs than the trenches that were calculated, so its results
        // are no longer current.
        EXPECT_EQ(read.energySlabMode, slab);
        EXPECT_EQ(read.pipesPerTrench, slab ? 1 : written.pipesPerTrench);
        EXPECT_EQ(resultsBelong(read), !slab);
    }
}

TEST_F(HorizontalFile, ofAFixedFieldRemembersItsCoil)
{
    HorizontalDocument written = design();
    applyConfigurationPreset(written, lyingCoil);
    // Taken before the switch to a given field, to compare with the basis after the way back.
    const Basis coils = basisOf(written, written);
    switchFixedArea(written, true);
    saveKVNFile(written, path);
    const QStringList lines = readLines(path);
    EXPECT_EQ(lines.mid(head + 113, 2), (QStringList{"4", "36"})); // a lying coil in a trench of 36 in.
    HorizontalDocument read = opened(lines);
    switchFixedArea(read, false);
    EXPECT_EQ(read.trenchConfiguration, lyingCoil);
    EXPECT_EQ(basisOf(read, read), coils); // so results from before the given field are current again

    // Without these two lines nothing is known of the coil, and the field returns to a single
    // column.
    HorizontalDocument older = opened(lines.first(head + 113));
    switchFixedArea(older, false);
    EXPECT_EQ(older.trenchConfiguration, singleColumn);
}

TEST_F(HorizontalFile, ofAFixedFieldRemembersItsTypedArea)
{
    HorizontalDocument written;
    switchFixedArea(written, true);
    written.fieldArea = {25, 300}; // room for only one trench
    saveKVNFile(written, path);
    HorizontalDocument read;
    openKVNFile(read, path);
    switchFixedArea(read, false);
    // The one trench that fits takes 20 of the 25, and the sized field is just as wide as its
    // trenches.
    EXPECT_EQ(read.fieldArea[acrossTrenches], 20);
    read.fieldArea[alongTrench] = 211; // as Calculate sets it
    switchFixedArea(read, true);
    // The typed area must come back whole, although both of its sides were overwritten while the
    // field was sized.
    EXPECT_EQ(read.fieldArea, written.fieldArea);
}

TEST_F(HorizontalFile, ofDefaultsStartsTheNextDesign)
{
    HorizontalDocument last = design();
    last.inletTemp = {87, 42};
    switchFixedLength(last, true);
    saveINIFile(last, path);
    EXPECT_EQ(readLines(path).mid(66, 2), (QStringList{"59", "1"}));
    HorizontalDocument next;
    readINIFile(next, path);
    EXPECT_EQ(next.pipeSizeIndex, 5);
    EXPECT_EQ(next.inletTemp, (Sides<double>{87, 42}));
    EXPECT_EQ(next.tower.coolingRange, next.warming[cooling]);
    EXPECT_EQ(next.fieldArea[1], 350.5);
    // The field is 126 wide and a trench takes 14.
    EXPECT_EQ(next.numberOfTrenches, 9); // as many as the given field holds

    writeFile(path, encodeLines(readLines(path).mid(0, 30)));
    HorizontalDocument untouched;
    EXPECT_THROW(readINIFile(untouched, path), RuntimeError);
    // A failed reading of defaults leaves the pipe size alone, whereas a damaged design file keeps
    // what could be read.
    EXPECT_EQ(untouched.pipeSizeIndex, HorizontalDocument().pipeSizeIndex);

    saveINIFile(HorizontalDocument(), path); // its field is only as wide as one trench
    HorizontalDocument slab(true);
    readINIFile(slab, path);
    EXPECT_EQ(slab.slabPipeLines, 6);

    last.extremeTemperatureDay = {228.075, 45.615}; // as a slab of an earlier version saved them
    saveINIFile(last, path);
    HorizontalDocument trenches;
    readINIFile(trenches, path);
    // The saved design has 6 pipes per trench and the two fractional days. The new one must take
    // neither.
    EXPECT_EQ(trenches.pipesPerTrench, 1);
    EXPECT_EQ(trenches.extremeTemperatureDay, HorizontalDocument().extremeTemperatureDay);
}

TEST_F(HorizontalFile, ofASlabKeepsItsTypedResistance)
{
    HorizontalDocument slab(true), read(true);
    // The value must be kept as typed and not be mistaken for an untouched default.
    slab.slabThermalResistance = 0.153; // earlier versions saved this value for slabs that were never changed
    saveKVNFile(slab, path);
    openKVNFile(read, path);
    EXPECT_EQ(read.slabThermalResistance, 0.153);
}

// Files of earlier versions lack the field that was sized. It is the present one if its trenches still have the length
// that was calculated.
TEST_F(HorizontalFile, ofAnEarlierVersionKnowsTheSizedFieldWhileItsLengthFits)
{
    const auto earlier = [this](const HorizontalDocument &written) {
        saveKVNFile(written, path);
        // Leaves out the lines that describe the sized field, so what the results say about it has
        // to be worked out from the inputs.
        return opened(readLines(path).first(head + 108));
    };
    // Kept aside because the straight pipes below get their required length as total. The coil
    // needs its longer pipe again.
    const Sides<double> ofCoils = design().results.totalPipeLength;
    HorizontalDocument written = design();
    changeResults(written, [](auto &results) { results.totalPipeLength = results.requiredLength; });
    // This is 58.40 ft, while 3161.017772 / 54 gives 58.54. The comparison has to allow for such
    // rounding, or the field would count as changed.
    written.fieldArea[alongTrench] = 17.8 / 0.3048; // 58.54 ft as a box shows them in metres
    const HorizontalResults results = earlier(written).results;
    EXPECT_EQ(results.pipesPerTrench, 6);
    EXPECT_EQ(results.trenches, 9);
    EXPECT_EQ(results.fieldLength, 126);
    // With 27 pipes the calculated length would be 117.1 each. The trenches of 58.40 ft no longer
    // fit it, so the sized field is unknown.
    written.pipesPerTrench = 3;
    EXPECT_FALSE(earlier(written).results.isFieldKnown());

    applyConfigurationPreset(written, lyingCoil);
    changeResults(written, [&](auto &results) { results.totalPipeLength = ofCoils; });
    // The 3200 of coiled pipe over 9 trenches is 355.6. Opening turns this into the length of
    // trench, 3161.017772 / 9 = 351.2.
    written.fieldArea[alongTrench] = 355.6; // a ninth of the coiled pipe, as earlier versions saved it
    const HorizontalDocument coil = earlier(written);
    EXPECT_NEAR(coil.fieldArea[alongTrench], 3161.017772 / 9, 1e-9);
    EXPECT_EQ(coil.results.pipesPerTrench, 1);
    written.fixedLengthMode = true;
    // For a fixed length, the typed length needs the same conversion, or the old one would return
    // later.
    EXPECT_NEAR(earlier(written).typedArea[alongTrench].value(), 3161.017772 / 9, 1e-9);
}

TEST_F(HorizontalFile, ofAnEarlierVersionHasNoResultsIfItWasNeverCalculated)
{
    QStringList lines = saved().first(head + 108);
    // A file that was never calculated has ones in these lines. They must be read as no results
    // and not as a load or COP of 1.
    for (const int line : {50, 51, 52, 53, 54, 56}) // from the peak load to the length
        lines[head + line - 1] = "1,1";
    const HorizontalResults results = opened(lines).results;
    EXPECT_EQ(results.peakLoad, Sides<double>{});
    EXPECT_EQ(results.seasonalCOP, Sides<double>{});
    EXPECT_EQ(results.trenches, 9);
}
