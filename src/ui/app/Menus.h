#pragma once

#include <QHash>

class QAction;
class QMainWindow;
class QToolBar;

// The commands of the main window: its menu tree and the toolbar that repeats some of them.
class Menus
{
public:
    explicit Menus(QMainWindow &window);
    void showButtons(std::initializer_list<int> positions, bool on);

    QHash<QString, QAction *> items; // by name, menus too; a command is disabled until something stands behind it
    QHash<int, QAction *> buttons;   // of the toolbar tbrMain, by position from 1
    QToolBar *toolbar;
};
