#include "PropertyWindow.h"

#include "core/piping/PropertyRows.h"

PropertyWindow::PropertyWindow(PipingDocument &document, std::function<void()> edited)
    : PropertyGrid("PropertyWindow1"), m_document(document)
{
    connect(this, &PropertyGrid::edited, this, [this, edited] {
        showElement(m_key, m_units); // the edit can have changed other rows, too
        edited();
    });
}

void PropertyWindow::showElement(const QString &key, Units units)
{
    if (key != m_key || units != m_units) {
        // Stores what the user is still typing for the former element. This shows the former element again, so m_key
        // must not change before.
        settle();
        clearChangeMarks();
    }
    m_key = key;
    m_units = units;
    showRows(propertyRows(m_document, key, units));
}
