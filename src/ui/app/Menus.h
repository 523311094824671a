#pragma once

#include <QHash>
#include <QStringList>

class QAction;
class QMainWindow;
class QToolBar;

// The menus of the main window, and the toolbar with buttons for some of their commands.
class Menus
{
public:
    explicit Menus(QMainWindow &window);
    // Shows or hides these buttons of the toolbar, and the separators between groups of buttons.
    void showButtons(const QStringList &commands, bool on);

    // All commands and menus by name. A command is disabled until Korvane::onCommand() sets what it does.
    QHash<QString, QAction *> items;
    QHash<QString, QAction *> buttons; // the buttons of the toolbar, by the name of their command
    QToolBar *toolbar;
    static constexpr const char *otherUnits = "otherUnits"; // the button that switches between metric and English

private:
    void addMenus(QMainWindow &window);
    void addToolbar(QMainWindow &window);
};
