/*
 * Operates the piping window through its controls and checks what it then shows, saves and
 * exports. A string such as P(C R(C)) builds the tree: parentheses hold the children of an
 * element, and units and rows are numbered from 0 in reading order. Typically a test enters
 * values, calculates and then reads captions, text boxes and tinted(), which tells whether the
 * results no longer match the inputs. The answers to dialogs are put into a script before the step
 * that opens them, in the order in which they will appear.
 */
#include "PipingFixture.h"

#include "core/piping/LayoutFaults.h"
#include "ui/base/CalculationStatus.h"

#include <QApplication>
#include <QClipboard>
#include <QHeaderView>
#include <QLabel>
#include <QListWidget>
#include <QThread>

using Piping = PipingFixture;

TEST_F(Piping, CaptionsReviewAndExportFollowTheFlowCaseAndTheUnits)
{
    // The peak load of 30 gpm divides into 15 gpm for each of the two circuits. The same circuits
    // get 30 gpm in the equipment case and 45 gpm (2.84 L/s) in the purge case. One calculation
    // serves these flow cases, so changing the case doesn't tint the button.
    replaceNetwork("P(C C)");
    document().network.units[1].name = "Bore, süd";
    toggleDisplay({"Circuit", "Supply", "FlowRate"});
    calculate();
    EXPECT_FALSE(tinted());
    EXPECT_EQ(caption(2), "Circuit     | 15.00 gpm | ");
    pick("FlowRateTypeCombo", equipmentFlow);
    EXPECT_EQ(caption(2), "Circuit     | 30.00 gpm | ");
    EXPECT_FALSE(tinted());

    EXPECT_FALSE(child(*window, "cmdExportReview").isVisible());
    toggleDisplay({"Review"});
    auto &review = child<ReviewTable>(*window, "lsvReview");
    review.setCurrentIndex({});
    QApplication::clipboard()->setText("former");
    QTest::keyClick(&review, Qt::Key_C, Qt::ControlModifier); // no row is selected, so nothing is copied
    EXPECT_EQ(QApplication::clipboard()->text(), "former");
    // Two clicks on the header leave the names in descending order, so "Circuit" (unit 2) stands
    // above "Bore, süd" (unit 1).
    for (int clicks = 0; clicks < 2; ++clicks)
        emit review.horizontalHeader()->sectionClicked(0);
    pick("FlowRateTypeCombo", purgeFlow);
    // With this locale the export has decimal commas and puts semicolons between fields; a field
    // that contains a comma is quoted. The default locale holds for the whole process, so it is
    // set back below, or later tests would get German numbers.
    QLocale::setDefault(QLocale::German);
    window->setUnits(Units::Metric);
    EXPECT_EQ(exported("cmdExportReview"),
              (QStringList{"Name;Pipe 1 Flow Rate;", "Flow Case: Purge;;", "Circuit;\"2,84 L/s\";",
                           "\"Bore, süd\";\"2,84 L/s\";"}));
    const QByteArray byteOrderMark = "\xEF\xBB\xBF"; // without it, some spreadsheets show "sÃ¼d"
    EXPECT_TRUE(contentOf(folder.path("Piping/1.csv"))->startsWith(byteOrderMark));
    QLocale::setDefault(QLocale::system());

    // Table row 1 is unit 1 only because of the sorting; unsorted, it would be unit 2. The click
    // must therefore find the element by its key and not by its row.
    QTest::mouseClick(review.viewport(), Qt::LeftButton, {}, review.visualRect(review.model()->index(1, 1)).center());
    EXPECT_EQ(window->keyInPropertyWindow(), keyAt(document(), 1));
    click(*window, "cmdReview");
    EXPECT_FALSE(item("mnuDisplayReview").isChecked());
    EXPECT_EQ(tree().currentIndex(), row(1));
    EXPECT_EQ(caption(2), "Circuit     | 2.84 L/s | ");
}

