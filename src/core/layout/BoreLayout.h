#pragma once

#include "GridFile.h"

#include <array>

// Regular patterns of bores. The user can add a whole pattern to a field in one step.
enum class BoreLayout { None, RectangularGrid, HollowSquare, Circle };

struct LayoutOptions {
    BoreLayout layout = BoreLayout::None;

    // The coordinates of the first point, or of the circle's centre, in ft.
    std::array<double, 2> offset{};

    // The numbers of columns and rows. For a circle: the number of its points, and an unused number.
    std::array<int, 2> count{2, 2};

    // The distances between columns and between rows in ft. For a circle: its radius in ft, and the direction of its
    // first point in degrees, clockwise from the Y axis.
    std::array<double, 2> distance{15, 15};

    // Which sides of a hollow square have points: top, left, right, bottom.
    std::array<bool, 4> sides{true, true, true, true};

    int group = 1;

    void changeLayoutAndResetSizes(BoreLayout newLayout); // resets count and distance
};

// Adds the points of the layout to `points`. If a new point would have the same coordinates as another point, returns
// false and adds nothing. Coordinates are compared after rounding them as a grid file with these units does. Throws
// Overflow if there would be more than 32767 points.
bool addLayoutIfPlacesAreFree(std::vector<GridPoint> &points, const LayoutOptions &options, Units);

// Returns which points lie closer together than `distance`, in ft. In "1, 21; 3, 4" point 1 is close to point 21, and
// point 3 to point 4. A long list is cut off with "…". Returns an empty text if there are no such points.
QString listClosePoints(const std::vector<GridPoint> &points, double distance);

// Returns which points would have equal coordinates in a grid file with these units. The text has the same form as that
// of listClosePoints.
QString listPointsEqualInFile(const std::vector<GridPoint> &points, Units);
