#pragma once

#include "core/base/Units.h"

// Replaces the marks of a help page by captions and numbers of the program, so that the page always agrees with the
// program. Marks are in double braces:
//
//     {{CheckSoilTables}}             the text with this name in resources/texts.inc, in bold and without its colon
//     {{FileMenu > NewBorehole}}      the path to a menu item
//     {{fluids}}                      a table or a number that the program makes; see `programValues` in PageMarks.cpp
//     {{length 20}}                   an English value in both unit systems: "20 ft (6.1 m)"
//     {{range density 80 110}}        a range of English values in the page's units: "80 to 110"
//     {{unit density}}                the unit of such a range
//
// All other marks stay as they are.
QString replaceMarksInPage(const QString &page, Units units);
