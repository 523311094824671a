#pragma once

#include <QColor>
#include <QFont>
#include <QImage>
#include <QRectF>
#include <functional>
#include <vector>

class QPainter;

namespace report {

// What stands on a page, measured and placed: a line of text, a fill or a drawing.
struct Mark {
    QRectF box;
    QColor colour;
    QString text; // begins at the left of the box, which is as wide as the text; without one the box is filled
    QFont font;
    std::function<void(QPainter &, const QRectF &)> drawing;

    void paint(QPainter &painter) const;
};

// A stretch of marks over the whole width, between which a page may end.
struct Band {
    double height = 0;
    std::vector<Mark> marks; // from the band's top, in the order of painting
    bool withNext = false;   // no page ends behind it

    void fill(const QRectF &box, const QColor &colour) { marks.push_back({box, colour}); }
    void picture(const QImage &image, const QRectF &room, Qt::Alignment align); // fitted, in its proportions
    void put(const Band &other, double top);
    void append(const Band &other) { put(other, height); }
    Band takeTop(double room); // as many lines as fit, and at least one; the rest moves up
};

}
