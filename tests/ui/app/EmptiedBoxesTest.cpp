/*
 * Opens designs, loads windows, tools and other documents and runs one check on the number boxes
 * of each. Where needed, a test first brings a window into a state in which its boxes can be typed
 * in, for example by adding a zone or picking an entry. Then it calls emptyAll(), which works on
 * the active window alone.
 */
#include "platform/NumberBox.h"
#include "support/LoadsControls.h"
#include "support/OpenProgram.h"
#include "ui/base/ChildWindow.h"

// Empties every number box of a window. Most boxes must then show their old value again. Only the boxes listed in
// `noneIfEmpty` may show 0 or nothing.
class EmptiedBoxes : public OpenProgram
{
protected:
    // Names are matched by their beginnings, so "EKWPumpPower" covers "EKWPumpPowerText(4)". A
    // beginning that is too short would loosen the check for other boxes.
    void emptyAll(const QStringList &noneIfEmpty)
    {
        const ChildWindow &window = *korvane.active();
        int emptied = 0;
        for (const NumberBox *box : window.findChildren<NumberBox *>()) {
            const QString name = box->objectName();
            // Must come before the test below, because a box on a tab page that isn't shown counts
            // as invisible.
            turnTo(window, name);
            if (!box->isVisible() || !box->isEnabled() || box->isReadOnly())
                continue;
            // A box at 0 couldn't show whether its old value came back, so it gets 2 first. The
            // text is read after that, as the box may format the number.
            if (box->text().toDouble() == 0)
                enter(window, name, "2");
            const QString before = box->text();
            enter(window, name, "");
            const bool none =
                std::ranges::any_of(noneIfEmpty, [&name](const QString &start) { return name.startsWith(start); });
            EXPECT_TRUE(none ? box->text().toDouble() == 0 : box->text() == before)
                << qPrintable(window.objectName() + ' ' + name + ": " + before + ", then " + box->text());
            ++emptied;
        }
        // Without this, a window whose boxes were all skipped would pass.
        EXPECT_GT(emptied, 0) << qPrintable(window.objectName());
    }
};

TEST_F(EmptiedBoxes, OfDesigns)
{
    for (const QStringList &kinds : {QStringList(), QStringList{"mnuEnergyPile", "mnuEnergySlab"}}) {
        for (const QString &kind : kinds)
            choose(qPrintable(kind));
        for (const char *design : {"NewBorehole", "NewHorizontal", "NewSurfaceWater"}) {
            choose(design);
            if (const auto *piles = korvane.active()->findChild<QComboBox *>("PIPileCombo"))
                pickEntry(*korvane.active(), "PIPileCombo", piles->count() - 1); // its dimensions are typed
            // A new trench design begins with a rounded pipe resistance. When the box is emptied, the exact value is
            // calculated. So the box is emptied once before the test.
            if (korvane.active()->findChild<NumberBox *>("PIPipeResistanceText")) {
                turnTo(*korvane.active(), "PIPipeResistanceText");
                enter(*korvane.active(), "PIPipeResistanceText", "");
            }
            emptyAll({"EKWPumpPower", "SOLayer", "PADepthOfInsulation", "WASurfaceArea", "WALoopPipeDepth",
                      "PIExtraEqvLength", "PIHeaderLength"});
        }
    }
}

TEST_F(EmptiedBoxes, OfLoadsAndHeatPumps)
{
    for (const char *loads : {"mnuAvgBlock", "mnuZoneManage"}) {
        choose(loads);
        click(*korvane.active(), "LONewCommand");
        emptyAll({"LOGains", "LOHours", "LOCapacity", "LOPower", "LOFlowRate", "LOPLF"});
    }
    click(*korvane.window("frmAvgBlock"), monthlyLoadsButton);
    // The zone window was opened last, so this one is activated before emptyAll() looks for the
    // active window.
    korvane.activate(korvane.window("frmAvgBlock"));
    emptyAll({"lblTotal", "lblPeak", "txtHoursAtPeak"});

    choose("EditAdd");
    pickEntry(*korvane.active(), "MfgCombo", 2);
    pickEntry(*korvane.active(), "SeriesCombo", 1);
    QStringList ratings{"txtRecommended"};
    // Adds five beginnings for each side. "CoolingFR", for example, covers
    // "CoolingFR1CapacityText".
    for (const QString side : {"Cooling", "Heating"})
        ratings += {side + "FlowRate", side + "FR", side + "ELT", side + "Percent", side + "Corrections"};
    emptyAll(ratings);
}

TEST_F(EmptiedBoxes, OfTheOtherDocuments)
{
    choose("mnuThermalConductivity");
    pickEntry(*korvane.active(), "cbxModelName", "Other");
    // The list is empty, so every box that can be typed in has to restore its value.
    emptyAll({});
    choose("mnuPiping");
    emptyAll({"txtCircPump", "EKWPumpPower", "PITotalCircuit", "txtSectionOutletExtra", "txtCircuitExtra",
              "txtLeadPipeExtra"});
    choose("mnuFinance");
    QStringList amounts{"txtTaxCredit(0)", "txtTaxCredit(1)", "txtTaxCredit(4)", "txtTaxCredit(5)", "txtTaxCredit(6)",
                        "txtEmissions(0)", "txtEmissions(1)", "txtMechanicalRoom(0)", "txtMechanicalRoom(1)",
                        "txtSubsurfaceCosts", "txtEquipmentCosts(0)", "txtEquipmentCosts(1)", "txtEquipmentCosts(4)",
                        "txtSummerRate", "txtWinterRate", "txtInflationRate", "txtGeoCirculationPumpPower"};
    // Adds 15 names, from "txtGeoEqvFull" to "txtAltWater".
    for (const QString system : {"txtGeo", "txtHybrid", "txtAlt"}) {
        for (const char *amount : {"EqvFull", "InstalledCapacity", "AdditionalPower", "InstallationArea", "Water"})
            amounts.append(system + amount);
    }
    emptyAll(amounts);
}

TEST_F(EmptiedBoxes, OfTools)
{
    for (const char *tool : {"mnuMonthlyLoadsImport", "mnuEqvHours", "mnuDiffCalc", "mnuPumpPowerCalc"}) {
        choose(tool);
        emptyAll({"lblTotal", "lblPeak", "txtEqvHours"});
    }
    choose("mnuGridBuilder");
    pickEntry(*korvane.active(), "cbxAutoBuild", 3);
    click(*korvane.active(), "cmdAutoBuild");
    emptyAll({"txtOffset", "txtDistance(1)"}); // the angle by which a circle is turned
}
