/*
 * Checks the parts of HTMLHelp that need no help window: the registration of help files, the
 * pop-ups, and the questions about installed components. Each test works in its own program folder
 * and settings, where it writes the files and registry entries that the requests then find.
 * Messages are scripted with expectMessage() before the call that shows them, in the order in
 * which they appear. The results are read from the properties of HTMLHelp, from its return values
 * or from the tooltip that Qt shows.
 */
#include "ui/help/HTMLHelp.h"

#include "platform/Registry.h"
#include "support/DialogScript.h"
#include "support/ProgramFolder.h"
#include "support/SettingsFolder.h"
#include "support/TestShell.h"

#include <QApplication>
#include <QToolTip>
#include <gtest/gtest.h>

namespace {

class HelpRequests : public testing::Test
{
protected:
    // Without bytes it makes an empty file, which is enough where only the existence or the name
    // of a file counts. The file is closed on return, so the program can read it at once.
    void write(const QString &name, const QByteArray &bytes = {}) const
    {
        QFile file(folder.path(name));
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write(bytes);
    }
    void expectMessage(const QString &text, QMessageBox::Icon icon) { dialogs.message(text, icon, "HTML Help Class"); }

    // The help object refers to the shell, so it has to be declared after it; it is then also
    // destroyed before it.
    const ProgramFolder folder;
    const SettingsFolder settings;
    DialogScript dialogs;
    TestShell shell;
    HTMLHelp help{shell};
};

// Returns the most frequent colour of the pop-up that is shown.
QColor shownBackground()
{
    // Counts the pixels of each colour. The background covers more of a pop-up than its letters
    // do, so it has the highest count. A pop-up must be showing, or there is nothing to take the
    // maximum of.
    QHash<QRgb, int> areas;
    for (QWidget *window : QApplication::topLevelWidgets()) {
        // Qt gives its tooltip label this object name. The other windows yield an empty picture of
        // height 0, which the loops pass over.
        const QImage picture = window->objectName() == "qtooltip_label" ? window->grab().toImage() : QImage();
        for (int y = 0; y < picture.height(); ++y) {
            for (int x = 0; x < picture.width(); ++x)
                ++areas[picture.pixel(x, y)];
        }
    }
    return areas.key(*std::ranges::max_element(areas));
}

}

TEST_F(HelpRequests, ARegisteredFileIsFoundByItsName)
{
    const QString file = folder.path("HelpFiles/Other.chm");
    write("HelpFiles/Other.chm");
    help.HHRegister(file);
    EXPECT_EQ(help.HHRegFileName, "Other.chm");
    EXPECT_EQ(help.HHRegFilePath, folder.path("HelpFiles/"));
    EXPECT_TRUE(help.HHRegFileExists);

    // A second object finds the file, so the registration is kept outside the object that made it.
    // The name is matched without regard to case and replaced by the full path.
    HTMLHelp later(shell);
    QString found = "other.CHM";
    EXPECT_TRUE(later.EnsureFileExists(found));
    EXPECT_EQ(found, file);
    expectMessage("The file " + file
                      + " is already registered.  HHRegister will not be run as no action need be taken.",
                  QMessageBox::Information);
    help.HHRegister(file);

    const QString missing = "The file " + file
                            + " does not exist.\nPlease make sure the correct path and file name have been specified.";
    // The registration outlives the file. The bare name therefore still leads to the registered
    // path, and the message names that path.
    QFile::remove(file);
    expectMessage(missing, QMessageBox::Warning);
    // The earlier call has put the full path into this variable, so the lookup by name needs a
    // fresh start.
    found = "Other.chm";
    EXPECT_FALSE(help.EnsureFileExists(found));
    expectMessage(missing, QMessageBox::Warning);
    // The missing file is reported, but the entry is removed all the same: the next attempt finds
    // nothing registered.
    help.HHUnRegister("Other.chm");
    EXPECT_EQ(help.HHRegFileName + help.HHRegFilePath, "");
    expectMessage("The file Other.chm is not registered.  HHUnRegister will not be run as no action need be taken.",
                  QMessageBox::Information);
    help.HHUnRegister("Other.chm");
}

TEST_F(HelpRequests, OnlyAHelpFileThatExistsCanBeRegistered)
{
    // An empty name does nothing, and no message is scripted for it.
    help.HHRegister({});
    expectMessage("kvn.htm is not a valid HTML Help file.", QMessageBox::Warning);
    help.HHRegister("kvn.htm");
    const QString missing = folder.path("OnlineHelp/missing.chm");
    expectMessage("The file " + missing
                      + " does not exist.\nPlease make sure the correct path and file name have been specified.",
                  QMessageBox::Warning);
    help.HHRegister(missing);
    EXPECT_EQ(help.HHRegFileName, "");
    // No folder can exist below a device file, so the registration can't be stored. The properties
    // must then stay empty, even though the help file itself is there.
    SettingsFolder::use("/dev/null");
    expectMessage("HTML Help Class: HHRegister Error", QMessageBox::Warning);
    help.HHRegister("OnlineHelp/kvn.chm");
    EXPECT_EQ(help.HHRegFileName, "");
}

