/*
 * Runs a horizontal design through entry, calculation, saving and reopening, both as trenches and
 * as an energy slab. Inputs are entered in the window, and the tests read the results from its
 * labels, its document and the linked loads. Several tests rewrite or cut the saved file between
 * closing and opening, to see what the design takes from it. References to a window or its
 * document are used only until that window is closed.
 */
#include "core/design/ChoiceNames.h"
#include "core/loads/ZoneFile.h"
#include "support/OpenProgram.h"
#include "support/PilesAndSlabs.h"
#include "ui/design/horizontal/frmHZDesign.h"
#include "ui/loads/LoadsWindow.h"

#include <QComboBox>
#include <QLabel>
#include <QMessageBox>
#include <QSlider>

// The example of a horizontal design with its loads, opened as trenches or as an energy slab.
class HorizontalDesign : public OpenProgram
{
protected:
    frmHZDesign &openLawn(bool slab = false)
    {
        // The file itself is turned into a slab before it is opened, so later openings in the same
        // test find a slab as well.
        if (slab)
            saveAsSlab(folder.path("work files/Harbour Lawn.kvn"));
        return dynamic_cast<frmHZDesign &>(openDesign("Harbour Lawn"));
    }
    QString text(frmHZDesign &window, const char *name) { return child<QLabel>(window, name).text(); }
};

TEST_F(HorizontalDesign, FindsTheTemperaturesOfAFixedFieldAndReturnsToTheDesignedOnes)
{
    frmHZDesign &window = openLawn();
    const HorizontalDocument &document = window.document();
    // This is a copy, because the document changes with each calculation and the designed
    // temperatures are compared at the end.
    const Sides<double> designed = document.ratingTemps();
    const QString length = text(window, "CATotalLengthLabel(1)");
    click(window, "PAConfigurationOption(4)");
    EXPECT_EQ(text(window, "CATotalLengthLabel(1)"), length); // still the length from the last calculation
    click(window, "PALengthModeOption(0)");
    // Fixing the length replaces the configuration that was just picked by a single column, and
    // its option is no longer shown.
    EXPECT_EQ(document.trenchConfiguration, singleColumn);
    EXPECT_FALSE(child(window, "PAConfigurationOption(4)").isVisibleTo(&window));
    EXPECT_FALSE(child(window, "FLInletTempText(0)").isEnabled());
    enter(window, "PAFixedAreaText(3)", "800");

    runCalculation(window);
    EXPECT_EQ(text(window, "CATotalLengthLabel(0)"), "96000.0");
    EXPECT_GT(document.ratingTemps()[0], 60);
    EXPECT_LT(document.ratingTemps()[0], 85);
    // The loads get the found temperatures too, so the heat pumps there are rated at the same ones
    // as in the design.
    EXPECT_EQ(window.LoadsHome->document().ratingTemps(), document.ratingTemps());
    EXPECT_TRUE(window.resultsCurrent());

    enter(window, "PAFixedAreaText(3)", "700");
    EXPECT_FALSE(window.resultsCurrent());
    // Typing the former value makes the results current again without a calculation. So being
    // current depends on the values of the inputs, not on whether something was typed since.
    enter(window, "PAFixedAreaText(3)", "800");
    EXPECT_TRUE(window.resultsCurrent());

    const Sides<double> found = document.ratingTemps();
    // This calculation is started for the graph, and it mustn't change the temperatures that were
    // found.
    runCalculation(window, "CATimeGraphCommand(1)");
    EXPECT_TRUE(korvane.window("frmEcGraph2D"));
    EXPECT_EQ(document.ratingTemps(), found);

    click(window, "PAFixedLengthModeCheck");
    // Leaving the fixed length brings back the designed temperatures at once, in the design and in
    // its loads, before the next calculation.
    EXPECT_EQ(document.ratingTemps(), designed);
    EXPECT_EQ(window.LoadsHome->document().ratingTemps(), designed);
    EXPECT_FALSE(child(window, "CATimeGraphCommand(1)").isVisible());
    runCalculation(window);
    EXPECT_NEAR(document.results.requiredLength[document.results.heatCoolIndex], 1740, 10); // it uses coils again
}

