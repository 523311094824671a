#include "TimeStepFile.h"

#include "core/base/LineFile.h"
#include "core/base/Numbers.h"
#include "core/base/Texts.h"

static constexpr int unitLine = 5, headLines = 10;

static std::optional<Units> unitsNamed(const QString &line)
{
    const QString word = line.section(':', 1).trimmed();
    const auto reads = [&](const QString &name) { return word.compare(name, Qt::CaseInsensitive) == 0; };
    if (reads("Metric") || reads(modResource::GetResString(1015)))
        return Units::Metric;
    if (reads("English") || reads(modResource::GetResString(1016)))
        return Units::English;
    return {};
}

// The row's number and its ten values stand between blanks; the first blank comes before the number.
static TimeStep readRow(QStringView row, Units units)
{
    std::array<double, 11> values;
    qsizetype at = row.indexOf(' ');
    for (double &value : values) {
        while (at >= 0 && at < row.size() && row[at] == ' ')
            ++at;
        if (at < 0 || at >= row.size())
            throw RuntimeError(RuntimeError::TypeMismatch);
        const qsizetype end = std::min(size_t(row.indexOf(' ', at)), size_t(row.size()));
        const QStringView text = row.mid(at, end - at);
        value = text == u"." || text == u"," ? 0 : localNumber(text); // a decimal mark alone is how 0 is written
        at = end;
    }
    const auto temperature = [&](int i) { return quantity::temperature.stored(values[i], units); };
    TimeStep step;
    step.timeCountIn = toInt32(values[0]);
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
    const QStringList lines = readLines(path);
    TimeStepFile file{unitsNamed(lines.value(unitLine)), {}};
    if (!file.units)
        return file;
    if (lines.size() <= headLines)
        throw RuntimeError(RuntimeError::EndOfFile, path);
    file.steps.reserve(lines.size() - headLines);
    for (qsizetype i = headLines; i < lines.size(); ++i)
        file.steps.push_back(readRow(lines[i], *file.units));
    return file;
}
