#include "Printing.h"

#include "core/base/LineFile.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>
#include <QPrintDialog>
#include <QPrinter>

static std::function<bool(QPrinter &)> chooser;

void setPrinterChoice(std::function<bool(QPrinter &)> choose)
{
    chooser = std::move(choose);
}

bool printPages(QWidget *parent, int pages, const std::function<void(QPainter &, const QRectF &, int)> &paint)
{
    QPrinter printer(QPrinter::HighResolution);
    printer.setPageOrientation(QPageLayout::Landscape);
    if (!(chooser ? chooser(printer) : QPrintDialog(&printer, parent).exec() == QDialog::Accepted))
        return false;
    QPainter painter;
    if (!painter.begin(&printer))
        throw RuntimeError(RuntimeError::DeviceError);
    for (int page = 0; page < pages; ++page) {
        if (page > 0 && !printer.newPage())
            throw RuntimeError(RuntimeError::DeviceError);
        paint(painter, QRectF({0, 0}, printer.pageLayout().paintRectPixels(printer.resolution()).size()), page);
    }
    if (!painter.end())
        throw RuntimeError(RuntimeError::DeviceError);
    return true;
}

void savePicture(const QImage &image, const QString &path, const char *format)
{
    QBuffer buffer;
    buffer.open(QIODevice::WriteOnly);
    if (!image.save(&buffer, format, 90))
        throw RuntimeError(RuntimeError::DeviceError, path);
    writeFile(path, buffer.data());
}
