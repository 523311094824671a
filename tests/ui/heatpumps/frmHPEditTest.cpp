/*
 * Tests the editor for series of heat pumps, from the entry of rating points to the saved file.
 * The fixture opens the window on a temporary program folder, and the tests fill its boxes, fit
 * curves and answer the questions that come up. A button that has to be pressed again carries a
 * "stale" mark, which many checks rely on. What was saved is read back through a new catalogue and
 * cache, independent of the window. Tests that leave changes behind end by answering the question
 * about saving.
 */
#include "ui/heatpumps/frmHPEdit.h"

#include "core/heatpumps/CatalogueFile.h"
#include "core/heatpumps/PerformanceModel.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/TestShell.h"
#include "support/Widgets.h"

#include <QComboBox>
#include <QFile>
#include <QLabel>
#include <QListWidget>
#include <gtest/gtest.h>

class HeatPumpEditor : public testing::Test
{
protected:
    HeatPumpEditor() { open(); }

    void open()
    {
        window = std::make_unique<frmHPEdit>(shell);
        // The unique_ptr owns the window. If closing deleted it as well, it would be destroyed
        // twice, and the tests could not look at it after close().
        window->setAttribute(Qt::WA_DeleteOnClose, false);
        window->show();
        // A widget gets the keyboard focus only in an active window, which the tests of focus and
        // of the tab order need.
        window->activateWindow();
        QCoreApplication::processEvents();
    }
    // The entries of these lists begin with a space.
    void pick(const QString &list, const QString &entry) { pickEntry(*window, list, ' ' + entry); }
    void openSeries(const QString &maker, const QString &series)
    {
        pick("MfgCombo", maker);
        pick("SeriesCombo", series);
    }
    void fill(const QString &box, const QString &text) { enter(*window, box, text); }
    QString text(const QString &name) const
    {
        // Some of the names belong to labels and others to boxes for typing, so a label is looked
        // for first.
        if (const auto *label = window->findChild<QLabel *>(name))
            return label->text();
        return child<QLineEdit>(*window, name).text();
    }
    bool enabled(const QString &name) const { return child(*window, name).isEnabled(); }
    QString stale(const QString &name) const { return child(*window, name).property("stale").toString(); }
    QStringList names() const
    {
        const auto &list = child<QListWidget>(*window, "PumpNamesList");
        QStringList texts;
        for (int i = 0; i < list.count(); ++i)
            texts.append(list.item(i)->text());
        return texts;
    }
    void select(int row) { child<QListWidget>(*window, "PumpNamesList").setCurrentRow(row); }
    void expectSaveQuestion(QMessageBox::StandardButton answer)
    {
        dialogs.message("Save the current pump set?", QMessageBox::Question, "Save Dialog", answer);
    }
    static Catalogue catalogue()
    {
        Catalogue list;
        readPumpList(list);
        return list;
    }
    // Returns a copy, as the pointer comes from a cache that ends with this call. An unknown
    // series and a series without pumps both give an empty list.
    static std::vector<pump> stored(const QString &maker, const QString &series)
    {
        PumpCache pumpCache(catalogue());
        const auto *pumps = pumpCache.pumps(maker, series);
        return pumps ? *pumps : std::vector<pump>();
    }

    ProgramFolder folder;
    DialogScript dialogs;
    TestShell shell;
    // Declared last, so that it is destroyed first, while the shell and the folder are still
    // there.
    std::unique_ptr<frmHPEdit> window;
};

// The buttons that fit curves to the points of the pump.
static constexpr const char *coolingFitButton = "CalculateCoefficientsCommand(0)",
                            *heatingFitButton = "CalculateCoefficientsCommand(1)",
                            *temperatureFitButton = "CoefficientsCalculateCommand(0)",
                            *flowFitButton = "CoefficientsCalculateCommand(1)";

