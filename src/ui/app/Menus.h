#pragma once

#include <QHash>

class QAction;
class QMainWindow;

// The commands of the main window: its menu tree and the toolbar that repeats some of them.
struct Menus {
    explicit Menus(QMainWindow &window);

    QHash<QString, QAction *> items; // by name, menus too; a command is disabled until something stands behind it
    QHash<int, QAction *> buttons;   // of the toolbar tbrMain, by position from 1
    QAction *toolbar;                // shows and hides the bar
};
