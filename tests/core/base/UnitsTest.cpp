/*
 * Checks how numbers pass between input boxes and stored values, in both directions.
 * typedValueWithinLimits reads a text by a FieldRule and returns the stored value, whichever units
 * were typed, while numberWithOptionalUnit only decides whether a text fits the unit of its box.
 * Quantity goes the other way, from the stored value to the text, and readsSame compares two
 * values in spite of rounding. A quantity with a factor is stored in English units and multiplied
 * for metric ones; with an englishFactor it is the other way round. Reading depends on the
 * process-wide default locale, which one of the tests changes.
 */
#include "core/base/Units.h"
#include "core/design/DesignQuantities.h"

#include <QLocale>
#include <gtest/gtest.h>

static const FieldRule coolingInlet{&quantity::temperature, 0, 212, 90, 32.0};
static const FieldRule flow{&quantity::flowPerTon, 0, 212, 3, 3.0};
// With aboveLow, the lower limit is itself out of range, so that 0 gives 5 just as 12 does.
static const FieldRule diameter = upTo(quantity::plain, 10).outOfRangeBecomes(5).with(&FieldRule::aboveLow);

TEST(FieldRule, answersEachKeystroke)
{
    // Static because the rule below, which is static too, keeps a pointer to it. The stored value
    // is the metric one: 12 typed in English units is stored as 12 / 3.412 = 3.517.
    static constexpr Quantity efficiency{.english = "###0.0", .metric = "###0.0", .englishFactor = 3.412};
    // These rules differ in how they treat the edges. An empty box gives 0 for load but no value
    // for coolingInlet; share moves 1.5 to its nearest limit, 1; velocity rounds 2.04 to 2, and
    // 0.04 gives its replacement, 3, instead of a zero.
    static const FieldRule eer{&efficiency, 0, 100, 0},
        load = fromZero(quantity::plain), offset{&quantity::plain, -unlimited, unlimited, 0},
        swing = zeroTo(quantity::temperatureSwing, 212),
        share{.quantity = &quantity::plain, .low = 0, .high = 1, .nearestLimit = true},
        velocity = upTo(quantity::plain, 10).outOfRangeBecomes(3).with(&FieldRule::rounds);
    const struct {
        // A reference, so a row can also hold a temporary such as countTo(9): brace initialization
        // of the array keeps it alive as long as the row.
        const FieldRule &rule;
        const char *text;
        Units units;
        // In stored units, not in those of the text: 100 typed as °C is expected as 212. Empty
        // means that the text gives no value, which is different from 0.
        std::optional<double> value;
    } rows[] = {
        {coolingInlet, "250", Units::English, 90},
        {coolingInlet, "212", Units::English, 212},
        {coolingInlet, "100.1", Units::Metric, 89.96}, // the box shows 32.2
        {coolingInlet, "100", Units::Metric, 212},
        {coolingInlet, "-5", Units::Metric, 23},
        {coolingInlet, "0", Units::English, 32},
        {coolingInlet, "0", Units::Metric, 32},
        {flow, "300", Units::English, 3},
        {flow, "0", Units::Metric, 3.011561}, // the box shows 11.4
        {diameter, "12", Units::English, 5},
        {diameter, "0", Units::English, 5},
        {diameter, "4", Units::English, 4},
        {eer, "12", Units::English, 12 / 3.412},
        {eer, "12", Units::Metric, 12},
        {share, "1.5", Units::English, 1},
        {velocity, "0.04", Units::English, 3},
        {velocity, "2.04", Units::English, 2},
        {countTo(9), "0.4", Units::English, 1},
        // Empty boxes and negative numbers, most of which give no value.
        {coolingInlet, "", Units::English, {}},
        {load, " ", Units::English, 0},
        {load, "-45", Units::English, {}},
        {coolingInlet, "-45", Units::English, {}},
        {offset, "-45", Units::English, -45},
        // In kelvin, a temperature difference is the same number as in °C. A temperature isn't.
        {swing, "9 K", Units::Metric, 16.2},
        {swing, "9 K", Units::English, {}},
        {coolingInlet, "30 K", Units::Metric, {}},
    };
    for (const auto &[rule, text, units, value] : rows) {
        // Whether there is a value must be compared first. Further down, value_or(0) makes a
        // missing value look like a 0, so the comparison of numbers alone couldn't tell a refused
        // text from a typed zero.
        const std::optional<double> typedValue = typedValueWithinLimits(rule, text, units);
        ASSERT_EQ(typedValue.has_value(), value.has_value()) << '"' << text << '"';
        EXPECT_NEAR(typedValue.value_or(0), value.value_or(0), 1e-6) << '"' << text << '"';
    }
}

