#pragma once

#include "GridFile.h"

#include <QByteArray>

enum class DrawingUnit { Feet, Inches, Meters, Centimeters };

// Returns a script for a drawing program, which then draws each bore as a circle.
QByteArray drawingScriptOfGrid(const std::vector<GridPoint> &points, double diameterInInches, DrawingUnit unit);