TEST_F(HorizontalDesign, ASoilTypeIsAppliedWhenPickedAndForANewDesign)
{
    frmHZDesign &window = openLawn();
    const HorizontalDocument &document = window.document();
    const auto type = [&window] { return child<QComboBox>(window, "SOSoilTypeCombo").currentText(); };
    enter(window, "SOThermalConductivityText", "0.9");
    // One view is chosen twice, so that the switch is made in both directions. Neither may put the
    // values of a soil type over the typed 0.9.
    for (const char *view : {"mnuResidential", "mnuCommercial", "mnuResidential"}) {
        choose(view);
        EXPECT_EQ(document.soilConductivity, 0.9) << view;
        EXPECT_EQ(type(), "") << view;
    }
    pickEntry(window, "SOSoilTypeCombo", soilTypeNames()[heavyDampSoil]);
    EXPECT_EQ(document.soilConductivity, soilTypes[heavyDampSoil].soilConductivity);

    // The new design has the values of this soil type although nothing is picked in its window.
    const HorizontalDocument &next = open<frmHZDesign>("NewHorizontal").document();
    EXPECT_EQ(next.soilDiffusivity, soilTypes[heavyDampSoil].soilDiffusivity);
}

// The ground is at 45 °F on average, but colder in winter. So heating can't take heat from it with a fluid at 40 °F.
TEST_F(HorizontalDesign, ASideThatTheGroundCannotServeLeavesNoResultBehind)
{
    frmHZDesign &window = openLawn();
    enter(window, "SOGroundTempText", "45");
    QString words;
    // The text is taken out of the box while it is open, because only its beginning and its number
    // of temperatures are checked, not the exact words.
    dialogs.dialog("QMessageBox", [&words](QDialog &box) {
        words = static_cast<QMessageBox &>(box).text();
        box.accept();
    });
    runCalculation(window);
    EXPECT_TRUE(words.startsWith("In heating, the fluid can't take heat")) << qPrintable(words);
    EXPECT_EQ(words.count("°F"), 2);
    // The side that failed shows "N/A" while the other keeps its length. Still, the results as a
    // whole don't count as current.
    EXPECT_EQ(text(window, "CATotalLengthLabel(1)"), "N/A");
    EXPECT_NE(text(window, "CATotalLengthLabel(0)"), "N/A");
    EXPECT_FALSE(child<QLabel>(window, "CATotalLengthLabel(0)").font().bold()); // cooling isn't the governing side
    EXPECT_FALSE(window.resultsCurrent());
}

TEST_F(HorizontalDesign, OpensWithTheTowerThatItWasSavedWith)
{
    frmHZDesign &window = openLawn();
    runCalculation(window, "CAPeakOnlyCheck(0)");
    child<QSlider>(window, "CAHybridSlider(0)").setValue(30);
    // The slider doesn't change the document at once, so the test waits until the new share has
    // arrived.
    ASSERT_TRUE(waitFor([&] { return window.document().hybridPercent[cooling] == 30; }));
    choose("mnuFileSave");
    // This click comes after saving, so it isn't in the file. It gives the hours to compare with
    // when the same click is made on the reopened design.
    click(window, "CACondenserCapacityUpDownUp");
    const QString hours = text(window, "CACoolingTowerHoursLabel(0)");

    dialogs.anyMessage(QMessageBox::No);
    window.parentWidget()->close();
    frmHZDesign &again = openLawn();
    EXPECT_TRUE(again.resultsCurrent());
    EXPECT_EQ(again.document().peakOnly, (Sides<bool>{true, false}));
    // The click starts from the tower in the file. The hours can only match if the design was
    // opened with the same tower as before the first click.
    click(again, "CACondenserCapacityUpDownUp");
    EXPECT_EQ(text(again, "CACoolingTowerHoursLabel(0)"), hours);
}

