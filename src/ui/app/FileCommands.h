#pragma once

#include <QList>

class DesignWindow;
class Korvane;

// Adds the commands New, Open, Save, Save As and Print of the File menu. Except for New, they apply to design windows
// only.
void addFileCommands(Korvane &shell);

bool saveDesign(Korvane &shell, DesignWindow &design); // returns false if it was cancelled or failed

QList<DesignWindow *> designWindows(const Korvane &shell); // all open designs, the oldest first
