/*
 * Tests the two small windows that introduce the program: when the splash goes away and where it
 * stands, and how the about box starts the system information. The splash is a child of a
 * workspace and follows its size, so each test builds and shows a workspace first. The about box
 * looks for its tool on the PATH, which the test replaces for its duration.
 */
#include "ui/help/AboutBox.h"
#include "ui/help/Splash.h"

#include "support/DialogScript.h"
#include "support/Widgets.h"

#include <QFile>
#include <QLabel>
#include <QTemporaryDir>
#include <gtest/gtest.h>

TEST(Splash, GoesWithAClickBesideThePicturesOrAKey)
{
    // Each action gets a fresh workspace and splash, because one that has been closed can't tell
    // anything about the next action.
    const auto remains = [](auto act) {
        QWidget workspace;
        workspace.resize(1000, 800);
        workspace.show();
        Splash splash(&workspace);
        splash.show();
        act(splash);
        return splash.isVisible();
    };
    const auto clickOn = [](const char *name) {
        return [name](Splash &splash) {
            // The click goes to the splash itself at the middle of the named part, so the splash
            // has to tell from the position what was hit.
            QTest::mouseClick(&splash, Qt::LeftButton, {}, child(splash, name).geometry().center());
        };
    };
    for (const char *name : {"Image1", "SelvaneImage", "distributorImage"})
        EXPECT_TRUE(remains(clickOn(name))) << name;
    for (const char *name : {"lblProductName", "lblDisclaimer", "Line1"})
        EXPECT_FALSE(remains(clickOn(name))) << name;
    // A double click closes it even on a picture, where a single click does not.
    EXPECT_FALSE(remains([](Splash &splash) {
        QTest::mouseDClick(&splash, Qt::LeftButton, {}, child(splash, "Image1").geometry().center());
    }));
    EXPECT_FALSE(remains([](Splash &splash) { QTest::keyClick(&splash, Qt::Key_Escape); }));
    // A modifier key alone doesn't count as a key press.
    EXPECT_TRUE(remains([](Splash &splash) { QTest::keyClick(&splash, Qt::Key_Shift); }));
}

TEST(Splash, StaysInTheMiddleWhileItShows)
{
    QWidget workspace;
    workspace.resize(1000, 800);
    workspace.show();
    Splash splash(&workspace);
    splash.show();
    workspace.resize(1400, 1000);
    // The middle of the new width is 1400 / 2 = 700; the tolerance allows for rounding.
    EXPECT_NEAR(splash.geometry().center().x(), 700, 1);
    EXPECT_NEAR(splash.geometry().center().y(), 400, 1);
    // Once hidden, the splash must not come back when the workspace changes its size.
    splash.hide();
    workspace.resize(1000, 800);
    EXPECT_FALSE(splash.isVisible());
}

TEST(AboutBox, StartsTheSystemInformationOrSaysThatThereIsNone)
{
    QTemporaryDir folder;
    const QByteArray path = qgetenv("PATH");
    // The folder is still empty, so no tool can be found, whatever is installed on the machine.
    // The old value is put back at the end, since the environment is shared by all tests of the
    // process.
    qputenv("PATH", folder.path().toUtf8());
    AboutBox about(nullptr);
    EXPECT_EQ(child<QLabel>(about, "lblVersion").text(), "2012 Edition - Version " KORVANE_FULL_VERSION);

    DialogScript dialogs;
    dialogs.message("System Information Is Unavailable At This Time", QMessageBox::NoIcon);
    click(about, "cmdSysInfo");
    EXPECT_TRUE(dialogs.done());

    QFile tool(folder.filePath("hardinfo"));
    ASSERT_TRUE(tool.open(QFile::WriteOnly));
    // The script leaves a file beside itself as proof that it ran. It needs nothing from the PATH:
    // the shell has a full path and echo is built in.
    tool.write("#!/bin/sh\necho started > \"$0.log\"\n");
    // The file must be closed before it is started, as Linux refuses to run one that is open for
    // writing.
    tool.close();
    tool.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
    click(about, "cmdSysInfo");
    // The tool runs as a process of its own, so its file may appear only some time after the
    // click.
    EXPECT_TRUE(waitFor([&] { return QFile::exists(folder.filePath("hardinfo.log")); }));
    qputenv("PATH", path);
}
