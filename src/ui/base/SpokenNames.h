#pragma once

#include <QString>

class QWidget;

// Sets the name that screen readers say for a control: the caption, and the side if the control is for cooling or
// heating. Without this name, screen readers would say the title of the section.
void setSpokenName(QWidget &control, const QString &caption);

// Gives a name for screen readers to each box, list and stepper that has none. The name is the text before the control.
void addMissingSpokenNames(const QWidget &window);
