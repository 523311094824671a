/*
 * Builds the tab for the layout of a horizontal field and repeats its inputs in the command panel
 * beside the tabs. addArrangementTab picks the sections, for an energy slab or for trenches, and
 * hands the helpers a column and the panel sections for the repeated rows. The boxes are bound to
 * fields of the window's document, and their handlers then apply the layout rules to that same
 * document. The choice between fixed area and fixed temperatures, held in fixedLengthMode, decides
 * which boxes can be edited.
 */
#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/design/DesignQuantities.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/base/Caption.h"
#include "ui/base/Steppers.h"

// Also sets the upper end of the step box in the command panel, so both boxes for the count share
// one limit.
static constexpr FieldRule trenchCountRule = countTo(1000);

// Adds the section for the number and the measures of the trenches. The command panel repeats all of its rows.
static void addTrenchLayout(frmHZDesign &window, PageColumn *column, Rows &panel)
{
    HorizontalDocument &document = window.document();
    Rows layout(window.fields, column, "PAFrame(1)", Text::TrenchLayout);
    // The rules run at each change of the count, but for the measures below only when an entry is
    // finished. With a fixed area, the count can't be edited.
    const Row trenches =
        layout.stepped("PASeparationText(6)", Text::Number, &document.numberOfTrenches, trenchCountRule)
            .onEachChange([&window, &document] { window.showNotices(applyTrenchCount(document)); })
            .editableWhile([&document] { return !document.fixedLengthMode; });
    // The handler runs long after this function has returned, so it holds its own copy of
    // `measure`. A reference would dangle.
    const auto addMeasure = [&](TrenchMeasure measure, Text caption, const FieldRule &rule) {
        return layout
            .number(elementName("PASeparationText", measure), caption, &document.trenchDimension[measure], rule)
            .onFinished([&window, &document, measure] { window.showNotices(applyTrenchMeasure(document, measure)); });
    };
    const Row separation =
        addMeasure(trenchSeparation, Text::Separation, upTo(quantity::trenchLayout, 1000).outOfRangeBecomes(15));
    const Row depth = addMeasure(trenchDepth, Text::Depth, upTo(quantity::trenchLayout, 1000).outOfRangeBecomes(6));
    // The width has its own quantity, inches, unlike the separation and the depth. An entry of
    // 1200 is above the limit of 1000 and becomes 8.
    const Row width = addMeasure(trenchWidth, Text::Width, upTo(quantity::inches, 1000).outOfRangeBecomes(8));

    panel.row(Text::TrenchNumber, trenches.again(new StepBox("PASeparationText(7)", 1, int(trenchCountRule.high))));
    panel.repeat("PASeparationText(3)", separation);
    panel.repeat("PASeparationText(4)", depth);
    panel.repeat("PASeparationText(5)", width);
}

// Adds the section for the size of the field. The user fixes either this area or the fluid temperatures. With fixed
// temperatures, the calculation finds how long the trenches must be, and only the extent across them can be entered.
// The command panel beside the tabs repeats these boxes.
static void addFixedArea(frmHZDesign &window, PageColumn *column, HorizontalPanels &commandPanel)
{
    HorizontalDocument &document = window.document();
    const auto isAreaFixed = [&document] { return document.fixedLengthMode; };
    // The check box and the option buttons in the command panel share this value, so they can't
    // disagree. A change goes through setFixedArea instead of being written straight into the
    // document.
    const FieldValue areaFixed{isAreaFixed, [&window](bool fixed) { window.setFixedArea(fixed); }};
    // For example, an entry of 250000 becomes 300.
    constexpr double highest = 100000, insteadOfImpossible = 300; // ft
    const auto total = [&document](Units units) {
        const double area = document.area();
        return quantity::fieldArea.text(area, units) + ' ' + quantity::fieldArea.unit(units);
    };

    Rows area(window.fields, column, "PAFixedAreaFrame", Text::FixedAreaMode);
    area.check("PAFixedLengthModeCheck", Text::OnOff, areaFixed);
    const auto addMeasure = [&](FieldMeasure measure, Text caption) {
        return area
            .number(elementName("PAFixedAreaText", measure), caption, &document.fieldArea[measure],
                    upTo(quantity::length, highest).outOfRangeBecomes(insteadOfImpossible))
            .onFinished([&document, measure] { storeTypedFieldAreaAndFitPipes(document, measure); });
    };
    // The length of the field is measured across the trenches, and its width along them.
    const Row length = addMeasure(acrossTrenches, Text::Length);
    // Unlike the length, the width is locked while the temperatures are fixed, because the
    // calculation then finds it.
    const Row width = addMeasure(alongTrench, Text::Width).editableWhile(isAreaFixed);
    area.note("PATotalAreaLabel(1)", Text::TotalArea, total);

    const QList<ListEntry> methods{{true, Text::FixedArea}, {false, Text::FixedTemperature}};
    commandPanel.method.optionColumn("PALengthModeOption", methods, areaFixed);
    commandPanel.area.repeat("PAFixedAreaText(2)", length);
    commandPanel.area.repeat("PAFixedAreaText(3)", width);
}

static void addPredictionTime(frmHZDesign &window, PageColumn *column)
{
    Rows time(window.fields, column, "PAFrame(4)", Text::ModelingTimePeriod);
    time.shownWhile(window.commercial);
    // An entry of 150 is above 100 years and becomes 10.
    const Row years = time.number("PATimeText(0)", Text::PredictionTime, &window.document().numberOfYears,
                                  upTo(quantity::years, 100).outOfRangeBecomes(10));
    window.calculations().repeat("PATimeText(1)", years);
}

void addArrangementTab(frmHZDesign &window, HorizontalPanels panels)
{
    Page *page = window.addTab(Text::Configuration);
    // Read once, while the tab is built: a later change of the mode would not exchange the
    // sections.
    if (window.document().energySlabMode) {
        addSlab(window, page->left(), panels.field);
        addPredictionTime(window, page->left());
        addFixedArea(window, page->right(), panels);
    } else {
        addTrenchLayout(window, page->left(), panels.field);
        addFixedArea(window, page->left(), panels);
        addPredictionTime(window, page->left());
        addPipeConfiguration(window, page->right());
    }
}
