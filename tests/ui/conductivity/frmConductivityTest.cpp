/*
 * Drives the window for conductivity tests from end to end: it opens projects, imports logger
 * files, calculates, draws the graph and prints, and compares the shown texts. Most expectations
 * rest on one example project and its logger file, whose bore is 300 ft long. Messages and file
 * dialogs are scripted first and the command that causes them comes after. Edits tint Calculate
 * until the analysis has run again, and many tests check when that happens. The graph is a window
 * of its own in the shell, shared by successive analysers.
 */
#include "core/base/LineFile.h"
#include "core/conductivity/LoggerFile.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"
#include "ui/conductivity/ConductivityReport.h"
#include "ui/conductivity/TestChart.h"
#include "ui/conductivity/frmConductivity.h"
#include "ui/reports/ReportWindow.h"

#include <QDir>
#include <QLabel>
#include <QTabWidget>
#include <gtest/gtest.h>

using modResource::GetResString;

namespace {

// Works on the analyser opened last. The helpers go through the window pointer, so after
// openWindow() they act on the new window while the former one may still exist.
class Analyser : public testing::Test
{
protected:
    Analyser() { openWindow(); }

    void openWindow() { shell.show(window = new frmConductivity(shell)); }
    QString shown(const QString &name) const { return child(*window, name).property("text").toString(); }
    // The property names the results that are out of date, and the tint depends on it, so the
    // colour itself needn't be checked.
    bool isRed(const QString &button) const { return child(*window, button).property("stale") == "conductivity"; }
    // Looked up in the shell at each call, because the graph doesn't belong to the analyser and
    // stays when that closes. There must be a graph, as the result is dereferenced.
    ChildWindow &graph() const { return *shell.window("frmEcGraph2DTC"); }

    // Leave expectedLength empty if no message about the bore length should appear. The script is
    // complete before the click, since the click runs the dialogs.
    void importFile(const QString &path, const QString &expectedLength = {})
    {
        dialogs.file(path);
        if (!expectedLength.isEmpty())
            expectLength(expectedLength);
        click(*window, "TCImportCommand");
    }

    void expectLength(const QString &length)
    {
        dialogs.message(GetResString(Text::BoreLengthNotEntered).arg(length), QMessageBox::NoIcon);
    }

    // The tab is brought to the front first, because a box on a hidden page can't take the focus.
    void enterOn(int tab, const QString &box, const QString &text)
    {
        window->tabs().setCurrentIndex(tab);
        enter(*window, box, text);
    }

    // The verdicts are icons without text, so they are read from their tooltips. Without a test
    // they are empty.
    QStringList verdicts() const
    {
        QStringList words;
        for (int check = 0; check < 6; ++check)
            words.append(child(*window, QString("picQuality(%1)").arg(check)).toolTip());
        return words;
    }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    frmConductivity *window = nullptr;
    // Both paths come after folder, which sets up the files they name.
    const QString example = folder.path("Thermal Conductivity/Harbour Test Bore.gtc");
    const QString exampleLog = loggerFolder() + "/Harbour Test Bore.csv";
};

}

static constexpr const char *conductivityResult = "lblResultValues(0)", *flowRateResult = "lblResultValues(2)",
                            *resistanceResult = "lblResultValues(6)";

TEST_F(Analyser, OpensTheExampleWithItsResults)
{
    EXPECT_EQ(verdicts(), QStringList(6, ""));
    for (const char *command : {"cmdCalculate", "cmdGrphButton", "TCPrintCommand"})
        EXPECT_FALSE(child(*window, command).isEnabled()) << command;

    ASSERT_TRUE(window->open(example));
    EXPECT_EQ((QStringList{shown(conductivityResult), shown(resistanceResult), shown("txtGroundTemp")}),
              (QStringList{"1.36", "0.198", "56.0"}));
    EXPECT_EQ(verdicts(), QStringList(6, "Pass"));
    // Opening shows results but leaves Calculate tinted, and the fitted line stays hidden until it
    // is clicked.
    EXPECT_TRUE(isRed("cmdCalculate"));
    EXPECT_FALSE(child<QCheckBox>(graph(), "chkGROption(2)").isChecked());

    enterOn(0, "txtQualityThreshold1(0)", "0.1");
    click(*window, "cmdCalculate");
    // The lower threshold fails the fifth check and no other.
    EXPECT_EQ(verdicts(), (QStringList{"Pass", "Pass", "Pass", "Pass", "Fail", "Pass"}));
    EXPECT_FALSE(isRed("cmdCalculate"));
    EXPECT_TRUE(child<QCheckBox>(graph(), "chkGROption(2)").isChecked());
}

