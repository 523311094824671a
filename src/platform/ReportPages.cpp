#include "ReportPages.h"

#include <QPainter>

namespace report {

static constexpr int topMargin = 1440;
static constexpr int leastSideMargin = 720; // on paper that is narrower than Letter

Pages::Pages(Report report) : m_report(std::move(report)), m_typesetter(m_report.fontFamily, m_report.width)
{
    beginPage();
    placeOnLastPage(m_typesetter.head(m_report));
    m_pages.back().headsHeight = m_pages.back().usedHeight;
    for (const Part &part : partsOf(m_report, m_typesetter, heightInsideMargins()))
        std::visit([this](const auto &one) { place(one); }, part);
    if (m_pages.back().bands.empty()) // the report ends with a page break
        m_pages.pop_back();
}

double Pages::heightInsideMargins() const
{
    return letter.height() - topMargin - m_report.bottomMargin;
}

// Places a group, such as a short table, on the last page. Begins a new page if only that has room for the whole group.
// The headings of a table that continues there are repeated above the group.
void Pages::place(const Group &group)
{
    Page &page = m_pages.back();
    const bool hadContent = page.hasContentBelowHeads();
    if (page.usedHeight > 0)
        page.usedHeight += group.gapAbove;
    // If the group ends with the headings of a long table, the first row of the table must be on the same page.
    const double needed = group.content.height + group.firstRowHeightBelow;
    const bool fitsHere = needed <= room();
    const bool fitsOnEmptyPage = needed <= heightInsideMargins();
    if (!fitsHere && fitsOnEmptyPage && hadContent) // otherwise the former page would contain only headings
        beginPage(group.heads);

    // Divides a group that is taller than a page. This is also necessary if the group would fit on an empty page, but
    // not below the headings that are repeated there.
    Band rest = group.content;
    while (rest.height > room()) {
        if (room() > 0)
            placeOnLastPage(rest.removeTopLines(room()));
        beginPage(group.heads);
    }
    placeOnLastPage(rest);
}

static Band makeRows(const RowsMadeWhenDrawn &rows, int first, int count)
{
    Band made;
    for (int i = 0; i < count; ++i)
        made.addAt(rows.row(first + i), i * rows.rowHeight);
    return made;
}

// Fills the last page with rows, and then as many new pages as needed.
void Pages::place(const RowsMadeWhenDrawn &rows)
{
    const auto shared = std::make_shared<const RowsMadeWhenDrawn>(rows); // one copy of the data for all pages
    int first = 0;
    while (first < rows.count) {
        if (room() < rows.rowHeight)
            beginPage(rows.heads);
        const int count = std::min(rows.count - first, int(room() / rows.rowHeight));
        placeOnLastPage(count * rows.rowHeight, [shared, first, count] { return makeRows(*shared, first, count); });
        first += count;
    }
}

void Pages::place(const PageBreak &)
{
    if (m_pages.back().hasContentBelowHeads())
        beginPage();
}

void Pages::placeOnLastPage(double height, std::function<Band()> band)
{
    Page &page = m_pages.back();
    page.bands.push_back({page.usedHeight, std::move(band)});
    page.usedHeight += height;
}

void Pages::placeOnLastPage(const Band &band)
{
    placeOnLastPage(band.height, [band] { return band; });
}

// Begins a page with the column headings `heads`. Headings that would fill half of the page or more aren't repeated.
void Pages::beginPage(const std::shared_ptr<const Band> &heads)
{
    m_pages.emplace_back();
    if (heads && heads->height < heightInsideMargins() / 2)
        placeOnLastPage(heads->height, [heads] { return *heads; });
    m_pages.back().headsHeight = m_pages.back().usedHeight;
}

std::vector<Mark> Pages::marks(int page) const
{
    Band all;
    for (const Placed &placed : m_pages.at(page).bands)
        all.addAt(placed.band(), placed.top);
    const bool numbered = m_report.pageNumbers == PageNumbers::Always || count() > 1;
    const QString number = numbered ? QString("%1 / %2").arg(page + 1).arg(count()) : QString();
    all.addAt(m_typesetter.footer(m_report.footerLogo, number), heightInsideMargins());
    return std::move(all.marks);
}

QStringList Pages::texts(int page) const
{
    QStringList all;
    for (const Mark &mark : marks(page)) {
        if (!mark.text.isEmpty())
            all.append(mark.text);
    }
    return all;
}

void Pages::paint(QPainter &painter, const QRectF &sheetInPainter, const QSizeF &sheetInTwips, int page) const
{
    const double shrink =
        std::min({1.0, sheetInTwips.height() / letter.height(),
                  sheetInTwips.width() / (m_report.width + 2 * leastSideMargin)});
    const double scale = shrink * sheetInPainter.width() / sheetInTwips.width();
    painter.save();
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter.translate(sheetInPainter.center());
    painter.scale(scale, scale);
    painter.translate(-m_report.width / 2.0, topMargin - letter.height() / 2);
    for (const Mark &mark : marks(page))
        mark.paint(painter);
    painter.restore();
}

QImage Pages::picture(int page, double pixelsPerInch) const
{
    QImage image((letter * pixelsPerInch / twipsPerInch).toSize(), QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    paint(painter, image.rect(), letter, page);
    return image;
}

}
