#include "frmEqvHoursCalc.h"

#include "LoadsRules.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"

#include <QLineEdit>
#include <QPushButton>

using modResource::GetResString;

static constexpr Quantity peakLoad{0, 0.2931, "###0.0", "###0.0", Text::UnitKBtuPerHour, Text::LoadUnitKilowatts},
    monthLoad{0, 0.2931, "###0.0", "###0.0", Text::UnitKBtu, Text::UnitKilowattHours};
static constexpr FieldRule peak = rules::atLeast0(peakLoad), month = rules::atLeast0(monthLoad);
static constexpr FieldRule hours{
    .quantity = &quantity::fullLoadHours, .low = 0, .high = rules::unlimited, .outside = 0, .zero = "###0.0"};

frmEqvHoursCalc::frmEqvHoursCalc(Shell &shell) : ChildWindow(shell, "frmEqvHoursCalc")
{
    setWindowTitle(GetResString(Text::EquivalentHoursCalculator));
    auto *frame = new Section("fraEqvHours", GetResString(Text::AnnualEquivalentFullLoadHours));
    const auto row = [frame](int index, const QString &caption, int unit) {
        frame->row(label(element("lblEqvHours", index), caption),
                   numberBox(element("txtEqvHours", index), noSide, "00000000.0"),
                   unit < 0 ? nullptr : unitLabel(element("lblEqvHoursUnits", unit)));
    };
    frame->setMinimumWidth(fontMetrics().horizontalAdvance(windowTitle()) + 130); // the title bar shows it whole
    row(0, GetResString(Text::PeakHourlyLoad) + ':', 0);
    frame->line(
        {label("lblEqvHours(13)", GetResString(Text::MonthlyTotalLoads) + ':'), unitLabel("lblEqvHoursUnits(1)")});
    QStringList months;
    for (int i = 1; i <= 12; ++i) {
        row(i, GetResString(textList::months[i - 1]), -1);
        months.append(element("txtEqvHours", i));
    }
    frame->gap();
    row(13, GetResString(Text::FullLoadHours) + ':', 2);

    QPushButton *calculate = button("cmdEqvHours(0)", GetResString(Text::Calculate)),
                *clear = button("cmdEqvHours(2)", GetResString(Text::Clear));
    QPushButton *close = button("cmdEqvHours(1)", GetResString(Text::Close));
    connect(calculate, &QPushButton::clicked, this, [this] {
        fields.settle();
        this->calculate(m_loads);
    });
    connect(clear, &QPushButton::clicked, this, [this] {
        fields.settle();
        this->calculate({});
    });
    connect(close, &QPushButton::clicked, this, &QWidget::close);
    fillWindow(this, frame, {calculate, clear}, {close});

    fields.bind({"txtEqvHours(0)"}, [this] { return &m_loads.fullLoad; }, peak);
    for (int i = 0; i < 12; ++i)
        fields.bind({months[i]}, [this, i] { return &m_loads.monthlyLoads[size_t(i)]; }, month);
    fields.bind({"txtEqvHours(13)"}, [this] { return &m_eqvHours; }, hours);
    fields.column(months);
    fields.enterTo("txtEqvHours(1)", {"txtEqvHours(0)"});
    fields.enterTo("cmdEqvHours(0)", {"txtEqvHours(12)"});
    fields.enterTo("txtEqvHours(0)", {"txtEqvHours(13)"});
    fields.unit({"lblEqvHoursUnits(0)"}, peakLoad);
    fields.unit({"lblEqvHoursUnits(1)"}, monthLoad);
    fields.output({"lblEqvHoursUnits(2)"}, [] { return GetResString(Text::UnitHours); });
    connect(&fields, &FieldSet::pasted, this, [this] {
        for (double &load : m_loads.monthlyLoads)
            load = std::max(load, 0.0);
        m_eqvHours = m_loads.eqvHours();
    });
    fields.show(units());
}

void frmEqvHoursCalc::calculate(const YearOfLoads &loads)
{
    m_loads = loads;
    m_eqvHours = m_loads.eqvHours();
    fields.show();
}

void frmEqvHoursCalc::transferTo(Zone &zone, int side) const
{
    setDesignLoads(zone, side, m_loads.fullLoad, m_eqvHours, m_loads.loadFactor());
}
