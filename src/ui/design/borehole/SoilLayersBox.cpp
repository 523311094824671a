/*
 * Shows the soil layers in a table, with boxes below it for the selected layer. The document's
 * vector holds the data; each fields.show() fills the table from it again, and a change of the
 * selection calls fields.show() in turn. The handlers look up the selected layer anew each time.
 * After an entry, they pass the layer's former state to updateSoilAverages, so this state must be
 * copied or rebuilt before the call.
 */
#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/design/borehole/SoilLayers.h"
#include "ui/base/Table.h"

#include <QAbstractButton>
#include <algorithm>

using modResource::GetResString;

constexpr int soilOfTheUser = 0; // the ID of the soil whose properties the user types

// The list is made at the first call and kept until the program ends, so references to its soils
// stay valid.
static const std::vector<Soil> &soils()
{
    static const std::vector<Soil> all = modSoils::InitSoilList();
    return all;
}

static QList<ListEntry> offeredSoils()
{
    QList<ListEntry> offered;
    for (const Soil &soil : soils()) {
        // The user's own soil is kept whatever its conductivity is, because its properties are
        // typed later.
        if (soil.ID == soilOfTheUser || soil.thermalConductivity > 0) // leaves out soils without known properties
            offered.append({soil.ID, soil.name});
    }
    return offered;
}

// Shortens "Thermal Conductivity" to "Conductivity", so that it fits above a narrow column.
static QString lastWord(Text text)
{
    // The index -1 counts from the end. A text without a space comes back whole.
    return GetResString(text).section(' ', -1);
}

static void showLayers(Table *list, const std::vector<SoilLayer> &layers, Units units)
{
    // The heads are set each time, because they contain the units, which may have changed.
    list->setHeads({GetResString(Text::Layer), GetResString(Text::Thickness) + '\n' + quantity::length.unit(units),
                    lastWord(Text::ThermalConductivity) + '\n' + quantity::conductivity.unit(units),
                    lastWord(Text::ThermalDiffusivity) + '\n' + quantity::diffusivity.unit(units)});
    QList<QStringList> rows;
    for (const SoilLayer &layer : layers)
        rows.append({layer.name, quantity::length.text(layer.thickness, units),
                     quantity::conductivity.text(layer.soilType.thermalConductivity, units),
                     quantity::diffusivity.text(layer.soilType.thermalDiffusivity, units)});
    list->setRows(rows);
    // The window shows all values again when a row is selected. This function is then called once more, and finds a
    // selected row.
    if (list->selectedRow() < 0 && !rows.isEmpty())
        list->selectRow(0);
}

// Adds a layer without a thickness. The averages of the soil don't change before the user enters one.
static void addLayerAndFocusName(frmBHDesign &window, Table *list, QLineEdit *name)
{
    std::vector<SoilLayer> &layers = window.document().soilLayers;
    layers.emplace_back();
    // The new layer is already counted: after two layers, the third gets the number 3.
    layers.back().name = GetResString(Text::Layer) + ' ' + QString::number(layers.size());
    // The table must have the new row before it can be selected. The name box gets the focus last,
    // with its text selected, so that typing replaces the suggested name.
    window.fields.show();
    list->selectRow(int(layers.size()) - 1);
    name->setFocus();
    name->selectAll();
}

static void removeLayer(frmBHDesign &window, Table *list)
{
    // The row is read before the table is filled again, which may change the selection.
    const int row = list->selectedRow();
    removeSoilLayer(window.document(), row);
    window.fields.show();
    // Selects the layer that moved up, or the new last one. Of three layers, removing row 0
    // selects row 0, and removing row 2 gives min(2, 1) = 1. After the only layer is removed, the
    // result is -1, which is no row.
    list->selectRow(std::min(row, int(window.document().soilLayers.size()) - 1));
}

// This function and the next two return references, so that addNumber can use the same function to
// bind a box to the layer and to put a former number into a copy.
static double &thickness(SoilLayer &layer)
{
    return layer.thickness;
}

static double &conductivity(SoilLayer &layer)
{
    return layer.soilType.thermalConductivity;
}

static double &diffusivity(SoilLayer &layer)
{
    return layer.soilType.thermalDiffusivity;
}

