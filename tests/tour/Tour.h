#pragma once

#include "support/OpenProgram.h"

// The tour opens the program's windows as a user does, and saves a picture of each. It fails if a window doesn't open,
// or if a caption is cut off. The tour finds all windows that a menu item opens. To visit a window with example data,
// or a window that a button opens, add a test to any file of this folder:
//
//     TEST_F(Tour, LoadsOfALibrary)
//     {
//         command("mnuZoneManage");                      // chooses the menu item
//         dialogs.file(folder.path("zones/Library.zon"));
//         click(*korvane.active(), "LOOpenCommand");
//         seeAllTabsInBothUnits();                       // saves pictures of the active window
//         dialog("frmSummary", [&] { click(*korvane.active(), "LOSummaryCommand"); });
//     }
class Tour : public OpenProgram
{
protected:
    static void SetUpTestSuite();
    Tour();

    void command(const QString &name);

    // Saves pictures of the active window: each of its tabs in both unit systems. `view` becomes a part of their names.
    void seeAllTabsInBothUnits(const QString &view = {});
    void see(QWidget &window, const QString &name); // saves one picture of a window as it is

    // Saves pictures of the active design: each tab in Commercial, in Residential and maximised, and the compact
    // layout.
    void seeDesign(const QString &view);

    void seeReport(const QString &view = {}); // saves the first pages of the newest preview, and closes the preview

    // Calls `open` and saves a picture of the dialog that opens.
    void dialog(const QString &name, const std::function<void()> &open);

private:
    void pages(ChildWindow &window, const QString &name);
};
