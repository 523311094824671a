#pragma once

#include <QFont>
#include <QPageSize>
#include <QString>
#include <functional>

class QImage;
class QPainter;
class QPrinter;
class QRectF;

// A font in pixels, as large as on the screen. What is drawn with it keeps its proportions on a painter that is scaled
// to a page, which would enlarge points by the printer's resolution once more.
QFont pixelFont(QFont font, bool bold = false);

using PagePainter = std::function<void(QPainter &, const QRectF &page, int number)>; // numbered from 0

enum class Sheet {
    Graph,   // lies on its side; the page is what the printer's margins leave
    Document // stands upright; the page is the whole paper
};

QPageSize usualPaper(); // Letter where offices use it, else A4

// A long job shows its progress and can be cancelled. A PDF is written whole or not at all.

QString pdfName(const QString &title); // without what no file name may hold

// Lets the user choose a printer or a PDF file and the pages, and prints these as one job. False after Cancel.
// Error 57 when the printer refuses.
bool printPages(int pages, const PagePainter &paint, Sheet sheet = Sheet::Graph, const QString &title = {});

// All pages of a document on the usual paper. False after Cancel.
bool savePdf(const QString &path, int pages, const PagePainter &paint, const QString &title);

// What sets up the printer in place of the user; false is Cancel.
void setPrinterChoice(std::function<bool(QPrinter &)> choose);

QByteArray encodePicture(const QImage &image, const char *format); // "BMP" or "JPG"
void savePicture(const QImage &image, const QString &path, const char *format = "BMP");
