#pragma once

#include <QFont>
#include <QPageSize>
#include <QString>
#include <functional>

class QImage;
class QPainter;
class QPrinter;
class QRectF;

// Returns the font with its size given in pixels, as large as on the screen. Use it in drawings that are scaled to a
// page. With a size in points, the texts would become too large on paper, because the printer's resolution would
// enlarge them a second time.
QFont pixelFont(QFont font, bool bold = false);

// Draws the page with this number, where the first page has number 0.
using PagePainter = std::function<void(QPainter &, const QRectF &page, int number)>;

enum class Sheet {
    Graph,   // landscape, drawn inside the printer's margins
    Document // portrait, drawn on the whole sheet with its own margins
};

QPageSize usualPaper(); // Letter in countries that use it, otherwise A4

// Returns a file name for a document with this title. Characters that can't be in file names are left out.
QString pdfName(const QString &title);

// Lets the user choose a printer or a PDF file, and the pages to print. Then calls `paint` for each of these pages.
// Returns false if the user has cancelled. Throws DeviceError if the printer refuses the job. The title is the name of
// the print job, and the PDF file is proposed under this name.
//
// During a long job, the user sees the progress and can cancel. Nothing is printed, and no PDF file is written, before
// all pages are ready.
bool printPages(int pages, const PagePainter &paint, const QString &title, Sheet sheet = Sheet::Graph);

// Saves all pages of a document as a PDF file for the usual paper. Shows the progress as printPages() does. Returns
// false if the user has cancelled.
bool savePdf(const QString &path, int pages, const PagePainter &paint, const QString &title);

// Replaces the print dialog, for tests. `choose` is called instead of the dialog and sets up the printer. If it returns
// false, the job is cancelled. An empty function brings the dialog back.
void replacePrintDialog(std::function<bool(QPrinter &)> choose);

QByteArray encodePicture(const QImage &image, const char *format); // `format`: "BMP" or "JPG"
void savePicture(const QImage &image, const QString &path, const char *format = "BMP");
