/*
 * Drives whole calculations of a borehole design through its window and checks labels, document,
 * files and further windows afterwards. The fixture links a loads window with a simulated office
 * to a design of 4 by 2 bores over one year. A test sets inputs through named widgets, or in the
 * document when the window shouldn't notice, and then starts a command. Expected messages are
 * queued in the dialog script before the step that raises them. The calculate button is disabled
 * while a calculation runs, so tests watch it to wait for the end or to act midway.
 */
#include "bench/SimulatedOffice.h"
#include "core/base/LineFile.h"
#include "support/Calculation.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/loads/frmAvgBlock.h"

#include <QComboBox>
#include <QDir>
#include <QFile>
#include <QLabel>
#include <QSlider>
#include <gtest/gtest.h>

// A borehole design linked to the loads of an office, whose heat pumps come from the catalogue.
class BoreholeCalculation : public testing::Test
{
protected:
    BoreholeCalculation()
    {
        // The loads must be complete before the windows are linked: zones first, then the pump,
        // whose values are written into zone 0. The pump is the last one read from the first
        // series of the catalogue.
        LoadsDocument &document = loads.document();
        document.ZoneList = SimulatedOffice(1, TimeMode::Monthly).document.ZoneList;
        Catalogue catalogue;
        std::vector<pump> series;
        readPumpList(catalogue);
        readPumps(catalogue, *firstSeries(catalogue), series);
        SetPumpValues(document.ZoneList[0], series.back(), 2, document, {{67, 70}, {}}, RatingMethod::WholeBuilding);
        shell.show(&loads);
        loads.showDocument(0);

        shell.show(&window);
        window.link(&loads);
        // 4 by 2 gives the 8 bores on which later checks rely, such as the bore length being the
        // total length divided by 8. One year keeps monthly runs at 12 steps and hourly runs at
        // 8760.
        window.document().patternRows = {4, 2};
        window.document().numberOfYears = 1;
    }

    QString text(const QString &name) { return child<QLabel>(window, name).text(); }
    // The numeric value of the mode serves as the index in the list, so the entries must stay in
    // the order of the enumeration.
    void chooseMode(TimeMode mode) { pickEntry(window, "CATimeModeCbox(1)", int(mode)); }
    // Only queues the question and its answer, so it has to be called before the click or change
    // that starts the long calculation. The text must match the program's wording exactly,
    // including the run of spaces.
    void expectHourlyQuestion(QMessageBox::StandardButton answer)
    {
        dialogs.message(
            "This calculation is quite CPU intensive and may cause your computer to lock up for a few minutes or "
            "longer.\nIt is recommended that you use a shorter modeling period (1 year) for initial tests.    "
            "Do you still wish to continue?",
            QMessageBox::NoIcon, "Korvane", answer);
    }
    // Returns names without their path and leaves out subfolders, so "." lists just what lies
    // directly in the program folder.
    QStringList files(const QString &path) { return QDir(folder.path(path)).entryList(QDir::Files); }

    // Members are initialized in the order of declaration. Both windows take the shell in their
    // constructors, so the shell has to stay declared above them.
    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    frmAvgBlock &loads = *new frmAvgBlock(shell);
    frmBHDesign &window = *new frmBHDesign(shell, 1);
};

TEST_F(BoreholeCalculation, AShareIsCalculatedWhenTheMouseButtonIsLetGo)
{
    // Pressing the groove moves the slider from 0 to 10, but the document keeps 0 until the
    // release. Without this delay, dragging would start a calculation at every step on the way.
    auto &share = child<QSlider>(window, "CAHybridSlider(0)");
    QTest::mousePress(&share, Qt::LeftButton, {}, share.rect().center());
    EXPECT_EQ(share.value(), 10);
    EXPECT_EQ(window.document().hybridPercent[0], 0);
    QTest::mouseRelease(&share, Qt::LeftButton, {}, share.rect().center());
    EXPECT_EQ(window.document().hybridPercent[0], 10);
}