TEST_F(HeatPumpEditor, makesANewSeriesThatTheLoadsCanUse)
{
    pick("MfgCombo", "-- New Series --");
    pick("SelectMfgCombo", "-- New Manufacturer --");
    // The first attempt to proceed is made with empty fields and has to be refused.
    dialogs.message("Please recheck the entry fields.", QMessageBox::Warning);
    click(*window, "ProceedCommand");
    fill("ManufacturerAddressText(0)", "Brackwater");
    fill("SeriesInfoText(0)", "Deep");
    fill("SeriesInfoText(1)", "brackwater-deep.hpd");
    EXPECT_EQ(text("SeriesInfoText(1)"), "brackwater-deep");
    click(*window, "ProceedCommand");

    click(*window, "NewCommand");
    EXPECT_EQ(names(), QStringList{"Pump 1"});
    fill("PumpModelText", "BD036");
    EXPECT_EQ(names(), QStringList{"BD036"});
    fill("CoolingFlowRateText(0)", "6");
    fill("HeatingFlowRateText(1)", "9");
    for (int row : {0, 1, 2}) {
        const QString index = QString("(%1)").arg(row);
        // The capacities are 38, 36 and 34 at the lower flow and a tenth more at the higher flow.
        // Half way between the flows, the middle row gives 36 × 1.05 = 37.8.
        fill("CoolingFR1CapacityText" + index, QString::number(38 - 2 * row));
        fill("CoolingFR2CapacityText" + index, QString::number(1.1 * (38 - 2 * row)));
        fill("CoolingFR1PowerText" + index, "2.5");
        fill("CoolingFR2PowerText" + index, "2.5");
    }
    // The cooling points were typed in English units and the heating points follow in metric ones,
    // so both must end up in the same stored units.
    window->setUnits(Units::Metric);
    for (int row : {0, 1, 2}) {
        const QString index = QString("(%1)").arg(row);
        fill("HeatingEWTText" + index, QString::number(10 * row)); // 32, 50 and 68 °F
        fill("HeatingFR1CapacityText" + index, "8.793");           // 30 kBtu/h
        fill("HeatingFR2CapacityText" + index, "8.793");
        fill("HeatingFR1PowerText" + index, "3");
        fill("HeatingFR2PowerText" + index, "3");
    }
    EXPECT_EQ(stale(coolingFitButton), "heat-pumps");
    click(*window, coolingFitButton);
    click(*window, heatingFitButton);
    EXPECT_EQ(stale(coolingFitButton), "");
    click(*window, "TestCommand");
    // The flows of 6 and 9 gpm have their middle at 7.5 gpm, which is 28.4 L/min.
    EXPECT_EQ(text("TestSourceFlowText(0)"), "28.4"); // half way between the rating flows
    EXPECT_EQ(text("TestCapacityLabel(0)"), "11.1");  // 36 × 1.05 kBtu/h
    // 8.793 kW from 3 kW is 2.93.
    EXPECT_EQ(text("TestCOPLabel(1)"), "2.9");
    window->setUnits(Units::English);
    EXPECT_EQ(text("TestCapacityLabel(0)"), "37.8");
    // 37.8 kBtu/h from 2.5 kW is 15.12.
    EXPECT_EQ(text("TestCOPLabel(0)"), "15.1"); // EER
    click(*window, coolingFitButton);
    EXPECT_EQ(text("TestCapacityLabel(0)"), "0.0"); // the result for the former coefficients is cleared
    click(*window, "SaveCommand");
    EXPECT_FALSE(enabled("SaveCommand"));

    const std::vector<pump> pumps = stored("Brackwater", "Deep");
    ASSERT_EQ(pumps.size(), 1u);
    const auto rated = ratePumps(pumps[0], 1, {30, 20}, {85, 50}, 3, {{67, 70}, {}}, RatingMethod::EachZone);
    // A load of 30 kBtu/h is 2.5 tons, and 3 gpm for each ton makes 7.5 gpm. That is 1.5 of the 3
    // gpm between the rating flows, so half of the extra tenth is added. The heating capacity is
    // the same at both flows and stays 30.
    EXPECT_NEAR(rated[0].capacity, 36 * (1 + 0.1 * 1.5 / 3), 1e-6); // 7.5 gpm
    EXPECT_NEAR(rated[1].capacity, 30, 1e-6);
}

