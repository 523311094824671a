/*
 * Converts simulated time steps to and from text tables, and writes a second table of hours that
 * is metric throughout. When a table is read, the line with its units is examined first, because
 * it decides how the numbers of each row are converted to the English units that TimeStep holds.
 * When one is written, the head and the rows both go through DataLines. readRow relies on the
 * column order of encodeTimeSteps, so a change to one needs the same change in the other, and in
 * the column names and units.
 */
#include "TimeStepFile.h"

#include "DesignDocument.h"

#include "core/base/Arithmetic.h"
#include "core/base/DataFile.h"
#include "core/base/Folders.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "core/loads/ZoneFileOwner.h"

// Takes what follows the first colon of the line and accepts the English word as well as the one
// in the program's language, in upper or lower case. A file can thus still be read after the
// language was changed to or from English.
static std::optional<Units> unitsInLine(const QString &line)
{
    const QString word = line.section(':', 1).trimmed();
    const auto reads = [&](const QString &name) { return word.compare(name, Qt::CaseInsensitive) == 0; };
    if (reads("Metric") || reads(modResource::GetResString(Text::Metric)))
        return Units::Metric;
    if (reads("English") || reads(modResource::GetResString(Text::English)))
        return Units::English;
    return {};
}

// Reads a row of the table: a blank, the number of the time step and ten values, all separated by blanks. Splits the
// row by hand, because a file can have a million rows.
static TimeStep readRow(QStringView row, const DataNumbers &numbers, Units units)
{
    // Index 0 is the number of the time step, and 1 to 10 are the values in the order in which
    // encodeTimeSteps writes them.
    std::array<double, 11> values;
    // Reading starts at the first blank, so anything before it is skipped. A row without a blank
    // gives -1 and ends in the exception below.
    qsizetype at = row.indexOf(' ');
    for (double &value : values) {
        while (at >= 0 && at < row.size() && row[at] == ' ')
            ++at;
        // The row ended before all eleven numbers were found. An empty row ends here, too, whereas
        // text after the eleventh number is ignored.
        if (at < 0 || at >= row.size())
            throw RuntimeError(RuntimeError::TypeMismatch);
        // The last number may end with the row instead of a blank.
        const qsizetype blank = row.indexOf(' ', at), end = blank < 0 ? row.size() : blank;
        value = numbers.value(row.mid(at, end - at));
        at = end;
    }
    // values[2] is the sum of the next two and isn't needed.
    const auto temperature = [&](int i) { return quantity::temperature.stored(values[i], units); };
    TimeStep step;
    step.timeCountIn = toInt32(values[0]);
    // Only the heat rate and the temperatures depend on the units. Power is in kWh in both systems
    // and is taken over unchanged.
    step.Qin = quantity::heatPerLength.stored(values[1], units);
    step.sidePower = {values[3], values[4]};
    step.TBoreIn = temperature(5);
    step.TfIn = temperature(6);
    step.ExWTIn = temperature(7);
    step.EWTIn = temperature(8);
    step.MinEWTIn = temperature(9);
    step.MaxEWTIn = temperature(10);
    return step;
}

TimeStepFile readTimeSteps(const QString &path)
{
    // The lines and rows below are views into this text, so it must live until the last row is
    // read.
    const QString text = readText(path);
    const std::vector<QStringView> lines = linesOf(text);
    TimeStepFile file;
    // A file that is too short to have this line is treated like one whose units can't be
    // recognized.
    if (lines.size() > DataLines::unitLine)
        file.units = unitsInLine(lines[DataLines::unitLine].toString());
    if (!file.units) // the caller tells the user
        return file;
    // This check comes after the one for the units, so a short file without units gives an empty
    // result, not an exception. A head without rows counts as a fault.
    if (lines.size() <= DataLines::headLines)
        throw RuntimeError(RuntimeError::EndOfFile, path);
    const std::span rows = std::span(lines).subspan(DataLines::headLines);
    const DataNumbers numbers(rows); // the rows show which decimal mark they use
    file.steps.reserve(rows.size());
    for (const QStringView row : rows)
        file.steps.push_back(readRow(row, numbers, *file.units));
    return file;
}

// The names must stay in the order of the values in encodeTimeSteps. Hourly files differ only in
// the first name and in the word before the hyphen for the power of each side.
static QString timeStepColumnNames(bool hourly)
{
    const auto name = [](Text text) { return modResource::GetResString(text); };
    const QString power = name(hourly ? Text::Power : Text::PowerSeries) + '-';
    const QString coolingPower = power + name(Text::Cooling), heatingPower = power + name(Text::Heating);
    return name(hourly ? Text::Hours : Text::Month) + "            " + name(Text::HeatRateSeries) + "           "
           + name(Text::PowerSeries) + "     " + coolingPower + ' ' + heatingPower + ' ' + name(Text::BoreWallSeries)
           + "        " + name(Text::FluidTemperatureSeries) + "       " + name(Text::AverageExitWT) + "  "
           + name(Text::AverageEWT) + "   " + name(Text::MinimumEWT) + "  " + name(Text::MaximumEWT);
}

