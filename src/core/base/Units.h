#pragma once

#include "Texts.h"

#include <QString>
#include <array>
#include <limits>
#include <optional>

enum Side { cooling, heating }; // the places of Sides
template <class T> using Sides = std::array<T, 2>;

enum class Units { English, Metric };

std::optional<Units> unitsNamed(const QString &word);     // as files say it: "English", "METRIC"
QString unitText(Units units, Text metric, Text english); // a caption that names its unit: the text of one or the other

inline constexpr double BtuPerWh = 3.412;    // and kBtu a kWh
inline constexpr double kWhPerKBtu = 0.2931; // as loads are converted; not quite the inverse of that
inline constexpr double metresPerFoot = 0.3048, litresPerGallon = 3.785412;
inline constexpr double roughMetresPerFoot = 0.304799; // with which the g-function measures a field
inline constexpr int hoursPerYear = 8760;
inline constexpr double unlimited = std::numeric_limits<double>::infinity();

constexpr double squareMetresPerSecond(double squareFeetPerDay) // of a diffusivity
{
    return squareFeetPerDay / 930001.85856;
}

// A kind of value: metric = (stored - offset) * factor. Values are stored in English units.
struct Quantity {
    double offset, factor;
    const char *english, *metric;     // number patterns
    Text englishUnit = noText, metricUnit = noText;
    double englishFactor = 1;         // what English units show of a stored 1: the EER of a COP
    bool englishInverse = false;      // they show englishFactor / stored, and 0 for 0: kW/ton
    const char *unitForm = nullptr;   // stands around the unit: "$ / %1", "%"
    const Quantity *per = nullptr;    // its unit is the %2 of that form
    bool typedDigits = false;         // a value of at most five decimals shows them all: 0.085 isn't 0.09
    bool decimalBelow100 = false;     // smaller values have one decimal, whatever the pattern says: 3.7 beside 120

    double shown(double stored, Units) const;
    double stored(double shown, Units) const;
    QString text(double stored, Units) const;
    QString unit(Units) const; // empty without a unit
    double rounded(double stored, Units) const; // as its text reads: 32.2 °C is 89.96 °F
};

// What an entry box accepts. Limits and replacements are English values, both limits belong to the range. The value
// follows the rule at each keystroke; the box shows what was typed until it is left.
struct FieldRule {
    const Quantity *quantity;
    double low, high, outside;           // accepted range, and what replaces a value outside it
    std::optional<double> insteadOfZero; // what 0 becomes
    bool aboveLow = false;               // the low limit itself is outside the range
    std::optional<double> emptied;       // what an empty box stands for; without it the value from before comes back
    bool nearestLimit = false;           // replaces a value outside the range by the limit it passed
    const Quantity *shownAs = nullptr;   // shows the value by another factor than it is read with
    const char *zero = nullptr;          // 0 means "none" in both unit systems and shows by this pattern
    bool rounds = false;                 // a typed number counts with the decimals of its box

    QString text(double stored, Units) const;

    // The same rule with one thing changed: upTo(quantity::length, 100, 20).with(&FieldRule::aboveLow).
    constexpr FieldRule with(bool FieldRule::*habit) const
    {
        FieldRule changed = *this;
        changed.*habit = true;
        return changed;
    }
    constexpr FieldRule zeroAs(double value) const
    {
        FieldRule changed = *this;
        changed.insteadOfZero = value;
        return changed;
    }
    constexpr FieldRule emptiedAs(std::optional<double> value) const
    {
        FieldRule changed = *this;
        changed.emptied = value;
        return changed;
    }
    constexpr FieldRule needed() const { return emptiedAs({}); } // there is always some of it
};

// An amount, of which there may be none: so says an empty box, too.
constexpr FieldRule amountTo(const Quantity &quantity, double high)
{
    return {.quantity = &quantity, .low = 0, .high = high, .outside = 0, .emptied = 0};
}

constexpr FieldRule fromZero(const Quantity &quantity)
{
    return amountTo(quantity, std::numeric_limits<double>::max());
}

// A value that there always is, and 0 is one. What lies above the range becomes the usual one.
constexpr FieldRule zeroTo(const Quantity &quantity, double high, double usual)
{
    return {.quantity = &quantity, .low = 0, .high = high, .outside = usual};
}

// One that can't be 0, which becomes the usual one, too.
constexpr FieldRule upTo(const Quantity &quantity, double high, double usual)
{
    return zeroTo(quantity, high, usual).zeroAs(usual);
}

// The value that a text stands for. Nothing for one that says none: words, a number below 0 where there is none, and no
// text at all where the rule doesn't say what it stands for.
std::optional<double> typed(const FieldRule &, const QString &text, Units);

