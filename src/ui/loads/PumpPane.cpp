#include "PumpPane.h"

#include "LoadsRules.h"
#include "SeriesChoice.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QCheckBox>
#include <QComboBox>
#include <QHBoxLayout>
#include <QPushButton>
#include <QShortcut>
#include <functional>

using modResource::GetResString;

PumpPane::PumpPane(LoadsModel &model, FieldSet &fields, PageColumn *column)
    : QObject(column), m_model(model), m_fields(fields), m_series(new SeriesChoice("LOMfgCombo", "LOSeriesCombo", this))
{
    addSpecifications(column);
    addSelection(column);
    addDetails(column);
}

MiniPump *PumpPane::zonePump() const
{
    return m_model.zone() ? &m_model.zone()->pump : nullptr;
}

void PumpPane::setViewAndFocus(View view, const char *focusedControl)
{
    m_view = view;
    m_fields.show();
    requireControl(static_cast<QWidget *>(parent()), focusedControl)->setFocus();
}

void PumpPane::resetView()
{
    m_view = View::Specifications;
}

// Makes the box for the name of the heat pump. The name is used only when the user leaves the box, because its first
// letters alone may be the name of another heat pump.
QLineEdit *PumpPane::makeNameBox()
{
    const FieldValue shownName{
        [this] { return zonePump() ? std::optional(m_typedName.value_or(zonePump()->nameIfAny())) : std::nullopt; },
        [this](const QString &typed) { m_typedName = typed; }};
    auto *box = m_fields.bind(textBox("LOPumpNameText"), shownName).onFinished([this] { applyName(); }).as<QLineEdit>();
    box->setPlaceholderText(GetResString(Text::SelectPlaceholder));
    return box;
}

// Makes the box for the number of units. The pane shows the values of all units together. When the number changes, the
// program calculates these values again with the catalogue.
QLineEdit *PumpPane::makeNumberBox()
{
    const FieldValue units = at([this] { return zonePump(); }, &MiniPump::number);
    auto *box = m_fields.bind(numberBox("LONumberOfUnitsText(0)"), units, rules::units)
                    .onEachChange([this] {
                        // If the catalogue doesn't have this heat pump, its values stay, and the user can type others.
                        const bool isInCatalogue = m_model.knownPumpOf(*m_model.zone());
                        if (!isInCatalogue)
                            zonePump()->turnIntoCustomPump();
                    })
                    .as<QLineEdit>();
    // The pane is a part of two windows. Only in the Zone Manager, the number can also be typed here. In Average Block
    // Loads it is entered while choosing the heat pump.
    setTypingAllowed(box, m_model.isZoneManager());
    return box;
}

// Adds a row with the name of the heat pump and the number of its units.
void PumpPane::addNameAndNumber(Rows &rows)
{
    QLineEdit *name = makeNameBox();
    QLineEdit *number = makeNumberBox();
    auto *both = new QWidget;
    auto *row = new QHBoxLayout(both);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    row->addWidget(name, 2);
    row->addWidget(mutedLabel({}, GetResString(Text::NumberSign)));
    row->addWidget(number);
    row->addStretch(1);
    rows.section()->row(label("LOPumpNameText.caption", GetResString(Text::PumpName)), both);
}

void PumpPane::applyName()
{
    const std::optional<QString> typed = std::exchange(m_typedName, std::nullopt);
    if (Zone *zone = m_model.zone(); zone && typed)
        switchToNamedPumpOrRename(*zone, *typed, m_model.document(), m_model.pumpCache(), m_model.ratingMethod());
}

// Adds a row with two boxes, for cooling and heating. `figure` returns the value of a side, and `enter` stores what the
// user typed. The caption of the row is the unit of the quantity, because these units include the name of the value:
// "Capacity (kW)".
void PumpPane::addFigure(Rows &rows, const char *boxes, const Figure &figure, const EnterFigure &enter,
                         const ForBoth<BoxRule> &rule)
{
    const auto value = [=, this](int side) -> FieldValue {
        return {[=, this] { return zonePump() ? std::optional(figure(*zonePump(), side)) : std::nullopt; },
                [=, this](double typed) { enter(*zonePump(), side, typed); }};
    };
    rows.boxPair(boxes, rule[cooling].unit, value, rule).withoutUnit();
}