TEST_F(BoreholeCalculation, ATowerTakesItsShareUntilThePlainCalculation)
{
    // The expected numbers are as calculated by the program: they guard against change.
    runCalculation(window);
    const double alone = window.document().results.totalLength[0];
    EXPECT_EQ(text("CATotalLengthLabel(0)"), quantity::length.text(alone, Units::English));
    // The window shows the same figure in more than one place, and the copies have to agree.
    EXPECT_EQ(text("CATotalLengthLabel(4)"), text("CATotalLengthLabel(0)"));

    // Sliders 0 and 2 are two views of the cooling share, 1 and 3 of the heating share. Setting a
    // value by code involves no mouse button, so it calculates at once, and in design day mode the
    // result is there on the next line.
    child<QSlider>(window, "CAHybridSlider(2)").setValue(25);
    EXPECT_LT(window.document().results.totalLength[0], alone);
    EXPECT_EQ(child<QSlider>(window, "CAHybridSlider(0)").value(), 25);
    EXPECT_EQ(text("CAPercentHybridLabel(0)"), "25 %");
    EXPECT_EQ(text("CACondenserCapacityLabel(0)"), "23.0");
    click(window, "CACoolingRangeUpDownUp"); // the first step goes from 0 to the temperature rise of the fluid
    EXPECT_EQ(text("CACoolingTowerRangeLabel(0)"), "10.0");
    // The flow rate follows from capacity and range: 23.0 / 10.0 * 2 = 4.6 in the English units
    // shown.
    EXPECT_EQ(text("CACoolingTowerFlowRateLabel(0)"), "4.6");

    click(window, "CACoolingTowerFlowRateUpDownUp"); // a larger condenser stays until the tower's share changes
    const QString chosen = text("CACondenserCapacityLabel(0)");
    EXPECT_GT(chosen.toDouble(), 23);
    // This is the heating side. Neither its share nor its peak option may reset the condenser
    // capacity that was chosen for cooling.
    child<QSlider>(window, "CAHybridSlider(1)").setValue(10);
    EXPECT_EQ(text("CACondenserCapacityLabel(0)"), chosen);
    runCalculation(window, "CAPeakOnlyCheck(1)");
    // Joining the two labels lets one check cover both the kept capacity and the flow rate.
    EXPECT_EQ(text("CACondenserCapacityLabel(0)") + text("CACoolingTowerFlowRateLabel(0)"), chosen + "6.0");
    // The peak option of the cooling side does change the tower's share of the load, so the chosen
    // capacity gives way to the calculated 23.0.
    runCalculation(window, "CAPeakOnlyCheck(0)");
    EXPECT_EQ(text("CACondenserCapacityLabel(0)"), "23.0");

    runCalculation(window);
    // The comparison is exact on purpose: once the shares are dropped, the same inputs must give
    // the very same number as the first run.
    EXPECT_EQ(window.document().results.totalLength[0], alone);
    EXPECT_EQ(text("CAPercentHybridLabel(2)"), "0 %");
}

// The calculation for the graph uses the boiler's share, too.
TEST_F(BoreholeCalculation, TheBoilersSliderMovesTheBoilerAlone)
{
    // The design day calculation comes first because the monthly mode then simulates a field of
    // the length it found.
    runCalculation(window);
    chooseMode(TimeMode::Monthly);
    runCalculation(window);
    const Sides<double> alone = window.document().ratingTemps();
    child<QSlider>(window, "CAHybridSlider(3)").setValue(40);
    // In monthly mode the slider starts a calculation that goes on after setValue returns. The
    // results may be read only when the button is enabled again.
    EXPECT_TRUE(waitFor([&] { return child(window, "CACalculateCommand(1)").isEnabled(); }));
    EXPECT_EQ(window.document().hybridPercent, (Sides<double>{0, 40}));
    EXPECT_EQ(child<QSlider>(window, "CAHybridSlider(1)").value(), 40);
    EXPECT_GT(text("CACondenserCapacityLabel(3)").toDouble(), 0);
    EXPECT_EQ(text("CACondenserCapacityLabel(0)"), "0.0");
    const Sides<double> shared = window.document().ratingTemps();
    // With the boiler carrying 40 % of the heating, less heat is drawn from the ground, so the
    // fluid must stay clearly warmer than without it. The margin of 0.5 keeps rounding from
    // passing as an effect.
    EXPECT_GT(shared[heating], alone[heating] + 0.5);
    runCalculation(window, "CATimeNewGraphCommand(1)");
    EXPECT_NEAR(window.document().ratingTemps()[heating], shared[heating], 0.1);
}