// A number that stands alone or with this unit: "1.6 W/mK", "4%", "$1.65".
std::optional<double> typedNumber(const QString &text, const QString &unit);

namespace quantity {
// Of a value that is often finer than its pattern: 0.085 $/kWh must not read 0.09.
constexpr Quantity asTyped(Quantity quantity, const char *metricPattern = nullptr)
{
    quantity.typedDigits = true;
    quantity.metric = metricPattern ? metricPattern : quantity.metric;
    return quantity;
}

// Those of several subjects; each subject has a header with its own. A pattern for one unit system only goes into both.
inline constexpr Quantity temperature{32, 5 / 9.0, "###0.0", "###0.0", Text::DegreesFahrenheit, Text::DegreesCelsius};
inline constexpr Quantity flowPerTon
    = asTyped({0, litresPerGallon, "###0.0", "###0.0", Text::GpmPerTon, Text::LitresPerMinutePerTon});
inline constexpr Quantity flow{0, litresPerGallon, "###0.0", "###0.0", Text::UnitGpm, Text::LitresPerMinute};
inline constexpr Quantity density{0, 16.01846, "###0.0", "###0.0", Text::PoundsPerCubicFoot, Text::KgPerCubicMetre};
inline constexpr Quantity specificHeat{
    0, 4.184, "###0.00", "###0.000", Text::BtuPerPoundFahrenheit, Text::KilojoulesPerKgKelvin};
inline constexpr Quantity viscosity{
    0, 47880.259, "0.00#E-#", "###0.000", Text::PoundSecondsPerSquareFoot, Text::UnitCentipoise};
inline constexpr Quantity conductivity{
    0, 1 / 0.5777892, "###0.00", "###0.00", Text::ConductivityUnitEnglish, Text::ConductivityUnitMetric};
inline constexpr Quantity diffusivity{0,          1 / 10.7639104,         "###0.00",
                                      "###0.000", Text::SquareFeetPerDay, Text::SquareMetresPerDay};
inline constexpr Quantity resistance{
    0, 0.5777892, "###0.000", "###0.000", Text::ResistanceUnitEnglish, Text::ResistanceUnitMetric};
inline constexpr Quantity diameter{0, 25.4, "###0.00", "###0.0", Text::UnitInches, Text::UnitMillimetres};
inline constexpr Quantity power{0, 1, "###0.0", "###0.0", Text::UnitKilowatts, Text::UnitKilowatts};
inline constexpr Quantity shaftPower{0,          1, "###0.0", "###0.0", Text::UnitHorsepower, Text::UnitKilowatts,
                                     1 / 0.74571}; // kW, shown in hp
inline constexpr Quantity length{0, metresPerFoot, "###0.0", "###0.0", Text::UnitFeet, Text::UnitMetres};
inline constexpr Quantity typedPower = asTyped(power);
inline constexpr Quantity typedShaftPower = asTyped(shaftPower);
inline constexpr Quantity exactLength{0, metresPerFoot, "###0.00", "###0.00", Text::UnitFeet, Text::UnitMetres};
inline constexpr Quantity deliveryHead{0, metresPerFoot, "###0.0", "###0.0", Text::FeetOfHead, Text::MetresOfHead};
inline constexpr Quantity airFlow{0, 0.4719474, "###0", "###0", Text::UnitCFM, Text::LitresPerSecond};
inline constexpr Quantity count{0, 1, "###0", "###0"};
inline constexpr Quantity plain{0, 1, "###0.0", "###0.0"};
inline constexpr Quantity percent{.offset = 0, .factor = 1, .english = "###0.0", .metric = "###0.0", .unitForm = "%"};
inline constexpr Quantity motorEfficiency{.offset = 0, .factor = 1, .english = "#0", .metric = "#0", .unitForm = "%"};
inline constexpr Quantity years{0, 1, "###0.0", "###0.0", Text::UnitYears, Text::UnitYears};
inline constexpr Quantity capacity{0, kWhPerKBtu, "###0.0", "###0.0"}; // kBtu/h, kW
inline constexpr Quantity peakLoad{0, kWhPerKBtu, "###0.0", "###0.0", Text::UnitKBtuPerHour, Text::LoadUnitKilowatts};
inline constexpr Quantity totalLoad{0, kWhPerKBtu, "###0.0", "###0.0", Text::UnitKBtu, Text::UnitKilowattHours};
inline constexpr Quantity temperatureDifference{0, 5 / 9.0, "###0.0", "###0.0"};
inline constexpr Sides<Quantity> COP{
    {{0, 1, "###0.0", "###0.0", noText, noText, BtuPerWh}, plain}}; // cooling as EER in English units
}

// A whole number from 1 on.
constexpr FieldRule countTo(double high)
{
    return {.quantity = &quantity::count, .low = 1, .high = high, .outside = 1};
}
