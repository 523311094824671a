/*
 * Pictures the editors of the piping window: the property grid, the dialogs for modules,
 * subheaders, pipes and fittings, and the preset pages. An example network is loaded and its first
 * unit selected before the editors are opened.
 */
#include "Tour.h"

#include "ui/piping/frmPiping.h"

#include <QAction>
#include <QTabWidget>
#include <QTreeWidget>

TEST_F(Tour, PipingEditors)
{
    command("mnuPiping");
    auto &window = dynamic_cast<frmPiping &>(*korvane.active());
    const auto choose = [&](const QString &item) { child<QAction>(window, item).trigger(); };
    dialogs.file(folder.path("Piping/Harbour Office.gfd"));
    click(window, "PIOpenCommand");
    window.select(window.document().network.units.front().key);

    auto &grid = *child(window, "PropertyWindow1").findChild<QTreeWidget *>();
    grid.expandAll();
    // The search is recursive because the property lies below a group, and at(0) needs at least
    // one match.
    grid.setCurrentItem(grid.findItems("Total Child Pressure Drop", Qt::MatchStartsWith | Qt::MatchRecursive).at(0));
    see(window, "frmPiping properties");

    dialog("frmGHXModuleOptions", [&] { choose("mnuAddGHXModule"); });
    // The subheader opens the dialog that was pictured just before, so this picture gets a longer
    // name and doesn't overwrite the first.
    dialogs.dialog("frmGHXModuleOptions", [&](QDialog &builder) {
        see(builder, "frmGHXModuleOptions manifold");
        builder.reject();
    });
    choose("mnuAddSubheader");

    dialogs.dialog("frmPipeAndFittingManager", [&](QDialog &manager) {
        see(manager, "frmPipeAndFittingManager pipes");
        click(manager, "lblMode(1)");
        see(manager, "frmPipeAndFittingManager fittings");
        manager.reject();
    });
    choose("mnuPipeAndFittingManager");

    auto &presets = child<QTabWidget>(window, "AUTabs");
    window.tabs().setCurrentIndex(2); // Automation
    for (int page = 0; page < presets.count(); ++page) {
        presets.setCurrentIndex(page);
        see(window, "frmPiping presets " + presets.tabText(page));
    }
}