TEST_F(Piping, ThePanelAndTheMenuHoldTheSameOptions)
{
    replaceNetwork("C");
    toggleDisplay({"MultiSelect", "Circuit"});
    EXPECT_TRUE(child<QCheckBox>(*window, "chkUnitType(1)").isChecked());
    click(*window, "chkPipeNumber(1)");
    // Pipe number 1 is the return pipe, whose values stand in parentheses in a caption. Ticking
    // the options in the panel must tick the menu items as well, without marking the project as
    // modified.
    click(*window, "lsvMultiSelect(2)");
    EXPECT_EQ(caption(0), "Circuit     | (SDR11) | ");
    EXPECT_TRUE(item("mnuDisplayPipeType").isChecked());
    EXPECT_FALSE(window->isModified());
    calculate();
    EXPECT_FALSE(child(*window, "frmMultiSelect").isVisible());
}

TEST_F(Piping, AFaultSelectsItsElementAndLeavesTheButtonTinted)
{
    replaceNetwork("P(C R(C)) C");
    // The selection is checked while the box is still open, so the faulty element, the reverse
    // return in row 2 with its one circuit, has to be selected before the message appears.
    dialogs.dialog("QMessageBox", [this](QDialog &box) {
        EXPECT_TRUE(static_cast<QMessageBox &>(box).text().startsWith("*Reverse Return System requires \na minimum"));
        EXPECT_EQ(tree().currentIndex(), row(2));
        box.accept();
    });
    calculate();
    EXPECT_TRUE(tinted());
    // Unit 4 is the circuit outside the faulty branch. It still gets its flow, the whole 30 gpm,
    // because elements on the top level don't share the flow.
    EXPECT_EQ(document().network.units[4].flowResults[peakLoadFlow].localEquivalentFlowRate, 30);
}

TEST_F(Piping, TheButtonNamesTheAutomationInForce)
{
    replaceNetwork("P(C C)");
    EXPECT_FALSE(child(*window, "cmdPurgingOptions").isVisible());
    pick("FlowRateTypeCombo", purgeFlow);
    // Sizing the headers builds on the automatic flow, so it can't be chosen until that is on.
    EXPECT_FALSE(item("mnuPurgingAutoSizeHeaders").isEnabled());
    item("mnuPurgingAutoAdjustFlowRate").trigger();
    EXPECT_EQ(text("cmdCalculate"), "Auto-Flow");

    turnTo(fluidTab);
    // The automation determines the purge flow, so its box can't be typed in from this tab.
    EXPECT_FALSE(child(*window, "FLFlowRateText(2)").isEnabled());
    click(*window, "chkAutoSize");
    enter(*window, "FLPurgingVelocityText(1)", "15");
    dialogs.message("Adjust Maximum first.", QMessageBox::NoIcon);
    // A minimum of 16 is above the maximum of 15, which brings up the message; the maximum then
    // reads 160.00, ten times the new minimum.
    enter(*window, "FLPurgingVelocityText(0)", "16");
    EXPECT_EQ(text("FLPurgingVelocityText(1)"), "160.00");
    enter(*window, "FLPurgingVelocityText(0)", "3");
    turnTo(layoutTab);
    EXPECT_EQ(text("cmdCalculate"), "Auto-Size");
    calculate();
    // Half of 17 gpm is 8.5 gpm or 0.0189 ft³/s; at 3 ft/s this fills 0.0063 ft², a bore of about
    // 1.08 in.
    EXPECT_NEAR(text("FLFlowRateText(2)").toDouble(), 17, 0.1); // the flow for 3 ft/s in two 1 in. pipes

    pick("FlowRateTypeCombo", peakLoadFlow);
    EXPECT_EQ(text("cmdCalculate"), "Calculate");
    EXPECT_FALSE(child<QCheckBox>(*window, "chkAutoFlow").isChecked());
    pick("FlowRateTypeCombo", equipmentFlow);
    pick("FlowRateTypeCombo", purgeFlow); // the automation returns with the purge case
    EXPECT_EQ(text("cmdCalculate"), "Auto-Size");
    EXPECT_FALSE(tinted());
    pick("FlowRateTypeCombo", peakLoadFlow);
    calculate();
    pick("FlowRateTypeCombo", purgeFlow);
    EXPECT_TRUE(tinted()); // the last calculation was without the automation

    pick("FlowRateTypeCombo", peakLoadFlow);
    enter(*window, "FLFlowRateText(2)", "150");
    pick("FlowRateTypeCombo", purgeFlow);
    EXPECT_EQ(text("cmdCalculate"), "Calculate"); // the typed flow has ended the automation
}

