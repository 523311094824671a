/*
 * Draws the pages of a report as a scrolling column of sheets. The vertical scroll bar is the only
 * record of the position: page() derives the page from it, showPage() sets it and painting starts
 * from it. Sizes come from the paper in twips and the zoom, so a new zoom, new pages or a new view
 * size must pass through updateScrollBarsAndRepaint(). Page numbers can be asked for only after
 * setPages().
 */
#include "SheetView.h"

#include "platform/Colours.h"
#include "platform/Printing.h"

#include <QKeyEvent>
#include <QPainter>
#include <QScrollBar>

static constexpr int margin = 16; // px around each sheet
// An inch has 1440 twips, so zoom 1 corresponds to 96 pixels per inch.
static constexpr double twipsPerPixel = 15;

SheetView::SheetView() : m_paper(usualPaper().size(QPageSize::Inch) * report::twipsPerInch)
{
    setObjectName("sheets");
    setFrameShape(NoFrame);
    for (QScrollBar *bar : {horizontalScrollBar(), verticalScrollBar()})
        bar->setSingleStep(3 * margin);
    // The signal comes with each scroll movement, even within the same page.
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, &SheetView::pageChanged);
}

void SheetView::setPages(std::shared_ptr<const report::Pages> pages)
{
    m_pages = std::move(pages);
    updateScrollBarsAndRepaint();
    showPage(0);
}

void SheetView::setZoom(double zoom)
{
    // Measures the position in sheets, to keep it at the new zoom. At 1500 with a distance of 1000
    // it is 1.5; if the distance becomes 1800, the bar moves to 2700. It must be read before
    // m_zoom changes, and the new range must be set before the new value, or the old maximum would
    // cut it off.
    const double place = double(verticalScrollBar()->value()) / sheetDistance();
    m_zoom = zoom;
    updateScrollBarsAndRepaint();
    verticalScrollBar()->setValue(qRound(place * sheetDistance()));
    horizontalScrollBar()->setValue(horizontalScrollBar()->maximum() / 2);
}

double SheetView::zoomForWidth(int width) const
{
    // Reverses sheetSize(): a width of 900 and a scroll bar of 18 leave 850 pixels, or 12750
    // twips, for the paper.
    return (width - 2 * margin - verticalScrollBar()->sizeHint().width()) * twipsPerPixel / m_paper.width();
}

QSize SheetView::sheetSize() const
{
    return (m_paper * m_zoom / twipsPerPixel).toSize();
}

int SheetView::sheetDistance() const
{
    return sheetSize().height() + margin;
}

// Returns the page at the top of the view. If less than a third of this page is still visible, returns the next page.
int SheetView::page() const
{
    // With a distance of 900, position 599 still gives page 0, and 600 gives page 1.
    return std::min((verticalScrollBar()->value() + sheetDistance() / 3) / sheetDistance(), m_pages->count() - 1);
}

void SheetView::showPage(int page)
{
    verticalScrollBar()->setValue(std::clamp(page, 0, m_pages->count() - 1) * sheetDistance());
    emit pageChanged(); // the scroll bar doesn't do this if it stays at the same place, as it can with a new report
}

void SheetView::updateScrollBarsAndRepaint()
{
    if (!m_pages)
        return;
    const QSize view = viewport()->size();
    // The last page can be scrolled to the top of the view, even if it is smaller than the view.
    const int lastTop = (m_pages->count() - 1) * sheetDistance();
    // With a distance of 900 and a view of 700, the last sheet can scroll 216 pixels further,
    // until the margin below it shows.
    verticalScrollBar()->setRange(0, lastTop + std::max(0, sheetDistance() + margin - view.height()));
    verticalScrollBar()->setPageStep(view.height());
    horizontalScrollBar()->setRange(0, std::max(0, sheetSize().width() + 2 * margin - view.width()));
    horizontalScrollBar()->setPageStep(view.width());
    viewport()->update();
}

void SheetView::paintEvent(QPaintEvent *)
{
    QPainter painter(viewport());
    painter.fillRect(viewport()->rect(), colours::desk);
    if (!m_pages)
        return;
    const int scrolled = verticalScrollBar()->value();
    // Centres the sheet, or keeps the margin if the sheet is wider than the view.
    const int left = std::max(margin, (viewport()->width() - sheetSize().width()) / 2) - horizontalScrollBar()->value();
    const int last = std::min(m_pages->count() - 1, (scrolled + viewport()->height()) / sheetDistance());
    for (int number = scrolled / sheetDistance(); number <= last; ++number) {
        const QRect sheet({left, number * sheetDistance() + margin - scrolled}, sheetSize());
        painter.fillRect(sheet.adjusted(-1, -1, 1, 1), colours::border);
        painter.fillRect(sheet, colours::page);
        m_pages->paint(painter, sheet, m_paper, number);
    }
}

void SheetView::resizeEvent(QResizeEvent *)
{
    updateScrollBarsAndRepaint();
}

void SheetView::keyPressEvent(QKeyEvent *event)
{
    switch (event->key()) {
    case Qt::Key_PageUp: return showPage(page() - 1);
    case Qt::Key_PageDown:
        if (page() + 1 < m_pages->count())
            return showPage(page() + 1);
        return verticalScrollBar()->triggerAction(QScrollBar::SliderToMaximum); // the end of the last page
    case Qt::Key_Home: return showPage(0);
    case Qt::Key_End: return showPage(m_pages->count() - 1);
    default: QAbstractScrollArea::keyPressEvent(event);
    }
}

void SheetView::wheelEvent(QWheelEvent *event)
{
    if (!(event->modifiers() & Qt::ControlModifier))
        return QAbstractScrollArea::wheelEvent(event);
    // Fine wheels send small angles, which add up here. With 50 each time, the third makes 150:
    // one step, and 30 remain.
    m_wheelAngle += event->angleDelta().y();
    const int steps = m_wheelAngle / QWheelEvent::DefaultDeltasPerStep;
    m_wheelAngle %= QWheelEvent::DefaultDeltasPerStep;
    if (steps != 0)
        emit zoomRequested(steps);
}
