#pragma once

#include <QString>

class QWidget;

// The name of a control for screen readers, which would call a box by its section's title.
QString spokenName(const QWidget &control, const QString &caption);

// Gives the boxes, lists and steppers that have no name that of the words before them.
void nameByPlace(const QWidget &window);
