#pragma once

#include "platform/Colours.h"

class QApplication;
class QLabel;
class QVariant;
class QWidget;

// The looks of the program: one style, one palette, one style sheet. Windows set no colour, face or size of their own.
void applyStyle(QApplication &app);

// Sets a property that the style sheet follows: "side" 0 or 1, "outOfRange", "excluded", "stale".
void mark(QWidget *widget, const char *property, const QVariant &value);

void colour(QLabel *label, const QColor &text);
void bold(QWidget *widget, bool on = true, double size = 1); // size: times the window's font
