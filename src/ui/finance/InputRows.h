#pragma once

#include "frmFinance.h"

#include "core/finance/FinanceRows.h"
#include "core/finance/InputRules.h"
#include "ui/base/Rows.h"

class Stepper;

inline constexpr const char *largeAmount = "0,000,000.00"; // for the width of a box

// A section of the finance window. Its rows take caption, place and rule from the table of inputs.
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

// The cooling and heating inputs of a system.
class SystemRows : public Rows
{
public:
    using System = std::function<SystemDetails *()>;

    SystemRows(const Rows &section, const System &system) : Rows(section), m_system(system) {}

    // Its lists come first and give the boxes below them their width.
    void equipment(const QString &name, Text caption, const Sides<std::vector<Equipment>> &offered);
    void fuels(const QString &name, Text caption);
    Row heads() { return sideHeads(Text::CoolingHead, Text::HeatingHead); }
    Row input(const char *name, const input::Efficiency &);
    template <class Value> Row input(const char *name, const FinanceInput<SystemDetails, Sides<Value>> &input)
    {
        const auto value = [&](int side) { return at(m_system, input.member, side); };
        return widened(twin(name, input.caption, value, input.rule));
    }
    Row widened(Row row) const;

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

// What a system uses in a year; the figures follow the typing. Each amount comes with the name of its cells.
void addAnnualAmounts(frmFinance &, PageColumn *, Text title, const std::function<int()> &system,
                      const std::vector<std::pair<Amount, const char *>> &amounts);

// The number of the current conventional system.
Stepper *systemStepper(frmFinance &, int place);
