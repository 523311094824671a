#pragma once

#include <QString>

// The manual and the pages of the HelpFiles folder are HTML files with marks such as {{length 20}}. When a page is
// loaded, captions and numbers of the program replace the marks; see PageMarks.h.
//
// Each page is written only once. The name "PipeTablesMetric.html" means PipeTables.html with numbers in metric units,
// unless there is a file with this name.

// Returns a page in the language of the interface, or else the English page. Throws error 53 if there is neither.
QString loadHelpPage(const QString &path);