TEST_F(BoreholeCalculation, FilesThatCannotBeWrittenKeepNoResultBack)
{
    runCalculation(window);
    chooseMode(TimeMode::Monthly);
    // A plain file takes the place of the folder, so no result file can be created in it. The
    // folder has to be removed first, or the file couldn't be opened under that name.
    QFile blocked(folder.path("Monthly Data"));
    QDir(blocked.fileName()).removeRecursively();
    ASSERT_TRUE(blocked.open(QFile::WriteOnly));
    dialogs.dialog("QMessageBox", [](QDialog &failure) {
        EXPECT_TRUE(dynamic_cast<QMessageBox &>(failure).text().startsWith("The simulation is complete."));
        failure.accept();
    });
    runCalculation(window, "CARecallLast");
    // One year of months makes 12 steps. They must be kept, and the comparison must open, although
    // saving failed.
    EXPECT_EQ(window.document().results.numberOfTimeSteps(), 12);
    EXPECT_TRUE(shell.window("frmCompareResults"));
    runCalculation(window); // the failure isn't shown again
    EXPECT_TRUE(window.resultsCurrent());
}

TEST_F(BoreholeCalculation, TheGridFileIsReadAsItIsNow)
{
    click(window, "PAGridCommand(3)");
    QFile file(folder.path("Grid Files/gridfile.txt"));
    // The answer to the file dialog is queued before the click that opens the dialog.
    dialogs.file(file.fileName());
    click(window, "PAUseExternalFileCheck(0)");
    runCalculation(window);
    EXPECT_EQ(text("CABoreholeNumberLabel(0)"), "8");
    const double length = window.document().results.totalLength[0];

    // Closing the file writes the new bore out before the window reads it. The lambda has to
    // return void because ASSERT_TRUE leaves it with a plain return, which doesn't end the test
    // itself.
    const auto addBore = [&file] {
        ASSERT_TRUE(file.open(QFile::Append));
        file.write("10,10\r\n");
        file.close();
    };
    addBore();
    runCalculation(window);
    EXPECT_EQ(text("CABoreholeNumberLabel(0)"), "9");
    const double closer = window.document().results.totalLength[0];
    // The ninth bore stands among the others at the same loads. The bores hinder each other more,
    // so the total length grows.
    EXPECT_GT(closer, length);

    const QString design = folder.path("work files/a.kvn");
    // The design is saved with 9 bores. What happens on opening it below depends on how the grid
    // file compares with that number.
    ASSERT_TRUE(window.saveKVNFile(design));
    const auto noZones = [this] { // the zones were never saved
        dialogs.message("Loads file not found.\n\na.zon", QMessageBox::Information);
    };
    noZones();
    EXPECT_TRUE(frmBHDesign(shell, 2, design).resultsCurrent());
    addBore();
    // The file now has 10 bores and the saved design 9. The message names both in this order, and
    // the stored results no longer count as current.
    dialogs.message(modResource::GetResString(Text::GridFileHasOtherBores).arg(10).arg(9) + "\n\n" + file.fileName(),
                    QMessageBox::Information);
    noZones();
    EXPECT_FALSE(frmBHDesign(shell, 2, design).resultsCurrent());

    ASSERT_TRUE(file.remove());
    const auto noGrid = [this] {
        dialogs.message("Grid file verification error.\n\ngridfile.txt", QMessageBox::NoIcon);
    };
    noGrid();
    runCalculation(window);
    // Without the file the window goes on with the 9 points it read last, so the length is exactly
    // the one from before.
    EXPECT_EQ(window.document().results.totalLength[0], closer);
    noGrid();
    noZones();
    frmBHDesign reopened(shell, 2, design);
    EXPECT_FALSE(reopened.resultsCurrent());
    EXPECT_EQ(child<QLineEdit>(reopened, "PAFileNameText(0)").text(), "gridfile.txt"); // the file may come back
}

