#pragma once

#include <QString>

class frmBHDesign;

// The commands of the grid file buttons in a borehole design.
void selectGridFile(frmBHDesign &window);
// Reads the bores of a grid file into the design. Shows the reason and returns false if the file can't be used. name:
// the path within the folder "Grid Files".
bool loadGridFile(frmBHDesign &window, const QString &name);
// Reads the design's grid file again, because it may have been edited. Returns false if the file can't be used any
// more, and true if the design has none.
bool reloadGridFile(frmBHDesign &window);
void showGridFile(frmBHDesign &window);
// Writes the bores of the design's rows to a grid file. Asks before a file with other contents is replaced.
void createGridFile(frmBHDesign &window);
