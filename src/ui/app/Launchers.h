#pragma once

#include <QString>
#include <vector>

class ChildWindow;
class DesignWindow;
class Shell;
struct DesignKind;

// Says which window a menu command opens. Launchers.cpp lists them all.
struct Launcher {
    const char *command;
    const char *window;            // name of the window
    ChildWindow *(*open)(Shell &); // returns null if the window can't be shown
    bool single = true;            // an open window comes to the front instead of a new one
    bool usesActiveUnits = false;  // opens in the units of the active window
};
extern const std::vector<Launcher> launchers;

// Says which design window a menu command opens. Up to 50 windows of each kind can be open. `path` is the file to open.
// It is empty for a new design.
struct DesignLauncher {
    const char *command;
    const DesignKind &kind;
    DesignWindow *(*open)(Shell &, int slot, const QString &path);
};
extern const std::vector<DesignLauncher> designLaunchers;