TEST_F(Piping, AnAutomationThatWasNotCalculatedWithMakesResultsOutOfDate)
{
    replaceNetwork("P(C C)");
    pick("FlowRateTypeCombo", purgeFlow);
    // Clicks an automation on or off and tells whether the results are now out of date. The rule
    // checked below: turning on an automation that the last calculation didn't use makes them so,
    // while turning one off doesn't.
    const auto staleAfter = [this](const char *tick) {
        click(*window, tick);
        return tinted();
    };
    calculate();
    EXPECT_TRUE(staleAfter("chkAutoFlow"));
    calculate();
    EXPECT_FALSE(staleAfter("chkAutoFlow"));
    EXPECT_FALSE(staleAfter("chkAutoFlow")); // on again, as in the last calculation
    EXPECT_TRUE(staleAfter("chkAutoSize"));
    calculate();
    EXPECT_FALSE(staleAfter("chkAutoSize"));
    click(*window, "chkAutoFlow");
    calculate();
    item("mnuPurgingAutoAdjustFlowRate").trigger();
    EXPECT_TRUE(tinted());

    dialogs.file(folder.path("Piping/Yard.gfd"));
    ASSERT_TRUE(window->save());
    // After another project was opened, the automation doesn't return with the purge case.
    for (const FlowCase last : {purgeFlow, peakLoadFlow}) {
        pick("FlowRateTypeCombo", last);
        window->open(window->filePath());
        pick("FlowRateTypeCombo", purgeFlow);
        EXPECT_EQ(text("cmdCalculate"), "Calculate");
    }
}

TEST_F(Piping, WhatChangesAResultMarksThePumpsAndBothTablesAndNothingElseDoes)
{
    // Returns whether the results are marked as out of date, after checking that the review table,
    // the pump tab, the pump summary and the button agree. Both tables are opened and closed
    // again, so a second call starts from the same state; the pump tab stays in front.
    const auto areMarked = [this] {
        toggleDisplay({"Review"});
        const bool review = exported("cmdExportReview").value(1).startsWith("\"Out of date: ");
        toggleDisplay({"Review"});
        turnTo(pumpsTab);
        const bool pumps = child(*window, "lblPumpsOutOfDate").isVisible();
        click(*window, "PICircPumpSummaryCommand");
        EXPECT_EQ(exported("cmdCircPumpSummaryExport").value(1).startsWith("\"Out of date: "), pumps);
        click(*window, "PICircPumpSummaryCommand");
        EXPECT_EQ(review, pumps);
        EXPECT_EQ(tinted(), pumps);
        return pumps;
    };
    replaceNetwork("P(C C)");
    choose(0, "mnuAddCirculationPump");
    EXPECT_TRUE(areMarked());
    calculate();
    // Going through the tabs moves the focus through their boxes, which must not count as a
    // change.
    for (const Tab tab : {fluidTab, automationTab, pumpsTab, layoutTab})
        turnTo(tab);
    enter(*window, "EKWPumpPowerText(1)", "2");
    enter(*window, "EKWPumpEfficiencyText(0)", "70");
    enter(*window, "FLSpecificHeatText", "0.9");
    click(*window, "K3"); // a pipe size that only Auto-Size uses
    emit tree().renamed(keyAt(document(), 1), "West");
    EXPECT_FALSE(areMarked());
    // Box 0 holds the peak load flow, which the pressure drops depend on, unlike the entries
    // above.
    enter(*window, "FLFlowRateText(0)", "75");
    EXPECT_TRUE(areMarked());
    calculate();
    EXPECT_FALSE(areMarked());
}

TEST_F(Piping, TheFluidsViscosityFollowsTheTableOrTheTypist)
{
    turnTo(fluidTab);
    click(*window, "FLAutoEntryCheck");
    pick("FLFluidTypeCombo", methanol);
    pick("FLFreezePointCombo", 4);
    EXPECT_EQ(text("FLViscosityText"), "6.892E-5");
    click(*window, "FLAutoEntryCheck");
    enter(*window, "FLViscosityText", "4.5E-5");
    EXPECT_EQ(document().fluid.fluidViscosity, 4.5e-5);
    window->setUnits(Units::Metric);
    // The document keeps the viscosity in lbf·s/ft², and one of these is 47880.259 mPa·s. The flow
    // expected below is 2.504 × 15.825 = 39.6258 gpm; its tolerance is so narrow that a factor of
    // 15.85 would already fail.
    enter(*window, "FLViscosityText", "1.79");
    enter(*window, "FLFlowRateText(0)", "2.504");
    EXPECT_DOUBLE_EQ(document().fluid.fluidViscosity, 1.79 / 47880.259);
    EXPECT_NEAR(document().flowRate[peakLoadFlow], 39.6258, 1e-4);
}

