/*
 * Adds the inputs for the ground temperature and the soil, and keeps the list of soils and the two
 * typed properties consistent. Picking a soil stores it and applies it to `soil`, while typing a
 * property can turn the choice into "Other". The callbacks refer to `soil` itself, so it must
 * exist as long as they can be called.
 */
#include "SoilPropertiesBox.h"

#include "DesignWindow.h"
#include "GroundTemperatures.h"

#include "core/design/ChoiceNames.h"
#include "core/design/SoilTypes.h"

#include <QComboBox>

SoilRows addSoilProperties(DesignWindow &window, PageColumn *column, SoilInputs &soil,
                           const SoilPropertiesOptions &options)
{
    // Without "Other", the list is cut to as many names as soilTypes has entries.
    const QStringList types = options.offersOther ? soilTypeNames() : soilTypeNames().first(std::size(soilTypes));
    // Without the entry "Other", typing leaves soilType as it is. The list then depends on
    // matchingSoilType() alone.
    const auto chooseOther = [&soil, options] {
        if (options.offersOther)
            soil.soilType = otherSoil;
    };

    addGroundTemperature(window.fields, column, soil.groundTemperature);
    Rows rows(window.fields, column, "SOFrame(2)", Text::SoilThermalProperties);
    const Row type = rows.list("SOSoilTypeCombo", Text::SoilType, types,
                               {[&soil] { return soil.matchingSoilType(); },
                                [&soil](int picked) {
                                    soil.soilType = picked;
                                    // Must follow the assignment, because applySoilType gets no
                                    // argument and can learn the picked soil only from `soil`.
                                    soil.applySoilType();
                                }});
    // The list shows this text for typed properties if it has no entry "Other".
    type.as<QComboBox>()->setPlaceholderText(modResource::GetResString(Text::Other));
    rows.number("SOThermalConductivityText", Text::ThermalConductivity, &soil.soilConductivity,
                upTo(quantity::conductivity, 1000).outOfRangeBecomes(options.conductivity))
        .onEachChange(chooseOther);
    rows.number("SOThermalDiffusivityText", Text::ThermalDiffusivity, &soil.soilDiffusivity,
                upTo(quantity::diffusivity, 1000).outOfRangeBecomes(options.diffusivity))
        .onEachChange(chooseOther);
    const Row tables =
        rows.button("SOSoilCommand(0)", Text::CheckSoilTables).runsCommand(window.shell(), "SoilProperties");
    const Row calculator =
        rows.button("SOSoilCommand(1)", Text::DiffusivityCalculator).runsCommand(window.shell(), "mnuDiffCalc");
    // Both buttons are joined in one Row, so the caller can handle them together.
    return {type, window.fields.controls({tables, calculator})};
}
