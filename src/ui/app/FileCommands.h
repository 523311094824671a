#pragma once

#include <QList>

class DesignWindow;
class Korvane;

// Adds the commands of the File menu for designs: New, Open, Save, Save As and Print.
void addFileCommands(Korvane &shell);

// Saves a design. If it has no file yet, asks for the file name. Returns false if the user cancelled or saving failed.
bool saveDesign(Korvane &shell, DesignWindow &design);

QList<DesignWindow *> designWindows(const Korvane &shell); // returns all open designs, the oldest first
