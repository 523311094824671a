#include "Chart.h"

#include <QPicture>
#include <qcustomplot.h>

namespace {

const QColor plotArea("#F5F5F5"), gridLine("#E0E0E0"), axisLine("#8B9893");
constexpr int margin = 10, legendLine = 30, legendGap = 18;

// In pixels, so that a chart scaled to a printer's page keeps its proportions.
QFont pixelFont(QFont font, bool bold)
{
    font.setPixelSize(QFontInfo(font).pixelSize());
    font.setBold(bold);
    return font;
}

class CycleTicker : public QCPAxisTicker
{
public:
    explicit CycleTicker(int cycle) : m_cycle(cycle) {}

protected:
    double getTickStep(const QCPRange &range) override
    {
        const double wanted = range.size() / tickCount();
        if (wanted > m_cycle)
            return std::ceil(wanted / m_cycle) * m_cycle;
        int parts = int(std::min<double>(m_cycle, m_cycle / wanted));
        while (m_cycle % parts != 0)
            --parts;
        return m_cycle / parts;
    }

private:
    int m_cycle;
};

QCPRange widened(QCPRange range)
{
    return range.size() > 0 ? range : QCPRange(range.lower - 0.5, range.upper + 0.5);
}

}

Chart::Chart(QWidget *parent) : QWidget(parent)
{
    setMinimumSize(240, 160);
    setData({});
}

void Chart::setData(ChartData data)
{
    if (m_plot) { // gives way to a new one, so that no axis or range of it is left
        m_plot->setParent(nullptr);
        m_plot->deleteLater(); // and not at once: a click on it may have ended the entry that changes the data
    }
    m_plot = new QCustomPlot(this);
    m_plot->setAutoAddPlottableToLegend(false);
    m_plot->setInteractions(QCP::iRangeDrag | QCP::iRangeZoom);
    m_plot->setNoAntialiasingOnDrag(true);
    m_plot->setPlottingHint(QCP::phFastPolylines);
    connect(m_plot, &QCustomPlot::mouseDoubleClick, this, [this] {
        scaleX();
        for (size_t axis = 0; axis < m_yAxes.size(); ++axis)
            scaleY(int(axis));
        m_plot->replot(QCustomPlot::rpQueuedReplot);
    });

    connect(m_plot->xAxis, qOverload<const QCPRange &>(&QCPAxis::rangeChanged), this, [this] { setWidths(); });

    QCPAxisRect *area = m_plot->axisRect();
    area->setBackground(plotArea);
    const int lastMark = QFontMetrics(font()).horizontalAdvance(QString::number(data.x.high.value_or(0)));
    area->setMinimumMargins({margin, margin, margin + lastMark / 2, margin}); // or its number would be left out
    m_yAxes.clear();
    for (size_t i = 0; i < data.y.size(); ++i)
        m_yAxes.push_back(i == 0 ? m_plot->yAxis : i == 1 ? m_plot->yAxis2 : area->addAxis(QCPAxis::atRight));
    for (QCPAxis *axis : area->axes()) {
        axis->setTickLabelFont(pixelFont(font(), false));
        axis->setLabelFont(pixelFont(font(), true));
        axis->setTickLabelColor(palette().color(QPalette::Text));
        axis->setLabelColor(palette().color(QPalette::Text));
        axis->setBasePen(axisLine);
        axis->setTickPen(axisLine);
        axis->setSubTicks(false);
        axis->grid()->setPen(gridLine);
        axis->grid()->setZeroLinePen(Qt::NoPen);
    }
    m_plot->xAxis->setLabel(data.x.title);
    m_plot->xAxis->setTickLabelPadding(7); // clear of the lowest number at the right
    if (data.x.cycle > 0)
        m_plot->xAxis->setTicker(QSharedPointer<CycleTicker>::create(data.x.cycle));
    for (size_t i = 0; i < m_yAxes.size(); ++i)
        m_yAxes[i]->setLabel(data.y[i].title);
    const QList<QCPAxis *> vertical(m_yAxes.begin(), m_yAxes.end());
    area->setRangeDragAxes({m_plot->xAxis}, vertical);
    area->setRangeZoomAxes({m_plot->xAxis}, vertical);

    m_graphs.clear();
    for (ChartSeries &series : data.series) {
        QCPGraph *graph = m_plot->addGraph(m_plot->xAxis, m_yAxes.at(series.yAxis));
        QVector<QCPGraphData> points(qsizetype(std::min(series.x.size(), series.y.size())));
        for (qsizetype i = 0; i < points.size(); ++i)
            points[i] = {series.x[i], series.y[i]};
        graph->data()->set(points, !series.points);
        if (series.points) {
            graph->setLineStyle(QCPGraph::lsNone);
            graph->setScatterStyle({QCPScatterStyle::ssDisc, series.pen.color(), 7});
        }
        m_graphs.push_back(graph);
        series.x = series.y = {};
    }
    m_data = std::move(data);
    scaleX();
    for (size_t i = 0; i < m_yAxes.size(); ++i)
        scaleY(int(i));
    arrange();
    m_plot->setVisible(!m_graphs.empty());
}

