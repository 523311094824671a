#pragma once

#include "Report.h"
#include "ReportTypesetter.h"

#include <memory>

namespace report {

// A report divided into pages. The pages have the same content on Letter and A4, so preview, print and PDF agree. The
// first page has number 0.
class Pages
{
public:
    static constexpr QSizeF letter{12240, 15840};

    explicit Pages(Report report);

    const Report &report() const { return m_report; }
    int count() const { return int(m_pages.size()); }

    // Draws a page. `sheet` is the whole sheet in the painter's coordinates, and `paper` its size in twips. If the
    // paper is too small for the page, the page is drawn smaller.
    void paint(QPainter &painter, const QRectF &sheet, const QSizeF &paper, int page) const;
    QImage picture(int page, double pixelsPerInch = 96) const; // returns an image of the page on Letter paper

    std::vector<Mark> marks(int page) const; // positions are measured from the top left corner inside the margins
    QStringList texts(int page) const;       // returns each line of text on the page

private:
    // A band with its position on the page. The function makes the band when the page is drawn.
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
    void addStepRows(const Table &table, const Grid &grid);

    void addBand(Band band); // adds a band below the others

    // Places the bands that wait. Begins a new page if they don't fit on the present one together with the height
    // `heightBelow` below them.
    void placeWaitingBands(double heightBelow = 0);
    void placeBand(Band band);
    void beginPage();
    double bodyHeight() const;
    double room() const { return bodyHeight() - m_usedHeight; }

    Report m_report;
    Typesetter m_typesetter;
    std::vector<std::vector<Placed>> m_pages;

    // These are only used while the report is divided into pages:
    double m_usedHeight = 0;             // used height of the last page
    double m_usedByHeads = 0;            // value of m_usedHeight while a page has only heads
    double m_gapAbove = 0;               // space above the waiting bands, unless they begin a page
    double m_nextGap = 0;                // space above the next band
    Band m_waiting;                      // bands that must be on the same page as the next band
    std::shared_ptr<const Band> m_heads; // heads that each new page repeats while a table continues
};

}
