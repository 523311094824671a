#include "BuildPane.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/FieldSet.h"

#include <QCheckBox>
#include <QComboBox>
#include <QGridLayout>
#include <QLineEdit>
#include <QPushButton>
#include <limits>

using modResource::GetResString;

static constexpr double unlimited = std::numeric_limits<double>::infinity();
static constexpr FieldRule length{&quantity::length, 0, unlimited, 0}, angle{&quantity::plain, 0, unlimited, 0};
static constexpr FieldRule offset{&quantity::length, -unlimited, unlimited, 0};
static constexpr FieldRule count{
    .quantity = &quantity::count, .low = 1, .high = 32767, .outside = 1, .empty = 1, .leadingNumber = true};

BuildPane::BuildPane() : Section("frmAutoBuild", GetResString(Text::AutoBuildOptions)), m_table(new QGridLayout)
{
    wide(listBox("cbxAutoBuild",
                 {GetResString(Text::None), GetResString(Text::RectangularGrid), GetResString(Text::HollowSquare),
                  GetResString(Text::Circle)}));
    auto *table = new QWidget;
    table->setLayout(m_table);
    m_table->setContentsMargins(0, 0, 0, 0);
    m_table->setHorizontalSpacing(8);
    m_table->setVerticalSpacing(6);
    m_table->setColumnStretch(3, 1);
    wide(table);
    for (const int caption : {0, 3, 4, 7, 10})
        label(element("lblAutoBuild", caption))->setParent(table);
    for (const int axis : {0, 1})
        label(element("lblAutoBuild", axis + 1), GetResString(textList::axes[axis]))->setParent(table);
    label("lblGroup(1)", GetResString(Text::Group) + ':')->setParent(table);
    for (const char *box : {"txtGroup(1)", "txtOffset(0)", "txtOffset(1)", "txtCount(0)", "txtDistance(0)",
                            "txtCount(1)", "txtDistance(1)"})
        numberBox(box)->setParent(table);

    m_table->addWidget(label("lblAutoBuild(11)", GetResString(Text::Include) + ':'), 6, 0);
    const Text names[]{Text::Top, Text::Left, Text::Right, Text::Bottom};
    for (int side = 0; side < 4; ++side)
        m_table->addWidget(checkBox(element("chkSides", side), GetResString(names[side])), side / 2 + 6, side % 2 + 1);
    buttons({button("cmdAutoBuild", GetResString(Text::Build) + '/' + GetResString(Text::Add))});
    connect(findChild<QPushButton *>("cmdAutoBuild"), &QPushButton::clicked, this, &BuildPane::build);
}

void BuildPane::bind(FieldSet &fields)
{
    const auto chosen = [this](auto... layouts) { return ((options.layout == layouts) || ...); };
    using enum BoreLayout;
    fields.bindComputed({"cbxAutoBuild"}, [this] { return int(options.layout); },
                        [this, &fields](int layout) {
                            options.choose(BoreLayout(layout));
                            fields.setRule("txtDistance(1)", options.layout == Circle ? angle : length);
                            arrange();
                        });
    fields.bind({"txtGroup(1)"}, [this] { return &options.group; }, count);
    for (const int i : {0, 1}) {
        fields.bind({element("txtOffset", i)}, [this, i] { return &options.offset[i]; }, offset);
        fields.bind({element("txtCount", i)}, [this, i] { return &options.count[i]; }, count);
        fields.bind({element("txtDistance", i)}, [this, i] { return &options.distance[i]; }, length);
    }
    fields.enterTo("cmdAutoBuild", {"txtDistance(0)", "txtDistance(1)"});
    for (int side = 0; side < 4; ++side)
        fields.bind({element("chkSides", side)}, [this, side] { return &options.sides[side]; });

    const auto unit = [&fields] { return " (" + quantity::length.unit(fields.units()) + ')'; };
    fields.output({"lblAutoBuild(0)"}, [unit] { return GetResString(Text::Offset) + unit() + ':'; });
    fields.output({"lblAutoBuild(10)"}, [chosen] { return GetResString(Text::Number) + (chosen(Circle) ? ":" : ""); });
    fields.output({"lblAutoBuild(7)"}, [unit] { return GetResString(Text::Pitch) + unit(); });
    fields.output({"lblAutoBuild(3)"}, [chosen, unit] {
        return chosen(Circle) ? GetResString(Text::Radius) + unit() + ':'
                              : GetResString(Text::Columns) + " (" + GetResString(Text::CoordinateX) + "):";
    });
    fields.output({"lblAutoBuild(4)"}, [chosen] {
        return chosen(Circle) ? GetResString(Text::OffsetAngle) + " (" + GetResString(Text::UnitDegrees) + "):"
                              : GetResString(Text::Rows) + " (" + GetResString(Text::CoordinateY) + "):";
    });
    fields.visible({"lblAutoBuild(0)", "lblAutoBuild(1)", "lblAutoBuild(2)", "lblAutoBuild(3)", "lblAutoBuild(4)",
                    "lblAutoBuild(10)", "lblGroup(1)", "txtGroup(1)", "txtOffset(0)", "txtOffset(1)", "txtCount(0)",
                    "txtDistance(0)", "txtDistance(1)"},
                   [chosen] { return !chosen(None); });
    fields.visible({"lblAutoBuild(7)", "txtCount(1)"}, [chosen] { return chosen(RectangularGrid, HollowSquare); });
    fields.visible({"lblAutoBuild(11)", "chkSides(0)", "chkSides(1)", "chkSides(2)", "chkSides(3)"},
                   [chosen] { return chosen(HollowSquare); });
    fields.enabled({"cmdAutoBuild"}, [chosen] { return !chosen(None); });
    arrange();
}

// A table of columns and rows with their pitches, or a circle's three values one below the other.
void BuildPane::arrange()
{
    const auto place = [this](const char *control, int row, int column) {
        m_table->addWidget(findControl(this, control), row, column);
    };
    const bool circle = options.layout == BoreLayout::Circle;
    place("lblGroup(1)", 0, 0);
    place("txtGroup(1)", 0, 1);
    place("lblAutoBuild(1)", 1, 1);
    place("lblAutoBuild(2)", 1, 2);
    place("lblAutoBuild(0)", 2, 0);
    place("txtOffset(0)", 2, 1);
    place("txtOffset(1)", 2, 2);
    place("lblAutoBuild(10)", 3, circle ? 0 : 1);
    place("lblAutoBuild(7)", 3, 2);
    place("lblAutoBuild(3)", 4, 0);
    place("lblAutoBuild(4)", 5, 0);
    place("txtCount(0)", circle ? 3 : 4, 1);
    place("txtDistance(0)", 4, circle ? 1 : 2);
    place("txtCount(1)", 5, circle ? 3 : 1);
    place("txtDistance(1)", 5, circle ? 1 : 2);
}
