#pragma once

#include "PipingDocument.h"

// What the tree's commands do to a document. Parameters name elements by their keys, and an empty target means the root
// level. An unknown key throws error 9, and too many elements or levels throw error 6. The document is then unchanged.

// These two add elements as the last child of the target, or as the last root, and return the key of the first one.
// They don't check whether the kinds of element fit together.
QString addElement(PipingDocument &, UnitType, const QString &target);
QString addModule(PipingDocument &, ModuleKind, const ModuleSettings &, const QString &groupName,
                  const QString &target);

struct Placement {
    QString key;     // of the element in its new place
    QString refusal; // why the element can't be there; then nothing has changed
};

// The copy has new keys and no pumps.
Placement pasteElement(PipingDocument &, const QString &source, const QString &target);
// The moved elements keep their keys and pumps.
Placement moveElement(PipingDocument &, const QString &source, const QString &target);

// Also deletes all elements below this one, and their pumps.
void deleteElement(PipingDocument &, const QString &key);

inline constexpr char reverseReturnAtRootLevel[] = "*Reverse return elements can't be placed at the root level.";
