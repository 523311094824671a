#pragma once

#include "platform/Colours.h"

class QApplication;
class QLabel;
class QVariant;
class QWidget;

// Sets the look of all windows: a style, a palette and the style sheet style.css.
void applyStyle(QApplication &app);

// Sets a property that the style sheet uses, and updates the look of the widget. Such properties are "side" (0 or 1),
// "outOfRange", "excluded" and "stale".
void mark(QWidget *widget, const char *property, const QVariant &value);

void colour(QLabel *label, const QColor &text);
void bold(QWidget *widget, bool on = true, double sizeFactor = 1); // the factor enlarges the usual font size
