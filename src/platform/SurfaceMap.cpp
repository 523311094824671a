/*
 * Projects a square grid of heights onto the window as a shaded surface and lets the mouse change
 * the view. Both the window and a printed page go through `draw`, which computes one `Projection`
 * from turn, tilt, zoom, proportions and pan and hands it to the drawing steps. The surface has no
 * depth buffer: cells are painted from far to near, and the tool tip searches the same list
 * backwards to find the cell on top. Mouse handlers only change the view state and request a
 * repaint, so nothing derived from it is stored.
 */
#include "SurfaceMap.h"

#include "Printing.h"

#include <QHelpEvent>
#include <QLinearGradient>
#include <QMouseEvent>
#include <QPainter>
#include <QToolTip>
#include <cmath>
#include <numbers>
#include <ranges>

namespace {

// Expects `z` from 0 to 1. Red and blue fall to 0 while green falls only to 128, so 0 gives white,
// 0.5 about (128, 191, 128) and 1 gives (0, 128, 0).
QColor heightColour(double z)
{
    return QColor::fromRgbF(1 - z, 1 - z * (1 - 128 / 255.0), 1 - z);
}

}

SurfaceMap::SurfaceMap(QWidget *parent) : QWidget(parent)
{
    // `paint` and `mouseMoveEvent` divide by the width and height, so these must not become zero.
    setMinimumSize(240, 160);
}

// `z` must hold size * size heights, because `value` reads it without a check. The turn, zoom and
// label positions stay as the user left them.
void SurfaceMap::setData(SurfaceData data)
{
    m_data = std::move(data);
    update();
}

SurfaceMap::Projection SurfaceMap::projection() const
{
    // At zoom 1, a coordinate range of 1 is half the shorter side of the window: 240 pixels in a
    // window of 760 by 480.
    const double scale = 0.5 * std::min(width(), height()) * m_zoom;
    const double cosine = scale * std::cos(m_turn), sine = scale * std::sin(m_turn);
    const auto [x, y, z] = m_proportions;
    const QPointF middle(width() / 2.0, height() * 0.52); // a little below the middle of the window
    // A tilt of 0 looks from the side, where the ground shrinks to a line. A quarter turn looks
    // straight down, where heights no longer move a point. The pan is added in pixels after
    // scaling, so zooming does not change it.
    return {.xx = cosine * x,
            .xy = -sine * y,
            .yx = sine * std::sin(m_tilt) * x,
            .yy = cosine * std::sin(m_tilt) * y,
            .yz = scale * std::cos(m_tilt) * z,
            .middle = middle + m_pan};
}

// Returns the x and y of the corner that is nearest to the user. Coordinates are between -0.5 and 0.5.
QPointF SurfaceMap::nearestCorner() const
{
    // With a positive tilt, nearer points are lower on the screen. If the sine of the turn is
    // negative, a growing x moves a point down, so the side at 0.5 is the near one. The cosine
    // decides the same for y.
    return {std::sin(m_turn) < 0 ? 0.5 : -0.5, std::cos(m_turn) < 0 ? 0.5 : -0.5};
}

// Returns all cells of the surface. When they are drawn in this order, near cells cover far ones.
std::vector<SurfaceMap::Cell> SurfaceMap::cellsFromFarToNear() const
{
    const bool lastColumnIsNearest = nearestCorner().x() > 0, lastRowIsNearest = nearestCorner().y() > 0;
    // A grid of `size` points has size - 1 cells in each direction, so the last index is size - 2.
    // With size 3 and the initial turn of 0.6, the order is (1, 1), (0, 1), (1, 0), (0, 0).
    const int last = m_data.size - 2;
    std::vector<Cell> cells;
    for (int i = 0; i <= last; ++i) {
        for (int j = 0; j <= last; ++j)
            cells.push_back({lastColumnIsNearest ? j : last - j, lastRowIsNearest ? i : last - i});
    }
    return cells;
}

// Needs a size of at least 2, or the step would divide by zero. The corners go around the cell,
// since a zigzag order would make the outline cross itself.
QPolygonF SurfaceMap::cellOutline(const Projection &view, Cell cell) const
{
    const double step = 1.0 / (m_data.size - 1);
    const auto corner = [&](int i, int j) { return view.point(i * step - 0.5, j * step - 0.5, value(i, j) - 0.5); };
    const auto [column, row] = cell;
    return QPolygonF{corner(column, row), corner(column + 1, row), corner(column + 1, row + 1),
                     corner(column, row + 1)};
}

