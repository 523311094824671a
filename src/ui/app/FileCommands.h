#pragma once

#include <QList>

class DesignWindow;
class Korvane;

// Sets what the commands of the File menu do for designs: New, Open, Save, Save As and Print.
void connectFileCommands(Korvane &shell);

// Saves a design. If it has no file yet, asks for the file name. If its zones aren't saved, asks whether to save them,
// too. Returns false if the user cancelled or saving failed.
bool saveDesignAndAskAboutZones(Korvane &shell, DesignWindow &design);

QList<DesignWindow *> designWindows(const Korvane &shell); // returns all open designs, the oldest first