TEST_F(BoreholeCalculation, DoubtfulPointsOfTheGridFileAreNamedOnce)
{
    const QString file = folder.path("Grid Files/site.txt");
    // Points are numbered from 1 in the order of the file. The second line "6,0" is point 2 and
    // the appended one is point 9, hence "2, 9"; a further copy adds 10.
    const QByteArray sound = "Metric\n0,0\n6,0\n12,0\n18,0\n0,6\n6,6\n12,6\n18,6\n", doubled = sound + "6,0\n",
                     tripled = doubled + "6,0\n";
    const auto expectWarning = [this](const char *points) {
        dialogs.message(modResource::GetResString(Text::PointsTooClose).arg(points), QMessageBox::Warning);
    };
    const char *calculate = "CACalculateCommand(1)", *compare = "CARecallLast", *selectFile = "PAGridCommand(0)";
    // The steps build on each other, so their order matters. A warning is due when the faulty
    // points differ from those last reported, and again after the file was mended or selected
    // anew. A null warning means that no message may come.
    const struct {
        const char *what;
        QByteArray points;
        const char *command, *warning;
    } steps[]{
        {"a sound field", sound, selectFile, nullptr},
        {"a bore was surveyed twice", doubled, calculate, "2, 9"},
        {"the same fault", doubled, calculate, nullptr},
        {"the same fault in a comparison", doubled, compare, nullptr},
        {"another fault", tripled, compare, "2, 9, 10"},
        {"mended", sound, calculate, nullptr},
        {"the fault comes back", tripled, calculate, "2, 9, 10"},
        {"the file is no longer used", tripled, "PAGridCommand(2)", nullptr},
        {"the pattern is calculated", tripled, calculate, nullptr},
        {"selected again", tripled, selectFile, "2, 9, 10"},
        {"calculated after that", tripled, calculate, nullptr},
    };
    runCalculation(window);
    chooseMode(TimeMode::Monthly);
    for (const auto &[what, points, command, warning] : steps) {
        SCOPED_TRACE(what);
        writeFile(file, points);
        window.refresh(); // as when the user comes back from the program in which he changed the file
        // This compares pointers, not text. It works because the table holds the same variable; a
        // literal written into the table might not match.
        if (command == selectFile)
            dialogs.file(file);
        if (warning)
            expectWarning(warning);
        runCalculation(window, command);
        // Checked in each step, so that a warning which failed to appear is reported under the
        // step that expected it.
        EXPECT_TRUE(dialogs.done());
    }

    // Opening a design doesn't warn, but its first calculation does.
    const QString design = folder.path("work files/a.kvn");
    ASSERT_TRUE(window.saveKVNFile(design));
    dialogs.message("Loads file not found.\n\na.zon", QMessageBox::Information); // the zones were never saved
    frmBHDesign reopened(shell, 2, design);
    // The zones weren't found on opening, and the design was saved in monthly mode, which needs
    // the loads of a linked window.
    reopened.link(&loads);
    expectWarning("2, 9, 10");
    runCalculation(reopened);
}

