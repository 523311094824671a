#pragma once

#include "frmFinance.h"

#include "core/finance/FinanceRows.h"
#include "core/finance/InputRules.h"
#include "ui/base/Rows.h"

class Stepper;

inline constexpr const char *largeAmount = "0,000,000.00"; // boxes for large numbers are as wide as this text

// A section of the finance window. To add a row, pass a control name and one of the inputs from InputRules.h. The input
// defines the caption, the member that stores the value, and the rule for the box.
class InputRows : public Rows
{
public:
    using Rows::Rows;

    template <class Owner, class Value>
    Row input(const QString &name, const FinanceInput<Owner, Value> &shown, std::type_identity_t<Owner> &owner)
    {
        return number(name, shown.caption, &(owner.*shown.member), shown.rule);
    }
    template <class Owner, class Value>
    Row input(const QString &name, const FinanceInput<Owner, Value> &shown, std::invocable auto chosenOwner)
    {
        return number(name, shown.caption, at(chosenOwner, shown.member), shown.rule);
    }
};

// A section with the inputs of one system. Each row has a box for cooling and a box for heating.
class SystemRows : public Rows
{
public:
    using System = std::function<SystemDetails *()>;

    SystemRows(const Rows &section, const System &system) : Rows(section), m_system(system) {}

    // Adds a row with two lists. Call this function before the others, because the boxes of the other rows get the
    // width of these lists.
    void equipmentLists(const QString &name, Text caption, const Sides<std::vector<Equipment>> &offered);
    // Adds a row with two lists of fuels. If a fuel is chosen for the equipment whose costs the Other Costs tab shows,
    // that tab then shows the costs with this fuel.
    void fuels(const QString &name, Text caption, FinanceDocument &document);
    Row heads() { return sideHeads(Text::CoolingHead, Text::HeatingHead); }
    Row input(const char *name, const input::Efficiency &);
    template <class Value> Row input(const char *name, const FinanceInput<SystemDetails, Sides<Value>> &shown)
    {
        const auto value = [&](int side) { return at(m_system, shown.member, side); };
        return withListWidth(boxPair(name, shown.caption, value, shown.rule));
    }
    Row withListWidth(Row row) const; // makes the row's boxes as wide as the lists, if there are any

private:
    System m_system;
    int m_listWidth = 0;
};

template <class Choices> QList<ListEntry> entriesOf(const Choices &choices)
{
    QList<ListEntry> entries;
    for (const auto choice : choices)
        entries.append({choice, nameOf(choice)});
    return entries;
}

// Adds a table with the energy and the water that a system uses in a year. The table is updated while the user types.
// `system` returns the index of the system. `amounts` lists the rows of the table and the control names of their cells.
// A table with a `minimumWidth` (in pixels) stays at the left. Otherwise the table is as wide as the column.
void addAnnualAmountsTable(frmFinance &, PageColumn *, Text title, const std::function<int()> &system,
                           const std::vector<std::pair<Amount, const char *>> &amounts, int minimumWidth = 0);

// Returns a number with two arrows, with which the user selects the current conventional system. Two tabs have such a
// control, and `controlIndex` is the index in its name.
Stepper *conventionalSystemStepper(frmFinance &, int controlIndex);