void SurfaceMap::drawAxes(QPainter &painter, const Projection &view) const
{
    painter.setFont(pixelFont(font()));
    painter.setPen(QColor(50, 50, 50));
    const QPolygonF ground{view.point(-0.5, -0.5, -0.5), view.point(0.5, -0.5, -0.5), view.point(0.5, 0.5, -0.5),
                           view.point(-0.5, 0.5, -0.5)};
    painter.setBrush(Qt::NoBrush);
    painter.drawPolygon(ground);
    // Writes a caption at a little distance from a point, outside of the ground.
    const auto caption = [&](QPointF point, const QString &text) {
        constexpr double distance = 34;
        const QPointF away = point - view.point(0, 0, -0.5);
        // The lower limit of 1 avoids a division by zero when the point falls on the middle of the
        // ground.
        const double length = std::max(1.0, std::hypot(away.x(), away.y()));
        QRectF box(0, 0, 160, 20);
        box.moveCenter(point + away * (distance / length));
        painter.drawText(box, Qt::AlignCenter, text);
    };
    // The axes of x and y have their captions at the two nearest edges. The axis of the height stands at the corner
    // that is furthest to the right on the screen.
    const QPointF nearest = nearestCorner(), right(-nearest.y(), nearest.x());
    caption(view.point(0, nearest.y(), -0.5), m_data.axes[0]);
    caption(view.point(nearest.x(), 0, -0.5), m_data.axes[1]);
    painter.drawLine(view.point(right.x(), right.y(), -0.5), view.point(right.x(), right.y(), 0.5));
    caption(view.point(right.x(), right.y(), 0), m_data.axes[2]);
}

// Used for drawing as well as for finding the title under the mouse, so both agree. The large
// rectangle leaves room to measure a title of several lines.
QRectF SurfaceMap::titleBox() const
{
    const QFontMetricsF letters(pixelFont(font(), true));
    const QRectF text = letters.boundingRect(QRectF(0, 0, 2000, 2000), Qt::AlignLeft, m_data.title);
    return text.translated(m_titleAt.x() * width(), m_titleAt.y() * height());
}

QRectF SurfaceMap::colourScaleBox() const
{
    return {m_colourScaleAt.x() * width(), m_colourScaleAt.y() * height(), 46, 140};
}

void SurfaceMap::draw(QPainter &painter) const
{
    QLinearGradient sky(0, 0, 0, height());
    sky.setColorAt(0, Qt::white);
    sky.setColorAt(1, QColor(173, 216, 230));
    painter.fillRect(rect(), sky);
    if (m_data.size < 2)
        return;

    const Projection view = projection();
    // The order matters: the surface may cover the axes, while the title and the colour scale stay
    // on top of it.
    drawAxes(painter, view);
    drawSurface(painter, view);
    painter.setFont(pixelFont(font(), true));
    painter.setPen(palette().color(QPalette::Text));
    painter.drawText(titleBox(), Qt::AlignLeft | Qt::TextDontClip, m_data.title);
    drawColourScale(painter);
}

void SurfaceMap::drawSurface(QPainter &painter, const Projection &view) const
{
    // Smoothed edges would let the background shine through between neighbouring cells. The
    // outline in the cell's own colour closes the remaining gaps.
    painter.setRenderHint(QPainter::Antialiasing, false);
    for (const Cell &cell : cellsFromFarToNear()) {
        const double height = value(cell.column, cell.row);
        const double rise = value(cell.column + 1, cell.row + 1) - height;
        // Slopes that face one way are darker, as if the light came from the other side.
        const int shadow = int(std::clamp(rise * m_data.size * 4, 0.0, 15.0));
        const QColor lit = heightColour(height + rise / 2).darker(100 + shadow);
        painter.setPen(QPen(lit, 0));
        painter.setBrush(lit);
        painter.drawConvexPolygon(cellOutline(view, cell));
    }
    painter.setRenderHint(QPainter::Antialiasing);
}

void SurfaceMap::drawColourScale(QPainter &painter) const
{
    const QRectF box = colourScaleBox();
    QLinearGradient colours(box.bottomLeft(), box.topLeft());
    colours.setColorAt(0, heightColour(0));
    colours.setColorAt(1, heightColour(1));
    painter.setFont(pixelFont(font()));
    painter.setPen(QColor(50, 50, 50));
    painter.setBrush(colours);
    painter.drawRect(QRectF(box.topLeft(), QSizeF(20, box.height())));
    painter.drawText(box.adjusted(28, -4, 0, 4), Qt::AlignTop, "1");
    painter.drawText(box.adjusted(28, -4, 0, 4), Qt::AlignBottom, "0");
}

