/*
 * Defines the look of the program: a proxy over Fusion that draws the title bars and frames of
 * inner windows, and the function that installs it together with the palettes, the icon theme and
 * the style sheet. One method computes the place of each part of a title bar, and the painting
 * method asks it for these places. An empty rectangle means that a button isn't shown. The helpers
 * at the end change single widgets later: their style sheet properties, text colour or font.
 */
#include "Style.h"

#include <QApplication>
#include <QFile>
#include <QFontDatabase>
#include <QIcon>
#include <QLabel>
#include <QPainter>
#include <QProxyStyle>
#include <QStyleOptionTitleBar>

// Qt's Fusion style with flat frames and title bars for the windows in the workspace.
class KorvaneStyle : public QProxyStyle
{
public:
    KorvaneStyle() : QProxyStyle("Fusion") {}

    int pixelMetric(PixelMetric metric, const QStyleOption *option, const QWidget *widget) const override
    {
        switch (metric) {
        case PM_TitleBarHeight: return 30;
        case PM_MdiSubWindowFrameWidth: return 1;
        case PM_MessageBoxIconSize: return 32;
        default: return QProxyStyle::pixelMetric(metric, option, widget);
        }
    }

    void drawPrimitive(PrimitiveElement element, const QStyleOption *option, QPainter *painter,
                       const QWidget *widget) const override
    {
        if (element != PE_FrameWindow)
            return QProxyStyle::drawPrimitive(element, option, painter, widget);
        painter->setPen(frame);
        // With a pen one pixel wide, drawRect covers one pixel more than the given width and
        // height. A frame for 100 x 50 pixels is therefore drawn as 99 x 49, or its right and
        // bottom edges would fall outside.
        painter->drawRect(option->rect.adjusted(0, 0, -1, -1));
    }

    // Qt also uses these rectangles to find which part of the title bar is under the mouse, so a
    // change here moves both the picture and the clickable area.
    QRect subControlRect(ComplexControl control, const QStyleOptionComplex *option, SubControl part,
                         const QWidget *widget) const override
    {
        const auto *bar = qstyleoption_cast<const QStyleOptionTitleBar *>(option);
        if (control != CC_TitleBar || !bar)
            return QProxyStyle::subControlRect(control, option, part, widget);
        constexpr int buttonWidth = 26, iconSize = 16, edge = 8;
        const QRect area = bar->rect;
        // Places are counted from the right, starting at 1. In a bar that covers x = 0 to 299,
        // button(1) starts at 299 - 26 - 2 = 271 and button(2) at 245, directly to its left.
        const auto button = [&](int fromRight) {
            return QRect(area.right() - buttonWidth * fromRight - 2, area.top(), buttonWidth, area.height());
        };
        const bool minimized = bar->titleBarState & Qt::WindowMinimized,
                   maximized = bar->titleBarState & Qt::WindowMaximized;
        const bool onlyCloses = !(bar->titleBarFlags & (Qt::WindowMinimizeButtonHint | Qt::WindowMaximizeButtonHint));
        const int buttons = onlyCloses ? 1 : 3;
        switch (part) {
        case SC_TitleBarSysMenu: return {area.left() + edge, area.center().y() - 7, iconSize, iconSize};
        // Leaves room for the icon at the left and the buttons at the right. In a bar 300 wide
        // with three buttons, the text covers x = 32 to 215, and the leftmost button starts at
        // 219.
        case SC_TitleBarLabel: return area.adjusted(iconSize + 2 * edge, 0, -buttonWidth * buttons - 6, 0);
        case SC_TitleBarCloseButton: return button(1);
        case SC_TitleBarMaxButton: return onlyCloses || maximized ? QRect() : button(2);
        case SC_TitleBarMinButton: return onlyCloses || minimized ? QRect() : button(3);
        case SC_TitleBarNormalButton: // takes the place of the button that was clicked
            if (onlyCloses || !(minimized || maximized))
                return {};
            // A maximized window has its restore button in place 2, where the maximize button was.
            // A minimized one has it in place 3, where the minimize button was.
            return button(maximized ? 2 : 3);
        default: return {};
        }
    }

