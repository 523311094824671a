#include "PumpPane.h"

#include "LoadsRules.h"
#include "SeriesChoice.h"

#include "core/base/Numbers.h"
#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/FieldSet.h"
#include "ui/base/Form.h"

#include <QCheckBox>
#include <QComboBox>
#include <QHBoxLayout>
#include <QPushButton>

using modResource::GetResString;

static void enterByHand(MiniPump &pump)
{
    pump.customPump = 1;
    pump.mfgName.clear();
    pump.seriesName.clear();
}

PumpPane::PumpPane(LoadsModel &model, FieldSet &fields, PageColumn *column)
    : QObject(column), m_model(model), m_fields(fields), m_series(new SeriesChoice("LOMfgCombo", "LOSeriesCombo", this))
{
    specifications(column);
    selection(column);
    details(column);
    fields.visible({"LOSpecificationsFrame"}, [this] { return m_view == View::Specifications; });
    fields.visible({"LOSelectFrame"}, [this] { return m_view == View::Selection; });
    fields.visible({"LODetailsFrame"}, [this] { return m_view == View::Details; });
}

void PumpPane::setView(View view, const char *focus)
{
    m_view = view;
    m_fields.show();
    findControl(static_cast<QWidget *>(parent()), focus)->setFocus();
}

void PumpPane::showSpecifications()
{
    m_view = View::Specifications;
}

void PumpPane::specifications(PageColumn *column)
{
    const bool manager = m_model.manager();
    Section *section = column->section("LOSpecificationsFrame", GetResString(Text::HeatPumpSpecifications));
    auto *name = new QWidget;
    auto *row = new QHBoxLayout(name);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(8);
    row->addWidget(textBox("LOPumpNameText"), 2);
    row->addWidget(unitLabel("LONumberOfUnitsLabel(0)", GetResString(Text::NumberSign)));
    row->addWidget(numberBox("LONumberOfUnitsText(0)"));
    row->addStretch(1);
    section->row(label("LOPumpNameLabel(0)", GetResString(Text::PumpName)), name);
    section->heads(sideHead("LOHeatCoolLabel(0)", 0, GetResString(Text::Cooling)),
                   sideHead("LOHeatCoolLabel(1)", 1, GetResString(Text::Heating)));

    const FieldEvents byHand{.changed = [this] {
        if (MiniPump &pump = m_model.zone()->pump; !pump.customPump)
            enterByHand(pump);
    }};
    const FieldEvents factorEvents{.committed = [this] { emit factorEntered(); },
                                   .left = [this] { emit factorLeft(); }};
    const struct {
        const char *boxes;
        Sides<double> MiniPump::*value;
        Sides<const Quantity *> quantity;
    } rows[] = {
        {"LOCapacityText", &MiniPump::capacity, {&quantity::pumpCapacity, &quantity::pumpCapacity}},
        {"LOPowerText", &MiniPump::watts, {&quantity::pumpPower, &quantity::pumpPower}},
        {"LOCOPText", &MiniPump::efficiency, {&quantity::coolingEfficiency, &quantity::heatingEfficiency}},
        {"LOFlowRateText", &MiniPump::flowRate, {&quantity::pumpFlow, &quantity::pumpFlow}},
        {"LOPLFText", &MiniPump::plf, {&quantity::partLoadFactor, &quantity::partLoadFactor}},
    };
    int number = 0;
    for (const auto &line : rows) {
        const QString caption = element("LOSpecLabel", number++);
        section->twin(label(caption), numberBox(element(line.boxes, 0), 0), numberBox(element(line.boxes, 1), 1));
        m_fields.unit({caption}, *line.quantity[0]);
        const bool factor = line.value == &MiniPump::plf;
        for (int side : {cooling, heating}) {
            m_fields.bind({element(line.boxes, side)}, pumpValue(line.value, side),
                          factor ? rules::partLoadFactor : rules::atLeast0(*line.quantity[side]),
                          factor && !manager ? factorEvents : byHand);
        }
    }

    QList<QWidget *> commands;
    if (manager)
        commands.append(button("LOAutoSelectCommand", GetResString(Text::AutoSelect)));
    QPushButton *select = button("LOSelectCommand", GetResString(Text::Select)),
                *details = button("LODetailsCommand", GetResString(Text::Details)),
                *clear = button("LOClearPumpsCommand", GetResString(Text::Clear));
    QCheckBox *custom = checkBox("LOCustomPumpCheck", GetResString(Text::CustomPump));
    section->buttons(commands << select << details << clear << custom);

    m_fields.bind({"LOPumpNameText"}, pumpValue(&MiniPump::name));
    column->findChild<QLineEdit *>("LOPumpNameText")->setPlaceholderText(GetResString(Text::SelectPlaceholder));
    m_fields.bind({"LONumberOfUnitsText(0)"}, pumpValue(&MiniPump::number), rules::units, byHand);
    column->findChild<QLineEdit *>("LONumberOfUnitsText(0)")->setReadOnly(!manager);
    connect(select, &QPushButton::clicked, this, &PumpPane::LOSelectCommand_Click);
    connect(details, &QPushButton::clicked, this, &PumpPane::LODetailsCommand_Click);
    connect(clear, &QPushButton::clicked, this, &PumpPane::LOClearPumpsCommand_Click);
    // A click never clears the mark: only a pump of the catalogue does.
    m_fields.bindComputed({"LOCustomPumpCheck"}, [this] { return m_model.zone() && m_model.zone()->pump.customPump; },
                          [this](bool) { enterByHand(m_model.zone()->pump); });
    m_fields.enabled({"LOSelectCommand", "LODetailsCommand", "LOClearPumpsCommand", "LOCustomPumpCheck"},
                     [this] { return m_model.zone() != nullptr; });
}

