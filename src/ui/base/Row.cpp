/*
 * Sets up a row of a form through calls that can be chained, since most of them return the row
 * itself. Conditions are registered with m_set for the parts that exist at the time of the call,
 * and are also remembered, so that followedBy can apply them to widgets that join later. Event
 * handlers go to the bound fields instead of the widgets.
 */
#include "Row.h"

#include "BoundField.h"
#include "FieldSet.h"
#include "Form.h"
#include "Shell.h"
#include "SpokenNames.h"

#include <QAbstractButton>

QList<QWidget *> Row::parts() const
{
    QList<QWidget *> all = m_controls + m_followers + QList<QWidget *>{m_caption, m_unit};
    // The caption and the unit are null until they are made.
    all.removeAll(nullptr);
    return all;
}

QLabel *Row::makeCaption(const Wording &caption)
{
    m_captionText = caption;
    if (caption) {
        // The label is named after the first control, so the row must have at least one.
        m_caption = label(m_controls.first()->objectName() + ".caption");
        m_set->output(m_caption, caption.asCaption());
        setAccessibleNames();
    }
    return m_caption;
}

// Gives the controls their caption as the name that screen readers say. Labels and buttons don't need this, because
// they have texts of their own.
void Row::setAccessibleNames()
{
    // The lambda copies the list and the pointer instead of using `this`, because rows are passed
    // by value and this one may be gone when onShow's work runs.
    const auto name = [controls = m_controls, caption = m_caption] {
        for (QWidget *control : controls) {
            if (!qobject_cast<QLabel *>(control) && !qobject_cast<QAbstractButton *>(control))
                setSpokenName(*control, caption->text());
        }
    };
    name();
    // A caption that follows something else can change its text later, so the name has to be set
    // again.
    if (m_captionText.follows() != Wording::Follows::Nothing)
        m_set->onShow(name);
}

QLabel *Row::makeUnitLabelIfAny()
{
    if (m_unitText) {
        m_unit = mutedLabel(m_controls.first()->objectName() + ".unit");
        m_set->output(m_unit, m_unitText);
    }
    return m_unit;
}

Row &Row::shownWhile(const Condition &condition)
{
    m_shown.append(condition);
    for (QWidget *part : parts())
        m_set->m_shownWhile.add(part, condition);
    return *this;
}

Row &Row::enabledWhile(const Condition &condition)
{
    m_enabled.append(condition);
    for (QWidget *part : parts())
        m_set->m_enabledWhile.add(part, condition);
    return *this;
}

Row &Row::editableWhile(const Condition &condition)
{
    // Reaches just the controls of the fields, so caption, unit and followers stay as they are.
    // The condition isn't put in m_enabled, so later followers don't get it either.
    for (BoundField *field : m_fields) {
        field->editable.append(condition);
        for (QWidget *control : field->controls)
            m_set->m_enabledWhile.add(control, condition);
    }
    return *this;
}

Row &Row::on(const FieldEvents &events)
{
    for (BoundField *field : m_fields)
        field->events.add(events);
    return *this;
}

Row &Row::runsCommand(Shell &shell, const QString &command)
{
    shell.connectButtonToCommand(as<QAbstractButton>(), command);
    return *this;
}

Row &Row::onFinished(std::function<void(double former)> work)
{
    // The former value is read when the event occurs, not now. std::get throws if the field holds
    // another type, so this overload is for fields with numbers and the next one for fields with
    // texts.
    for (BoundField *field : m_fields)
        field->events.add({.finished = [=] { work(std::get<double>(field->formerValue)); }});
    return *this;
}

Row &Row::onFinished(std::function<void(const QString &former)> work)
{
    for (BoundField *field : m_fields)
        field->events.add({.finished = [=] { work(std::get<QString>(field->formerValue)); }});
    return *this;
}

Row &Row::acceptedIf(std::function<bool(double former)> accepts)
{
    for (BoundField *field : m_fields)
        field->events.add({.accepts = [=] { return accepts(std::get<double>(field->formerValue)); }});
    return *this;
}

Row &Row::unit(const Wording &unit)
{
    m_unitText = unit;
    // An existing label gets the new wording. Without a label, one is made if the row is already
    // in a section; otherwise the wording is just kept. followedBy places the label and applies
    // the conditions, but the label must then leave m_followers, because parts() already lists it
    // as m_unit.
    if (m_unit)
        m_set->output(m_unit, unit);
    else if (m_section && makeUnitLabelIfAny())
        followedBy(m_unit).m_followers.removeLast();
    return *this;
}

Row &Row::withoutUnit()
{
    m_unitText = {};
    // m_unit is cleared before the label is deleted, so parts() can't return a deleted widget.
    if (m_unit)
        m_set->deleteLabel(std::exchange(m_unit, nullptr));
    return *this;
}

Row &Row::followedBy(QWidget *widget)
{
    // The row must already be in a section.
    m_section->addRightOf(m_controls.last(), widget);
    m_followers.append(widget);
    for (const Condition &condition : m_shown)
        m_set->m_shownWhile.add(widget, condition);
    for (const Condition &condition : m_enabled)
        m_set->m_enabledWhile.add(widget, condition);
    return *this;
}

Row &Row::inColourOf(int side)
{
    for (QWidget *control : m_controls)
        control->setProperty("side", side);
    return *this;
}

Row &Row::plainBoxPair()
{
    // Setting an invalid QVariant removes the dynamic property that inColourOf sets.
    for (QWidget *control : m_controls)
        control->setProperty("side", QVariant());
    return *this;
}

Row &Row::fitWidthTo(const char *longest)
{
    for (QWidget *control : m_controls)
        control->setFixedWidth(numberWidth(control, longest));
    return *this;
}

Row Row::again(QWidget *control) const
{
    // The new control shares the first field, or shows the same output text if the row has no
    // fields. The unit's wording is carried over, but no label is made here.
    Row made = m_fields.isEmpty() ? m_set->output(control, m_outputText) : m_set->attach(*m_fields.first(), control);
    made.m_unitText = m_unitText;
    return made;
}

Row Row::operator[](int place) const
{
    Row part(*m_set, {m_controls.at(place)});
    // With several fields, each control needs its own at the same place: [1] takes field 1. A
    // single field that spans three controls is kept whole, so handlers added through [2] apply to
    // all three.
    part.m_fields = m_fields.size() > 1 ? QList{m_fields.at(place)} : m_fields;
    part.m_unitText = m_unitText;
    return part;
}
