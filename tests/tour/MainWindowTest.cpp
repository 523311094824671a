/*
 * Pictures the main window and its About dialog, then opens the window of each entry in launchers
 * and compares its name with the one listed there. The caption of the menu item must also stand in
 * bold in the manual.
 */
#include "Tour.h"

#include "ui/app/Launchers.h"
#include "ui/base/ChildWindow.h"
#include "ui/help/HelpPage.h"

#include <QAction>
#include <QMdiSubWindow>
#include <QToolBar>

TEST_F(Tour, MainWindow)
{
    see(korvane, "Korvane");
    dialog("frmAbout", [this] { korvane.command("mnuAbout")->trigger(); });
    // Separators carry no picture, so only the real buttons must have an icon.
    for (const QAction *button : korvane.findChild<QToolBar *>("tbrMain")->actions())
        EXPECT_TRUE(button->isSeparator() || !button->icon().pixmap(24).isNull()) << qPrintable(button->text());
}

TEST_F(Tour, WindowsOfTheMenus)
{
    const QHash<QString, QString> asking{{"mnuFinance", "Untitled.fin"}, {"mnuThermalConductivity", "Untitled.gtc"}};
    const QString manual = loadHelpPage(folder.path("OnlineHelp/kvn.chm"));
    for (const Launcher &launcher : launchers) {
        command(launcher.command);
        EXPECT_EQ(korvane.active()->objectName(), launcher.window);
        const QString caption = korvane.command(launcher.command)->text();
        EXPECT_TRUE(manual.contains("<b>" + caption.toHtmlEscaped() + "</b>")) << qPrintable(caption);
        seeAllTabsInBothUnits();
        // Only the windows in this table ask before they close, and the answer must be ready
        // before close() is called.
        if (const QString file = asking.value(launcher.command); !file.isEmpty())
            dialogs.message("Save " + file + " before closing?", QMessageBox::Question, "Save Dialog", QMessageBox::No);
        korvane.active()->parentWidget()->close();
    }
}
