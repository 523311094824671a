#pragma once

#include "core/base/Units.h"

// A page holds prose; captions and numbers of the program come from the program when the page loads, so that the two
// can't disagree. Marks stand in double braces:
//
//     {{CheckSoilTables}}             the text of that name (resources/texts.inc), in bold, without its colon
//     {{FileMenu > NewBorehole}}      the way to a menu item
//     {{fluids}}                      a table or a number of the program: see PageMarks.cpp
//     {{length 20}}                   an English value in both unit systems: "20 ft (6.1 m)"
//     {{range density 80 110}}        two of them in the page's units: "80 to 110"
//     {{unit density}}                the unit of those
//
// A mark that is none of these stays as it is.
QString fillMarks(const QString &page, Units units);
