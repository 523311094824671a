#pragma once

#include <QList>

class DesignWindow;
class Korvane;

// New, Open, Save and Save As of the File menu: they serve the design windows.
void addFileCommands(Korvane &shell);

bool saveDesign(Korvane &shell, DesignWindow &design); // false when it did not happen, cancelled or failed

QList<DesignWindow *> designWindows(const Korvane &shell); // the open ones, the oldest first
