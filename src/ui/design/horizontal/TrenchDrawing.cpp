/*
 * Paints trench cross-sections and a small diagram of pipe distances, scaled to the given area or
 * to the font. TrenchDrawing::paint sets the pen and brush, draws the outline and hands the trench
 * rectangle to the coil or pipe method, which relies on that pen and brush; icon takes the same
 * path onto a pixmap. SpacingDiagram keeps the arrangement it was last given, and each repaint
 * reads it to choose between straight pipes and a coil.
 */
#include "TrenchDrawing.h"

#include "ui/base/Style.h"

#include <QPainter>
#include <algorithm>

static void paintPipe(QPainter &painter, QPointF middle, double radius, bool filled)
{
    // The outline uses the pen that the caller has set, so setPen must come first. An unfilled
    // pipe gets the page colour instead of no brush, which hides whatever was drawn beneath it.
    painter.setBrush(filled ? QBrush(painter.pen().color()) : QBrush(colours::page));
    painter.drawEllipse(middle, radius, radius);
}

static double widthOfTrench(TrenchConfiguration configuration, double drawingWidth)
{
    switch (configuration) {
    case singleColumn: return 0.34 * drawingWidth;
    case twoColumns: return 0.56 * drawingWidth;
    case threeColumns: return 0.8 * drawingWidth;
    case standingCoil: return 0.42 * drawingWidth;
    case lyingCoil: return 0.86 * drawingWidth;
    }
    return drawingWidth;
}

void TrenchDrawing::paint(QPainter &painter, const QRectF &area, const QColor &colour) const
{
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(colour, 1.5));
    painter.setBrush(Qt::NoBrush);

    const double surface = area.top() + 3, floor = area.bottom() - 2;
    const double width = widthOfTrench(trenchConfiguration, area.width()), left = area.center().x() - width / 2;
    const QRectF trench(left, surface, width, floor - surface);
    painter.drawPolyline(QPolygonF({{area.left(), surface}, trench.topLeft(), trench.bottomLeft(),
                                    trench.bottomRight(), trench.topRight(), {area.right(), surface}}));
    // An area 100 wide and 75 high gives a trench height of 70 and so a radius of 5.
    const double pipeRadius = std::min(area.width(), trench.height()) / 14;
    if (trenchConfiguration == standingCoil || trenchConfiguration == lyingCoil)
        paintCoil(painter, trench);
    else
        paintStraightPipes(painter, trench, pipeRadius);
    painter.restore();
}

// Draws three loops of the coil, one behind the other.
void TrenchDrawing::paintCoil(QPainter &painter, const QRectF &trench) const
{
    const bool standing = trenchConfiguration == standingCoil;
    const double half = trench.width() / 2, depth = trench.height();
    // The loops go from lower left to upper right. The lowest standing loop ends 0.42 - 0.04 - 0.3
    // = 0.08 of the depth above the floor, the lowest lying one 0.24 - 0.09 - 0.1 = 0.05, so these
    // factors must be changed together.
    const QPointF nextLoop = standing ? QPointF(half * 0.3, -0.04 * depth) : QPointF(half * 0.07, -0.09 * depth);
    const QPointF middle(trench.center().x(), trench.bottom() - (standing ? 0.42 : 0.24) * depth);
    for (const int loop : {-1, 0, 1})
        painter.drawEllipse(middle + loop * nextLoop, half * (standing ? 0.36 : 0.74), (standing ? 0.3 : 0.1) * depth);
}

void TrenchDrawing::paintStraightPipes(QPainter &painter, const QRectF &trench, double radius) const
{
    const int columns = trenchConfiguration == singleColumn ? 1 : trenchConfiguration == twoColumns ? 2 : 3;
    // The extra half column leaves room for the shift. With two columns in a trench 56 wide, the
    // spacing is 22.4 and the shift 5.6, so the outermost pipe's centre stays 11.2 from the wall.
    const double betweenColumns = trench.width() / (columns + 0.5);
    // At a height of 70 and a radius of 5, two layers are 25 apart, because 5 * radius is less
    // than 28. Three layers move closer, to about 18.7.
    const double betweenLayers = std::min(0.8 * trench.height() / layers, 5 * radius);
    const double firstColumn = trench.center().x() - (columns - 1) / 2.0 * betweenColumns;
    // If the pipes are offset, every second layer is shifted to the right, and the others to the left.
    const double offset = offsetPipes ? betweenColumns / (columns == 1 ? 6 : 4) : 0;
    for (int layer = 0; layer < layers; ++layer) {
        const double y = trench.bottom() - 2 * radius - layer * betweenLayers;
        const double shift = layer % 2 == 1 ? offset : -offset;
        for (int column = 0; column < columns; ++column)
            paintPipe(painter, {firstColumn + column * betweenColumns + shift, y}, radius, layer == 0);
    }
}

QIcon TrenchDrawing::icon(QSize size, const QColor &colour) const
{
    constexpr int sharp = 2; // twice the pixels, so that the icon is sharp on screens with a high resolution
    QPixmap picture(size * sharp);
    // Set before the painter starts, so that it counts in units of size instead of pixels and
    // paint can be given the plain size.
    picture.setDevicePixelRatio(sharp);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    paint(painter, QRectF(QPointF(), QSizeF(size)), colour);
    return picture;
}

SpacingDiagram::SpacingDiagram(const QString &name)
{
    setObjectName(name);
    // Both painting methods measure in font heights and count on this size: the last coil circle
    // ends at 4 + 3 * 1.4 + 1.7 = 9.9 of the 10 units.
    setFixedHeight(fontMetrics().height() * 6);
    setMinimumWidth(fontMetrics().height() * 10);
}

void SpacingDiagram::explain(const Arrangement &arrangement)
{
    m_arrangement = arrangement;
    update();
}

// Draws a distance as a line with a stroke at each end and its letter in the middle. applies: false draws it grey.
static void paintDimension(QPainter &painter, QPointF from, QPointF to, const QString &letter, bool applies)
{
    painter.setPen(QPen(applies ? colours::accent : colours::disabled, 1.2));
    painter.drawLine(from, to);
    // The exact comparison works because the callers pass the same expression for both x values of
    // a vertical line. The end strokes lie across the line.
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
    m_arrangement.slinky() ? paintCoil(painter) : paintStraight(painter);
}

// Draws two pipes side by side and a third one above the left pipe.
void SpacingDiagram::paintStraight(QPainter &painter) const
{
    const bool hasColumns = m_arrangement.hasColumns(), hasLayers = m_arrangement.hasLayers();
    const double unit = fontMetrics().height(), radius = unit * 0.5;
    const QPointF lower(3 * unit, 3.9 * unit), upper(lower.x(), 1.1 * unit), beside(lower.x() + 4 * unit, lower.y());
    // The pipes turn grey only if neither distance applies. They are drawn first because
    // paintDimension changes the pen.
    painter.setPen(QPen(hasColumns || hasLayers ? colours::text : colours::disabled, 1.5));
    for (const QPointF &pipe : {lower, upper, beside})
        paintPipe(painter, pipe, radius, false);
    paintDimension(painter, {lower.x() - 1.2 * unit, upper.y()}, {lower.x() - 1.2 * unit, lower.y()}, "Y", hasLayers);
    paintDimension(painter, {lower.x(), lower.y() + 0.9 * unit}, {beside.x(), lower.y() + 0.9 * unit}, "X", hasColumns);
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
    // The pitch is measured from the centre of the first circle to that of the second.
    paintDimension(painter, {first.x(), first.y() + radius + 0.6 * unit},
                   {first.x() + pitch, first.y() + radius + 0.6 * unit}, "P", true);
}
