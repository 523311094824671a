#include "PumpRules.h"
#include "PumpTabs.h"

#include "core/base/Numbers.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QGridLayout>
#include <QPushButton>

using modResource::GetResString;

// This file builds the pages of PumpTabs. The rest of the class is in PumpTabs.cpp.

// The control names of the boxes begin with these words, as in "CoolingFlowRateText(0)".
static constexpr const char *sideName[]{"Cooling", "Heating"};

// Places boxes and headings in a table at the left edge of a section.
class PumpTabs::Grid
{
public:
    Grid(FieldSet &fields, Section *section) : m_fields(fields), m_grid(new QGridLayout(new QWidget))
    {
        m_grid->setContentsMargins(0, 0, 0, 0);
        m_grid->setHorizontalSpacing(8);
        m_grid->setVerticalSpacing(6);
        m_grid->setColumnStretch(20, 1);
        section->wide(m_grid->parentWidget());
    }

    void put(int row, int column, QWidget *box)
    {
        m_grid->addWidget(box, row, column, Qt::AlignRight | Qt::AlignVCenter);
    }
    void text(int row, int column, QLabel *label, const Wording &words)
    {
        m_grid->addWidget(m_fields.output(label, words), row, column);
    }
    void title(int row, int column, const Wording &words, QLabel *made = label({})) // across three columns
    {
        m_grid->addWidget(m_fields.output(made, words), row, column, 1, 3, Qt::AlignLeft | Qt::AlignVCenter);
    }
    void head(int row, int column, const Wording &words)
    {
        QLabel *made = mutedLabel({});
        made->setAlignment(Qt::AlignRight | Qt::AlignBottom);
        put(row, column, m_fields.output(made, words));
    }
    void gap(int column) { m_grid->setColumnMinimumWidth(column, 12); }

private:
    FieldSet &m_fields;
    QGridLayout *m_grid;
};

static QString twoLines(Text first, Text second)
{
    return GetResString(first) + '\n' + GetResString(second);
}

static QString termName(int term)
{
    return QChar('a' + term);
}

static QString spacedUnit(const Quantity &quantity, Units units)
{
    return "( " + quantity.unit(units) + " )";
}

static Wording spacedUnit(const Quantity &quantity)
{
    return [&quantity](Units units) { return spacedUnit(quantity, units); };
}

// Makes a number box that is wide enough for a coefficient. The ratings above the coefficients get the same width.
static QLineEdit *valueBox(const QString &name, int side = noSide)
{
    return numberBox(name, side, "-0000.00000");
}

static Page *newPage()
{
    auto *page = new Page({}, 1);
    page->left()->setMaximumWidth(QWIDGETSIZE_MAX); // no limit, because the tables are wide
    return page;
}

Row PumpTabs::input(QLineEdit *box, const std::function<double &(pump &)> &value, const BoxRule &rule)
{
    return m_fields.bind(box, [=, this] { return m_selected() ? &value(*m_selected()) : nullptr; }, rule);
}

Row PumpTabs::coefficient(const QString &box, const char *pattern, const std::function<double()> &value)
{
    return m_fields.output(valueBox(box),
                           [=, this] { return m_selected() ? formatNumber(value(), pattern) : QString(); });
}

QPushButton *PumpTabs::fitButton(const QString &name, PumpFit fit)
{
    m_fitButtons[fit] = button(name, GetResString(Text::CalculateCoefficients));
    connect(m_fitButtons[fit], &QPushButton::clicked, this, [=, this] { runFit(fit); });
    return m_fitButtons[fit];
}

