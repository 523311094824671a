#include "GridScript.h"

#include "core/base/LineFile.h"

static QString coordinate(double value)
{
    return QString::number(std::abs(value) < 0.005 ? 0 : value, 'f', 2); // with "." in every locale
}

// Names of commands begin with "_", because the drawing program then understands them in every language. "_non"
// switches off its object snap, which could move the centre of a circle.
QByteArray drawingScriptOfGrid(const std::vector<GridPoint> &points, double diameterInInches, DrawingUnit unit)
{
    const double perFoot = std::array{1.0, 12.0, metresPerFoot, 100 * metresPerFoot}[int(unit)];
    QStringList lines;
    for (const GridPoint &point : points) {
        lines.append("_circle");
        lines.append("_non " + coordinate(point.x * perFoot) + ',' + coordinate(point.y * perFoot));
        lines.append(QString::number(diameterInInches / 2 / 12 * perFoot, 'f', 4)); // the radius
    }
    return encodeLines(lines);
}