TEST_F(Piping, TypedPropertiesOfTheFluidStayWhateverThePercentageCountsBy)
{
    turnTo(fluidTab);
    pick("FLFluidTypeCombo", propyleneGlycol);
    enter(*window, "FLPercentAntifreezeText", "23.5");
    enter(*window, "FLFluidDensityText", "64");
    EXPECT_TRUE(child(*window, "FLTypedLabel").isVisible());
    // A copy, not a reference, since the clicks below change the document. Changing to percent by
    // volume and back must restore every input exactly, the typed density and the 23.5 % included.
    const FluidInputs typed = document().fluid;
    click(*window, "optPercent(1)");
    EXPECT_FALSE(document().fluid.percentByWeight);
    click(*window, "optPercent(0)");
    EXPECT_TRUE(document().fluid == typed);

    click(*window, "FLAutoEntryCheck");
    EXPECT_FALSE(child(*window, "FLTypedLabel").isVisible());
    // With automatic entry the percentage belongs to the chosen freezing point, so here it is
    // given by volume.
    pick("FLFreezePointCombo", 4);
    click(*window, "optPercent(1)");
    EXPECT_NEAR(document().fluid.percentAntifreeze, 24.1, 0.05);
}

TEST_F(Piping, AFluidsNameIsUsedOnceItIsComplete)
{
    replaceNetwork("P(C C)");
    turnTo(fluidTab);
    enter(*window, "FLFluidDensityText", "64");
    enter(*window, "FLViscosityText", "7E-5");
    const FluidInputs typed = document().fluid;
    // A name that isn't in the tables is just a label, so the typed density and viscosity stay.
    enter(*window, "FLFluidNameText", "Water/glycol");
    EXPECT_EQ(text("FLFluidNameText"), "Water/glycol");
    EXPECT_EQ(document().fluid.fluidViscosity, typed.fluidViscosity);
    EXPECT_EQ(document().fluid.fluidDensity, typed.fluidDensity);

    click(*window, "FLAutoEntryCheck");
    pick("FLFluidTypeCombo", methanol);
    pick("FLFreezePointCombo", 3);
    calculate();
    // type() leaves the focus in the box, so the name isn't taken yet and the results stay valid.
    // Moving the focus completes the entry: the name gets the spelling of the table, and the
    // fluid's other values follow it.
    type(*window, "FLFluidNameText", "propylene glycol");
    EXPECT_FALSE(tinted());
    child(*window, "FLTablesButton").setFocus();
    EXPECT_EQ(text("FLFluidNameText"), "Propylene Glycol");
    EXPECT_EQ(text("FLFreezingPointLabel(2)"), "18.3% by Weight");
    EXPECT_TRUE(tinted());
}

TEST_F(Piping, TheMonitorCountsBothPipesOfTheCircuits)
{
    replaceNetwork("P(C C R(C))");
    click(*window, "cmdShowCircuitMonitor");
    // Joins the figures for length and number, the present value followed by the difference from
    // the total wanted; "!" stands for red text.
    const auto figures = [this] {
        QStringList read;
        for (const int number : {4, 5, 7, 8}) {
            const auto &figure = child<QLabel>(*window, QString("PICircuitLengthLabel(%1)").arg(number));
            read.append(figure.text() + (figure.palette().color(QPalette::WindowText) == Qt::red ? "!" : ""));
        }
        return read.join(' ');
    };
    // No totals are entered yet. Three circuits have 1800 ft, thus 600 ft each or 300 ft in either
    // pipe, and the shortfall is shown in red.
    EXPECT_EQ(figures(), "1800.0 -1800.0! 3 -3!");
    enter(*window, "PITotalCircuitNumberText", "3.5");
    window->setUnits(Units::Metric);
    enter(*window, "PITotalCircuitLengthText", "548.6");
    // 1800 ft is 548.64 m, so the difference is -0.04 m; it must read 0.0, without a minus sign
    // and not in red. The 3.5 circuits count as 4, which leaves 1.
    EXPECT_EQ(figures(), "548.6 0.0 3 1");
    EXPECT_TRUE(window->isModified());
    EXPECT_FALSE(tinted());
    // Row 3 is the reverse return, and its circuit goes with it. Two circuits remain with 1200 ft
    // or 365.8 m.
    choose(3, "mnuDeleteNode");
    EXPECT_EQ(figures(), "365.8 182.8 2 2");
}

