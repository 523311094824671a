#include "ReportBand.h"

#include <QFontMetricsF>
#include <QPaintEngine>
#include <QPainter>

namespace report {

void Mark::paint(QPainter &painter) const
{
    if (drawing) {
        painter.save();
        drawing(painter, box);
        painter.restore();
    } else if (!text.isEmpty()) {
        const QFontMetricsF metrics(font);
        painter.setFont(font);
        painter.setPen(colour);
        painter.drawText(QPointF(box.left(), box.center().y() + (metrics.ascent() - metrics.descent()) / 2), text);
    } else {
        painter.fillRect(box, colour);
    }
}

// Draws an image into the box. For a screen, a large image is first scaled to its size in pixels, because the painter's
// own scaling would make edges ragged.
static void paintPicture(QPainter &painter, const QRectF &box, const QImage &image)
{
    const QSize pixels = painter.deviceTransform().mapRect(box).size().toSize();
    const bool shrinks = painter.paintEngine()->type() == QPaintEngine::Raster && pixels.width() < image.width();
    painter.setRenderHints(QPainter::SmoothPixmapTransform | QPainter::LosslessImageRendering);
    painter.drawImage(box, shrinks ? image.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation) : image);
}

void Band::addPictureAtBottom(const QImage &image, const QRectF &room, Qt::Edge side)
{
    if (image.isNull())
        return;
    QRectF box(room.topLeft(), QSizeF(image.size()).scaled(room.size(), Qt::KeepAspectRatio));
    box.moveBottom(room.bottom());
    if (side == Qt::RightEdge)
        box.moveRight(room.right());
    marks.push_back({.box = box, .drawing = [image](QPainter &painter, const QRectF &place) {
                         paintPicture(painter, place, image);
                     }});
}

void Band::addAt(const Band &other, double top)
{
    for (Mark mark : other.marks) {
        mark.box.translate(0, top);
        marks.push_back(std::move(mark));
    }
    height = std::max(height, top + other.height);
}

Band Band::removeTopLines(double room)
{
    double cut = room; // gets smaller, so that the cut is above the first line that doesn't fit
    for (const Mark &mark : marks) {
        const bool isFirstLine = mark.box.top() <= 0; // it is removed even if its lower part is outside `room`
        if (!mark.text.isEmpty() && !isFirstLine && mark.box.bottom() > room)
            cut = std::min(cut, mark.box.top());
    }
    Band top{cut};
    std::vector<Mark> rest;
    for (Mark &mark : marks) {
        const bool beginsAboveCut = mark.box.top() < cut;
        const bool endsBelowCut = mark.box.bottom() > cut;
        const bool isFilledRectangle = mark.text.isEmpty() && !mark.drawing;
        const bool isDivided = beginsAboveCut && endsBelowCut && isFilledRectangle; // texts and drawings stay whole
        if (beginsAboveCut)
            top.marks.push_back(mark);
        if (isDivided) {
            top.marks.back().box.setBottom(cut);
            mark.box.setTop(cut);
        }
        if (!beginsAboveCut || isDivided) {
            mark.box.translate(0, -cut);
            rest.push_back(std::move(mark));
        }
    }
    marks = std::move(rest);
    height -= cut;
    return top;
}

}