TEST_F(HeatPumpEditor, aNewPumpTakesTheLoadTemperaturesOfTheTypeThatIsChosen)
{
    openSeries("Aldermoor", "Air 2-6");
    dialogs.message("Are you sure you want to delete the entire pump set?", QMessageBox::Warning, "Pump Set Deletion",
                    QMessageBox::Yes);
    click(*window, "ClearCommand");
    click(*window, "NewCommand");
    // This row is typed by hand and must survive the change of type, while the untouched rows take
    // the usual temperatures of the new type.
    fill("HeatingELTText(0)", "59");
    fill("HeatingCorrectionsCapacityFactorText(0)", "1.05");
    click(*window, temperatureFitButton);
    click(*window, "PumpTypeOption(1)");
    EXPECT_EQ(text("HeatingELTText(0)"), "59.0");
    EXPECT_EQ(text("HeatingELTText(1)"), "100.0");
    EXPECT_EQ(text("CoolingELTText(4)"), "60.0");
    // The curve was fitted before the type changed the temperatures, so it has to be fitted again.
    EXPECT_EQ(stale(temperatureFitButton), "heat-pumps");

    fill("HeatingELTText(2)", "75"); // new water-to-air pumps have this value in the fourth row
    click(*window, "PumpTypeOption(0)");
    click(*window, "PumpTypeOption(1)");
    click(*window, "PumpTypeOption(0)");
    // A usual value counts as typed when it stands in another row. Comparing it with the whole
    // list of usual temperatures would lose the 75 here.
    EXPECT_EQ(text("HeatingELTText(2)"), "75.0");
    fill("CoolingELTText(4)", "50"); // new water-to-water pumps have this value in the first row
    click(*window, "PumpTypeOption(1)");
    EXPECT_EQ(text("CoolingELTText(4)"), "50.0");
    click(*window, "PumpTypeOption(0)");
    EXPECT_EQ(text("CoolingELTText(4)"), "50.0");

    click(*window, "PumpTypeOption(1)");
    fill("HeatingELTText(1)", "65"); // new water-to-air pumps have this value in the same row
    click(*window, "PumpTypeOption(0)");
    // After the change of type, 65 looks just like the usual value of its row. The editor must
    // still know that it was typed, and an entry elsewhere must not make it forget.
    fill("HeatingPercentNominalText(0)", "85"); // a flow, which has nothing to do with the temperatures
    click(*window, "PumpTypeOption(1)");
    EXPECT_EQ(text("HeatingELTText(1)"), "65.0");
    expectSaveQuestion(QMessageBox::No);
    window->close();
}

TEST_F(HeatPumpEditor, putsEntriesRightWhenTheBoxIsLeft)
{
    openSeries("Aldermoor", "Air 2-6");
    const struct {
        const char *what;
        Units units;
        const char *box, *typed, *shown;
        const char *marked; // the button that turns red
    } cases[] = {
        {"no capacity: 0", Units::English, "CoolingFR1CapacityText(0)", "", "0.0", coolingFitButton},
        {"no temperature: the former one", Units::English, "HeatingEWTText(1)", "", "50.0", heatingFitButton},
        {"the highest temperature", Units::English, "CoolingEWTText(0)", "212", "212.0", coolingFitButton},
        {"a negative factor: the former one", Units::English, "CoolingCorrectionsPowerFactorText(2)", "-0.5", "1.000",
         temperatureFitButton},
        {"a factor of 0: no value", Units::English, "HeatingCorrectionsCapacityFactorText(7)", "0", "0.000",
         flowFitButton},
        {"over 10,000 %: 100 %", Units::English, "CoolingPercentNominalText(4)", "10001", "100.0", flowFitButton},
        {"no flow: 0", Units::English, "txtRecommendedFlow(0)", "", "0.0", nullptr},
        {"over 212 °F: the usual temperature", Units::English, "TestLoadELTText(0)", "212.1", "68.0", "TestCommand"},
        {"over 100 °C: the usual temperature", Units::Metric, "CoolingEWTText(1)", "101", "32.2", coolingFitButton},
        {"0: an empty row", Units::Metric, "CoolingELTText(2)", "0", "0.0", temperatureFitButton},
        {"over 100 °C: an empty row", Units::Metric, "HeatingELTText(0)", "101", "0.0", temperatureFitButton},
        {"L/s, stored in cfm", Units::Metric, "NominalFlowText", "200", "200", flowFitButton},
        {"a negative flow: the former one", Units::Metric, "TestSourceFlowText(1)", "-3", "56.8", "TestCommand"},
    };
    int row = 0;
    for (const auto &entry : cases) {
        SCOPED_TRACE(entry.what);
        // The first case goes to pump 1 and the seventh to pump 0. After that the pumps come round
        // again, so case nine is on pump 2 and case twelve on pump 5, which the checks of the
        // saved file depend on.
        select(row = (row + 1) % 7);
        window->setUnits(entry.units);
        fill(entry.box, entry.typed);
        EXPECT_EQ(text(entry.box), entry.shown);
        // The recommended flow takes part in no curve, so its entry has no button to mark.
        if (entry.marked) {
            EXPECT_EQ(stale(entry.marked), "heat-pumps");
        }
    }
    select(5);
    EXPECT_EQ(text("TestLoadFlowText(1)"), "200"); // L/s, the nominal flow
    window->setUnits(Units::English);
    expectSaveQuestion(QMessageBox::Yes);
    // The first pump is not in this list, as its only entry was the recommended flow. The other
    // six were changed without a new fit, and the message does not stop the saving.
    dialogs.message(notFittedMessage({"AS030", "AS036", "AS042", "AS048", "AS060", "AS072"}), QMessageBox::Warning);
    EXPECT_TRUE(window->close());
    const std::vector<pump> pumps = stored("Aldermoor", "Air 2-6");
    // 200 L/s is 423.776 cfm.
    EXPECT_NEAR(pumps[5].nominalFlow, 423.776, 5e-4);
    // The box showed 32.2 °C, and 32.2 × 1.8 + 32 = 89.96. The stored value thus follows the
    // rounded text and not the usual 90 °F.
    EXPECT_NEAR(pumps[2].ewt[4].temperature, 89.96, 1e-9);
    EXPECT_EQ(pumps[3].eat[2].point[0], 0);
}