TEST_F(Piping, PumpsTakeTheirDutyAndAddUp)
{
    replaceNetwork("P(C C)");
    turnTo(pumpsTab);
    EXPECT_FALSE(child(*window, "PICircPumpCopyCommand").isEnabled());
    click(*window, "PICircPumpNewCommand");
    enter(*window, "EKWPumpPowerText(1)", "10");
    enter(*window, "PICirculationPumpNameText", "spare, old");
    turnTo(layoutTab);
    choose(1, "mnuAddCirculationPump");
    calculate();
    turnTo(pumpsTab);
    EXPECT_EQ(text("txtLinkedElement") + ' ' + text("txtCircPumpFlowRate"), "Circuit 15.0");
    window->setUnits(Units::Metric);
    enter(*window, "EKWPumpPowerText(1)", "2");
    // An efficiency of 120 % counts as 100 %: the pump takes 2 kW / 1 = 2.0 kW, where a division
    // by 1.2 would give 1.7.
    enter(*window, "EKWPumpEfficiencyText(0)", "120");
    click(*window, "PICircPumpCopyCommand");
    // A copy keeps the pump's values but not its link, as an element can't have two pumps.
    EXPECT_EQ(text("txtLinkedElement"), "");
    // A name that another pump has is refused, and so is an empty one.
    enter(*window, "PICirculationPumpNameText", "Pump 1");
    EXPECT_NE(text("PICirculationPumpNameText"), "Pump 1");
    enter(*window, "PICirculationPumpNameText", "");
    EXPECT_NE(text("PICirculationPumpNameText"), "");
    enter(*window, "PICirculationPumpNameText", "Twin");
    enter(*window, "txtCircPumpPressureDrop", "3");
    click(*window, "PICircPumpRenumberCommand");
    EXPECT_EQ(child<QListWidget>(*window, "CircPumpList").item(2)->text(), "spare, old");
    EXPECT_EQ(text("PICirculationPumpLabel(1)"), "12.8"); // kW: 7.4571 / 0.85 + 2 + 2

    click(*window, "PICircPumpRemoveCommand");
    click(*window, "PICircPumpSummaryCommand");
    EXPECT_FALSE(child(*window, "PICircPumpNewCommand").isEnabled());
    // The flow is 15 gpm or 0.95 L/s, which the copy took over. The spare pump has 10 hp = 7.4571
    // kW at 85 %, thus 8.8 kW, and its name is quoted for the comma in it.
    EXPECT_EQ(exported("cmdCircPumpSummaryExport"),
              (QStringList{"Pump Name,Pressure Drop (m. hd),Flow Rate (L/s),Pump Power (kW),",
                           "\"spare, old\",0.00,0.00,8.8,", "Twin,3.00,0.95,2.0,"}));
    // The removed pump was the linked one, so its circuit can be given a pump again.
    EXPECT_TRUE(item("mnuAddCirculationPump").isEnabled());
}

TEST_F(Piping, ValuesOfPumpsCanBeTypedDuringACalculation)
{
    replaceNetwork("P(C)");
    choose(0, "mnuAddCirculationPump");
    // Loops until proceed() returns false, so this calculation can't end by itself while the
    // values are being typed. That it is still running at the end shows that the entries didn't
    // cancel it.
    const auto runUntilCancelled = [](RunControl &control) {
        while (control.proceed(0.5))
            QThread::msleep(1);
        return 0;
    };
    window->findChild<CalculationStatus *>()->run.startUnlessRunning({runUntilCancelled, [](int) {}});
    enter(*window, "EKWPumpPowerText(1)", "7");
    enter(*window, "EKWPumpEfficiencyText(0)", "70");
    EXPECT_TRUE(window->isRunning());
}

