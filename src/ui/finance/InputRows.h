#pragma once

#include "frmFinance.h"

#include "core/finance/FinanceRows.h"
#include "core/finance/InputRules.h"
#include "ui/base/Rows.h"

class Stepper;

inline constexpr const char *largeAmount = "0,000,000.00"; // determines the width of boxes for large numbers

// A section of the finance window. Its rows get their caption, member and rule from the inputs in InputRules.h.
class InputRows : public Rows
{
public:
    using Rows::Rows;

    template <class Owner, class Value>
    Row input(const QString &name, const FinanceInput<Owner, Value> &input, std::type_identity_t<Owner> &owner)
    {
        return number(name, input.caption, &(owner.*input.member), input.rule);
    }
    template <class Owner, class Value>
    Row input(const QString &name, const FinanceInput<Owner, Value> &input, std::invocable auto chosenOwner)
    {
        return number(name, input.caption, at(chosenOwner, input.member), input.rule);
    }
};

// A section with the inputs of one system, each with a box for cooling and one for heating.
class SystemRows : public Rows
{
public:
    using System = std::function<SystemDetails *()>;

    SystemRows(const Rows &section, const System &system) : Rows(section), m_system(system) {}

    // Call equipment() before the other functions, because its lists determine the width of the boxes below them.
    void equipment(const QString &name, Text caption, const Sides<std::vector<Equipment>> &offered);
    void fuels(const QString &name, Text caption);
    Row heads() { return sideHeads(Text::CoolingHead, Text::HeatingHead); }
    Row input(const char *name, const input::Efficiency &);
    template <class Value> Row input(const char *name, const FinanceInput<SystemDetails, Sides<Value>> &input)
    {
        const auto value = [&](int side) { return at(m_system, input.member, side); };
        return withListWidth(twin(name, input.caption, value, input.rule));
    }
    Row withListWidth(Row row) const;

private:
    System m_system;
    int m_width = 0;
};

template <class Choices> QList<ListEntry> entriesOf(const Choices &choices)
{
    QList<ListEntry> entries;
    for (const auto choice : choices)
        entries.append({choice, nameOf(choice)});
    return entries;
}

// Adds a table with the amounts that a system uses in a year. The table changes while the user types. `system` returns
// the system's index. `amounts` lists the rows and the object names of their cells.
void addAnnualAmounts(frmFinance &, PageColumn *, Text title, const std::function<int()> &system,
                      const std::vector<std::pair<Amount, const char *>> &amounts);

// Returns a number with two arrows, in which the user selects the current conventional system.
Stepper *systemStepper(frmFinance &, int place);
