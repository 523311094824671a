#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include "core/base/Texts.h"
#include "core/design/surfacewater/HeaderSoil.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/design/GroundTemperatures.h"

#include <QComboBox>
#include <QPushButton>

using modResource::GetResString;

void addHeaderSoilTab(frmSWDesign &window)
{
    SurfaceWaterDocument &document = window.document();
    FieldSet &fields = window.fields;
    Page *page = window.addTab(Text::Soil);
    addGroundTemperature(window, page->left(), [&document] { return &document.groundTemperature; });

    Section *atDepth =
        page->right()->section("SOTempCorrectionsFrame", GetResString(Text::GroundTemperatureCorrections));
    atDepth->row(label("SOHeaderDepthLabel", GetResString(Text::DepthOfHeaderInSoil)), numberBox("SOHeaderDepthText"),
                 unitLabel("SOHeaderDepthUnitsLabel"));
    atDepth->row(label("SOSoilTypeLabel", GetResString(Text::SoilType) + ':'),
                 listBox("SOSoilTypeCombo",
                         {GetResString(Text::DrySoil), GetResString(Text::AverageSoil), GetResString(Text::WetSoil)}));
    addYearlyWave(window, atDepth, document);
    addTemperaturesAtDepth(window, atDepth, [&document] { return correctedGroundTemperature(document); });
    atDepth->buttons({button("SOSoilCommand(0)", GetResString(Text::CheckSoilTables))});

    static constexpr Quantity depth{0, 0.3048, "###0.0", "###0.00", Text::UnitFeet, Text::UnitMetres};
    fields.bind({"SOHeaderDepthText"}, [&document] { return &document.headerDepth; }, fromZero(depth));
    fields.unit({"SOHeaderDepthUnitsLabel"}, depth);
    fields.bind({"SOSoilTypeCombo"}, [&document] { return &document.soilType; });
    fields.visible({"SOTempCorrectionsFrame"}, [&window] { return !window.residential(); });
    window.shell().offer(window.findChild<QPushButton *>("SOSoilCommand(0)"), "SoilProperties");
}
