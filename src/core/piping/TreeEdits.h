#pragma once

#include "PipingDocument.h"

// These functions carry out the commands of the tree's menu. Elements are named by their keys. If the key of the target
// or parent is empty, the elements become roots. The functions throw Subscript for an unknown key, and Overflow if the
// network would get too many elements or levels. Then the document is unchanged.

// These two functions add elements as the last child of the target, and return the key of the first one. They don't
// check whether the kinds of element fit together.
QString addElement(PipingDocument &, UnitType, const QString &target);
QString addModule(PipingDocument &, ModuleKind, const ModuleSettings &, const QString &groupName,
                  const QString &target);

// The result of pasting or moving an element.
struct Placement {
    QString key;     // the key of the element in its new place
    QString refusal; // says why the element can't be placed there; if it isn't empty, nothing has changed
};

// Puts a copy of an element, with all elements below it, below this parent. The copies get new keys and no pumps.
Placement pasteElement(PipingDocument &, const QString &copiedKey, const QString &parentKey);
// Moves an element, with all elements below it, below this parent. They keep their keys and pumps.
Placement moveElement(PipingDocument &, const QString &movedKey, const QString &parentKey);

// Deletes the element, all elements below it, and the pumps of all these elements.
void deleteElement(PipingDocument &, const QString &key);

inline constexpr char reverseReturnAtRootLevel[] = "*Reverse return elements can't be placed at the root level.";
