#pragma once

#include "GridFile.h"

#include <array>

// Regular patterns of bores, which can be added to a field in one step.
enum class BoreLayout { None, RectangularGrid, HollowSquare, Circle };

struct LayoutOptions {
    BoreLayout layout = BoreLayout::None;
    std::array<double, 2> offset{};           // ft; coordinates of the first point, or of the circle's centre
    std::array<int, 2> count{2, 2};           // columns and rows; count[0] is the number of points in a circle
    // The distances between columns and between rows in ft. For a circle: its radius in ft and the angle of its first
    // point in degrees.
    std::array<double, 2> distance{15, 15};
    std::array<bool, 4> sides{true, true, true, true}; // sides of the hollow square: top, left, right, bottom
    int group = 1;

    void choose(BoreLayout layout); // changes the layout, and sets count and distance to its defaults
};

// Adds the points of the layout to `points`. If a new point would lie at the place of another one, returns false and
// adds nothing. Places are compared as rounded in a grid file with these units. Throws Overflow if there would be more
// than 32767 points.
bool addLayout(std::vector<GridPoint> &points, const LayoutOptions &options, Units);

// Returns the numbers of points that lie closer together than `distance`, in ft. "1, 21; 3, 4" means that point 1 is
// close to point 21, and point 3 to point 4. Returns an empty text if there are no such points.
QString listClosePoints(const std::vector<GridPoint> &points, double distance);

// Returns the numbers of points that would have equal coordinates in a grid file with these units. The text has the
// same form as that of listClosePoints.
QString listEqualPoints(const std::vector<GridPoint> &points, Units);
