#include "HeatPumpPane.h"

#include "LoadsModel.h"
#include "LoadsRules.h"
#include "SeriesChoice.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "core/heatpumps/CatalogueFile.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/FieldSet.h"

#include <QComboBox>
#include <QListWidget>

using modResource::GetResString;

HeatPumpPane::HeatPumpPane(LoadsModel &model, FieldSet &fields, QWidget *window, QWidget *conditions)
    : Page("HPFrame(0)", 1), m_model(model), m_series(new SeriesChoice("HPManufacturerCombo", "HPSeriesCombo", this)),
      HPPumpList(new QListWidget)
{
    setParent(window); // fields look for their boxes in the window
    left()->add(conditions);

    Section *choice = left()->section("HPFrame(1)", GetResString(Text::SelectManufacturerAndSeries));
    choice->row(label("HPManufacturerLabel", GetResString(Text::ManufacturerCaption)), m_series->maker);
    choice->row(label("HPSeriesLabel", GetResString(Text::SeriesCaption)), m_series->series);
    Section *pumps = left()->section("HPFrame(3)", GetResString(Text::PumpsAvailableInThisSeries));
    HPPumpList->setObjectName("HPPumpList");
    pumps->wide(HPPumpList, 1);
    connect(m_series, &SeriesChoice::picked, this, [this] {
        if (const auto place = m_series->place())
            m_model.document.activeSeries = seriesKey(m_model.catalogue(), *place);
        showCatalogue();
        emit seriesPicked();
    });

    Section *section = left()->section("HPFrame(2)", GetResString(Text::DesignInletLoadTemperatures));
    const struct {
        const char *frame;
        Text title;
        Sides<Text> heads;
        int box;
        Sides<double> LoadsHost::*value;
    } kinds[] = {
        {"HPFrame(4)", Text::InletAirTemperatures, textList::airSideCaptions, 0, &LoadsHost::inletLoadAirTemp},
        {"HPFrame(5)", Text::EnteringWaterTemperatures, textList::sideCaptions, 2, &LoadsHost::inletLoadWaterTemp},
    };
    const LoadsHost usual;
    for (const auto &kind : kinds) {
        section->wide(unitLabel(kind.frame, GetResString(kind.title)));
        for (int side : {cooling, heating}) {
            const int box = kind.box + side;
            section->row(label(element("HPLoadInletLabel", box), GetResString(kind.heads[side])),
                         numberBox(element("HPLoadInletText", box), side),
                         unitLabel(element("HPLoadInletUnitsLabel", box)));
            const auto value = [&model, member = kind.value, side] { return &(model.document.*member)[side]; };
            const double standard = (usual.*kind.value)[side];
            fields.bind({element("HPLoadInletText", box)}, value, rules::designLoadTemp(standard),
                        {.committed = [value, standard] {
                            if (*value() == 32) // 0 °C counts as not entered, in °F too
                                *value() = standard;
                        }});
            fields.unit({element("HPLoadInletUnitsLabel", box)}, quantity::temperature);
        }
    }
}

void HeatPumpPane::showCatalogue()
{
    m_series->show(m_model.catalogue(), m_model.activeSeries());
    HPPumpList->clear();
    attempt([this] { HPPumpList->addItems(m_model.pumpNames(m_model.activeSeries())); });
}
