#pragma once

#include "core/base/Units.h"
#include "platform/PropertyGrid.h"

struct PipingDocument;

// The property grid of one element. It writes edits into the document and then calls `edited`.
class PropertyWindow : public PropertyGrid
{
public:
    PropertyWindow(PipingDocument &document, std::function<void()> edited);

    void showElement(const QString &key, Units units); // as it is now; empty when no element has the key

private:
    PipingDocument &m_document;
    QString m_key;
    Units m_units = Units::English;
};
