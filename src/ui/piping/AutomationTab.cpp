/*
 * Builds a set of inner tabs whose boxes are tied straight to the document: the module pages to
 * `presets`, the last page to `availablePipeSizes`. Each module page reuses ModuleForm, set up for
 * a preset. The fields keep pointers into the document, so the document must outlive them.
 */
#include "AutomationTab.h"

#include "ModuleForm.h"

#include "core/base/TextLists.h"
#include "core/piping/PipingDocument.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QTabWidget>

using modResource::GetResString;

static Page *presetPage(FieldSet &fields, ModuleKind kind, ModuleSettings &preset)
{
    auto *page = new Page;
    const ModuleForm form(fields, kind, preset, ModuleForm::Purpose::Preset);
    form.addOutletBoxes(page->left());
    form.addRunoutBoxes(page->right());
    form.addReturnStyleList(page->right());
    return page;
}

// Returns the page with a check box for each pipe size that Auto-Size can choose.
static Page *pipeSizePage(FieldSet &fields, PipingDocument &document)
{
    constexpr int sizesInAColumn = 8;
    auto *list = new QWidget;
    list->setObjectName("lsvPipeSizes");
    auto *grid = new QGridLayout(list);
    grid->setContentsMargins(0, 0, 0, 0);
    for (int size = 0; size < listedPipeSizeCount; ++size) {
        const QString name = 'K' + QString::number(size);
        QCheckBox *tick = checkBox(name);
        // The same index picks the text in both unit systems and the flag in the document, so the
        // three arrays must keep the same order.
        fields.output(tick, byUnits(textList::metricPipeSizes[size], textList::englishPipeSizes[size]));
        fields.bind(tick, &document.availablePipeSizes[size]);
        // Fills the grid column by column: with 8 sizes in a column, size 10 goes to row 2 of
        // column 1.
        grid->addWidget(tick, size % sizesInAColumn, size / sizesInAColumn);
    }

    auto *page = new Page;
    page->left()->section("lblGHXTitle(9)", GetResString(Text::ListOfAvailablePipeSizes))->wide(list);
    return page;
}

QWidget *automationTab(FieldSet &fields, PipingDocument &document)
{
    auto *tabs = new QTabWidget;
    tabs->setObjectName("AUTabs");
    for (const ModuleKind kind : moduleKinds)
        tabs->addTab(presetPage(fields, kind, document.presets[kind]), moduleKindName(kind));
    tabs->addTab(pipeSizePage(fields, document), GetResString(Text::PipeSizes));

    auto *page = new QWidget;
    auto *column = new QVBoxLayout(page);
    column->setContentsMargins(16, 16, 16, 16);
    auto *presets = new Section("lblPipingTitle(0)", GetResString(Text::AutomationPresets));
    presets->wide(tabs, 1);
    column->addWidget(presets);
    return page;
}
