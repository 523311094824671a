/*
 * Builds the tab on which the thermal diffusivity is typed or estimated from soil data. The rows
 * are bound directly to the document, and the check box decides whether the soil rows are visible.
 * The order of the calls matters: the check box and the diffusivity box come before
 * addEventsToRows(), so typing a diffusivity does not start an estimate that would overwrite it.
 */
#include "ConductivityTabs.h"
#include "frmConductivity.h"

#include "core/calc/CalculatorRules.h"
#include "ui/base/Rows.h"
#include "ui/base/Style.h"

void addDiffusivityTab(frmConductivity &window)
{
    ConductivityDocument &document = window.document();
    // Reads the document at each call instead of storing the present state, so the rows and the
    // mark follow the check box.
    const auto estimated = [&document] { return document.estimatesDiffusivity; };

    Rows soil(window.fields, window.addTab(Text::Diffusivity)->left(), "TCTitleLabel(3)",
              Text::ThermalDiffusivityCalculator);
    soil.check("FLAutoEntryCheck", Text::AutomaticEstimatorMode, &document.estimatesDiffusivity)
        .onEachChange([&document] { document.resetDiffusivity(); });
    // The user may also type over an estimate. The next estimate replaces what was typed.
    QWidget *diffusivity = soil.number("txtDiffCalc(0)", Text::ThermalDiffusivity, &document.thermalDiffusivity,
                                       zeroTo(quantity::diffusivity, 1000).otherwise(0.75));
    // Runs at each refresh of the fields, so the mark is also removed when the estimator is
    // switched off.
    window.fields.onShow([diffusivity, estimated] { mark(diffusivity, "estimated", estimated()); });

    // Each change in the rows that follow changes the estimate.
    soil.addEventsToRows({.eachChange = [&document] { document.estimateDiffusivity(); }});
    // The conductivity is a result of the test, so it is shown here but can't be typed.
    soil.output("txtDiffCalc(1)", Text::ThermalConductivity,
                {&document.results.thermalConductivity, quantity::conductivity})
        .shownWhile(estimated);
    soil.number("txtDiffCalc(2)", Text::DrySpecificHeat, &document.specificHeat, calculatorRule::drySpecificHeat)
        .shownWhile(estimated);
    soil.number("txtDiffCalc(3)", Text::DryDensity, &document.dryDensity, calculatorRule::dryDensity)
        .shownWhile(estimated);
    soil.number("txtDiffCalc(4)", Text::MoistureRange, &document.moisture, calculatorRule::moisture)
        .shownWhile(estimated);
    soil.button("cmdDiffCalc(1)", Text::CheckSoilTables).runsCommand(window.shell(), "SoilProperties");
}