TEST_F(Piping, PumpsFollowTheFlowCaseOnceThereAreResults)
{
    replaceNetwork("P(C C)");
    choose(1, "mnuAddCirculationPump");
    enter(*window, "txtCircPumpFlowRate", "12");
    // Without results there is no flow to look up, so the typed 12 gpm stays.
    pick("FlowRateTypeCombo", equipmentFlow);
    EXPECT_EQ(text("txtCircPumpFlowRate"), "12.0");
    calculate();
    const QString head = text("txtCircPumpPressureDrop");
    EXPECT_EQ(text("txtCircPumpFlowRate"), "30.0");

    // The stored value is now the rounded one on show. It must still be recognised as calculated
    // and follow the flow case, unlike the typed 40 further down.
    document().circPump[0].pressureDrop = head.toDouble(); // as earlier versions saved it
    pick("FlowRateTypeCombo", peakLoadFlow);
    EXPECT_EQ(text("txtCircPumpFlowRate") + ' ' + text("lblPumpFlowCase"), "15.0 Peak Load");
    // At half the flow, turbulent friction falls to between a quarter and a third, well below the
    // limit of one half.
    EXPECT_LT(text("txtCircPumpPressureDrop").toDouble(), head.toDouble() / 2);
    enter(*window, "txtCircPumpFlowRate", "16");
    pick("FlowRateTypeCombo", peakLoadFlow); // this flow case is selected already
    EXPECT_EQ(text("txtCircPumpFlowRate"), "16.0");
    EXPECT_FALSE(tinted());

    calculate();
    enter(*window, "txtCircPumpPressureDrop", "40"); // typed, to include parts that aren't in the tree
    // The flow follows the case, but the typed pressure drop stays until the next calculation
    // replaces it.
    pick("FlowRateTypeCombo", equipmentFlow);
    EXPECT_EQ(text("txtCircPumpFlowRate") + ' ' + text("txtCircPumpPressureDrop"), "30.0 40.0");
    calculate();
    EXPECT_EQ(text("txtCircPumpPressureDrop"), head);
}

TEST_F(Piping, ExportedTablesNameAFlowThatIsntThePeakLoads)
{
    replaceNetwork("P(C C)");
    choose(1, "mnuAddCirculationPump");
    calculate();
    toggleDisplay({"Review"});
    turnTo(pumpsTab);
    click(*window, "PICircPumpSummaryCommand");
    const std::pair<FlowCase, const char *> remarks[] = {
        {equipmentFlow, "Equipment"}, {purgeFlow, "Purge"}, {peakLoadFlow, ""}};
    for (const auto &[flowCase, remark] : remarks) {
        pick("FlowRateTypeCombo", flowCase);
        // section() gives an empty text where "Flow Case: " doesn't occur, which is what the peak
        // load expects. Cutting at the comma drops the empty fields that follow the remark.
        for (const char *table : {"cmdExportReview", "cmdCircPumpSummaryExport"})
            EXPECT_EQ(exported(table).value(1).section("Flow Case: ", 1).section(',', 0, 0), remark) << table;
    }
}