TEST_F(Analyser, ReopensAProjectWhoseLoggerFileLiesElsewhere)
{
    // It lies outside the program folder, so the logger file can't be found in its usual place
    // when the project is reopened.
    const QTemporaryDir elsewhere;
    QFile::copy(exampleLog, elsewhere.filePath("site.csv"));
    enterOn(0, "txtCalculationInterval(0)", "3");
    importFile(elsewhere.filePath("site.csv"), "250.0 ft");
    EXPECT_EQ(shown("txtCalculationInterval(0)"), "3.0");
    enterOn(0, "txtCalculationInterval(0)", "20");
    enterOn(1, "txtBoreholeLength", "280");
    click(*window, "cmdCalculate");
    // The full number is kept, because the shown text is rounded and would hide small differences
    // after reopening.
    const double conductivity = window->document().results.thermalConductivity;
    dialogs.file(elsewhere.filePath("site.gtc"));
    ASSERT_TRUE(window->save());

    openWindow();
    EXPECT_EQ(shown("txtBoreholeLength"), "280.0"); // a new project begins with the values that were saved last
    ASSERT_TRUE(window->open(elsewhere.filePath("site.gtc")));
    EXPECT_TRUE(window->document().hasTest());
    EXPECT_EQ(window->document().results.thermalConductivity, conductivity);
    EXPECT_EQ(shown("txtImportFileName") + shown("txtWorkingConductivityFile"), "site.csvsite.gtc");

    importFile(elsewhere.filePath("site.csv")); // the same test, so there is no message about its length
    // The content is the same as before, but the path differs, so it counts as another test: the
    // length is asked about and the project file is forgotten.
    importFile(exampleLog, "280.0 ft");
    EXPECT_EQ(window->filePath(), ""); // Save mustn't propose the former test's project
}

TEST_F(Analyser, NamesALoggerFileThatGivesAnotherConductivityThanTheSavedOne)
{
    const QString conductivity = "1.35920050939788";
    QStringList lines = readLines(example);
    // The number must occur once, or the replacement below would change other values of the
    // project too.
    ASSERT_EQ(lines.count(conductivity), 1);
    // replaceInStrings() changes the list itself. That is why the second replacement looks for
    // 1.42 and no longer for the original number.
    writeFile(example, encodeLines(lines.replaceInStrings(conductivity, "1.42")));
    // No message is scripted: 1.42 differs from 1.36 by about 4 percent, which passes without a
    // word. 2.28 is reported.
    window->open(example);
    writeFile(example, encodeLines(lines.replaceInStrings("1.42", "2.28")));
    dialogs.message(GetResString(Text::LoggerFileGivesOther).arg("1.36 Btu/(h*ft*°F)", "2.28 Btu/(h*ft*°F)") + '\n' +
                        exampleLog,
                    QMessageBox::NoIcon);
    window->open(example);

    enterOn(1, "txtBoreholeLength", "200"); // saved without calculating again
    dialogs.file(folder.path("site.gtc"));
    ASSERT_TRUE(window->save());
    ASSERT_TRUE(window->open(folder.path("site.gtc")));
    // The conductivity goes with the inverse of the length: 1.359 * 300 / 200 = 2.04. So the
    // reopened project is analysed with the length that was typed.
    EXPECT_EQ(shown(conductivityResult), "2.04");
}

TEST_F(Analyser, StaysAsItIsAfterARefusalOrCancel)
{
    window->open(example);
    dialogs.fileCancel();
    dialogs.message("Cancel was selected.", QMessageBox::NoIcon);
    click(*window, "TCImportCommand");

    writeFile(folder.path("bad.csv"), encodeLines(readLines(exampleLog) << "581,noon,1,1,1,1"));
    dialogs.file(folder.path("bad.csv"));
    dialogs.message("Line 583: " + GetResString(Text::InvalidTimeData) + '\n' + GetResString(Text::TimesFollowClosely),
                    QMessageBox::NoIcon);
    click(*window, "TCImportCommand");

    // A design is a file of the program too, but not of this window, so it must be refused by its
    // type.
    const QString design = QDir(folder.path("work files")).entryInfoList({"*.kvn"}).first().filePath();
    dialogs.message("Type mismatch: " + design + " - 13", QMessageBox::Warning);
    EXPECT_FALSE(window->open(design));

    // Three attempts have failed by now, and none may have touched the path, the rows or the
    // results.
    EXPECT_EQ(window->filePath(), example);
    EXPECT_FALSE(window->isModified());
    EXPECT_EQ(window->document().test.rows.size(), 580u);
    EXPECT_EQ(shown(conductivityResult), "1.36");
}

