#pragma once

#include "core/design/horizontal/HorizontalDocument.h"

#include <QIcon>
#include <QWidget>

class QPainter;

// A trench in cross-section with its pipes, the lowest layer bold.
struct TrenchDrawing {
    TrenchConfiguration trenchConfiguration = singleColumn;
    int layers = 2;
    bool offsetPipes = false;

    void paint(QPainter &painter, const QRectF &area, const QColor &colour) const;
    QIcon icon(QSize size, const QColor &colour) const;
};

// What the letters of the spacing boxes mean: [X] and [Y] between straight pipes, [P] and [D] of a coil. Letters that
// don't count are grey.
class SpacingDiagram : public QWidget
{
    Q_OBJECT

public:
    explicit SpacingDiagram(const QString &name);
    void show(bool slinky, bool across, bool above);

protected:
    void paintEvent(QPaintEvent *event) override;

private:
    void paintStraight(QPainter &painter) const;
    void paintCoil(QPainter &painter) const;

    bool m_slinky = false, m_across = true, m_above = true;
};
