#pragma once

#include <QFont>
#include <QPageSize>
#include <QString>
#include <functional>

class QImage;
class QPainter;
class QPrinter;
class QRectF;

// Returns the font with its size in pixels, as large as on the screen. Drawings that are scaled to a page need it: a
// font with a size in points would become too large, because the printer's resolution would enlarge it a second time.
QFont pixelFont(QFont font, bool bold = false);

using PagePainter = std::function<void(QPainter &, const QRectF &page, int number)>; // the first page has number 0

enum class Sheet {
    Graph,   // landscape; the page is the area inside the printer's margins
    Document // portrait; the page is the whole sheet of paper
};

QPageSize usualPaper(); // returns Letter in countries that use it, otherwise A4

// Returns a file name for a document. Characters of the title that file names can't have are left out.
QString pdfName(const QString &title);

// Lets the user choose a printer or a PDF file, and the pages. Prints the pages as one job. Returns false if the user
// cancelled. Throws error 57 if the printer refuses the job.
//
// A long job shows its progress, and the user can cancel it. A PDF file is only written when all its pages are ready.
bool printPages(int pages, const PagePainter &paint, Sheet sheet = Sheet::Graph, const QString &title = {});

// Saves all pages of a document as a PDF file for the usual paper. Shows its progress as printPages() does. Returns
// false if the user cancelled.
bool savePdf(const QString &path, int pages, const PagePainter &paint, const QString &title);

// Replaces the print dialog, for tests. `choose` sets up the printer, and returns false to cancel. An empty function
// brings the dialog back.
void replacePrintDialog(std::function<bool(QPrinter &)> choose);

QByteArray encodePicture(const QImage &image, const char *format); // `format` is "BMP" or "JPG"
void savePicture(const QImage &image, const QString &path, const char *format = "BMP");
