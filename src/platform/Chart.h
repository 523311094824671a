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
    // Bars that belong to the same Y axis are drawn side by side.
    enum Shape { Line, Points, Bars };

    QString name;
    std::vector<double> x, y; // x must be in ascending order for a line
    QPen pen;
    Shape shape = Line;
    int yAxis = 0;
    bool visible = true;
    QColor fill; // the colour inside bars; `pen` draws their outline
};

struct ChartAxis {
    QString title;

    // The two ends of the axis. A missing end is calculated so that all points fit. For the X axis, these are the
    // points of all series. For a Y axis, they are those of the visible series. A Y axis begins below `low` if a
    // visible series has lower values.
    std::optional<double> low, high;

    // Lengths of cycles such as days and years, in ascending order. The axis then has its marks at whole cycles or at
    // equal parts of a cycle. For an axis in hours, {24, 8760} gives marks for days, or for years if a year or more is
    // visible.
    std::vector<int> cycles = {};

    QMap<double, QString> marks; // for the X axis: texts to show at these values in place of numbers
    bool logarithmic = false;    // for the X axis; points at 0 and below are left out
};

struct ChartData {
    QString title;
    ChartAxis x;
    std::vector<ChartAxis> y; // the first axis is on the left, the others are on the right
    std::vector<ChartSeries> series;

    // Whether both axes have the same scale, as in a site plan. A very narrow plan is drawn a little wider.
    bool toScale = false;
};

// A chart of lines, points or bars over one X axis. The mouse wheel zooms the X axis, or both axes of a plan
// (`toScale`). Dragging moves the visible range, and a double click shows everything again.
//
// A Y axis is only visible while one of its series is. There are horizontal grid lines if only one Y axis is visible.
//
// Charts with bars can't be zoomed or moved. All their Y axes include 0, at the same height.
class Chart : public QWidget
{
    Q_OBJECT

public:
    explicit Chart(QWidget *parent = nullptr);

    void setData(ChartData data);
    void clear() { setData({}); } // the note of showNote() stays

    void showSeries(int series, bool visible);
    void showTitle(bool visible);
    void showLegend(bool visible);

    // Shows a text below the title, or at the top if the title is hidden. A text that is wider than the chart gets
    // several lines. An empty text removes the note.
    void showNote(const QString &text);

    // Makes a Y axis begin at `low`, or lower if a visible series has lower values. Only for charts without bars.
    void extendAxisDownTo(int yAxis, double low);

    // Draws the chart on paper, as large as the page allows.
    void paint(QPainter &painter, const QRectF &page) const;

    QImage picture(); // returns the chart as it looks on the screen

    QSize sizeHint() const override { return {720, 480}; }

protected:
    void paintEvent(QPaintEvent *event) override;
    void resizeEvent(QResizeEvent *event) override;

private:
    // A series, and the lines, points or bars that show it in the plot.
    struct Series : ChartSeries {
        QCPAbstractPlottable *graph = nullptr;
    };
    struct YAxis : ChartAxis {
        QCPAxis *inPlot = nullptr;
    };
    struct LegendEntry {
        const ChartSeries *series;
        int width; // in pixels, with the gap before the next entry
    };
    using LegendRow = std::vector<LegendEntry>;

    // The head contains the title, the note and the legend.
    QStringList titleAndNoteLines() const;
    std::vector<LegendRow> legendRows() const;
    int headLineHeight() const;
    int headHeight() const;
    void drawHead(QPainter &painter) const;
    void drawLegendSample(QPainter &painter, const ChartSeries &series, QPoint middle) const;

    void replacePlot();
    void makeAxes(const std::vector<ChartAxis> &yAxes);
    void addGraph(Series &series);
    void addBars(Series &series);
    void movePointsToPlot(Series &series);
    void updateVisibilityAndLayout();
    void fitPlotToScale(const QRect &room);
    void setLinePens();
    void fitXAxis();
    void fitYAxis(int yAxis);
    void fitBarAxes();
    void fitAllAxes();

    QString m_title, m_note;
    ChartAxis m_xAxis;
    std::vector<YAxis> m_yAxes;
    std::vector<Series> m_series;
    bool m_toScale = false;
    bool m_showsTitle = true, m_showsLegend = true;
    QCustomPlot *m_plot = nullptr;
};
