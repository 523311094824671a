#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/calc/PipeSizes.h"
#include "core/design/borehole/BoreholeResistance.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/design/PipeParametersBox.h"

#include <QComboBox>
#include <QRadioButton>

using modResource::GetResString;

// Says so when they don't.
static bool checkPipesFit(const frmBHDesign &window, const BoreholeDocument &document)
{
    const PipesInHole pipes = pipesInHole(document);
    if (!pipes.fit())
        message(pipes.misfit(window.units()));
    return pipes.fit();
}

static void addPileSection(frmBHDesign &window, PageColumn *column)
{
    BoreholeDocument &document = window.document();
    QStringList sizes = modResource::GetResStrings(textList::pileSizes);
    sizes.append(GetResString(Text::Other));

    Section *pile = column->section("PIFrame(7)", GetResString(Text::EnergyPileParameters));
    pile->row(label("PIPileLabel", GetResString(Text::PileDiameterAndWall) + ':'), listBox("PIPileCombo", sizes));
    for (const int which : {0, 1})
        pile->row(label(element("PIPileDiameterLabel", which),
                        GetResString(std::array{Text::ExternalDiameter, Text::PileWallThickness}[which]) + ':'),
                  numberBox(element("PIPileDiameterText", which)),
                  unitLabel(element("PIPileDiameterUnitsLabel", which)));
    pile->row(label("PICementConductivityLabel", GetResString(Text::CementConductivity) + ':'),
              numberBox("PICementConductivityText"), unitLabel("PICementConductivityUnitsLabel"));
    pile->row(label("PIGroutConductivityLabel(1)", GetResString(Text::GroutConductivity) + ':'),
              numberBox("PIGroutConductivityText(1)"), unitLabel("PIGroutThermalConductivityUnitsLabel(1)"));

    FieldSet &fields = window.fields;
    const auto renew = [&document] { updateBoreholeResistance(document, false); };
    const int other = int(sizes.size()) - 1;
    const auto chooseSize = [&window, &document, other, renew](int row) {
        const BoreholeDocument before = document;
        document.pileSizeIndex = row == other ? 0 : row + 1;
        if (row != other) {
            for (const int which : {0, 1})
                document.pileDimension[size_t(which)] = quantity::diameter.stored(
                    modPileDiameterList::GetPileDimension(which, document.pileSizeIndex), Units::Metric);
        }
        if (!checkPipesFit(window, document)) {
            document.pileSizeIndex = before.pileSizeIndex;
            document.pileDimension = before.pileDimension;
        }
        renew();
    };
    fields.bindComputed({"PIPileCombo"},
                        [&document, other] { return document.pileSizeIndex == 0 ? other : document.pileSizeIndex - 1; },
                        chooseSize);
    for (const int which : {0, 1})
        fields.bind({element("PIPileDiameterText", which)},
                    [&document, which] { return &document.pileDimension[size_t(which)]; },
                    {.quantity = &quantity::diameter, .low = 0, .high = 1000, .outside = 0, .whenLeft = true},
                    {.changed = renew, .accepts = [&window, &document] {
                         return holeDiameter(document) > 0 && checkPipesFit(window, document);
                     }});
    fields.unit({"PIPileDiameterUnitsLabel(0)", "PIPileDiameterUnitsLabel(1)"}, quantity::diameter);
    fields.enabled({"PIPileDiameterText(0)", "PIPileDiameterText(1)"},
                   [&document] { return document.pileSizeIndex == 0; });
    fields.bind({"PICementConductivityText"}, [&document] { return &document.cementConductivity; },
                {.quantity = &quantity::conductivity, .low = 0, .high = 10, .outside = 1, .empty = 1},
                {.changed = renew});
    fields.bind({"PIGroutConductivityText(1)"}, [&document] { return &document.pileGroutConductivity; },
                {.quantity = &quantity::conductivity, .low = 0, .high = 10, .outside = 0.85, .empty = 0.85},
                {.changed = renew});
    fields.unit({"PICementConductivityUnitsLabel", "PIGroutThermalConductivityUnitsLabel(1)"}, quantity::conductivity);
    pile->setVisible(document.energyPileMode);
}

