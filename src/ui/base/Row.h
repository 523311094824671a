#pragma once

#include "FieldValue.h"

#include <QWidget>

class FieldSet;
class QLabel;
class Section;
class Shell;
struct BoundField;

using Condition = std::function<bool()>; // asked at each show; of several, all must hold

// What was just declared, to say more about it: one or more controls with their caption and unit. It only points to
// them, so it may be copied or dropped, and it stands for its first control wherever a widget is wanted.
class Row
{
public:
    Row &shownWhile(const Condition &condition);
    Row &enabledWhile(const Condition &condition);  // else caption, boxes and unit are grey
    Row &editableWhile(const Condition &condition); // else the value counts but is locked, wherever it is repeated

    Row &on(const FieldEvents &events);
    Row &onChange(std::function<void()> work) { return on({.changed = std::move(work)}); }
    Row &onCommit(std::function<void()> work) { return on({.committed = std::move(work)}); }
    Row &onCommit(std::function<void(double former)> work); // with the number that was there before
    Row &onCommit(std::function<void(const QString &former)> work); // with the text
    Row &onLeave(std::function<void()> work) { return on({.left = std::move(work)}); }
    Row &acceptedIf(Condition accepts) { return on({.accepts = std::move(accepts)}); }
    Row &acceptedIf(std::function<bool(double former)> accepts);
    // A change isn't told by FieldSet::edited. Designs don't listen to that: there besideInputs says what counts.
    Row &keepsResults() { return on({.marksStale = false}); }
    Row &offers(Shell &shell, const QString &command);        // the button runs that item of the menu

    Row &unit(const Wording &unit); // in place of that of its quantity
    Row &withoutUnit();
    Row &followedBy(QWidget *widget); // behind the unit: a help button
    Row &tinted(int side);            // noSide takes the tint away
    Row &widthOf(const char *longest);

    Row again(QWidget *control) const; // a second control for the same value or output
    Row operator[](int place) const;   // one box of a twin, one option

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
    void nameControls();
    QLabel *makeUnit();

    FieldSet *m_set;
    QList<QWidget *> m_controls, m_followers;
    QList<BoundField *> m_fields; // one for all controls, one for each, or none
    Wording m_captionText, m_unitText, m_outputText;
    QLabel *m_caption = nullptr, *m_unit = nullptr;
    Section *m_section = nullptr;
    QList<Condition> m_shown, m_enabled;
};
