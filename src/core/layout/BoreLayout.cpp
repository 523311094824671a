#include "BoreLayout.h"

#include "core/base/RuntimeError.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numeric>
#include <set>
#include <tuple>

void LayoutOptions::choose(BoreLayout chosen)
{
    if (chosen == layout)
        return;
    layout = chosen;
    count = layout == BoreLayout::Circle ? std::array{10, 1} : std::array{2, 2};
    distance = layout == BoreLayout::Circle ? std::array{15.0, 0.0} : std::array{15.0, 15.0};
}

static std::vector<GridPoint> layoutPoints(const LayoutOptions &options)
{
    const auto [columns, rows] = options.count;
    std::vector<GridPoint> points;
    const auto add = [&](int column, int row) {
        points.push_back(
            {column * options.distance[0] + options.offset[0], row * options.distance[1] + options.offset[1]});
    };
    if (options.layout == BoreLayout::RectangularGrid) {
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column)
                add(column, row);
    } else if (options.layout == BoreLayout::HollowSquare) {
        const auto [top, left, right, bottom] = options.sides;
        // Adds the points of an edge row. If the row's own side isn't drawn, adds only its corners that belong to the
        // left and the right side.
        const auto edge = [&](int row, bool whole) {
            for (int column = 0; whole && column < columns; ++column)
                add(column, row);
            if (!whole && left)
                add(0, row);
            if (!whole && right)
                add(columns - 1, row);
        };
        if (rows > 1 || (bottom && !top)) // a single row is both top and bottom
            edge(0, bottom);
        for (const int column : {left ? 0 : -1, right ? columns - 1 : -1})
            for (int row = 1; column >= 0 && row < rows - 1; ++row)
                add(column, row);
        if (rows > 1 || top || !bottom)
            edge(rows - 1, top);
    } else if (options.layout == BoreLayout::Circle) {
        const auto [radius, angle] = options.distance;
        for (int i = 0; i < options.count[0]; ++i) {
            // The direction is measured clockwise from the Y axis.
            const double direction = i * 6.28318 / options.count[0] + angle * 3.14159 / 180;
            points.push_back(
                {std::sin(direction) * radius + options.offset[0], std::cos(direction) * radius + options.offset[1]});
        }
    }
    return points;
}

// Returns the coordinates of a point in ft, after rounding them as a grid file with these units does.
static std::pair<double, double> roundedPlace(const GridPoint &point, Units units)
{
    return {quantity::exactLength.rounded(point.x, units), quantity::exactLength.rounded(point.y, units)};
}

bool addLayout(std::vector<GridPoint> &points, const LayoutOptions &options, Units units)
{
    const long long columns = options.count[0], rows = options.count[1];
    const long long atMost = options.layout == BoreLayout::RectangularGrid ? columns * rows
                             : options.layout == BoreLayout::HollowSquare  ? 2 * (columns + rows)
                                                                           : columns;
    if (atMost > 3 * maxGridPoints)
        throw RuntimeError(RuntimeError::Overflow);
    std::vector<GridPoint> added = layoutPoints(options);
    if (points.size() + added.size() > maxGridPoints)
        throw RuntimeError(RuntimeError::Overflow);

    std::set<std::pair<double, double>> taken;
    for (const GridPoint &point : points)
        taken.insert(roundedPlace(point, units));
    for (GridPoint &point : added) {
        if (!taken.insert(roundedPlace(point, units)).second)
            return false;
        point.group = options.group;
        point.ID = int(points.size() + (&point - added.data()) + 1);
    }
    points.insert(points.end(), added.begin(), added.end());
    return true;
}

static QStringList shortenedList(const QStringList &all)
{
    constexpr qsizetype mostNamed = 10;
    return all.size() > mostNamed ? all.first(mostNamed) + QStringList("…") : all;
}

QString listClosePoints(const std::vector<GridPoint> &points, double distance)
{
    std::vector<size_t> fromLeft(points.size()), firstOfGroup(points.size());
    std::iota(fromLeft.begin(), fromLeft.end(), size_t(0));
    std::iota(firstOfGroup.begin(), firstOfGroup.end(), size_t(0));
    std::ranges::stable_sort(fromLeft, {}, [&](size_t point) { return std::pair(points[point].x, points[point].y); });
    std::map<size_t, std::set<size_t>> groups;
    for (size_t place = 0; place < fromLeft.size(); ++place) {
        const size_t number = fromLeft[place];
        const GridPoint &point = points[number];
        for (size_t before = place; before-- > 0 && point.x - points[fromLeft[before]].x < distance;) {
            const size_t other = fromLeft[before];
            if (std::hypot(point.x - points[other].x, point.y - points[other].y) >= distance)
                continue;
            firstOfGroup[number] = firstOfGroup[other];
            groups[firstOfGroup[other]].insert({firstOfGroup[other], number});
            break;
        }
    }
    QStringList close;
    for (const auto &[first, group] : groups) {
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
