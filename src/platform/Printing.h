#pragma once

#include <functional>

class QImage;
class QPainter;
class QPrinter;
class QRectF;
class QString;
class QWidget;

// Lets the user choose a printer and prints the pages, numbered from 0, as one job. False after Cancel.
// Error 57 when the printer refuses.
bool printPages(QWidget *parent, int pages,
                const std::function<void(QPainter &, const QRectF &page, int number)> &paint);

// What sets up the printer in place of the user; false is Cancel.
void setPrinterChoice(std::function<bool(QPrinter &)> choose);

void savePicture(const QImage &image, const QString &path, const char *format = "BMP");
