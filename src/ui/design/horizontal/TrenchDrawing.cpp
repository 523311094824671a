#include "TrenchDrawing.h"

#include "ui/base/Style.h"

#include <QPainter>
#include <algorithm>

static void paintPipe(QPainter &painter, QPointF middle, double radius, bool bold)
{
    painter.setBrush(bold ? QBrush(painter.pen().color()) : QBrush(colours::page));
    painter.drawEllipse(middle, radius, radius);
}

void TrenchDrawing::paint(QPainter &painter, const QRectF &area, const QColor &colour) const
{
    // The width of each trench configuration, as a fraction of the drawing's width.
    static constexpr double trenchWidth[]{0.34, 0.56, 0.8, 0.42, 0.86};
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(colour, 1.5));
    painter.setBrush(Qt::NoBrush);

    const double surface = area.top() + 3, floor = area.bottom() - 2,
                 half = trenchWidth[trenchConfiguration] * area.width() / 2;
    const double left = area.center().x() - half, right = area.center().x() + half;
    painter.drawPolyline(QPolygonF({{area.left(), surface}, {left, surface}, {left, floor},
                                    {right, floor}, {right, surface}, {area.right(), surface}}));

    const double depth = floor - surface, radius = std::min(area.width(), depth) / 14;
    if (trenchConfiguration >= standingCoil) { // draws three loops of the coil, one behind the other
        const bool standing = trenchConfiguration == standingCoil;
        const QPointF next = standing ? QPointF(half * 0.3, -0.04 * depth) : QPointF(half * 0.07, -0.09 * depth);
        const QPointF middle(area.center().x(), floor - (standing ? 0.42 : 0.24) * depth);
        for (const int loop : {-1, 0, 1})
            painter.drawEllipse(middle + loop * next, half * (standing ? 0.36 : 0.74), (standing ? 0.3 : 0.1) * depth);
    } else {
        const int columns = trenchConfiguration + 1;
        const double across = 2 * half / (columns + 0.5), above = std::min(0.8 * depth / layers, 5 * radius);
        const double shift = offsetPipes ? across / (columns == 1 ? 3 : 2) : 0;
        for (int layer = 0; layer < layers; ++layer) {
            for (int column = 0; column < columns; ++column) {
                const double x = area.center().x() + (column - (columns - 1) / 2.0) * across
                                 + (layer % 2 == 1 ? shift / 2 : -shift / 2);
                paintPipe(painter, {x, floor - 2 * radius - layer * above}, radius, layer == 0);
            }
        }
    }
    painter.restore();
}

QIcon TrenchDrawing::icon(QSize size, const QColor &colour) const
{
    constexpr int sharp = 2; // twice the pixels, so that the icon is sharp on screens with a high resolution
    QPixmap picture(size * sharp);
    picture.setDevicePixelRatio(sharp);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    paint(painter, QRectF(QPointF(), QSizeF(size)), colour);
    return picture;
}

SpacingDiagram::SpacingDiagram(const QString &name)
{
    setObjectName(name);
    setFixedHeight(fontMetrics().height() * 6);
    setMinimumWidth(fontMetrics().height() * 10);
}

void SpacingDiagram::show(bool slinky, bool across, bool above)
{
    m_slinky = slinky;
    m_across = across;
    m_above = above;
    update();
}

// Draws a distance as a line with a stroke at each end and its letter in the middle. applies: false draws it grey.
static void paintDimension(QPainter &painter, QPointF from, QPointF to, const QString &letter, bool applies)
{
    painter.setPen(QPen(applies ? colours::accent : colours::disabled, 1.2));
    painter.drawLine(from, to);
    const QPointF end = from.x() == to.x() ? QPointF(4, 0) : QPointF(0, 4);
    painter.drawLine(from - end, from + end);
    painter.drawLine(to - end, to + end);
    const double height = painter.fontMetrics().height();
    const QPointF middle = (from + to) / 2 + (from.x() == to.x() ? QPointF(-height, 0) : QPointF(0, height * 0.75));
    painter.drawText(QRectF(middle - QPointF(height, height), QSizeF(2 * height, 2 * height)), Qt::AlignCenter, letter);
}

void SpacingDiagram::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    m_slinky ? paintCoil(painter) : paintStraight(painter);
}

// Draws two pipes side by side and a third one above the left pipe.
void SpacingDiagram::paintStraight(QPainter &painter) const
{
    const double unit = fontMetrics().height(), radius = unit * 0.5;
    const QPointF lower(3 * unit, 3.9 * unit), upper(lower.x(), 1.1 * unit), beside(lower.x() + 4 * unit, lower.y());
    painter.setPen(QPen(m_across || m_above ? colours::text : colours::disabled, 1.5));
    for (const QPointF &pipe : {lower, upper, beside})
        paintPipe(painter, pipe, radius, false);
    paintDimension(painter, {lower.x() - 1.2 * unit, upper.y()}, {lower.x() - 1.2 * unit, lower.y()}, "Y", m_above);
    paintDimension(painter, {lower.x(), lower.y() + 0.9 * unit}, {beside.x(), lower.y() + 0.9 * unit}, "X", m_across);
}

void SpacingDiagram::paintCoil(QPainter &painter) const
{
    const double unit = fontMetrics().height(), radius = 1.7 * unit, pitch = 1.4 * unit;
    const QPointF first(4 * unit, 2.1 * unit);
    painter.setPen(QPen(colours::text, 1.5));
    for (int loop = 0; loop < 4; ++loop)
        painter.drawEllipse(first + QPointF(loop * pitch, 0), radius, radius);
    paintDimension(painter, {first.x() - radius - 0.6 * unit, first.y() - radius},
                   {first.x() - radius - 0.6 * unit, first.y() + radius}, "D", true);
    paintDimension(painter, {first.x(), first.y() + radius + 0.6 * unit},
                   {first.x() + pitch, first.y() + radius + 0.6 * unit}, "P", true);
}