TEST_F(BoreholeCalculation, SimulationsLeaveFilesGraphsAndAComparison)
{
    runCalculation(window);
    const double length = window.document().results.totalLength[0];
    chooseMode(TimeMode::Monthly);
    // Choosing a simulation mode fixes the bore length at the result of the sizing: the total
    // length shared among 8 bores.
    EXPECT_NEAR(window.document().fixedBoreLength, length / 8, 1e-9);
    EXPECT_FALSE(child(window, "CATimeNewGraphCommand(1)").isVisible());
    runCalculation(window);
    EXPECT_EQ(files("Monthly Data").size(), 1);
    const Sides<double> found = window.document().ratingTemps();
    EXPECT_EQ(text("CAUnitInletLabel(0)"), quantity::temperature.text(found[0], Units::English));
    // The temperatures found by the simulation are passed on to the linked loads as well.
    EXPECT_EQ(loads.document().ratingTemps(), found);
    EXPECT_TRUE(window.resultsCurrent());
    chooseMode(TimeMode::Monthly); // this mode is chosen already
    enter(window, "SOGroundTempText", "50");
    EXPECT_FALSE(window.resultsCurrent());
    runCalculation(window, "CATimeNewGraphCommand(1)");
    EXPECT_TRUE(shell.window("frmEcGraph2D"));
    EXPECT_TRUE(window.resultsCurrent()); // they were calculated for the graph
    // Colder ground must lower the cooling temperature, which shows that the graph command really
    // calculated with the new input.
    EXPECT_LT(window.document().ratingTemps()[0], found[0]);
    enter(window, "SOGroundTempText", "62");

    chooseMode(TimeMode::Hourly);
    std::vector<Sides<double>> &hours = loads.document().ZoneList[0].hourlyLoads;
    // Empties the hourly loads of the linked document and keeps them aside, because the next runs
    // need them back.
    const auto kept = std::exchange(hours, {});
    dialogs.message("This feature requires hourly loads data", QMessageBox::NoIcon); // no question comes first
    runCalculation(window);
    hours = kept;
    window.document().numberOfYears = 101;
    expectHourlyQuestion(QMessageBox::No);
    runCalculation(window);
    // Answering No must start nothing, so there are no hourly steps yet.
    EXPECT_TRUE(window.document().results.timeSteps.empty());
    window.document().numberOfYears = 1; // a short calculation starts without a question
    runCalculation(window);
    EXPECT_EQ(files("Hourly Data").size(), 1);
    EXPECT_EQ(files("."), QStringList("APS_tempData.txt"));
    EXPECT_TRUE(shell.command("mnuExportAPS")->isEnabled());

    dialogs.message(
        "You have chosen to compare all 3 modes which is very CPU intensive, and may take some time to complete.\n"
        "One single year will be used for the Hourly modelling time, if Hourly Loads data exists.\n"
        "Do you still wish to continue?",
        QMessageBox::NoIcon, "Korvane", QMessageBox::Yes);
    runCalculation(window, "CARecallLast");
    EXPECT_TRUE(shell.window("frmCompareResults"));
    for (const SavedResults &saved : window.document().saved)
        EXPECT_GT(saved.savedPumpCOP[0], 1);

    chooseMode(TimeMode::DesignDay);
    EXPECT_FALSE(window.document().fixedLengthMode); // restored to its state before the simulations
    // Leaving the simulations also gives the loads back their design temperatures in place of the
    // simulated ones.
    EXPECT_EQ(loads.document().ratingTemps(), (Sides<double>{90, 40}));
    click(window, "PALengthModeOption(0)");
    runCalculation(window);
    EXPECT_NEAR(window.document().ratingTemps()[0], 90, 0.5); // the field was sized for this temperature
    EXPECT_EQ(loads.document().ratingTemps(), window.document().ratingTemps());
}

TEST_F(BoreholeCalculation, CancelKeepsTheFormerResults)
{
    chooseMode(TimeMode::Hourly);
    runCalculation(window);
    // 200 years make the question appear and keep the calculation running long enough to be
    // cancelled. Set directly in the document, the number doesn't disturb the results of the first
    // run.
    window.document().numberOfYears = 200;
    expectHourlyQuestion(QMessageBox::Yes);
    click(window, "CACalculateCommand(1)");
    EXPECT_FALSE(child(window, "CACalculateCommand(1)").isEnabled());
    EXPECT_TRUE(child(window, "CAProgressLabel").isVisible());
    dialogs.message("Hourly Simulation Cancelled.", QMessageBox::NoIcon);
    click(window, "cmdCancelHrly");
    EXPECT_TRUE(child(window, "CACalculateCommand(1)").isEnabled());
    // 365 days of 24 hours make 8760 steps, so these are still the results of the one-year run.
    EXPECT_EQ(window.document().results.numberOfTimeSteps(), 8760);
    expectHourlyQuestion(QMessageBox::Yes);
    click(window, "CACalculateCommand(1)");
    EXPECT_FALSE(child(window, "CACalculateCommand(1)").isEnabled());
    // Unlike the cancel button, a changed input ends the calculation without a message, so none is
    // queued here.
    enter(window, "PASeparationText(1)", "25"); // cancels the calculation, which is for another field
    EXPECT_TRUE(child(window, "CACalculateCommand(1)").isEnabled());
    expectHourlyQuestion(QMessageBox::Yes);
    click(window, "CACalculateCommand(1)");
    enter(loads, "FLFlowRateText", "2.5"); // other loads cancel it, too
    EXPECT_TRUE(child(window, "CACalculateCommand(1)").isEnabled());
    EXPECT_EQ(window.document().results.numberOfTimeSteps(), 8760);
    EXPECT_FALSE(window.resultsCurrent());
    // Only the first run was completed. The three cancelled ones must leave no file behind.
    EXPECT_EQ(files("Hourly Data").size(), 1);
}