    void drawComplexControl(ComplexControl control, const QStyleOptionComplex *option, QPainter *painter,
                            const QWidget *widget) const override
    {
        const auto *bar = qstyleoption_cast<const QStyleOptionTitleBar *>(option);
        if (control != CC_TitleBar || !bar)
            return QProxyStyle::drawComplexControl(control, option, painter, widget);
        const bool active = bar->titleBarState & State_Active;
        painter->fillRect(bar->rect, active ? colours::page : colours::desk);
        painter->setPen(active ? colours::hairline : frame);
        painter->drawLine(bar->rect.bottomLeft(), bar->rect.bottomRight());
        if (bar->subControls & SC_TitleBarSysMenu)
            bar->icon.paint(painter, proxy()->subControlRect(control, option, SC_TitleBarSysMenu, widget));

        const QRect label = proxy()->subControlRect(control, option, SC_TitleBarLabel, widget);
        QFont font = painter->font();
        font.setBold(active);
        painter->setFont(font);
        painter->setPen(active ? colours::text : colours::muted);
        // The text is measured with the same font that draws it. The bold font of an active window
        // is usually wider, so its title may be shortened earlier.
        painter->drawText(label, Qt::AlignVCenter | Qt::AlignLeft,
                          QFontMetrics(font).elidedText(bar->text, Qt::ElideRight, label.width()));

        for (const SubControl part :
             {SC_TitleBarMinButton, SC_TitleBarNormalButton, SC_TitleBarMaxButton, SC_TitleBarCloseButton}) {
            const QRect area = proxy()->subControlRect(control, option, part, widget);
            if (area.isEmpty())
                continue;
            if ((bar->activeSubControls & part) && (bar->state & State_MouseOver))
                painter->fillRect(area.adjusted(0, 3, 0, -4), colours::selected);
            // The symbol gets 9 x 9 pixels, four on each side of the centre pixel, so it has an
            // exact middle.
            drawTitleBarButton(*painter, part, QRect(area.center().x() - 4, area.center().y() - 4, 9, 9));
        }
    }

private:
    // Draws the symbol of a button in the title bar.
    static void drawTitleBarButton(QPainter &painter, SubControl button, const QRect &area)
    {
        if (button == SC_TitleBarMinButton) {
            painter.drawLine(area.bottomLeft(), area.bottomRight());
        } else if (button == SC_TitleBarMaxButton) {
            painter.drawRect(area.adjusted(0, 0, -1, -1));
        } else if (button == SC_TitleBarNormalButton) { // a window in front of another one
            painter.drawRect(area.adjusted(0, 2, -3, -1));
            // Only the part that the front window doesn't cover is drawn. With the area at 0,0,
            // the front outline spans 0,2 to 6,8. The line behind it runs from 2,2 over 2,0, 8,0
            // and 8,5 to 6,5, so both ends meet the front outline.
            const QPolygon visibleEdgeBehind({area.topLeft() + QPoint(2, 2), area.topLeft() + QPoint(2, 0),
                                              area.topRight(), area.bottomRight() - QPoint(0, 3),
                                              area.bottomRight() - QPoint(2, 3)});
            painter.drawPolyline(visibleEdgeBehind);
        } else {
            // Only the diagonal lines are smoothed. Smoothing is switched off again because it
            // would blur the straight lines of the other symbols.
            painter.setRenderHint(QPainter::Antialiasing);
            painter.drawLine(area.topLeft(), area.bottomRight());
            painter.drawLine(area.topRight(), area.bottomLeft());
            painter.setRenderHint(QPainter::Antialiasing, false);
        }
    }

    inline static const QColor frame{"#7D918A"};
};

void applyStyle(QApplication &app)
{
    // Resources in a static library must be registered explicitly. This comes before the style
    // sheet is read from them.
    Q_INIT_RESOURCE(base);
    Q_INIT_RESOURCE(icons);
    app.setStyle(new KorvaneStyle);
    QPalette palette(colours::window);
    for (const auto role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText}) {
        palette.setColor(role, colours::text);
        // setColor without a group sets the colour for all groups, so the disabled colour must be
        // set after it.
        palette.setColor(QPalette::Disabled, role, colours::disabled);
    }
    palette.setColor(QPalette::Highlight, colours::accent);
    app.setPalette(palette);
    // Plasma's file dialog takes the background of a selected file from the style sheet, but the colour of its name
    // from the palette.
    palette.setColor(QPalette::Highlight, colours::selected);
    palette.setColor(QPalette::HighlightedText, colours::text);
    // This palette applies only to item views and their subclasses. It must follow the general
    // setPalette call, which would discard palettes set for single classes.
    app.setPalette(palette, "QAbstractItemView");
    // Qt's own file dialog would take its icons from the desktop's theme. The icons of a dark theme are white and can't
    // be seen on our light buttons. "hicolor" has none of these icons, so Qt looks elsewhere.
    QIcon::setThemeName("hicolor");
    QFile sheet(":/style.css");
    if (sheet.open(QFile::ReadOnly))
        app.setStyleSheet(QString::fromUtf8(sheet.readAll()));
}

void mark(QWidget *widget, const char *property, const QVariant &value)
{
    // Polishing a widget again is costly, so nothing happens if the value is the same.
    if (widget->property(property) == value)
        return;
    widget->setProperty(property, value);
    // Qt doesn't evaluate the property selectors of a style sheet again when a property changes.
    // Removing and reapplying the style forces this.
    widget->style()->unpolish(widget);
    widget->style()->polish(widget);
}

void colour(QLabel *label, const QColor &text)
{
    QPalette palette = label->palette();
    palette.setColor(QPalette::WindowText, text);
    label->setPalette(palette);
}

void bold(QWidget *widget, bool on, double sizeFactor)
{
    // Starts from the application's font for this kind of widget, not from the widget's current
    // font. Repeated calls therefore don't add up: 10 points with a factor of 1.2 give 12 each
    // time. Other font settings of the widget are lost.
    QFont font = QApplication::font(widget);
    font.setBold(on);
    font.setPointSizeF(font.pointSizeF() * sizeFactor);
    widget->setFont(font);
}
