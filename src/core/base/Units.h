#pragma once

#include "Texts.h"

#include <QString>
#include <array>
#include <limits>
#include <optional>

enum Side { cooling, heating }; // the indexes in a pair of values for cooling and heating
template <class T> using Sides = std::array<T, 2>;

enum class Units { English, Metric };

// Returns the units that a file names as "English" or "Metric", or nothing for any other word.
std::optional<Units> unitsFromWord(const QString &word);

// Returns the words of one of the two texts, whichever belongs to the units.
QString textFor(Units units, Text metric, Text english);

inline constexpr double BtuPerWh = 3.412;    // also kBtu per kWh
inline constexpr double kWhPerKBtu = 0.2931; // used for loads; differs a little from 1 / BtuPerWh
inline constexpr double metresPerFoot = 0.3048, litresPerGallon = 3.785412;
inline constexpr double roughMetresPerFoot = 0.304799; // the g-function uses this value, and lengths depend on it
inline constexpr int hoursPerYear = 8760;
inline constexpr double unlimited = std::numeric_limits<double>::infinity();

// Converts a thermal diffusivity from ft²/day to m²/s.
constexpr double squareMetresPerSecond(double squareFeetPerDay)
{
    return squareFeetPerDay / 930001.85856;
}

// A kind of value, such as a length, with its units and number formats in both unit systems. Values are stored in
// English units. The metric value is (stored - offset) * factor.
struct Quantity {
    double factor = 1;
    const char *english, *metric; // number patterns
    Text englishUnit = noText, metricUnit = noText;
    double englishFactor = 1;         // converts the stored value for English units, for example a COP to an EER
    bool englishInverse = false;      // in English units, the value is englishFactor / stored: a COP becomes kW/ton
    const char *unitForm = nullptr;   // the text in which the unit replaces %1, such as "$ / %1"
    const Quantity *per = nullptr;    // another quantity, whose unit replaces %2 in unitForm
    bool typedDigits = false;         // shows up to five decimals that the user typed, even if the pattern has fewer
    bool decimalBelow100 = false;     // shows values below 100 with one decimal, whatever the pattern: 3.7, but 120
    double offset = 0;                // for temperatures, because 32 °F are 0 °C

    double shown(double stored, Units) const;
    double stored(double shown, Units) const;
    QString text(double stored, Units) const;
    QString unit(Units) const; // empty for a quantity without a unit

    // Returns the stored value after rounding it as it is shown. For example, 90 °F is shown as 32.2 °C, which is 89.96
    // °F.
    double rounded(double stored, Units) const;

    // Returns whether a value from a file can be the exact one after boxes have rounded it: in English units, in metric
    // units, or several times in turn. For temperatures, the file may also have the exact value, and the other one may
    // have been rounded once.
    bool readsSame(double fromFile, double exact) const;
    // Returns whether a user can have typed the stored value: in English or in metric units, it has at most six decimals.
    // Calculated values usually have more.
    bool looksTyped(double value) const;
};

// What an entry box accepts, and what replaces other values. All values are in English units. The rule is applied at
// each keystroke, but the box keeps showing what was typed until the user leaves it.
struct FieldRule {
    const Quantity *quantity;
    double low, high;                    // the limits of the accepted values
    double outside = 0;                  // replaces all values that aren't accepted
    std::optional<double> insteadOfZero; // replaces 0, whether it is accepted or not
    bool refusesZero = false;            // 0 isn't accepted, although it lies within the limits
    bool aboveLow = false;               // `low` itself isn't accepted
    std::optional<double> emptied;       // the value of an empty box; without it, the box gets its former value back
    bool nearestLimit = false;           // a value below `low` becomes `low`, and one above `high` becomes `high`
    const Quantity *shownAs = nullptr;   // converts values to show them, if `quantity` is only for typed values
    // The number pattern for 0. If it is given, 0 isn't converted to other units. So a missing temperature, which is
    // stored as 0 °F, isn't shown as -17.8 °C.
    const char *zeroPattern = nullptr;
    bool rounds = false; // rounds a typed number to the decimals that the box shows

    QString text(double stored, Units) const;

