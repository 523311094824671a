#pragma once

#include <QString>
#include <vector>

class ChildWindow;
class DesignWindow;
class Shell;
struct DesignKind;

// Which command opens which window: one line a window in Launchers.cpp. A command without one stays disabled.
struct Launcher {
    const char *command;
    const char *window;            // its name
    ChildWindow *(*open)(Shell &); // null when the window can't be shown
    bool single = true;            // an open one comes forward instead
    bool calculator = false;       // it takes the units of the window that asks for it
};
extern const std::vector<Launcher> launchers;

// Up to 50 windows of a kind. A path names the file to open; without one the document is new.
struct DesignLauncher {
    const char *command;
    const DesignKind &kind;
    DesignWindow *(*open)(Shell &, int slot, const QString &path);
};
extern const std::vector<DesignLauncher> designLaunchers;