QWidget *PumpTabs::generalPage()
{
    auto *page = new Page({}, 1);
    Rows details(m_fields, page->left(), "PumpTabsFrame(0)", Text::PumpDetails);
    details.text("PumpModelText", GetResString(Text::PumpModel), at(m_selected, &EditedPump::name))
        .acceptedIf(m_hasUniqueName).onLeave([this] { emit nameEntered(); });
    const Row type = m_fields
                         .options({"PumpTypeOption(0)", "PumpTypeOption(1)"}, {Text::WaterToAir, Text::WaterToWater},
                                  at(m_selected, &EditedPump::pumpType))
                         .onEachChange([this] { replaceLoadTemperaturesForType(); });
    details.row(GetResString(Text::PumpType), type[waterToAir]);
    details.row({}, type[waterToWater]);

    Grid grid(
        m_fields,
        page->left()->section("frmManufacturersRecommendations", GetResString(Text::ManufacturerRecommendations)));
    grid.head(0, 1, Text::FlowRate);
    grid.head(0, 2, Text::PressureDrop);
    grid.head(1, 1, spacedUnit(quantity::flow));
    grid.head(1, 2, spacedUnit(quantity::deliveryHead));
    for (const int line : {0, 1}) {
        grid.text(2 + line, 0, label({}), Wording(line == 0 ? Text::Recommended : Text::Minimum).asCaption());
        grid.put(2 + line, 1,
                 m_fields.bind(numberBox(elementName("txtRecommendedFlow", line)),
                               at(m_selected, &EditedPump::recommendedFlow, line), fromZero(quantity::flow))
                     .on(markFitsStaleOnLeave({})));
        grid.put(2 + line, 2,
                 m_fields.bind(numberBox(elementName("txtRecommendedPressureDrop", line)),
                               at(m_selected, &EditedPump::recommendedPressureDrop, line),
                               fromZero(quantity::deliveryHead))
                     .on(markFitsStaleOnLeave({})));
    }
    return page;
}

// Makes the box for one of the two flow rates at which a heat pump is rated. Cooling and heating have the same flow
// rates, so the boxes of the heating page show the same values as those of the cooling page.
Row PumpTabs::ratingFlow(int side, int flow)
{
    QLineEdit *box = valueBox(elementName(sideName[side] + QString("FlowRateText"), flow), side);
    if (side == heating)
        return m_ratingFlows[flow].again(box);
    const auto entered = [this] {
        EditedPump &pump = *m_selected();
        if (pump.ratingFlow(secondFlow) != 0)
            pump.stale[CoolingSource] = pump.stale[HeatingSource] = true;
        m_test.sourceFlow = SetTestDefaults(pump).sourceFlow;
    };
    m_ratingFlows.append(
        input(box, [=](pump &pump) -> double & { return pump.ratingFlow(flow); }, pumpRule::ratingFlow)
            .on(markFitsStaleOnLeave({}, entered)));
    return m_ratingFlows.last();
}

void PumpTabs::addRatings(Grid &grid, int side)
{
    const QString name = sideName[side];
    grid.head(2, 0, Text::EWT);
    grid.head(3, 0, unitOf(pumpQuantity::temperature));
    for (const int flow : {firstFlow, secondFlow}) {
        const int column = 1 + 3 * flow;
        grid.title(0, column, flow == firstFlow ? Text::FirstFlowRate : Text::SecondFlowRate);
        grid.put(1, column, ratingFlow(side, flow));
        grid.text(1, column + 1, mutedLabel({}), unitOf(quantity::flow));
        grid.head(2, column, Text::Capacity);
        grid.head(2, column + 1, Text::Power);
        grid.head(3, column, unitOf(pumpQuantity::capacity));
        grid.head(3, column + 1, unitOf(pumpQuantity::power));
    }
    // Tab and Enter visit the boxes in the order in which they are made: row by row, as in data sheets.
    for (const int row : ratingLevels) {
        const auto temperature = [=](pump &pump) -> double & { return pump.rating(side, row).temperature; };
        const auto entered = [=, this] {
            if (row == middleRating) // the initial temperature on the Test tab
                m_test.sourceEWT[side] = temperature(*m_selected());
        };
        grid.put(
            4 + row, 0,
            input(numberBox(elementName(name + "EWTText", row), side), temperature, pumpRule::sourceTemperature[side])
                .on(markFitsStaleOnLeave({PumpFit(side)}, entered)));
        for (const int flow : {firstFlow, secondFlow}) {
            const int column = 1 + 3 * flow;
            const auto rating = [&](const char *kind, double HeatMode::*value, const FieldRule &rule) {
                const auto place = [=](pump &pump) -> double & {
                    return pump.rating(side, row).flowRate[flow].mode[side].*value;
                };
                return input(valueBox(elementName(name + "FR" + QString::number(flow + 1) + kind, row), side), place,
                             rule)
                    .on(markFitsStaleOnLeave({PumpFit(side)}));
            };
            grid.put(4 + row, column, rating("CapacityText", &HeatMode::capacity, pumpRule::ratedCapacity));
            grid.put(4 + row, column + 1, rating("PowerText", &HeatMode::watts, pumpRule::ratedPower));
        }
    }
}

