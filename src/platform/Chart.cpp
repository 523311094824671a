#include "Chart.h"

#include "Printing.h"

#include <QPicture>
#include <limits>
#include <qcustomplot.h>
#include <ranges>
#include <set>

namespace {

const QColor plotArea("#F5F5F5"), gridLine("#E0E0E0"), axisLine("#8B9893");
constexpr int margin = 10;
constexpr int headTop = 4;                                    // the space above the first line of the head
constexpr int sampleWidth = 30, sampleGap = 8, entryGap = 18; // of the legend, whose entries are a sample and a name

// Sets the marks of an axis at whole cycles or at equal parts of a cycle, such as days or hours.
class CycleTicker : public QCPAxisTicker
{
public:
    explicit CycleTicker(const std::vector<int> &cycles) : m_cycles(cycles) {}

protected:
    // Returns the distance between two marks, so that it fits about tickCount() times into the visible range. The
    // distance is a whole number of cycles, such as 2 days, or an equal part of a cycle, such as 6 hours.
    double getTickStep(const QCPRange &range) override
    {
        const int cycle = longestCycleIn(range);
        const double wantedDistance = range.size() / tickCount();
        if (wantedDistance > cycle) {
            // For example, 10 days shall have 4 marks. A mark every 10 / 5 = 2 days would be one too many. So the next
            // larger whole number is used: every 3 days.
            const double visibleCycles = range.size() / cycle;
            const double cyclesForOneMarkTooMany = visibleCycles / (tickCount() + 1);
            return (std::floor(cyclesForOneMarkTooMany) + 1) * cycle;
        }
        // All parts have the same whole length. A day of 24 hours can have 4 or 6 parts, but not 5.
        int partsOfCycle = int(std::min<double>(cycle, cycle / wantedDistance));
        while (cycle % partsOfCycle != 0)
            --partsOfCycle;
        return cycle / partsOfCycle;
    }

private:
    // Returns the longest cycle that fits into the range, or the shortest cycle of all if none fits.
    int longestCycleIn(const QCPRange &range) const
    {
        int longest = m_cycles.front();
        for (const int cycle : m_cycles) {
            if (cycle <= range.size())
                longest = cycle;
        }
        return longest;
    }

