#pragma once

#include "PipingDocument.h"

#include "core/base/PropertyRow.h"
#include "core/base/Units.h"

// Returns the rows of the property window for an element, with its results in the document's flow case. Empty if no
// element has the key. Rows may be kept after their element was deleted, because each edit looks for the key again. But
// the document must outlive them.
std::vector<PropertyRow> propertyRows(PipingDocument &, const QString &key, Units);
