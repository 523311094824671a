#include "SurfaceWaterTabs.h"
#include "frmSWDesign.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/design/surfacewater/PipingRules.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"

#include <QComboBox>

using modResource::GetResString;

static void seasonHeads(Section *section, const char *name)
{
    section->heads(sideHead(element(name, 0), 0, GetResString(Text::Summer)),
                   sideHead(element(name, 1), 1, GetResString(Text::Winter)));
}

// The water stays colder than the fluid that cools, warmer than the fluid that heats.
static void keepApart(frmSWDesign &window, int side)
{
    SurfaceWaterDocument &document = window.document();
    const auto notice = limitWaterTemperature(document, side);
    if (!notice)
        return;
    double &temperature = document.loopWaterTemperature[side];
    temperature = quantity::temperature.rounded(temperature, window.units());
    window.markCalculationStale();
    window.fields.show();
    message(*notice);
}

static void addTemperatures(frmSWDesign &window, PageColumn *column)
{
    Section *circuits = column->section("WALoopTempFrame", GetResString(Text::WaterTemperaturesAtCircuitDepth));
    seasonHeads(circuits, "WALoopTempLabel");
    circuits->twin(label("WACircuitLabel", GetResString(Text::Circuit) + ':'), numberBox("WALoopTempText(0)", 0),
                   numberBox("WALoopTempText(1)", 1), unitLabel("WALoopTempUnitsLabel(0)"));
    Section *headers = column->section("WAHeaderTempFrame", GetResString(Text::WaterTemperaturesAtHeaderDepth));
    seasonHeads(headers, "WAHeaderTempLabel");
    for (const int level : {0, 1})
        headers->twin(label(element("WAHeaderFrame", level), GetResString(textList::headerLevels[level]) + ':'),
                      numberBox(element("WAHeaderTempText", 2 * level), 0),
                      numberBox(element("WAHeaderTempText", 2 * level + 1), 1),
                      unitLabel(element("WAHeaderTempUnitsLabel", 2 * level)));

    SurfaceWaterDocument &document = window.document();
    FieldSet &fields = window.fields;
    for (const int side : {cooling, heating}) {
        fields.bind({element("WALoopTempText", side)},
                    [&document, side] { return &document.loopWaterTemperature[side]; },
                    {.quantity = &quantity::temperature, .low = 0, .high = 212, .outside = side == cooling ? 46 : 39.2,
                     .empty = 32, .leadingNumber = true},
                    {.left = [&window, side] { keepApart(window, side); }});
        for (const int level : {0, 1})
            fields.bind(
                {element("WAHeaderTempText", 2 * level + side)},
                [&document, level, side] { return &document.headers[size_t(level)].headerWaterTemperature[side]; },
                {.quantity = &quantity::temperature, .low = 0, .high = 212, .outside = side == cooling ? 70.0 : 35.0,
                 .empty = 32});
    }
    fields.unit({"WALoopTempUnitsLabel(0)", "WAHeaderTempUnitsLabel(0)", "WAHeaderTempUnitsLabel(2)"},
                quantity::temperature);
    fields.visible({"WAHeaderTempFrame"}, [&window] { return !window.residential(); });
}

void addWaterTab(frmSWDesign &window)
{
    Page *page = window.addTab(Text::SurfaceWater);
    addTemperatures(window, page->left());

    const QStringList kinds = modResource::GetResStrings(textList::waterTypes);
    Section *details = page->right()->section("WADetailsFrame", GetResString(Text::DetailsReferenceOnly));
    details->row(label("WASurfaceWaterTypeLabel", GetResString(Text::SurfaceWaterType)),
                 listBox("WASurfaceWaterTypeCombo", kinds));
    details->row(label("WASurfaceAreaLabel", GetResString(Text::SurfaceArea)), numberBox("WASurfaceAreaText"),
                 unitLabel("WASurfaceAreaUnitsLabel"));
    details->row(label("WALoopPipeDepthLabel", GetResString(Text::CircuitPipeDepth)), numberBox("WALoopPipeDepthText"),
                 unitLabel("WALoopPipeDepthUnitsLabel"));

    static constexpr Quantity area{0, 0.09294, "######0", "######0.0", Text::SquareFeet, Text::SquareMetres};
    SurfaceWaterDocument &document = window.document();
    FieldSet &fields = window.fields;
    fields.bind({"WASurfaceWaterTypeCombo"}, [&document] { return &document.surfaceWaterType; }, {.marksStale = false});
    fields.bind({"WASurfaceAreaText"}, [&document] { return &document.surfaceArea; }, fromZero(area),
                {.marksStale = false});
    fields.unit({"WASurfaceAreaUnitsLabel"}, area);
    fields.bind({"WALoopPipeDepthText"}, [&document] { return &document.loopPipeDepth; }, fromZero(quantity::length),
                {.marksStale = false});
    fields.unit({"WALoopPipeDepthUnitsLabel"}, quantity::length);
}
