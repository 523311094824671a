#pragma once

#include <QColor>

class QApplication;
class QLabel;
class QVariant;
class QWidget;

// The looks of the program: one style, one palette, one style sheet. Windows set no colour, face or size of their own.
void applyStyle(QApplication &app);

// Sets a property that the style sheet follows: "side" 0 or 1, "outOfRange", "stale".
void mark(QWidget *widget, const char *property, const QVariant &value);

void colour(QLabel *label, const QColor &text);
void bold(QWidget *widget, bool on = true, double size = 1); // size: times the window's font

namespace colours {
inline const QColor text{"#14201B"}, muted{"#55645E"}, disabled{"#8B9893"};
inline const QColor window{"#F1F5F3"}, page{"#FFFFFF"}, hairline{"#C9D4CF"}, border{"#A9B8B2"};
inline const QColor accent{"#0B6B50"}, selected{"#D3E8DF"}, workspace{"#004330"};
inline const QColor side[2]{"#303088", "#BB5050"}; // cooling, heating
inline const QColor losing{"#777777"};             // results of the side that does not govern
inline const QColor monthly{"#800080"}, hourly{"#008000"};
inline const QColor outOfRange{"#FF0000"}, unconverged{"#C000C0"};
}
