#include "HeatPumpPane.h"

#include "LoadsModel.h"
#include "LoadsRules.h"
#include "SeriesChoice.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/heatpumps/CatalogueFile.h"
#include "platform/Dialogs.h"
#include "ui/base/Rows.h"

#include <QComboBox>
#include <QListWidget>

using modResource::GetResString;

// Adds the boxes for the temperatures at which air or water enters heat pumps of this type on the building's side. An
// entry of 0 means that no temperature is given. The rule of the box replaces it by the usual one.
static void addLoadTemperatures(Rows &rows, const ControlNames &boxes, const Sides<Text> &captions, LoadsModel &model,
                                PumpType type)
{
    const Sides<double> usual = designLoadTemp(LoadsDocument(), type); // those of a new document
    for (const Side side : {cooling, heating}) {
        const auto value = [&model, type, side] {
            LoadsDocument &loads = model.document();
            return &(type == waterToAir ? loads.inletLoadAirTemp : loads.inletLoadWaterTemp)[side];
        };
        rows.number(boxes[side], captions[side], value, rules::designLoadTemp(usual[side]))
            .inColourOf(side)
            .onFinished([&model, value, usual = usual[side]] {
                // In metric units, the rule replaces a typed 0, which is 32 °F. So 32 °F is replaced in English units,
                // too: the same temperature must have the same effect in both.
                constexpr double zeroCelsiusInFahrenheit = 32;
                if (*value() == zeroCelsiusInFahrenheit)
                    *value() = usual;
                applyDesignLoadTemp(model.document());
            });
    }
}

HeatPumpPane::HeatPumpPane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *conditions)
    : Page("HPFrame(0)", 1), m_model(model), m_series(new SeriesChoice("HPManufacturerCombo", "HPSeriesCombo", this)),
      HPPumpList(new QListWidget)
{
    setParent(window);
    left()->add(conditions);

    Section *choice = left()->section("HPFrame(1)", GetResString(Text::SelectManufacturerAndSeries));
    choice->row(caption({}, Text::ManufacturerCaption), m_series->maker);
    choice->row(caption({}, Text::SeriesCaption), m_series->series);
    Section *pumps = left()->section("HPFrame(3)", GetResString(Text::PumpsAvailableInThisSeries));
    HPPumpList->setObjectName("HPPumpList");
    pumps->wide(HPPumpList, 1);
    connect(m_series, &SeriesChoice::picked, this, [this] {
        if (const auto place = m_series->place())
            m_model.document().activeSeries = seriesKey(m_model.catalogue(), *place);
        showCatalogue();
        emit seriesPicked();
    });

    Rows loads(fields, left(), "HPFrame(2)", Text::DesignInletLoadTemperatures);
    loads.section()->wide(mutedLabel("HPFrame(4)", GetResString(Text::InletAirTemperatures)));
    addLoadTemperatures(loads, "HPLoadInletText", textList::airSideCaptions, model, waterToAir);
    loads.section()->wide(mutedLabel("HPFrame(5)", GetResString(Text::EnteringWaterTemperatures)));
    addLoadTemperatures(loads, {"HPLoadInletText", 2}, textList::sideCaptions, model, waterToWater);
}

void HeatPumpPane::showCatalogue()
{
    m_series->show(m_model.catalogue(), m_model.activeSeries());
    HPPumpList->clear();
    runAndShowError([this] { HPPumpList->addItems(m_model.pumpNamesOrThrow(m_model.activeSeries())); });
}
