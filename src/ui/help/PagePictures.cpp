/*
 * Renders the pictures that help pages embed by running the drawing code of the program's windows
 * on an image instead of the screen. A name leads either to a trench drawing or to a spacing
 * diagram, and both paint on a transparent image made for the screen's pixel ratio.
 */
#include "PagePictures.h"

#include "ui/base/Style.h"
#include "ui/design/horizontal/TrenchDrawing.h"

#include <QPainter>

static QImage transparentImage(QSize size, double pixelRatio)
{
    // At a ratio of 2, a size of 64 by 64 gets 128 by 128 pixels, while painters still use
    // coordinates up to 64.
    QImage image(size * pixelRatio, QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(pixelRatio);
    // A new QImage holds uninitialised memory.
    image.fill(Qt::transparent);
    return image;
}

static QImage trenchPicture(const TrenchDrawing &drawing, double pixelRatio)
{
    const QRect area(0, 0, 64, 64);
    QImage image = transparentImage(area.size(), pixelRatio);
    QPainter painter(&image);
    drawing.paint(painter, area, colours::text);
    return image;
}

static QImage spacingPicture(bool coil, double pixelRatio)
{
    Arrangement arrangement;
    arrangement.trenchConfiguration = coil ? standingCoil : twoColumns;
    arrangement.pipesPerTrench = 4; // two layers, so that all distances between straight pipes apply
    SpacingDiagram diagram({});
    diagram.explain(arrangement);
    // The diagram is never shown, so it needs its size here. The height of 0 yields to the minimum
    // height.
    diagram.resize(QSize(320, 0).expandedTo(diagram.minimumSize()));
    QImage image = transparentImage(diagram.size(), pixelRatio);
    diagram.render(&image, {}, {}, QWidget::DrawChildren);
    return image;
}

QImage drawingForHelpPage(const QString &name, double pixelRatio)
{
    for (int arrangement = 0; arrangement < 5; ++arrangement) {
        if (name == "trench/" + QString::number(arrangement))
            return trenchPicture({.trenchConfiguration = TrenchConfiguration(arrangement), .layers = 3}, pixelRatio);
    }
    if (name == "trench/offset")
        return trenchPicture({.layers = 4, .offsetPipes = true}, pixelRatio);
    if (name == "spacing/straight" || name == "spacing/coil")
        return spacingPicture(name == "spacing/coil", pixelRatio);
    return {};
}
