#pragma once

#include "PipingDocument.h"

#include "core/base/PropertyRow.h"
#include "core/base/Units.h"

// Returns the rows of the property window for an element, with its results in the document's flow case. Returns no rows
// if no element has this key.
//
// The document must exist as long as the rows, because they refer to it. The element itself may be deleted: an edit
// then throws an error.
std::vector<PropertyRow> propertyRows(PipingDocument &, const QString &key, Units);
