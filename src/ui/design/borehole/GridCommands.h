#pragma once

#include <QString>

class frmBHDesign;
struct BoreholeDocument;

// Lets the user choose a grid file, and reads its bores into the design.
void selectGridFile(frmBHDesign &window);
// Reads the bores of a grid file into the design. Shows the reason and returns false if the file can't be used. name:
// the path within the folder "Grid Files".
bool loadGridFile(frmBHDesign &window, const QString &name);
// Reads the design's grid file again, because it may have been edited. Returns false if the file can't be used any
// more. Also returns true if the design has no grid file.
bool reloadGridFile(frmBHDesign &window);
// Warns about points of the design's grid file that are probably no bores, unless the design's last warning was the
// same.
void showNewGridWarning(BoreholeDocument &document);
void showGridPointsDialog(frmBHDesign &window); // lists the positions of the bores in the design's grid file
// Writes the positions of the bores in the design's rectangular pattern to a new grid file. Asks before a file with
// other contents is replaced.
void createGridFile(frmBHDesign &window);