void addSoilLayers(frmBHDesign &window, PageColumn *column)
{
    std::vector<SoilLayer> &layers = window.document().soilLayers;
    FieldSet &fields = window.fields;
    auto *list = new Table("SOLayerList");
    list->setFixedHeight(list->fontMetrics().height() * 9);
    fields.onShow([&window, &layers, list] { showLayers(list, layers, window.units()); });
    QObject::connect(list, &Table::itemSelectionChanged, &window, [&fields] {
        // A pending entry must be settled first, because showing the fields fills the boxes again.
        fields.acceptOrUndoEntryInFocusedBox();
        fields.show();
    });
    // Don't keep the pointer: adding or removing a layer can move the others in memory. The check
    // against the size matters while the table still has more rows than the vector, as between a
    // removal and the next show.
    const auto layer = [&layers, list]() -> SoilLayer * { // the selected one, or null
        const int row = list->selectedRow();
        return row >= 0 && row < int(layers.size()) ? &layers[size_t(row)] : nullptr;
    };
    const auto soil = [layer] { return layer() ? &layer()->soilType : nullptr; };
    // Only the user's own soil has editable properties. Without a selected layer, this is false.
    const auto typed = [soil] { return soil() && soil()->ID == soilOfTheUser; };
    // Call this after an entry for the selected layer. `before` is the layer as it was.
    const auto updateAverages = [&window, list](const SoilLayer &before) {
        updateSoilAverages(window.document(), list->selectedRow(), before);
    };

    Rows rows(fields, column, "SOLayerFrame", Text::SoilLayerCalculator);
    rows.shownWhile(window.commercial);
    rows.section()->wide(list);
    auto *name = rows.text("SOLayerText(0)", Text::Layer, at(layer, &SoilLayer::name)).as<QLineEdit>();
    const Row soilList = rows.list("SOLayerSoilCombo", Text::LayerSoilType, offeredSoils(),
                                   {[soil] { return soil() ? std::optional(soil()->ID) : std::nullopt; },
                                    [layer, updateAverages](int chosenID) {
                                        // A full copy, because the next line replaces all
                                        // properties of the soil at once.
                                        const SoilLayer before = *layer();
                                        // The offered IDs come from soils(), so the search always
                                        // finds one. The layer gets its own copy of the soil, and
                                        // typing in the boxes leaves the list unchanged.
                                        layer()->soilType = *std::ranges::find(soils(), chosenID, &Soil::ID);
                                        updateAverages(before);
                                    }});
    // Adds a box for a number of the selected layer. `numberOf` returns this number of a layer.
    const auto addNumber = [&](const QString &control, const Wording &caption, double &(*numberOf)(SoilLayer &),
                               const FieldRule &rule) {
        const auto place = [layer, numberOf] { return layer() ? &numberOf(*layer()) : nullptr; };
        return rows.number(control, caption, place, rule).onFinished([layer, numberOf, updateAverages](double former) {
            // The layer already has the new number here, so its former state is rebuilt from a
            // copy. If a thickness goes from 10 to 25, the layer has 25 and `before` has 10, with
            // everything else equal.
            SoilLayer before = *layer();
            numberOf(before) = former;
            updateAverages(before);
        });
    };
    QWidget *thicknessBox = addNumber("SOLayerText(1)", Text::Thickness, thickness, amountTo(quantity::length, 10000));
    QWidget *conductivityBox = addNumber("SOLayerText(2)", lastWord(Text::ThermalConductivity) + ':', conductivity,
                                         amountTo(quantity::conductivity, 1000))
                                   .editableWhile(typed);
    QWidget *diffusivityBox = addNumber("SOLayerText(3)", lastWord(Text::ThermalDiffusivity) + ':', diffusivity,
                                        amountTo(quantity::diffusivity, 1000))
                                  .editableWhile(typed);
    // The boxes are in the order of the table's columns.
    list->focusOnDoubleClick({name, thicknessBox, conductivityBox, diffusivityBox}, soilList.as<QComboBox>());
    rows.button("SOLayerCommand(0)", Text::AddLayer,
                [&window, list, name] { addLayerAndFocusName(window, list, name); });
    // After a removal, another layer is selected at once, so the second click of a double click
    // would remove that one too.
    ignoreSecondClick(
        rows.button("SOLayerCommand(1)", Text::RemoveLayer, [&window, list] { removeLayer(window, list); })
            .enabledWhile([layer] { return layer() != nullptr; })
            .as<QAbstractButton>());
}
