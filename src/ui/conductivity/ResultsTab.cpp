/*
 * Builds the tab with the calculation interval, the results and the data quality of a conductivity
 * test. The functions run while the window is constructed, but the rows, boxes and icons they make
 * hold pointers or references into the window's document and read it later. So they show what the
 * last analysis or opened project stored there. This relies on frmConductivity assigning new
 * contents to one and the same document object, whose address never changes.
 */
#include "ConductivityTabs.h"
#include "frmConductivity.h"

#include "core/conductivity/DataQuality.h"
#include "core/conductivity/TestQuantities.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"
#include "ui/base/Style.h"

#include <QGridLayout>
#include <QPushButton>

using modResource::GetResString;

static constexpr FieldRule hourRule = zeroTo(testQuantity::hours, 1000).otherwise(12);
static constexpr FieldRule thresholdRule = zeroTo(testQuantity::threshold, 100).otherwise(5);

static void addIntervalAndCommands(frmConductivity &window, PageColumn *column)
{
    ConductivityDocument &document = window.document();
    Rows interval(window.fields, column, "frmTCCalcInterval", Text::CalculationInterval);
    interval.number("txtCalculationInterval(0)", Text::IntervalStart, &document.intervalTime[0], hourRule);
    interval.number("txtCalculationInterval(1)", Text::IntervalEnd, &document.intervalTime[1], hourRule);
    // The window reads this flag only after an analysis, to decide whether to write a file. It
    // can't make results out of date, so it doesn't count as a changed input.
    interval.check("TCSaveGraphDataCheck", Text::SaveCalculatedGraphData, &window.userSavesGraphData)
        .withoutInputChanged();

    // The buttons keep copies of this lambda after the function has returned. The captured
    // reference stays valid, because it refers to the window's own document and not to a local
    // object.
    const auto hasTest = [&document] { return document.hasTest(); };
    interval.section()->addButton(window.fields.control(window.calculateCommand("cmdCalculate")).enabledWhile(hasTest));
    interval.button("cmdGrphButton", Text::NewGraph, [&window] { window.cmdGrphButton_Click(); }).enabledWhile(hasTest);
}

// The numbers in the names of the labels with results, such as lblResultValues(4) and lblResultUnits(4).
enum ResultLabel {
    // The order sets only the names. The order of the rows is that of the calls in addResults():
    // resistanceLabel is 6, so its labels end in (6), yet it is the second row.
    conductivityLabel, heatFluxLabel, flowRateLabel, slopeLabel, diffusivityLabel, powerLabel, resistanceLabel
};

// Adds a row with a value and its unit. `text` returns the value as it is shown in these units.
static Row addResult(frmConductivity &window, ResultTable &table, ResultLabel number, Text caption,
                     const Quantity &quantity, const std::function<QString(Units)> &text)
{
    // `text` is copied, because callers pass temporary functions and the lambda may be called
    // after this function has returned. `quantity` is kept by reference, so it must outlive the
    // table.
    const Row row = table.row({elementName("lblResultValues", number), elementName("lblResultUnits", number)}, caption,
                              [&window, &quantity, text](int column) {
                                  // Column 0 is the number and column 1 its unit. Both ask for the
                                  // window's units at each call, so they change together.
                                  return column == 0 ? text(window.units()) : quantity.unit(window.units());
                              });
    auto *unit = row[1].as<QLabel>();
    unit->setAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    unit->setContentsMargins(0, 0, 0, 0); // a unit stands close to its number
    colour(unit, colours::muted);
    return row;
}