void addUTubeTab(frmBHDesign &window)
{
    BoreholeDocument &document = window.document();
    Page *page = window.addTab(Text::UTube);
    const auto fits = [&window, &document] { return checkPipesFit(window, document); };
    addPipeParameters(window, page->left()->section("PIFrame(2)", GetResString(Text::PipeParameters)),
                      {.pipe = [&document]() -> PipeInputs & { return document; },
                       .resistance = [&document] { return calculatePipeResistance(document); },
                       .accepts = fits,
                       .changed = [&document] { updateBoreholeResistance(document, false); }});
    addPileSection(window, page->left());

    Section *arrangement = page->right()->section("PIFrame(3)", GetResString(Text::UTubeConfiguration));
    arrangement->line({optionButton("PIConfigurationOption(0)", GetResString(Text::SingleUTube)),
                       optionButton("PIConfigurationOption(1)", GetResString(Text::DoubleUTube)),
                       optionButton("PIConfigurationOption(2)", "Triple")});
    Section *placement = page->right()->section("PIFrame(4)", GetResString(Text::RadialPipePlacement));
    for (const int place : {0, 1, 2})
        placement->wide(
            optionButton(element("PIPlacementOption", place), GetResString(textList::pipePlacements[place])));
    Section *hole = page->right()->section("PIFrame(5)", GetResString(Text::BoreholeEquivalentThermalResistance));
    hole->row(label("PIBoreholeDiameterLabel", GetResString(Text::BoreholeDiameterCaption)),
              numberBox("PIBoreholeDiameterText"), unitLabel("PIBoreholeDiameterUnitsLabel"));
    hole->row(label("PIGroutConductivityLabel(0)", GetResString(Text::GroutThermalConductivity) + ':'),
              numberBox("PIGroutConductivityText(0)"), unitLabel("PIGroutThermalConductivityUnitsLabel(0)"));
    hole->row(label("PIThermalResistanceLabel", GetResString(Text::BoreholeThermalResistance)),
              numberBox("PIThermalResistanceText"), unitLabel("PIThermalResistanceUnitsLabel"));

    FieldSet &fields = window.fields;
    const auto renew = [&document] { updateBoreholeResistance(document, false); };
    fields.bind({"PIConfigurationOption(0)", "PIConfigurationOption(1)", "PIConfigurationOption(2)"},
                [&document] { return &document.uTubeConfiguration; },
                {.changed = [&document] { updateBoreholeResistance(document, true); }, .accepts = fits});
    fields.bind({"PIPlacementOption(0)", "PIPlacementOption(1)", "PIPlacementOption(2)"},
                [&document] { return &document.pipePlacement; }, {.changed = renew});
    fields.bind({"PIBoreholeDiameterText"}, [&document] { return &document.typedBoreholeDiameter; },
                {.quantity = &quantity::diameter, .low = 0, .high = 10, .outside = 5, .empty = 5, .whenLeft = true,
                 .aboveLow = true},
                {.changed = renew, .accepts = fits});
    fields.unit({"PIBoreholeDiameterUnitsLabel"}, quantity::diameter);
    fields.bind({"PIGroutConductivityText(0)"}, [&document] { return &document.groutConductivity; },
                {.quantity = &quantity::conductivity, .low = 0, .high = 10, .outside = 0.85, .empty = 0.85},
                {.changed = renew});
    fields.unit({"PIGroutThermalConductivityUnitsLabel(0)"}, quantity::conductivity);
    fields.bind({"PIThermalResistanceText"}, [&document] { return &document.boreholeResistance; },
                {.quantity = &quantity::resistance, .low = 0, .high = 1000, .outside = 0, .whenLeft = true},
                {.committed = [&document] {
                    if (document.boreholeResistance == 0)
                        updateBoreholeResistance(document, false);
                }});
    fields.unit({"PIThermalResistanceUnitsLabel"}, quantity::resistance);
    fields.enabled({"PIBoreholeDiameterText", "PIGroutConductivityText(0)"},
                   [&document] { return !document.energyPileMode; });
}
