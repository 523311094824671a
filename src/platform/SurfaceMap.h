#pragma once

#include <QImage>
#include <QWidget>
#include <array>
#include <vector>

struct SurfaceData {
    QString title; // lines
    std::array<QString, 3> axes;
    double low = 0, high = 1; // of x and y
    int size = 0;             // values along each side
    std::vector<float> z;     // 0 to 1, size × size, x runs first
};

// A surface over a square, coloured from white to green by its height, seen from any side.
// Drag rotates or moves the title and the colour table, Shift pans, Ctrl zooms, both change the proportions;
// Alt and a click zoom in, with the right button out; resting the pointer shows the values.
class SurfaceMap : public QWidget
{
    Q_OBJECT

public:
    explicit SurfaceMap(QWidget *parent = nullptr);

    void setData(SurfaceData data);
    void paint(QPainter &painter, const QRectF &page) const;

    QSize sizeHint() const override { return {760, 480}; }

protected:
    bool event(QEvent *event) override; // tool tips
    void paintEvent(QPaintEvent *event) override;
    void mousePressEvent(QMouseEvent *event) override;
    void mouseMoveEvent(QMouseEvent *event) override;

private:
    struct Projection {
        double xx, xy, yx, yy, yz; // across and down the screen for a step along x, y and z
        QPointF middle;
        QPointF point(double x, double y, double z) const // within the cube from -0.5 to 0.5
        {
            return {middle.x() + xx * x + xy * y, middle.y() - yx * x - yy * y - yz * z};
        }
    };
    Projection projection() const;
    void draw(QPainter &painter) const;
    void drawAxes(QPainter &painter, const Projection &view) const;
    template <class Cell> void eachCell(bool nearestFirst, Cell cell) const; // until the cell answers true
    QPolygonF outline(const Projection &view, int column, int row) const;
    double value(int column, int row) const { return m_data.z[size_t(row) * m_data.size + column]; }
    QRectF titleBox() const, tableBox() const;
    QString valuesAt(QPoint position) const;

    SurfaceData m_data;
    double m_turn = 0.6, m_tilt = 0.6, m_zoom = 1; // turn and tilt in radians
    std::array<double, 3> m_proportions{1, 1, 1};
    QPointF m_pan, m_titleAt{0.03, 0.03}, m_tableAt{0.9, 0.4}; // the tables in parts of the window
    QPointF *m_dragged = nullptr;
    QPoint m_last;
};
