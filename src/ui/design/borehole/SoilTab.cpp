/*
 * Builds the Soil tab: the soil properties and the modelling period on the left, the layer
 * calculator on the right.
 */
#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "ui/design/SoilPropertiesBox.h"

#include <QToolButton>

void addSoilTab(frmBHDesign &window)
{
    BoreholeDocument &document = window.document();
    Page *page = window.addTab(Text::Soil);
    addSoilProperties(window, page->left(), document, {.conductivity = 1.3, .diffusivity = 0.75, .offersOther = true});

    Rows time(window.fields, page->left(), "SOTimeFrame", Text::ModelingTimePeriod);
    // The upper limit comes from the document when the tab is built. Entries out of range become
    // 10 years.
    const Row years = time.number("SOTimeText(0)", Text::PredictionTime, &document.numberOfYears,
                                  upTo(quantity::years, document.mostYears).outOfRangeBecomes(10))
                          .followedBy(window.helpButton("SOModelingTimeButton", "ModelingTimeinfo.htm"));
    time.number("SOTimeText(1)", "Radiation Limit:", &document.radiationLimit,
                upTo(quantity::length, 1000).outOfRangeBecomes(30));
    // Repeats the same row in the calculation section, so both boxes edit numberOfYears.
    window.calculations().repeat("SOTimeText(2)", years);

    addSoilLayers(window, page->right());
}
