#pragma once

#include <QString>

// The pages of the HelpFiles folder and the manual are HTML with marks, which are filled when a page loads (see
// PageMarks.h). "PipeTablesMetric.html" is PipeTables.html filled in metric units, so each page is written once.

// A page in the language of the interface comes before the English one. Error 53 when there is neither.
QString loadHelpPage(const QString &path);
