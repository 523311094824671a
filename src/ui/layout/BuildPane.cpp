#include "BuildPane.h"

#include "core/base/TextLists.h"
#include "core/base/Words.h"
#include "ui/base/Caption.h"
#include "ui/base/EnterKey.h"

#include <QCheckBox>
#include <QGridLayout>
#include <limits>

using modResource::GetResString;
using enum BoreLayout;

static constexpr Quantity typedLength = quantity::asTyped(quantity::length),
                          typedAngle =
                              quantity::asTyped({.english = "###0.0", .metric = "###0.0",
                                                 .englishUnit = Text::UnitDegrees, .metricUnit = Text::UnitDegrees});
static constexpr FieldRule length = fromZero(typedLength).needed(), angle = fromZero(typedAngle);
static constexpr FieldRule offset = FieldRule{&typedLength, -unlimited, unlimited, 0}.emptiedAs(0);
static constexpr FieldRule count = countTo(32767);

BuildPane::BuildPane(FieldSet &fields, const std::function<void()> &build)
    : Section("frmAutoBuild", GetResString(Text::AutoBuildOptions)), m_table(new QGridLayout)
{
    Rows rows(fields, this);
    rows.wide(fields.list("cbxAutoBuild", {Text::None, Text::RectangularGrid, Text::HollowSquare, Text::Circle},
                          {[this] { return options.layout; }, [this](BoreLayout layout) { options.choose(layout); }}))
        .onEachChange([this] { placeControls(); });
    auto *table = new QWidget;
    table->setLayout(m_table);
    m_table->setContentsMargins(0, 0, 0, 0);
    m_table->setHorizontalSpacing(8);
    m_table->setVerticalSpacing(6);
    m_table->setColumnStretch(3, 1);
    wide(table);
    addValues(fields);
    placeControls();
    addSides(fields);
    makeEnterStopAt(rows.button("cmdAutoBuild", GetResString(Text::Build) + '/' + GetResString(Text::Add), build)
                        .enabledWhile([this] { return options.layout != None; }));
}

void BuildPane::addValues(FieldSet &fields)
{
    const auto circle = [this] { return options.layout == Circle; };
    const auto words = [&fields](const Wording &text) { return fields.output(label({}), text); };
    const auto inLengths = [](Text text, Units units) { return withDetail(text, quantity::length.unit(units)); };
    const auto add = [this](Row control, QPoint inGrid, std::optional<QPoint> inCircle = {}) {
        m_cells.append({control, inGrid, inCircle.value_or(inGrid)});
        return control.shownWhile([this] { return options.layout != None; });
    };
    const auto firstCaption = [=](Units units) {
        return (circle() ? inLengths(Text::Radius, units)
                         : withDetail(Text::Columns, Text::CoordinateX)) + ':';
    };
    const auto secondCaption = [=] {
        return (circle() ? withDetail(Text::OffsetAngle, Text::UnitDegrees)
                         : withDetail(Text::Rows, Text::CoordinateY)) + ':';
    };

    add(words(Wording(Text::Group).asCaption()), {0, 0});
    add(fields.bind(numberBox("txtGroup(1)"), &options.group, count), {1, 0});
    add(words(withUnit(Text::Offset, quantity::length)), {0, 2});
    for (const int axis : {0, 1}) {
        add(words(textList::axes[axis]), {1 + axis, 1});
        QLineEdit *box = numberBox(elementName("txtOffset", axis), noSide, longestCoordinate);
        add(fields.bind(box, &options.offset[axis], offset), {1 + axis, 2});
    }
    add(words([circle] { return GetResString(Text::Number) + (circle() ? ":" : ""); }), {1, 3}, {{0, 3}});
    add(words([=](Units units) { return inLengths(Text::Pitch, units); }), {2, 3}).shownWhile(std::not_fn(circle));
    add(words(firstCaption), {0, 4});
    add(fields.bind(numberBox("txtCount(0)"), &options.count[0], count), {1, 4}, {{1, 3}});
    add(fields.bind(numberBox("txtDistance(0)"), &options.distance[0], length), {2, 4}, {{1, 4}});
    add(words(secondCaption), {0, 5});
    add(fields.bind(numberBox("txtCount(1)"), &options.count[1], count), {1, 5}, {{3, 5}})
        .shownWhile(std::not_fn(circle));
    add(fields.bind(numberBox("txtDistance(1)"), &options.distance[1], [=] { return circle() ? angle : length; }),
        {2, 5}, {{1, 5}});
}

void BuildPane::addSides(FieldSet &fields)
{
    const auto hollow = [this] { return options.layout == HollowSquare; };
    m_table->addWidget(fields.control(caption({}, Text::Include)).shownWhile(hollow), 6, 0);
    const Text names[]{Text::Top, Text::Left, Text::Right, Text::Bottom};
    for (int side = 0; side < 4; ++side) {
        QCheckBox *box = checkBox(elementName("chkSides", side), GetResString(names[side]));
        m_table->addWidget(fields.bind(box, &options.sides[side]).shownWhile(hollow), side / 2 + 6, side % 2 + 1);
    }
}

void BuildPane::placeControls()
{
    for (const Cell &cell : m_cells) {
        const QPoint place = options.layout == Circle ? cell.inCircle : cell.inGrid;
        m_table->addWidget(cell.control, place.y(), place.x());
    }
}
