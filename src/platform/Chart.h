#pragma once

#include <QImage>
#include <QPen>
#include <QWidget>
#include <optional>
#include <vector>

class QCPAxis;
class QCPGraph;
class QCustomPlot;

struct ChartSeries {
    QString name;
    std::vector<double> x, y; // x of a line in ascending order
    QPen pen;
    bool points = false; // separate markers instead of a line
    int yAxis = 0;
    bool visible = true;
};

struct ChartAxis {
    QString title;
    std::optional<double> low, high; // an open end follows the visible series
    int cycle = 0;                   // marks stand at its equal parts or multiples: 12 months, 8760 hours
};

struct ChartData {
    QString title;
    ChartAxis x;
    std::vector<ChartAxis> y; // the first one stands at the left, the others at the right
    std::vector<ChartSeries> series;
};

// Series over one X axis. The wheel zooms, dragging moves, a double click shows everything again.
// A Y axis is shown while one of its series is, and has grid lines while it is the only one.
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
    void setLow(int yAxis, double low);

    void paint(QPainter &painter, const QRectF &page) const; // as large as the page allows
    QImage picture(); // as on the screen

    QSize sizeHint() const override { return {720, 480}; }

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    int head(QPainter *painter, int width) const; // title and legend; returns their height
    void arrange();
    void setWidths();
    void scaleX();
    void scaleY(int yAxis);

    ChartData m_data; // without the points, which the plot holds
    bool m_title = true, m_legend = true;
    QCustomPlot *m_plot = nullptr;
    std::vector<QCPGraph *> m_graphs;
    std::vector<QCPAxis *> m_yAxes;
};
