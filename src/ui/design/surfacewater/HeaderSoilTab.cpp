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
    Page *page = window.addTab(2004);
    addGroundTemperature(window, page->left(), [&document] { return &document.groundTemperature; });

    Section *atDepth = page->right()->section("SOTempCorrectionsFrame", GetResString(3304));
    atDepth->row(label("SOHeaderDepthLabel", GetResString(3305)), numberBox("SOHeaderDepthText"),
                 unitLabel("SOHeaderDepthUnitsLabel"));
    atDepth->row(label("SOSoilTypeLabel", GetResString(3308) + ':'),
                 listBox("SOSoilTypeCombo", {GetResString(3309), GetResString(3310), GetResString(3311)}));
    addYearlyWave(window, atDepth, document);
    addTemperaturesAtDepth(window, atDepth, [&document] { return correctedGroundTemperature(document); });
    atDepth->buttons({button("SOSoilCommand(0)", GetResString(2311))});

    static constexpr Quantity depth{0, 0.3048, "###0.0", "###0.00", 3307, 3306};
    fields.bind({"SOHeaderDepthText"}, [&document] { return &document.headerDepth; }, fromZero(depth));
    fields.unit({"SOHeaderDepthUnitsLabel"}, depth);
    fields.bind({"SOSoilTypeCombo"}, [&document] { return &document.soilType; });
    fields.visible({"SOTempCorrectionsFrame"}, [&window] { return !window.residential(); });
    window.shell().offer(window.findChild<QPushButton *>("SOSoilCommand(0)"), "SoilProperties");
}
