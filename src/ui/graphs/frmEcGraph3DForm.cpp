/*
 * Shows the g-function of a bore field as a three-dimensional map that can also be printed. The
 * constructor passes the design's document to gFunctionSurface(), which has the map calculated and
 * adds a title and axes, and then hands the result to the surface widget. This happens once, so
 * the window keeps the values and units with which it was opened. Screen and printer use the same
 * widget and therefore the same data.
 */
#include "frmEcGraph3DForm.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/base/Words.h"
#include "core/design/borehole/GFunctionMap.h"
#include "platform/Dialogs.h"
#include "platform/Printing.h"
#include "platform/SurfaceMap.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QPushButton>
#include <QToolButton>
#include <QVBoxLayout>

using modResource::GetResString;

// Returns the map of the bore field, with a title that lists the inputs.
static SurfaceData gFunctionSurface(const BoreholeDocument &document, Units units)
{
    // Not const, because its heights are moved into the result at the end.
    GFunctionMap map = mapOfTemperatureChange(document);
    const auto measure = [units](Text name, const Quantity &quantity, double value) {
        return withDetail(name, quantity.unit(units)) + " = " + quantity.text(value, units);
    };
    // The factor turns inches into centimetres: a diameter of 5 inches is shown as 5.00 or as
    // 12.70.
    static constexpr Quantity diameter{.factor = 2.54, .english = "###0.00", .metric = "###0.00",
                                       .englishUnit = Text::UnitInches, .metricUnit = Text::UnitCentimetres};
    const QStringList title{
        GetResString(Text::GFunctionMap),
        GetResString(Text::Boreholes) + " = " + quantity::count.text(document.numberOfBoreholes, units),
        document.useExternalGridFile ? GetResString(Text::CustomGridFile)
                                     : measure(Text::BoreholeSeparation, quantity::length, document.boreSeparation),
        measure(Text::BoreholeLength, quantity::length, map.boreLength),
        measure(Text::BoreholeDiameter, diameter, document.boreholeDiameter()),
    };
    // The axes show the distance from the middle of the map, in percent of the bore field's longer side.
    // mapOfTemperatureChange() calculates the temperatures up to two thirds of this side.
    const double edge = 200 / 3.0;
    // The axes run from about -66.7 to 66.7. The longer side of the field covers -50 to 50 of
    // that, which leaves a margin of about 16.7 at each end. Initializers run in the order
    // written, so the size is read before the heights are moved away.
    return {.title = title.join('\n'),
            .axes = {GetResString(Text::XAxis), GetResString(Text::YAxis), GetResString(Text::ZAxis)},
            .low = -edge,
            .high = edge,
            .size = map.size,
            .z = std::move(map.z)};
}

// The map widget is made without a parent. The window becomes its owner when the layout takes it
// in at the end.
frmEcGraph3DForm::frmEcGraph3DForm(Shell &shell, const BoreholeDocument &document, Units units)
    : ChildWindow(shell, "frmEcGraph3DForm"), ecGraph3D1(new SurfaceMap)
{
    setWindowTitle(GetResString(Text::GFunctionMap));
    setWindowIcon(QIcon(":/icons/graph.svg"));
    ecGraph3D1->setObjectName("ecGraph3D1");
    ecGraph3D1->setData(gFunctionSurface(document, units));

    auto *hints = new QVBoxLayout;
    hints->setSpacing(0);
    static constexpr auto linesOfHints = textList::run<Text::UsingTheMouse, Text::MapHintProportions>();
    for (int line = 0; line < int(linesOfHints.size()); ++line) {
        const QString text = GetResString(linesOfHints[line]).trimmed(); // some texts begin with blanks
        QLabel *hint = mutedLabel(elementName("Label6", line), text);
        // The first line is the heading of the hints.
        bold(hint, line == 0);
        hints->addWidget(hint);
    }
    QToolButton *print = iconButton("PrintButton", "print", GetResString(Text::PrintGraph));
    QPushButton *close = button("CloseButton", GetResString(Text::Close));
    connect(close, &QPushButton::clicked, this, &QWidget::close);
    connect(print, &QToolButton::clicked, this, [this] {
        const auto paint = [this](QPainter &painter, const QRectF &page, int) { ecGraph3D1->paint(painter, page); };
        // The handler's local function is captured by reference, so it is valid only until the
        // handler returns.
        runAndShowError([&] { printPages(1, paint, windowTitle()); });
    });
    auto *head = new QHBoxLayout;
    head->addLayout(hints);
    head->addStretch();
    head->addWidget(print, 0, Qt::AlignTop);
    head->addWidget(close, 0, Qt::AlignTop);
    auto *column = new QVBoxLayout(this);
    column->setContentsMargins(12, 8, 12, 12);
    column->addLayout(head);
    // The stretch factor gives the map all the spare height when the window grows.
    column->addWidget(ecGraph3D1, 1);
}