void Chart::showSeries(int series, bool visible)
{
    m_data.series.at(series).visible = visible;
    scaleY(m_data.series[series].yAxis);
    arrange();
}

void Chart::showTitle(bool visible)
{
    m_title = visible;
    arrange();
}

void Chart::showLegend(bool visible)
{
    m_legend = visible;
    arrange();
}

void Chart::setLow(int yAxis, double low)
{
    m_data.y.at(yAxis).low = low;
    scaleY(yAxis);
    m_plot->replot(QCustomPlot::rpQueuedReplot);
}

void Chart::scaleX()
{
    QCPRange range;
    bool any = false;
    for (const QCPGraph *graph : m_graphs) {
        bool found = false;
        const QCPRange keys = graph->getKeyRange(found);
        if (found)
            range = std::exchange(any, true) ? range.expanded(keys) : keys;
    }
    m_plot->xAxis->setRange(widened({m_data.x.low.value_or(range.lower), m_data.x.high.value_or(range.upper)}));
}

void Chart::scaleY(int yAxis)
{
    QCPRange range;
    bool any = false;
    for (size_t i = 0; i < m_graphs.size(); ++i) {
        bool found = false;
        if (m_data.series[i].yAxis != yAxis || !m_data.series[i].visible)
            continue;
        const QCPRange values = m_graphs[i]->getValueRange(found);
        if (found)
            range = std::exchange(any, true) ? range.expanded(values) : values;
    }
    range = widened(range);
    const double space = 0.05 * range.size();
    const ChartAxis &axis = m_data.y[yAxis];
    m_yAxes[yAxis]->setRange(
        widened({axis.low.value_or(range.lower - space), axis.high.value_or(range.upper + space)}));
}

// Where several points share a pixel, a thin line shows more and is drawn many times faster.
void Chart::setWidths()
{
    const QCPRange range = m_plot->xAxis->range();
    for (size_t i = 0; i < m_graphs.size(); ++i) {
        const auto points = m_graphs[i]->data();
        QPen pen = m_data.series[i].pen;
        if (points->findEnd(range.upper) - points->findBegin(range.lower) > 2 * width())
            pen.setWidth(1);
        m_graphs[i]->setPen(pen);
    }
}

void Chart::arrange()
{
    setWidths();
    std::vector<bool> used(m_yAxes.size());
    for (size_t i = 0; i < m_graphs.size(); ++i) {
        m_graphs[i]->setVisible(m_data.series[i].visible);
        if (m_data.series[i].visible)
            used[m_data.series[i].yAxis] = true;
    }
    const auto shown = std::count(used.begin(), used.end(), true);
    if (shown == 0 && !used.empty())
        used[0] = true;
    for (size_t i = 0; i < m_yAxes.size(); ++i) {
        m_yAxes[i]->setVisible(used[i]);
        m_yAxes[i]->grid()->setVisible(used[i] && shown < 2);
    }
    m_plot->setGeometry(rect().adjusted(0, head(nullptr, width()), 0, 0));
    m_plot->replot(QCustomPlot::rpQueuedReplot);
    update();
}

