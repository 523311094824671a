#include "GridScript.h"

#include "core/base/LineFile.h"

static QString coordinate(double value)
{
    return QString::number(std::abs(value) < 0.005 ? 0 : value, 'f', 2); // "." whatever the user's decimal mark
}

// "_" calls a command by its English name in every language, and "_non" keeps object snap from moving the centre.
QByteArray gridScript(const std::vector<GridPoint> &points, double diameter, DrawingUnit unit)
{
    const double perFoot = std::array{1.0, 12.0, metresPerFoot, 100 * metresPerFoot}[int(unit)];
    QStringList lines;
    for (const GridPoint &point : points) {
        lines.append("_circle");
        lines.append("_non " + coordinate(point.x * perFoot) + ',' + coordinate(point.y * perFoot));
        lines.append(QString::number(diameter / 2 / 12 * perFoot, 'f', 4)); // the radius
    }
    return encodeLines(lines);
}