TEST_F(BoreholeCalculation, AShareIsShownWhileItIsCalculatedAndCountsAfterwards)
{
    chooseMode(TimeMode::Hourly);
    child<QSlider>(window, "CAHybridSlider(0)").setValue(25);
    ASSERT_TRUE(waitFor([&] { return child(window, "CACalculateCommand(1)").isEnabled(); }));
    runCalculation(window, "CAPeakOnlyCheck(1)");
    // From here on the capacity is one chosen by hand. It has to survive a share that is tried and
    // then cancelled.
    click(window, "CACondenserCapacityUpDownUp");
    const QString chosen = text("CACondenserCapacityLabel(0)");
    EXPECT_GT(chosen.toDouble(), 23);

    window.document().numberOfYears = 200;
    const auto &peak = child<QCheckBox>(window, "CAPeakOnlyCheck(0)");
    // A refused calculation must leave the box as it was. An accepted one shows the new state
    // while it runs, and cancelling takes it back.
    expectHourlyQuestion(QMessageBox::No);
    click(window, "CAPeakOnlyCheck(0)");
    EXPECT_FALSE(peak.isChecked());
    expectHourlyQuestion(QMessageBox::Yes);
    click(window, "CAPeakOnlyCheck(0)");
    EXPECT_TRUE(peak.isChecked());
    dialogs.message("Hourly Simulation Cancelled.", QMessageBox::NoIcon);
    click(window, "cmdCancelHrly");
    EXPECT_FALSE(peak.isChecked());

    const auto &share = child<QSlider>(window, "CAHybridSlider(0)");
    expectHourlyQuestion(QMessageBox::Yes);
    // Both cooling sliders and the label show 40 during the calculation. After the cancel they
    // must return to 25, the share that belongs to the results still shown.
    child<QSlider>(window, "CAHybridSlider(2)").setValue(40);
    EXPECT_EQ(share.value(), 40);
    EXPECT_EQ(text("CAPercentHybridLabel(0)"), "40 %");
    dialogs.message("Hourly Simulation Cancelled.", QMessageBox::NoIcon);
    click(window, "cmdCancelHrly");
    EXPECT_EQ(share.value(), 25);
    EXPECT_EQ(text("CACondenserCapacityLabel(0)"), chosen);
    EXPECT_EQ(window.document().peakOnly, (Sides<bool>{false, true}));
}

// Usually the window cancels a calculation when inputs change. It can't while a message is open. The test imitates this
// by changing the document directly.
TEST_F(BoreholeCalculation, ResultsForOtherInputsAreDropped)
{
    chooseMode(TimeMode::Hourly);
    window.document().numberOfYears = 60;
    click(window, "CACalculateCommand(1)");
    // The change below proves something only if the calculation is still running, so the test
    // stops here if it has already ended.
    ASSERT_FALSE(child(window, "CACalculateCommand(1)").isEnabled());
    window.document().boreSeparation = 25;
    ASSERT_TRUE(waitFor([&] { return child(window, "CACalculateCommand(1)").isEnabled(); }));
    // The finished results belong to the former separation and are discarded instead of being
    // shown for the new one.
    EXPECT_EQ(window.document().results.numberOfTimeSteps(), 0);
    EXPECT_FALSE(window.resultsCurrent());
}

