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
    enum Shape { Line, Points, Bars }; // the bars of one Y axis stand side by side

    QString name;
    std::vector<double> x, y; // x of a line in ascending order
    QPen pen;
    Shape shape = Line;
    int yAxis = 0;
    bool visible = true;
    QColor fill; // of bars; the pen draws their outline
};

struct ChartAxis {
    QString title;
    std::optional<double> low, high; // an open end follows the visible series; so does the foot of a Y axis below low
    // Marks are equal parts or multiples of a cycle: 12 months. Of several cycles, the longest one that is wholly in
    // sight is used, or else the first: {24, 8760} marks days and their parts while less than a year is shown.
    std::vector<int> cycles = {};
    QMap<double, QString> marks;     // of the X axis: these names instead of numbers
    bool logarithmic = false;        // of the X axis; what doesn't lie above 0 is left out
};

struct ChartData {
    QString title;
    ChartAxis x;
    std::vector<ChartAxis> y; // the first one stands at the left, the others at the right
    std::vector<ChartSeries> series;
    bool toScale = false; // a plan: a unit is as long on X as on Y, unless that leaves only a strip
};

// Series over one X axis. The wheel zooms that axis, in a plan both; dragging moves, a double click shows everything
// again. A Y axis is shown while one of its series is, and has grid lines while it is the only one.
// Bars stand still: their axes hold 0, all at one height.
class Chart : public QWidget
{
    Q_OBJECT

public:
    explicit Chart(QWidget *parent = nullptr);

    void setData(ChartData data); // replaces all there was
    void clear() { setData({}); }

    void showSeries(int series, bool visible);
    void showTitle(bool visible);
    void showLegend(bool visible);
    void showNote(const QString &text); // below the title, also without that; empty for none
    void reachDownTo(int yAxis, double low); // and further where its series do

    void paint(QPainter &painter, const QRectF &page) const; // as large as the page allows
    QImage picture(); // as on the screen

    QSize sizeHint() const override { return {720, 480}; }

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    int head(QPainter *painter, int width) const; // title, note and legend; returns their height
    void drawSample(QPainter &painter, const ChartSeries &series, QPoint middle) const;
    void makeAxes(const ChartData &data);
    QCPAbstractPlottable *addGraph(const ChartSeries &series); // without its points
    void handOverPoints(size_t series);
    QCPAbstractPlottable *addBars(const ChartSeries &series, const ChartData &data);
    void arrange();
    QRect roomToScale(const QRect &room);
    void setWidths();
    void scaleX();
    void scaleY(int yAxis);
    void scaleBars();
    void scaleAll();

    ChartData m_data; // with the points that the plot doesn't hold yet
    QString m_note;
    bool m_title = true, m_legend = true;
    QCustomPlot *m_plot = nullptr;
    std::vector<QCPAbstractPlottable *> m_graphs; // one a series
    std::vector<QCPAxis *> m_yAxes;
};