// The cooling range of a new design is 5 °F. But the heat pumps warm the fluid by 10 °F, so the range can't be smaller.
// The first click on an arrow raises it to 10 °F.
TEST_F(HorizontalDesign, KeepsItsCondenserWhenTheCoolingRangeRisesToItsLeast)
{
    for (const char *arrow : {"CACoolingRangeUpDownUp", "CACoolingRangeUpDownDown"}) {
        frmHZDesign &window = openLawn();
        window.document().tower.coolingRange = 5;
        child<QSlider>(window, "CAHybridSlider(0)").setValue(30);
        ASSERT_TRUE(waitFor([&] { return window.document().hybridPercent[cooling] == 30; }));
        click(window, "CACondenserCapacityUpDownUp");
        // A copy is needed, as the click on the arrow changes the tower in the document.
        const CoolingTower before = window.document().tower;
        click(window, arrow);
        const CoolingTower &tower = window.document().tower;
        EXPECT_EQ(tower.coolingRange, 10);
        EXPECT_EQ(tower.condenserCapacity, before.condenserCapacity);
        EXPECT_EQ(tower.coolingTowerHours, before.coolingTowerHours);
        // The range doubles from 5 to 10 while the condenser stays the same. Each unit of water
        // then carries twice the heat, so half the flow is enough.
        EXPECT_NEAR(tower.coolingTowerFlowRate, before.coolingTowerFlowRate / 2, 1e-9);
        // The changes are dropped, so the second arrow starts from the same file as the first.
        dialogs.anyMessage(QMessageBox::No);
        window.parentWidget()->close();
    }
}

// After the calculation, the zones are saved with more heat pumps. The design still shows the capacity that it was
// calculated with. Files of earlier versions lack this capacity, so "N/A" is shown.
TEST_F(HorizontalDesign, ShowsTheCapacityThatItWasCalculatedWith)
{
    const QString path = folder.path("work files/Harbour Lawn.kvn");
    frmHZDesign &window = openLawn();
    runCalculation(window);
    const QString calculated = text(window, "CATotalCapacityLabel(0)");
    choose("mnuFileSave");
    LoadsWindow &loads = *window.LoadsHome;
    enter(loads, "LONumberOfUnitsText(0)", "2");
    // The zones are saved directly to their file, so the design file still holds the capacity from
    // before.
    SaveZoneFile(loads.document(), loads.document().workingZoneDirectory + '/' + loads.document().workingZoneFile);
    const QStringList lines = readLines(path);
    // Closes the given window without saving and opens the file again, so the reference passed in
    // mustn't be used afterwards. The return type is written out because a lambda would otherwise
    // return the window by value, and a widget can't be copied.
    const auto reopened = [this](frmHZDesign &design) -> frmHZDesign & {
        dialogs.anyMessage(QMessageBox::No);
        design.parentWidget()->close();
        return openLawn();
    };
    frmHZDesign &again = reopened(window);
    EXPECT_FALSE(again.resultsCurrent());
    EXPECT_EQ(text(again, "CATotalCapacityLabel(0)"), calculated);
    writeFile(path, encodeLines(lines.first(133))); // older files end here
    EXPECT_EQ(text(reopened(again), "CATotalCapacityLabel(0)"), "N/A");
}

TEST_F(HorizontalDesign, KeepsItsTrenchesBuildableWhileTheyAreEntered)
{
    frmHZDesign &window = openLawn();
    const HorizontalDocument &document = window.document();
    dialogs.message("Trench depth modified.", QMessageBox::Warning);
    enter(window, "PASeparationText(4)", "1.5"); // a trench with two layers of pipes must be 4 ft deep
    EXPECT_EQ(document.trenchDimension[1], 4);
    dialogs.message("Trench width modified.", QMessageBox::Warning);
    click(window, "PAOffsetCheck");
    // Setting the pipes off against each other needs a wider trench, so the width is raised to 36
    // with a warning.
    EXPECT_EQ(child<QLineEdit>(window, "PASeparationText(2)").text(), "36.0");
    click(window, "PASeparationText(7)Up");
    EXPECT_EQ(document.fieldArea[0], 130);

    click(window, "PAConfigurationOption(3)");
    // Pairs of a typed value and the pitch that the design then has. They are entered one after
    // the other in the same box: 80 ends as 56, and 5 as 10.
    for (const auto &[typed, pitch] : {std::pair("80", 56), {"5", 10}, {"0", 20}, {"101", 18}}) {
        enter(window, "PAInTrenchConfigurationText(0)", typed);
        EXPECT_EQ(document.slinkyDimension[0], pitch) << typed;
    }
}

