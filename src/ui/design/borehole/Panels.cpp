/*
 * Builds the sections of the command panel for the design method and the calculation, and repeats
 * the mode list and the graph button on the Results tab. addBoreholePanels returns the rows of the
 * method and grid panels, so that the Pattern tab can add its inputs to them. The conditions and
 * handlers read the document whenever they run, so they follow later changes of the mode and the
 * results.
 */
#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/base/TextLists.h"
#include "platform/Dialogs.h"
#include "ui/design/HybridFrame.h"

#include <QComboBox>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

// Returns the button as a Row, so that the caller can still add a condition for showing it.
static Row resultButton(frmBHDesign &window, const QString &name, const QString &icon, Text tip,
                        void (frmBHDesign::*work)())
{
    QToolButton *made = iconButton(name, icon, GetResString(tip));
    QObject::connect(made, &QToolButton::clicked, &window, work);
    window.disableDuringRuns(made);
    return window.fields.control(made);
}

static Row graphButton(frmBHDesign &window, const QString &name)
{
    // The capture refers to the document itself and not to a local variable, so the condition
    // still works after this function has returned. The design day is judged by the load on the
    // loop, the simulations by their time steps.
    const auto hasCurve = [&document = window.document()] {
        return document.timeModeValue == TimeMode::DesignDay ? document.results.hasLoadOnLoop()
                                                             : !document.results.timeSteps.empty();
    };
    return resultButton(window, name, "graph", Text::GraphData, &frmBHDesign::showUpToDateTimeGraph)
        .shownWhile(hasCurve);
}

// Adds the list with the design day, months and hours to the command panel, and a copy to the Results tab.
static void addDesignModeToPanelAndResultsTab(frmBHDesign &window, Rows &method)
{
    // A reference, not a copy: the lambda below would otherwise keep reporting the mode that was
    // set when the panel was built.
    const TimeMode &mode = window.document().timeModeValue;
    const Row modes = method.wide(
        window.fields.list("CATimeModeCbox(1)", textList::timeModes,
                           {[&mode] { return mode; }, [&window](TimeMode chosen) { window.setDesignMode(chosen); }}));
    // This second list joins the row of the first through again(), so it needs no getter or setter
    // of its own.
    QComboBox *onResultsTab = listBox("CATimeModeCbox(0)", modResource::GetResStrings(textList::timeModes));
    window.commandsOnResultsTab->line({modes.again(onResultsTab), graphButton(window, "CATimeNewGraphCommand(0)")});
}

static void addCalculateSection(frmBHDesign &window)
{
    const TimeMode &mode = window.document().timeModeValue;
    const Row graph = graphButton(window, "CATimeNewGraphCommand(1)");
    const Row compare =
        resultButton(window, "CARecallLast", "compare", Text::CompareModeResults, &frmBHDesign::compareModes)
            .shownWhile([&mode] { return mode != TimeMode::DesignDay; });
    window.addCalculateSection("BHTitleLabel(10)", graph, compare);
    // Only a cancelled hourly simulation gets a message here. The mode is read when the signal
    // arrives.
    QObject::connect(&window.status(), &CalculationStatus::cancelled, &window, [&mode] {
        if (mode == TimeMode::Hourly)
            message(GetResString(Text::HourlySimulationCancelled));
    });
}

BoreholePanels addBoreholePanels(frmBHDesign &window)
{
    Rows method(window.fields, window.addPanel("BHTitleLabel(11)", Text::DesignMethod));
    addDesignModeToPanelAndResultsTab(window, method);
    addCalculateSection(window);
    // The grid panel has no rows yet. addPatternTab fills it, and also adds the options for the
    // length mode to `method`.
    return {method, {window.fields, window.addPanel("BHTitleLabel(9)", Text::GridLayout)}};
}

// Adds the choice of the g-function. If the field was sized without it and comes out much too short, a note says how
// long it should be.
static void addGFunctionChoice(frmBHDesign &window, Rows rows)
{
    BoreholeDocument &document = window.document();
    rows.gap();
    rows.check("CAGFunctionCheck", "Use G Function", &document.useGFunction);
    // A length of 0 means that no suitable length was found, so the text says so instead of
    // showing 0. With a length of 250 ft, for example, the text contains that number in the
    // current units. A missing value also counts as 0 here, but then the label is hidden.
    const auto neededLength = [&document](Units units) {
        const double length = document.results.lengthByGFunction.value_or(0);
        return length == 0 ? GetResString(Text::GFunctionFindsNone)
                           : GetResString(Text::GFunctionNeeds)
                                 .arg(quantity::length.text(length, units) + ' ' + quantity::length.unit(units));
    };
    rows.subtitle(neededLength, "CAGFunctionLabel")
        .shownWhile([&document] { return document.results.lengthByGFunction && !document.useGFunction; })
        .as<QLabel>()->setWordWrap(true);
}

void addTowerBoilerAndGFunction(frmBHDesign &window)
{
    const auto *hybrid = new HybridFrame(
        window, window.document(),
        {.section = "BHTitleLabel(7)", .percentLabels = {"CAPercentHybridLabel(2)", "CAPercentHybridLabel(3)"}});
    // The g-function rows go into the section that HybridFrame has made, so the frame must be
    // built first.
    addGFunctionChoice(window, {window.fields, hybrid->section()});
}