TEST(FieldRule, readsTheUsersDecimalMark)
{
    QLocale::setDefault(QLocale::German);
    // 85.5 lies within the limits of both rules, so no replacement can hide a misread number.
    for (const FieldRule &rule : {coolingInlet, flow})
        EXPECT_EQ(typedValueWithinLimits(rule, "85,5", Units::English), 85.5);
    // The point still works as a decimal mark in German, where it otherwise groups thousands; 855
    // would be beyond the limit and give 90.
    EXPECT_EQ(typedValueWithinLimits(coolingInlet, "85.5", Units::English), 85.5);
    // The tests below expect texts with a decimal point, such as "0.116", and the default locale
    // outlives this test.
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
}

// The texts are typical of data sheets. Each box has a unit beside it.
TEST(TypedNumber, StandsAloneOrWithTheUnitOfItsBox)
{
    const struct {
        // Written as beside the box, so it may be part of a label, as in "Capacity (kW)", or
        // contain a number, as in "(L/min)/3.5kW".
        const char *unit;
        // A unit of the same kind but another size is refused, not converted: kW in a box of
        // kBtu/hr, or a price per ton in one per tonne. Other currencies are accepted where $
        // stands, with the number unchanged, and the part after the slash may be missing, but if
        // given it must match.
        QStringList same, other; // texts that mean 1.6 of this unit, and texts that must be refused
    } boxes[] = {
        {"W/(m*K)",
         {"1.6", " 1.6 W/mK", "1.6 W/(m·K)", "1.6 W/m K", "1.6W/m-K", "1.6 W/m°C", "1.6 W m-1 K-1", "1.6 W/m/K"},
         {"1.6 Btu/h-ft-F", "1.6 W", "1.6 W/m", "1.6 m*K/W", "1.6 kW/mK", "1.6 to 2", "1.6 ?", "W/mK", "-"}},
        {"Btu/(h*ft*°F)", {"1.6 Btu/h-ft-F", "1.6 Btu/hr ft °F", "1.6 BTU/(hr·ft·°F)", "1.6 Btu/hftF"},
         {"1.6 W/mK", "1.6 Btu/h-ft2-F"}},
        {"°F", {"1.6 °F", "1.6F", "1.6 deg F", "1.6 degrees Fahrenheit"}, {"1.6 °C", "1.6 K", "1.6 °"}},
        {"°C", {"1.6\u2103", "1.6 C", "1.6 ºC", "1.6 ˚C"}, {"1.6 K", "1.6 F"}},
        {"kBtu/hr", {"1.6 kBtu/h", "1.6 MBH", "1.6 kBtuh", "1.6 Btu/h x 1000"}, {"1.6 kW", "1.6 Btu/h", "1.6 kBtu"}},
        {"Capacity (kW)", {"1.6 kW", "1.6 kWth", "1.6 kilowatts"}, {"1.6 kWh", "1.6 MW", "1.6 capacity"}},
        {"ft", {"1.6 feet", "1.6'", "1.6′", "1.6’", "1.6 ft."}, {"1.6 m", "1.6 in", "1.6\"", "1.6″"}},
        {"in", {"1.6\"", "1.6″", "1.6”"}, {"1.6'", "1.6′"}},
        {"ft. hd", {"1.6 ft", "1.6 ft of head"}, {"1.6 psi"}},
        {"m^2/day", {"1.6 m²/day", "1.6 m2/d", "1.6 square meters per day"}, {"1.6 m/day"}},
        {"gpm/ton", {"1.6 GPM/Ton", "1.6 gal/min per ton"}, {"1.6 gpm"}},
        {"(L/min)/3.5kW", {"1.6 L/min/3.5 kW"}, {"1.6 L/min"}},
        {"kJ/(K*kg)", {"1.6 kJ/kgK", "1.6 kJ/kg·°C"}, {"1.6 kJ/kg"}},
        {"%", {"1.6%", "1.6 percent"}, {"1.6 $"}},
        {"$ / kWh", {"$1.6", "1.6 $", "$1.6/kWh", "1.6 $/kWh", "$ 1.6 per kWh"}, {"$1.6/therm", "1.6%", "1.6 ct"}},
        {"$ / ft",
         {"1.6 €", "1,6 €/ft", "€1.6", "€ 1.6/ft", "1.6 euros per ft", "EUR 1.6 per ft", "Euro 1.6", "£1.6", "1.6 GBP",
          "USD 1.6"},
         {"1.6 €/m", "€1.6/m", "EUR 1.6 USD", "ft 1.6", "€"}},
        {"$ / tonne", {"1.6 €/t", "1.6 $/tonne"}, {"1.6 €/ton"}},
        {"$ / ton", {"1.6 $/ton"}, {"1.6 $/t"}},
        {"", {"1.6"}, {"1.6%", "1.6 m"}},
    };
    for (const auto &[unit, same, other] : boxes) {
        // An optional equals 1.6 only if it holds a value, so a refused text fails here too. The
        // comparison is exact because no conversion may touch the number.
        for (const QString &text : same)
            EXPECT_EQ(numberWithOptionalUnit(text, unit), 1.6) << text.toStdString() << " in a box of " << unit;
        for (const QString &text : other)
            EXPECT_FALSE(numberWithOptionalUnit(text, unit)) << text.toStdString() << " in a box of " << unit;
    }
}

