#pragma once

#include <QImage>
#include <QMap>
#include <QPen>
#include <QWidget>
#include <optional>
#include <vector>

class QCPAbstractPlottable;
class QCPAxis;
class QCustomPlot;

struct ChartSeries {
    enum Shape { Line, Points, Bars }; // bars of the same Y axis are drawn side by side

    QString name;
    std::vector<double> x, y; // for a line, x must be in ascending order
    QPen pen;
    Shape shape = Line;
    int yAxis = 0;
    bool visible = true;
    QColor fill; // fills bars; their outline is drawn with `pen`
};

struct ChartAxis {
    QString title;

    // The ends of the axis. If a value is missing, that end depends on the series: on all of them for the X axis, on
    // the visible ones for a Y axis. A Y axis extends below `low` if a visible series does.
    std::optional<double> low, high;

    // Lengths of cycles, in ascending order. The axis is marked at whole cycles or at equal parts of a cycle. For
    // example, {24, 8760} marks an axis in hours by days, or by years if at least a year is visible.
    std::vector<int> cycles = {};

    QMap<double, QString> marks;     // X axis only: texts at these values, instead of numbers
    bool logarithmic = false;        // X axis only; points at 0 and below are left out
};

struct ChartData {
    QString title;
    ChartAxis x;
    std::vector<ChartAxis> y; // the first axis is on the left, the others are on the right
    std::vector<ChartSeries> series;

    // For plans: a unit has the same length on both axes. Only a very narrow plan is widened.
    bool toScale = false;
};

// A chart of lines, points or bars over one X axis. The mouse wheel zooms the X axis; in a plan (`toScale`) it zooms
// both axes. Dragging moves the visible range, and a double click shows everything again.
//
// A Y axis is visible while one of its series is. If only one Y axis is visible, it has grid lines.
//
// Charts with bars can't be zoomed or moved. Their Y axes all include 0, at the same height.
class Chart : public QWidget
{
    Q_OBJECT

public:
    explicit Chart(QWidget *parent = nullptr);

    void setData(ChartData data);
    void clear() { setData({}); }

    void showSeries(int series, bool visible);
    void showTitle(bool visible);
    void showLegend(bool visible);

    // Shows a line of text below the title, even if the title is hidden. An empty text removes the line.
    void showNote(const QString &text);

    // Makes a Y axis begin at `low`, or further down if a visible series has lower values.
    void extendAxisDownTo(int yAxis, double low);

    void paint(QPainter &painter, const QRectF &page) const; // draws the chart as large as the page allows
    QImage picture(); // returns the chart as it looks on the screen

    QSize sizeHint() const override { return {720, 480}; }

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    // Draws the title, the note and the legend, and returns their height in pixels. A null painter only measures them.
    int drawHead(QPainter *painter, int width) const;
    void drawLegendSample(QPainter &painter, const ChartSeries &series, QPoint middle) const;
    void makeAxes(const ChartData &data);
    QCPAbstractPlottable *addGraph(const ChartSeries &series); // movePointsToPlot() adds the points later
    void movePointsToPlot(size_t series);
    QCPAbstractPlottable *addBars(const ChartSeries &series, const ChartData &data);
    void updateLayout();
    QRect plotAreaToScale(const QRect &room);
    void setLineWidths();
    void fitXAxis();
    void fitYAxis(int yAxis);
    void fitBarAxes();
    void fitAllAxes();

    ChartData m_data; // the points of a series are moved to the plot when they are first needed
    QString m_note;
    bool m_showsTitle = true, m_showsLegend = true;
    QCustomPlot *m_plot = nullptr;
    std::vector<QCPAbstractPlottable *> m_graphs; // one for each series, in the same order
    std::vector<QCPAxis *> m_yAxes;
};
