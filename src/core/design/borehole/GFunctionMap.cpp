#include "GFunctionMap.h"

#include "BorePattern.h"

#include "core/base/Arithmetic.h"
#include "core/calc/GFunction.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// The map is calculated for 200 × 200 cells. It shows the middle cell and 66 cells on each side of it. The longer side
// of the field takes up 100 cells.
constexpr int cells = 200, shownOnEachSide = 66;
constexpr int cellsAcrossField = 100, responsesPerCell = 10;

struct Point {
    double x, y;
};

std::vector<Point> borePositions(const BoreholeDocument &document)
{
    std::vector<Point> points;
    if (document.useExternalGridFile) {
        for (const GridPoint &point : document.grid.points)
            points.push_back({point.x, point.y});
    } else {
        for (const auto &[x, y] : patternPoints(document, document.boreSeparation))
            points.push_back({x, y});
    }
    return points;
}

struct BoresOnMap {
    std::vector<Point> positions; // in cells, counted from the middle of the field
    double cellWidth;             // ft
};

// Returns the positions of the bores on the map. `points` has their positions in the field, in ft.
BoresOnMap placeOnMap(std::vector<Point> points, double boreSeparation)
{
    const auto [left, right] =
        std::minmax_element(points.begin(), points.end(), [](Point a, Point b) { return a.x < b.x; });
    const auto [bottom, top] =
        std::minmax_element(points.begin(), points.end(), [](Point a, Point b) { return a.y < b.y; });
    const Point middle{(left->x + right->x) / 2, (bottom->y + top->y) / 2};
    double side = std::max(right->x - left->x, top->y - bottom->y);
    if (side == 0) // such as for a single bore
        side = boreSeparation;
    const double cellWidth = side / cellsAcrossField;
    for (Point &point : points)
        point = {(point.x - middle.x) / cellWidth, (point.y - middle.y) / cellWidth};
    return {std::move(points), cellWidth};
}

// Returns how strongly a bore changes the temperature of the ground at the end of the prediction time, for distances of
// 0, 1, 2 and more tenths of a cell. `cellWidth` is in ft.
std::vector<float> responsesByDistance(const BoreholeDocument &document, double boreLength, double cellWidth)
{
    const double timeScale = quotientOrThrow(boreLength * boreLength, 9 * document.soilDiffusivity); // days
    const double logTime = logarithm(document.numberOfYears * 365) - logarithm(timeScale);
    const double radius = document.boreholeDiameter() / 24;
    const double farthest = std::hypot(cells / 2 + cellsAcrossField / 2, cells / 2 + cellsAcrossField / 2);
    std::vector<double> distances((size_t(farthest) + 2) * responsesPerCell);
    for (size_t i = 0; i < distances.size(); ++i)
        distances[i] = std::max(double(i) / responsesPerCell * cellWidth, radius);
    const std::vector<double> exact = modGFunction::gAddedByNeighbours(distances, boreLength, logTime);
    return {exact.begin(), exact.end()};
}

// Returns for each cell the effect of all bores together, row by row. The effect of a bore depends only on its
// distance, so it is looked up in `response`, the result of responsesByDistance.
std::vector<float> responseSumOfEachCell(const std::vector<Point> &points, const std::vector<float> &response)
{
    std::vector<float> sums(cells * cells);
    for (int row = 0; row < cells; ++row) {
        for (const Point &point : points) {
            const float across = float(row - cells / 2 - point.y), start = float(-cells / 2 - point.x);
            float *sum = &sums[size_t(row) * cells];
            for (int column = 0; column < cells; ++column) {
                const float along = start + float(column), distance = std::sqrt(along * along + across * across);
                const size_t nearest = size_t(distance * responsesPerCell + 0.5f);
                sum[column] += response[nearest];
            }
        }
    }
    return sums;
}

}

GFunctionMap mapOfTemperatureChange(const BoreholeDocument &document)
{
    GFunctionMap map{std::vector<float>(GFunctionMap::size * GFunctionMap::size), boreLength(document)};
    const std::vector<Point> pointsInFeet = borePositions(document);
    if (pointsInFeet.empty())
        return map;
    const BoresOnMap bores = placeOnMap(pointsInFeet, document.boreSeparation);
    const std::vector<float> changeByOneBore = responsesByDistance(document, map.boreLength, bores.cellWidth);
    const std::vector<float> changes = responseSumOfEachCell(bores.positions, changeByOneBore); // by all bores together

    const auto [weakest, strongest] = std::ranges::minmax(changes);
    const float range = strongest - weakest;
    if (!(range > 0)) // the bores change nothing
        return map;
    // The map shows the cells in the middle. Around them, a border of one cell stays 0. The window draws the map as a
    // landscape, which therefore falls to the lowest level at its edges.
    constexpr int firstShown = cells / 2 - shownOnEachSide, shownCells = 2 * shownOnEachSide + 1, border = 1;
    for (int row = 0; row < shownCells; ++row) {
        for (int column = 0; column < shownCells; ++column) {
            const float change = changes[size_t(row + firstShown) * cells + column + firstShown];
            map.z[size_t(row + border) * GFunctionMap::size + column + border] = (change - weakest) / range;
        }
    }
    return map;
}
