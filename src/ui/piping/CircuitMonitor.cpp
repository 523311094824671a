#include "CircuitMonitor.h"

#include "frmPiping.h"

#include "core/piping/CircuitTally.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QGridLayout>

using modResource::GetResString;

static constexpr FieldRule numberRule = amountTo(quantity::count, PipingNetwork::mostUnits);
static constexpr const char *longest = "-000000.0";

static void addRow(QGridLayout *grid, const QList<QWidget *> &cells)
{
    const int row = grid->rowCount();
    for (int column = 0; QWidget *cell : cells) {
        grid->addWidget(cell, row, column, column == 0 ? Qt::AlignLeft : Qt::AlignRight);
        ++column;
    }
}

// Returns a label that shows a calculated value. A negative value is red: the network then has more circuits than the
// design requires.
static QLabel *resultLabel(FieldSet &fields, int number, const std::function<double()> &value, const Quantity &quantity)
{
    QLabel *shown = label(elementName("PICircuitLengthLabel", number));
    shown->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    shown->setMinimumWidth(numberWidth(shown, longest));
    fields.onShow([&fields, shown, value, quantity] {
        shown->setText(quantity.text(value(), fields.units()));
        colour(shown, quantity.rounded(value(), fields.units()) < 0 ? colours::outOfRange : colours::text);
    });
    return shown;
}

QWidget *makeCircuitMonitor(frmPiping &window)
{
    FieldSet &fields = window.fields;
    PipingDocument &document = window.document();

    auto *monitor = new QWidget;
    monitor->setObjectName("frmCircuitMonitor");
    auto *grid = new QGridLayout(monitor);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(6);
    addRow(grid, {label({}), boldHeading("PICircuitLengthLabel(3)", GetResString(Text::Required)),
                  boldHeading("PICircuitLengthLabel(1)", GetResString(Text::Included)),
                  boldHeading("PICircuitLengthLabel(2)", GetResString(Text::Remaining))});
    addRow(grid, {fields.output(label("PICircuitLengthLabel(0)"), withUnit(Text::TotalCircuitLength, quantity::length)),
                  fields
                      .bind(numberBox("PITotalCircuitLengthText", noSide, longest), &document.requiredCircuitLength,
                            fromZero(quantity::length))
                      .withoutInputChanged(),
                  resultLabel(
                      fields, 4, [&document] { return countCircuits(document).length; }, quantity::length),
                  resultLabel(
                      fields, 5, [&document] { return circuitsStillNeeded(document).length; }, quantity::length)});
    addRow(grid, {caption("PICircuitLengthLabel(6)", Text::TotalCircuitNumber),
                  fields
                      .bind(numberBox("PITotalCircuitNumberText", noSide, longest), &document.requiredCircuitNumber,
                            numberRule)
                      .withoutInputChanged(),
                  resultLabel(
                      fields, 7, [&document] { return countCircuits(document).number; }, quantity::count),
                  resultLabel(
                      fields, 8, [&document] { return circuitsStillNeeded(document).number; }, quantity::count)});
    grid->setColumnStretch(grid->columnCount(), 1);
    fields.control(monitor).shownWhile([&window] { return window.settings().circuitMonitorShown; });
    return monitor;
}
