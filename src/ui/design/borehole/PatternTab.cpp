#include "BoreholeTabs.h"
#include "GridCommands.h"
#include "frmBHDesign.h"

#include "core/design/borehole/BorePattern.h"
#include "core/design/borehole/DesignMode.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/base/Style.h"
#include "ui/design/LoadsLink.h"
#include "ui/graphs/frmEcGraph3DForm.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QPushButton>

using modResource::GetResString;

static constexpr FieldRule countRule = countTo(BoreholeDocument::mostBoreholes);
static constexpr FieldRule separationRule = // a separation of 0 isn't accepted
    upTo(quantity::length, 300).outOfRangeBecomes(20).with(&FieldRule::aboveLow);

// Adds the section for the rectangular pattern of the bores. The command panel repeats its main rows.
static void addArrangement(frmBHDesign &window, PageColumn *column, Rows &panel)
{
    BoreholeDocument &document = window.document();
    const bool piles = document.energyPileMode;
    const Text numberCaption = piles ? Text::EnergyPileNumber : Text::BoreholeNumber;
    const auto number = [&document] { return QString::number(document.numberOfBoreholes); };
    auto &[across, down] = document.patternRows;
    const FieldEvents counted{.eachChange = [&document] { updateNumberOfBoreholes(document); },
                              .accepts = [&across = across, &down = down] {
                                  return double(across) * down <= BoreholeDocument::mostBoreholes;
                              }};

    Rows rows(window.fields, column, "PAFrame(1)", Text::VerticalGridArrangement);
    const Row acrossRow =
        rows.number("PAPatternRowsText(0)", Text::NumberOfRowsAcross, &across, countRule).on(counted);
    const Row downRow = rows.number("PAPatternRowsText(1)", Text::NumberOfRowsDown, &down, countRule).on(counted);
    rows.figure("CABoreholeNumberLabel(6)", numberCaption, number);
    const Row separationRow =
        rows.number("PASeparationText(0)", piles ? Text::EnergyPileSeparation : Text::BoreholeSeparation,
                    &document.boreSeparation, separationRule);
    rows.number("PABoresPerParallelLoopText",
                piles ? Text::EnergyPilesPerParallelCircuit : Text::BoresPerParallelCircuit, &document.boresPerCircuit,
                countRule);
    if (piles)
        rows.number("PADepthOfInsulationText", Text::DepthOfInsulation, &document.insulationDepth,
                    amountTo(quantity::length, 10000));
    rows.button("GMapButton", Text::GMap, [&window, &document] {
        window.shell().show(new frmEcGraph3DForm(window.shell(), document, window.units()));
    });

    colour(panel.figure("CABoreholeNumberLabel(4)", numberCaption, number).as<QLabel>(), colours::muted);
    panel.repeat("PAPatternRowsText(2)", acrossRow);
    panel.repeat("PAPatternRowsText(3)", downRow);
    panel.repeat("PASeparationText(1)", separationRow);
}

// Switches between Fixed Length and Fixed Temperature. The heat pumps are rated again, because the fluid temperatures
// change with the mode.
static void chooseFixedLength(frmBHDesign &window, bool on)
{
    setFixedLength(window.document(), on);
    window.loads().rateHeatPumps();
}

