/*
 * Checks how entries become module settings, first on the tab that edits the presets of a
 * document, then in the dialog that orders a single module. The tab tests type into a form bound
 * to document and look at the result there. The dialog tests go through built, which runs a
 * scripted answer while the dialog is open and returns its order, or nothing after a cancel. Both
 * forms replace bad entries themselves, so several expected values differ from what was typed.
 */
#include "core/piping/PipingDocument.h"
#include "platform/ClicksAndKeys.h"
#include "support/DialogScript.h"
#include "support/Widgets.h"
#include "ui/base/FieldSet.h"
#include "ui/piping/AutomationTab.h"
#include "ui/piping/frmGHXModuleOptions.h"

#include <QLabel>
#include <QTabWidget>
#include <QVBoxLayout>
#include <gtest/gtest.h>

class AutomationTab : public testing::Test
{
protected:
    AutomationTab()
    {
        (new QVBoxLayout(&window))->addWidget(automationTab(fields, document));
        fields.show(Units::English);
        window.show();
    }

    // Members are constructed in this order, so the window exists before fields takes its address,
    // and it outlives fields on destruction.
    PipingDocument document;
    QWidget window;
    FieldSet fields{&window};
};

// The answer is queued first because askModuleSettings returns only after the dialog has been
// closed, which the answer itself has to do.
static std::optional<ModuleOrder> built(ModuleKind kind, const ModuleSettings &preset, Units units,
                                        const std::function<void(QDialog &)> &answer)
{
    DialogScript dialogs;
    dialogs.dialog("frmGHXModuleOptions", answer);
    return askModuleSettings(kind, {preset, "Proposed"}, units);
}

TEST_F(AutomationTab, storesEachEntryInThePresetOfItsPage)
{
    child<QTabWidget>(window, "AUTabs").setCurrentIndex(manifold);
    enter(window, "txtCircuitNumber(1)", "3");
    enter(window, "txtSectionOutletSeparation(1)", "11");
    enter(window, "txtSectionOutletExtraSeparation(1)", "12");
    enter(window, "txtLeadPipeDistance(1)", "13");
    // The entries so far were made in feet and must stay 11, 12 and 13. The next one is read in
    // metres: 0.3048 m is stored as 1 ft.
    fields.show(Units::Metric);
    enter(window, "txtLeadPipeExtraDistance(1)", "0.3048");
    pickEntry(window, "cbxSectionOutletPipeType(1)", "SDR7");
    pickEntry(window, "cbxSectionOutletPipeSize(1)", "1 in. (25 mm)");
    pickEntry(window, "cbxLeadPipeType(1)", "RAUPEX"); // this pipe type isn't made in 3 in.
    pickEntry(window, "cbxReturnType(1)", "Reverse Return");
    click(window, "K21");

    // Starting from a default document and comparing all of it also shows that no other preset or
    // setting was touched.
    PipingDocument expected;
    expected.presets[manifold] = {reverseReturn, 3, 11, 12, 4, 20, 13, 1, 9, 1};
    expected.availablePipeSizes[21] = false;
    EXPECT_TRUE(document == expected);
    EXPECT_EQ(child<QComboBox>(window, "cbxLeadPipeType(1)").currentText(), "SDR11");
    EXPECT_EQ(child<QAbstractButton>(window, "K21").text(), "500 mm");
}

TEST_F(AutomationTab, andTheBuilderEachReplaceABadEntryByTheirOwnValue)
{
    const struct {
        // The tab has a box of this name for each kind of module and adds a suffix, "(0)" here.
        // The dialog uses the plain name.
        QString box;
        bool byKind;
        // The two forms differ only for a bad circuit length: 0 becomes 300.0 on the tab and 200.0
        // in the builder. Both still accept 10000.
        const char *typed, *onTab, *inBuilder;
    } rows[] = {
        {"txtCircuitLength", false, "20000", "20.0", "200.0"},
        {"txtCircuitLength", false, "0", "300.0", "200.0"},
        {"txtCircuitLength", false, "10000", "10000.0", "10000.0"},
        {"txtSectionOutletSeparation", true, "0", "0.0", "0.0"}, // 0 is allowed: circuits can begin at the manifold
        {"txtLeadPipeDistance", true, "0", "0.0", "0.0"},
        {"txtCircuitExtraLength", false, "", "0.0", "0.0"},
        {"txtCircuitNumber", true, "0", "1", "1"},
        {"txtCircuitNumber", true, "2.5", "2", "2"},
        {"txtCircuitNumber", true, "40000", "1", "1"},
        {"txtCircuitsPerOneWayLength", false, "12 ft", "1", "1"},
    };
    const auto shownAfter = [](const QWidget &form, const QString &box, const QString &typed) {
        enter(form, box, typed);
        return child<QLineEdit>(form, box).text();
    };
    // All rows share one form, so a box starts with the result of the row before. After 20.0, the
    // entry 0 gives 300.0, which shows that the former value isn't simply put back.
    for (const auto &row : rows)
        EXPECT_EQ(shownAfter(window, row.box + (row.byKind ? "(0)" : ""), row.typed), row.onTab);
    built(ghxModule, {}, Units::English, [&](QDialog &dialog) {
        for (const auto &row : rows)
            EXPECT_EQ(shownAfter(dialog, row.box, row.typed), row.inBuilder);
        dialog.reject();
    });
}

