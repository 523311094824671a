#include "HorizontalTabs.h"
#include "frmHZDesign.h"

#include "core/design/DesignQuantities.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/horizontal/TrenchRules.h"
#include "ui/base/Caption.h"
#include "ui/base/Steppers.h"

static constexpr FieldRule trenchesRule = countTo(1000);

static void addTrenchLayout(frmHZDesign &window, PageColumn *column, Rows &panel)
{
    HorizontalDocument &document = window.document();
    Rows layout(window.fields, column, "PAFrame(1)", Text::TrenchLayout);
    const Row trenches = layout.stepped("PASeparationText(6)", Text::Number, &document.numberOfTrenches, trenchesRule)
                             .onEachChange(window.ruleEvent(applyTrenchCount))
                             .editableWhile([&document] { return !document.fixedLengthMode; });
    panel.row(Text::TrenchNumber, trenches.again(new StepBox("PASeparationText(7)", 1, int(trenchesRule.high))));

    const auto addMeasure = [&](TrenchMeasure measure, Text caption, const FieldRule &rule) {
        const Row row =
            layout.number(elementName("PASeparationText", measure), caption, &document.trenchDimension[measure], rule)
                .onFinished(window.ruleEvent([measure](auto &design) { return applyTrenchMeasure(design, measure); }));
        panel.repeat(elementName("PASeparationText", measure + 3), row);
    };
    addMeasure(trenchSeparation, Text::Separation, upTo(quantity::trenchLayout, 1000).otherwise(15));
    addMeasure(trenchDepth, Text::Depth, upTo(quantity::trenchLayout, 1000).otherwise(6));
    addMeasure(trenchWidth, Text::Width, upTo(quantity::inches, 1000).otherwise(8));
}

static void addFixedArea(frmHZDesign &window, PageColumn *column, HorizontalPanels &panels)
{
    HorizontalDocument &document = window.document();
    const auto fixed = [&document] { return document.fixedLengthMode; };
    const FieldValue mode{fixed, [&window](bool on) { window.setFixedArea(on); }};
    const FieldRule rule = upTo(quantity::length, 100000).otherwise(300);
    const auto total = [&document](Units units) {
        const double area = document.area();
        return quantity::fieldArea.text(area, units) + ' ' + quantity::fieldArea.unit(units);
    };

    panels.method.optionColumn("PALengthModeOption",
                               QList<ListEntry>{{true, Text::FixedArea}, {false, Text::FixedTemperature}}, mode);
    Rows area(window.fields, column, "PAFixedAreaFrame", Text::FixedAreaMode);
    area.check("PAFixedLengthModeCheck", Text::OnOff, mode);
    const auto addMeasure = [&](FieldMeasure measure, Text caption) {
        const Row row =
            area.number(elementName("PAFixedAreaText", measure), caption, &document.fieldArea[measure], rule)
                .onFinished([&document, measure] { fitPipesToTypedFieldArea(document, measure); });
        panels.area.repeat(elementName("PAFixedAreaText", measure + 2), row);
        return row;
    };
    addMeasure(acrossTrenches, Text::Length);
    addMeasure(alongTrench, Text::Width).editableWhile(fixed);
    area.note("PATotalAreaLabel(1)", Text::TotalArea, total);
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