// Adds the rows for capacity, power, efficiency, flow and part-load factor.
void PumpPane::addFigures(Rows &rows)
{
    // With this rule, the program calculates the value of a box that the user has emptied.
    const auto calculatedIfEmptied = [](const Quantity &quantity) {
        return fromZero(quantity).emptiedAs(MiniPump::calculated);
    };
    BoxRule coolingEfficiency = calculatedIfEmptied(quantity::typedCoolingEfficiency);
    // The unit of the cooling box is also the caption of the row. In English units it would be "EER", but the heating
    // box beside it has a COP. So the row gets the unit of quantity::coolingEfficiency, which is "EER/COP".
    coolingEfficiency.unit = unitOf(quantity::coolingEfficiency);
    const auto enterPartLoadFactor = [this](MiniPump &pump, int side, double factor) {
        // The factor of a heat pump of the catalogue is always calculated. To keep a typed one, the Zone Manager turns
        // the heat pump into a custom one. Average Block Loads keeps the heat pump and calculates the factor again.
        if (m_model.isZoneManager() && factor != MiniPump::calculated)
            pump.turnIntoCustomPump();
        pump.enterPartLoadFactor(side, factor);
    };

    addFigure(rows, "LOCapacityText", [](const MiniPump &pump, int side) { return pump.capacity[side]; },
              &MiniPump::enterCapacityAndAdaptEfficiency, fromZero(quantity::pumpCapacity));
    addFigure(rows, "LOPowerText", &MiniPump::power, &MiniPump::enterPowerAndAdaptEfficiency,
              fromZero(quantity::pumpPower));
    addFigure(rows, "LOCOPText", [](const MiniPump &pump, int side) { return pump.efficiency[side]; },
              &MiniPump::enterEfficiencyAndAdaptPower,
              {coolingEfficiency, calculatedIfEmptied(quantity::heatingEfficiency)});
    addFigure(rows, "LOFlowRateText", [](const MiniPump &pump, int side) { return pump.flowRate[side]; },
              &MiniPump::enterFlowRate, calculatedIfEmptied(quantity::pumpFlow));
    addFigure(rows, "LOPLFText", [](const MiniPump &pump, int side) { return pump.plf[side]; }, enterPartLoadFactor,
              rules::partLoadFactor);
}

// Adds the view with the values of the heat pump.
void PumpPane::addSpecifications(PageColumn *column)
{
    const auto hasZone = [this] { return zonePump() != nullptr; };
    Rows rows(m_fields, column, "LOSpecificationsFrame", Text::HeatPumpSpecifications);
    rows.shownWhile([this] { return m_view == View::Specifications; });
    addNameAndNumber(rows);
    rows.tabGoesAcross().sideHeads(Text::Cooling, Text::Heating);
    addFigures(rows);
    if (m_model.isZoneManager()) // this window connects the button with its search for the best heat pump
        autoSelect = rows.button("LOAutoSelectCommand", Text::AutoSelect).enabledWhile(hasZone).as<QAbstractButton>();

    rows.button("LOSelectCommand", Text::Select, [this] { LOSelectCommand_Click(); }).enabledWhile(hasZone);
    rows.button("LODetailsCommand", Text::Details, [this] { LODetailsCommand_Click(); }).enabledWhile(hasZone);
    rows.button("LOClearPumpsCommand", Text::Clear, [this] { LOClearPumpsCommand_Click(); }).enabledWhile(hasZone);
    // A click can only tick this box. The tick disappears when a heat pump of the catalogue is chosen.
    const FieldValue custom{[this] { return zonePump() && zonePump()->customPump; },
                            [this](bool) { zonePump()->turnIntoCustomPump(); }};
    rows.section()->addButton(
        m_fields.bind(checkBox("LOCustomPumpCheck", GetResString(Text::CustomPump)), custom).enabledWhile(hasZone));
}

// Adds the view in which the user chooses a heat pump of the catalogue and the number of its units.
void PumpPane::addSelection(PageColumn *column)
{
    Rows rows(m_fields, column, "LOSelectFrame", Text::HeatPumpSpecifications);
    rows.shownWhile([this] { return m_view == View::Selection; });
    rows.row(Text::ManufacturerCaption, m_fields.control(m_series->maker));
    rows.row(Text::SeriesCaption, m_fields.control(m_series->series));
    m_pumps = listBox("LOPumpNameCombo");
    rows.row(Text::PumpName, m_fields.control(m_pumps));
    const Row number =
        rows.number("LONumberOfUnitsText(1)", Text::NumberOfUnits, &m_chosenUnits, rules::units).withoutInputChanged();
    const Row accept = rows.button("LOSelectPumpCommand", Text::SelectPump, [this] { LOSelectPumpCommand_Click(); });
    rows.button("LOCancelCommand", Text::Cancel, [this] { setViewAndFocus(View::Specifications, "LOSelectCommand"); });

    connect(m_series, &SeriesChoice::picked, this, &PumpPane::listPumpsOfSeries);
    // In the box for the number of units, Enter accepts the heat pump.
    for (const Qt::Key enter : {Qt::Key_Return, Qt::Key_Enter}) {
        auto *shortcut = new QShortcut(enter, number, nullptr, nullptr, Qt::WidgetShortcut);
        connect(shortcut, &QShortcut::activated, accept.as<QPushButton>(), &QPushButton::click);
    }
}