TEST_F(Analyser, AnalysesNothingForAProjectThatEndsEarly)
{
    const QStringList lines = readLines(example);
    // Keeps everything up to the logger file's name and one line more. The file ends there, so
    // kept is also the line number in the message.
    const qsizetype kept = lines.indexOf("Harbour Test Bore.csv") + 2;
    writeFile(example, encodeLines(lines.first(kept)));
    dialogs.message(QString("Input past end of file: %1, line %2 - 62").arg(example).arg(kept), QMessageBox::Warning);
    window->open(example);
    // Even the name of the logger file was read, yet no half-read project may show results or
    // become the file to save to.
    EXPECT_EQ(shown(conductivityResult) + shown("txtWorkingConductivityFile"), "0.00None");
}

TEST_F(Analyser, WantsAGroundTemperature)
{
    const QString request = GetResString(Text::SetGroundTemperatureOrEstimate);
    click(*window, "GTAutoEntryCheck"); // switches off the estimate, which is on in a new project
    // With a length typed, the import has no reason to show its message about a missing one.
    enterOn(1, "txtBoreholeLength", "250");
    window->tabs().setCurrentIndex(0);
    dialogs.message("New CSV File Import:  " + request, QMessageBox::NoIcon);
    click(*window, "TCImportCommand");
    // The user is taken to the tab where the temperature is entered.
    EXPECT_EQ(window->tabs().currentIndex(), 1);

    // The second import reads the file. But without a ground temperature the test is neither analysed nor printed.
    dialogs.file(exampleLog);
    for (const char *command : {"TCImportCommand", "TCPrintCommand"}) {
        dialogs.message(request, QMessageBox::NoIcon);
        click(*window, command);
    }
    EXPECT_FALSE(window->findChild<ReportWindow *>());

    click(*window, "GTAutoEntryCheck");
    click(*window, "cmdCalculate");
    // The two texts run together: 56.0 and 1.63. The bore is 250 ft here, and 1.359 * 300 / 250 =
    // 1.63.
    EXPECT_EQ(shown("txtGroundTemp") + shown(conductivityResult), "56.01.63");

    window->open(example);
    click(*window, "GTAutoEntryCheck");
    dialogs.message(request, QMessageBox::NoIcon); // doesn't say that an import was cancelled
    click(*window, "cmdCalculate");
    // A typed temperature serves as well as the estimate and gives the result of the example
    // again.
    enterOn(1, "txtGroundTemp", "56");
    click(*window, "cmdCalculate");
    EXPECT_EQ(shown(conductivityResult), "1.36");
}

TEST_F(Analyser, TakesTheDatesOfATestFromItsLoggerFile)
{
    // The logger file runs from first to last. The other two dates are outside that time, so a
    // result shows where each date came from.
    const QDate first(2024, 5, 14), last(2024, 5, 16), typed(2024, 5, 13), prepared(2024, 4, 2);
    using Dates = std::pair<QDate, QDate>;
    const auto importedDates = [this](const QString &path, const QString &expectedLength = {}) {
        importFile(path, expectedLength);
        return Dates(window->document().projectStartDate, window->document().projectEndDate);
    };
    window->document().projectStartDate = typed;
    // The date that was typed before the import stays, and the other one comes from the logger
    // file.
    EXPECT_EQ(importedDates(exampleLog, "250.0 ft"), Dates(typed, last));
    const QString other = folder.path("other.csv");
    QFile::copy(exampleLog, other);
    // A copy under another name counts as another test, so even the typed date gives way to the
    // logger file's.
    EXPECT_EQ(importedDates(other, "250.0 ft"), Dates(first, last));
    window->document().projectEndDate = typed;
    // The same path again is the same test, and a date that was changed since the first import
    // survives.
    EXPECT_EQ(importedDates(other, "250.0 ft"), Dates(first, typed));

    // Importing its logger file again keeps the dates of a saved project.
    dialogs.file(folder.path("site.gtc"));
    ASSERT_TRUE(window->save());
    ASSERT_TRUE(window->open(folder.path("site.gtc")));
    EXPECT_EQ(importedDates(other), Dates(first, typed));

    // A project that was prepared before the test has the day of its preparation as both dates.
    openWindow();
    window->document().projectStartDate = window->document().projectEndDate = prepared;
    dialogs.file(folder.path("prepared.gtc"));
    ASSERT_TRUE(window->save());
    ASSERT_TRUE(window->open(folder.path("prepared.gtc")));
    // Two equal dates from before the test count as not entered, so both are replaced.
    EXPECT_EQ(importedDates(exampleLog), Dates(first, last));

    // Files of the first versions have no last day.
    QStringList lines = readLines(example);
    lines[0] = "Korvane Data File Version 6.5";
    writeFile(example, encodeLines(lines));
    ASSERT_TRUE(window->open(example));
    EXPECT_EQ(Dates(window->document().projectStartDate, window->document().projectEndDate), Dates(first, last));
}

