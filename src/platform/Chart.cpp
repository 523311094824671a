#include "Chart.h"

#include "Printing.h"

#include <QPicture>
#include <numeric>
#include <qcustomplot.h>
#include <set>

namespace {

const QColor plotArea("#F5F5F5"), gridLine("#E0E0E0"), axisLine("#8B9893");
constexpr int margin = 10, legendLine = 30, legendGap = 18;

// Sets the marks of an axis at whole cycles or at equal parts of a cycle, such as days or hours.
class CycleTicker : public QCPAxisTicker
{
public:
    explicit CycleTicker(const std::vector<int> &cycles) : m_cycles(cycles) {}

protected:
    double getTickStep(const QCPRange &range) override
    {
        int cycle = m_cycles.front();
        for (const int longer : m_cycles) {
            if (longer <= range.size())
                cycle = longer;
        }
        const double wanted = range.size() / tickCount();
        // The marks are one or more whole cycles apart. The distance is the shortest one that gives at most tickCount()
        // + 1 marks.
        if (wanted > cycle)
            return (std::floor(range.size() / cycle / (tickCount() + 1)) + 1) * cycle;
        int parts = int(std::min<double>(cycle, cycle / wanted));
        while (cycle % parts != 0)
            --parts;
        return cycle / parts;
    }

private:
    std::vector<int> m_cycles; // in ascending order
};

// Sets the marks of a logarithmic axis at 1, 2, 5, 10, 20 and so on. Marks are evenly spaced if too few of these
// numbers are visible.
class DecadeTicker : public QCPAxisTicker
{
protected:
    QVector<double> createTickVector(double step, const QCPRange &range) override
    {
        if (range.lower <= 0 || range.upper < 5 * range.lower)
            return QCPAxisTicker::createTickVector(step, range);
        const bool manyDecades = range.upper > 1e4 * range.lower;
        QVector<double> ticks;
        for (double decade = std::pow(10, std::floor(std::log10(range.lower))); decade <= range.upper; decade *= 10)
            ticks += manyDecades ? QVector<double>{decade} : QVector<double>{decade, 2 * decade, 5 * decade};
        return ticks;
    }
};

// Writes the numbers of an axis in full: 1,500,000 instead of 1.5e+06.
class AmountTicker : public QCPAxisTicker
{
protected:
    QString getTickLabel(double tick, const QLocale &, QChar, int) override
    {
        QLocale grouping;
        grouping.setNumberOptions(QLocale::DefaultNumberOptions);
        return grouping.toString(tick, 'g', 14);
    }

    QVector<double> createTickVector(double step, const QCPRange &range) override
    {
        if (tickCount() > 1)
            return QCPAxisTicker::createTickVector(step, range);
        // The axis has room for only one mark with its number. QCPAxisTicker might set no mark at all. So the mark is
        // set here, in the middle of the axis, and at a whole number if possible.
        const double middle = range.center(), whole = std::round(middle);
        return {range.contains(whole) ? whole : middle};
    }
};

QCPRange nonEmptyRange(QCPRange range)
{
    return range.size() > 0 ? range : QCPRange(range.lower - 0.5, range.upper + 0.5);
}

bool hasBars(const ChartData &data)
{
    return std::ranges::count(data.series, ChartSeries::Bars, &ChartSeries::shape) > 0;
}

// Returns the smallest distance between two different x values of all bars, or 1 if all bars have the same x.
double smallestBarDistance(const ChartData &data)
{
    std::set<double> places;
    for (const ChartSeries &series : data.series)
        places.insert(series.x.begin(), series.x.end());
    std::vector<double> distances;
    std::adjacent_difference(places.begin(), places.end(), std::back_inserter(distances));
    return distances.size() < 2 ? 1 : *std::min_element(distances.begin() + 1, distances.end());
}

// Breaks a text into lines that are at most `width` pixels wide. A longer word has a line of its own.
QStringList wrap(const QString &text, const QFontMetrics &font, int width)
{
    QStringList lines;
    for (const QString &word : text.split(' ')) {
        if (!lines.isEmpty() && font.horizontalAdvance(lines.last() + ' ' + word) <= width)
            lines.last() += ' ' + word;
        else
            lines.append(word);
    }
    return lines;
}

void setXAxisMarks(QCPAxis &axis, const ChartAxis &x)
{
    if (x.logarithmic) {
        axis.setScaleType(QCPAxis::stLogarithmic);
        axis.setTicker(QSharedPointer<DecadeTicker>::create());
    } else if (!x.marks.isEmpty()) {
        const auto names = QSharedPointer<QCPAxisTickerText>::create();
        names->setTicks(x.marks);
        axis.setTicker(names);
    } else if (!x.cycles.empty()) {
        axis.setTicker(QSharedPointer<CycleTicker>::create(x.cycles));
    }
}

}

