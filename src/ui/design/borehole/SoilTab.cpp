#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/base/Texts.h"
#include "core/design/borehole/SoilLayers.h"
#include "ui/base/Form.h"
#include "ui/design/SoilPropertiesBox.h"

#include <QToolButton>

using modResource::GetResString;

void addSoilTab(frmBHDesign &window)
{
    BoreholeDocument &document = window.document();
    Page *page = window.addTab(Text::Soil);
    addSoilProperties(window, page->left(),
                      {.soil = [&document]() -> SoilInputs & { return document; },
                       .conductivity = 1.3,
                       .diffusivity = 0.75,
                       .offersOther = true});

    Section *time = page->left()->section("SOTimeFrame", GetResString(Text::ModelingTimePeriod));
    time->row(label("SOTimeLabel(0)", GetResString(Text::PredictionTime)), numberBox("SOTimeText(0)"),
              beside(unitLabel("SOTimeUnitsLabel(0)", GetResString(Text::UnitYears)),
                     window.helpButton("SOModelingTimeButton", "ModelingTimeinfo.htm")));
    time->row(label("SOTimeLabel(1)", "Radiation Limit:"), numberBox("SOTimeText(1)"),
              unitLabel("SOTimeUnitsLabel(1)"));

    FieldSet &fields = window.fields;
    fields.bind({"SOTimeText(0)", "SOTimeText(2)"}, [&document] { return &document.numberOfYears; },
                {.quantity = &quantity::plain, .low = 0, .high = BoreholeDocument::mostYears, .outside = 10,
                 .empty = 10, .leadingNumber = true});
    fields.bind({"SOTimeText(1)"}, [&document] { return &document.radiationLimit; },
                {.quantity = &quantity::length, .low = 0, .high = 1000, .outside = 30, .empty = 30});
    fields.unit({"SOTimeUnitsLabel(1)"}, quantity::length);

    addSoilLayers(window, page->right());
}
