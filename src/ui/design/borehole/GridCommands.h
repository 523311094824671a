#pragma once

#include <QString>

class frmBHDesign;

// What the grid file buttons of a borehole design do.
void selectGridFile(frmBHDesign &window);
void takeGridFile(frmBHDesign &window, const QString &name); // relative to "Grid Files"; says why it can't be used
void showGridFile(frmBHDesign &window);
