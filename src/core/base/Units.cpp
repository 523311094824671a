#include "Units.h"

#include "Numbers.h"
#include "RuntimeError.h"
#include "Texts.h"
#include "UnitNames.h"

#include <QRegularExpression>
#include <algorithm>
#include <cmath>

std::optional<Units> unitsFromWord(const QString &word)
{
    if (word == "English" || word == "english" || word == "ENGLISH")
        return Units::English;
    if (word == "Metric" || word == "metric" || word == "METRIC")
        return Units::Metric;
    return {};
}

QString textFor(Units units, Text metric, Text english)
{
    return modResource::GetResString(units == Units::Metric ? metric : english);
}

double Quantity::shown(double stored, Units units) const
{
    if (units == Units::Metric)
        return (stored - offset) * factor;
    return englishInverse && stored != 0 ? englishFactor / stored : stored * englishFactor;
}

double Quantity::stored(double shown, Units units) const
{
    if (units == Units::Metric)
        return shown / factor + offset;
    return englishInverse && shown != 0 ? englishFactor / shown : shown / englishFactor;
}

static constexpr int mostDecimals = 8;

// Returns how many decimals a value has after rounding to this many significant digits, or mostDecimals + 1 if it has
// more than mostDecimals.
static int decimalsOf(double value, int significantDigits)
{
    const double rounded = QString::number(value, 'g', significantDigits).toDouble();
    int decimals = 0;
    while (decimals <= mostDecimals && QString::number(value, 'f', decimals).toDouble() != rounded)
        ++decimals;
    return decimals;
}

// Extends the pattern so that it shows up to five decimals that the user typed. If the value has more, or if it has
// fewer in the other unit system and so was typed there, then three significant digits are enough: 0.086121 $/kWh are
// shown as 0.0861, and 1.5 $/therm as 0.0512 $/kWh.
static QByteArray withDecimalsAsTyped(const QByteArray &pattern, double value, double valueInOtherUnits)
{
    constexpr int allDigits = 12, unremarkable = 2, mostTypedDecimals = 5;
    int decimals = decimalsOf(value, allDigits);
    const bool isConverted = decimals > decimalsOf(valueInOtherUnits, allDigits);
    if (decimals > mostTypedDecimals || (decimals > unremarkable && isConverted))
        decimals = decimalsOf(value, 3);
    if (decimals == 0 || decimals > mostDecimals)
        return pattern;
    const QByteArray pointed = pattern.contains('.') ? pattern : pattern + '.';
    const qsizetype shown = pointed.size() - pointed.indexOf('.') - 1;
    return pointed + QByteArray(std::max<qsizetype>(decimals - shown, 0), '#');
}

QString Quantity::text(double stored, Units units) const
{
    const double value = shown(stored, units);
    const char *pattern = units == Units::Metric ? metric : english;
    if (decimalBelow100 && std::abs(value) < 99.95) // 99.95 is shown as 100.0
        pattern = "###0.0";
    if (!typedDigits)
        return formatNumber(value, pattern);
    const double valueInOtherUnits = shown(stored, units == Units::Metric ? Units::English : Units::Metric);
    return formatNumber(value, withDecimalsAsTyped(pattern, value, valueInOtherUnits));
}

QString Quantity::unit(Units units) const
{
    const Text name = units == Units::Metric ? metricUnit : englishUnit;
    const QString own = name != noText ? modResource::GetResString(name) : QString();
    return unitForm ? QString(unitForm).replace("%1", own).replace("%2", per ? per->unit(units) : QString()) : own;
}

QString FieldRule::text(double stored, Units units) const
{
    if (zeroPattern && stored == 0)
        return formatNumber(0, zeroPattern);
    return (shownAs ? shownAs : quantity)->text(stored, units);
}

double Quantity::rounded(double value, Units units) const
{
    return stored(localNumberOrThrow(text(value, units)), units);
}

bool Quantity::readsSame(double fromFile, double exact) const
{
    const auto isSame = [](double value, double other) { return std::abs(value - other) <= 1e-5 * std::abs(other); };
    using enum Units;
    if (isSame(fromFile, exact))
        return true;
    // A default temperature may have been rounded, too: 67 °F in the file follows a default of 66.92 °F. With other
    // values, this would be wrong: a typed 36 kBtu/h would follow a capacity of 10.6 kW, which is 36.2 kBtu/h.
    const bool isTemperature = offset != 0;
    if (isTemperature && (isSame(rounded(fromFile, English), exact) || isSame(rounded(fromFile, Metric), exact)))
        return true;
    for (const auto &turns : {std::array{English, Metric, English}, {Metric, English, Metric}}) {
        double value = exact;
        for (const Units units : turns) { // rounding once more changes hardly any value
            value = rounded(value, units);
            if (isSame(fromFile, value))
                return true;
        }
    }
    return false;
}