Chart::Chart(QWidget *parent) : QWidget(parent)
{
    setMinimumSize(240, 160);
    setFocusPolicy(Qt::ClickFocus);
    setData({});
}

void Chart::setData(ChartData data)
{
    // A new plot replaces the old one, which would keep its axes and ranges. The old plot may still be handling a mouse
    // click: a click on the chart ends the entry of a number, and the chart is then drawn again. So the old plot is
    // deleted later.
    if (m_plot) {
        m_plot->setParent(nullptr);
        m_plot->deleteLater();
    }
    m_plot = new QCustomPlot(this);
    // The plot never gets the focus. Otherwise the focus would be lost each time the plot is replaced.
    m_plot->setFocusPolicy(Qt::NoFocus);
    m_plot->setAutoAddPlottableToLegend(false);
    if (!hasBars(data))
        m_plot->setInteractions(QCP::iRangeDrag | QCP::iRangeZoom);
    m_plot->setNoAntialiasingOnDrag(true);
    m_plot->setPlottingHint(QCP::phFastPolylines);
    m_graphs.clear();
    makeAxes(data);
    connect(m_plot, &QCustomPlot::mouseDoubleClick, this, [this] {
        fitAllAxes();
        m_plot->replot(QCustomPlot::rpQueuedReplot);
    });
    connect(m_plot->xAxis, qOverload<const QCPRange &>(&QCPAxis::rangeChanged), this, [this] { setLineWidths(); });

    for (const ChartSeries &series : data.series)
        m_graphs.push_back(series.shape == ChartSeries::Bars ? addBars(series, data) : addGraph(series));
    m_data = std::move(data);
    // If an end of the X axis isn't given, it follows from the points of all series. Then the plot needs the points of
    // hidden series, too.
    const bool needsAllPoints = !m_data.x.low || !m_data.x.high;
    for (size_t i = 0; i < m_graphs.size(); ++i) {
        if (needsAllPoints || m_data.series[i].visible)
            movePointsToPlot(i);
    }
    fitAllAxes();
    updateVisibilityAndLayout();
    m_plot->setVisible(!m_graphs.empty());
}

void Chart::makeAxes(const ChartData &data)
{
    QCPAxisRect *area = m_plot->axisRect();
    area->setBackground(plotArea);
    // Leaves room at the right for half of the last number on the X axis. Without this room, the number wouldn't be
    // drawn.
    const int lastMark = QFontMetrics(font()).horizontalAdvance(QString::number(data.x.high.value_or(0)));
    area->setMinimumMargins({margin, margin, margin + lastMark / 2, margin});
    m_yAxes.clear();
    for (size_t i = 0; i < data.y.size(); ++i) {
        m_yAxes.push_back(i == 0 ? m_plot->yAxis : i == 1 ? m_plot->yAxis2 : area->addAxis(QCPAxis::atRight));
        m_yAxes[i]->setLabel(data.y[i].title);
    }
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
    // Keeps the numbers of the X axis away from the lowest number of a Y axis.
    m_plot->xAxis->setTickLabelPadding(7);
    m_plot->xAxis->grid()->setVisible(!hasBars(data));
    setXAxisMarks(*m_plot->xAxis, data.x);
    if (data.toScale) {
        for (QCPAxis *axis : {m_plot->xAxis, m_plot->yAxis})
            axis->setTicker(QSharedPointer<AmountTicker>::create());
    }
    const QList<QCPAxis *> vertical(m_yAxes.begin(), m_yAxes.end());
    area->setRangeDragAxes({m_plot->xAxis}, vertical);
    area->setRangeZoomAxes({m_plot->xAxis}, data.toScale ? vertical : QList<QCPAxis *>());
}

QCPAbstractPlottable *Chart::addGraph(const ChartSeries &series)
{
    QCPGraph *graph = m_plot->addGraph(m_plot->xAxis, m_yAxes.at(series.yAxis));
    if (series.shape == ChartSeries::Points) {
        graph->setLineStyle(QCPGraph::lsNone);
        graph->setScatterStyle({QCPScatterStyle::ssDisc, series.pen.color(), 7});
    }
    return graph;
}