static const char *timeStepColumnUnits(Units units)
{
    if (units == Units::Metric)
        return "  #            ( W/m )     ( kW-hr )     ( kW-hr )     ( kW-hr )"
               "      ( C )         ( C )        ( C )          ( C )         ( C )         ( C )";
    return "  #          (Btu/hr*ft)     ( kW-hr )     ( kW-hr )     ( kW-hr )"
           "     ( F )        ( F )           ( F )          ( F )        ( F )        ( F )";
}

// Heating stands before cooling here, unlike in the table of time steps, and the entering
// temperature before the leaving one. The rows of encodeApsExchange follow the same order.
static QString apsColumnNames()
{
    const auto name = [](Text text) { return modResource::GetResString(text); };
    const QString power = name(Text::Power) + '-', COP = ' ' + name(Text::COP);
    const QString heatingPower = power + name(Text::Heating), coolingPower = power + name(Text::Cooling);
    const QString heatingCOP = name(Text::Heating) + COP, coolingCOP = name(Text::Cooling) + COP;
    return name(Text::Hours) + "       " + heatingPower + "  " + coolingPower + "  " + heatingCOP + "  " + coolingCOP
           + "  " + name(Text::AverageEWT) + "   " + name(Text::AverageExitWT);
}

static DataFileHead fileHead(const DesignDocument &design, Units units, const QString &columns, const char *columnUnits)
{
    return {design.projectName, design.designFileName(), shownZoneFileName(design), units, columns, columnUnits};
}

// The leading blank is needed for reading: readRow starts at the first blank, so without it the
// number would be skipped and every value would move one place.
static QString rowNumber(const TimeStep &step)
{
    return ' ' + QString::number(step.timeCountIn) + ' ';
}

FileContent encodeTimeSteps(const QList<TimeStep> &steps, bool hourly, const DesignDocument &design, Units units)
{
    const DataFileHead head = fileHead(design, units, timeStepColumnNames(hourly), timeStepColumnUnits(units));
    static constexpr qsizetype rowsAtOnce = 500;
    // The number of the time step isn't counted, as it is passed separately.
    constexpr int valuesInRow = 10;
    // The function that writes the file calls this one again and again. Each call returns the next 500 rows, and after
    // the last row an empty piece.
    const auto nextRows = [lines = DataLines(head, rowsAtOnce, valuesInRow), steps, units,
                           next = qsizetype(0)]() mutable {
        // The function runs after encodeTimeSteps has returned, so it holds its own copies of the
        // steps and units and refers to no local variable.
        const auto temperature = [units](double value) { return quantity::temperature.shown(value, units); };
        // `next` keeps its value between calls. With 1200 steps, the calls write 500, 500 and 200
        // rows, and the fourth writes none.
        const qsizetype end = std::min(next + rowsAtOnce, steps.size());
        for (; next < end; ++next) {
            const TimeStep &step = steps[next];
            lines.row(rowNumber(step),
                      {quantity::heatPerLength.shown(step.Qin, units), step.PowerIn(), step.sidePower[cooling],
                       step.sidePower[heating], temperature(step.TBoreIn), temperature(step.TfIn),
                       temperature(step.ExWTIn), temperature(step.EWTIn), temperature(step.MinEWTIn),
                       temperature(step.MaxEWTIn)});
        }
        return lines.takePiece();
    };
    const QString kind = hourly ? "Hourly" : "Monthly";
    // The second value, which holds the whole content in encodeApsExchange, stays empty because
    // the pieces come from nextRows.
    return {programPath(kind + " Data/" + dataFileName(kind + "Data")), {}, nextRows};
}

FileContent encodeApsExchange(const QList<TimeStep> &hours, const Sides<double> &simulatedLoad,
                              const DesignDocument &design)
{
    const DataFileHead head =
        fileHead(design, Units::Metric, apsColumnNames(),
                 "  #                ( kW-hr )          ( kW-hr )                         ( C )               ( C )");
    constexpr int valuesInRow = 6;
    // All rows go into a single piece, since the table is encoded at once.
    DataLines lines(head, hours.size(), valuesInRow);
    for (const TimeStep &hour : hours) {
        // In this file, COP means the mean load of the year divided by the power in this hour, not the COP of the hour.
        Sides<double> COP{};
        for (int side : {cooling, heating}) {
            // kBtu divided by Btu/Wh gives kWh, and dividing by the hours gives the mean in kW.
            // For example, 102,360 kBtu are about 30,000 kWh, or 3.4 kW over 8760 hours.
            const double meanLoad = simulatedLoad[side] / BtuPerWh / hoursPerYear; // kW
            // The kWh used in one hour equal the mean power in kW, so the quotient has no unit.
            // With 3.4 kW and 1.7 kWh it is 2. An hour without power gets 0.
            COP[side] = quotientOrZero(meanLoad, hour.sidePower[side]);
        }
        lines.row(rowNumber(hour), {hour.sidePower[heating], hour.sidePower[cooling], COP[heating], COP[cooling],
                                    quantity::temperature.shown(hour.EWTIn, Units::Metric),
                                    quantity::temperature.shown(hour.ExWTIn, Units::Metric)});
    }
    return {programPath("APS_tempData.txt"), lines.encoded()};
}
