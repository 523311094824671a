#pragma once

#include "Report.h"
#include "ReportBand.h"

#include <map>

namespace report {

// The columns of a table and their positions on the page.
struct Grid {
    std::vector<double> edges; // the left edge of each column, then the right edge of the last one
    std::vector<Column> columns;
    bool small = false;

    QRectF boxOfHeight(double height) const { return {edges.front(), 0, edges.back() - edges.front(), height}; }
};

// Turns the contents of a report into bands: measures the texts and gives each line its position. The result is the
// same for every printer and screen.
class Typesetter
{
public:
    Typesetter(const QString &fontFamily, int width) : m_fontFamily(fontFamily), m_width(width) {}

    Band head(const Report &report) const;
    Band footer(const QImage &logo, const QString &pageNumber) const;
    Band chapter(const Chapter &chapter) const;
    std::vector<Band> paragraph(const Paragraph &paragraph) const; // returns one band for each line
    Band figure(const Figure &figure) const;
    Band sideBySide(const Tables &tables) const;

    Grid grid(const Table &table) const { return grid(table, 0, m_width); }
    Band title(const QString &text) const { return title(text, 0, m_width); } // of a table over the whole width
    Band rows(const std::vector<Row> &rows, const Grid &grid) const;
    Band row(const Row &row, const Grid &grid) const;
    static int lineHeight(bool small) { return small ? 225 : 255; }

private:
    struct TextStyle {
        QFont font;
        QColor colour;
        int lineHeight;
    };
    struct Place { // where a cell's text is in its row
        double left, right, needed;
        Qt::Alignment align;
        bool empty;

        double spare() const { return right - left - needed; }
    };

    TextStyle style(int size, bool bold, const QColor &colour, int lineHeight, bool italic = false) const;
    TextStyle style(Look look, bool small) const;
    Grid grid(const Table &table, double left, double width) const;
    Band title(const QString &text, double left, double width) const;
    std::vector<double> widthsOfFittedColumns(const Table &table) const;
    std::vector<Place> textPlaces(const Row &row, const Grid &grid) const;
    Band table(const Table &table, double left, double width) const;
    static void shareFreeSpace(Place &first, Place &second);
    void addFrame(std::vector<Band> &lines) const;

    static std::vector<Band> lines(const QString &text, const TextStyle &style, double left, double right,
                                   Qt::Alignment align);
    static Band text(const QString &text, const TextStyle &style, double left, double right, Qt::Alignment align);

    QString m_fontFamily;
    int m_width;
    mutable std::map<std::tuple<int, bool, bool>, QFont> m_fonts;
};

}
