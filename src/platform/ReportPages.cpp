#include "ReportPages.h"

#include <QPainter>
#include <utility>

namespace report {

static constexpr int topMargin = 1440, sideMargin = 720; // sideMargin is the smallest one, used on narrow paper
static constexpr int blockGap = 140, belowChapter = 50;

Pages::Pages(Report report) : m_report(std::move(report)), m_typesetter(m_report.fontFamily, m_report.width), m_pages(1)
{
    placeBand(m_typesetter.head(m_report));
    m_usedByHeads = m_usedHeight;
    m_nextGap = blockGap;
    for (const Block &block : m_report.blocks) {
        std::visit([this](const auto &one) { add(one); }, block);
        m_nextGap = std::holds_alternative<Chapter>(block) ? belowChapter : blockGap;
    }
    placeWaitingBands();
    if (m_pages.back().empty())
        m_pages.pop_back();
}

double Pages::bodyHeight() const
{
    return letter.height() - topMargin - m_report.bottomMargin;
}

void Pages::add(const Chapter &chapter)
{
    addBand(m_typesetter.chapter(chapter));
}

void Pages::add(const Table &table)
{
    if (table.panel || table.withNext)
        return add(Tables{table});
    const Grid grid = m_typesetter.grid(table);
    const auto heads = std::make_shared<const Band>(m_typesetter.rows(table.heads, grid));
    Band top = table.title.isEmpty() ? Band() : m_typesetter.title(table.title, 0, m_report.width);
    top.append(*heads);
    top.withNext = !table.rows.empty() || table.steps > 0;

    std::vector<Band> rows;
    double height = top.height + table.steps * double(Typesetter::lineHeight(table.small));
    for (const Row &row : table.rows)
        height += rows.emplace_back(m_typesetter.row(row, grid)).height;
    addBand(std::move(top));
    for (Band &row : rows) {
        row.withNext |= height <= bodyHeight() / 2 && &row != &rows.back();
        addBand(std::move(row));
        if (m_waiting.height == 0)
            m_heads = heads;
    }
    if (table.steps > 0) {
        placeWaitingBands(Typesetter::lineHeight(table.small));
        m_heads = heads;
        addRowsMadeWhenDrawn(table, grid);
    }
    m_heads.reset();
}

void Pages::addRowsMadeWhenDrawn(const Table &table, const Grid &grid)
{
    const int height = Typesetter::lineHeight(table.small);
    const auto makeRow = std::make_shared<const std::function<Band(int)>>(
        [step = table.step, grid, typesetter = m_typesetter](int number) {
            return typesetter.row(step(number), grid);
        });
    for (int first = 0; first < table.steps;) {
        if (room() < height)
            beginPage();
        const int end = std::min(table.steps, first + std::max(1, int(room() / height)));
        m_pages.back().push_back({m_usedHeight, [makeRow, first, end, height] {
                                      Band rows;
                                      for (int number = first; number < end; ++number)
                                          rows.addAt((*makeRow)(number), (number - first) * height);
                                      return rows;
                                  }});
        m_usedHeight += (end - first) * height;
        first = end;
    }
}

void Pages::add(const Tables &tables)
{
    addBand(m_typesetter.sideBySide(tables));
}

void Pages::add(const Paragraph &paragraph)
{
    for (Band &line : m_typesetter.paragraph(paragraph))
        addBand(std::move(line));
}

void Pages::add(const Figure &figure)
{
    addBand(m_typesetter.figure(figure));
}

void Pages::add(const PageBreak &)
{
    placeWaitingBands();
    if (m_usedHeight > m_usedByHeads)
        beginPage();
}

void Pages::addBand(Band band)
{
    const double gap = std::exchange(m_nextGap, 0);
    if (m_waiting.height == 0)
        m_gapAbove += gap;
    else
        m_waiting.height += gap;
    m_waiting.append(band);
    if (!band.withNext)
        placeWaitingBands();
}

void Pages::placeWaitingBands(double heightBelow)
{
    if (m_waiting.height == 0)
        return;
    const double height = m_waiting.height + heightBelow;
    if (m_usedHeight > 0)
        m_usedHeight += m_gapAbove;
    if (height > room() && m_usedHeight > m_usedByHeads + m_gapAbove && height <= bodyHeight())
        beginPage();
    m_gapAbove = 0;
    while (m_waiting.height > room()) { // taller than a page
        if (room() > 0)
            placeBand(m_waiting.removeTopLines(room()));
        beginPage();
    }
    placeBand(std::exchange(m_waiting, {}));
}

void Pages::placeBand(Band band)
{
    const double top = std::exchange(m_usedHeight, m_usedHeight + band.height);
    m_pages.back().push_back({top, [band = std::move(band)] { return band; }});
}

void Pages::beginPage()
{
    m_pages.emplace_back();
    m_usedHeight = 0;
    if (m_heads && m_heads->height < bodyHeight() / 2) {
        m_pages.back().push_back({0, [heads = m_heads] { return *heads; }});
        m_usedHeight = m_heads->height;
    }
    m_usedByHeads = m_usedHeight;
}

std::vector<Mark> Pages::marks(int page) const
{
    Band all;
    for (const Placed &placed : m_pages.at(page))
        all.addAt(placed.band(), placed.top);
    const bool numbered = m_report.pageNumbers == PageNumbers::Always || count() > 1;
    const QString number = numbered ? QString("%1 / %2").arg(page + 1).arg(count()) : QString();
    all.addAt(m_typesetter.footer(m_report.footerLogo, number), bodyHeight());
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

void Pages::paint(QPainter &painter, const QRectF &sheet, const QSizeF &paper, int page) const
{
    const double shrink =
        std::min({1.0, paper.height() / letter.height(), paper.width() / (m_report.width + 2 * sideMargin)});
    const double scale = shrink * sheet.width() / paper.width();
    painter.save();
    painter.setRenderHints(QPainter::Antialiasing | QPainter::TextAntialiasing);
    painter.translate(sheet.center());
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
