#pragma once

#include <QImage>
#include <QWidget>
#include <array>
#include <vector>

struct SurfaceData {
    QString title;
    std::array<QString, 3> axes;
    double low = 0, high = 1; // the smallest and the largest value of x and y
    int size = 0;             // the number of columns in `z`, which is also the number of rows
    std::vector<float> z;     // heights from 0 to 1, row by row: that of column x in row y has the index y * size + x
};

// Shows heights over a square as a surface in three dimensions. The colour goes from white to green with the height.
// The user can:
//  - drag the surface to turn it, or drag the title or the colour scale to another place
//  - drag with Shift to move the surface
//  - drag with Ctrl to zoom
//  - drag with Shift and Ctrl to change the proportions
//  - click with Alt to zoom in, or out with the right mouse button
//  - rest the pointer on the surface to see its values
class SurfaceMap : public QWidget
{
    Q_OBJECT

public:
    explicit SurfaceMap(QWidget *parent = nullptr);

    void setData(SurfaceData data);
    void paint(QPainter &painter, const QRectF &page) const;

    QSize sizeHint() const override { return {760, 480}; }

protected:
    bool event(QEvent *event) override; // shows tool tips
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;

private:
    struct Projection {
        // By how many pixels a point moves on the screen if a coordinate grows by 1. To the right: `xx` for x and `xy`
        // for y. Upwards: `yx` for x, `yy` for y and `yz` for z.
        double xx, xy, yx, yy, yz;
        QPointF middle;

        // Returns where a point is on the screen. Its coordinates are between -0.5 and 0.5.
        QPointF point(double x, double y, double z) const
        {
            return {middle.x() + xx * x + xy * y, middle.y() - yx * x - yy * y - yz * z};
        }
    };
    Projection projection() const;
    QPointF nearestCorner() const;
    void draw(QPainter &painter) const;
    void drawAxes(QPainter &painter, const Projection &view) const;
    void drawSurface(QPainter &painter, const Projection &view) const;
    void drawColourScale(QPainter &painter) const;

    struct Cell {
        int column, row;
    };
    std::vector<Cell> cellsFromFarToNear() const;
    QPolygonF cellOutline(const Projection &view, Cell cell) const;
    double value(int column, int row) const { return m_data.z[size_t(row) * m_data.size + column]; }
    QRectF titleBox() const;
    QRectF colourScaleBox() const;
    QString valuesAt(QPoint position) const;

    SurfaceData m_data;
    double m_turn = 0.6, m_tilt = 0.6, m_zoom = 1; // turn and tilt in radians
    std::array<double, 3> m_proportions{1, 1, 1};
    // m_titleAt and m_colourScaleAt are fractions of the window's width and height.
    QPointF m_pan, m_titleAt{0.03, 0.03}, m_colourScaleAt{0.9, 0.4};
    QPointF *m_draggedLabelAt = nullptr; // the position of the title or the colour scale while one of them is dragged
    QPoint m_lastMouse;
};
