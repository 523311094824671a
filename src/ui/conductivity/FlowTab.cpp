#include "ConductivityTabs.h"
#include "frmConductivity.h"

#include "core/conductivity/TestQuantities.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"
#include "ui/base/Style.h"

static constexpr FieldRule flowRule = amountTo(testQuantity::fitFlow, 1000).needed();
static constexpr FieldRule pressureRule = amountTo(testQuantity::fitPressure, 1000).needed();

static QStringList testUnitNames(const ConductivityDocument &document)
{
    QStringList names;
    for (const TCUnit &unit : document.tcUnits)
        names.append(unit.name);
    return names;
}

static void addTestUnit(frmConductivity &window, PageColumn *column)
{
    ConductivityDocument &document = window.document();
    Rows model(window.fields, column, "TCTitleLabel(4)", Text::FlowRateInformation);
    model.list("cbxModelName", Text::TCUnitModelName, [&document] { return testUnitNames(document); },
               &document.selectedModel);

    Rows coefficients(window.fields, column, "lblFlowCoefficientsTitle", Text::FlowPressureCoefficients);
    constexpr std::array captions{"a:", "b:", "c:"}; // the coefficients in the formula of TCUnit
    for (size_t i = 0; i < captions.size(); ++i) {
        const auto value = [&document, i] { return document.testUnit().flowCoefficients[i]; };
        coefficients.figure(elementName("lblFlowCoefficients", int(i)), captions[i],
                            {value, quantity::flowCoefficient[i]});
    }
}

// Adds a table with three points of the user's own test unit, and a button that fits the unit's coefficients to them.
// The button is tinted while the coefficients may be out of date. Only the coefficients are used for results, so the
// results stay current until the button is clicked.
static void addOwnTestUnitPoints(frmConductivity &window, PageColumn *column)
{
    constexpr const char *longestEntry = "Pressure Drop  "; // makes the boxes as wide as the heads above them
    ConductivityDocument &document = window.document();
    FieldSet &fields = window.fields;
    const auto chosen = [&document] { return document.selectedModel == ownTestUnit; };
    const auto tintButton = [&window] { window.ownTestUnitNeedsFit = true; };

    Rows points(fields, column, "frmFitPoints", Text::Other);
    points.addEventsToRows({.eachChange = tintButton, .emitsInputChanged = false});
    points.tabGoesAcross().heads(Text::FlowRate, Text::PressureDrop).enabledWhile(chosen);
    points.heads(unitOf(testQuantity::fitFlow), unitOf(testQuantity::fitPressure)).enabledWhile(chosen);
    for (const int point : {0, 1, 2}) {
        Row flow = fields.bind(numberBox(elementName("txtFitFlowRate", point)), &document.fitFlowRate[point], flowRule);
        const Row pressure = fields.bind(numberBox(elementName("txtFitPressureDrop", point)),
                                         &document.fitPressureDrop[point], pressureRule);
        // Typing into any of these boxes tints the button. Leaving a flow box also does, even if nothing was typed.
        flow.onLeave([&window, tintButton] {
            tintButton();
            window.refresh();
        });
        points.row({}, flow, pressure).withoutUnit().fitWidthTo(longestEntry).enabledWhile(chosen);
    }
    QWidget *fit = points.button("cmdCalculateCoefficients", Text::CalculateCoefficients, [&window] {
        window.document().fitOwnTestUnit();
        window.ownTestUnitNeedsFit = false;
        window.edited();
    }).enabledWhile(chosen);
    fields.onShow([&window, fit] {
        const QVariant tint("conductivity"), noTint; // the same tint as that of Calculate
        mark(fit, "stale", window.ownTestUnitNeedsFit ? tint : noTint);
    });
}

void addFlowTab(frmConductivity &window)
{
    Page *page = window.addTab(Text::Flow);
    addTestUnit(window, page->left());
    addOwnTestUnitPoints(window, page->right());
}
