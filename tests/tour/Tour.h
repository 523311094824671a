#pragma once

#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/Widgets.h"
#include "ui/app/Korvane.h"

#include <gtest/gtest.h>

// The tour opens the program's windows as a user does and saves a picture of each. It fails when one does not open or
// shows a caption that is cut. Windows that a menu item opens are visited by themselves. To show one with example data,
// or what lies behind a button, add a stop to any file of this folder:
//
//     TEST_F(Tour, LoadsOfALibrary)
//     {
//         command("mnuZoneManage");                      // chooses the menu item
//         dialogs.file(folder.path("zones/Library.zon"));
//         click(*korvane.active(), "LOOpenCommand");
//         see();                                         // the active window: each tab page, in both unit systems
//         dialog("frmSummary", [&] { click(*korvane.active(), "LOSummaryCommand"); });
//     }
class Tour : public testing::Test
{
protected:
    static void SetUpTestSuite();
    Tour();

    void command(const QString &name);
    void see(const QString &view = {}); // view tells this visit's pictures from others of the window
    void see(QWidget &window, const QString &name); // one picture as it stands
    void openDesign(const QString &file); // of the program folder's "work files"
    void seeDesign(const QString &view);  // every tab in Commercial, Residential and maximised; the compact layout
    void seeReport(const QString &view = {}); // the first pages of the newest preview, which it closes
    void dialog(const QString &name, const std::function<void()> &open); // pictures and closes what opens

    ProgramFolder folder;
    DialogScript dialogs;
    Korvane korvane;

private:
    void pages(ChildWindow &window, const QString &name);
};
