#pragma once

#include <QString>
#include <vector>

class ChildWindow;
class DesignWindow;
class Shell;
struct DesignKind;

// Says which window a menu command opens. Launchers.cpp has the list of these commands.
struct Launcher {
    const char *command;
    const char *window;            // the window's object name, such as "frmFinance"
    ChildWindow *(*open)(Shell &); // creates the window; returns null if the window can't be used now
    bool single = true;            // if such a window is already open, it comes to the front and no other one opens
    bool usesActiveUnits = false;  // an open window takes the units of the active one when it comes to the front
};
extern const std::vector<Launcher> launchers;

// Says which design window a menu command opens. `slot` is the window's number among the open designs of its kind.
// `path` is the file to open, or empty for a new design.
struct DesignLauncher {
    const char *command;
    const DesignKind &kind;
    DesignWindow *(*open)(Shell &, int slot, const QString &path);
};
extern const std::vector<DesignLauncher> designLaunchers;
