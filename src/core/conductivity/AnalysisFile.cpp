#include "AnalysisFile.h"

#include "HourlyPoints.h"
#include "TestQuantities.h"

#include "core/base/DataFile.h"
#include "core/base/Folders.h"
#include "core/base/Numbers.h"

#include <cmath>

using modResource::GetResString;

static QString columnNames()
{
    return QString(",          %1,    %2,    ln(%2),    %3,    ln(%3),     %4,    %5")
        .arg(GetResString(Text::Time), GetResString(Text::Temperature), GetResString(Text::CalculatedTemperature),
             GetResString(Text::Power), GetResString(Text::FlowRate));
}

static QString columnUnits(Units units)
{
    return QString("  #,    ( %1 ),       ( %2 ),       ( %2 ),       ( %2 ),       ( %2 ),          ( %3 )     ( %4 )")
        .arg(GetResString(Text::Hours), quantity::temperature.unit(units), GetResString(Text::UnitWatts),
             testQuantity::flow.unit(units));
}

// Returns the indexes of `count` rows between the first hour and the end of the test. The logarithms of their times are
// evenly spaced.
static std::vector<size_t> rowsSpacedInLogTime(const std::vector<LoggedRow> &rows, size_t count)
{
    const double spacing = rows.back().logHours() / double(count + 1);
    std::vector<size_t> spaced;
    size_t row = 1;
    for (size_t step = 1; step <= count; ++step) {
        while (rows[row].logHours() < double(step) * spacing)
            ++row;
        spaced.push_back(row);
    }
    return spaced;
}

FileContent encodeAnalysis(const ConductivityDocument &document, const QString &projectFileName, Units units)
{
    const auto degrees = [units](std::optional<double> rise) {
        return rise ? quantity::temperatureDifference.shown(*rise, units) : rise;
    };
    const std::vector<HourlyPoint> points = hourlyPoints(document);
    const std::vector<size_t> spaced = rowsSpacedInLogTime(document.test.rows, points.size());
    DataLines lines(
        {document.projectName, projectFileName, document.importFileName, units, columnNames(), columnUnits(units)},
        points.size(), 7);
    for (size_t line = 0; line < points.size(); ++line) {
        const HourlyPoint &point = points[line];
        const size_t row = spaced[line];
        lines.row(formatNumber(double(line + 1), "###,###"),
                  {point.hour, degrees(point.rise), degrees(document.rise(row)), degrees(point.fit),
                   degrees(fittedRise(document, document.test.rows[row].hours())), point.power,
                   testQuantity::flow.shown(point.flow, units)});
    }
    return {programPath("Thermal Conductivity/Thermal Conductivity Report Data Files/"
                        + dataFileName("ThermalConcutivityData")),
            lines.encoded()};
}
