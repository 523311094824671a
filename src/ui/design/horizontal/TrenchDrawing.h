#pragma once

#include "core/design/horizontal/HorizontalDocument.h"

#include <QIcon>
#include <QWidget>

class QPainter;

// Draws the cross-section of a trench with its pipes as circles. The circles of the lowest layer are filled.
struct TrenchDrawing {
    TrenchConfiguration trenchConfiguration = singleColumn;
    int layers = 2;
    bool offsetPipes = false;

    void paint(QPainter &painter, const QRectF &area, const QColor &colour) const;
    void paintCoil(QPainter &painter, const QRectF &trench) const;
    void paintStraightPipes(QPainter &painter, const QRectF &trench, double radius) const;
    QIcon icon(QSize size, const QColor &colour) const;
};

// A diagram that explains the letters in the captions of some boxes. [X] and [Y] are the distances between straight
// pipes. [P] is the pitch of a coil, and [D] its diameter. A distance that the chosen arrangement doesn't have is grey.
class SpacingDiagram : public QWidget
{
    Q_OBJECT

public:
    explicit SpacingDiagram(const QString &name);
    void explain(const Arrangement &arrangement); // shows the letters of this arrangement

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void paintStraight(QPainter &painter) const;
    void paintCoil(QPainter &painter) const;

    Arrangement m_arrangement;
};
