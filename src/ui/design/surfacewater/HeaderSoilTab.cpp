/*
 * Builds the tab for the soil around the header pipes, with the ground temperature at the left and
 * its corrections at the right. The boxes are bound to fields of the window's document.
 */
#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include "core/design/ChoiceNames.h"
#include "core/design/DesignQuantities.h"
#include "core/design/surfacewater/HeaderSoil.h"
#include "ui/design/GroundTemperatures.h"

void addHeaderSoilTab(frmSWDesign &window)
{
    SurfaceWaterDocument &document = window.document();
    Page *page = window.addTab(Text::Soil);
    addGroundTemperature(window.fields, page->left(), document.groundTemperature);

    Rows rows(window.fields, page->right(), "SOTempCorrectionsFrame", Text::GroundTemperatureCorrections);
    rows.shownWhile(window.commercial);
    rows.number("SOHeaderDepthText", Text::DepthOfHeaderInSoil, &document.headerDepth,
                fromZero(quantity::headerDepth).needed());
    rows.list("SOSoilTypeCombo", Text::SoilType, headerSoilNames(), &document.soilType);
    addYearlyAirTemperature(rows, document);
    // The function reads the document whenever it is called, so it uses the current entries, not
    // those from when the tab was built.
    addTemperaturesAtDepth(rows, [&document] { return correctedGroundTemperature(document); });
    rows.button("SOSoilCommand(0)", Text::CheckSoilTables).runsCommand(window.shell(), "SoilProperties");
}
