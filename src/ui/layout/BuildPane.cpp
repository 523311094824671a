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
                          {[this] { return options.layout; },
                           [this](BoreLayout layout) { options.changeLayoutAndResetSizes(layout); }}))
        .onEachChange([this] { placeControls(); });
    auto *table = new QWidget;
    table->setLayout(m_table);
    m_table->setContentsMargins(0, 0, 0, 0);
    m_table->setHorizontalSpacing(8);
    m_table->setVerticalSpacing(6);
    m_table->setColumnStretch(3, 1);
    wide(table);
    addValues(fields);
    addSides(fields); // after the values, because Tab goes through the controls in this order
    makeEnterStopAt(rows.button("cmdAutoBuild", GetResString(Text::Build) + '/' + GetResString(Text::Add), build)
                        .enabledWhile([this] { return options.layout != None; }));
}

// Adds the inputs for grids and for a circle. Hidden controls leave their place to others. In a grid, the table is:
//
//     Group:         [txtGroup(1)]
//                    X                 Y
//     Offset (ft):   [txtOffset(0)]    [txtOffset(1)]
//                    Number            Pitch (ft)
//     Columns (X):   [txtCount(0)]     [txtDistance(0)]
//     Rows (Y):      [txtCount(1)]     [txtDistance(1)]
//
// In a circle, the last three rows are:
//
//     Number:                [txtCount(0)]
//     Radius (ft):           [txtDistance(0)]
//     Offset Angle (deg.):   [txtDistance(1)]
void BuildPane::addValues(FieldSet &fields)
{
    const auto isCircle = [this] { return options.layout == Circle; };
    const auto isGrid = std::not_fn(isCircle);
    const auto words = [&fields](const Wording &text) { return fields.output(label({}), text); };
    const auto inLengths = [](Text text, Units units) { return withDetail(text, quantity::length.unit(units)); };
    const auto addAtPlaces = [this](Row control, Place inGrid, Place inCircle) {
        m_cells.append({control, inGrid, inCircle});
        return control.shownWhile([this] { return options.layout != None; });
    };
    const auto add = [=](Row control, Place place) { return addAtPlaces(control, place, place); };
    const auto firstCaption = [=](Units units) {
        return (isCircle() ? inLengths(Text::Radius, units) : withDetail(Text::Columns, Text::CoordinateX)) + ':';
    };
    const auto secondCaption = [=] {
        return (isCircle() ? withDetail(Text::OffsetAngle, Text::UnitDegrees)
                           : withDetail(Text::Rows, Text::CoordinateY)) + ':';
    };

    add(words(Wording(Text::Group).asCaption()), {0, 0});
    add(fields.bind(numberBox("txtGroup(1)"), &options.group, count), {0, 1});
    add(words(withUnit(Text::Offset, quantity::length)), {2, 0});
    for (const int axis : {0, 1}) {
        add(words(textList::axes[axis]), {1, 1 + axis});
        QLineEdit *box = numberBox(elementName("txtOffset", axis), noSide, longestCoordinate);
        add(fields.bind(box, &options.offset[axis], offset), {2, 1 + axis});
    }
    addAtPlaces(words([=] { return GetResString(Text::Number) + (isCircle() ? ":" : ""); }), {3, 1}, {3, 0});
    add(words([=](Units units) { return inLengths(Text::Pitch, units); }), {3, 2}).shownWhile(isGrid);
    add(words(firstCaption), {4, 0});
    addAtPlaces(fields.bind(numberBox("txtCount(0)"), &options.count[0], count), {4, 1}, {3, 1});
    addAtPlaces(fields.bind(numberBox("txtDistance(0)"), &options.distance[0], length), {4, 2}, {4, 1});
    add(words(secondCaption), {5, 0});
    add(fields.bind(numberBox("txtCount(1)"), &options.count[1], count), {5, 1}).shownWhile(isGrid);
    const auto distanceRule = [=] { return isCircle() ? angle : length; };
    addAtPlaces(fields.bind(numberBox("txtDistance(1)"), &options.distance[1], distanceRule), {5, 2}, {5, 1});
    placeControls();
}

// Adds a check box for each side of a hollow square.
void BuildPane::addSides(FieldSet &fields)
{
    constexpr int firstRow = 6; // below the inputs of addValues()
    const auto isHollow = [this] { return options.layout == HollowSquare; };
    m_table->addWidget(fields.control(caption({}, Text::Include)).shownWhile(isHollow), firstRow, 0);
    const Text names[]{Text::Top, Text::Left, Text::Right, Text::Bottom}; // in the order of LayoutOptions::sides
    for (int side = 0; side < 4; ++side) {
        QCheckBox *box = checkBox(elementName("chkSides", side), GetResString(names[side]));
        const int row = firstRow + side / 2, column = 1 + side % 2;
        m_table->addWidget(fields.bind(box, &options.sides[side]).shownWhile(isHollow), row, column);
    }
}

void BuildPane::placeControls()
{
    for (const Cell &cell : m_cells) {
        const Place place = options.layout == Circle ? cell.inCircle : cell.inGrid;
        m_table->addWidget(cell.control, place.row, place.column);
    }
}
