#include "GridScript.h"

#include "core/base/LineFile.h"

static QString twoDecimals(double value)
{
    return QString::number(std::abs(value) < 0.005 ? 0 : value, 'f', 2); // "." whatever the user's decimal mark
}

QByteArray gridScript(const std::vector<std::array<double, 2>> &points, double diameter, DrawingUnit unit)
{
    const double metres = std::array{0.3048, 0.0254, 1.0, 0.01}[int(unit)]; // of one unit
    QStringList lines;
    for (const auto &[x, y] : points) {
        lines.append("circle");
        lines.append(twoDecimals(x / metres) + ',' + twoDecimals(y / metres));
        lines.append(twoDecimals(diameter / 2 * 0.0254 / metres)); // the radius
    }
    return encodeLines(lines);
}
