#pragma once

#include "core/base/Units.h"
#include "platform/PropertyGrid.h"

struct PipingDocument;

// The property grid for one piping element. It stores edits in the document and then calls `edited`.
class PropertyWindow : public PropertyGrid
{
public:
    PropertyWindow(PipingDocument &document, std::function<void()> edited);

    // Shows the element's present values. The grid is empty if no element has the key.
    void showElement(const QString &key, Units units);

private:
    PipingDocument &m_document;
    QString m_key;
    Units m_units = Units::English;
};