TEST(Quantity, isShownInMetricUnits)
{
    const struct {
        const Quantity &quantity;
        double english;
        const char *metric;
    } rows[] = {{quantity::resistance, 0.2, "0.116"}, {quantity::peakLoad, 1000, "293.1"}};
    for (const auto &[quantity, english, metric] : rows)
        EXPECT_EQ(quantity.text(english, Units::Metric), metric);
}

TEST(Quantity, readsSameIfABoxHasRoundedIt)
{
    // For example, 90 °F is 32.22 °C, which a metric box shows as 32.2 and stores as 89.96, so the
    // two read the same. 90.2 °F is shown as 32.3 °C and is a different number. The last row shows
    // that comparing rounded texts isn't enough: a tiny difference can fall on both sides of a
    // rounding step.
    const struct {
        const Quantity &quantity;
        double fromFile, exact;
        bool readsSame;
    } rows[] = {
        {quantity::temperature, 89.96, 90, true}, // 32.2 °C
        {quantity::temperature, 66.92, 67, true}, // 19.4 °C, but 66.9 °F
        {quantity::temperature, 67, 66.92, true},
        {quantity::temperature, 90.2, 90, false},
        {quantity::flowPerTon, 11.4 / litresPerGallon, 3, true},
        {quantity::flowPerTon, 3.05, 3, false},
        {quantity::capacity, 600.3, 600.25, true},
        {quantity::capacity, 175.9 / kWhPerKBtu, 600.34, true}, // shown as 600.3 kBtu/h, and then as 175.9 kW
        {quantity::capacity, 36, 36.2, false}, // although both are 10.6 kW
        {quantity::capacity, 36, 10.6 / kWhPerKBtu, false},
        {quantity::percent, 24.1, 24.1426, true},
        {quantity::count, 2.5000001, 2.4999999, true}, // but 3 and 2
    };
    for (const auto &[quantity, fromFile, exact, readsSame] : rows)
        EXPECT_EQ(quantity.readsSame(fromFile, exact), readsSame) << fromFile << ' ' << exact;
}

TEST(Quantity, anInverseOneKeepsZeroAndComesBack)
{
    // The English number is the factor divided by the stored one: 12 / 3.412 / 5 = 0.703, shown as
    // 0.70.
    Quantity perTon{.english = "0.00", .metric = "0.0", .englishFactor = 12 / BtuPerWh};
    perTon.englishInverse = true;
    EXPECT_EQ(perTon.text(5, Units::English), "0.70");
    EXPECT_EQ(perTon.text(5, Units::Metric), "5.0");
    // This uses the unrounded number of shown; the text 0.70 wouldn't lead back to exactly 5.
    EXPECT_DOUBLE_EQ(perTon.stored(perTon.shown(5, Units::English), Units::English), 5);
    // Zero has no inverse and stays zero both ways, instead of becoming infinite.
    EXPECT_EQ(perTon.shown(0, Units::English), 0);
    EXPECT_EQ(perTon.stored(0, Units::English), 0);
}

TEST(Quantity, showsTypedDigitsButNotThoseOfAConversion)
{
    Quantity price{.factor = 1 / 3.785412, .english = "###0.00", .metric = "###0"};
    // The format then gives the fewest decimals, not the most: 0.085 keeps its third decimal, and
    // 0.1 is still filled up to 0.10.
    price.typedDigits = true;
    EXPECT_EQ(price.text(0.085, Units::English), "0.085");
    EXPECT_EQ(price.text(0.1, Units::English), "0.10");
    // Cut to three significant digits, as the results of conversions are further down, whereas
    // 0.0000321 has just three and is shown in full.
    EXPECT_EQ(price.text(0.086121, Units::English), "0.0861");
    EXPECT_EQ(price.text(0.0000321, Units::English), "0.0000321");
    EXPECT_EQ(price.text(12.345678, Units::English), "12.35");
    EXPECT_EQ(price.text(1e-17, Units::English), "0.00");
    EXPECT_EQ(price.text(4, Units::Metric), "1.06"); // not 1.05669
    EXPECT_EQ(price.text(0.15, Units::Metric), "0.0396");
    // The stored number is 0.23 * 3.785412, and dividing again may leave an error in the last
    // bits. The text must show what was typed, not that error.
    EXPECT_EQ(price.text(price.stored(0.23, Units::Metric), Units::Metric), "0.23");
    EXPECT_EQ(price.text(price.stored(3, Units::Metric), Units::Metric), "3");

    Quantity efficiency{.english = "###0.0", .metric = "###0.0", .englishFactor = BtuPerWh};
    efficiency.typedDigits = true;
    EXPECT_EQ(efficiency.text(4.095, Units::Metric), "4.095");
    // The stored value is metric here, so the English text is the converted one and loses its
    // extra digits, while 4.095 above keeps all four.
    EXPECT_EQ(efficiency.text(4.095, Units::English), "14.0"); // not 13.97214
    EXPECT_EQ(efficiency.text(efficiency.stored(17.06, Units::English), Units::English), "17.06");
}
