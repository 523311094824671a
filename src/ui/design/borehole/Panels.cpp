#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/base/TextLists.h"
#include "platform/Dialogs.h"
#include "ui/design/HybridFrame.h"

#include <QComboBox>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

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
    const auto hasCurve = [&document = window.document()] {
        return document.timeModeValue == TimeMode::DesignDay ? document.results.peakLoad != Sides<double>{}
                                                             : !document.results.timeSteps.empty();
    };
    return resultButton(window, name, "graph", Text::GraphData, &frmBHDesign::showUpToDateTimeGraph)
        .shownWhile(hasCurve);
}

BoreholePanels addBoreholePanels(frmBHDesign &window)
{
    const TimeMode &mode = window.document().timeModeValue;
    Rows method(window.fields, window.addPanel("BHTitleLabel(11)", Text::DesignMethod));
    const Row modes = method.wide(
        window.fields.list("CATimeModeCbox(1)", textList::timeModes,
                           {[&mode] { return mode; }, [&window](TimeMode chosen) { window.setDesignMode(chosen); }}));

    // The Results tab repeats these controls, because the command panel can be hidden.
    window.findChild<Section *>("CACommandFrame")
        ->line({modes.again(listBox("CATimeModeCbox(0)", modResource::GetResStrings(textList::timeModes))),
                graphButton(window, "CATimeNewGraphCommand(0)")});
    const Row compare =
        resultButton(window, "CARecallLast", "compare", Text::CompareModeResults, &frmBHDesign::compareModes)
            .shownWhile([&mode] { return mode != TimeMode::DesignDay; });
    window.addCalculateSection("BHTitleLabel(10)", {graphButton(window, "CATimeNewGraphCommand(1)"), compare});
    QObject::connect(&window.status(), &CalculationStatus::cancelled, &window, [&mode] {
        if (mode == TimeMode::Hourly)
            message(GetResString(Text::HourlySimulationCancelled));
    });

    return {method, {window.fields, window.addPanel("BHTitleLabel(9)", Text::GridLayout)}};
}

void addHybridControls(frmBHDesign &window)
{
    BoreholeDocument &document = window.document();
    auto *hybrid = new HybridFrame(window, document, "BHTitleLabel(7)", {2, 3});
    Rows rows(window.fields, hybrid->section());
    rows.gap();
    rows.check("CAGFunctionCheck", "Use G Function", &document.useGFunction);
    const auto needed = [&document](Units units) {
        const double length = document.results.lengthByGFunction.value_or(0);
        return length == 0 ? GetResString(Text::GFunctionFindsNone)
                           : GetResString(Text::GFunctionNeeds)
                                 .arg(quantity::length.text(length, units) + ' ' + quantity::length.unit(units));
    };
    rows.subtitle(needed, "CAGFunctionLabel")
        .shownWhile([&document] { return document.results.lengthByGFunction && !document.useGFunction; })
        .as<QLabel>()->setWordWrap(true);
}
