#include "ReportParts.h"

#include "ReportTypesetter.h"

namespace report {

static constexpr int blockGap = 140, belowChapter = 50;

namespace {

// Collects the parts of a report while its blocks are added one after the other.
class PartList
{
public:
    PartList(const Typesetter &typesetter, double pageHeight) : m_typesetter(typesetter), m_pageHeight(pageHeight) {}

    void addBlock(const Block &block)
    {
        std::visit([this](const auto &one) { add(one); }, block);
        m_gapAboveNext = std::holds_alternative<Chapter>(block) ? belowChapter : blockGap;
    }

    std::vector<Part> parts;

private:
    void add(const Chapter &chapter) { addBand(m_typesetter.chapter(chapter)); }
    void add(const Table &table);
    void addRowsMadeWhenDrawn(const Table &table, const Grid &grid, const std::shared_ptr<const Band> &heads);
    void add(const Tables &tables) { addBand(m_typesetter.sideBySide(tables)); }
    void add(const Paragraph &paragraph);
    void add(const Figure &figure) { addBand(m_typesetter.figure(figure)); }
    void add(const PageBreak &pageBreak) { parts.emplace_back(pageBreak); }
    void addBand(Band band, const std::shared_ptr<const Band> &heads = {});

    const Typesetter &m_typesetter;
    const double m_pageHeight;
    double m_gapAboveNext = blockGap; // free space above the next band
};

// Adds a band to the last group if both must be on the same page. Otherwise the band begins a new group, with `heads`
// as the headings to repeat.
void PartList::addBand(Band band, const std::shared_ptr<const Band> &heads)
{
    Group *last = parts.empty() ? nullptr : std::get_if<Group>(&parts.back());
    if (last && last->content.keepWithNext) {
        last->content.height += m_gapAboveNext;
        last->content.append(band);
        last->content.keepWithNext = band.keepWithNext;
    } else {
        parts.emplace_back(Group{.content = std::move(band), .gapAbove = m_gapAboveNext, .heads = heads});
    }
    m_gapAboveNext = 0; // the other bands of the same block follow without a gap
}

// Adds a table that may continue on the next page, where its headings are repeated. Its title, its headings and its
// first row stay together. Very long tables have further rows below `table.rows`, which are made when their page is
// drawn.
void PartList::add(const Table &table)
{
    if (table.panel || table.keepWithNext) // these tables don't continue on the next page
        return add(Tables{table});
    const Grid grid = m_typesetter.grid(table);
    const double lineHeight = Typesetter::lineHeight(table.small);
    const auto heads = std::make_shared<const Band>(m_typesetter.rows(table.heads, grid));
    Band top = table.title.isEmpty() ? Band() : m_typesetter.title(table.title);
    top.append(*heads);
    top.keepWithNext = !table.rows.empty() || table.furtherRowCount > 0;

    std::vector<Band> rows;
    double height = top.height + table.furtherRowCount * lineHeight;
    for (const Row &row : table.rows) {
        rows.push_back(m_typesetter.row(row, grid));
        height += rows.back().height;
    }
    const bool staysOnOnePage = height <= m_pageHeight / 2; // a longer table could leave half of a page empty
    addBand(std::move(top));
    for (Band &row : rows) {
        const bool isLast = &row == &rows.back();
        if (staysOnOnePage && !isLast)
            row.keepWithNext = true;
        addBand(std::move(row), heads); // the headings are repeated if this row begins a new page
    }

    if (table.furtherRowCount > 0)
        addRowsMadeWhenDrawn(table, grid, heads);
}

// Adds the further rows of a very long table below its headings. Each row is made when its page is drawn.
void PartList::addRowsMadeWhenDrawn(const Table &table, const Grid &grid, const std::shared_ptr<const Band> &heads)
{
    const double lineHeight = Typesetter::lineHeight(table.small);
    std::get<Group>(parts.back()).firstRowHeightBelow = lineHeight; // the headings are never alone at the end of a page
    const auto makeBand = [makeRow = table.makeFurtherRow, grid, typesetter = m_typesetter](int number) {
        return typesetter.row(makeRow(number), grid);
    };
    parts.emplace_back(RowsMadeWhenDrawn{table.furtherRowCount, lineHeight, makeBand, heads});
}

void PartList::add(const Paragraph &paragraph)
{
    for (Band &line : m_typesetter.paragraph(paragraph))
        addBand(std::move(line));
}

}

std::vector<Part> partsOf(const Report &report, const Typesetter &typesetter, double pageHeight)
{
    PartList list(typesetter, pageHeight);
    for (const Block &block : report.blocks)
        list.addBlock(block);
    return std::move(list.parts);
}

}