TEST_F(Analyser, SaysInTheGraphThatTheFittedLineIsOutOfDate)
{
    window->open(example);
    // Compares pixels, since the note about the old line is drawn into the chart and can't be read
    // as text.
    const auto picture = [this] { return child(graph(), "ecGraph1").grab().toImage(); };
    const QString showFit = "chkGROption(2)", interval = "txtCalculationInterval(0)";
    const QImage withoutFit = picture();
    click(graph(), showFit);
    const QImage imported = picture(); // Calculate is tinted, but the line is current
    type(*window, interval, "2");
    EXPECT_NE(picture(), imported); // the entry isn't finished yet
    click(graph(), showFit);
    // With the line hidden the picture is the first one again, so the note belongs to the line and
    // not to the points.
    EXPECT_EQ(picture(), withoutFit);
    click(graph(), showFit);
    enter(*window, interval, "12");
    // 12 is the interval of the example, as the last comparison shows. Still, going back to it
    // doesn't make the line current: that takes Calculate.
    EXPECT_NE(picture(), imported);
    click(*window, "cmdCalculate");
    EXPECT_EQ(picture(), imported);
}

// The last column tells whether the analysis reads the box. Drilling time and city don't affect
// the results, but changing them still modifies the document.
TEST_F(Analyser, MarksCalculateForWhatTheAnalysisReads)
{
    const std::tuple<int, const char *, bool> boxes[] = {
        {0, "txtCalculationInterval(0)", true}, {1, "txtBoreholeLength", true}, {1, "txtBoreholeDiameter", true},
        {3, "txtDiffCalc(0)", true},            {1, "txtDrillingTime", false},  {4, "INProjectCityText", false}};
    for (const auto &[tab, box, read] : boxes) {
        window->open(example);
        // An opened project has a tinted Calculate, so the tint must be cleared before the entry
        // can prove anything.
        click(*window, "cmdCalculate");
        enterOn(tab, box, "6");
        EXPECT_EQ(isRed("cmdCalculate"), read) << box;
        EXPECT_TRUE(window->isModified()) << box;
    }
}

TEST_F(Analyser, FitsTheUsersOwnTestUnit)
{
    window->open(example);
    pickEntry(*window, "cbxModelName", "Other");
    click(*window, "cmdCalculateCoefficients");
    // With this pressure drop the points can't be fitted. The coefficients of the first fit stay
    // in use, and their button stays tinted.
    enterOn(2, "txtFitPressureDrop(1)", "1");
    dialogs.message("Fitting error.", QMessageBox::Warning);
    click(*window, "cmdCalculateCoefficients");
    click(*window, "cmdCalculate");
    EXPECT_TRUE(isRed("cmdCalculateCoefficients"));
    EXPECT_EQ(shown(flowRateResult), "20.0"); // gpm: 5 gpm for each psi, at 4 psi
    window->setUnits(Units::Metric);
    // 5 gpm is 0.3155 L/s and 1 psi is 6.895 kPa, so the coefficient becomes 0.3155 / 6.895 =
    // 0.04575.
    EXPECT_EQ(shown("lblFlowCoefficients(1)"), "0.04575");
    EXPECT_EQ(shown("txtFitPressureDrop(2)"), "20.68"); // kPa, equal to 3 psi
}

