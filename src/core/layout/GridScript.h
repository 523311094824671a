#pragma once

#include "GridFile.h"

#include <QByteArray>

enum class DrawingUnit { Feet, Inches, Meters, Centimeters };

// Returns a script with which a drawing program draws each bore as a circle. The diameter is in inches.
QByteArray gridScript(const std::vector<GridPoint> &points, double diameter, DrawingUnit unit);