TEST_F(HelpRequests, PopupsShowTheirTextWithItsColoursAndFont)
{
    // Topic 12 stands after topic 1, so a search that compared only the first digit would return
    // "First". The text has an ampersand and angle brackets because the tooltip takes HTML, where
    // they must appear escaped.
    write("OnlineHelp/popups.txt", ".topic 1\r\nFirst\r\n.topic 12\r\nDepth & <length>\r\n\r\n.topic 2\r\nSecond\r\n");
    help.CHMFile = "OnlineHelp/kvn.chm";
    // The name has no folder; the file is found beside the help file in OnlineHelp.
    help.HHPopupFile = "popups.txt";
    help.HHPopupTopic = 12;
    help.HHPopupID = Text::Calculate;
    help.HHPopupText = "Literal";
    // All three sources are filled at the same time, so only the type decides which text appears.
    const std::pair<HTMLHelp::Popup, const char *> kinds[]{{HTMLHelp::Popup::TextFile, "Depth &amp; &lt;length&gt;"},
                                                           {HTMLHelp::Popup::InterfaceText, "Calculate"},
                                                           {HTMLHelp::Popup::LiteralText, "Literal"}};
    for (const auto &[kind, text] : kinds) {
        help.HHPopupType = kind;
        help.HHDisplayPopup();
        EXPECT_TRUE(QToolTip::text().contains(text)) << text;
    }
    // Measured before the custom colours are set, to compare with the pop-up that follows them.
    const QColor usual = shownBackground();
    help.HHPopupCustomColors = true;
    help.HHPopupCustomBackColor = "#204080";
    help.HHPopupCustomTextColor = "white";
    help.HHPopupTextSize = 16;
    help.HHPopupTextBold = true;
    help.HHDisplayPopup();
    EXPECT_EQ(shownBackground(), QColor("#204080"));
    for (const char *style : {"color:#ffffff", "font-size:16pt", "font-weight:bold"})
        EXPECT_TRUE(QToolTip::text().contains(style)) << style;
    help.HHDisplayPopup(); // the custom colours were only for one pop-up
    EXPECT_EQ(shownBackground(), usual);

    help.HHPopupType = HTMLHelp::Popup::TextFile;
    help.HHPopupFile = "popups.htm";
    expectMessage("The file specified as the text popup source, 'popups.htm', is not a valid popup file.",
                  QMessageBox::Warning);
    help.HHDisplayPopup();
}

TEST_F(HelpRequests, MissingComponentsAreReported)
{
    const QString noViewer = "Hhctrl.ocx is not registered.  Please install HTML Help.",
                  noBrowser = "Shdocvw.dll is not registered.  Please install Internet Explorer.";
    // This question only returns its answer, whereas the ones below also show a message.
    EXPECT_FALSE(help.HHInstalled());
    expectMessage(noViewer, QMessageBox::Critical);
    EXPECT_EQ(help.HHVersion(), "");
    expectMessage(noBrowser, QMessageBox::Critical);
    EXPECT_EQ(help.IEFriendlyName(), "unknown");
    // Both components are checked even though the first is already missing, so two messages come
    // in a fixed order.
    expectMessage(noViewer, QMessageBox::Critical);
    expectMessage(noBrowser, QMessageBox::Critical);
    EXPECT_FALSE(help.HHVerifyMinConfig(16, 256));
}

TEST_F(HelpRequests, ComponentsAreKnownByTheVersionsOfTheirFiles)
{
    // Registers a component as the default value of its class key. The files are empty: the
    // version is in the file name, after ".so.".
    const auto install = [this](const QString &viewer, const QString &browser) {
        write(viewer);
        write(browser);
        registry::write(R"(HKCR\CLSID\{4662DAB0-D393-11D0-9A56-00C04FB68B66}\InprocServer32)", {}, folder.path(viewer));
        registry::write(R"(HKCR\CLSID\{0A89A860-D7B1-11CE-8350-444553540000}\InProcServer32)", {},
                        folder.path(browser));
    };
    const struct {
        const char *viewer, *browser, *viewerVersion, *browserVersion, *viewerName, *browserName;
    } cases[]{
        {"v.so.4.74.8702.0", "b.so.5.0.2919.6307", "4.74.8702.00", "5.00.2919.6307", "1.3", "5.01"},
        {"v.so.4.73.8561.0", "b.so.4.70.0.1155", "4.73.8561.00", "4.70.1155", "1.22", "3.0"},
        {"v.so", "b.so.5.0.518.5000", "unknown", "5.00.518.5000", "unknown", "5.0 beta 1"},
    };
    // The same help object is asked after each installation, so it must read the registry again
    // instead of keeping an earlier answer.
    for (const auto &[viewer, browser, viewerVersion, browserVersion, viewerName, browserName] : cases) {
        install(viewer, browser);
        EXPECT_EQ(help.HHVersion(), viewerVersion);
        EXPECT_EQ(help.IEVersion(), browserVersion);
        EXPECT_EQ(help.HHFriendlyName(), viewerName);
        EXPECT_EQ(help.IEFriendlyName(), browserName);
    }

    install("v.so.4.74.8637.0", "b.so.10.0.17134.1"); // version 10 is newer than version 5
    EXPECT_TRUE(help.HHVerifyMinConfig(25, 275));
    EXPECT_FALSE(help.HHVerifyMinConfig(26, 256));
    EXPECT_FALSE(help.HHVerifyMinConfig(27, 256)); // there is no release with the number 27
    // This version passes as new enough for release 25 but has no name of its own, so the check
    // can't rest on the names.
    EXPECT_EQ(help.HHFriendlyName(), "unknown");
    EXPECT_FALSE(help.HHVerifyMinConfig(16, 0));

    QFile::remove(folder.path("v.so.4.74.8637.0"));
    expectMessage("Hhctrl.ocx is not in its registered location.  Please reinstall HTML Help.", QMessageBox::Critical);
    // The version is taken from the registered path, so it is still known after the message about
    // the missing file.
    EXPECT_EQ(help.HHVersion(), "4.74.8637.00");
}
