#pragma once

#include "PipingDocument.h"

// What the tree's commands do to a document. Elements are named by key; an empty target is the root level.
// A key that no element has is error 9, too many elements or levels error 6; nothing changes then.

// Each returns the key of the new last child or root. They ask no rule of placement.
QString addElement(PipingDocument &, UnitType, const QString &target);
QString addModule(PipingDocument &, ModuleKind, const ModuleSettings &, const QString &groupName,
                  const QString &target);

struct Placement {
    QString key;     // of the element in its new place
    QString refusal; // else the message that says why nothing happened
};
Placement pasteElement(PipingDocument &, const QString &source, const QString &target); // new keys, no pumps
Placement moveElement(PipingDocument &, const QString &source, const QString &target);  // keys and pumps stay

void deleteElement(PipingDocument &, const QString &key); // with all below it, and their pumps

inline constexpr char reverseReturnAtRootLevel[] = "*Reverse return elements can't be placed at the root level.";