TEST_F(HeatPumpEditor, tabsThroughTheFiveRowsBeforeTheButtonsThatEmptyThem)
{
    openSeries("Aldermoor", "Air 2-6");
    for (const char *first : {"CoolingELTText(0)", "CoolingPercentNominalText(0)"}) {
        turnTo(*window, first);
        child(*window, first).setFocus();
        // Five rows of three boxes make 15 stops. Each must be a box for typing, and the Tab after
        // the last one reaches the first button.
        for (int box = 0; box < 15; ++box) {
            EXPECT_TRUE(qobject_cast<QLineEdit *>(window->focusWidget())) << first << ' ' << box;
            QTest::keyClick(window->focusWidget(), Qt::Key_Tab);
        }
        EXPECT_TRUE(window->focusWidget()->objectName().startsWith("cmdZeroZap")) << first;
    }
}

TEST_F(HeatPumpEditor, keepsTheMarksOfEachPump)
{
    openSeries("Aldermoor", "Air 2-6");
    fill("CoolingFR1CapacityText(0)", "20");
    // The mark belongs to the pump and not to the button: it goes away with the choice of another
    // pump and returns with this one.
    select(1);
    EXPECT_EQ(stale(coolingFitButton), "");
    select(0);
    EXPECT_EQ(stale(coolingFitButton), "heat-pumps");

    // Each of these buttons empties one of the five rows, which leaves three points for the fit.
    click(*window, "cmdZeroZap(0)");
    click(*window, "cmdZeroZap(1)");
    click(*window, temperatureFitButton); // three points are enough
    EXPECT_EQ(stale(temperatureFitButton), "");
    // A temperature of 0 empties a third row. Two points are too few, so the fit is refused and
    // the mark has to stay.
    fill("CoolingELTText(1)", "0");
    dialogs.message("Minimum of 3 fitting values required.", QMessageBox::Warning, "WARNING");
    click(*window, temperatureFitButton);
    EXPECT_EQ(stale(temperatureFitButton), "heat-pumps");
    expectSaveQuestion(QMessageBox::No);
    window->close();
}

TEST_F(HeatPumpEditor, asksBeforeASeriesIsLeft)
{
    openSeries("Aldermoor", "Air 2-6");
    // The box is not left after typing. The question must come up all the same, and the name must
    // reach the list of pumps although the change of maker is cancelled.
    type(*window, "PumpModelText", "XX");
    expectSaveQuestion(QMessageBox::Cancel);
    pick("MfgCombo", "Tarnbeck");
    EXPECT_EQ(names().value(0), "XX");
    // Cancelling has to put both lists back to the series that is still open.
    for (const auto &[list, open] : {std::pair("MfgCombo", "Aldermoor"), {"SeriesCombo", "Air 2-6"}})
        EXPECT_EQ(window->findChild<QComboBox *>(list)->currentText().trimmed(), open);
    expectSaveQuestion(QMessageBox::Cancel);
    EXPECT_FALSE(window->close());

    click(*window, "EditSeriesCommand");
    expectSaveQuestion(QMessageBox::Yes);
    pick("SeriesCombo", "Air 2-6");
    EXPECT_EQ(stored("Aldermoor", "Air 2-6")[0].name, "XX");

    fill("PumpModelText", "YY");
    expectSaveQuestion(QMessageBox::No);
    click(*window, "ExitCommand");
    EXPECT_EQ(stored("Aldermoor", "Air 2-6")[0].name, "XX");
    // The window is closed already, so closing it again succeeds without a question.
    EXPECT_TRUE(window->close());

    open();
    openSeries("Aldermoor", "Air 2-6");
    fill("PumpModelText", "ZZ");
    QFile::remove(seriesPath("aldermoor-air-2-6"));
    // A directory that is not empty takes the place of the file, so it can be neither written nor
    // simply removed.
    QDir().mkpath(seriesPath("aldermoor-air-2-6") + "/in the way"); // nothing can be saved there
    expectSaveQuestion(QMessageBox::Yes);
    // The file has disappeared since the series was opened, which counts as a change from
    // elsewhere. Only after this is confirmed does the writing fail.
    dialogs.message(modResource::GetResString(Text::PumpSetChangedElsewhere), QMessageBox::Question, "Korvane",
                    QMessageBox::Yes);
    dialogs.message("Device I/O error: " + seriesPath("aldermoor-air-2-6") + " - 57", QMessageBox::Warning);
    // A failed save must keep the window open with its changes, and they are still there for the
    // next question.
    EXPECT_FALSE(window->close());
    EXPECT_EQ(names().value(0), "ZZ");
    expectSaveQuestion(QMessageBox::No);
    window->close();
}

