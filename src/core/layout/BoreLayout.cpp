#include "BoreLayout.h"

#include "core/base/RuntimeError.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <tuple>

void LayoutOptions::changeLayoutAndResetSizes(BoreLayout newLayout)
{
    if (newLayout == layout)
        return;
    layout = newLayout;
    count = layout == BoreLayout::Circle ? std::array{10, 1} : std::array{2, 2};
    distance = layout == BoreLayout::Circle ? std::array{15.0, 0.0} : std::array{15.0, 15.0};
}

// Returns the point of a rectangular pattern in this column and row. Both are counted from 0.
static GridPoint patternPoint(const LayoutOptions &options, int column, int row)
{
    return {column * options.distance[0] + options.offset[0], row * options.distance[1] + options.offset[1]};
}

static std::vector<GridPoint> rectangularGrid(const LayoutOptions &options)
{
    const auto [columns, rows] = options.count;
    std::vector<GridPoint> points;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
            points.push_back(patternPoint(options, column, row));
    return points;
}

// Returns the points of those sides of a rectangle that the user has chosen, so the layout can also be an L or a U. If
// there is only one column and both left and right are chosen, its points are returned twice. The layout is refused
// then, and the user has to choose one of these sides.
static std::vector<GridPoint> hollowSquare(const LayoutOptions &options)
{
    const auto [columns, rows] = options.count;
    const auto [top, left, right, bottom] = options.sides; // whether they have points
    std::vector<GridPoint> points;
    const auto add = [&](int column, int row) { points.push_back(patternPoint(options, column, row)); };
    const auto addFirstOrLastRow = [&](int row, bool isSideChosen) {
        if (isSideChosen) {
            for (int column = 0; column < columns; ++column)
                add(column, row);
            return;
        }
        // The corners also belong to the left and the right side.
        if (left)
            add(0, row);
        if (right)
            add(columns - 1, row);
    };
    const auto addColumnWithoutCorners = [&](int column) {
        for (int row = 1; row < rows - 1; ++row)
            add(column, row);
    };
    if (rows == 1) { // this row is top and bottom at once
        addFirstOrLastRow(0, top || bottom);
        return points;
    }
    addFirstOrLastRow(0, bottom);
    if (left)
        addColumnWithoutCorners(0);
    if (right)
        addColumnWithoutCorners(columns - 1);
    addFirstOrLastRow(rows - 1, top);
    return points;
}

static std::vector<GridPoint> circle(const LayoutOptions &options)
{
    constexpr double fullTurn = 6.28318, halfTurn = 3.14159; // the roundings are part of the layout
    const int count = options.count[0];
    const auto [radius, angle] = options.distance;
    std::vector<GridPoint> points;
    for (int i = 0; i < count; ++i) {
        const double direction = i * fullTurn / count + angle * halfTurn / 180; // clockwise from the Y axis
        points.push_back(
            {std::sin(direction) * radius + options.offset[0], std::cos(direction) * radius + options.offset[1]});
    }
    return points;
}

static std::vector<GridPoint> layoutPoints(const LayoutOptions &options)
{
    switch (options.layout) {
    case BoreLayout::RectangularGrid: return rectangularGrid(options);
    case BoreLayout::HollowSquare: return hollowSquare(options);
    case BoreLayout::Circle: return circle(options);
    case BoreLayout::None: break;
    }
    return {};
}

// Returns the coordinates of a point in ft, after rounding them as a grid file with these units does.
static std::pair<double, double> roundedPlace(const GridPoint &point, Units units)
{
    return {quantity::exactLength.rounded(point.x, units), quantity::exactLength.rounded(point.y, units)};
}

