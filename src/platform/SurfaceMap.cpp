#include "SurfaceMap.h"

#include "Printing.h"

#include <QHelpEvent>
#include <QLinearGradient>
#include <QMouseEvent>
#include <QPainter>
#include <QToolTip>
#include <cmath>
#include <numbers>

namespace {

QColor heightColour(double z)
{
    return QColor::fromRgbF(1 - z, 1 - z * (1 - 128 / 255.0), 1 - z);
}

}

SurfaceMap::SurfaceMap(QWidget *parent) : QWidget(parent)
{
    setMinimumSize(240, 160);
}

void SurfaceMap::setData(SurfaceData data)
{
    m_data = std::move(data);
    update();
}

SurfaceMap::Projection SurfaceMap::projection() const
{
    const double scale = 0.5 * std::min(width(), height()) * m_zoom;
    const double across = scale * std::cos(m_turn), along = scale * std::sin(m_turn);
    const auto [x, y, z] = m_proportions;
    return {across * x, -along * y, along * std::sin(m_tilt) * x, across * std::sin(m_tilt) * y,
            scale * std::cos(m_tilt) * z, QPointF(width() / 2.0, height() * 0.52) + m_pan};
}

// Cells are drawn from far to near, so that near cells cover far ones. For this it is enough to choose in which
// direction to go through the columns and the rows.
template <class Cell> void SurfaceMap::forEachCell(bool nearestFirst, Cell cell) const
{
    const int last = m_data.size - 2;
    const bool columnsUp = (std::sin(m_turn) < 0) != nearestFirst, rowsUp = (std::cos(m_turn) < 0) != nearestFirst;
    for (int i = 0; i <= last; ++i)
        for (int j = 0; j <= last; ++j)
            if (cell(columnsUp ? j : last - j, rowsUp ? i : last - i))
                return;
}

QPolygonF SurfaceMap::cellOutline(const Projection &view, int column, int row) const
{
    const double step = 1.0 / (m_data.size - 1);
    const auto corner = [&](int i, int j) { return view.point(i * step - 0.5, j * step - 0.5, value(i, j) - 0.5); };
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
    // The caption of an axis is written outside of the ground, at the nearest edge that is parallel to the axis.
    const double front = std::cos(m_turn) < 0 ? 0.5 : -0.5, side = std::sin(m_turn) < 0 ? 0.5 : -0.5;
    const auto caption = [&](QPointF at, const QString &text) {
        const QPointF away = at - view.point(0, 0, -0.5);
        const double length = std::max(1.0, std::hypot(away.x(), away.y()));
        painter.drawText(QRectF(at + away * (34 / length) - QPointF(80, 10), QSizeF(160, 20)), Qt::AlignCenter, text);
    };
    caption(view.point(0, front, -0.5), m_data.axes[0]);
    caption(view.point(side, 0, -0.5), m_data.axes[1]);
    const double x = std::sin(m_turn) * std::cos(m_turn) < 0 ? side : -side;
    const double y = std::sin(m_turn) * std::cos(m_turn) < 0 ? -front : front;
    painter.drawLine(view.point(x, y, -0.5), view.point(x, y, 0.5));
    caption(view.point(x, y, 0), m_data.axes[2]);
}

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
    drawAxes(painter, view);
    painter.setRenderHint(QPainter::Antialiasing, false);
    forEachCell(false, [&](int column, int row) {
        const double along = value(column + 1, row + 1) - value(column, row), z = value(column, row) + along / 2;
        // Slopes that face one way are darker, as if the light came from the other side.
        const QColor lit =
            heightColour(z).darker(100 + int(std::clamp(along * m_data.size * 4, 0.0, 15.0)));
        painter.setPen(QPen(lit, 0));
        painter.setBrush(lit);
        painter.drawConvexPolygon(cellOutline(view, column, row));
        return false;
    });
    painter.setRenderHint(QPainter::Antialiasing);

    painter.setFont(pixelFont(font(), true));
    painter.setPen(palette().color(QPalette::Text));
    painter.drawText(titleBox(), Qt::AlignLeft | Qt::TextDontClip, m_data.title);

    const QRectF table = colourScaleBox();
    QLinearGradient scale(table.bottomLeft(), table.topLeft());
    scale.setColorAt(0, heightColour(0));
    scale.setColorAt(1, heightColour(1));
    painter.setFont(pixelFont(font()));
    painter.setPen(QColor(50, 50, 50));
    painter.setBrush(scale);
    painter.drawRect(QRectF(table.topLeft(), QSizeF(20, table.height())));
    painter.drawText(table.adjusted(28, -4, 0, 4), Qt::AlignTop, "1");
    painter.drawText(table.adjusted(28, -4, 0, 4), Qt::AlignBottom, "0");
}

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
    m_last = event->pos();
    m_dragged = titleBox().contains(event->pos()) ? &m_titleAt
        : colourScaleBox().contains(event->pos())       ? &m_colourScaleAt
                                                        : nullptr;
    if (event->modifiers() & Qt::AltModifier) {
        m_zoom *= event->button() == Qt::RightButton ? 0.8 : 1.25;
        update();
    }
}

void SurfaceMap::mouseMoveEvent(QMouseEvent *event)
{
    const QPointF step = event->pos() - std::exchange(m_last, event->pos());
    const auto keys = event->modifiers() & (Qt::ShiftModifier | Qt::ControlModifier);
    if (keys == (Qt::ShiftModifier | Qt::ControlModifier)) {
        m_proportions[0] = std::clamp(m_proportions[0] * std::exp(step.x() / 200), 0.1, 10.0);
        m_proportions[2] = std::clamp(m_proportions[2] * std::exp(-step.y() / 200), 0.1, 10.0);
    } else if (keys == Qt::ControlModifier) {
        m_zoom = std::clamp(m_zoom * std::exp(-step.y() / 200), 0.1, 20.0);
    } else if (keys == Qt::ShiftModifier) {
        m_pan += step;
    } else if (m_dragged) {
        *m_dragged += QPointF(step.x() / width(), step.y() / height());
    } else {
        m_turn = std::remainder(m_turn - step.x() / 150, 2 * std::numbers::pi);
        m_tilt = std::clamp(m_tilt + step.y() / 150, -std::numbers::pi / 2, std::numbers::pi / 2);
    }
    update();
}

QString SurfaceMap::valuesAt(QPoint position) const
{
    QString text;
    const Projection view = projection();
    forEachCell(true, [&](int column, int row) {
        if (!cellOutline(view, column, row).containsPoint(position, Qt::OddEvenFill))
            return false;
        const double step = (m_data.high - m_data.low) / (m_data.size - 1);
        text = QString("x = %L1\ny = %L2\nz = %L3").arg(m_data.low + column * step, 0, 'f', 1)
                   .arg(m_data.low + row * step, 0, 'f', 1).arg(value(column, row), 0, 'f', 3);
        return true;
    });
    return text;
}

bool SurfaceMap::event(QEvent *event)
{
    if (event->type() != QEvent::ToolTip)
        return QWidget::event(event);
    const auto *help = static_cast<QHelpEvent *>(event);
    QToolTip::showText(help->globalPos(), m_data.size < 2 ? QString() : valuesAt(help->pos()), this);
    return true;
}