void PumpPane::selection(PageColumn *column)
{
    Section *section = column->section("LOSelectFrame", GetResString(Text::HeatPumpSpecifications));
    section->row(label("LOMfgLabel", GetResString(Text::ManufacturerCaption)), m_series->maker);
    section->row(label("LOSeriesLabel", GetResString(Text::SeriesCaption)), m_series->series);
    section->row(label("LOPumpNameLabel(1)", GetResString(Text::PumpName)), m_pumps = listBox("LOPumpNameCombo"));
    section->row(label("LONumberOfUnitsLabel(1)", GetResString(Text::NumberOfUnits)),
                 m_number = numberBox("LONumberOfUnitsText(1)"));
    QPushButton *accept = button("LOSelectPumpCommand", GetResString(Text::SelectPump)),
                *cancel = button("LOCancelCommand", GetResString(Text::Cancel));
    section->buttons({accept, cancel});

    connect(m_series, &SeriesChoice::picked, this, &PumpPane::browse);
    connect(m_series->series, &QComboBox::activated, this, [this] {
        if (!m_model.manager())
            m_model.document.activeSeries = m_browsed;
    });
    connect(accept, &QPushButton::clicked, this, &PumpPane::LOSelectPumpCommand_Click);
    connect(m_number, &QLineEdit::returnPressed, accept, &QPushButton::click);
    connect(cancel, &QPushButton::clicked, this, [this] { setView(View::Specifications, "LOSelectCommand"); });
}

// What enters the load side of the heat pump, air or water: texts, and where the controls stand in their arrays.
struct PumpPane::LoadSide {
    const char *frame;
    Text title, temperature;
    Sides<Text> heads;
    int box, unit, flowCaption, flowUnit; // the first of each kind
    const FieldRule &flow;
    std::function<bool()> shown;
};

