/*
 * Builds small windows that recalculate one value from a few typed numbers. The base constructor
 * makes a box for the result and one for each entry, and the derived constructors supply captions,
 * rules, starting values and a formula. The entry boxes are bound to the values in m_entries, and
 * the result box calls calculateOrRepeatLastResult(), which hands these values to the formula in
 * the same order.
 */
#include "Calculator.h"

#include "core/base/Numbers.h"
#include "core/calc/CalculatorRules.h"
#include "core/calc/Calculators.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"

#include <QPushButton>
#include <cmath>

using modResource::GetResString;

// The boxes get pointers to the values in m_entries, so the vector is filled before they are made
// and must not grow or shrink afterwards. A reallocation would leave the pointers dangling.
Calculator::Calculator(Shell &shell, const QString &window, const QString &name, Text section, Result result,
                       std::vector<Entry> entries, const QList<QWidget *> &commands)
    : ChildWindow(shell, window), m_entries(std::move(entries)), m_result(std::move(result))
{
    Rows rows(m_fields, new Section("fra" + name, GetResString(section)));
    const ControlNames boxes("txt" + name);
    bold(rows.figure(boxes[0], m_result.caption, [this](Units units) { return calculateOrRepeatLastResult(units); })
             .unit(unitOf(m_result.quantity))
             .caption());
    constexpr const char *longestEntry = "0000000.0"; // has room for the largest pump flow, 378541.2 L/min
    // Box 0 shows the result, so entry[0] of the formula is box 1.
    int place = 1;
    for (Entry &entry : m_entries)
        rows.number(boxes[place++], entry.caption, &entry.value, entry.rule).fitWidthTo(longestEntry);

    QPushButton *close = button(elementName("cmd" + name, 0), GetResString(Text::Close));
    connect(close, &QPushButton::clicked, this, &QWidget::close);
    fillWindow(this, rows.section(), commands, {close});
    m_fields.show(units());
}

// Calculates the result of the present entries and returns its text. If they give no finite number, returns the last
// result that did.
QString Calculator::calculateOrRepeatLastResult(Units units)
{
    std::vector<double> values;
    for (const Entry &entry : m_entries)
        values.push_back(entry.value);
    // A division by zero, for example, can give infinity or NaN. m_lastResult then stays as it
    // was, which is 0 until the first finite result.
    if (const double result = m_result.formula(values); std::isfinite(result))
        m_lastResult = result;

    const double shown = m_result.quantity.shown(m_lastResult, units);
    // The size is tested after the conversion to the chosen units, because that is the number the
    // user sees. With abs(), -0.5 also counts as below 1.
    const bool usesPatternBelowOne = m_result.belowOne && std::abs(shown) < 1;
    return usesPatternBelowOne ? formatNumber(shown, m_result.belowOne)
                               : m_result.quantity.text(m_lastResult, units);
}

static QPushButton *soilTablesButton(Shell &shell)
{
    // Index 1, because the base class gives index 0 to the Close button.
    QPushButton *made = button("cmdDiffCalc(1)", GetResString(Text::CheckSoilTables));
    shell.connectButtonToCommand(made, "SoilProperties");
    return made;
}

// The formula finds the entries by position, so the list must keep its order: entry[0] is the
// conductivity and entry[3] the moisture.
frmDiffusivityCalc::frmDiffusivityCalc(Shell &shell)
    : Calculator(shell, "frmDiffusivityCalc", "DiffCalc", Text::ThermalDiffusivityCalculator,
                 {Text::ThermalDiffusivity, quantity::diffusivity,
                  [](const auto &entry) { return calculateDiffusivity(entry[0], entry[1], entry[2], entry[3]); }},
                 {{Text::ThermalConductivity, calculatorRule::conductivity, 1.3},
                  {Text::DrySpecificHeat, calculatorRule::drySpecificHeat, 0.2},
                  {Text::DryDensity, calculatorRule::dryDensity, 100},
                  {Text::MoistureRange, calculatorRule::moisture, 0}},
                 {soilTablesButton(shell)})
{
    setWindowTitle(GetResString(Text::DiffusivityCalculator));
}

// A shown value of 0.25 is formatted with the pattern given after the formula, and one of 1.5 by
// the quantity itself.
frmPumpPowerCalc::frmPumpPowerCalc(Shell &shell)
    : Calculator(shell, "frmPumpPowerCalc", "PumpPowerCalc", Text::PumpPowerTitle,
                 {Text::RequiredPumpPower, quantity::horsepower,
                  [](const auto &entry) { return calculatePumpPower(entry[0], entry[1], entry[2]); }, "###0.000"},
                 {{Text::PumpHead, calculatorRule::pumpHead, 50},
                  {Text::FlowRate, calculatorRule::pumpFlow, 100},
                  {Text::PumpEfficiency, calculatorRule::pumpEfficiency, 80}})
{
    setWindowTitle(GetResString(Text::PumpPowerCalculator));
}
