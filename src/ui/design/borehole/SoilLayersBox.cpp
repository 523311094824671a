#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/design/borehole/SoilLayers.h"
#include "ui/base/Table.h"

#include <QAbstractButton>

using modResource::GetResString;

constexpr int soilOfTheUser = 0; // the ID of the soil whose properties the user types

static const std::vector<Soil> &soils()
{
    static const std::vector<Soil> all = modSoils::InitSoilList();
    return all;
}

static QList<ListEntry> offeredSoils()
{
    QList<ListEntry> offered;
    for (const Soil &soil : soils()) {
        if (soil.ID == soilOfTheUser || soil.thermalConductivity > 0) // leaves out soils without known properties
            offered.append({soil.ID, soil.name});
    }
    return offered;
}

static QString lastWord(Text text)
{
    return GetResString(text).section(' ', -1);
}

static void showLayers(Table *list, const std::vector<SoilLayer> &layers, Units units)
{
    list->setHeads({GetResString(Text::Layer), GetResString(Text::Thickness) + '\n' + quantity::length.unit(units),
                    lastWord(Text::ThermalConductivity) + '\n' + quantity::conductivity.unit(units),
                    lastWord(Text::ThermalDiffusivity) + '\n' + quantity::diffusivity.unit(units)});
    QList<QStringList> rows;
    for (const SoilLayer &layer : layers)
        rows.append({layer.name, quantity::length.text(layer.thickness, units),
                     quantity::conductivity.text(layer.soilType.thermalConductivity, units),
                     quantity::diffusivity.text(layer.soilType.thermalDiffusivity, units)});
    list->setRows(rows);
    if (list->selectedRow() < 0 && !rows.isEmpty())
        list->selectRow(0);
}

static void addLayer(frmBHDesign &window, Table *list, QLineEdit *name)
{
    std::vector<SoilLayer> &layers = window.document().soilLayers;
    layers.emplace_back();
    layers.back().name = GetResString(Text::Layer) + ' ' + QString::number(layers.size());
    window.fields.show();
    list->selectRow(int(layers.size()) - 1);
    name->setFocus();
    name->selectAll();
}

static void removeLayer(frmBHDesign &window, Table *list)
{
    const int row = list->selectedRow();
    removeSoilLayer(window.document(), row);
    window.fields.show();
    list->selectRow(std::min(row, int(window.document().soilLayers.size()) - 1));
}

void addSoilLayers(frmBHDesign &window, PageColumn *column)
{
    std::vector<SoilLayer> &layers = window.document().soilLayers;
    FieldSet &fields = window.fields;
    auto *list = new Table("SOLayerList");
    list->setFixedHeight(list->fontMetrics().height() * 9);
    fields.onShow([&window, &layers, list] { showLayers(list, layers, window.units()); });
    QObject::connect(list, &Table::itemSelectionChanged, &window, [&fields] {
        fields.settle();
        fields.show();
    });
    const auto layer = [&layers, list]() -> SoilLayer * {
        const int row = list->selectedRow();
        return row >= 0 && row < int(layers.size()) ? &layers[size_t(row)] : nullptr;
    };
    const auto soil = [layer] { return layer() ? &layer()->soilType : nullptr; };
    const auto typed = [soil] { return soil() && soil()->ID == soilOfTheUser; };
    const auto average = [&window, list](const SoilLayer &before) {
        updateSoilAverages(window.document(), list->selectedRow(), before);
    };
    const auto averageAfter = [layer, average](double &(*number)(SoilLayer &)) {
        return [layer, average, number](double former) {
            SoilLayer before = *layer();
            number(before) = former;
            average(before);
        };
    };

    Rows rows(fields, column, "SOLayerFrame", Text::SoilLayerCalculator);
    rows.shownWhile(window.commercial);
    rows.section()->wide(list);
    auto *name = rows.text("SOLayerText(0)", Text::Layer, at(layer, &SoilLayer::name)).as<QLineEdit>();
    rows.list("SOLayerSoilCombo", Text::LayerSoilType, offeredSoils(),
              {[soil] { return soil() ? std::optional(soil()->ID) : std::nullopt; },
               [layer, average](int picked) {
                   const SoilLayer before = *layer();
                   layer()->soilType = soils()[size_t(picked)];
                   average(before);
               }});
    rows.number("SOLayerText(1)", Text::Thickness, at(layer, &SoilLayer::thickness), amountTo(quantity::length, 10000))
        .onFinished(averageAfter([](SoilLayer &layer) -> double & { return layer.thickness; }));
    rows.number("SOLayerText(2)", lastWord(Text::ThermalConductivity) + ':', at(soil, &Soil::thermalConductivity),
                amountTo(quantity::conductivity, 1000))
        .onFinished(averageAfter([](SoilLayer &layer) -> double & { return layer.soilType.thermalConductivity; }))
        .editableWhile(typed);
    rows.number("SOLayerText(3)", lastWord(Text::ThermalDiffusivity) + ':', at(soil, &Soil::thermalDiffusivity),
                amountTo(quantity::diffusivity, 1000))
        .onFinished(averageAfter([](SoilLayer &layer) -> double & { return layer.soilType.thermalDiffusivity; }))
        .editableWhile(typed);
    rows.button("SOLayerCommand(0)", Text::AddLayer, [&window, list, name] { addLayer(window, list, name); });
    ignoreSecondClick(
        rows.button("SOLayerCommand(1)", Text::RemoveLayer, [&window, list] { removeLayer(window, list); })
            .enabledWhile([layer] { return layer() != nullptr; })
            .as<QAbstractButton>());
}