TEST_F(Analyser, EstimatesTheDiffusivityFromTheMeasuredConductivity)
{
    window->open(example);
    click(*window, "FLAutoEntryCheck");
    enterOn(3, "txtDiffCalc(4)", "10");
    // The estimate follows the entry at once, without Calculate. 1.359 is the conductivity that
    // was measured in the example.
    EXPECT_EQ(shown("txtDiffCalc(0)"), "1.21"); // 24 * 1.359 / (0.28 * 96.24)
    click(*window, "FLAutoEntryCheck");
    click(*window, "cmdCalculate");
    EXPECT_EQ(shown(resistanceResult), "N/A");
}

// A message comes when an entry makes the pipes too wide, and again when another pipe size changes
// the misfit. 600 and 152 mm leave room, so nothing is scripted for them.
TEST_F(Analyser, SaysOnceThatThePipesDoNotFit)
{
    const auto expectMisfit = [this](const QString &hole, const QString &pipes) {
        dialogs.message(GetResString(Text::PipesDoNotFit) + "\n\nBorehole Diameter:  " + hole
                            + " mm\nDiameter of Selected Pipe Configuration:  " + pipes + " mm",
                        QMessageBox::NoIcon);
    };
    window->setUnits(Units::Metric);
    enterOn(1, "txtBoreholeDiameter", "600"); // mm, as wide as a pile
    EXPECT_EQ(shown("txtBoreholeDiameter"), "600.0");
    enterOn(1, "txtBoreholeDiameter", "152");
    expectMisfit("60.0", "66.8");
    enterOn(1, "txtBoreholeDiameter", "60");
    expectMisfit("60.0", "96.5");
    pickEntry(*window, "cbxPipeDiameter", "1 1/2 in. (40 mm)");
    // The message is a warning and not a refusal: the chosen size is kept.
    EXPECT_EQ(window->document().pipeSize, 4);
}

TEST_F(Analyser, PrintsWhatItShowsAfterAnalysingAgain)
{
    window->open(example);
    window->setUnits(Units::Metric);
    const QString former = shown(conductivityResult);
    enterOn(0, "txtCalculationInterval(0)", "15.3");
    click(*window, "TCSaveGraphDataCheck");
    // Calculate isn't clicked after the new interval, so printing has to analyse again by itself.
    // Otherwise the report would show old results beside the new entry.
    click(*window, "TCPrintCommand");
    EXPECT_NE(shown(conductivityResult), former);
    // The check box clicked before asks for a file with the data of the graph, and one print must
    // write one file.
    EXPECT_EQ(QDir(folder.path("Thermal Conductivity/Thermal Conductivity Report Data Files"), "*.txt").count(), 1u);

    const report::Report &report = child<ReportWindow>(*window, "rptTCShort").pages().report();
    // Results are compared with the window, so this guards against two different roundings. The
    // fixed values are converted: 300 ft * 0.3048 = 91.4 m and (56 - 32) / 1.8 = 13.3 °C.
    const std::pair<const char *, QString> rows[] = {{"ThermalConductivity", shown(conductivityResult)},
                                                     {"AverageHeatFlux", shown("lblResultValues(1)")},
                                                     {"AverageFlowRate", shown(flowRateResult)},
                                                     {"Slope", shown("lblResultValues(3)")},
                                                     {"ThermalDiffusivity", shown("lblResultValues(4)")},
                                                     {"BTR", shown(resistanceResult)},
                                                     {"Depth", "91.4"},
                                                     {"GroundTemperature", "13.3 (Auto-Estimated)"},
                                                     {"TestDuration", "48.3"},
                                                     {"Moisture", "N/A"}};
    for (const auto &[row, value] : rows)
        EXPECT_EQ(report.row(row)->texts().at(1), value) << row;
    EXPECT_EQ(report.row("PowerVariation")->texts(), (QStringList{"Power Variation:", "Pass", "10.00 %"}));
}

TEST_F(Analyser, PrintsNoDrillDateThatIsLaterThanTheTest)
{
    window->open(example);
    ConductivityDocument &document = window->document();
    const QDate first(2025, 5, 14); // typed, because the logger's clock was a year behind
    document.projectStartDate = first;
    // Long before the test, on its first day and one day after it. The day of the test itself
    // still counts as a possible drill date.
    for (const int days : {-200, 0, 1}) {
        document.currentDate = first.addDays(days);
        EXPECT_EQ(conductivityReport(document, {}).row("Date")->texts().at(1),
                  days > 0 ? "" : shortDate(document.currentDate)) << days;
    }
}