// The texts and rules for the boxes with the temperature and flow on the building's side. One such group of boxes is
// for heat pumps that heat air, another for those that heat water.
struct PumpPane::BuildingSideBoxes {
    const char *frame;
    Text title, temperature;
    Sides<Text> heads;
    // The number in the object names of the boxes for cooling, such as 2 in LOInletLoadsTempText(2). The boxes for
    // heating have the next number.
    int firstBox;
    const FieldRule &flow;
    Condition shown;
};

// Adds the boxes for the temperature with which air or water enters the heat pump on the building's side, and in the
// Zone Manager also those for its flow.
void PumpPane::addBuildingSide(Rows &rows, const BuildingSideBoxes &boxes)
{
    const auto pump = [this] { return zonePump(); };
    const auto temperature = [=](int side) { return at(pump, &MiniPump::elt, side); }; // the entering load temperature
    const auto flow = [=](int side) { return at(pump, &MiniPump::elf, side); };        // the entering load flow

    rows.subtitle(boxes.title, boxes.frame).shownWhile(boxes.shown);
    rows.sideHeads(boxes.heads[cooling], boxes.heads[heating]).shownWhile(boxes.shown);
    const Row temperatures =
        rows.boxPair({"LOInletLoadsTempText", boxes.firstBox}, boxes.temperature, temperature, rules::loadTemp)
            .shownWhile(boxes.shown);
    // A typed temperature stays when that of the document changes, unless the user typed that of the document.
    for (const Side side : {cooling, heating})
        temperatures[side].onFinished([=, this] {
            const Sides<double> usual = designLoadTemp(m_model.document(), pump()->pumpType);
            pump()->eltTyped[side] = pump()->elt[side] != usual[side];
        });

    if (!m_model.isZoneManager())
        return;
    const Row flows =
        rows.boxPair({"LOInletLoadsFlowText", boxes.firstBox}, GetResString(Text::FlowRate), flow, boxes.flow)
            .shownWhile(boxes.shown);
    for (const Side side : {cooling, heating}) {
        const auto *box = flows[side].as<QLineEdit>();
        // An empty box gets the nominal flow of the heat pump. onFinished() isn't called if the flow was 0 before,
        // because an empty box also means 0.
        flows[side].onLeave([=] {
            const bool isEmptied = box->text().trimmed().isEmpty();
            if (isEmptied)
                pump()->elf[side] = pump()->nominalFlow;
        });
    }
}

// Adds the view with the heat pump's series, and with the temperatures and flows on the building's side.
void PumpPane::addDetails(PageColumn *column)
{
    const auto isInCatalogue = [this] { return zonePump() && !zonePump()->customPump; };
    const auto heatsAir = [=, this] { return isInCatalogue() && zonePump()->pumpType == waterToAir; };
    const auto heatsWater = [=, this] { return isInCatalogue() && zonePump()->pumpType != waterToAir; };
    const auto flowQuantity = [=] { return heatsAir() ? quantity::airFlow : quantity::flow; };

    Rows rows(m_fields, column, "LODetailsFrame", Text::HeatPumpSpecifications);
    rows.tabGoesAcross().shownWhile([this] { return m_view == View::Details; });
    rows.note("LODetailsLabel(1)", Text::ManufacturerCaption,
              [=, this] { return isInCatalogue() ? zonePump()->mfgName : GetResString(Text::CustomPump); });
    rows.note("LODetailsLabel(3)", Text::SeriesCaption,
              [=, this] { return isInCatalogue() ? zonePump()->seriesName : QString(); });
    rows.note("LODetailsLabel(5)", Text::PumpTypeCaption, [=] {
        return isInCatalogue() ? GetResString(heatsAir() ? Text::WaterToAir : Text::WaterToWater) : QString();
    });
    if (m_model.isZoneManager()) { // only this window has boxes for the flows, which begin with the nominal flow
        const auto nominalFlow = [=, this](Units units) {
            return isInCatalogue() ? flowQuantity().text(zonePump()->nominalFlow, units) : "";
        };
        rows.note("LONominalFlowText", Text::NominalFlowRate, nominalFlow)
            .unit([=](Units units) { return isInCatalogue() ? flowQuantity().unit(units) : ""; });
    }
    // The boxes for water have the numbers 0 and 1 in their names, those for air 2 and 3.
    addBuildingSide(rows, {.frame = "LOInletWaterFrame", .title = Text::LoadWaterTemperaturesAndFlow,
                           .temperature = Text::EWT, .heads = textList::sideCaptions, .firstBox = 0,
                           .flow = rules::loadWaterFlow, .shown = heatsWater});
    addBuildingSide(rows, {.frame = "LOInletAirFrame", .title = Text::LoadAirTemperaturesAndFlow,
                           .temperature = Text::EAT, .heads = textList::airSideCaptions, .firstBox = 2,
                           .flow = rules::loadAirFlow, .shown = heatsAir});
    rows.button("LOReturnCommand", Text::Return, [this] { LOReturnCommand_Click(); });
}