void PumpPane::addLoadSide(Section *section, const LoadSide &kind)
{
    const bool manager = m_model.manager();
    QStringList shown{kind.frame};
    const auto named = [&shown](QWidget *widget) {
        shown.append(widget->objectName());
        return widget;
    };
    QLabel *title = label(kind.frame, GetResString(kind.title));
    section->wide(title);
    section->heads(named(sideHead(element("LOInletLoadsLabel", kind.box), 0, GetResString(kind.heads[cooling]))),
                   named(sideHead(element("LOInletLoadsLabel", kind.box + 1), 1, GetResString(kind.heads[heating]))));
    const auto twin = [&](int caption, const QString &text, const char *boxes, int unit) {
        section->twin(named(label(element("LODetailsLabel", caption), text)),
                      named(numberBox(element(boxes, kind.box), 0)),
                      named(numberBox(element(boxes, kind.box + 1), 1)),
                      named(unitLabel(element("LOInletLoadsUnitsLabel", unit))));
    };
    twin(kind.flowCaption - 1, GetResString(kind.temperature) + ':', "LOInletLoadsTempText", kind.unit);
    m_fields.unit({element("LOInletLoadsUnitsLabel", kind.unit)}, quantity::temperature);
    if (manager) {
        twin(kind.flowCaption, GetResString(Text::FlowRate), "LOInletLoadsFlowText", kind.flowUnit);
        m_fields.unit({element("LOInletLoadsUnitsLabel", kind.flowUnit)}, *kind.flow.quantity);
    }
    for (int side : {cooling, heating}) {
        m_fields.bind({element("LOInletLoadsTempText", kind.box + side)}, pumpValue(&MiniPump::elt, side),
                      rules::loadTemp);
        if (manager) {
            const QString box = element("LOInletLoadsFlowText", kind.box + side);
            m_fields.bind({box}, pumpValue(&MiniPump::elf, side), kind.flow,
                          {.committed = [this, side, edit = section->findChild<QLineEdit *>(box)] {
                              if (edit->text().trimmed().isEmpty())
                                  m_model.zone()->pump.elf[side] = m_model.zone()->pump.nominalFlow;
                          }});
        }
    }
    m_fields.visible(shown, kind.shown);
}

void PumpPane::details(PageColumn *column)
{
    const bool manager = m_model.manager();
    Section *section = column->section("LODetailsFrame", GetResString(Text::HeatPumpSpecifications));
    for (int row : {0, 1, 2})
        section->row(
            label(element("LODetailsLabel", 2 * row),
                  GetResString(std::array{Text::ManufacturerCaption, Text::SeriesCaption, Text::PumpTypeCaption}[row])),
            label(element("LODetailsLabel", 2 * row + 1)));
    if (manager)
        section->row(label("LODetailsLabel(6)", GetResString(Text::NominalFlowRate) + ':'), label("LONominalFlowText"),
                     unitLabel("LODetailsLabel(7)"));

    const auto catalogued = [this] { return m_model.zone() && !m_model.zone()->pump.customPump; };
    const auto air = [=, this] { return catalogued() && m_model.zone()->pump.pumpType == waterToAir; };
    const auto water = [=, this] { return catalogued() && m_model.zone()->pump.pumpType != waterToAir; };
    m_fields.output({"LODetailsLabel(1)"},
                    [=, this] { return catalogued() ? m_model.zone()->pump.mfgName : GetResString(Text::CustomPump); });
    m_fields.output({"LODetailsLabel(3)"},
                    [=, this] { return catalogued() ? m_model.zone()->pump.seriesName : QString(); });
    m_fields.output({"LODetailsLabel(5)"}, [=] {
        return air() ? GetResString(Text::WaterToAir) : water() ? GetResString(Text::WaterToWater) : QString();
    });

    addLoadSide(section,
                {.frame = "LOInletWaterFrame",
                 .title = Text::LoadWaterTemperaturesAndFlow,
                 .temperature = Text::EWT,
                 .heads = textList::sideCaptions,
                 .box = 0,
                 .unit = 0,
                 .flowCaption = 9,
                 .flowUnit = 4,
                 .flow = rules::loadWaterFlow,
                 .shown = water});
    addLoadSide(section,
                {.frame = "LOInletAirFrame",
                 .title = Text::LoadAirTemperaturesAndFlow,
                 .temperature = Text::EAT,
                 .heads = textList::airSideCaptions,
                 .box = 2,
                 .unit = 2,
                 .flowCaption = 11,
                 .flowUnit = 6,
                 .flow = rules::loadAirFlow,
                 .shown = air});
    if (manager) {
        const auto flow = [=] { return air() ? quantity::loadAirFlow : quantity::loadWaterFlow; };
        m_fields.output({"LONominalFlowText"}, [=, this] {
            return catalogued() ? flow().text(m_model.zone()->pump.nominalFlow, m_fields.units()) : QString();
        });
        m_fields.output({"LODetailsLabel(7)"},
                        [=, this] { return catalogued() ? flow().unit(m_fields.units()) : QString(); });
    }
    QPushButton *back = button("LOReturnCommand", GetResString(Text::Return));
    section->buttons({back});
    connect(back, &QPushButton::clicked, this, &PumpPane::LOReturnCommand_Click);
}

