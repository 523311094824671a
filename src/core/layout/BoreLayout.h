#pragma once

#include "GridFile.h"

#include <array>

// Regular fields of bores that are built in one step.
enum class BoreLayout { None, RectangularGrid, HollowSquare, Circle };

struct LayoutOptions {
    BoreLayout layout = BoreLayout::None;
    std::array<double, 2> offset{};           // ft; the first point, or the circle's centre
    std::array<int, 2> count{2, 2};           // columns and rows; (0) the points of a circle
    std::array<double, 2> distance{
        15, 15}; // ft; between columns and rows; a circle's radius and its first point's angle, degrees
    std::array<bool, 4> sides{true, true, true, true}; // of the hollow square: top, left, right, bottom
    int group = 1;

    void choose(BoreLayout layout); // another layout starts with its own counts and distances
};

// Puts the layout's points behind the others. Changes nothing and answers false when one would repeat another point, as
// a file in these units writes them; error 6 when the field would have more than 32767 points.
bool buildLayout(std::vector<GridPoint> &points, const LayoutOptions &options, Units);

// The numbers of points that lie closer together than this, ft: "1, 21; 3, 4". Empty without any.
QString closePoints(const std::vector<GridPoint> &points, double distance);

// The same of points that a file in these units writes at one place.
QString sharedPlaces(const std::vector<GridPoint> &points, Units);
