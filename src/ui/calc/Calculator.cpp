#include "Calculator.h"

#include "core/base/Texts.h"
#include "core/calc/Calculators.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"

#include <QLineEdit>
#include <QPushButton>
#include <cmath>
#include <limits>

using modResource::GetResString;

static constexpr double noNumber = std::numeric_limits<double>::quiet_NaN();

Calculator::Calculator(Shell &shell, const QString &window, const QString &name, Text section, Result result,
                       std::vector<Entry> entries, const QList<QWidget *> &commands)
    : ChildWindow(shell, window), m_entries(std::move(entries)), m_result(std::move(result))
{
    auto *frame = new Section("fra" + name, GetResString(section));
    const auto control = [&](const char *prefix, int row, const char *suffix = "") {
        return QString("%1%2%3(%4)").arg(prefix, name, suffix).arg(row);
    };
    const auto add = [&](int row, const QString &caption, QWidget *value, const QString &unit = {}) {
        frame->row(label(control("lbl", row), caption), value, unitLabel(control("lbl", row, "Units"), unit));
    };
    add(0, m_result.caption, numberLabel(control("txt", 0)));
    bold(frame->findChild<QLabel *>(control("lbl", 0)));
    for (size_t i = 0; i < m_entries.size(); ++i)
        add(int(i) + 1, m_entries[i].caption, numberBox(control("txt", int(i) + 1)), m_entries[i].unit);

    QPushButton *close = button(control("cmd", 0), GetResString(Text::Close));
    connect(close, &QPushButton::clicked, this, &QWidget::close);
    fillWindow(this, frame, {close}, commands);

    for (size_t i = 0; i < m_entries.size(); ++i) {
        Entry &entry = m_entries[i];
        entry.rule.noNumber = noNumber;
        m_fields.bind({control("txt", int(i) + 1)}, [&entry] { return &entry.value; }, entry.rule);
        if (entry.unit.isEmpty())
            m_fields.unit({control("lbl", int(i) + 1, "Units")}, *entry.rule.quantity);
    }
    m_fields.unit({control("lbl", 0, "Units")}, m_result.quantity);
    m_fields.output({control("txt", 0)}, [this] {
        std::vector<double> values;
        for (const Entry &entry : m_entries)
            values.push_back(entry.value);
        if (const double value = m_result.formula(values); std::isfinite(value))
            m_value = value;
        return m_result.quantity.text(m_value, units());
    });
    m_fields.show(units());
}

static constexpr Quantity diffusivity{0,          1 / 10.7639104,         "###0.00",
                                      "###0.000", Text::SquareFeetPerDay, Text::SquareMetresPerDay};
static constexpr Quantity conductivity{
    0, 1 / 0.5777892, "###0.00", "###0.00", Text::ConductivityUnitEnglish, Text::SoilConductivityUnitMetric};
static constexpr Quantity specificHeat{
    0, 4.186, "###0.000", "###0.000", Text::BtuPerPoundFahrenheit, Text::KilojoulesPerKgKelvin};
static constexpr Quantity density{0, 16.01846, "###0.0", "###0.0", Text::PoundsPerCubicFoot, Text::KgPerCubicMetre};

static QPushButton *soilTables(Shell &shell)
{
    QPushButton *made = button("cmdDiffCalc(1)", GetResString(Text::CheckSoilTables));
    shell.offer(made, "SoilProperties");
    return made;
}

frmDiffusivityCalc::frmDiffusivityCalc(Shell &shell)
    : Calculator(shell, "frmDiffusivityCalc", "DiffCalc", Text::ThermalDiffusivityCalculator,
                 {GetResString(Text::ThermalDiffusivity) + ':', diffusivity,
                  [](const auto &entry) { return calculateDiffusivity(entry[0], entry[1], entry[2], entry[3]); }},
                 {{GetResString(Text::ThermalConductivity) + ':', {&conductivity, 0, 1000, 1.3, 1.3}, 1.3},
                  {GetResString(Text::DrySpecificHeat) + ':', {&specificHeat, 0, 10000, 0.2, 0.2}, 0.2},
                  {GetResString(Text::DryDensity) + ':', {&density, 0, 10000, 165, 100}, 100},
                  {GetResString(Text::Moisture) + " (0-20):", {&quantity::plain, 0, 100, 0, 0}, 0, "%"}},
                 {soilTables(shell)})
{
    setWindowTitle(GetResString(Text::DiffusivityCalculator));
}

static constexpr Quantity power{0, 0.74571, "###0.0", "###0.0", Text::UnitHorsepower, Text::UnitKilowatts};
static constexpr Quantity head{0, 0.3048, "###0.0", "###0.0", Text::FeetOfHead, Text::MetresOfHead};
static constexpr Quantity flow{0, 3.785412, "###0.0", "###0.0", Text::UnitGpm, Text::LitresPerMinute};

static FieldRule aboveZero(const Quantity &quantity, double high, double usual)
{
    return {.quantity = &quantity, .low = 0, .high = high, .outside = usual, .empty = usual, .aboveLow = true};
}

frmPumpPowerCalc::frmPumpPowerCalc(Shell &shell)
    : Calculator(shell, "frmPumpPowerCalc", "PumpPowerCalc", Text::PumpPowerTitle,
                 {GetResString(Text::RequiredPumpPower) + ':', power,
                  [](const auto &entry) { return calculatePumpPower(entry[0], entry[1], entry[2]); }},
                 {{GetResString(Text::PumpHead) + ':', aboveZero(head, 10000, 50), 50},
                  {GetResString(Text::FlowRate), aboveZero(flow, 10000, 100), 100},
                  {GetResString(Text::PumpEfficiency) + ':', aboveZero(quantity::plain, 100, 80), 80, "%"}})
{
    setWindowTitle(GetResString(Text::PumpPowerCalculator));
}
