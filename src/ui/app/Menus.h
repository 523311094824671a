#pragma once

#include <QHash>
#include <QStringList>

class QAction;
class QMainWindow;
class QToolBar;

// The commands of the main window: its menu tree and the toolbar that repeats some of them.
class Menus
{
public:
    explicit Menus(QMainWindow &window);
    void showButtons(const QStringList &commands, bool on);

    QHash<QString, QAction *> items; // by name, menus too; a command is disabled until something stands behind it
    QHash<QString, QAction *> buttons; // of the toolbar tbrMain, by their command
    QToolBar *toolbar;
    static constexpr const char *otherUnits = "otherUnits"; // the button that has no menu item of its own

private:
    void addMenus(QMainWindow &window);
    void addToolbar(QMainWindow &window);
};
