#pragma once

#include "GridFile.h"

#include <QByteArray>

enum class DrawingUnit { Feet, Inches, Meters, Centimeters };

// A script that makes a drawing program draw each bore as a circle. Diameter in inches.
QByteArray gridScript(const std::vector<GridPoint> &points, double diameter, DrawingUnit unit);