TEST(ModuleBuilderDialog, handsOverWhatWasEnteredAndTheRestExactly)
{
    const ModuleSettings preset{.returnType = directReturn, .circuitsPerParallelLoop = 3};
    const auto order = built(ghxModule, preset, Units::Metric, [](QDialog &dialog) {
        // The preset length is 300 ft, or 91.44 m, shown rounded. The box isn't edited, so the
        // order must hold exactly 300 ft and not 91.4 m converted back.
        EXPECT_EQ(child<QLineEdit>(dialog, "txtCircuitLength").text(), "91.4");
        type(dialog, "txtGroupName", "North");
        // Enter moves on to the next box; it must not accept the dialog.
        QTest::keyClick(dialog.focusWidget(), Qt::Key_Return);
        EXPECT_EQ(dialog.focusWidget()->objectName(), "txtCircuitNumber");
        pickEntry(dialog, "cbxSectionOutletPipeSize", "3 in. (80 mm)");
        pickEntry(dialog, "cbxReturnType", "Reverse Return");
        EXPECT_FALSE(child(dialog, "txtCircuitsPerParallelLoop").isEnabled());
        type(dialog, "txtCircuitNumber", "0");
        click(dialog, "OKButton");
    });
    ASSERT_TRUE(order);
    EXPECT_EQ(order->groupName, "North");
    // The 0 typed as circuit number became 1, and the lead pipe took the size chosen for the
    // section outlet. Reverse return dropped the preset's 3 circuits per loop.
    const ModuleSettings expected{.sectionOutletNumber = 1, .sectionOutletPipeSize = 9, .leadPipeSize = 9};
    EXPECT_TRUE(order->settings == expected);
}

TEST(ModuleBuilderDialog, tryingReverseReturnKeepsTheCircuitsOfALoop)
{
    const ModuleSettings preset{.returnType = directReturn, .circuitsPerParallelLoop = 3};
    const auto order = built(ghxModule, preset, Units::English, [](QDialog &dialog) {
        // Reverse return is picked twice because the second pick must not overwrite the remembered
        // 3 with the value that reverse return itself uses.
        for (const char *style : {"Reverse Return", "Reverse Return", "Direct Return"})
            pickEntry(dialog, "cbxReturnType", style);
        click(dialog, "OKButton");
    });
    ASSERT_TRUE(order);
    EXPECT_TRUE(order->settings == preset);
}

TEST(ModuleBuilderDialog, goesOnWhenEnterIsPressedOnAList)
{
    // A named object lives until the test ends; a temporary would be gone before the dialog opens.
    const ClicksAndKeys keys(nullptr);
    const auto order = built(ghxModule, {}, Units::English, [](QDialog &dialog) {
        child(dialog, "cbxCircuitPipeType").setFocus();
        for (const char *next : {"cbxCircuitPipeSize", "cbxSectionOutletPipeType"}) {
            QTest::keyClick(dialog.focusWidget(), Qt::Key_Return);
            EXPECT_EQ(dialog.focusWidget()->objectName(), next);
        }
        dialog.reject();
    });
    EXPECT_FALSE(order);
}

TEST(ModuleBuilderDialog, isTypedRowByRow)
{
    for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Return}) {
        const auto order = built(ghxModule, {}, Units::English, [key](QDialog &dialog) {
            child(dialog, "txtSectionOutletSeparation").setFocus();
            // Each value is followed by the key under test, so the four land in the right boxes
            // only if the focus runs along a row: 25 and its extra 3, then 310 and its extra 4.
            for (const char *typed : {"25", "3", "310", "4"}) {
                static_cast<QLineEdit *>(dialog.focusWidget())->selectAll();
                QTest::keyClicks(dialog.focusWidget(), typed);
                QTest::keyClick(dialog.focusWidget(), key);
            }
            child(dialog, "txtLeadPipeDistance").setFocus();
            QTest::keyClick(dialog.focusWidget(), key);
            EXPECT_EQ(dialog.focusWidget()->objectName(), "txtLeadPipeExtraDistance");
            click(dialog, "OKButton");
        });
        ASSERT_TRUE(order);
        const ModuleSettings expected{.sectionOutletSeparation = 25, .sectionOutletExtraSeparation = 3,
                                      .oneWayCircuitLength = 310, .oneWayCircuitExtraLength = 4};
        EXPECT_TRUE(order->settings == expected);
    }
}

TEST(ModuleBuilderDialog, takesTheEntryThatShowsAsAChoiceToo)
{
    const ModuleSettings preset{.returnType = reverseReturn, .leadPipeSize = 9, .circuitsPerParallelLoop = 3};
    const auto order = built(ghxModule, preset, Units::English, [](QDialog &dialog) {
        // Picking the entry that already shows changes no selection, yet its consequences must be
        // applied: the 3 circuits per loop become 1, and the lead pipe size follows the section
        // outlet.
        for (const char *list : {"cbxReturnType", "cbxSectionOutletPipeSize"})
            pickEntry(dialog, list, child<QComboBox>(dialog, list).currentText());
        click(dialog, "OKButton");
    });
    ASSERT_TRUE(order);
    EXPECT_EQ(order->settings.circuitsPerParallelLoop, 1);
    EXPECT_EQ(order->settings.leadPipeSize, preset.sectionOutletPipeSize);
}

TEST(ModuleBuilderDialog, ofAManifoldHasNoCircuitsAndCancelBuildsNothing)
{
    EXPECT_FALSE(built(manifold, standardModulePresets[manifold], Units::English, [](QDialog &dialog) {
        EXPECT_EQ(child<QLabel>(dialog, "txtCircuitNumber.caption").text(), "Section Outlet Number:");
        EXPECT_FALSE(dialog.findChild<QWidget *>("txtCircuitLength"));
        EXPECT_FALSE(child(dialog, "cbxReturnType").isEnabled());
        click(dialog, "CancelButton");
    }));
}
