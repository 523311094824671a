#pragma once

#include "FieldSet.h"
#include "Form.h"

// The documented names of controls that stand together: "SODayText" is SODayText(0), SODayText(1) and so on; a list
// names each.
struct ControlNames {
    ControlNames(const char *array, int first = 0) : m_array(array), m_first(first) {}
    ControlNames(const QString &array, int first = 0) : m_array(array), m_first(first) {}
    ControlNames(const QString &first, const QString &second) : m_each{first, second} {}
    ControlNames(const QString &first, const QString &second, const QString &third) : m_each{first, second, third} {}
    ControlNames(const QStringList &each) : m_each(each) {}
    QString operator[](int place) const;

private:
    QString m_array;
    int m_first = 0;
    QStringList m_each;
};

// What the two boxes of a twin have: one for both, {left, right}, or a function of the side.
template <class T> struct ForBoth : Sides<T> {
    template <std::convertible_to<T> One> ForBoth(const One &both) : Sides<T>{both, both} {}
    ForBoth(const T &left, const T &right) : Sides<T>{left, right} {}
    template <std::invocable<int> Of> ForBoth(Of side) : Sides<T>{side(0), side(1)} {}
    template <class Number> ForBoth(Sides<Number> *pair) : Sides<T>{&(*pair)[0], &(*pair)[1]} {}
};

// Fills a section, a line for each row: the documented name of its box, its caption, its value, its rule. That makes
// caption, box and unit, places and binds them. What else holds for the row is chained on, see Row.
//
//     Rows soil(fields, page->left(), "SOFrame(2)", Text::SoilThermalProperties);
//     soil.list("SOSoilTypeCombo", Text::SoilType, soilTypeNames, &document.soilType).onChange(takeSoil);
//     soil.number("SODepthText", Text::Depth, &document.depth, upTo(quantity::length, 1000, 6)).shownWhile(commercial);
//     soil.twin("SODayText", Text::DayOfYear, &document.extremeDay, dayRule);
//     soil.button("SOSoilCommand(0)", Text::CheckSoilTables).offers(shell, "SoilProperties");
//
// A caption is named like its box with ".caption" behind it, a unit with ".unit".
class Rows
{
public:
    Rows(FieldSet &fields, Section *section) : m_fields(&fields), m_section(section) {}
    Rows(FieldSet &fields, PageColumn *column, const QString &name, const Wording &title); // adds a section

    Section *section() const { return m_section; }
    FieldSet &fields() const { return *m_fields; }
    Rows &shownWhile(const Condition &condition); // the whole section
    Rows &everyRow(const FieldEvents &events);    // that is declared from here on
    Rows &across();                               // as Section::goAcross, likewise

    // Inputs. An empty caption, {}, leaves its place free.
    Row number(const QString &name, const Wording &caption, const FieldValue &value, const BoxRule &rule);
    Row stepped(const QString &name, const Wording &caption, const FieldValue &value, const FieldRule &rule); // arrows
    Row twin(const ControlNames &names, const Wording &caption, const ForBoth<FieldValue> &values,
             const ForBoth<BoxRule> &rules); // cooling and heating, tinted
    Row text(const QString &name, const Wording &caption, const FieldValue &value);
    Row date(const QString &name, const Wording &caption, QDate *value);
    Row list(const QString &name, const Wording &caption, const ListEntries &entries, const FieldValue &value);
    Row check(const QString &name, const Wording &text, const FieldValue &value);
    // Options: side by side behind a caption, side by side from the left edge, one below the other.
    Row options(const ControlNames &names, const Wording &caption, const ListEntries &texts, const FieldValue &value);
    Row optionLine(const ControlNames &names, const ListEntries &texts, const FieldValue &value);
    Row optionColumn(const ControlNames &names, const ListEntries &texts, const FieldValue &value);
    // A second box for the value of a row that stands elsewhere, with its caption, rule and events.
    Row repeat(const QString &name, const Row &original);

    // Outputs: in a box that takes no typing, as a bold number, as plain words.
    Row output(const QString &name, const Wording &caption, const Readout &shown);
    Row twinOutput(const ControlNames &names, const Wording &caption, const ForBoth<Readout> &shown);
    Row figure(const QString &name, const Wording &caption, const Readout &shown);
    Row note(const QString &name, const Wording &caption, const Readout &shown);

    // Buttons that follow each other stand in one line. For the work, see FieldSet::command.
    Row button(const QString &name, const Wording &text, std::function<void()> work = {});

    // Over the columns of twins, in the colours of the sides or in black; named like controls only where asked.
    Row sideHeads(const Wording &cooling, const Wording &heating, const ControlNames &names = {"", ""});
    Row heads(const Wording &left, const Wording &right);
    Row subtitle(const Wording &text, const QString &name = {}); // a line of words
    void gap() { m_section->gap(); }

    // Controls of another make, bound with the FieldSet: row(Text::Share, fields.bind(box, value, rule)).
    Row row(const Wording &caption, Row control);
    Row row(const Wording &caption, const Row &left, const Row &right);
    Row wide(Row control, int stretch = 0);

private:
    Row declared(Row row);
    Row placeHeads(QLabel *left, const Wording &leftText, QLabel *right, const Wording &rightText);

    FieldSet *m_fields;
    Section *m_section;
    FieldEvents m_events;
};

// Results on hairlines, with one to three columns of values.
//
//     ResultTable costs(fields, 3);
//     costs.heads({Text::Geothermal, Text::Conventional, Text::Savings});
//     costs.row("lblEnergyCost", Text::Energy, [&](int column) { return money(results.energy[column]); });
//     section->wide(costs);
class ResultTable
{
public:
    ResultTable(FieldSet &fields, int columns, const QString &name = {});

    Row heads(const QList<Wording> &texts, const Wording &caption = {}); // bold
    Row sideHeads(const Wording &cooling, const Wording &heating);       // in their colours
    Row row(const ControlNames &cells, const Wording &caption, const std::function<QString(int column)> &text);
    void note(QLabel *words) { m_table->note(words); }
    void gap() { m_table->gap(); }
    operator ResultRows *() const { return m_table; }

private:
    Row place(const QList<QLabel *> &cells, const Wording &caption);

    FieldSet *m_fields;
    ResultRows *m_table;
    int m_columns;
};