    // These functions return a copy of the rule with one change. `with` switches on a member of type bool:
    // upTo(quantity::length, 100).outOfRangeBecomes(20).with(&FieldRule::aboveLow).
    constexpr FieldRule with(bool FieldRule::*flag) const
    {
        FieldRule changed = *this;
        changed.*flag = true;
        return changed;
    }
    constexpr FieldRule outOfRangeBecomes(double replacement) const
    {
        FieldRule changed = *this;
        changed.outside = replacement;
        return changed;
    }
    constexpr FieldRule zeroBecomes(double value) const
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
    // Returns a rule with which an emptied box gets its former value back.
    constexpr FieldRule needed() const { return emptiedAs({}); }
};

// Returns the rule for an amount from 0 to `high`. An empty box means 0, and a larger amount becomes 0.
constexpr FieldRule amountTo(const Quantity &quantity, double high)
{
    return {.quantity = &quantity, .low = 0, .high = high, .outside = 0, .emptied = 0};
}

constexpr FieldRule fromZero(const Quantity &quantity)
{
    return amountTo(quantity, std::numeric_limits<double>::max());
}

// Returns the rule for a value from 0 to `high`. Use outOfRangeBecomes() to say which value replaces a larger one. If
// the user empties the box, its former value comes back.
constexpr FieldRule zeroTo(const Quantity &quantity, double high)
{
    return {.quantity = &quantity, .low = 0, .high = high};
}

// Returns the rule for a value above 0 and up to `high`. Use outOfRangeBecomes() to say which value replaces 0 and
// larger ones. If the user empties the box, its former value comes back.
constexpr FieldRule upTo(const Quantity &quantity, double high)
{
    return zeroTo(quantity, high).with(&FieldRule::refusesZero);
}

// Returns the value of a text that was typed into a box with this rule, in English units. A number beyond the rule's
// limits is replaced by the one that the rule names. Returns nothing if the text isn't a number, if it is negative and
// the rule allows no negative values, or if it is empty and the rule has no value for an empty box.
std::optional<double> typedValueWithinLimits(const FieldRule &, const QString &text, Units);

// Reads a number that is followed by this unit or by nothing, such as "1.6 W/mK", "4%" or "$1.65". Returns nothing for
// any other text.
std::optional<double> numberWithOptionalUnit(const QString &text, const QString &unit);

