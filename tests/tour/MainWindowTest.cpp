#include "Tour.h"

#include "ui/app/Launchers.h"
#include "ui/base/ChildWindow.h"

#include <QAction>
#include <QMdiSubWindow>

TEST_F(Tour, MainWindow)
{
    see(korvane, "Korvane");
    dialog("frmAbout", [this] { korvane.command("mnuAbout")->trigger(); });
}

TEST_F(Tour, WindowsOfTheMenus)
{
    const QHash<QString, QString> asking{{"mnuFinance", "Untitled.fin"}, {"mnuThermalConductivity", "Untitled.gtc"}};
    QStringList commands;
    for (const Launcher &launcher : launchers)
        commands.append(launcher.command);
    for (const QString &name : commands) {
        command(name);
        seeAllTabsInBothUnits();
        if (asking.contains(name))
            dialogs.message("Save " + asking[name] + " before closing?", QMessageBox::Question, "Save Dialog",
                            QMessageBox::No);
        korvane.active()->parentWidget()->close();
    }
}
