/*
 * Builds rows and controls for the tabs of the finance window: lists of equipment and fuels, boxes
 * for efficiencies, the table of annual amounts and the stepper for the current conventional
 * system. The functions don't get a fixed system but a callable that returns it, and ask again
 * whenever a value is needed. The same controls can thus show another system after a change of
 * selection. Lambdas that are kept for later hold a copy of this callable, because a SystemRows
 * object can be gone long before its controls.
 */
#include "InputRows.h"

#include "ui/base/Caption.h"
#include "ui/base/Steppers.h"

static constexpr int listFrameWidth = 40; // pixels, for the padding and the arrow of a list

// A width of 0 means that equipmentLists hasn't been called. The row then keeps its own widths.
Row SystemRows::withListWidth(Row row) const
{
    const bool hasLists = m_listWidth > 0;
    if (hasLists) {
        for (const int side : {cooling, heating})
            row[side].as<QWidget>()->setFixedWidth(m_listWidth);
    }
    return row;
}

// Returns the types that a list offers. A file can contain another type. Then this type is added to the list.
static std::vector<Equipment> withPresentType(std::vector<Equipment> offered, Equipment present)
{
    // `offered` is a copy, so the caller's list stays as it is. The present type goes to the end:
    // a list that offers a cooling tower shows other equipment from a file as its second entry.
    if (std::ranges::find(offered, present) == offered.end())
        offered.push_back(present);
    return offered;
}

void SystemRows::equipmentLists(const QString &name, Text caption, const Sides<std::vector<Equipment>> &offered)
{
    const auto listOf = [&, system = m_system](int side) {
        // The entries come from a function, because the present type can change with the system
        // that is shown.
        const auto entries = [system, side, offered = offered[side]] {
            return entriesOf(withPresentType(offered, system()->equipmentName[side]));
        };
        return fields().list(elementName(name, side), entries,
                             {[system, side] { return system()->equipmentName[side]; },
                              [system, side](Equipment type) { system()->setEquipmentAndFitFuel(side, type); }});
    };
    // Cooling equipment has the longest name, so both lists fit it.
    const QFontMetrics metrics = section()->fontMetrics();
    // The width is that of the longest name plus the frame. If the longest name takes 120 pixels,
    // both lists become 160 pixels wide.
    for (const Equipment type : offered[cooling])
        m_listWidth = std::max(m_listWidth, metrics.horizontalAdvance(nameOf(type)) + listFrameWidth);
    withListWidth(row(caption, listOf(cooling), listOf(heating)));
}

void SystemRows::fuels(const QString &name, Text caption, FinanceDocument &document)
{
    const auto listOf = [&, system = m_system](int side) {
        // The fuels on offer depend on the equipment that is chosen on this side at the moment.
        const auto entries = [system, side] { return entriesOf(factsOf(system()->equipmentName[side]).fuels); };
        // Compares types of equipment, not systems. If the Other Costs tab shows boilers, choosing
        // a fuel for a boiler changes that tab, while choosing one for a different type leaves it
        // alone.
        const auto chooseUnderOtherCosts = [system, side, &document] {
            if (system()->equipmentName[side] == document.currentCostSystem)
                document.currentCostFuelType = system()->fuelType[side];
        };
        return fields().list(elementName(name, side), entries, at(system, &SystemDetails::fuelType, side))
            .onEachChange(chooseUnderOtherCosts);
    };
    withListWidth(row(caption, listOf(cooling), listOf(heating)));
}

Row SystemRows::input(const char *name, const input::Efficiency &efficiency)
{
    // An efficiency can be stated in different quantities, depending on the system and the side.
    // The box therefore gets a function that works out its rule, and the unit beside it is found
    // in the same way.
    const auto ruleOf = [efficiency, system = m_system](int side) {
        return BoxRule([efficiency, system, side] { return fromZero(efficiency.stated(*system(), side)).needed(); });
    };
    const auto value = [this](int side) { return at(m_system, &SystemDetails::unitEfficiency, side); };
    return withListWidth(boxPair(name, efficiency.caption, value, ruleOf))
        .unit([efficiency, system = m_system](Units units) { return unitsOf(efficiency, *system(), units); });
}

void addAnnualAmountsTable(frmFinance &window, PageColumn *column, Text title, const std::function<int()> &system,
                           const std::vector<std::pair<Amount, const char *>> &amounts, int minimumWidth)
{
    ResultTable table(window.fields, 3);
    table.heads({Text::CoolingHead, Text::HeatingHead, Text::TotalHead});
    for (const auto &[amount, cells] : amounts) {
        // Calculates the row again for its caption and for each cell, so that no stored amounts
        // can become outdated.
        const auto row
            = [&window, system, amount] { return amountRow(window.document, system(), amount, window.units()); };
        table.row(cells, [row] { return row().caption + ':'; }, [row](int column) { return row().cells[column]; })
            .caption()->setWordWrap(true);
    }
    Section *section = column->section({}, modResource::GetResString(title));
    // 0 is the default and stands for a table across the whole column.
    if (minimumWidth == 0)
        return section->wide(table);
    static_cast<ResultRows *>(table)->setMinimumWidth(minimumWidth);
    section->line({table});
}

Stepper *conventionalSystemStepper(frmFinance &window, int controlIndex)
{
    auto *stepper = new Stepper(elementName("updCurrentSystem", controlIndex));
    stepper->value()->setObjectName(elementName("lblCurrentSystem", controlIndex));
    // The number comes from the document and not from the stepper, so both steppers show the same
    // system after either is used. Index 0 is shown as 1.
    window.fields.onShow([&window, stepper] { stepper->value()->setNum(window.document.currentSystem + 1); });
    QObject::connect(stepper, &Stepper::stepped, &window, &frmFinance::changeCurrentSystem);
    return stepper;
}
