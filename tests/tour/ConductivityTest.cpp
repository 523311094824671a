/*
 * Walks through a conductivity test from opening its file to the graph and the report, then
 * calculates once more with a heat pump model chosen as "Other" and coefficients calculated from
 * the entries.
 */
#include "Tour.h"

#include "ui/conductivity/frmConductivity.h"

TEST_F(Tour, ConductivityTest)
{
    auto &analyser = open<frmConductivity>("mnuThermalConductivity");
    // The file is named before the click, so the answer is ready when the program asks for it.
    dialogs.file(folder.path("Thermal Conductivity/Harbour Test Bore.gtc"));
    click(analyser, "TCOpenCommand");
    click(analyser, "cmdCalculate");
    see(korvane, "frmConductivity with its graph");
    seeAllTabsInBothUnits("Harbour Test Bore");

    ChildWindow &graph = *korvane.window("frmEcGraph2DTC");
    see(graph, "frmEcGraph2DTC temperature");
    // The first pair sets the type of the list, which lets the others be plain braces.
    for (const auto &[box, view] : {std::pair(1, "logarithmic"), {3, "flow"}, {2, "power and flow"}}) {
        click(graph, QString("GRGraphCheck(%1)").arg(box));
        see(graph, QString("frmEcGraph2DTC ") + view);
    }

    click(analyser, "TCPrintCommand");
    seeReport();

    click(analyser, "FLAutoEntryCheck");
    pickEntry(analyser, "cbxModelName", "Other");
    click(analyser, "cmdCalculateCoefficients");
    click(analyser, "cmdCalculate");
    EXPECT_TRUE(analyser.resultsCurrent());
    korvane.activate(&analyser);
    seeAllTabsInBothUnits("own unit, estimated diffusivity");
}
