#pragma once

#include <QIcon>

struct PipingDocument;

// Returns an icon for the kind of element, such as a pipe pair or a circuit. The icon includes a pump if the element
// has one. Returns a null icon if no element has the key.
QIcon elementIcon(const PipingDocument &document, const QString &key);