// Moves the points of a series to the plot. This takes long for the hours of many years, so it is only done when the
// points are needed.
void Chart::movePointsToPlot(size_t number)
{
    ChartSeries &series = m_data.series[number];
    const std::vector<double> x = std::exchange(series.x, {}), y = std::exchange(series.y, {});
    auto *graph = qobject_cast<QCPGraph *>(m_graphs[number]);
    const size_t count = std::min(x.size(), y.size());
    if (!graph || count == 0)
        return;
    QVector<QCPGraphData> points;
    points.reserve(qsizetype(count));
    for (size_t i = 0; i < count; ++i) {
        if (!m_data.x.logarithmic || x[i] > 0)
            points.emplaceBack(x[i], y[i]);
    }
    graph->data()->set(points, series.shape == ChartSeries::Line);
}

QCPAbstractPlottable *Chart::addBars(const ChartSeries &series, const ChartData &data)
{
    int before = 0, together = 0;
    for (const ChartSeries &other : data.series) {
        if (&other == &series)
            before = together;
        together += other.shape == ChartSeries::Bars && other.yAxis == series.yAxis;
    }
    QCPAxis *axis = m_yAxes.at(series.yAxis);
    axis->setTicker(QSharedPointer<AmountTicker>::create());
    axis->grid()->setZeroLinePen(axisLine);
    auto *bars = new QCPBars(m_plot->xAxis, axis);
    const double room = 0.7 * smallestBarDistance(data) / together, offset = (before - (together - 1) / 2.0) * room;
    bars->setWidth(0.9 * room);
    bars->setPen(series.pen);
    bars->setBrush(series.fill);
    for (size_t i = 0; i < std::min(series.x.size(), series.y.size()); ++i)
        bars->addData(series.x[i] + offset, series.y[i]);
    return bars;
}

void Chart::showSeries(int series, bool visible)
{
    if (std::exchange(m_data.series.at(series).visible, visible) == visible)
        return;
    if (visible)
        movePointsToPlot(series);
    fitYAxis(m_data.series[series].yAxis);
    fitBarAxes();
    updateVisibilityAndLayout();
}

void Chart::showTitle(bool visible)
{
    m_showsTitle = visible;
    updateVisibilityAndLayout();
}

void Chart::showLegend(bool visible)
{
    m_showsLegend = visible;
    updateVisibilityAndLayout();
}

void Chart::showNote(const QString &text)
{
    if (std::exchange(m_note, text) != text)
        updateVisibilityAndLayout();
}

void Chart::extendAxisDownTo(int yAxis, double low)
{
    m_data.y.at(yAxis).low = low;
    fitYAxis(yAxis);
    m_plot->replot(QCustomPlot::rpQueuedReplot);
}

void Chart::fitAllAxes()
{
    fitXAxis();
    for (size_t axis = 0; axis < m_yAxes.size(); ++axis)
        fitYAxis(int(axis));
    fitBarAxes();
}

void Chart::fitXAxis()
{
    QCPRange range;
    bool any = false;
    for (const QCPAbstractPlottable *graph : m_graphs) {
        bool found = false;
        const QCPRange keys = graph->getKeyRange(found);
        if (found)
            range = std::exchange(any, true) ? range.expanded(keys) : keys;
    }
    range = {m_data.x.low.value_or(range.lower), m_data.x.high.value_or(range.upper)};
    if (m_data.x.logarithmic && range.lower <= 0)
        range = {1, std::max(range.upper, 10.0)};
    m_plot->xAxis->setRange(nonEmptyRange(range));
}

void Chart::fitYAxis(int yAxis)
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
    const ChartAxis &axis = m_data.y[yAxis];
    const bool lowHoldsAll = axis.low && (!any || *axis.low <= range.lower);
    range = lowHoldsAll ? nonEmptyRange({*axis.low, range.upper}) : nonEmptyRange(range);
    const double space = 0.05 * range.size();
    m_yAxes[yAxis]->setRange(
        nonEmptyRange({lowHoldsAll ? *axis.low : range.lower - space, axis.high.value_or(range.upper + space)}));
}

// Scales the Y axes that have bars. Each axis shows all its bars, and 0 is at the same height on all these axes.
void Chart::fitBarAxes()
{
    std::map<int, QCPRange> ranges;
    for (size_t i = 0; i < m_graphs.size(); ++i) {
        bool found = false;
        if (m_data.series[i].shape == ChartSeries::Bars && m_data.series[i].visible)
            ranges[m_data.series[i].yAxis].expand(m_graphs[i]->getValueRange(found));
    }
    std::set<double> partsBelow;
    for (const auto &[axis, range] : ranges) {
        if (range.size() > 0)
            partsBelow.insert(-range.lower / range.size());
    }
    const double below = partsBelow.empty() ? 0 : (*partsBelow.begin() + *partsBelow.rbegin()) / 2;
    for (const auto &[axis, range] : ranges) {
        const double needed = std::max(below > 0 ? -range.lower / below : 0, below < 1 ? range.upper / (1 - below) : 0);
        const double size = needed > 0 ? 1.1 * needed : 1;
        m_yAxes[axis]->setRange(-below * size, (1 - below) * size);
    }
}