int Chart::head(QPainter *painter, int width) const
{
    const QFont bold = pixelFont(font(), true), plain = pixelFont(font(), false);
    const int line = QFontMetrics(plain).height() + 4;
    int y = 4;
    if (painter)
        painter->setPen(palette().color(QPalette::Text));
    if (m_title && !m_data.title.isEmpty()) {
        if (painter) {
            painter->setFont(bold);
            painter->drawText(QRect(0, y, width, line), Qt::AlignCenter, m_data.title);
        }
        y += line;
    }
    if (!m_legend)
        return y;

    // as many names in a row as fit, each row in the middle
    struct Entry {
        const ChartSeries *series;
        int width;
    };
    std::vector<Entry> row;
    int rowWidth = 0;
    const auto finish = [&] {
        int x = (width - rowWidth + legendGap) / 2;
        for (const Entry &entry : row) {
            if (!painter)
                break;
            painter->setFont(plain);
            painter->setPen(entry.series->pen);
            const QPoint middle(x + legendLine / 2, y + line / 2);
            if (entry.series->points) {
                painter->setBrush(entry.series->pen.color());
                painter->drawEllipse(middle, 3, 3);
            } else {
                painter->drawLine(x, middle.y(), x + legendLine, middle.y());
            }
            painter->setPen(palette().color(QPalette::Text));
            painter->drawText(QRect(x + legendLine + 8, y, entry.width, line), Qt::AlignVCenter, entry.series->name);
            x += entry.width;
        }
        if (!row.empty())
            y += line;
        row.clear();
        rowWidth = 0;
    };
    for (const ChartSeries &series : m_data.series) {
        if (!series.visible)
            continue;
        const int entry = legendLine + 8 + QFontMetrics(plain).horizontalAdvance(series.name) + legendGap;
        if (rowWidth + entry - legendGap > width)
            finish();
        row.push_back({&series, entry});
        rowWidth += entry;
    }
    finish();
    return y;
}

void Chart::paint(QPainter &painter, const QRectF &page) const
{
    // The plot paints on painters of its own kind only, hence the picture between.
    QPicture plot;
    {
        QCPPainter recorder(&plot);
        recorder.setMode(QCPPainter::pmVectorized);
        recorder.setMode(QCPPainter::pmNoCaching);
        m_plot->axisRect()->setBackground(Qt::white);
        m_plot->toPainter(&recorder, m_plot->width(), m_plot->height());
        m_plot->axisRect()->setBackground(plotArea);
    }
    const double scale = std::min(page.width() / width(), page.height() / height());
    painter.save();
    painter.translate(page.left() + (page.width() - scale * width()) / 2, page.top());
    painter.scale(scale, scale);
    head(&painter, width());
    painter.translate(m_plot->pos());
    painter.scale(plot.logicalDpiX() / double(painter.device()->logicalDpiX()),
                  plot.logicalDpiY() / double(painter.device()->logicalDpiY()));
    painter.drawPicture(0, 0, plot); // enlarges by the same factor
    painter.restore();
}

QImage Chart::picture()
{
    m_plot->replot();
    return grab().toImage().convertToFormat(QImage::Format_RGB32);
}

void Chart::paintEvent(QPaintEvent *)
{
    QPainter painter(this);
    painter.fillRect(rect(), Qt::white);
    painter.setRenderHint(QPainter::Antialiasing);
    head(&painter, width());
}

void Chart::resizeEvent(QResizeEvent *)
{
    arrange();
}