bool Quantity::looksTyped(double value) const
{
    constexpr int allDigits = 12, mostTypedDecimals = 6;
    const auto hasFewDecimals = [&](Units units) {
        return decimalsOf(shown(value, units), allDigits) <= mostTypedDecimals;
    };
    return hasFewDecimals(Units::English) || hasFewDecimals(Units::Metric);
}

static std::optional<double> localNumberIfAny(QStringView text)
{
    try {
        return localNumberOrThrow(text);
    } catch (const RuntimeError &) {
        return std::nullopt;
    }
}

std::optional<double> numberWithOptionalUnit(const QString &text, const QString &unit)
{
    if (const auto number = localNumberIfAny(text))
        return number;
    // A currency before the number belongs to the unit: "EUR 1.65 per kWh" is 1.65 with the unit "$/kWh".
    static const QRegularExpression firstWordOrSign(R"(^(\p{L}+|\p{Sc}))");
    const QString trimmed = text.trimmed(), first = firstWordOrSign.match(trimmed).captured();
    const QString currency = namesUnit(first, "$") ? first : QString();
    const QStringView rest = QStringView(trimmed).sliced(currency.size()), number = leadingNumberText(rest);
    const QString words = rest.sliced(number.end() - rest.begin()).trimmed().toString();
    const QString typedUnit = currency.isEmpty() ? words : '$' + words;
    return namesUnit(typedUnit, unit) ? localNumberIfAny(number) : std::nullopt;
}

// Reads a number that is followed by the unit of this quantity or by nothing. For a temperature difference in °C, the
// unit can also be K, because the number is the same. For a temperature it can't.
static std::optional<double> numberInUnitOf(const Quantity &quantity, const QString &text, Units units)
{
    const QString unit = quantity.unit(units);
    const bool isDifferenceInCelsius = quantity.offset == 0 && unit == modResource::GetResString(Text::DegreesCelsius);
    const std::optional<double> number = numberWithOptionalUnit(text, unit);
    return !number && isDifferenceInCelsius ? numberWithOptionalUnit(text, "K") : number;
}

static bool isWithinLimits(const FieldRule &rule, double value)
{
    return value <= rule.high && (rule.aboveLow ? value > rule.low : value >= rule.low);
}

// Returns the value that a number typed into a box with this rule stands for, in English units.
static double valueOfNumber(const FieldRule &rule, double typedNumber, Units units)
{
    // A rule with a pattern of its own for 0 has the same 0 in all units, because it can stand for a missing value. So
    // 0 °C doesn't become 32 °F.
    const bool staysZero = typedNumber == 0 && rule.zeroPattern;
    return staysZero ? 0 : rule.quantity->stored(typedNumber, units);
}

// Returns the value by which the rule replaces a typed one, or nothing if the rule accepts it. `typedNumber` is the
// value in the units of the box: 0 for 0 °C, where `value` is 32 °F.
static std::optional<double> replacementFor(const FieldRule &rule, double value, double typedNumber)
{
    // Where values must be above the lower limit, a typed 0 °C is treated like a 0, although it is 32 °F.
    const bool isZero = value == 0 || (typedNumber == 0 && rule.aboveLow);
    if (isZero && (rule.insteadOfZero || rule.refusesZero))
        return rule.insteadOfZero.value_or(rule.outside);
    if (isWithinLimits(rule, value))
        return std::nullopt;
    return rule.nearestLimit ? std::clamp(value, rule.low, rule.high) : rule.outside;
}

std::optional<double> typedValueWithinLimits(const FieldRule &rule, const QString &text, Units units)
{
    if (text.trimmed().isEmpty())
        return rule.emptied;
    const std::optional<double> typedNumber = numberInUnitOf(*rule.quantity, text, units);
    if (!typedNumber)
        return std::nullopt;
    double value = valueOfNumber(rule, *typedNumber, units);
    // If a rule allows no negative values, a negative number is refused and not replaced. It may be a heating load,
    // which some programs print with a minus.
    if (value < 0 && rule.low >= 0)
        return std::nullopt;
    if (rule.rounds)
        value = rule.quantity->rounded(value, units);
    const std::optional<double> replacement = replacementFor(rule, value, *typedNumber);
    if (!replacement)
        return value;
    // Replacements are round numbers in English units. In metric units they are rounded to what the box shows. But a 0
    // can stand for a missing value, such as a temperature that isn't known. It isn't 0 °F and must stay exactly 0.
    const bool isMissingValue = *replacement == 0 && rule.zeroPattern;
    return units == Units::Metric && !isMissingValue ? rule.quantity->rounded(*replacement, units) : *replacement;
}
