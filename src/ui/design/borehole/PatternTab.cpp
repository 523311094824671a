#include "BoreholeTabs.h"
#include "GridCommands.h"
#include "frmBHDesign.h"

#include "core/base/Texts.h"
#include "core/design/LengthMode.h"
#include "core/design/borehole/BorePattern.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/design/LoadsLink.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QPushButton>
#include <QRadioButton>

using modResource::GetResString;

void setFixedLength(frmBHDesign &window, bool on)
{
    switchFixedLength(window.document(), on);
    window.document().results.timeSteps.clear();
    window.loads().sendInletTemps();
}

static QWidget *gridButtons()
{
    auto *place = new QWidget;
    auto *grid = new QGridLayout(place);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(8);
    grid->addWidget(button("PAGridCommand(0)", GetResString(Text::SelectGridFile)), 0, 0);
    grid->addWidget(button("PAGridCommand(1)", GetResString(Text::ShowGrid)), 0, 1);
    grid->addWidget(button("PAGridCommand(3)", GetResString(Text::CreateGridFile)), 1, 0);
    grid->addWidget(button("PAGridCommand(2)", GetResString(Text::Clear)), 1, 1);
    grid->addWidget(button("PAGridBuilderCommand", GetResString(Text::GridBuilder)), 2, 0, 1, 2);
    return place;
}

static void build(Page *page, bool piles)
{
    Section *rows = page->left()->section("PAFrame(1)", GetResString(Text::VerticalGridArrangement));
    rows->row(label("PAPatternRowsLabel(0)", GetResString(Text::NumberOfRowsAcross)),
              numberBox("PAPatternRowsText(0)"));
    rows->row(label("PAPatternRowsLabel(1)", GetResString(Text::NumberOfRowsDown)), numberBox("PAPatternRowsText(1)"));
    rows->row(caption("CABoreholeNumberLabel(5)", piles ? Text::EnergyPileNumber : Text::BoreholeNumber),
              numberLabel("CABoreholeNumberLabel(6)"));
    rows->row(caption("PASeparationLabel(0)", piles ? Text::EnergyPileSeparation : Text::BoreholeSeparation),
              numberBox("PASeparationText(0)"), unitLabel("PASeparationUnitsLabel(0)"));
    rows->row(caption("PABoresPerParallelLoopLabel",
                      piles ? Text::EnergyPilesPerParallelCircuit : Text::BoresPerParallelCircuit),
              numberBox("PABoresPerParallelLoopText"));
    if (piles)
        rows->row(label("PADepthOfInsulationLabel", GetResString(Text::DepthOfInsulation) + ':'),
                  numberBox("PADepthOfInsulationText"), unitLabel("PADepthOfInsulationUnitsLabel"));
    rows->buttons({button("GMapButton", GetResString(Text::GMap))});

    Section *length = page->right()->section("PAFrame(2)", GetResString(Text::FixedLengthMode));
    length->wide(checkBox("PAFixedLengthModeCheck", GetResString(Text::OnOff)));
    length->row(caption("PASeparationLabel(2)", piles ? Text::EnergyPileLength : Text::BoreholeLength),
                numberBox("PASeparationText(2)"), unitLabel("PASeparationUnitsLabel(2)"));
    Section *file = page->right()->section("PAFrame(3)", GetResString(Text::GridFile));
    file->wide(checkBox("PAUseExternalFileCheck(0)", GetResString(Text::UseExternalFile)));
    file->wide(textBox("PAFileNameText(0)"));
    file->wide(gridButtons());
}

