/*
 * Works the modal dialog for the pipes and fittings of one piping unit and checks the unit it
 * gives back. Each test hands managed() a function that operates the controls, then compares the
 * returned copy with the expected values. Those are in feet and inches, so entries in metric units
 * check the conversion too.
 */
#include "support/DialogScript.h"
#include "support/Widgets.h"
#include "ui/piping/frmPipeAndFittingManager.h"

#include <QListWidget>
#include <QTabWidget>
#include <gtest/gtest.h>

// The handler is registered before the dialog is opened, because the opening call returns only
// after the dialog has closed. The work runs first and the closing button comes last; CancelButton
// gives an empty optional.
static std::optional<PipingUnit> managed(const PipingUnit &unit, const std::function<void(QDialog &)> &work,
                                         Units units = Units::English, const char *button = "OKButton")
{
    DialogScript dialogs;
    dialogs.dialog("frmPipeAndFittingManager", [&](QDialog &dialog) {
        work(dialog);
        click(dialog, button);
    });
    return editPipesAndFittingsInDialog(unit, units);
}

static PipingUnit circuit()
{
    return newPipingUnit(UnitType::Circuit, "Bore", 100);
}

TEST(PipeAndFittingManager, copiesAnEntryToTheOtherPipeWhichKeepsItsOwnType)
{
    // Copying is on when the dialog opens, so the first click turns it off: RAUPEX and 3.048 m (10
    // ft) reach the supply pipe alone. The second click turns it on again for the size and the
    // length (60.96 m = 200 ft) entered on the return tab.
    const auto unit = managed(circuit(), [](QDialog &dialog) {
        click(dialog, "chkCopyToReturn");
        pickEntry(dialog, "cbxPIPipeType(0)", "RAUPEX");
        enter(dialog, "txtExtraPipeLength(0)", "3.048");
        click(dialog, "chkCopyToReturn");

        child<QTabWidget>(dialog, "PFMTabs").setCurrentIndex(returnPipe);
        EXPECT_TRUE(child<QAbstractButton>(dialog, "chkCopyToSupply").isChecked());
        pickEntry(dialog, "cbxPIPipeSize(1)", "2 in. (50 mm)");
        pickEntry(dialog, "cbxPIPipeSize(1)", "3 in. (80 mm)"); // refused: RAUPEX isn't made in 3 in.
        type(dialog, "txtPipeLength(1)", "60.96");
        enter(dialog, "txtPipeName(1)", "");
        // Litres in the return pipe alone: a bore of 1.943 in. has 0.02059 ft², times 200 ft gives
        // 4.118 ft³, which is 116.61 L.
        EXPECT_EQ(child<QLineEdit>(dialog, "lblVolumeResult(1)").text(), "116.61");
    }, Units::Metric);

    const auto &[supply, back] = unit.value().pipeSection;
    EXPECT_EQ(supply.pipeDiameter, (std::array{2.125, 1.653}));
    EXPECT_EQ(back.pipeDiameter, (std::array{2.375, 1.943}));
    EXPECT_DOUBLE_EQ(supply.length, 200);
    EXPECT_DOUBLE_EQ(back.length, 200);
    EXPECT_DOUBLE_EQ(supply.extraEqvLength, 10);
    EXPECT_EQ(back.extraEqvLength, 0);
    EXPECT_EQ(back.name, circuit().pipeSection[returnPipe].name);
}

TEST(PipeAndFittingManager, copiesTheSizeThatShowsWhenItIsPickedAgain)
{
    PipingUnit before = circuit();
    before.pipeSection[returnPipe].choose({5, 1});
    // The supply pipe shows this size already; picking it must still overwrite the different size
    // {5, 1} of the return pipe.
    const auto unit = managed(before, [](QDialog &dialog) { pickEntry(dialog, "cbxPIPipeSize(0)", "1 in. (25 mm)"); });
    EXPECT_EQ(unit.value().pipeSection[returnPipe].pipeDiameter, unit->pipeSection[supplyPipe].pipeDiameter);
}

TEST(PipeAndFittingManager, addsEditsAndRemovesFittings)
{
    PipingUnit before = circuit();
    before.pipeSection[returnPipe].choose({5, 1});
    before.fittingList[supplyFittings][0].fittingFlowInfo[purgeFlow].pressureDrop = 1;

    const auto unit = managed(before, [](QDialog &dialog) {
        click(dialog, "lblMode(1)");
        child<QTabWidget>(dialog, "PFMTabs").setCurrentIndex(returnFittings);
        click(dialog, "btnDeleteFitting(1)");
        // With the list empty there is no fitting to edit, so these controls are off.
        for (const char *name : {"btnDeleteFitting(1)", "txtFittingName(1)", "cbxFittingType(1)", "cbxFIPipeSize(1)"})
            EXPECT_FALSE(child(dialog, name).isEnabled()) << name;

        click(dialog, "btnAddFitting(1)");
        pickEntry(dialog, "cbxFittingType(1)", "Butt 90 Elbow");
        EXPECT_FALSE(child(dialog, "txtEqvLength(1)").isEnabled());
        click(dialog, "btnAddFitting(1)");
        click(dialog, "btnAddFitting(1)");
        pickEntry(dialog, "cbxFittingType(1)", "Other");
        enter(dialog, "txtEqvLength(1)", "7");
        enter(dialog, "txtFittingName(1)", "Strainer");
        enter(dialog, "txtFittingName(1)", ""); // an emptied name comes back

        auto &list = child<QListWidget>(dialog, "lstFitting(1)");
        list.setCurrentRow(1);
        EXPECT_EQ(child<QLineEdit>(dialog, "txtFittingName(1)").text(), "Return Fitting");
        click(dialog, "btnDeleteFitting(1)");
        EXPECT_EQ(list.item(1)->text(), "Return Fitting #2");
        EXPECT_EQ(child<QLineEdit>(dialog, "txtEqvLength(1)").text(), "18.5");
    });

    // New fittings take the size {5, 1} of the return pipe without a pick. The 18.5 was filled in
    // for the elbow, whose length box is locked, whereas the 7 was typed.
    const Fittings expected{{"Return Fitting", 8, 5, 1, 18.5f}, {"Strainer", PipeFitting::other, 5, 1, 7}};
    EXPECT_TRUE(unit.value().fittingList[returnFittings] == expected);
    EXPECT_EQ(unit->fittingList[supplyFittings][0].fittingFlowInfo[purgeFlow].pressureDrop, 0);
}

TEST(PipeAndFittingManager, offersEndFittingsWhereTheyCountAndCancelGivesNothing)
{
    for (const int lists : {2, 3}) {
        PipingUnit pair = newPipingUnit(UnitType::PipePair, "Runout", 100);
        pair.fittingCategoryCount = lists;
        EXPECT_FALSE(managed(pair, [lists](QDialog &dialog) {
            const auto &tabs = child<QTabWidget>(dialog, "PFMTabs");
            // The count comes first, so a tab that is absent and one that is hidden both count as
            // not offered.
            const auto offersEnd = [&] { return tabs.count() > endFittings && tabs.isTabVisible(endFittings); };
            EXPECT_FALSE(offersEnd());
            click(dialog, "lblMode(1)");
            EXPECT_EQ(offersEnd(), lists == 3);
        }, Units::English, "CancelButton"));
    }
}
