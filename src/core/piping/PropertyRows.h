#pragma once

#include "PipingDocument.h"

#include "core/base/PropertyRow.h"
#include "core/base/Units.h"

// All that the property window shows of an element, with its results in the document's flow case; nothing when no
// element has the key. An edit finds the element by its key again, so the rows may outlive it, but not the document.
std::vector<PropertyRow> propertyRows(PipingDocument &, const QString &key, Units);