TEST_F(BoreholeCalculation, AComparisonSaysAtOnceWhenItsDesignHasChanged)
{
    runCalculation(window);
    chooseMode(TimeMode::Monthly);
    runCalculation(window, "CARecallLast");
    const ChildWindow &comparison = *shell.window("frmCompareResults");
    // isHidden asks for the label's own state. isVisible would also be false whenever the
    // comparison window itself isn't shown.
    const auto marked = [&comparison] { return !child(comparison, "outOfDateLbl").isHidden(); };
    EXPECT_FALSE(marked());
    // A change of the mode alone changes no result.
    for (const TimeMode mode : {TimeMode::DesignDay, TimeMode::Hourly, TimeMode::Monthly, TimeMode::DesignDay}) {
        chooseMode(mode);
        EXPECT_FALSE(marked()) << int(mode);
    }
    runCalculation(window);
    EXPECT_FALSE(marked());

    // Months count from 0, so index 6 is July.
    double &july = loads.document().ZoneList[0].totalLoads[6][cooling];
    for (const double change : {1000, -1000}) { // the design day doesn't depend on monthly loads
        july += change;
        // The load was changed behind the window's back, and showing the document again makes the
        // change known. After +1000 the comparison is out of date; after -1000 the old value is
        // back and the mark must vanish, so it can't simply stay set once raised.
        loads.showDocument(0);
        EXPECT_EQ(marked(), change > 0);
    }
    enter(window, "PASeparationText(1)", "25");
    EXPECT_TRUE(marked());
}

TEST_F(BoreholeCalculation, SimulationsNeedTheAverageBlockLoads)
{
    window.unlink();
    // Without a link the design needs zones of its own. They suffice for the design day but not
    // for a simulation.
    window.document().ZoneList = loads.document().ZoneList;
    child<QSlider>(window, "CAHybridSlider(2)").setValue(25);
    // Taken before the refused commands, these texts show that a refusal changes neither the tower
    // nor the bore length.
    const QString tower = text("CACondenserCapacityLabel(0)"), length = text("CABoreholeLengthLabel(0)");
    for (const char *command : {"CACalculateCommand(1)", "CARecallLast"}) {
        chooseMode(TimeMode::Monthly);
        dialogs.message(modResource::GetResString(Text::MonthsInAverageBlock), QMessageBox::NoIcon);
        runCalculation(window, command);
        EXPECT_EQ(child<QComboBox>(window, "CATimeModeCbox(0)").currentIndex(), 0);
        EXPECT_FALSE(window.document().fixedLengthMode); // restored to its state before the mode was chosen
        EXPECT_EQ(text("CACondenserCapacityLabel(0)"), tower);
        EXPECT_EQ(text("CABoreholeLengthLabel(0)"), length);
        EXPECT_TRUE(window.resultsCurrent());
    }
}

TEST_F(BoreholeCalculation, ADesignThatOpenedInARefusedModeIsSizedForItsDay)
{
    window.unlink();
    window.document().ZoneList = loads.document().ZoneList;
    // Set directly, the mode is there without having been chosen, as in a design that was saved
    // with it. There is no earlier mode with results to return to, so after the message the same
    // command has to size the field for the design day.
    window.document().timeModeValue = TimeMode::Monthly;
    dialogs.message(modResource::GetResString(Text::MonthsInAverageBlock), QMessageBox::NoIcon);
    runCalculation(window);
    EXPECT_GT(window.document().results.totalLength[cooling], 0);
    EXPECT_TRUE(window.resultsCurrent());
}

TEST_F(BoreholeCalculation, AFieldWithoutDepthHasNoMap)
{
    window.document().fixedLengthMode = true;
    // A fixed length of zero leaves nothing to map. The button must answer with the message and
    // open no window.
    window.document().fixedBoreLength = 0;
    dialogs.message("Invalid procedure call or argument - 5", QMessageBox::Warning);
    click(window, "GMapButton");
    EXPECT_FALSE(shell.window("frmEcGraph3DForm"));
}
