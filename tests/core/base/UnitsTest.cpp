#include "core/base/Units.h"

#include <QLocale>
#include <gtest/gtest.h>

static const FieldRule coolingInlet{&quantity::temperature, 0, 212, 90, 32.0};
static const FieldRule flow{&quantity::flowPerTon, 0, 212, 3, 3.0};
static const FieldRule diameter =
    upTo(quantity::plain, 10, 5).with(&FieldRule::whenLeft).with(&FieldRule::aboveLow);

TEST(FieldRule, answersEachKeystroke)
{
    static constexpr Quantity efficiency{0, 1, "###0.0", "###0.0", noText, noText, 3.412};
    static const FieldRule eer{&efficiency, 0, 100, 0},
        share{.quantity = &quantity::plain, .low = 0, .high = 1, .nearestLimit = true};
    const struct {
        const FieldRule &rule;
        const char *text;
        Units units;
        double value;
        bool rewrite;
    } rows[] = {
        {coolingInlet, "250", Units::English, 90, true},
        {coolingInlet, "212", Units::English, 212, false},
        {coolingInlet, "100.1", Units::Metric, 89.96, true}, // shows 32.2
        {coolingInlet, "100", Units::Metric, 212, false},
        {coolingInlet, "-5", Units::Metric, 23, false},
        {flow, "300", Units::English, 3, true},
        {diameter, "12", Units::English, 12, false}, // tested when the box is left
        {eer, "12", Units::English, 12 / 3.412, false},
        {eer, "12", Units::Metric, 12, false},
        {share, "1.5", Units::English, 1, true},
    };
    for (const auto &row : rows) {
        const auto edit = typed(row.rule, row.text, row.units);
        ASSERT_TRUE(edit) << row.text;
        EXPECT_NEAR(edit->value, row.value, 1e-9) << row.text;
        EXPECT_EQ(edit->rewrite, row.rewrite) << row.text;
    }
}

TEST(FieldRule, readsNoValueInABoxThatMayNotBeEmptyNorBelowZero)
{
    static const FieldRule load = fromZero(quantity::plain), offset{&quantity::plain, -unlimited, unlimited, 0};
    const struct {
        const FieldRule &rule;
        const char *text;
        std::optional<double> value;
    } rows[] = {
        {coolingInlet, "", {}}, {load, " ", 0}, {load, "-45", {}}, {coolingInlet, "-45", {}}, {offset, "-45", -45},
    };
    for (const auto &[rule, text, value] : rows) {
        for (const auto &edit : {typed(rule, text, Units::English), left(rule, value.value_or(90), text, Units::English)})
            EXPECT_EQ(edit ? std::optional(edit->value) : std::nullopt, value) << '"' << text << '"';
    }
}

TEST(FieldRule, readsTheUsersDecimalMark)
{
    QLocale::setDefault(QLocale::German);
    for (const FieldRule &rule : {coolingInlet, flow})
        EXPECT_EQ(typed(rule, "85,5", Units::English)->value, 85.5);
    EXPECT_EQ(typed(coolingInlet, "85.5", Units::English)->value, 85.5);
    QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates));
}

TEST(FieldRule, putsABadValueRightWhenTheBoxIsLeft)
{
    EXPECT_EQ(left(coolingInlet, 0, "0", Units::English)->value, 32);
    EXPECT_EQ(left(coolingInlet, 32, "0", Units::Metric)->value, 32);
    EXPECT_NEAR(left(flow, 0, "0", Units::Metric)->value, 3.011561, 1e-6); // shows 11.4
    EXPECT_EQ(left(diameter, 12, "12", Units::English)->value, 5);
    EXPECT_EQ(left(diameter, 0, "0", Units::English)->value, 5);
    EXPECT_EQ(left(diameter, 4, "4", Units::English)->value, 4);
}

// Each text as it stands on data sheets, and the unit beside the box.
TEST(TypedNumber, StandsAloneOrWithTheUnitOfItsBox)
{
    const struct {
        const char *unit;
        QStringList same, other; // of 1.6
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
        {"", {"1.6"}, {"1.6%", "1.6 m"}},
    };
    for (const auto &[unit, same, other] : boxes) {
        for (const QString &text : same)
            EXPECT_EQ(typedNumber(text, unit), 1.6) << text.toStdString() << " in a box of " << unit;
        for (const QString &text : other)
            EXPECT_FALSE(typedNumber(text, unit)) << text.toStdString() << " in a box of " << unit;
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

TEST(Quantity, anInverseOneKeepsZeroAndComesBack)
{
    Quantity perTon{0, 1, "0.00", "0.0", noText, noText, 12 / BtuPerWh};
    perTon.englishInverse = true;
    EXPECT_EQ(perTon.text(5, Units::English), "0.70");
    EXPECT_EQ(perTon.text(5, Units::Metric), "5.0");
    EXPECT_DOUBLE_EQ(perTon.stored(perTon.shown(5, Units::English), Units::English), 5);
    EXPECT_EQ(perTon.shown(0, Units::English), 0);
    EXPECT_EQ(perTon.stored(0, Units::English), 0);
}

TEST(Quantity, showsTypedDigitsButNotThoseOfAConversion)
{
    Quantity price{0, 1 / 3.785412, "###0.00", "###0"};
    price.typedDigits = true;
    EXPECT_EQ(price.text(0.085, Units::English), "0.085");
    EXPECT_EQ(price.text(0.1, Units::English), "0.10");
    EXPECT_EQ(price.text(0.123456, Units::English), "0.12");
    EXPECT_EQ(price.text(4, Units::Metric), "1.06"); // not 1.05669
    EXPECT_EQ(price.text(0.15, Units::Metric), "0.0396");
    EXPECT_EQ(price.text(price.stored(0.23, Units::Metric), Units::Metric), "0.23");
    EXPECT_EQ(price.text(price.stored(3, Units::Metric), Units::Metric), "3");

    Quantity efficiency{0, 1, "###0.0", "###0.0", noText, noText, BtuPerWh};
    efficiency.typedDigits = true;
    EXPECT_EQ(efficiency.text(4.095, Units::Metric), "4.095");
    EXPECT_EQ(efficiency.text(4.095, Units::English), "14.0"); // not 13.97214
    EXPECT_EQ(efficiency.text(efficiency.stored(17.06, Units::English), Units::English), "17.06");
}
