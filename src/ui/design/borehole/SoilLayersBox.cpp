#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/base/Texts.h"
#include "core/design/borehole/SoilLayers.h"
#include "ui/base/Form.h"
#include "ui/base/Table.h"

#include <QComboBox>
#include <QPushButton>

using modResource::GetResString;

void addSoilLayers(frmBHDesign &window, PageColumn *column)
{
    static const std::vector<Soil> soils = modSoils::InitSoilList();
    QStringList names;
    for (const Soil &soil : soils)
        names.append(soil.name);

    const QString conductivity = GetResString(Text::ThermalConductivity).section(' ', -1),
                  diffusivity = GetResString(Text::ThermalDiffusivity).section(' ', -1);
    auto *list = new Table("SOLayerList");
    list->setFixedHeight(list->fontMetrics().height() * 9);
    Section *frame = column->section("SOLayerFrame", GetResString(Text::SoilLayerCalculator));
    frame->wide(list);
    QLineEdit *name = textBox("SOLayerText(0)");
    frame->row(label("SOLayerLabel(0)", GetResString(Text::Layer) + ':'), name);
    frame->row(label("SOLayerSoilLabel", GetResString(Text::LayerSoilType) + ':'), listBox("SOLayerSoilCombo", names));
    frame->row(label("SOLayerLabel(1)", GetResString(Text::Thickness) + ':'), numberBox("SOLayerText(1)"),
               unitLabel("SOLayerUnitsLabel(1)"));
    frame->row(label("SOLayerLabel(2)", conductivity + ':'), numberBox("SOLayerText(2)"),
               unitLabel("SOLayerUnitsLabel(2)"));
    frame->row(label("SOLayerLabel(3)", diffusivity + ':'), numberBox("SOLayerText(3)"),
               unitLabel("SOLayerUnitsLabel(3)"));
    QPushButton *add = button("SOLayerCommand(0)", GetResString(Text::AddLayer)),
                *remove = button("SOLayerCommand(1)", GetResString(Text::RemoveLayer));
    frame->buttons({add, remove});

    BoreholeDocument &document = window.document();
    FieldSet &fields = window.fields;
    const auto layer = [&document, list]() -> SoilLayer * {
        const int row = list->selectedRow();
        return row >= 0 && row < int(document.soilLayers.size()) ? &document.soilLayers[size_t(row)] : nullptr;
    };
    const auto changed = [&window] {
        if (averageSoilLayers(window.document()))
            window.markCalculationStale();
    };
    const FieldEvents events{.changed = changed, .marksStale = false};

    fields.onShow([&window, &document, list, conductivity, diffusivity] {
        const Units units = window.units();
        list->setHeads({GetResString(Text::Layer), GetResString(Text::Thickness) + '\n' + quantity::length.unit(units),
                        conductivity + '\n' + quantity::conductivity.unit(units),
                        diffusivity + '\n' + quantity::diffusivity.unit(units)});
        QList<QStringList> rows;
        for (const SoilLayer &layer : document.soilLayers)
            rows.append({layer.name, quantity::length.text(layer.thickness, units),
                         quantity::conductivity.text(layer.soilType.thermalConductivity, units),
                         quantity::diffusivity.text(layer.soilType.thermalDiffusivity, units)});
        list->setRows(rows);
        if (list->selectedRow() < 0 && !rows.isEmpty())
            list->selectRow(0);
    });
    fields.bind({"SOLayerText(0)"}, [layer] { return layer() ? &layer()->name : nullptr; }, {.marksStale = false});
    const auto takeSoil = [layer, changed] {
        const Soil &soil = soils[size_t(layer()->soilType.ID)];
        layer()->soilType = soil;
        changed();
    };
    fields.bind({"SOLayerSoilCombo"}, [layer] { return layer() ? &layer()->soilType.ID : nullptr; },
                {.changed = takeSoil, .marksStale = false});
    fields.bind({"SOLayerText(1)"}, [layer] { return layer() ? &layer()->thickness : nullptr; },
                {.quantity = &quantity::length, .low = 0, .high = 10000, .outside = 0}, events);
    fields.bind({"SOLayerText(2)"}, [layer] { return layer() ? &layer()->soilType.thermalConductivity : nullptr; },
                {.quantity = &quantity::conductivity, .low = 0, .high = 1000, .outside = 0}, events);
    fields.bind({"SOLayerText(3)"}, [layer] { return layer() ? &layer()->soilType.thermalDiffusivity : nullptr; },
                {.quantity = &quantity::diffusivity, .low = 0, .high = 1000, .outside = 0}, events);
    fields.unit({"SOLayerUnitsLabel(1)"}, quantity::length);
    fields.unit({"SOLayerUnitsLabel(2)"}, quantity::conductivity);
    fields.unit({"SOLayerUnitsLabel(3)"}, quantity::diffusivity);
    fields.enabled({"SOLayerText(2)", "SOLayerText(3)"}, [layer] { return layer() && layer()->soilType.ID == 0; });
    fields.enabled({"SOLayerCommand(1)"}, [layer] { return layer() != nullptr; });
    fields.visible({"SOLayerFrame"}, [&window] { return !window.residential(); });

    QObject::connect(list, &Table::itemSelectionChanged, &window, [&fields] { fields.settle(); fields.show(); });
    QObject::connect(add, &QPushButton::clicked, &window, [&document, &fields, list, name, changed] {
        fields.settle();
        SoilLayer added;
        added.name = GetResString(Text::Layer) + ' ' + QString::number(document.soilLayers.size() + 1);
        document.soilLayers.push_back(added);
        changed();
        fields.show();
        list->selectRow(int(document.soilLayers.size()) - 1);
        name->setFocus();
        name->selectAll();
    });
    QObject::connect(remove, &QPushButton::clicked, &window, [&document, &fields, list, changed] {
        fields.settle();
        const int row = list->selectedRow();
        document.soilLayers.erase(document.soilLayers.begin() + row);
        changed();
        fields.show();
        list->selectRow(std::min(row, int(document.soilLayers.size()) - 1));
    });
}