void PumpPane::refreshListsFromCatalogue()
{
    if (m_view != View::Selection)
        return;
    const QString chosen = m_pumps->currentText();
    showCatalogue(m_listedSeries);
    if (const int place = m_pumps->findText(chosen, Qt::MatchExactly | Qt::MatchCaseSensitive); place >= 0)
        m_pumps->setCurrentIndex(place);
}

void PumpPane::showCatalogue(const QString &series)
{
    const auto place = findSeries(m_model.catalogue(), series);
    m_series->show(m_model.catalogue(), place ? place : m_model.activeSeries());
    listPumpsOfSeries();
}

// Lists the heat pumps of the chosen series. Selects the zone's present heat pump, or the first one if the series
// doesn't have it.
void PumpPane::listPumpsOfSeries()
{
    m_pumps->clear();
    const auto place = m_series->place();
    m_listedSeries = place ? seriesKey(m_model.catalogue(), *place) : QString();
    runAndShowError([&] { m_pumps->addItems(m_model.pumpNamesOrThrow(place)); });
    const Zone *zone = m_model.zone();
    if (zone && m_pumps->count() > 0) {
        const int own = m_pumps->findText(zone->pump.name, Qt::MatchExactly | Qt::MatchCaseSensitive);
        m_pumps->setCurrentIndex(std::max(own, 0));
    }
    parent()->findChild<QPushButton *>("LOSelectPumpCommand")->setEnabled(m_pumps->count() > 0);
}

void PumpPane::LOSelectCommand_Click()
{
    m_model.reloadPumps();
    const MiniPump &own = *zonePump();
    const QString ownSeries = own.mfgName + own.seriesName; // as seriesKey() returns it
    showCatalogue(own.customPump ? m_listedSeries : ownSeries);
    m_chosenUnits = own.number;
    setViewAndFocus(View::Selection, "LOMfgCombo");
}

// Gives the chosen heat pump to all selected zones. If its data can't be read, the user sees a message instead.
void PumpPane::LOSelectPumpCommand_Click()
{
    const bool done = runAndShowError([this] {
        const pump &unit = m_model.pumpsOfSeriesOrNone(m_series->place()).at(m_pumps->currentIndex());
        for (const int place : m_model.selected) {
            Zone &zone = m_model.document().ZoneList[place];
            LoadSide loadSide = loadSideWithPump(unit, zone, m_model.document());
            // `elf` is the flow of air or water on the building's side. 0 stands for the nominal flow of the heat pump.
            loadSide.elf = {};
            SetPumpValues(zone, unit, m_chosenUnits, m_model.document(), loadSide, m_model.ratingMethod());
        }
        if (!m_model.isZoneManager()) // the Zone Manager has a tab of its own for the active series
            m_model.document().activeSeries = m_listedSeries;
    });
    setViewAndFocus(View::Specifications, "LOSelectCommand");
    if (done)
        emit pumpsChanged();
}

void PumpPane::LODetailsCommand_Click()
{
    const MiniPump &pump = m_model.zone()->pump;
    const char *temperatures = pump.pumpType == waterToAir ? "LOInletLoadsTempText(2)" : "LOInletLoadsTempText(0)";
    setViewAndFocus(View::Details, pump.customPump ? "LOReturnCommand" : temperatures);
}

void PumpPane::LOReturnCommand_Click()
{
    std::ranges::replace(zonePump()->elf, 0.0, zonePump()->nominalFlow); // 0 means the nominal flow
    setViewAndFocus(View::Specifications, "LODetailsCommand");
}

void PumpPane::LOClearPumpsCommand_Click()
{
    for (const int place : m_model.selected)
        clearPump(m_model.document().ZoneList[place], m_model.document());
    emit pumpsChanged();
}
