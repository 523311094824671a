/*
 * Builds the rows of a form and the lines of a result table. A typical function creates a control,
 * has the FieldSet bind it to a value or give it an output, and hands the resulting Row to row()
 * or wide(), which place it in the section. finishRow() comes last and adds the section and the
 * shared events before the caller chains more properties. ResultTable makes one label per column
 * instead, and place() puts them into the table as one line.
 */
#include "Rows.h"

#include "Caption.h"
#include "DateBox.h"
#include "Steppers.h"
#include "Style.h"

#include "core/base/Clock.h"

#include <QCheckBox>
#include <QComboBox>
#include <QPushButton>

QString ControlNames::operator[](int place) const
{
    // `m_first` counts only for array names: with ("SODayText", 2), place 1 is element 3. For
    // listed names, `place` must be less than their number.
    return m_each.isEmpty() ? elementName(m_array, m_first + place) : m_each.at(place);
}

Rows::Rows(FieldSet &fields, PageColumn *column, const QString &name, const Wording &title)
    : Rows(fields, column->section(name))
{
    fields.output(m_section, title);
}

Rows &Rows::shownWhile(const Condition &condition)
{
    m_fields->control(m_section).shownWhile(condition);
    return *this;
}

Rows &Rows::addEventsToRows(const FieldEvents &events)
{
    m_events.add(events);
    return *this;
}

Rows &Rows::tabGoesAcross()
{
    m_section->setTabOrderAcross();
    return *this;
}

Row Rows::finishRow(Row row)
{
    row.m_section = m_section;
    // The shared events are read at this moment, so a later addEventsToRows() doesn't reach rows
    // that already exist.
    return row.on(m_events);
}

Row Rows::row(const Wording &caption, Row control)
{
    QLabel *words = control.makeCaption(caption);
    m_section->row(words, control, control.makeUnitLabelIfAny());
    return finishRow(control);
}

Row Rows::row(const Wording &caption, const Row &left, const Row &right)
{
    // Here a Row turns into its first control, so each half supplies one box. The fields are
    // joined in the same order, left before right. Conditions set on a half aren't copied, so
    // chain them to the returned Row.
    Row both(*m_fields, {left, right});
    both.m_fields = left.m_fields + right.m_fields;
    both.m_unitText = left.m_unitText;
    QLabel *words = both.makeCaption(caption);
    m_section->boxPair(words, left, right, both.makeUnitLabelIfAny());
    return finishRow(both);
}

Row Rows::wide(Row control, int stretch)
{
    for (QWidget *widget : control.m_controls)
        m_section->wide(widget, stretch);
    return finishRow(control);
}

Row Rows::number(const QString &name, const Wording &caption, const FieldValue &value, const BoxRule &rule)
{
    return row(caption, m_fields->bind(numberBox(name), value, rule));
}

Row Rows::stepped(const QString &name, const Wording &caption, const FieldValue &value, const FieldRule &rule)
{
    // int() cuts off fractions: limits of 1.5 and 9.5 would give the box 1 and 9, while the bound
    // rule keeps 1.5 and 9.5.
    return row(caption, m_fields->bind(new StepBox(name, int(rule.low), int(rule.high)), value, rule));
}

Row Rows::boxPair(const ControlNames &names, const Wording &caption, const ForBoth<FieldValue> &values,
                  const ForBoth<BoxRule> &rules)
{
    const auto box = [&](int side) { return m_fields->bind(numberBox(names[side], side), values[side], rules[side]); };
    // The left box gets its own statement because C++ doesn't fix the order in which arguments are
    // evaluated. Otherwise the right box could be created and bound first.
    const Row left = box(0);
    return row(caption, left, box(1));
}

Row Rows::text(const QString &name, const Wording &caption, const FieldValue &value)
{
    return row(caption, m_fields->bind(textBox(name), value));
}

Row Rows::date(const QString &name, const Wording &caption, QDate *value)
{
    auto *box = new DateBox(name);
    // Text that isn't a valid date leaves `*value` as it was, and acceptedIf() below refuses it as
    // an entry. Both functions keep the pointer, so the date must live as long as the box can use
    // it.
    const auto take = [value](const QString &typed) {
        if (const QDate date = enteredDate(typed); date.isValid())
            *value = date;
    };
    return row(caption, m_fields->bind(box, {[value] { return shortDate(*value); }, take}))
        .acceptedIf([box] { return enteredDate(box->text()).isValid(); });
}

Row Rows::list(const QString &name, const Wording &caption, const ListEntries &entries, const FieldValue &value)
{
    return row(caption, m_fields->list(name, entries, value));
}

Row Rows::check(const QString &name, const Wording &text, const FieldValue &value)
{
    return wide(m_fields->bind(m_fields->output(checkBox(name), text), value));
}