TEST_F(HeatPumpEditor, goesOnWithoutAMissingSeries)
{
    QFile::remove(seriesPath("aldermoor-air-2-6"));
    const QString missing = "Pump file is missing.\n\n" + seriesPath("aldermoor-air-2-6");
    dialogs.message(missing, QMessageBox::Warning);
    pick("MfgCombo", "Aldermoor");
    // The warning comes at the choice of the maker and again at the choice of the series. The list
    // then goes back to its first entry, from which another series can be opened.
    dialogs.message(missing, QMessageBox::Warning);
    pick("SeriesCombo", "Air 2-6");
    EXPECT_EQ(child<QComboBox>(*window, "SeriesCombo").currentIndex(), 0);
    pick("SeriesCombo", "Air 8-25");
    EXPECT_EQ(names().size(), 6);
}

TEST_F(HeatPumpEditor, changesTheListOfPumps)
{
    openSeries("Tarnbeck", "Water 2-25");
    EXPECT_FALSE(enabled("SaveCommand"));
    EXPECT_EQ(text("TestLoadELTText(1)"), "100.0");
    select(7);
    turnTo(*window, "CoolingFR1PowerText(2)");
    // The focus starts in another box, so the later check proves that copying moves it to the
    // name.
    child(*window, "CoolingFR1PowerText(2)").setFocus();
    click(*window, "CopyCommand");
    EXPECT_EQ(names().value(8), "TW300 Copy");
    EXPECT_EQ(child<QLineEdit>(*window, "PumpModelText").selectedText(), "TW300 Copy"); // selected for typing
    EXPECT_TRUE(child(*window, "PumpModelText").hasFocus());
    // The copy takes over the fitted curves along with the points, so nothing has to be fitted
    // again.
    EXPECT_EQ(stale(coolingFitButton), "");
    fill("PumpModelText", "TW300"); // another heat pump has this name
    // A name that is already taken is refused, and the box goes back to the former name.
    EXPECT_EQ(names().value(8), "TW300 Copy");
    EXPECT_EQ(text("PumpModelText"), "TW300 Copy");
    EXPECT_EQ(text("CoolingFlowFactorText(0)"), "1.01");
    dialogs.message("Are you sure you want to delete this pump?", QMessageBox::Warning, "Pump Deletion",
                    QMessageBox::Yes);
    click(*window, "RemoveCommand");
    EXPECT_EQ(names().size(), 8);
    // Removing the copy at the end of the list selects the pump before it.
    EXPECT_EQ(text("PumpModelText"), "TW300");
    dialogs.message("Are you sure you want to delete the entire pump set?", QMessageBox::Warning, "Pump Set Deletion",
                    QMessageBox::Yes);
    click(*window, "ClearCommand");
    EXPECT_FALSE(enabled("CopyCommand"));
    // Clearing changes only the window. The file is emptied by this save.
    click(*window, "SaveCommand");
    EXPECT_TRUE(stored("Tarnbeck", "Water 2-25").empty());

    dialogs.message("Are you certain you want to completely delete this series?", QMessageBox::Warning,
                    "Series Deletion", QMessageBox::Yes);
    click(*window, "DeleteSeriesCommand");
    // Aldermoor has more than one series, so the size counts makers. Tarnbeck has gone together
    // with its series.
    EXPECT_EQ(catalogue().size(), 1u);
    EXPECT_EQ(child<QComboBox>(*window, "MfgCombo").count(), 3);
    // Deleting the series leaves nothing unsaved, so no question is prepared for the closing.
    EXPECT_TRUE(window->close());
}
