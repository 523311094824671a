#pragma once

#include "Report.h"
#include "ReportParts.h"
#include "ReportTypesetter.h"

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

    // Draws a page. The whole sheet of paper is passed in the painter's coordinates, and its size in twips. On paper
    // that is too small for the page, the page is drawn smaller.
    void paint(QPainter &painter, const QRectF &sheetInPainter, const QSizeF &sheetInTwips, int page) const;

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
    struct Page {
        std::vector<Placed> bands;
        double usedHeight = 0;

        // The height of the report's head on the first page, and of repeated column headings on other pages.
        double headsHeight = 0;

        bool hasContentBelowHeads() const { return usedHeight > headsHeight; }
    };

    // These functions continue the last page, and begin new pages where needed.
    void place(const Group &group);
    void place(const RowsMadeWhenDrawn &rows);
    void place(const PageBreak &);

    void placeOnLastPage(double height, std::function<Band()> band);
    void placeOnLastPage(const Band &band);
    void beginPage(const std::shared_ptr<const Band> &heads = {});
    double heightInsideMargins() const;
    double room() const { return heightInsideMargins() - m_pages.back().usedHeight; } // on the last page

    Report m_report;
    Typesetter m_typesetter;
    std::vector<Page> m_pages;
};

}