// Makes one name for each fixed text: three texts need names[0] to names[2]. A ControlNames with
// listed names must therefore have at least as many names as there are texts.
static QStringList firstNames(const ControlNames &names, qsizetype count)
{
    QStringList first;
    for (int place = 0; place < count; ++place)
        first.append(names[place]);
    return first;
}

Row Rows::options(const ControlNames &names, const Wording &caption, const ListEntries &texts, const FieldValue &value)
{
    Row made = m_fields->options(firstNames(names, texts.fixed.size()), texts, value);
    m_section->addChoices(made.makeCaption(caption), made.m_controls);
    return finishRow(made);
}

Row Rows::optionLine(const ControlNames &names, const ListEntries &texts, const FieldValue &value)
{
    const Row made = m_fields->options(firstNames(names, texts.fixed.size()), texts, value);
    m_section->line(made.m_controls);
    return finishRow(made);
}

Row Rows::optionColumn(const ControlNames &names, const ListEntries &texts, const FieldValue &value)
{
    return wide(m_fields->options(firstNames(names, texts.fixed.size()), texts, value));
}

Row Rows::repeat(const QString &name, const Row &original)
{
    return row(original.m_captionText, original.again(numberBox(name)));
}

Row Rows::output(const QString &name, const Wording &caption, const Readout &shown)
{
    return row(caption, m_fields->output(numberBox(name), shown));
}

Row Rows::outputPair(const ControlNames &names, const Wording &caption, const ForBoth<Readout> &shown)
{
    const Row left = m_fields->output(numberBox(names[0]), shown[0]);
    return row(caption, left, m_fields->output(numberBox(names[1]), shown[1]));
}

Row Rows::figure(const QString &name, const Wording &caption, const Readout &shown)
{
    return row(caption, m_fields->output(numberLabel(name), shown));
}

Row Rows::note(const QString &name, const Wording &caption, const Readout &shown)
{
    return row(caption, m_fields->output(label(name), shown));
}

Row Rows::button(const QString &name, const Wording &text, std::function<void()> work)
{
    // The `::` is needed because the member function hides the global one. Buttons don't pass
    // through finishRow(), so events from addEventsToRows() aren't added to them.
    QPushButton *made = ::button(name);
    m_section->addButton(made);
    if (work)
        m_fields->onClick(made, std::move(work));
    return m_fields->output(made, text);
}

Row Rows::placeHeads(QLabel *left, const Wording &leftText, QLabel *right, const Wording &rightText)
{
    m_section->addHeads(m_fields->output(left, leftText), m_fields->output(right, rightText));
    return finishRow(m_fields->controls({left, right}));
}

Row Rows::sideHeads(const Wording &cooling, const Wording &heating, const ControlNames &names)
{
    return placeHeads(sideHeading(names[0], 0), cooling, sideHeading(names[1], 1), heating);
}

Row Rows::heads(const Wording &left, const Wording &right)
{
    return placeHeads(boldHeading({}), left, boldHeading({}), right);
}

Row Rows::subtitle(const Wording &text, const QString &name)
{
    return wide(m_fields->output(label(name), text));
}

ResultTable::ResultTable(FieldSet &fields, int columns, const QString &name)
    : m_fields(&fields), m_table(new ResultRows(name)), m_columns(columns)
{
}

Row ResultTable::place(const QList<QLabel *> &cells, const Wording &caption)
{
    Row made(*m_fields, {cells.begin(), cells.end()});
    // makeCaption() gets a substitute if there is no caption, because heads() passes the caption
    // label to bold() in either case.
    m_table->addRow(made.makeCaption(caption ? caption : ""), cells);
    return made;
}

Row ResultTable::heads(const QList<Wording> &texts, const Wording &caption)
{
    QList<QLabel *> cells;
    // value() returns an empty Wording past the end of the list. Two texts in a table with three
    // columns leave the third heading empty, and surplus texts are ignored.
    for (int column = 0; column < m_columns; ++column)
        cells.append(m_fields->output(boldHeading({}), texts.value(column)).as<QLabel>());
    const Row made = place(cells, caption);
    bold(made.caption());
    return made;
}

Row ResultTable::sideHeads(const Wording &coolingHead, const Wording &heatingHead)
{
    const Row made = heads({coolingHead, heatingHead});
    // `side` is also the column, so the table needs at least two columns.
    for (const Side side : {cooling, heating})
        colour(made[side].as<QLabel>(), colours::side[side]);
    return made;
}

Row ResultTable::row(const ControlNames &names, const Wording &caption, const std::function<QString(int column)> &text)
{
    QList<QLabel *> cells;
    // The label keeps its own copy of `text` and `column`, because it needs them after this
    // function has returned. Objects that `text` refers to must live just as long.
    for (int column = 0; column < m_columns; ++column)
        cells.append(m_fields->output(label(names[column]), [=] { return text(column); }).as<QLabel>());
    return place(cells, caption);
}