// Sets the width of each line. If several points of a line share a pixel, the line is drawn thin. A thin line shows
// more detail and is drawn many times faster.
void Chart::setLineWidths()
{
    const QCPRange range = m_plot->xAxis->range();
    for (size_t i = 0; i < m_graphs.size(); ++i) {
        const auto *graph = qobject_cast<QCPGraph *>(m_graphs[i]);
        if (!graph)
            continue;
        const auto points = graph->data();
        QPen pen = m_data.series[i].pen;
        if (points->findEnd(range.upper) - points->findBegin(range.lower) > 2 * width())
            pen.setWidth(1);
        m_graphs[i]->setPen(pen);
    }
}

void Chart::updateVisibilityAndLayout()
{
    setLineWidths();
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
    const QRect room = rect().adjusted(0, drawHead(nullptr, width()), 0, 0);
    m_plot->setGeometry(m_data.toScale ? fitPlotToScale(room) : room);
    m_plot->replot(QCustomPlot::rpQueuedReplot);
    update();
}

// Returns the place of the plot in `room` for a chart whose two axes have the same scale.
QRect Chart::fitPlotToScale(const QRect &room)
{
    constexpr double narrowestStrip = 80;
    m_plot->setViewport({{}, room.size()});
    // Drawing the plot once measures the numbers and titles of its axes.
    m_plot->replot();
    const QSizeF area = m_plot->axisRect()->size();
    const QSizeF ranges(m_plot->xAxis->range().size(), m_plot->yAxis->range().size());
    const QSizeF plan = ranges.scaled(area, Qt::KeepAspectRatio).expandedTo({narrowestStrip, narrowestStrip});
    const double number = QFontMetrics(m_plot->xAxis->tickLabelFont())
                              .horizontalAdvance(QLocale().toString(m_plot->xAxis->range().upper, 'f', 0));
    // The X axis gets as many marks as fit without their numbers touching each other.
    m_plot->xAxis->ticker()->setTickCount(std::clamp(int(plan.width() / (1.7 * number)), 1, 5));
    QRect fitted({}, room.size() - (area - plan.boundedTo(area)).toSize());
    m_plot->setViewport(fitted);
    fitted.moveCenter(room.center());
    return fitted;
}

int Chart::drawHead(QPainter *painter, int width) const
{
    const QFont bold = pixelFont(font(), true), plain = pixelFont(font(), false);
    const int line = QFontMetrics(plain).height() + 4;
    int y = 4;
    if (painter)
        painter->setPen(palette().color(QPalette::Text));
    for (const QString &text : {m_showsTitle ? m_data.title : QString(), m_note}) {
        if (text.isEmpty())
            continue;
        for (const QString &part : wrap(text, QFontMetrics(bold), width)) {
            if (painter) {
                painter->setFont(bold);
                painter->drawText(QRect(0, y, width, line), Qt::AlignCenter, part);
            }
            y += line;
        }
    }
    if (!m_showsLegend)
        return y;

    // Draws the legend. Each of its rows has as many names of series as fit, and is centred.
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
            drawLegendSample(*painter, *entry.series, {x + legendLine / 2, y + line / 2});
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

void Chart::drawLegendSample(QPainter &painter, const ChartSeries &series, QPoint middle) const
{
    painter.setPen(series.pen);
    painter.setBrush(series.shape == ChartSeries::Bars ? series.fill : series.pen.color());
    const QPoint half(legendLine / 2, 0);
    switch (series.shape) {
    case ChartSeries::Line: return painter.drawLine(middle - half, middle + half);
    case ChartSeries::Points: return painter.drawEllipse(middle, 3, 3);
    case ChartSeries::Bars: return painter.drawRect(QRect(middle + half - QPoint(12, 6), QSize(12, 12)));
    }
}

void Chart::paint(QPainter &painter, const QRectF &page) const
{
    // QCustomPlot can only draw with its own kind of painter. So the plot is first recorded in a QPicture, which any
    // painter can draw.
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
    drawHead(&painter, width());
    painter.translate(m_plot->pos());
    // On a device with a higher resolution, drawPicture() enlarges the picture. This scale cancels the enlargement.
    painter.scale(plot.logicalDpiX() / double(painter.device()->logicalDpiX()),
                  plot.logicalDpiY() / double(painter.device()->logicalDpiY()));
    painter.drawPicture(0, 0, plot);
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
    drawHead(&painter, width());
}

void Chart::resizeEvent(QResizeEvent *)
{
    updateVisibilityAndLayout();
}