TEST_F(HorizontalDesign, ShowsAllDigitsThatItsResultsDependOn)
{
    frmHZDesign &window = openLawn(true);
    // A box that rounded to two decimals would turn 0.0196 into 0.02, and the value shown would no
    // longer be the one behind the results.
    for (const auto &[box, typed] :
         {std::pair("PAEnergySlabThicknessText(1)", "0.082"), {"PAEnergySlabThermalConductivityText(1)", "0.0196"},
          {"PAEnergySlabPipeSpacingText(0)", "0.735"}, {"EKWPumpPowerText(1)", "0.375"},
          {"EKWPumpEfficiencyText(0)", "87.5"}}) {
        enter(window, box, typed);
        EXPECT_EQ(child<QLineEdit>(window, box).text(), typed) << box;
    }
}

// Files of earlier versions don't say whether the pipes lie under a slab. But for a slab, the coldest day is the middle of
// a month.
TEST_F(HorizontalDesign, OfAnEarlierVersionAsksWhetherItIsASlabIfItsDaysAreThoseOfSlabs)
{
    const QString path = folder.path("work files/Harbour Lawn.kvn");
    QStringList lines = readLines(path).first(126);
    // Makes sure that this line still holds the two days, since it is replaced by its index below.
    ASSERT_EQ(lines[43], "225,34");
    writeFile(path, encodeLines(lines));
    frmHZDesign &trenches = openLawn();
    EXPECT_FALSE(trenches.document().energySlabMode);
    dialogs.anyMessage(QMessageBox::No);
    trenches.parentWidget()->close();

    // With months of 30.41 days, these are 7.5 and 1.5 months: the middle of the eighth month and
    // of the second. The days in the first part of the test don't fit this pattern, so no question
    // was asked there.
    lines[43] = "228.075,45.615";
    writeFile(path, encodeLines(lines));
    dialogs.file(path);
    dialogs.message(modResource::GetResString(Text::OpenAsEnergySlab).arg("Harbour Lawn.kvn"), QMessageBox::Question,
                    "Korvane", QMessageBox::Yes);
    EXPECT_TRUE(open<frmHZDesign>("mnuFileOpen").document().energySlabMode);
}

TEST_F(HorizontalDesign, OfASlabFollowsItsLayers)
{
    frmHZDesign &window = openLawn(true);
    const HorizontalDocument &document = window.document();
    EXPECT_EQ(window.windowTitle(), "Energy Slab Design Project - Harbour Lawn");
    enter(window, "PAEnergySlabPipeSpacingText(1)", "4");
    EXPECT_EQ(text(window, "PAPipeLinesLabel(3)"), "30");
    dialogs.message("*Energy Slab Depths must sum properly.  Adjusting Depth.", QMessageBox::NoIcon);
    enter(window, "PAEnergySlabThicknessText(0)", "5.5");
    // The depth follows the layers: with 5.5 typed for one of them, it is adjusted to 6.5.
    EXPECT_EQ(document.slabDepth, 6.5);
    // The expected resistance is 0.6235 in all. It is worked out from the layers until a value is
    // typed, and then the typed 0.5 replaces it.
    EXPECT_NEAR(document.slabThermalResistance, 0.153 + 0.4705, 1e-4);
    enter(window, "PIThermalResistanceText", "0.5");
    EXPECT_EQ(document.slabThermalResistance, 0.5);
    enter(window, "SORoomTempText(7)", "80");
    runCalculation(window);
    EXPECT_EQ(text(window, "CATrenchNumberLabel(0)"), "30");

    const QString area = text(window, "CATotalLengthLabel(1)");
    enter(window, "PAFixedAreaText(2)", "240");
    // At a spacing of 4, the new 240 gives 60 lines, twice as many as before. This label follows
    // the input at once, while the calculated area waits for the next calculation.
    EXPECT_EQ(text(window, "PAPipeLinesLabel(3)"), "60");
    EXPECT_EQ(text(window, "CATotalLengthLabel(1)"), area); // the area that was calculated for 30 lines
}
