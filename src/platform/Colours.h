#pragma once

#include <QColor>

// The colours of windows and reports.
namespace colours {
inline const QColor text{"#14201B"}, muted{"#55645E"}, disabled{"#8B9893"};
inline const QColor window{"#F1F5F3"}, page{"#FFFFFF"}, hairline{"#C9D4CF"}, border{"#A9B8B2"};
inline const QColor accent{"#0B6B50"}, selected{"#D3E8DF"}, workspace{"#004330"};
// Backgrounds. `band` is for the titles of tables in reports, `desk` for the area around a report's preview and for
// inactive title bars.
inline const QColor band{"#E2ECE8"}, desk{"#DCE5E1"};
inline const QColor side[2]{"#303088", "#BB5050"}; // cooling, heating
inline const QColor notGoverning{"#777777"};       // results for cooling or heating, whichever needs the shorter loop
inline const QColor monthly{"#800080"}, hourly{"#008000"};
inline const QColor outOfRange{"#FF0000"}, unconverged{"#C000C0"};
}
