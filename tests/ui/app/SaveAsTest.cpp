/*
 * Saves a project under new names and checks that the zones file of the former project keeps its
 * exact bytes. Two lambdas queue the answers to the dialogs ahead of each command, in the order in
 * which it brings them up. The same two windows stay open throughout, so each new name must
 * replace the former one in what the program proposes next.
 */
#include "core/base/LineFile.h"
#include "support/LoadsControls.h"
#include "support/OpenProgram.h"

#include <QAbstractItemView>
#include <QLineEdit>

using SaveAs = OpenProgram;

TEST_F(SaveAs, ProposesZonesUnderTheNewNameAndLeavesThoseOfTheFormerProject)
{
    const auto expectSaveDialog = [this](const QString &proposed, const QString &chosen) {
        // Copies both names, because this code runs when the dialog opens, after the outer call
        // has returned.
        dialogs.dialog("QFileDialog", [=, this](QDialog &dialog) {
            EXPECT_EQ(child<QLineEdit>(dialog, "fileNameEdit").text(), proposed);
            dialog.findChild<QAbstractItemView *>("listView")->clearSelection(); // a selected file overrides the text
            child<QLineEdit>(dialog, "fileNameEdit").setText(folder.path(chosen));
            dialog.accept();
        });
    };
    const auto expectZonesQuestion = [this] {
        dialogs.message("Would you like to save the modified zone file first?", QMessageBox::NoIcon, "Korvane",
                        dialogs.defaultButton);
    };
    ChildWindow *design = &openDesign("Harbour Office"), *zones = korvane.window("frmZoneManage");

    expectSaveDialog("Harbour Office.kvn", "work files/Annex.kvn"); // asks nothing about the unchanged zones
    choose("mnuFileSaveAs");
    const auto officeZones = contentOf(folder.path("zones/Harbour Office.zon"));
    enter(*zones, afternoonCooling, "50");
    korvane.activate(design);
    expectZonesQuestion();
    expectSaveDialog("Annex.zon", "zones/Annex.zon");
    choose("mnuFileSave");
    EXPECT_EQ(contentOf(folder.path("zones/Harbour Office.zon")), officeZones);

    const auto annexZones = contentOf(folder.path("zones/Annex.zon"));
    enter(*zones, afternoonCooling, "60");
    korvane.activate(design);
    // Save As asks for the design's file first, so the zones are already proposed as Tower. The
    // plain save above asked for the zones alone.
    expectSaveDialog("Annex.kvn", "work files/Tower.kvn");
    expectZonesQuestion();
    expectSaveDialog("Tower.zon", "zones/Tower.zon");
    choose("mnuFileSaveAs");
    EXPECT_EQ(contentOf(folder.path("zones/Annex.zon")), annexZones);
}
