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
    for (const auto &[power, caption] : {std::pair(0, "a:"), {1, "b:"}, {2, "c:"}}) {
        const auto value = [&document, power] { return document.testUnit().flowCoefficients[power]; };
        coefficients.figure(elementName("lblFlowCoefficients", power), caption,
                            {value, quantity::flowCoefficient[power]});
    }
}

static void addOwnTestUnitPoints(frmConductivity &window, PageColumn *column)
{
    ConductivityDocument &document = window.document();
    FieldSet &fields = window.fields;
    const auto chosen = [&document] { return document.selectedModel == ownTestUnit; };
    const auto pointsChanged = [&window] { window.fitPointsChanged = true; };

    Rows points(fields, column, "frmFitPoints", Text::Other);
    points.addEventsToRows({.eachChange = pointsChanged, .emitsInputChanged = false});
    points.heads(Text::FlowRate, Text::PressureDrop).enabledWhile(chosen);
    points.heads(unitOf(testQuantity::fitFlow), unitOf(testQuantity::fitPressure)).enabledWhile(chosen);
    for (const int point : {0, 1, 2}) {
        Row flow = fields.bind(numberBox(elementName("txtFitFlowRate", point)), &document.fitFlowRate[point], flowRule);
        const Row pressure = fields.bind(numberBox(elementName("txtFitPressureDrop", point)),
                                         &document.fitPressureDrop[point], pressureRule);
        flow.onLeave([&window] {
            window.fitPointsChanged = true;
            window.refresh();
        });
        points.row({}, flow, pressure).withoutUnit().fitWidthTo("Pressure Drop  ").enabledWhile(chosen);
    }
    QWidget *fit = points.button("cmdCalculateCoefficients", Text::CalculateCoefficients, [&window] {
        window.document().fitOwnTestUnit();
        window.fitPointsChanged = false;
        window.edited();
    }).enabledWhile(chosen);
    fields.onShow([&window, fit] { mark(fit, "stale", window.fitPointsChanged ? "conductivity" : QVariant()); });
}

void addFlowTab(frmConductivity &window)
{
    Page *page = window.addTab(Text::Flow);
    addTestUnit(window, page->left());
    addOwnTestUnitPoints(window, page->right());
}