// Adds the section for the length mode. With Fixed Length, the user types the length of the bores, and the temperatures
// of the fluid are calculated. With Fixed Temperature, it is the other way round. The command panel at the left of the
// window has the same two inputs: the mode in `panels.method`, as two options, and the length in `panels.grid`.
static void addFixedLength(frmBHDesign &window, PageColumn *column, BoreholePanels &panels)
{
    BoreholeDocument &document = window.document();
    const auto fixed = [&document] { return document.fixedLengthMode; };
    const auto designDay = [&document] { return document.timeModeValue == TimeMode::DesignDay; };
    const FieldValue isLengthFixed{fixed, [&window](bool on) { chooseFixedLength(window, on); }};
    const FieldValue length{
        [&document] { return document.fixedLengthMode ? document.fixedBoreLength : requiredBoreLength(document); },
        [&document](double typed) { setTypedBoreLength(document, typed); }};

    constexpr double usualLength = 300; // ft

    Rows rows(window.fields, column, "PAFrame(2)", Text::FixedLengthMode);
    rows.check("PAFixedLengthModeCheck", Text::OnOff, isLengthFixed)
        .enabledWhile(designDay); // simulations need a fixed length
    const Row lengthRow =
        rows.number("PASeparationText(2)", document.energyPileMode ? Text::EnergyPileLength : Text::BoreholeLength,
                    length, upTo(quantity::length, 10000).outOfRangeBecomes(usualLength))
            .editableWhile(fixed);

    const QList<ListEntry> modes{{true, Text::FixedLength}, {false, Text::FixedTemperature}};
    const Row options = panels.method.optionColumn("PALengthModeOption", modes, isLengthFixed);
    Row fixedTemperature = options[1];
    fixedTemperature.enabledWhile(designDay);
    panels.grid.repeat("PASeparationText(3)", lengthRow);
}

static QWidget *gridButtons(frmBHDesign &window, const Condition &hasFile)
{
    BoreholeDocument &document = window.document();
    auto *place = new QWidget;
    auto *grid = new QGridLayout(place);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setSpacing(8);
    const auto addCommand = [&](const QString &name, Text text, const std::function<void()> &work) {
        QPushButton *made = button(name, GetResString(text));
        grid->addWidget(made, grid->count() / 2, grid->count() % 2);
        return window.fields.onClick(made, work);
    };

    addCommand("PAGridCommand(0)", Text::SelectGridFile, [&window] { selectGridFile(window); });
    addCommand("PAGridCommand(1)", Text::ShowGrid, [&window] { showGridPointsDialog(window); }).enabledWhile(hasFile);
    addCommand("PAGridCommand(3)", Text::CreateGridFile, [&window] { createGridFile(window); });
    addCommand("PAGridCommand(2)", Text::Clear, [&document] { stopUsingGridFile(document); }).enabledWhile(hasFile);
    QPushButton *builder = button("PAGridBuilderCommand", GetResString(Text::GridBuilder));
    window.shell().connectButtonToCommand(builder, "mnuGridBuilder");
    grid->addWidget(builder, grid->rowCount(), 0, 1, 2);
    return place;
}

// Adds the section for a grid file, which has the positions of the bores in place of a rectangular pattern.
static void addGridFileControls(frmBHDesign &window, PageColumn *column, Rows &panel)
{
    BoreholeDocument &document = window.document();
    const auto hasFile = [&document] { return document.useExternalGridFile; };
    // Residential mode hides the section for grid files, unless the design uses such a file.
    const auto shown = [&window, hasFile] { return window.commercial() || hasFile(); };
    const auto useFile = [&window, &document](bool on) { on ? selectGridFile(window) : stopUsingGridFile(document); };
    const auto name = [&document] {
        return document.useExternalGridFile ? gridFileTitle(document) : GetResString(Text::NoFile);
    };

    Rows rows(window.fields, column, "PAFrame(3)", Text::GridFile);
    rows.shownWhile(shown);
    const Row use = rows.check("PAUseExternalFileCheck(0)", Text::UseExternalFile, {hasFile, useFile});
    const Row file = rows.wide(window.fields.output(textBox("PAFileNameText(0)"), name));
    rows.section()->wide(gridButtons(window, hasFile));

    // The command panel repeats the check box and the file's name.
    QLabel *shortName = mutedLabel("PAFileNameText(1)");
    shortName->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    shortName->setAlignment(Qt::AlignRight);
    panel.section()->addAtEdges(use.again(checkBox("PAUseExternalFileCheck(1)", GetResString(Text::UseExternalFile)))
                                    .shownWhile(shown),
                                file.again(shortName).shownWhile(shown));
}

void addPatternTab(frmBHDesign &window, BoreholePanels panels)
{
    Page *page = window.addTab(Text::Pattern);
    addArrangement(window, page->left(), panels.grid);
    addFixedLength(window, page->right(), panels);
    addGridFileControls(window, page->right(), panels.grid);
}