QWidget *PumpTabs::sourceRatingsPage(int side)
{
    const QString name = sideName[side];
    Page *page = newPage();
    Section *ratings = page->left()->section(
        elementName("PumpTabsFrame", 1 + side),
        GetResString(side == cooling ? Text::SourceSpecificationsCooling : Text::SourceSpecificationsHeating));
    Grid grid(m_fields, ratings);
    addRatings(grid, side);
    grid.title(7, 1, Text::Coefficients);
    grid.title(7, 4, Text::FlowFactor);
    for (const int term : {0, 1, 2}) {
        grid.head(8 + term, 0, termName(term));
        grid.put(8 + term, 1, coefficient(elementName(name + "CoefficientsCapacityText", term), "###0.00000",
                                          [=, this] { return m_coefficients.capacity[term][side]; }));
        grid.put(8 + term, 2, coefficient(elementName(name + "CoefficientsPowerText", term), "###0.00000",
                                          [=, this] { return m_coefficients.watts[term][side]; }));
    }
    for (const int factor : {0, 1})
        grid.put(8, 4 + factor, coefficient(elementName(name + "FlowFactorText", factor), "###0.00",
                                            [=, this] { return m_selected()->flowCf[factor][side]; }));
    grid.gap(3);
    ratings->line({fitButton(elementName("CalculateCoefficientsCommand", side), PumpFit(side))});
    return page;
}

// Adds the boxes for one side's correction points and their coefficients. The control names are numbered across two
// pages: from 0 on the page for load temperatures, and continuing on the page for load flows.
void PumpTabs::addCorrections(Grid &grid, PumpFit fit, int side)
{
    const bool flows = fit == LoadFlows;
    const int column = 5 * side;
    const QString name = sideName[side];
    const auto temperature = [=, this](Units units) {
        const Text air = side == cooling ? Text::EATWetBulb : Text::EATDryBulb;
        return GetResString(m_type == waterToAir ? air : Text::EWT) + '\n' + pumpQuantity::temperature.unit(units);
    };

    grid.title(0, column, side == cooling ? Text::CoolingCorrectionsHead : Text::HeatingCorrectionsHead,
               sideHeading({}, side));
    grid.head(1, column, flows ? Wording(twoLines(Text::PercentOf, Text::Nominal)) : temperature);
    grid.head(1, column + 1, twoLines(Text::Capacity, Text::Factor));
    grid.head(1, column + 2, twoLines(Text::Power, Text::Factor));
    for (int row = 0; row < 5; ++row) {
        const auto add = [&](int place, QLineEdit *box, auto value, const FieldRule &rule) {
            const auto where = [=](pump &pump) -> double & {
                return ((flows ? pump.elf : pump.eat)[row].*value)[side];
            };
            Row entry = input(box, where, rule).on(markFitsStaleOnLeave({fit}));
            grid.put(2 + row, column + place, entry);
            return entry;
        };
        add(0, numberBox(elementName(name + (flows ? "PercentNominalText" : "ELTText"), row), side),
            &CorrectionRow::point, flows ? pumpRule::percent : pumpRule::loadTemperature)
            .onFinished([this] { m_formerLoadTemps.reset(); });
        add(1, valueBox(elementName(name + "CorrectionsCapacityFactorText", 5 * flows + row), side),
            &CorrectionRow::capacityCorrection, pumpRule::correction);
        add(2, valueBox(elementName(name + "CorrectionsPowerFactorText", 5 * flows + row), side),
            &CorrectionRow::wattsCorrection, pumpRule::correction);
    }
    // Only the last two points can be cleared, because a curve needs at least three.
    for (const int row : {3, 4}) {
        auto *zero = button(elementName("cmdZeroZap", 4 * flows + 2 * side + row - 3), "0");
        zero->setProperty("zero", true); // with a darker background, it doesn't look like a number box
        zero->setToolTip(GetResString(Text::Clear));
        connect(zero, &QPushButton::clicked, this, [=, this] { clearCorrectionPoint(fit, row, side); });
        grid.put(2 + row, column + 3, zero);
    }

    static constexpr const char *patterns[]{"###0.00000", "###0.00000", "###0.000000", "###0.0000000"};
    grid.title(7, column + 1, Text::Coefficients);
    for (int term = 0; term < 4; ++term) {
        const auto add = [&](int place, const char *boxes, auto curve) {
            grid.put(8 + term, column + place, coefficient(elementName(name + boxes, 4 * flows + term), patterns[term],
                                                           [=, this] { return (m_coefficients.*curve)[term][side]; }));
        };
        grid.head(8 + term, column, termName(term));
        add(1, "CorrectionsCapacityCoefficientsText",
            flows ? &coefficients::capacityFlowCorrection : &coefficients::capacityCorrection);
        add(2, "CorrectionsPowerCoefficientsText",
            flows ? &coefficients::wattsFlowCorrection : &coefficients::wattsCorrection);
    }
}