    std::vector<int> m_cycles; // in ascending order
};

// Sets the marks of a logarithmic axis at 1, 2, 5, 10, 20 and so on. If many decades are visible, only the powers of 10
// get a mark. If less than a decade is visible, the marks can be evenly spaced.
class DecadeTicker : public QCPAxisTicker
{
protected:
    QVector<double> createTickVector(double step, const QCPRange &range) override
    {
        const bool fewOfTheseNumbersVisible = range.upper < 5 * range.lower;
        if (range.lower <= 0 || fewOfTheseNumbersVisible)
            return QCPAxisTicker::createTickVector(step, range);
        const bool manyDecades = range.upper > 1e4 * range.lower;
        QVector<double> ticks;
        for (double decade = std::pow(10, std::floor(std::log10(range.lower))); decade <= range.upper; decade *= 10)
            ticks += manyDecades ? QVector<double>{decade} : QVector<double>{decade, 2 * decade, 5 * decade};
        return ticks;
    }
};

// Writes the numbers of an axis in full: 1,500,000 instead of 1.5e+06.
class FullNumberTicker : public QCPAxisTicker
{
protected:
    // Ignores the number format of the plot. It has no thousands separators, and exponents for large numbers.
    QString getTickLabel(double tick, const QLocale &, QChar, int) override
    {
        QLocale withSeparators;
        withSeparators.setNumberOptions(QLocale::DefaultNumberOptions);
        constexpr int digits = 14; // enough for any amount, but too few to show a rounding error such as 0.1 + 0.2
        return withSeparators.toString(tick, 'g', digits);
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

// Returns the range, or a range of length 1 around it if it contains only one number. An axis can't show such a range.
QCPRange widenedIfEmpty(QCPRange range)
{
    return range.size() > 0 ? range : QCPRange(range.lower - 0.5, range.upper + 0.5);
}

// Extends a range so that it includes another one.
void include(std::optional<QCPRange> &range, const QCPRange &added)
{
    range = range ? range->expanded(added) : added;
}

bool isBars(const ChartSeries &series)
{
    return series.shape == ChartSeries::Bars;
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

// Returns the Y axis with this number. A new plot already has the axes 0 and 1. For a higher number, each call adds
// another axis to the plot.
static QCPAxis *builtInOrAddedYAxis(QCustomPlot &plot, size_t number)
{
    switch (number) {
    case 0: return plot.yAxis;
    case 1: return plot.yAxis2;
    default: return plot.axisRect()->addAxis(QCPAxis::atRight);
    }
}

static void styleAxis(QCPAxis &axis, const QWidget &chart)
{
    axis.setTickLabelFont(pixelFont(chart.font(), false));
    axis.setLabelFont(pixelFont(chart.font(), true));
    axis.setTickLabelColor(chart.palette().color(QPalette::Text));
    axis.setLabelColor(chart.palette().color(QPalette::Text));
    axis.setBasePen(axisLine);
    axis.setTickPen(axisLine);
    axis.setSubTicks(false);
    axis.grid()->setPen(gridLine);
    axis.grid()->setZeroLinePen(Qt::NoPen);
}

Chart::Chart(QWidget *parent) : QWidget(parent)
{
    setMinimumSize(240, 160);
    setFocusPolicy(Qt::ClickFocus);
    setData({});
}

void Chart::setData(ChartData data)
{
    m_title = data.title;
    m_xAxis = data.x;
    m_toScale = data.toScale;
    m_series.clear();
    for (ChartSeries &series : data.series)
        m_series.push_back({std::move(series)});

    replacePlot();
    makeAxes(data.y);
    for (Series &series : m_series) {
        if (isBars(series))
            addBars(series);
        else
            addGraph(series);
    }
    // If an end of the X axis isn't given, it follows from the points of all series. Then the plot needs the points of
    // hidden series, too.
    const bool needsAllPoints = !m_xAxis.low || !m_xAxis.high;
    for (Series &series : m_series) {
        if (needsAllPoints || series.visible)
            movePointsToPlot(series);
    }
    fitAllAxes();
    updateVisibilityAndLayout();
    m_plot->setVisible(!m_series.empty());
}

// Makes an empty plot in place of the old one, which would keep its axes and ranges.
void Chart::replacePlot()
{
    // The old plot may still be handling a mouse click: a click on the chart ends the entry of a number, and the chart
    // is then drawn again. So the old plot is deleted later.
    if (m_plot) {
        m_plot->setParent(nullptr);
        m_plot->deleteLater();
    }
    m_plot = new QCustomPlot(this);
    // The plot never gets the focus. Otherwise the focus would be lost each time the plot is replaced.
    m_plot->setFocusPolicy(Qt::NoFocus);
    m_plot->setAutoAddPlottableToLegend(false);
    if (std::ranges::none_of(m_series, isBars))
        m_plot->setInteractions(QCP::iRangeDrag | QCP::iRangeZoom);
    m_plot->setNoAntialiasingOnDrag(true);
    m_plot->setPlottingHint(QCP::phFastPolylines);
    connect(m_plot, &QCustomPlot::mouseDoubleClick, this, [this] {
        fitAllAxes();
        m_plot->replot(QCustomPlot::rpQueuedReplot);
    });
    // A line is drawn thin while many of its points are visible. So its pen depends on the visible range.
    connect(m_plot->xAxis, qOverload<const QCPRange &>(&QCPAxis::rangeChanged), this, [this] { setLinePens(); });
}

// Gives the new plot its axes, with their titles, marks and grid lines, and says which of them the mouse can move.
void Chart::makeAxes(const std::vector<ChartAxis> &yAxes)
{
    QCPAxisRect *area = m_plot->axisRect();
    area->setBackground(plotArea);
    // Leaves room at the right for half of the last number on the X axis. Without this room, the number wouldn't be
    // drawn.
    const int lastMark = QFontMetrics(font()).horizontalAdvance(QString::number(m_xAxis.high.value_or(0)));
    area->setMinimumMargins({margin, margin, margin + lastMark / 2, margin});
    m_yAxes.clear();
    QList<QCPAxis *> vertical;
    for (size_t i = 0; i < yAxes.size(); ++i) {
        vertical.append(builtInOrAddedYAxis(*m_plot, i));
        vertical.last()->setLabel(yAxes[i].title);
        m_yAxes.push_back({yAxes[i], vertical.last()});
    }
    for (QCPAxis *axis : area->axes())
        styleAxis(*axis, *this);
    m_plot->xAxis->setLabel(m_xAxis.title);
    // Keeps the numbers of the X axis away from the lowest number of a Y axis.
    m_plot->xAxis->setTickLabelPadding(7);
    setXAxisMarks(*m_plot->xAxis, m_xAxis);
    // Plans and bars show large numbers, such as costs. Their axes write them in full: 1,500,000 instead of 1.5e+06.
    if (m_toScale) {
        for (QCPAxis *axis : {m_plot->xAxis, m_plot->yAxis})
            axis->setTicker(QSharedPointer<FullNumberTicker>::create());
    }
    for (const Series &bars : m_series | std::views::filter(isBars)) {
        m_plot->xAxis->grid()->setVisible(false);
        vertical.at(bars.yAxis)->setTicker(QSharedPointer<FullNumberTicker>::create());
        vertical.at(bars.yAxis)->grid()->setZeroLinePen(axisLine);
    }
    area->setRangeDragAxes({m_plot->xAxis}, vertical);
    area->setRangeZoomAxes({m_plot->xAxis}, m_toScale ? vertical : QList<QCPAxis *>());
}

// Adds a line or a series of points to the plot, still without its data. movePointsToPlot() adds the data later.
void Chart::addGraph(Series &series)
{
    QCPGraph *graph = m_plot->addGraph(m_plot->xAxis, m_yAxes.at(series.yAxis).inPlot);
    if (series.shape == ChartSeries::Points) {
        graph->setLineStyle(QCPGraph::lsNone);
        graph->setScatterStyle({QCPScatterStyle::ssDisc, series.pen.color(), 7});
    }
    series.graph = graph;
}

// Moves the points of a line or of a series of points to the plot, unless they are already there. This takes long for
// the hours of many years, so it is only done when the points are needed.
void Chart::movePointsToPlot(Series &series)
{
    auto *graph = qobject_cast<QCPGraph *>(series.graph); // null for bars, which have their values from the beginning
    const bool alreadyMoved = series.x.empty();
    if (!graph || alreadyMoved)
        return;
    const std::vector<double> x = std::exchange(series.x, {}), y = std::exchange(series.y, {});
    const size_t count = std::min(x.size(), y.size());
    QVector<QCPGraphData> points;
    points.reserve(qsizetype(count));
    for (size_t i = 0; i < count; ++i) {
        if (!m_xAxis.logarithmic || x[i] > 0)
            points.emplaceBack(x[i], y[i]);
    }
    graph->data()->set(points, series.shape == ChartSeries::Line);
}

// Returns the smallest distance between two different values, or 1 if there is only one value.
static double smallestDistanceOrOne(const std::set<double> &values)
{
    double smallest = std::numeric_limits<double>::infinity();
    for (auto value = values.begin(); value != values.end(); ++value) {
        if (value != values.begin())
            smallest = std::min(smallest, *value - *std::prev(value));
    }
    return values.size() < 2 ? 1 : smallest;
}

// Adds a series of bars to the plot. Series with the same Y axis have their bars side by side, around the x value.
void Chart::addBars(Series &series)
{
    std::vector<const Series *> sideBySide;
    // The x values of the whole chart. Bars with another Y axis are at other x values, such as costs at 1 and 2, and
    // emissions at 3 and 4. If each x value has the same room, neighbouring bars don't overlap.
    std::set<double> allX;
    for (const Series &other : m_series) {
        if (isBars(other) && other.yAxis == series.yAxis)
            sideBySide.push_back(&other);
        allX.insert(other.x.begin(), other.x.end());
    }
    const auto count = double(sideBySide.size());
    const auto place = double(std::ranges::find(sideBySide, &series) - sideBySide.begin());
    constexpr double usedByAllBars = 0.7, usedByBar = 0.9; // the rest is empty space between the bars
    const double room = usedByAllBars * smallestDistanceOrOne(allX) / count;
    const double offset = (place - (count - 1) / 2) * room;

    auto *bars = new QCPBars(m_plot->xAxis, m_yAxes.at(series.yAxis).inPlot);
    bars->setWidth(usedByBar * room);
    bars->setPen(series.pen);
    bars->setBrush(series.fill);
    for (size_t i = 0; i < std::min(series.x.size(), series.y.size()); ++i)
        bars->addData(series.x[i] + offset, series.y[i]);
    series.graph = bars;
}

void Chart::showSeries(int number, bool visible)
{
    Series &series = m_series.at(number);
    if (series.visible == visible)
        return;
    series.visible = visible;
    if (visible)
        movePointsToPlot(series);
    fitYAxis(series.yAxis);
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
    if (text == m_note)
        return;
    m_note = text;
    updateVisibilityAndLayout();
}

void Chart::extendAxisDownTo(int yAxis, double low)
{
    m_yAxes.at(yAxis).low = low;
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
    std::optional<QCPRange> points;
    for (const Series &series : m_series) {
        bool found = false;
        const QCPRange values = series.graph->getKeyRange(found);
        if (found)
            include(points, values);
    }
    QCPRange range = points.value_or(QCPRange());
    range = {m_xAxis.low.value_or(range.lower), m_xAxis.high.value_or(range.upper)};
    // A logarithmic axis can't begin at 0, as it would without points or with a given `low` of 0.
    if (m_xAxis.logarithmic && range.lower <= 0)
        range = {1, std::max(range.upper, 10.0)};
    m_plot->xAxis->setRange(widenedIfEmpty(range));
}

// Scales a Y axis to the points of its visible series. The axis can have given ends: it always ends at a given `high`,
// and it begins at a given `low`, or lower if there are lower points.
void Chart::fitYAxis(int yAxis)
{
    std::optional<QCPRange> points;
    for (const Series &series : m_series) {
        bool found = false;
        if (series.yAxis != yAxis || !series.visible)
            continue;
        const QCPRange values = series.graph->getValueRange(found);
        if (found)
            include(points, values);
    }
    const YAxis &axis = m_yAxes[yAxis];
    const bool beginsAtGivenLow = axis.low && (!points || *axis.low <= points->lower);
    QCPRange shown = points.value_or(QCPRange(0, 0)); // 0 if there are no points
    if (beginsAtGivenLow)
        shown.expand(*axis.low);
    shown = widenedIfEmpty(shown);
    const double space = 0.05 * shown.size(); // between the points and an end of the axis that isn't given
    const double low = beginsAtGivenLow ? *axis.low : shown.lower - space;
    const double high = axis.high.value_or(shown.upper + space);
    axis.inPlot->setRange(widenedIfEmpty({low, high})); // a given `high` can be equal to `low`
}

// Scales the Y axes that have bars. Each axis shows all its bars, and 0 is at the same height on all these axes.
void Chart::fitBarAxes()
{
    std::map<int, QCPRange> ranges; // by the number of the Y axis; a new range is 0 to 0, so all ranges include 0
    for (const Series &series : m_series) {
        bool found = false;
        if (isBars(series) && series.visible)
            ranges[series.yAxis].expand(series.graph->getValueRange(found));
    }
    std::set<double> partsNeededBelow; // for each axis, the part of its length that its bars would need below 0
    for (const auto &[axis, range] : ranges) {
        if (range.size() > 0)
            partsNeededBelow.insert(-range.lower / range.size());
    }
    // All axes have the same part below 0. As a compromise, it is the middle between the smallest and the largest part
    // needed. No bar is cut off, because each axis is then made long enough for all its bars.
    const double partBelow =
        partsNeededBelow.empty() ? 0 : (*partsNeededBelow.begin() + *partsNeededBelow.rbegin()) / 2;
    for (const auto &[axis, range] : ranges) {
        const double lengthForLowest = partBelow > 0 ? -range.lower / partBelow : 0;
        const double lengthForHighest = partBelow < 1 ? range.upper / (1 - partBelow) : 0;
        const double needed = std::max(lengthForLowest, lengthForHighest);
        const double length = needed > 0 ? 1.1 * needed : 1; // with some free space at the ends
        m_yAxes[axis].inPlot->setRange(-partBelow * length, (1 - partBelow) * length);
    }
}

// Sets the colour and the width of each line. If several points of a line share a pixel, the line is drawn thin. A thin
// line shows more detail and is drawn many times faster.
void Chart::setLinePens()
{
    const QCPRange range = m_plot->xAxis->range();
    for (const Series &series : m_series) {
        auto *graph = qobject_cast<QCPGraph *>(series.graph);
        if (!graph)
            continue;
        const auto points = graph->data();
        const auto visiblePoints = points->findEnd(range.upper) - points->findBegin(range.lower);
        QPen pen = series.pen;
        if (visiblePoints > 2 * width())
            pen.setWidth(1);
        graph->setPen(pen);
    }
}

// Shows the visible series with their Y axes, and gives the plot the room below the head.
void Chart::updateVisibilityAndLayout()
{
    setLinePens();
    std::vector<bool> used(m_yAxes.size());
    for (const Series &series : m_series) {
        series.graph->setVisible(series.visible);
        if (series.visible)
            used[series.yAxis] = true;
    }
    const auto usedAxes = std::count(used.begin(), used.end(), true);
    if (usedAxes == 0 && !used.empty())
        used[0] = true; // an empty chart still shows its first Y axis
    for (size_t i = 0; i < m_yAxes.size(); ++i) {
        m_yAxes[i].inPlot->setVisible(used[i]);
        m_yAxes[i].inPlot->grid()->setVisible(used[i] && usedAxes < 2);
    }
    const QRect room = rect().adjusted(0, headHeight(), 0, 0);
    if (m_toScale)
        fitPlotToScale(room);
    else
        m_plot->setGeometry(room);
    m_plot->replot(QCustomPlot::rpQueuedReplot);
    update();
}

// Returns how much of `room` the plot has for its curves, beside the numbers and titles of the axes. The plot must be
// drawn in this size to find out.
static QSizeF roomForCurves(QCustomPlot &plot, const QSize &room)
{
    plot.setViewport({{}, room});
    plot.replot();
    return plot.axisRect()->size();
}

// Gives an X axis as many marks as fit without their numbers touching each other, but at most five.
static void limitMarks(const QCPAxis &axis, double width)
{
    const QString longestNumber = QLocale().toString(axis.range().upper, 'f', 0);
    const double numberWidth = QFontMetrics(axis.tickLabelFont()).horizontalAdvance(longestNumber);
    const double markDistance = 1.7 * numberWidth;
    axis.ticker()->setTickCount(std::clamp(int(width / markDistance), 1, 5));
}

// Makes the plot as large as `room` allows while both axes have the same scale. A very narrow drawing, such as a single
// row of bores, gets a wider strip than it needs.
void Chart::fitPlotToScale(const QRect &room)
{
    const QSizeF available = roomForCurves(*m_plot, room.size());
    const QSizeF ranges(m_plot->xAxis->range().size(), m_plot->yAxis->range().size());
    const QSizeF toScale = ranges.scaled(available, Qt::KeepAspectRatio);
    constexpr double narrowestStrip = 80;
    const QSizeF wanted = toScale.expandedTo({narrowestStrip, narrowestStrip});
    limitMarks(*m_plot->xAxis, wanted.width());

    const QSizeF unused = available - wanted.boundedTo(available); // in a small window, less than wanted is available
    QRect fitted({}, room.size() - unused.toSize());
    fitted.moveCenter(room.center());
    m_plot->setGeometry(fitted);
    // If the plot already had this size, setGeometry() leaves the larger viewport of roomForCurves().
    m_plot->setViewport({{}, fitted.size()});
}

int Chart::headLineHeight() const
{
    return QFontMetrics(pixelFont(font(), false)).height() + 4;
}

int Chart::headHeight() const
{
    return headTop + headLineHeight() * int(titleAndNoteLines().size() + legendRows().size());
}

// Returns the title and the note, broken into lines that fit into the chart.
QStringList Chart::titleAndNoteLines() const
{
    const QFontMetrics letters(pixelFont(font(), true));
    QStringList lines;
    for (const QString &text : {m_showsTitle ? m_title : QString(), m_note}) {
        if (!text.isEmpty())
            lines += wrap(text, letters, width());
    }
    return lines;
}

// Returns the entries of all visible series. Each row has as many entries as fit into the chart.
std::vector<Chart::LegendRow> Chart::legendRows() const
{
    if (!m_showsLegend)
        return {};
    const QFontMetrics letters(pixelFont(font(), false));
    std::vector<LegendRow> rows;
    int rowWidth = 0;
    for (const Series &series : m_series) {
        if (!series.visible)
            continue;
        const int entryWidth = sampleWidth + sampleGap + letters.horizontalAdvance(series.name) + entryGap;
        const bool fits = rowWidth + entryWidth - entryGap <= width();
        if (rows.empty() || !fits) {
            rows.emplace_back();
            rowWidth = 0;
        }
        rows.back().push_back({&series, entryWidth});
        rowWidth += entryWidth;
    }
    return rows;
}

// Draws the title, the note and the legend. All lines are centred.
void Chart::drawHead(QPainter &painter) const
{
    const int lineHeight = headLineHeight();
    const QColor textColour = palette().color(QPalette::Text);
    int y = headTop;
    painter.setFont(pixelFont(font(), true));
    painter.setPen(textColour);
    for (const QString &line : titleAndNoteLines()) {
        painter.drawText(QRect(0, y, width(), lineHeight), Qt::AlignCenter, line);
        y += lineHeight;
    }
    painter.setFont(pixelFont(font(), false));
    for (const LegendRow &row : legendRows()) {
        int rowWidth = -entryGap; // no gap follows the last entry
        for (const LegendEntry &entry : row)
            rowWidth += entry.width;
        int x = (width() - rowWidth) / 2;
        for (const LegendEntry &entry : row) {
            drawLegendSample(painter, *entry.series, {x + sampleWidth / 2, y + lineHeight / 2});
            painter.setPen(textColour);
            const QRect name(x + sampleWidth + sampleGap, y, entry.width, lineHeight);
            painter.drawText(name, Qt::AlignVCenter, entry.series->name);
            x += entry.width;
        }
        y += lineHeight;
    }
}

void Chart::drawLegendSample(QPainter &painter, const ChartSeries &series, QPoint middle) const
{
    painter.setPen(series.pen);
    painter.setBrush(isBars(series) ? series.fill : series.pen.color());
    const QPoint left = middle - QPoint(sampleWidth / 2, 0), right = middle + QPoint(sampleWidth / 2, 0);
    constexpr int side = 12; // of the square that stands for bars
    switch (series.shape) {
    case ChartSeries::Line: return painter.drawLine(left, right);
    case ChartSeries::Points: return painter.drawEllipse(middle, 3, 3);
    case ChartSeries::Bars: return painter.drawRect(QRect(right - QPoint(side, side / 2), QSize(side, side)));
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
    drawHead(painter);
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
    drawHead(painter);
}

void Chart::resizeEvent(QResizeEvent *)
{
    updateVisibilityAndLayout();
}