// Throws Overflow if a layout clearly has too many points, so that no memory is used for them. A hollow square can have
// fewer points than estimated here, because the user can leave out sides. So this limit is three times the real one.
static void refuseHugeLayout(const LayoutOptions &options)
{
    const long long columns = options.count[0], rows = options.count[1];
    long long estimate = columns; // the number of points on a circle
    if (options.layout == BoreLayout::RectangularGrid)
        estimate = columns * rows;
    else if (options.layout == BoreLayout::HollowSquare)
        estimate = 2 * (columns + rows);
    if (estimate > 3 * maxGridPoints)
        throw RuntimeError(RuntimeError::Overflow);
}

bool addLayoutIfPlacesAreFree(std::vector<GridPoint> &points, const LayoutOptions &options, Units units)
{
    refuseHugeLayout(options);
    std::vector<GridPoint> added = layoutPoints(options);
    if (points.size() + added.size() > maxGridPoints)
        throw RuntimeError(RuntimeError::Overflow);

    std::set<std::pair<double, double>> usedPlaces;
    for (const GridPoint &point : points)
        usedPlaces.insert(roundedPlace(point, units));
    int ID = int(points.size());
    for (GridPoint &point : added) {
        const bool isFree = usedPlaces.insert(roundedPlace(point, units)).second;
        if (!isFree)
            return false;
        point.group = options.group;
        point.ID = ++ID;
    }
    points.insert(points.end(), added.begin(), added.end());
    return true;
}

static QStringList shortenedList(const QStringList &all)
{
    constexpr qsizetype mostNamed = 10;
    return all.size() > mostNamed ? all.first(mostNamed) + QStringList("…") : all;
}

// Returns a point that lies closer to the last of these points than `distance`, or nothing if there is none. The points
// are indexes in `points`, sorted from left to right.
static std::optional<size_t> pointCloseToLast(std::span<const size_t> fromLeft, const std::vector<GridPoint> &points,
                                              double distance)
{
    const GridPoint &last = points[fromLeft.back()];
    for (const size_t other : std::views::reverse(fromLeft.first(fromLeft.size() - 1))) {
        const double x = last.x - points[other].x, y = last.y - points[other].y;
        if (x >= distance) // all further points lie even more to the left
            break;
        if (std::hypot(x, y) < distance)
            return other;
    }
    return {};
}

using PointGroups = std::map<size_t, std::set<size_t>>; // indexes of points, by the leftmost point of their group

// Returns groups of points in which each point lies closer to another one than `distance`. Other points have no group.
static PointGroups groupsOfClosePoints(const std::vector<GridPoint> &points, double distance)
{
    std::vector<size_t> fromLeft(points.size());
    std::iota(fromLeft.begin(), fromLeft.end(), size_t(0));
    std::ranges::stable_sort(fromLeft, {}, [&](size_t point) { return std::pair(points[point].x, points[point].y); });
    std::vector<size_t> leftmostOfGroup(points.size()); // for each point
    PointGroups groups;
    for (size_t place = 0; place < fromLeft.size(); ++place) {
        const size_t point = fromLeft[place];
        const std::optional<size_t> close = pointCloseToLast(std::span(fromLeft).first(place + 1), points, distance);
        leftmostOfGroup[point] = close ? leftmostOfGroup[*close] : point;
        if (close)
            groups[leftmostOfGroup[point]].insert({leftmostOfGroup[point], point});
    }
    return groups;
}

QString listClosePoints(const std::vector<GridPoint> &points, double distance)
{
    QStringList close;
    for (const auto &[leftmost, group] : groupsOfClosePoints(points, distance)) {
        QStringList numbers;
        for (const size_t number : group)
            numbers.append(QString::number(number + 1));
        close.append(shortenedList(numbers).join(", "));
    }
    return shortenedList(close).join("; ");
}

QString listPointsEqualInFile(const std::vector<GridPoint> &points, Units units)
{
    constexpr double same = 1e-6;
    std::vector<GridPoint> inFile = points;
    for (GridPoint &point : inFile)
        std::tie(point.x, point.y) = roundedPlace(point, units);
    return listClosePoints(inFile, same);
}
