#pragma once

#include <QString>

class frmBHDesign;

// What the grid file buttons of a borehole design do.
void selectGridFile(frmBHDesign &window);
bool takeGridFile(frmBHDesign &window, const QString &name); // relative to "Grid Files"; says why it can't be used
bool renewGridFile(frmBHDesign &window); // reads it again, as it may have been edited; false: it can't be used
void showGridFile(frmBHDesign &window);
void createGridFile(frmBHDesign &window); // of its rows; asks before it replaces another one