static void addResults(frmConductivity &window, PageColumn *column)
{
    const ConductivityDocument &document = window.document();
    const TestResults &results = document.results;
    ResultTable table(window.fields, 2);
    // Takes a pointer to the result, not its value, because there is no analysed test yet when the
    // rows are made.
    const auto add = [&](ResultLabel number, Text caption, const double *value, const Quantity &quantity) {
        return addResult(window, table, number, caption, quantity,
                         [value, &quantity](Units units) { return quantity.text(*value, units); });
    };
    const Row main = add(conductivityLabel, Text::ThermalConductivity, &results.thermalConductivity,
                         quantity::conductivity);
    bold(main.caption());
    bold(main);
    addResult(window, table, resistanceLabel, Text::BoreholeResistanceShort, quantity::resistance,
              [&results](Units units) { return results.resistanceText(units); });
    addResult(window, table, diffusivityLabel, Text::ThermalDiffusivity, quantity::diffusivity,
              [&document](Units units) { return document.diffusivityText(units); });
    add(slopeLabel, Text::Slope, &results.slope, testQuantity::slope);
    table.gap();
    add(powerLabel, Text::AveragePower, &results.averagePower, testQuantity::power);
    add(heatFluxLabel, Text::AverageHeatFlux, &results.averageHeatFlux, testQuantity::heatFlux);
    add(flowRateLabel, Text::AverageFlowRate, &results.averageFlowRate, testQuantity::flow);
    column->section("frmResults", GetResString(Text::CalculationResults))->wide(table);
}

static QLabel *verdictIcon(frmConductivity &window, const QualityCheck &check)
{
    constexpr QSize size(16, 16);
    QLabel *sign = label(elementName("picQuality", int(check.verdict)));
    sign->setFixedSize(size);
    // `check` and `size` are copied for later calls, while `results` refers to the document's
    // member, which each analysis updates.
    window.fields.onShow([sign, size, check, &results = window.document().results] {
        // This runs even if there are no verdicts yet. The answer is then ignored, and the icon
        // and tooltip stay empty, so that a check that wasn't made doesn't look failed.
        const bool passed = check.passed(results);
        const QIcon icon(passed ? ":/icons/passed.svg" : ":/icons/failed.svg");
        sign->setPixmap(results.haveVerdicts() ? icon.pixmap(size) : QPixmap());
        sign->setToolTip(results.haveVerdicts() ? GetResString(passed ? Text::Pass : Text::Fail) : QString());
    });
    return sign;
}

static void addDataQuality(frmConductivity &window, PageColumn *column)
{
    enum { name, plusMinus, threshold, percent, verdict };
    auto *table = new QWidget;
    auto *grid = new QGridLayout(table);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setColumnStretch(name, 1);
    grid->addWidget(boldHeading("lblThreshold", GetResString(Text::Threshold)), 0, threshold);
    for (const QualityCheck &check : qualityChecks) {
        // Must be read before the row's widgets are added, since they raise the count. With only
        // the heading in row 0 the count is 1, so the first check gets row 1 and the next one row
        // 2.
        const int row = grid->rowCount();
        // The boxes are named after their thresholds' places in qualityThreshold.
        const char *ofFirstColumn = "txtQualityThreshold", *ofSecondColumn = "txtQualityThreshold1";
        // For example, a check with row 2 and column 1 gets the box txtQualityThreshold1(2), and
        // with column 0 txtQualityThreshold(2).
        const QString box = elementName(check.column == 0 ? ofFirstColumn : ofSecondColumn, int(check.row));
        double *limit = &window.document().qualityThreshold[check.row][check.column];
        grid->addWidget(caption(box + ".caption", check.name), row, name);
        grid->addWidget(mutedLabel({}, "+/-"), row, plusMinus);
        grid->addWidget(window.fields.bind(numberBox(box), limit, thresholdRule), row, threshold);
        grid->addWidget(mutedLabel({}, "%"), row, percent);
        grid->addWidget(verdictIcon(window, check), row, verdict);
    }
    column->section("frmDataQuality", GetResString(Text::DataQuality))->wide(table);
}

void addResultsTab(frmConductivity &window)
{
    Page *page = window.addTab(Text::Results);
    addIntervalAndCommands(window, page->left());
    addResults(window, page->left());
    addDataQuality(window, page->right());
}
