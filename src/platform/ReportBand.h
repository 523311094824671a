#pragma once

#include <QColor>
#include <QFont>
#include <QImage>
#include <QRectF>
#include <functional>
#include <vector>

class QPainter;

namespace report {

// An element of a page with its position: a line of text, a filled rectangle or a drawing.
struct Mark {
    QRectF box;
    QColor colour;
    QString text; // as wide as the box; if there is neither text nor drawing, the box is filled
    QFont font;
    std::function<void(QPainter &, const QRectF &)> drawing;

    void paint(QPainter &painter) const;
};

// A part of a page, as wide as the page. Pages end between two bands. Only a band that is taller than a page is
// divided.
struct Band {
    double height = 0;
    std::vector<Mark> marks; // in the order of drawing, with positions from the top of the band
    bool withNext = false;   // keeps the band on the same page as the next band

    void addFill(const QRectF &box, const QColor &colour) { marks.push_back({box, colour}); }

    // Adds an image that is as large as fits into `room` without being distorted.
    void addPicture(const QImage &image, const QRectF &room, Qt::Alignment align);

    // Adds the marks of another band, which begins at the height `top` of this band.
    void addAt(const Band &other, double top);
    void append(const Band &other) { addAt(other, height); }

    // Removes the lines that fit into the height `room`, but at least one line, and returns them. The rest moves up.
    Band removeTopLines(double room);
};

}
