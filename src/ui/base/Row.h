#pragma once

#include "FieldValue.h"

#include <QWidget>

class FieldSet;
class QLabel;
class Section;
class Shell;
struct BoundField;

// A condition for showing, enabling or editing a control. It is checked each time the values are shown. If a control
// has several conditions, all must be true.
using Condition = std::function<bool()>;

// The controls that were just declared, with their caption and unit. Calls of these functions can be chained to set
// more properties. A Row only points to the controls, so it can be copied or dropped. Where a widget is expected, a Row
// can be passed and stands for its first control.
class Row
{
public:
    Row &shownWhile(const Condition &condition);
    Row &enabledWhile(const Condition &condition); // caption, boxes and unit are grey while the condition is false
    // While the condition is false, the user can't change the value, but it is still used. All boxes that show this
    // value are disabled, in other rows, too.
    Row &editableWhile(const Condition &condition);

    Row &on(const FieldEvents &events);
    Row &onEachChange(std::function<void()> work) { return on({.eachChange = std::move(work)}); }
    Row &onFinished(std::function<void()> work) { return on({.finished = std::move(work)}); }
    Row &onFinished(std::function<void(double former)> work); // `former` is the number before the change
    Row &onFinished(std::function<void(const QString &former)> work); // `former` is the text before the change
    Row &onLeave(std::function<void()> work) { return on({.left = std::move(work)}); }
    Row &acceptedIf(Condition accepts) { return on({.accepts = std::move(accepts)}); }
    Row &acceptedIf(std::function<bool(double former)> accepts);
    // After a change of this value, FieldSet::inputChanged isn't emitted. Use this if no result depends on the value.
    // In designs it has no effect: there, skipWhenComparingInputs lists the values that no result depends on.
    Row &withoutInputChanged() { return on({.emitsInputChanged = false}); }
    Row &runsCommand(Shell &shell, const QString &command); // the button runs this menu command

    Row &unit(const Wording &unit); // shows this text after the boxes, instead of the unit of the quantity
    Row &withoutUnit();
    Row &followedBy(QWidget *widget); // adds a widget to the right of the unit, such as a help button
    Row &inColourOf(int side);        // gives the boxes the colour of cooling or heating
    Row &plainBoxPair();              // removes the colours of cooling and heating from the boxes
    Row &fitWidthTo(const char *longest);

    Row again(QWidget *control) const; // makes another control show the same value or output
    Row operator[](int place) const;   // returns a single box or option of the row

    operator QWidget *() const { return m_controls.first(); }
    template <class Control> Control *as() const { return qobject_cast<Control *>(m_controls.first()); }
    QLabel *caption() const { return m_caption; }

private:
    friend class FieldSet;
    friend class Rows;
    friend class ResultTable;

    Row(FieldSet &fields, const QList<QWidget *> &controls) : m_set(&fields), m_controls(controls) {}
    QList<QWidget *> parts() const;
    QLabel *makeCaption(const Wording &caption);
    void setAccessibleNames();
    QLabel *makeUnitLabelIfAny();

    FieldSet *m_set;
    QList<QWidget *> m_controls, m_followers;
    // The fields that the controls show: one for all controls, or one for each. Empty if the controls have no value.
    QList<BoundField *> m_fields;
    Wording m_captionText, m_unitText, m_outputText;
    QLabel *m_caption = nullptr, *m_unit = nullptr;
    Section *m_section = nullptr;
    QList<Condition> m_shown, m_enabled;
};