QWidget *PumpTabs::loadCorrectionsPage(PumpFit fit)
{
    const bool flows = fit == LoadFlows;
    Page *page = newPage();
    Rows rows(m_fields, page->left(), elementName("CorrectionsFrame", flows),
              flows ? Text::FlowCorrectionsLOAD : Text::TemperatureCorrectionsLOAD);
    if (flows)
        rows.number("NominalFlowText", Text::NominalFlowRate, at(m_selected, &EditedPump::nominalFlow),
                    [this] { return pumpRule::loadFlow[m_type]; })
            .on(markFitsStaleOnLeave({LoadFlows}, [this] { m_test.loadFlow.fill(m_selected()->nominalFlow); }));
    Grid grid(m_fields, rows.section());
    addCorrections(grid, fit, cooling);
    addCorrections(grid, fit, heating);
    grid.gap(4);
    rows.section()->line({fitButton(elementName("CoefficientsCalculateCommand", flows), fit)});
    return page;
}

void PumpTabs::addTestConditions(PageColumn *column)
{
    const auto test = [this] { return m_selected() ? &m_test : nullptr; };
    const auto of = [test](Sides<double> TestConditions::*value) {
        return [=](int side) { return at(test, value, side); };
    };
    const auto loadTemperature = [this] {
        return m_type == waterToAir ? GetResString(Text::EATWetBulb) + " / " + GetResString(Text::EATDryBulb)
                                    : GetResString(Text::EWT);
    };
    const auto left = [this] {
        m_testStale = true;
        refresh();
    };

    Rows source(m_fields, column, "SourceLoadLabel(0)", Text::SourceHead);
    source.addEventsToRows({.left = left, .emitsInputChanged = false});
    source.sideHeads(Text::Cooling, Text::Heating);
    source.boxPair("TestSourceEWTText", GetResString(Text::EWT), of(&TestConditions::sourceEWT),
                   pumpRule::testTemperature);
    source.boxPair("TestSourceFlowText", GetResString(Text::Flow), of(&TestConditions::sourceFlow), pumpRule::testFlow)
        .unit(spacedUnit(quantity::flow));

    Rows load(m_fields, column, "SourceLoadLabel(1)", Text::LoadHead);
    load.addEventsToRows({.left = left, .emitsInputChanged = false});
    load.boxPair("TestLoadELTText", loadTemperature, of(&TestConditions::loadELT), pumpRule::testLoadTemperature);
    load.boxPair("TestLoadFlowText", GetResString(Text::Flow), of(&TestConditions::loadFlow),
                 [this] { return pumpRule::loadFlow[m_type]; })
        .unit([this](Units units) { return spacedUnit(*pumpRule::loadFlow[m_type].quantity, units); });
    TestCommand = load.button("TestCommand", Text::Test, [this] {
                          m_results = CalculateTestPerformance(*m_selected(), m_test);
                      }).as<QPushButton>();
}

QWidget *PumpTabs::performanceTestPage()
{
    auto *page = new Page({}, 1);
    addTestConditions(page->left());

    Rows results(m_fields, page->left(), "SourceLoadLabel(2)", Text::ResultsHead);
    const auto add = [&](const char *labels, const Wording &caption, double SideRating::*value,
                         const ForBoth<Quantity> &quantity) {
        const auto result = [&](int side) {
            QLabel *shown = sideHeading(elementName(labels, side), side);
            shown->setFixedWidth(numberWidth(this));
            return m_fields.output(shown, {&(m_results[side].*value), quantity[side]});
        };
        results.row(caption, result(cooling), result(heating));
    };
    const auto efficiency = [](Units units) {
        return (units == Units::Metric ? "" : GetResString(Text::EER) + '/') + GetResString(Text::COP);
    };
    add("TestCapacityLabel", GetResString(Text::Capacity), &SideRating::capacity, pumpQuantity::capacity);
    add("TestPowerLabel", GetResString(Text::Power), &SideRating::watts, pumpQuantity::power);
    add("TestCOPLabel", efficiency, &SideRating::efficiency, {quantity::COP[cooling], quantity::COP[heating]});
    return page;
}
