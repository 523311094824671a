#include "TestUnits.h"

#include "core/base/LineFile.h"
#include "core/base/Texts.h"

#include <QFileInfo>
#include <algorithm>

static TCUnit readTestUnit(LineReader &file, Units unitsOfMeasure)
{
    TCUnit unit{file.next()};
    for (size_t power = 0; power < unit.flowCoefficients.size(); ++power) {
        double coefficient = 0;
        file.line(coefficient);
        unit.flowCoefficients[power] = quantity::flowCoefficient[power].stored(coefficient, unitsOfMeasure);
    }
    return unit;
}

// Reads the models of test units, the devices that pump and heat the fluid during a test. The file has the coefficients
// from which the flow through each model is calculated. If it is missing or damaged, returns only "Other", whose
// coefficients the user can fit.
TestUnitTable ReadModelCoefficients(const QString &path)
{
    const TCUnit own{modResource::GetResString(Text::Other)};
    if (!QFileInfo(path).isReadable())
        return {{own}, {{Text::PumpFileIsMissing, "\n\n" + path, Notice::Warning}}};
    try {
        LineReader file(readLines(path));
        file.next(); // the first two lines contain free text
        file.next();
        const std::optional<Units> unitsOfMeasure = unitsFromWord(file.next()); // "Metric" or "English"
        int models = 0;
        file.line(models);
        if (!unitsOfMeasure)
            return {{own}, {{Text::UnknownUnitsInFile}}};
        TestUnitTable table{{own}, {}};
        for (int model = 0; model < models; ++model)
            table.units.push_back(readTestUnit(file, *unitsOfMeasure));
        return table;
    } catch (const RuntimeError &) {
        return {{own}, {}}; // a damaged file brings no notice, but then only "Other" can be chosen
    }
}

// Calculates the flow in gpm from the counts of a flow meter, which counts whole gallons. If there are few counts
// between two rows, one count more or less changes the flow by over 1 %. The check for a steady flow would fail then.
// So such a row gets the mean flow of the last hour.
static double gallonsPerMinuteFromCounts(const std::vector<LoggedRow> &rows, size_t row)
{
    constexpr double enoughCounts = 100;
    const LoggedRow &reading = rows[row];
    auto start = rows.begin() + row - 1;
    if (reading.counts - start->counts < enoughCounts)
        start = std::ranges::lower_bound(rows.begin(), start, reading.seconds - 3600, {}, &LoggedRow::seconds);
    return (reading.counts - start->counts) / ((reading.seconds - start->seconds) / 60);
}

double flowRate(const LoggedTest &test, size_t row, const TCUnit &testDevice)
{
    const LoggedRow &reading = test.rows[row];
    // The flow is calculated from the counts since an earlier row. The first row has none, so it gets the flow of the
    // second one.
    if (test.flowSource == FlowSource::Counts)
        return gallonsPerMinuteFromCounts(test.rows, std::max<size_t>(row, 1));
    if (test.flowSource == FlowSource::Pressures) {
        const auto &[a, b, c] = testDevice.flowCoefficients;
        return a + b * reading.pressureDrop + c * reading.pressureDrop * reading.pressureDrop;
    }
    return 0;
}
