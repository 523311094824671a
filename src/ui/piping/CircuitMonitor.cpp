/*
 * Builds a grid with a row of headings, a row for length and a row for number. What the user
 * requires is bound to the document, while the included and remaining values are counted anew from
 * the document whenever the fields are shown. No result is stored here, so a change to the network
 * appears at the next refresh.
 */
#include "CircuitMonitor.h"

#include "frmPiping.h"

#include "core/piping/CircuitTally.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QGridLayout>

using modResource::GetResString;

namespace {
// The labels of the monitor are numbered. Each constant says what the label shows.
enum LabelNumber {
    // The order matters, because nameOf() puts the constant's value into the label's object name:
    // lengthCaption is 0 and remainingNumber is 8. A constant inserted in the middle renumbers
    // those after it.
    lengthCaption, includedHeading, remainingHeading, requiredHeading, includedLength, remainingLength, numberCaption,
    includedNumber, remainingNumber
};
}

static QString nameOf(LabelNumber number)
{
    return elementName("PICircuitLengthLabel", number);
}

static constexpr FieldRule numberRule = amountTo(quantity::count, PipingNetwork::mostElements);
static constexpr const char *longest = "-000000.0";

static void addRow(QGridLayout *grid, const QList<QWidget *> &cells)
{
    // Rows are appended, so the order of the calls is the order on screen. Cells fill the columns
    // from 0 on, so a row without a caption needs an empty label first, as the heading row has.
    const int row = grid->rowCount();
    for (int column = 0; QWidget *cell : cells) {
        grid->addWidget(cell, row, column, column == 0 ? Qt::AlignLeft : Qt::AlignRight);
        ++column;
    }
}

// Returns a label that shows a calculated value. A negative value is red: the network then has more circuits than the
// design requires.
static QLabel *resultLabel(FieldSet &fields, LabelNumber number, const Quantity &quantity,
                           const std::function<double()> &value)
{
    QLabel *shown = label(nameOf(number));
    shown->setAlignment(Qt::AlignRight | Qt::AlignVCenter);
    shown->setMinimumWidth(numberWidth(shown, longest));
    // The callback runs after this function has returned, so it holds its own copies of `value`
    // and `quantity`.
    fields.onShow([&fields, shown, value, quantity] {
        shown->setText(quantity.text(value(), fields.units()));
        // The rounded value decides the colour, so a tiny negative remainder that rounds to zero
        // isn't red.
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
    addRow(grid, {label({}), boldHeading(nameOf(requiredHeading), GetResString(Text::Required)),
                  boldHeading(nameOf(includedHeading), GetResString(Text::Included)),
                  boldHeading(nameOf(remainingHeading), GetResString(Text::Remaining))});

    // What the user requires doesn't change the results of Calculate.
    const Row requiredLength = fields
                                   .bind(numberBox("PITotalCircuitLengthText", noSide, longest),
                                         &document.requiredCircuitLength, fromZero(quantity::length))
                                   .withoutInputChanged();
    const Row requiredNumber = fields
                                   .bind(numberBox("PITotalCircuitNumberText", noSide, longest),
                                         &document.requiredCircuitNumber, numberRule)
                                   .withoutInputChanged();
    const auto included = [&document] { return countCircuits(document); };
    const auto remaining = [&document] { return circuitsStillNeeded(document); };
    addRow(grid, {fields.output(label(nameOf(lengthCaption)), withUnit(Text::TotalCircuitLength, quantity::length)),
                  requiredLength,
                  resultLabel(fields, includedLength, quantity::length, [=] { return included().length; }),
                  resultLabel(fields, remainingLength, quantity::length, [=] { return remaining().length; })});
    addRow(grid, {caption(nameOf(numberCaption), Text::TotalCircuitNumber), requiredNumber,
                  resultLabel(fields, includedNumber, quantity::count, [=] { return included().number; }),
                  resultLabel(fields, remainingNumber, quantity::count, [=] { return remaining().number; })});
    // The cells take columns 0 to 3, so the count is 4 and the stretch goes to the empty column 4.
    // Spare width stays on the right instead of pulling the cells apart.
    grid->setColumnStretch(grid->columnCount(), 1);
    fields.control(monitor).shownWhile([&window] { return window.settings().circuitMonitorShown; });
    return monitor;
}
