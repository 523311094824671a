#include "SoilPropertiesBox.h"

#include "DesignWindow.h"
#include "GroundTemperatures.h"

#include "core/base/Texts.h"
#include "core/design/SoilTypes.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"

#include <QComboBox>
#include <QPushButton>

using modResource::GetResString;

void addSoilProperties(DesignWindow &window, PageColumn *column, const SoilPropertiesOptions &options)
{
    QStringList types;
    for (const SoilType &type : soilTypes)
        types.append(GetResString(type.name));
    if (options.offersOther)
        types.append(GetResString(Text::Other));

    addGroundTemperature(window, column, [options] { return &options.soil().groundTemperature; }, options.changed);
    Section *soil = column->section("SOFrame(2)", GetResString(Text::SoilThermalProperties));
    soil->row(label("SOSoilTypeLabel", GetResString(Text::SoilType) + ':'), listBox("SOSoilTypeCombo", types));
    soil->row(label("SOThermalConductivityLabel", GetResString(Text::ThermalConductivity) + ':'),
              numberBox("SOThermalConductivityText"), unitLabel("SOThermalConductivityUnitsLabel"));
    soil->row(label("SOThermalDiffusivityLabel", GetResString(Text::ThermalDiffusivity) + ':'),
              numberBox("SOThermalDiffusivityText"), unitLabel("SOThermalDiffusivityUnitsLabel"));
    soil->buttons({button("SOSoilCommand(0)", GetResString(Text::CheckSoilTables)),
                   button("SOSoilCommand(1)", GetResString(Text::DiffusivityCalculator))});

    FieldSet &fields = window.fields;
    const FieldEvents changed{.changed = [options] {
        if (options.offersOther)
            options.soil().soilType = otherSoil;
        options.changed();
    }};
    fields.bind(
        {"SOThermalConductivityText"}, [options] { return &options.soil().soilConductivity; },
        {.quantity = &quantity::conductivity, .low = 0, .high = 1000, .outside = options.conductivity,
         .empty = options.conductivity},
        changed);
    fields.unit({"SOThermalConductivityUnitsLabel"}, quantity::conductivity);
    fields.bind(
        {"SOThermalDiffusivityText"}, [options] { return &options.soil().soilDiffusivity; },
        {.quantity = &quantity::diffusivity, .low = 0, .high = 1000, .outside = options.diffusivity,
         .empty = options.diffusivity},
        changed);
    fields.unit({"SOThermalDiffusivityUnitsLabel"}, quantity::diffusivity);
    fields.bind({"SOSoilTypeCombo"}, [options] { return &options.soil().soilType; }, {.changed = [options] {
        SoilInputs &soil = options.soil();
        if (soil.soilType != otherSoil) {
            soil.soilConductivity = soilTypes[soil.soilType].soilConductivity;
            soil.soilDiffusivity = soilTypes[soil.soilType].soilDiffusivity;
        }
        options.changed();
    }});
    window.shell().offer(window.findChild<QPushButton *>("SOSoilCommand(0)"), "SoilProperties");
    window.shell().offer(window.findChild<QPushButton *>("SOSoilCommand(1)"), "mnuDiffCalc");
}