// Draws in window coordinates and scales the result, so the page shows the user's current view.
// The smaller ratio keeps the proportions and fits the whole picture, starting at the top left of
// the page.
void SurfaceMap::paint(QPainter &painter, const QRectF &page) const
{
    const double scale = std::min(page.width() / width(), page.height() / height());
    painter.save();
    painter.translate(page.topLeft());
    painter.scale(scale, scale);
    draw(painter);
    painter.restore();
}

void SurfaceMap::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    draw(painter);
}

void SurfaceMap::mousePressEvent(QMouseEvent *event)
{
    m_lastMouse = event->pos();
    // The title is tested first and wins where the two boxes overlap. The choice holds until the
    // next press, so a fast drag does not lose its label.
    if (titleBox().contains(event->pos()))
        m_draggedLabelAt = &m_titleAt;
    else if (colourScaleBox().contains(event->pos()))
        m_draggedLabelAt = &m_colourScaleAt;
    else
        m_draggedLabelAt = nullptr;
    if (event->modifiers() & Qt::AltModifier) {
        // The factors are inverse to each other, so one click of each kind restores the zoom.
        m_zoom *= event->button() == Qt::RightButton ? 0.8 : 1.25;
        update();
    }
}

// Drags the title or the colour scale, or else turns the surface. With Shift, Ctrl or both, the surface is moved,
// zoomed or gets other proportions instead.
void SurfaceMap::mouseMoveEvent(QMouseEvent *event)
{
    const QPointF step = event->pos() - m_lastMouse;
    m_lastMouse = event->pos();
    const auto enlarge = [](double &size, double pixels, double largest) { // makes it smaller if `pixels` is negative
        // Equal distances multiply by equal factors: 100 pixels enlarge about 1.65 times, and the
        // same way back undoes it unless a limit was reached.
        size = std::clamp(size * std::exp(pixels / 200), 0.1, largest);
    };
    const auto keys = event->modifiers() & (Qt::ShiftModifier | Qt::ControlModifier);
    // Both keys together must be tested first. Keys also take precedence over a label, so a drag
    // with Shift that starts on the title moves the surface.
    if (keys == (Qt::ShiftModifier | Qt::ControlModifier)) {
        auto &[sizeOfX, sizeOfY, sizeOfZ] = m_proportions;
        enlarge(sizeOfX, step.x(), 10);
        enlarge(sizeOfZ, -step.y(), 10);
    } else if (keys == Qt::ControlModifier) {
        enlarge(m_zoom, -step.y(), 20);
    } else if (keys == Qt::ShiftModifier) {
        m_pan += step;
    } else if (m_draggedLabelAt) {
        *m_draggedLabelAt += QPointF(step.x() / width(), step.y() / height());
    } else {
        // 150 pixels turn by one radian. The remainder keeps the angle within half a turn either
        // way, and the tilt stops at straight above or below so that the surface cannot turn over.
        m_turn = std::remainder(m_turn - step.x() / 150, 2 * std::numbers::pi);
        m_tilt = std::clamp(m_tilt + step.y() / 150, -std::numbers::pi / 2, std::numbers::pi / 2);
    }
    update();
}

// Returns x, y and z of the nearest cell at this position of the window, or an empty text beside the surface.
QString SurfaceMap::valuesAt(QPoint position) const
{
    const Projection view = projection();
    // The cell drawn last lies on top, so the first hit from the end is the visible one.
    for (const Cell &cell : cellsFromFarToNear() | std::views::reverse) {
        if (!cellOutline(view, cell).containsPoint(position, Qt::OddEvenFill))
            continue;
        // The values belong to the cell's first corner and are not interpolated. From -3 to 3 with
        // size 61 the step is 0.1, so column 40 shows x = 1.0.
        const double step = (m_data.high - m_data.low) / (m_data.size - 1);
        const double x = m_data.low + cell.column * step, y = m_data.low + cell.row * step;
        return QString("x = %L1\ny = %L2\nz = %L3").arg(x, 0, 'f', 1).arg(y, 0, 'f', 1)
            .arg(value(cell.column, cell.row), 0, 'f', 3);
    }
    return {};
}

bool SurfaceMap::event(QEvent *event)
{
    if (event->type() != QEvent::ToolTip)
        return QWidget::event(event);
    const auto *help = static_cast<QHelpEvent *>(event);
    // An empty text hides a tool tip that is still showing. The test of the size keeps `valuesAt`
    // from dividing by zero.
    QToolTip::showText(help->globalPos(), m_data.size < 2 ? QString() : valuesAt(help->pos()), this);
    return true;
}
