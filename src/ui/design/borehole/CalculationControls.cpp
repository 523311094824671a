/*
 * Connects widgets that mostly exist in the window already: it looks them up by object name and
 * ties them to methods of frmBHDesign or to the document. Conditions for enabling and showing read
 * the time mode and the results from the document. findChild returns null for an unknown name, so
 * the widgets must exist before addCalculationControls runs.
 */
#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/design/HybridFrame.h"
#include "ui/graphs/frmEcGraph3DForm.h"

#include <QCheckBox>
#include <QPushButton>
#include <QToolButton>

using modResource::GetResString;

// Commands and choices of the calculation; what stands in the panel has a twin in the layout without it.
void addCalculationControls(frmBHDesign &window)
{
    BoreholeDocument &document = window.document();
    FieldSet &fields = window.fields;

    // Both lists show the same value. A choice goes through setDesignMode instead of being stored
    // in the document directly.
    fields.bindComputed({"CATimeModeCbox(0)", "CATimeModeCbox(1)"}, [&document] { return int(document.timeModeValue); },
                        [&window](int mode) { window.setDesignMode(TimeMode(mode)); });
    fields.enabled({"PALengthModeOption(1)", "PAFixedLengthModeCheck"},
                   [&document] { return document.timeModeValue == TimeMode::DesignDay; });
    const auto connectCommand = [&window](const char *name, void (frmBHDesign::*work)()) {
        auto *command = window.findChild<QToolButton *>(name);
        QObject::connect(command, &QToolButton::clicked, &window, work);
        window.disableDuringRuns(command);
    };
    connectCommand("CATimeNewGraphCommand(0)", &frmBHDesign::showTimeGraph);
    connectCommand("CATimeNewGraphCommand(1)", &frmBHDesign::showTimeGraph);
    connectCommand("CARecallLast", &frmBHDesign::compareModes);
    // The design day is judged by its peak load, the simulations by their time steps. A design day
    // whose peak load equals a default Sides<double> therefore shows no graph button.
    fields.visible({"CATimeNewGraphCommand(0)", "CATimeNewGraphCommand(1)"}, [&document] {
        return document.timeModeValue == TimeMode::DesignDay ? document.results.peakLoad != Sides<double>{}
                                           : !document.results.timeSteps.empty();
    });
    fields.visible({"CARecallLast"}, [&document] { return document.timeModeValue != TimeMode::DesignDay; });
    // Cancelling gives a message only in the hourly mode.
    QObject::connect(window.findChild<QPushButton *>("cmdCancelHrly"), &QPushButton::clicked, &window, [&document] {
        if (document.timeModeValue == TimeMode::Hourly)
            message(GetResString(Text::HourlySimulationCancelled));
    });
    QObject::connect(window.findChild<QPushButton *>("GMapButton"), &QPushButton::clicked, &window, [&window] {
        window.settle();
        attempt([&window] {
            window.shell().show(new frmEcGraph3DForm(window.shell(), window.document(), window.units()));
        });
    });

    auto *hybrid = new HybridFrame(window, document, document.coolingRange, "BHTitleLabel(7)", {2, 3});
    hybrid->section()->gap();
    hybrid->section()->wide(checkBox("CAGFunctionCheck", "Use G Function"));
    // This box is created here, not looked up in the window like the buttons above.
    fields.bind({"CAGFunctionCheck"}, [&document] { return &document.useGFunction; });
}
