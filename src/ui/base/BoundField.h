#pragma once

#include "FieldSet.h"

class QButtonGroup;

// One value with the controls that show it. Only FieldSet and Row look inside.
struct BoundField {
    FieldValue value;
    std::function<FieldRule()> rule; // of a number box
    QList<QWidget *> controls;
    FieldEvents events;
    QList<Condition> editable;
    QButtonGroup *options = nullptr;
    std::function<QList<ListEntry>()> askEntries;
    QList<ListEntry> entries;
    bool pending = false;       // typed into, not left yet
    FieldValue::Content former; // before the last change
    std::vector<FieldSet::PutBack> putBack; // undo what its digits brought about
    bool empty = false;         // there is no value: the controls are disabled for that
};
