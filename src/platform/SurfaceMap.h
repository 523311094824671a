#pragma once

#include <QImage>
#include <QWidget>
#include <array>
#include <vector>

struct SurfaceData {
    QString title; // can have several lines
    std::array<QString, 3> axes;
    double low = 0, high = 1; // the range of x, and also of y
    int size = 0;             // number of values along each side
    std::vector<float> z;     // heights from 0 to 1; column x of row y has the index y * size + x
};

// Draws a surface over a square, coloured from white to green by its height. The user can:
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
        // Pixels to the right for a step along x and y, and pixels upwards for a step along x, y and z.
        double xx, xy, yx, yy, yz;
        QPointF middle;

        // Returns the pixel of a point whose coordinates are between -0.5 and 0.5.
        QPointF point(double x, double y, double z) const
        {
            return {middle.x() + xx * x + xy * y, middle.y() - yx * x - yy * y - yz * z};
        }
    };
    Projection projection() const;
    void draw(QPainter &painter) const;
    void drawAxes(QPainter &painter, const Projection &view) const;

    // Calls `cell` for the cells of the surface, from near to far or from far to near. Stops when `cell` returns true.
    template <class Cell> void forEachCell(bool nearestFirst, Cell cell) const;
    QPolygonF cellOutline(const Projection &view, int column, int row) const;
    double value(int column, int row) const { return m_data.z[size_t(row) * m_data.size + column]; }
    QRectF titleBox() const, colourScaleBox() const;
    QString valuesAt(QPoint position) const;

    SurfaceData m_data;
    double m_turn = 0.6, m_tilt = 0.6, m_zoom = 1; // m_turn and m_tilt are in radians
    std::array<double, 3> m_proportions{1, 1, 1};
    QPointF m_pan, m_titleAt{0.03, 0.03}, m_colourScaleAt{0.9, 0.4}; // the last two are fractions of the window's size
    QPointF *m_dragged = nullptr;
    QPoint m_last;
};