TEST_F(Piping, AllIsThereAgainInTheNextWindow)
{
    replaceNetwork("P(C C) C");
    choose(3, "mnuAddCirculationPump");
    document().circPump[0].pumpPower = 1.7;
    toggleDisplay({"Circuit", "Return"});
    click(*window, "cmdTreeViewPaneDirection");
    pick("FlowRateTypeCombo", equipmentFlow);
    calculate();
    dialogs.message("Save Untitled.gfd before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::Yes);
    // Cancelling the file dialog must also cancel the closing, or the project would be lost.
    dialogs.fileCancel();
    ASSERT_FALSE(window->close());
    dialogs.message("Save Untitled.gfd before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::Yes);
    dialogs.file(folder.path("Yard.gfd"));
    ASSERT_TRUE(window->close());

    openWindow();
    EXPECT_FALSE(window->settings().panesSideBySide);
    dialogs.file(folder.path("Yard.gfd"));
    click(*window, "PIOpenCommand");
    toggleDisplay({"FlowRate"});
    EXPECT_EQ(shape(), "P(C C) C");
    // The choice of Circuit and Return and the equipment flow have come back: 60 gpm through two
    // circuits is 30 gpm each, in parentheses for the return pipe.
    EXPECT_EQ(caption(2), "Circuit     | (30.00 gpm) | ");
    // The power of 1.7 divided by the efficiency of 0.85.
    EXPECT_EQ(text("PICirculationPumpLabel(1)"), "2.0");
    EXPECT_EQ(text("PIWorkingPipingFileText"), "Yard.gfd");
    EXPECT_TRUE(tinted());

    // Unit 3 carries the pump, which goes with it. The project is now modified, so opening another
    // one asks first, and Cancel keeps the tree.
    choose(3, "mnuDeleteNode");
    EXPECT_EQ(text("PICirculationPumpLabel(3)"), "0");
    dialogs.message("Save Yard.gfd before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::Cancel);
    click(*window, "PIOpenCommand");
    EXPECT_EQ(shape(), "P(C C)");
}

TEST_F(Piping, AnOldProjectKeepsFormerValuesOfTheTablesButNewOnesDoNot)
{
    replaceNetwork("P(C)");
    PipingUnit &runout = document().network.units[0];
    runout.pipeSection[supplyPipe].choose({oneAndAHalfInchPipe, pipeCopper});
    // Gives the project a bore and a viscosity that differ from those of today's tables, as if it
    // had been saved with former ones.
    runout.pipeSection[supplyPipe].pipeDiameter[pipeInside] = 1.951;
    document().fluid = withAutomaticEntry({.fluidType = ethyleneGlycol, .freezePoint = 15});
    document().fluid.fluidViscosity = 5.639067E-05;
    dialogs.file(folder.path("Old.gfd"));
    ASSERT_TRUE(window->save());

    const QString former = messageOnFormerCatalogue(document().network);
    EXPECT_EQ(former.section("\n\n", 1, 1), "COPPER, 1 1/2 in. (40 mm)");
    dialogs.message(former, QMessageBox::NoIcon);
    ASSERT_TRUE(window->open(folder.path("Old.gfd")));
    calculate();
    // Calculating must not replace the saved viscosity. The window opened next has a new project,
    // which takes the value of the present table.
    EXPECT_EQ(text("FLViscosityText"), "5.639E-5");
    openWindow();
    EXPECT_EQ(text("FLViscosityText"), "6.64E-5");
}

TEST_F(Piping, AnotherTreeFileIsNeitherReplacedNorTakenWithoutAWord)
{
    const QString project = folder.path("Yard.gfd"), treeFile = folder.path("Yard.xml");
    replaceNetwork("P(C)");
    writeFile(treeFile, "<NODES/>");
    // Saving writes the project file and, beside it, the tree file. After No, neither may be
    // written, so the project file mustn't exist; after Yes, both are.
    for (const auto answer : {QMessageBox::No, QMessageBox::Yes}) {
        dialogs.file(project);
        dialogs.message(treeFile + " already exists. Replace it with this project's piping tree?",
                        QMessageBox::Question, "Korvane", answer);
        EXPECT_EQ(window->save(), answer == QMessageBox::Yes);
        EXPECT_EQ(QFile::exists(project), answer == QMessageBox::Yes);
    }

    writeFile(treeFile, "<NODES/>");
    dialogs.message("Subscript out of range: " + treeFile + " - 9", QMessageBox::Warning);
    // Tried first with a tree file that has no nodes and then with none at all. After a failure
    // the window has no file path, so a later save can't overwrite the project on disk with
    // something else.
    window->open(project);
    QFile::remove(treeFile);
    dialogs.message("Could not load file" + treeFile, QMessageBox::NoIcon);
    window->open(project);
    EXPECT_EQ(tree().model()->rowCount(), 2);
    EXPECT_EQ(window->filePath(), "");
}

TEST_F(Piping, TheTabKeyGoesRoundEveryTab)
{
    replaceNetwork("P(C)");
    choose(0, "mnuAddCirculationPump");
    QWidget &first = child(*window, "PIOpenCommand");
    for (const Tab tab : {layoutTab, fluidTab, automationTab, pumpsTab}) {
        turnTo(tab);
        first.setFocus();
        int stops = 0;
        // Presses Tab until the focus is back on the first button, which is outside the tabs. The
        // limit of 100 ends the loop if a widget keeps the focus; 10 stops or fewer would mean
        // that the controls of the tab were passed over.
        do
            QTest::keyClick(window->focusWidget(), Qt::Key_Tab);
        while (++stops < 100 && window->focusWidget() != &first);
        EXPECT_TRUE(stops > 10 && stops < 100) << tab << ": " << stops;
    }
}
