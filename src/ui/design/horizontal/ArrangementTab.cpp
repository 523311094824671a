#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/design/DesignQuantities.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/base/Caption.h"
#include "ui/base/Steppers.h"

static constexpr FieldRule trenchCountRule = countTo(1000);

// Adds the section for the number and the measures of the trenches. The command panel repeats all of its rows.
static void addTrenchLayout(frmHZDesign &window, PageColumn *column, Rows &panel)
{
    HorizontalDocument &document = window.document();
    Rows layout(window.fields, column, "PAFrame(1)", Text::TrenchLayout);
    const Row trenches =
        layout.stepped("PASeparationText(6)", Text::Number, &document.numberOfTrenches, trenchCountRule)
            .onEachChange([&window, &document] { window.showNotices(applyTrenchCount(document)); })
            .editableWhile([&document] { return !document.fixedLengthMode; });
    const auto addMeasure = [&](TrenchMeasure measure, Text caption, const FieldRule &rule) {
        return layout
            .number(elementName("PASeparationText", measure), caption, &document.trenchDimension[measure], rule)
            .onFinished([&window, &document, measure] { window.showNotices(applyTrenchMeasure(document, measure)); });
    };
    const Row separation =
        addMeasure(trenchSeparation, Text::Separation, upTo(quantity::trenchLayout, 1000).otherwise(15));
    const Row depth = addMeasure(trenchDepth, Text::Depth, upTo(quantity::trenchLayout, 1000).otherwise(6));
    const Row width = addMeasure(trenchWidth, Text::Width, upTo(quantity::inches, 1000).otherwise(8));

    panel.row(Text::TrenchNumber, trenches.again(new StepBox("PASeparationText(7)", 1, int(trenchCountRule.high))));
    panel.repeat("PASeparationText(3)", separation);
    panel.repeat("PASeparationText(4)", depth);
    panel.repeat("PASeparationText(5)", width);
}

// Adds the section for the size of the field. In Fixed Area mode, the user fixes this size. Otherwise the calculation
// finds how long the trenches must be, and only the extent across them can be entered.
static void addFixedArea(frmHZDesign &window, PageColumn *column, HorizontalPanels &panels)
{
    HorizontalDocument &document = window.document();
    const auto fixed = [&document] { return document.fixedLengthMode; };
    const FieldValue mode{fixed, [&window](bool on) { window.setFixedArea(on); }};
    const auto total = [&document](Units units) {
        const double area = document.area();
        return quantity::fieldArea.text(area, units) + ' ' + quantity::fieldArea.unit(units);
    };

    Rows area(window.fields, column, "PAFixedAreaFrame", Text::FixedAreaMode);
    area.check("PAFixedLengthModeCheck", Text::OnOff, mode);
    const auto addMeasure = [&](FieldMeasure measure, Text caption) {
        return area
            .number(elementName("PAFixedAreaText", measure), caption, &document.fieldArea[measure],
                    upTo(quantity::length, 100000).otherwise(300))
            .onFinished([&document, measure] { storeTypedFieldAreaAndFitPipes(document, measure); });
    };
    // The length of the field is measured across the trenches, and its width along them.
    const Row length = addMeasure(acrossTrenches, Text::Length);
    const Row width = addMeasure(alongTrench, Text::Width).editableWhile(fixed);
    area.note("PATotalAreaLabel(1)", Text::TotalArea, total);

    panels.method.optionColumn("PALengthModeOption",
                               QList<ListEntry>{{true, Text::FixedArea}, {false, Text::FixedTemperature}}, mode);
    panels.area.repeat("PAFixedAreaText(2)", length);
    panels.area.repeat("PAFixedAreaText(3)", width);
}

static void addPredictionTime(frmHZDesign &window, PageColumn *column)
{
    Rows time(window.fields, column, "PAFrame(4)", Text::ModelingTimePeriod);
    time.shownWhile(window.commercial);
    const Row years = time.number("PATimeText(0)", Text::PredictionTime, &window.document().numberOfYears,
                                  upTo(quantity::years, 100).otherwise(10));
    window.calculations().repeat("PATimeText(1)", years);
}

void addArrangementTab(frmHZDesign &window, HorizontalPanels panels)
{
    Page *page = window.addTab(Text::Configuration);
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
