#include "AnalysisFile.h"

#include "HourlyPoints.h"
#include "TestQuantities.h"

#include "core/base/DataFile.h"
#include "core/base/Folders.h"
#include "core/base/Numbers.h"

#include <cmath>

using modResource::GetResString;

// The columns "ln(...)" don't contain logarithms. Their temperatures belong to times that are evenly spaced in
// ln(time).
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
// evenly spaced. If the test is shorter than an hour, `count` must be 0.
static std::vector<size_t> rowsSpacedInLogTime(const std::vector<LoggedRow> &rows, size_t count)
{
    const double spacing = rows.back().logHours() / double(count + 1);
    std::vector<size_t> spaced;
    size_t row = 1;
    for (size_t step = 1; step <= count; ++step) {
        while (rows[row].logHours() < double(step) * spacing) // at most `count` steps, so the last row isn't passed
            ++row;
        spaced.push_back(row);
    }
    return spaced;
}

// Writes the table of an analysed test, for the user to draw graphs in other programs. Each line has the temperature's
// rise at two times, each as measured and as fitted. The first time is the hour in the line. The second one isn't
// written: its logarithm grows evenly from line to line. So over the line numbers, the rises at these times make the
// usual graph over ln(time), in which the fitted rise is a straight line.
FileContent encodeAnalysis(const ConductivityDocument &document, const QString &projectFileName, Units units)
{
    const auto shown = [units](std::optional<double> rise) {
        return rise ? quantity::temperatureDifference.shown(*rise, units) : rise;
    };
    const std::vector<HourlyPoint> points = hourlyPoints(document);
    const std::vector<size_t> spacedRows = rowsSpacedInLogTime(document.test.rows, points.size());
    constexpr int values = 7; // in each line, after its number
    DataLines lines(
        {document.projectName, projectFileName, document.importFileName, units, columnNames(), columnUnits(units)},
        points.size(), values);
    for (size_t line = 0; line < points.size(); ++line) {
        const HourlyPoint &point = points[line];
        const size_t row = spacedRows[line];
        const std::optional<double> rowFit = fittedRise(document, document.test.rows[row].hours());
        lines.row(formatNumber(double(line + 1), "###,###"),
                  {point.hour, shown(point.rise), shown(document.rise(row)), shown(point.fit), shown(rowFit),
                   point.power, testQuantity::flow.shown(point.flow, units)});
    }
    // The names of these files have always been misspelled like this.
    return {programPath("Thermal Conductivity/Thermal Conductivity Report Data Files/"
                        + dataFileName("ThermalConcutivityData")),
            lines.encoded()};
}
