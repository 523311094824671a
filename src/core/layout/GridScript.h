#pragma once

#include "GridFile.h"

#include <QByteArray>

enum class DrawingUnit { Feet, Inches, Meters, Centimeters };

// Returns a script for a drawing program, which then draws each bore as a circle. The diameter is in inches.
QByteArray gridScript(const std::vector<GridPoint> &points, double diameter, DrawingUnit unit);