namespace quantity {
// Returns the quantity with a change: values are shown with the decimals that the user typed, up to five, even if the
// pattern has fewer. Otherwise 0.085 $/kWh would be shown as 0.09.
constexpr Quantity asTyped(Quantity quantity, const char *metricPattern = nullptr)
{
    quantity.typedDigits = true;
    quantity.metric = metricPattern ? metricPattern : quantity.metric;
    return quantity;
}

// Quantities that several subjects use. Others are defined in the folder of their subject, as in PipingQuantities.h.
inline constexpr Quantity temperature{.factor = 5 / 9.0, .english = "###0.0", .metric = "###0.0",
                                      .englishUnit = Text::DegreesFahrenheit, .metricUnit = Text::DegreesCelsius,
                                      .offset = 32};
inline constexpr Quantity flowPerTon
    = asTyped({.factor = litresPerGallon, .english = "###0.0", .metric = "###0.0",
               .englishUnit = Text::GpmPerTon, .metricUnit = Text::LitresPerMinutePerTon});
inline constexpr Quantity flow{.factor = litresPerGallon, .english = "###0.0", .metric = "###0.0",
                               .englishUnit = Text::UnitGpm, .metricUnit = Text::LitresPerMinute};
inline constexpr Quantity density{.factor = 16.01846, .english = "###0.0", .metric = "###0.0",
                                  .englishUnit = Text::PoundsPerCubicFoot, .metricUnit = Text::KgPerCubicMetre};
inline constexpr Quantity specificHeat{.factor = 4.184, .english = "###0.00", .metric = "###0.000",
                                       .englishUnit = Text::BtuPerPoundFahrenheit,
                                       .metricUnit = Text::KilojoulesPerKgKelvin};
inline constexpr Quantity viscosity{.factor = 47880.259, .english = "0.00#E-#", .metric = "###0.000",
                                    .englishUnit = Text::PoundSecondsPerSquareFoot, .metricUnit = Text::UnitCentipoise};
inline constexpr Quantity conductivity{.factor = 1 / 0.5777892, .english = "###0.00", .metric = "###0.00",
                                       .englishUnit = Text::ConductivityUnitEnglish,
                                       .metricUnit = Text::ConductivityUnitMetric};
inline constexpr Quantity diffusivity{.factor = 1 / 10.7639104, .english = "###0.00", .metric = "###0.000",
                                      .englishUnit = Text::SquareFeetPerDay, .metricUnit = Text::SquareMetresPerDay};
inline constexpr Quantity resistance{.factor = 0.5777892, .english = "###0.000", .metric = "###0.000",
                                     .englishUnit = Text::ResistanceUnitEnglish,
                                     .metricUnit = Text::ResistanceUnitMetric};
inline constexpr Quantity diameter{.factor = 25.4, .english = "###0.00", .metric = "###0.0",
                                   .englishUnit = Text::UnitInches, .metricUnit = Text::UnitMillimetres};
inline constexpr Quantity power{.english = "###0.0", .metric = "###0.0",
                                .englishUnit = Text::UnitKilowatts, .metricUnit = Text::UnitKilowatts};
// Converts the stored kW to hp.
inline constexpr Quantity shaftPower{.english = "###0.0", .metric = "###0.0",
                                     .englishUnit = Text::UnitHorsepower, .metricUnit = Text::UnitKilowatts,
                                     .englishFactor = 1 / 0.74571};
inline constexpr Quantity length{.factor = metresPerFoot, .english = "###0.0", .metric = "###0.0",
                                 .englishUnit = Text::UnitFeet, .metricUnit = Text::UnitMetres};
inline constexpr Quantity typedPower = asTyped(power);
inline constexpr Quantity typedShaftPower = asTyped(shaftPower);
inline constexpr Quantity exactLength{.factor = metresPerFoot, .english = "###0.00", .metric = "###0.00",
                                      .englishUnit = Text::UnitFeet, .metricUnit = Text::UnitMetres};
inline constexpr Quantity deliveryHead{.factor = metresPerFoot, .english = "###0.0", .metric = "###0.0",
                                       .englishUnit = Text::FeetOfHead, .metricUnit = Text::MetresOfHead};
inline constexpr Quantity airFlow{.factor = 0.4719474, .english = "###0", .metric = "###0",
                                  .englishUnit = Text::UnitCFM, .metricUnit = Text::LitresPerSecond};
inline constexpr Quantity count{.english = "###0", .metric = "###0"};
inline constexpr Quantity plain{.english = "###0.0", .metric = "###0.0"};
inline constexpr Quantity percent{.english = "###0.0", .metric = "###0.0", .unitForm = "%"};
inline constexpr Quantity motorEfficiency{.english = "#0", .metric = "#0", .unitForm = "%"};
inline constexpr Quantity years{.english = "###0.0", .metric = "###0.0",
                                .englishUnit = Text::UnitYears, .metricUnit = Text::UnitYears};
inline constexpr Quantity capacity{.factor = kWhPerKBtu, .english = "###0.0", .metric = "###0.0"}; // kBtu/h, kW
inline constexpr Quantity peakLoad{.factor = kWhPerKBtu, .english = "###0.0", .metric = "###0.0",
                                   .englishUnit = Text::UnitKBtuPerHour, .metricUnit = Text::LoadUnitKilowatts};
inline constexpr Quantity totalLoad{.factor = kWhPerKBtu, .english = "###0.0", .metric = "###0.0",
                                    .englishUnit = Text::UnitKBtu, .metricUnit = Text::UnitKilowattHours};
inline constexpr Quantity temperatureDifference{.factor = 5 / 9.0, .english = "###0.0", .metric = "###0.0"};
// In English units, the COP of cooling is shown as an EER.
inline constexpr Sides<Quantity> COP{
    {{.english = "###0.0", .metric = "###0.0", .englishFactor = BtuPerWh}, plain}};
}

// Returns the rule for a number of things from 1 to `high`. Negative numbers are refused, and all others outside these
// limits become 1.
constexpr FieldRule countTo(double high)
{
    return {.quantity = &quantity::count, .low = 1, .high = high, .outside = 1};
}
