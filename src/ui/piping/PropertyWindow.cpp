#include "PropertyWindow.h"

#include "core/piping/PropertyRows.h"

PropertyWindow::PropertyWindow(PipingDocument &document, std::function<void()> edited)
    : PropertyGrid("PropertyWindow1"), m_document(document)
{
    connect(this, &PropertyGrid::edited, this, [this, edited] {
        showElement(m_key, m_units);
        edited();
    });
}

void PropertyWindow::showElement(const QString &key, Units units)
{
    if (key != m_key || units != m_units) {
        settle(); // stores what the user is still typing for the former element
        clearChangeMarks();
    }
    m_key = key;
    m_units = units;
    showRows(propertyRows(m_document, key, units));
}
