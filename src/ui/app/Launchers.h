#pragma once

#include <vector>

class ChildWindow;
class Shell;

// Which command opens which window: one line a window in Launchers.cpp. A command without one stays disabled.
struct Launcher {
    const char *command;
    const char *window;             // its name
    ChildWindow *(*open)(Shell &);  // null when the window can't be shown
    bool single = true;             // an open one comes forward instead
};

extern const std::vector<Launcher> launchers;
