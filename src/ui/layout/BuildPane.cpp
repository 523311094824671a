#include "BuildPane.h"

#include "core/base/TextLists.h"
#include "core/base/Words.h"
#include "ui/base/Caption.h"
#include "ui/base/EnterKey.h"

#include <QCheckBox>
#include <QGridLayout>

using modResource::GetResString;
using enum BoreLayout;

static constexpr Quantity typedLength = quantity::asTyped(quantity::length),
                          typedAngle =
                              quantity::asTyped({.english = "###0.0", .metric = "###0.0",
                                                 .englishUnit = Text::UnitDegrees, .metricUnit = Text::UnitDegrees});
static constexpr FieldRule lengthRule = fromZero(typedLength).needed(), angleRule = fromZero(typedAngle);
static constexpr FieldRule offsetRule = FieldRule{&typedLength, -unlimited, unlimited, 0}.emptiedAs(0);
static constexpr FieldRule countRule = countTo(32767);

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
    // Enter goes from field to field and would pass over this button.
    makeEnterStopAt(rows.button("cmdAutoBuild", GetResString(Text::Build) + '/' + GetResString(Text::Add), build)
                        .enabledWhile([this] { return options.layout != None; }));
}

// Adds a control to the table of inputs: at the first place while the user builds a grid, at the second for a circle.
void BuildPane::add(Row control, Place inGrid, Place inCircle)
{
    const bool hasCirclePlace = inCircle != notInCircle;
    m_cells.append({control, inGrid, hasCirclePlace ? inCircle : inGrid});
    control.shownWhile([this, hasCirclePlace] {
        return options.layout != None && (options.layout != Circle || hasCirclePlace);
    });
}

// Returns a caption that depends on what the user builds.
Wording BuildPane::gridOrCircle(const Wording &forGrid, const Wording &forCircle) const
{
    return [=, this](Units units) { return (options.layout == Circle ? forCircle : forGrid).in(units); };
}

// Adds the inputs for grids and for a circle. A circle needs fewer values, so it uses some of the grid's boxes with
// other captions and at other places. In a grid, the table is:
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
    const auto caption = [&fields](const Wording &text) { return fields.output(label({}), text); };
    const Wording number = gridOrCircle(Text::Number, Wording(Text::Number).asCaption());
    const Wording pitch = [](Units units) { return withDetail(Text::Pitch, quantity::length.unit(units)); };
    const Wording columnsOrRadius =
        gridOrCircle(withDetail(Text::Columns, Text::CoordinateX) + ':', withUnit(Text::Radius, quantity::length));
    const Wording rowsOrAngle = gridOrCircle(withDetail(Text::Rows, Text::CoordinateY) + ':',
                                             withDetail(Text::OffsetAngle, Text::UnitDegrees) + ':');
    const auto pitchOrAngleRule = [this] { return options.layout == Circle ? angleRule : lengthRule; };

    // Each control is followed by its row and column in a grid, and those in a circle.
    add(caption(Wording(Text::Group).asCaption()), {0, 0}, {0, 0});
    add(fields.bind(numberBox("txtGroup(1)"), &options.group, countRule), {0, 1}, {0, 1});
    add(caption(withUnit(Text::Offset, quantity::length)), {2, 0}, {2, 0});
    for (const int axis : {0, 1}) {
        const int column = 1 + axis;
        add(caption(textList::axes[axis]), {1, column}, {1, column});
        QLineEdit *box = numberBox(elementName("txtOffset", axis), noSide, longestCoordinate);
        add(fields.bind(box, &options.offset[axis], offsetRule), {2, column}, {2, column});
    }
    add(caption(number), {3, 1}, {3, 0});
    add(caption(pitch), {3, 2}, notInCircle);
    add(caption(columnsOrRadius), {4, 0}, {4, 0});
    add(fields.bind(numberBox("txtCount(0)"), &options.count[0], countRule), {4, 1}, {3, 1});
    add(fields.bind(numberBox("txtDistance(0)"), &options.distance[0], lengthRule), {4, 2}, {4, 1});
    add(caption(rowsOrAngle), {5, 0}, {5, 0});
    add(fields.bind(numberBox("txtCount(1)"), &options.count[1], countRule), {5, 1}, notInCircle);
    add(fields.bind(numberBox("txtDistance(1)"), &options.distance[1], pitchOrAngleRule), {5, 2}, {5, 1});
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
