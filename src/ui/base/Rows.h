#pragma once

#include "FieldSet.h"
#include "Form.h"

// The fixed names of controls that belong together. "SODayText" stands for SODayText(0), SODayText(1) and so on. Other
// names are listed one by one.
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

// The values, rules or texts of two boxes side by side. Pass one for both boxes, one for each, or a function that gets
// the number of the box, 0 or 1.
template <class T> struct ForBoth : Sides<T> {
    template <std::convertible_to<T> One> ForBoth(const One &both) : Sides<T>{both, both} {}
    ForBoth(const T &left, const T &right) : Sides<T>{left, right} {}
    template <std::invocable<int> Of> ForBoth(Of side) : Sides<T>{side(0), side(1)} {}
    template <class Number> ForBoth(Sides<Number> *pair) : Sides<T>{&(*pair)[0], &(*pair)[1]} {}
};

// Fills a section with rows. One line of code declares a row: the fixed name of its box, the caption, the place where
// the value is stored, and the rule for entries. The functions create caption, box and unit and connect the box with
// its value. Other properties are chained on, see Row.
//
//     Rows soil(fields, page->left(), "SOFrame(2)", Text::SoilThermalProperties);
//     soil.list("SOSoilTypeCombo", Text::SoilType, soilTypeNames, &document.soilType).onEachChange(takeSoil);
//     soil.number("SODepthText", Text::Depth, &document.depth, upTo(quantity::length, 1000).outOfRangeBecomes(6))
//         .shownWhile(commercial);
//     soil.boxPair("SODayText", Text::DayOfYear, &document.extremeDay, dayRule);
//     soil.button("SOSoilCommand(0)", Text::CheckSoilTables).runsCommand(shell, "SoilProperties");
//
// The object name of a caption is the name of the box with ".caption" added. The object name of a unit ends in ".unit".
class Rows
{
public:
    Rows(FieldSet &fields, Section *section) : m_fields(&fields), m_section(section) {}
    Rows(FieldSet &fields, PageColumn *column, const QString &name, const Wording &title); // adds a new section

    Section *section() const { return m_section; }
    FieldSet &fields() const { return *m_fields; }
    Rows &shownWhile(const Condition &condition);     // shows or hides the whole section
    Rows &addEventsToRows(const FieldEvents &events); // adds these events to all rows that are added later
    Rows &tabGoesAcross(); // makes Tab go from each cooling box to the heating box beside it

    // Adds a row with a number box. If `caption` is {}, the place of the caption stays empty. This also applies to the
    // functions that follow.
    Row number(const QString &name, const Wording &caption, const FieldValue &value, const BoxRule &rule);
    // Adds a box for a whole number, with two small arrows that change the number by 1.
    Row stepped(const QString &name, const Wording &caption, const FieldValue &value, const FieldRule &rule);
    // Adds two boxes in the colours of cooling and heating.
    Row boxPair(const ControlNames &names, const Wording &caption, const ForBoth<FieldValue> &values,
                const ForBoth<BoxRule> &rules);
    Row text(const QString &name, const Wording &caption, const FieldValue &value);
    Row date(const QString &name, const Wording &caption, QDate *value);
    Row list(const QString &name, const Wording &caption, const ListEntries &entries, const FieldValue &value);
    Row check(const QString &name, const Wording &text, const FieldValue &value);
    // These three functions add options, of which one can be chosen. `options` places them to the right of a caption,
    // `optionLine` side by side from the left edge, and `optionColumn` one below the other.
    Row options(const ControlNames &names, const Wording &caption, const ListEntries &texts, const FieldValue &value);
    Row optionLine(const ControlNames &names, const ListEntries &texts, const FieldValue &value);
    Row optionColumn(const ControlNames &names, const ListEntries &texts, const FieldValue &value);
    // Adds another box for the value of an existing row, with the same caption, rule and events.
    Row repeat(const QString &name, const Row &original);

    // These four functions add rows that only show something: `output` and `outputPair` in read-only boxes, `figure` as
    // a bold number, and `note` as plain text.
    Row output(const QString &name, const Wording &caption, const Readout &shown);
    Row outputPair(const ControlNames &names, const Wording &caption, const ForBoth<Readout> &shown);
    Row figure(const QString &name, const Wording &caption, const Readout &shown);
    Row note(const QString &name, const Wording &caption, const Readout &shown);

    // Adds a button. Buttons that are added one after the other are placed side by side. For `work`, see
    // FieldSet::onClick.
    Row button(const QString &name, const Wording &text, std::function<void()> work = {});

    // These two functions add headings above pairs of boxes: `sideHeads` in the colours of cooling and heating, `heads`
    // in black. `names` are the object names of the headings, if they need any.
    Row sideHeads(const Wording &cooling, const Wording &heating, const ControlNames &names = {"", ""});
    Row heads(const Wording &left, const Wording &right);
    Row subtitle(const Wording &text, const QString &name = {}); // adds a line of text
    void gap() { m_section->gap(); }

    // Adds controls that were created and bound before: row(Text::Share, fields.bind(box, value, rule)).
    Row row(const Wording &caption, Row control);
    Row row(const Wording &caption, const Row &left, const Row &right);
    Row wide(Row control, int stretch = 0);

private:
    Row finishRow(Row row);
    Row placeHeads(QLabel *left, const Wording &leftText, QLabel *right, const Wording &rightText);

    FieldSet *m_fields;
    Section *m_section;
    FieldEvents m_events;
};

// A table of results with one to three columns of values, and a thin line below each row.
//
//     ResultTable costs(fields, 3);
//     costs.heads({Text::Geothermal, Text::Conventional, Text::Savings});
//     costs.row("lblEnergyCost", Text::Energy, [&](int column) { return money(results.energy[column]); });
//     section->wide(costs);
class ResultTable
{
public:
    ResultTable(FieldSet &fields, int columns, const QString &name = {});

    Row heads(const QList<Wording> &texts, const Wording &caption = {}); // adds bold headings
    // Adds headings in the colours of cooling and heating.
    Row sideHeads(const Wording &cooling, const Wording &heating);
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
