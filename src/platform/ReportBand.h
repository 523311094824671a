#pragma once

#include <QColor>
#include <QFont>
#include <QImage>
#include <QRectF>
#include <functional>
#include <vector>

class QPainter;

namespace report {

// Something drawn on a page of a report: a line of text, a filled rectangle or a drawing.
struct Mark {
    QRectF box;
    QColor colour;

    // The text to draw. The box is as wide as this text. If there is neither a text nor a drawing, the box is filled
    // with the colour.
    QString text;

    QFont font;
    std::function<void(QPainter &, const QRectF &)> drawing;

    void paint(QPainter &painter) const;
};

// A horizontal strip of a page, with everything that is drawn there. A page can only end between two bands. Only a band
// that is taller than a page is divided.
struct Band {
    double height = 0;

    // The contents in the order of drawing. Their positions are measured from the top of the band.
    std::vector<Mark> marks;

    bool keepWithNext = false; // whether the next band must be on the same page

    // These two functions don't make the band higher.
    void addFill(const QRectF &box, const QColor &colour) { marks.push_back({box, colour}); }
    // The image is as large as fits into `room` without being distorted. `side` is the left or the right edge.
    void addPictureAtBottom(const QImage &image, const QRectF &room, Qt::Edge side);

    // Adds everything from another band, moved down by `top`. If necessary, this band gets higher.
    void addAt(const Band &other, double top);
    void append(const Band &other) { addAt(other, height); }

    // Divides a band that is too tall for a page. Removes the lines that fit into the height `room`, but at least one
    // line, and returns them as a band. The other lines move up.
    Band removeTopLines(double room);
};

}
