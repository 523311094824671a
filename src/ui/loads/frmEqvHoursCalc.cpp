#include "frmEqvHoursCalc.h"

#include "LoadsRules.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/loads/PastedLoads.h"
#include "ui/base/Caption.h"
#include "ui/base/EnterKey.h"
#include "ui/base/Rows.h"

#include <QLineEdit>
#include <QPushButton>

using modResource::GetResString;

static constexpr FieldRule hours{.quantity = &quantity::fullLoadHours, .low = 0, .high = unlimited, .outside = 0,
                                 .emptied = 0, .zeroPattern = "###0.0"};

// Adds boxes for the loads of a year and for the full-load hours. The hours are calculated at each change of the loads.
// The user can also type other hours, which stay when loads are typed later. Calculate replaces them.
frmEqvHoursCalc::frmEqvHoursCalc(Shell &shell) : ChildWindow(shell, "frmEqvHoursCalc")
{
    setWindowTitle(GetResString(Text::EquivalentHoursCalculator));
    Rows rows(fields, new Section("fraEqvHours", GetResString(Text::AnnualEquivalentFullLoadHours)));
    // The window is wide enough for its whole title, beside the icon and the buttons of the title bar.
    constexpr int iconAndButtons = 130;
    rows.section()->setMinimumWidth(fontMetrics().horizontalAdvance(windowTitle()) + iconAndButtons);
    const auto add = [this, &rows](int place, const Wording &caption, double &value, const FieldRule &rule) {
        return rows.number(elementName("txtEqvHours", place), caption, &value, rule)
            .fitWidthTo("00000000.0").onEachChange([this] { calculateHoursUnlessTyped(); });
    };

    add(0, Text::PeakHourlyLoad, m_loads.fullLoad, fromZero(quantity::peakLoad));
    rows.section()->line({caption({}, Text::MonthlyTotalLoads),
                          fields.output(mutedLabel({}), unitOf(quantity::totalLoad))});
    QList<QWidget *> months;
    for (int month = 0; month < 12; ++month)
        months.append(add(month + 1, GetResString(textList::months[month]), m_loads.monthlyLoads[month],
                          fromZero(quantity::totalLoad)).withoutUnit());
    rows.gap();
    // If the user empties this box or enters 0, the hours are calculated again.
    rows.number(elementName("txtEqvHours", 13), Text::FullLoadHours, &m_eqvHours, hours)
        .fitWidthTo("00000000.0")
        .onEachChange([this] { m_hoursTyped = m_eqvHours > 0; }).onFinished([this] { calculateHoursUnlessTyped(); });

    const Row run = fields.onClick(button("cmdEqvHours(0)", GetResString(Text::Calculate)),
                                   [this] { replaceTypedHours(); });
    const Row clear = fields.onClick(button("cmdEqvHours(2)", GetResString(Text::Clear)), [this] {
        m_loads = {};
        replaceTypedHours();
    });
    QPushButton *close = button("cmdEqvHours(1)", GetResString(Text::Close));
    connect(close, &QPushButton::clicked, this, &QWidget::close);
    fillWindow(this, rows.section(), {run, clear}, {close});

    // Each typed digit changes a load at once, and with it the hours. If the finished entry turns out to be no number,
    // all these values must be as before.
    fields.onRefusedEntryRestore(m_loads);
    fields.onRefusedEntryRestore(m_eqvHours);
    fields.onRefusedEntryRestore(m_hoursTyped);
    fields.allowPastingTables({months}, readPastedMonthsOrThrow);
    setEnterTarget(months.last(), run);
    connect(&fields, &FieldSet::pasted, this, [this] {
        m_hoursTyped = false;
        calculateHoursUnlessTyped();
    });
    fields.show(units());
}

void frmEqvHoursCalc::showHoursOf(const YearOfLoads &loads, int side)
{
    m_loads = loads;
    m_side = side;
    replaceTypedHours();
}

// Calculates the hours from the loads, even if the user has typed other hours.
void frmEqvHoursCalc::replaceTypedHours()
{
    m_hoursTyped = false;
    calculateHoursUnlessTyped();
    fields.show();
}

void frmEqvHoursCalc::calculateHoursUnlessTyped()
{
    if (!m_hoursTyped)
        m_eqvHours = m_loads.eqvHours();
}

QStringList frmEqvHoursCalc::copyLoadsTo(Zone &zone, int side)
{
    m_side = side; // is proposed the next time
    Sides<KnownYear> years; // the loads of the other side stay unknown, so the zone keeps its own there
    years[side] = {m_loads, m_eqvHours};
    return setDesignLoads(zone, years);
}
