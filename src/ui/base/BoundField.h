#pragma once

#include "FieldSet.h"

class QButtonGroup;

// A value and the controls that show it. Only FieldSet and Row use this struct.
struct BoundField {
    FieldValue value;
    std::function<FieldRule()> rule; // for number boxes only
    QList<QWidget *> controls;
    FieldEvents events;
    QList<Condition> editable;
    QButtonGroup *options = nullptr;
    std::function<QList<ListEntry>()> askEntries;
    QList<ListEntry> entries;
    bool isBeingTyped = false;  // the user is typing and hasn't left the box yet
    FieldValue::Content formerValue; // the value before the user's latest entry or choice
    std::vector<FieldSet::Restore> savedState; // functions that restore the state before the first typed value
    bool hasNoValue = false;    // there is no value, so the controls are disabled
};