static void bindGridFile(frmBHDesign &window)
{
    BoreholeDocument &document = window.document();
    FieldSet &fields = window.fields;
    const auto hasFile = [&document] { return document.useExternalGridFile; };
    const auto changeWith = [&window, &document, &fields](auto work) {
        fields.settle();
        const auto before = std::pair(document.gridFileName, document.gridTable);
        attempt(work);
        fields.show();
        if (before != std::pair(document.gridFileName, document.gridTable))
            window.markCalculationStale();
    };

    fields.bindComputed({"PAUseExternalFileCheck(0)", "PAUseExternalFileCheck(1)"}, hasFile,
                        [&window, &document](bool on) { on ? selectGridFile(window) : clearGridFile(document); });
    fields.output({"PAFileNameText(0)", "PAFileNameText(1)"}, [&document] {
        return document.useExternalGridFile ? document.gridFileName : GetResString(Text::NoFile);
    });
    fields.enabled({"PAGridCommand(1)", "PAGridCommand(2)"}, hasFile);
    fields.visible({"PAFrame(3)", "PAUseExternalFileCheck(1)", "PAFileNameText(1)"},
                   [&window] { return !window.residential(); });

    const auto command = [&](int index, auto work) {
        QObject::connect(window.findChild<QPushButton *>(element("PAGridCommand", index)), &QPushButton::clicked,
                         &window, [changeWith, work] { changeWith(work); });
    };
    command(0, [&window] { selectGridFile(window); });
    command(1, [&window] { showGridFile(window); });
    command(2, [&document] { clearGridFile(document); });
    command(3, [&window, &document] { createGridFile(document, window.units()); });
    window.shell().offer(window.findChild<QPushButton *>("PAGridBuilderCommand"), "mnuGridBuilder");
}

void addPatternTab(frmBHDesign &window)
{
    BoreholeDocument &document = window.document();
    build(window.addTab(Text::Pattern), document.energyPileMode);

    FieldSet &fields = window.fields;
    const FieldEvents rowsChanged{.changed = [&document] { countBoreholes(document); },
                                  .accepts = [&document] {
                                      return double(document.patternRows[0]) * document.patternRows[1]
                                             <= BoreholeDocument::mostBoreholes;
                                  }};
    const FieldRule count{.quantity = &quantity::count, .low = 0, .high = BoreholeDocument::mostBoreholes, .outside = 1,
                          .empty = 1};
    for (const int direction : {0, 1})
        fields.bind({element("PAPatternRowsText", direction), element("PAPatternRowsText", direction + 2)},
                    [&document, direction] { return &document.patternRows[size_t(direction)]; }, count, rowsChanged);
    fields.output({"CABoreholeNumberLabel(4)", "CABoreholeNumberLabel(6)"},
                  [&document] { return QString::number(document.numberOfBoreholes); });
    fields.bind({"PASeparationText(0)", "PASeparationText(1)"}, [&document] { return &document.boreSeparation; },
                {.quantity = &quantity::length, .low = 0, .high = 100, .outside = 20, .empty = 20, .aboveLow = true});
    fields.bind({"PABoresPerParallelLoopText"}, [&document] { return &document.boresPerCircuit; }, count);
    if (document.energyPileMode) {
        fields.bind({"PADepthOfInsulationText"}, [&document] { return &document.insulationDepth; },
                    {.quantity = &quantity::length, .low = 0, .high = 10000, .outside = 0});
        fields.unit({"PADepthOfInsulationUnitsLabel"}, quantity::length);
    }

    // Only in fixed-length mode is the bore length an input.
    fields.bind({"PASeparationText(2)", "PASeparationText(3)"},
                [&document, result = std::make_shared<double>()] {
                    *result = requiredBoreLength(document);
                    return document.fixedLengthMode ? &document.fixedBoreLength : result.get();
                },
                {.quantity = &quantity::length, .low = 0, .high = 10000, .outside = 300, .empty = 300});
    fields.enabled({"PASeparationText(2)", "PASeparationText(3)"}, [&document] { return document.fixedLengthMode; });
    fields.unit({"PASeparationUnitsLabel(0)", "PASeparationUnitsLabel(1)", "PASeparationUnitsLabel(2)",
                 "PASeparationUnitsLabel(3)"},
                quantity::length);
    fields.bindComputed({"PAFixedLengthModeCheck"}, [&document] { return document.fixedLengthMode; },
                        [&window](bool on) { setFixedLength(window, on); });
    fields.bindComputed({"PALengthModeOption(0)", "PALengthModeOption(1)"},
                        [&document] { return document.fixedLengthMode ? 0 : 1; },
                        [&window](int option) { setFixedLength(window, option == 0); });

    bindGridFile(window);
}
