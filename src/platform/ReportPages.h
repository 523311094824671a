#pragma once

#include "Report.h"
#include "ReportTypesetter.h"

#include <memory>

namespace report {

// A report broken into pages, once for Letter and A4 alike: preview, paper and PDF agree. Pages count from 0.
class Pages
{
public:
    static constexpr QSizeF letter{12240, 15840};

    explicit Pages(Report report);

    const Report &report() const { return m_report; }
    int count() const { return int(m_pages.size()); }

    // The sheet is a rectangle of the painter and has the paper's size in twips. Smaller paper shrinks the page.
    void paint(QPainter &painter, const QRectF &sheet, const QSizeF &paper, int page) const;
    QImage picture(int page, double pixelsPerInch = 96) const; // on Letter

    std::vector<Mark> marks(int page) const; // from the top left of the body
    QStringList texts(int page) const;       // each line of each cell

private:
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
    void addSteps(const Table &table, const Grid &grid);

    void flow(Band band);
    void placeWaiting(double following = 0);
    void place(Band band);
    void turnPage();
    double bodyHeight() const;
    double room() const { return bodyHeight() - m_filled; }

    Report m_report;
    Typesetter m_typesetter;
    std::vector<std::vector<Placed>> m_pages;

    // While the pages are broken:
    double m_filled = 0;                 // of the last page
    double m_top = 0;                    // filled by heads alone: no page ends there
    double m_gapAbove = 0;               // of the waiting bands; dropped at the top of a page
    double m_nextGap = 0;                // above the next band
    Band m_waiting;                      // bands that stay with the next one
    std::shared_ptr<const Band> m_heads; // of the table that runs on
};

}