TEST_F(Analyser, UpdatesTheChosenViewOfTheGraphWhenItPrints)
{
    for (const bool wantsFit : {false, true}) {
        window->open(example);
        const auto picture = [this] { return child(graph(), "ecGraph1").grab().toImage(); };
        const auto chooseView = [this, wantsFit] {
            click(graph(), "GRGraphCheck(1)"); // over ln(Time)
            // The click toggles, so it is made just when the box isn't yet as wanted.
            if (child<QCheckBox>(graph(), "chkGROption(2)").isChecked() != wantsFit)
                click(graph(), "chkGROption(2)");
        };
        chooseView();
        const QImage before = picture();
        // With the line hidden, a new interval doesn't move anything in the picture. The
        // temperature is changed as well, so that both passes have something to see.
        window->document().groundTemp = 50; // moves all points
        enterOn(0, "txtCalculationInterval(0)", "20"); // moves the line
        click(*window, "TCPrintCommand");
        const QImage printed = picture();
        EXPECT_NE(printed, before) << wantsFit;
        click(*window, "cmdCalculate");
        EXPECT_NE(picture(), printed) << wantsFit; // it chooses the temperature over time
        chooseView();
        // Calculating after printing gives the same picture, so printing had already brought both
        // the points and the line up to date.
        EXPECT_EQ(picture(), printed) << wantsFit;
    }
}

TEST_F(Analyser, HasAGraphWindowThatOutlivesIt)
{
    window->open(example);
    // Clicks one view and returns the state of all four, with a letter for a ticked box and a dash
    // for an empty one.
    const auto after = [this](int box) {
        click(graph(), QString("GRGraphCheck(%1)").arg(box));
        QString ticked;
        for (int view = 0; view < 4; ++view)
            ticked += child<QCheckBox>(graph(), QString("GRGraphCheck(%1)").arg(view)).isChecked() ? "TLPF"[view] : '-';
        return ticked;
    };
    EXPECT_EQ(after(2), "T-P-");
    // The view over ln(Time) can't be combined with the others, so it clears them. Temperature and
    // power can be shown together.
    EXPECT_EQ(after(1), "-L--");
    window->setUnits(Units::Metric);
    click(*window, "cmdGrphButton");
    EXPECT_EQ(graph().units(), Units::Metric);

    dialogs.message("Save Harbour Test Bore.gtc before closing?", QMessageBox::Question, "Save Dialog",
                    QMessageBox::No);
    window->close();
    // The views still work from the data that the closed analyser left. Importing is disabled, as
    // there is no analyser to receive a test.
    EXPECT_EQ(after(3), "---F");
    EXPECT_FALSE(child(graph(), "TCImportCommand").isEnabled());

    openWindow();
    dialogs.file(exampleLog);
    expectLength("250.0 ft");
    // The graph has found the new analyser: the import arrives there and gives 1.63, the value for
    // 250 ft.
    click(graph(), "TCImportCommand");
    EXPECT_EQ(shown(conductivityResult), "1.63");
}

TEST(TestChart, ShowsRisesAsDifferencesAndFlowOnThePowersAxis)
{
    // The second point is a rise of 18 °F. As a difference it becomes 18 / 1.8 = 10 °C, without
    // taking off 32.
    const std::vector<HourlyPoint> points{{0, 0, 0, 0, {}}, {1, 18, 5000, 10, 9}};
    const ChartData all = testChart(points, {.temperature = true, .power = true, .flow = true}, Units::Metric);
    EXPECT_EQ(all.series[0].y, (std::vector{0.0, 10.0}));
    // The first point has no power and is left out of this series, while the temperature keeps it.
    EXPECT_EQ(std::pair(all.series[1].x, all.series[1].y), std::pair(std::vector{1.0}, std::vector{5.0}));
    EXPECT_EQ(all.y[all.series[3].yAxis].title, "Power (Watts) & Flow Rate (L/s)");
    const ChartData flow = testChart(points, {.flow = true}, Units::English);
    // Flow is still series 3 when the others are switched off, but the axis title then names flow
    // alone.
    EXPECT_EQ(flow.y[flow.series[3].yAxis].title, "Flow Rate (gpm)");
}