void PumpPane::catalogueRead()
{
    if (m_view == View::Selection)
        showCatalogue();
}

void PumpPane::showCatalogue()
{
    const bool goesOn = m_selectedBefore || m_view == View::Selection;
    m_series->show(m_model.catalogue(), goesOn ? findSeries(m_model.catalogue(), m_browsed) : m_model.activeSeries());
    browse();
}

// Lists the pumps of the chosen series and picks the zone's own one among them.
void PumpPane::browse()
{
    m_pumps->clear();
    const auto place = m_series->place();
    m_browsed = place ? seriesKey(m_model.catalogue(), *place) : QString();
    attempt([&] { m_pumps->addItems(m_model.pumpNames(place)); });
    if (const Zone *zone = m_model.zone()) {
        const int own = m_pumps->findText(zone->pump.name, Qt::MatchExactly | Qt::MatchCaseSensitive);
        m_pumps->setCurrentIndex(std::max(own, m_pumps->count() ? 0 : -1));
    }
    parent()->findChild<QPushButton *>("LOSelectPumpCommand")->setEnabled(m_pumps->count() > 0);
}

void PumpPane::LOSelectCommand_Click()
{
    m_fields.settle();
    m_model.reloadPumps();
    showCatalogue();
    m_number->setText(QString::number(m_model.zone()->pump.number));
    setView(View::Selection, "LOMfgCombo");
}

void PumpPane::LOSelectPumpCommand_Click()
{
    const bool done = attempt([this] {
        const pump &unit = m_model.pumps(m_series->place()).at(m_pumps->currentIndex());
        const int number = std::max(1, nearest16(leadingNumber(m_number->text())));
        for (const int place : m_model.selected) {
            Zone &zone = m_model.document.ZoneList[place];
            const bool sameType = zone.pump.pumpType == unit.pumpType;
            const Sides<double> elt = sameType ? zone.pump.elt : designLoadTemp(m_model.document, unit.pumpType);
            SetPumpValues(zone, unit, number, m_model.document, {elt}, m_model.ending);
        }
    });
    m_selectedBefore = true;
    setView(View::Specifications, "LOSelectCommand");
    if (done)
        emit pumpsChanged();
}

void PumpPane::LODetailsCommand_Click()
{
    m_fields.settle();
    const MiniPump &pump = m_model.zone()->pump;
    const char *temperatures = pump.pumpType == waterToAir ? "LOInletLoadsTempText(2)" : "LOInletLoadsTempText(0)";
    setView(View::Details, pump.customPump ? "LOReturnCommand" : temperatures);
}

void PumpPane::LOReturnCommand_Click()
{
    m_fields.settle();
    setView(View::Specifications, "LODetailsCommand");
    attempt([this] {
        Zone &zone = *m_model.zone();
        const pump *unit = m_model.pumpOf(zone);
        if (!unit)
            return;
        SetPumpValues(zone, *unit, zone.pump.number, m_model.document, {zone.pump.elt, zone.pump.elf}, m_model.ending);
        emit pumpsChanged();
    });
}

void PumpPane::LOClearPumpsCommand_Click()
{
    for (const int place : m_model.selected)
        clearPump(m_model.document.ZoneList[place].pump);
    emit pumpsChanged();
}
