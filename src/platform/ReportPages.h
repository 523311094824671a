#pragma once

#include "Report.h"
#include "ReportTypesetter.h"

#include <memory>

namespace report {

// A report divided into pages. The pages have the same content on Letter and A4 paper, so that preview, print and PDF
// are alike. The first page has number 0.
class Pages
{
public:
    static constexpr QSizeF letter{12240, 15840};

    explicit Pages(Report report);

    const Report &report() const { return m_report; }
    int count() const { return int(m_pages.size()); }

    // Draws a page. `sheet` is the whole sheet of paper in the painter's coordinates, and `paper` is its size in twips.
    // On paper that is too small for the page, the page is drawn smaller.
    void paint(QPainter &painter, const QRectF &sheet, const QSizeF &paper, int page) const;

    // Returns an image of the page on Letter paper.
    QImage picture(int page, double pixelsPerInch = 96) const;

    // Returns everything that is drawn on the page. Positions are measured from the top left corner inside the margins.
    std::vector<Mark> marks(int page) const;

    QStringList texts(int page) const; // the lines of text on the page

private:
    // A band and its distance from the top of the page. `band` is a function, so that the rows of long tables are only
    // made when their page is drawn.
    struct Placed {
        double top;
        std::function<Band()> band;
    };

    void add(const Chapter &chapter);
    void add(const Table &table);
    void add(const Tables &tables);
    void add(const Paragraph &paragraph);
    void add(const Figure &figure);
    void add(const PageBreak &);
    void addRowsMadeWhenDrawn(const Table &table, const Grid &grid);

    // Adds a band at the end of the report. If the next band must be on the same page, the band waits for it in
    // m_waiting.
    void addBand(Band band);

    // Places the waiting bands on the last page. Begins a new page first if there is no room for them and for
    // `heightBelow` more.
    void placeWaitingBands(double heightBelow = 0);
    void placeBand(Band band);
    void beginPage();
    double bodyHeight() const;
    double room() const { return bodyHeight() - m_usedHeight; }

    Report m_report;
    Typesetter m_typesetter;
    std::vector<std::vector<Placed>> m_pages;

    // These members are only used while the constructor divides the report into pages:
    double m_usedHeight = 0; // how much of the last page's height is used so far

    // The height of the headings at the top of the last page. While m_usedHeight equals this height, the page has no
    // other content.
    double m_usedByHeads = 0;

    double m_gapAbove = 0; // space above the waiting bands, which is left out at the top of a page
    double m_nextGap = 0;  // space above the next band
    Band m_waiting;        // bands that wait because the next band must be on the same page

    // The headings of the table that is being placed. Each new page repeats them.
    std::shared_ptr<const Band> m_heads;
};

}
