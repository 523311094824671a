#pragma once

#include <QByteArray>
#include <array>
#include <vector>

enum class DrawingUnit { Feet, Inches, Meters, Centimeters };

// A script that makes a drawing program draw each bore as a circle. Points in metres, diameter in inches.
QByteArray gridScript(const std::vector<std::array<double, 2>> &points, double diameter, DrawingUnit unit);
