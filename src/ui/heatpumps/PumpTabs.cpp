#include "PumpTabs.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QLineEdit>
#include <QPushButton>
#include <QTabBar>
#include <limits>

using modResource::GetResString;

static constexpr double most = std::numeric_limits<double>::max(), marker = -1; // stored while a box holds no number

static constexpr Quantity airFlow{0, 0.4719474, "###0", "###0", Text::UnitCFM, Text::LitresPerSecond};
static constexpr Quantity head{0, 0.3048, "###0.0", "###0.0", Text::FeetOfHead, Text::MetresOfHead};
static constexpr Quantity temperature{32, 5 / 9.0, "###0.0", "###0.0", Text::InFahrenheit, Text::InCelsius};
static constexpr Quantity capacity{0, 0.2931, "###0.0", "###0.0", Text::InKBtuPerHourRating, Text::InKilowatts};
static constexpr Quantity power{0, 1, "###0.00", "###0.00", Text::InKilowatts, Text::InKilowatts};
static constexpr Quantity factor{0, 1, "###0.000", "###0.000"};

static constexpr FieldRule entry(const Quantity &quantity, double high, double outside, const char *zero = nullptr)
{
    return {.quantity = &quantity, .low = 0, .high = high, .outside = outside, .whenLeft = true, .noNumber = marker,
            .zero = zero};
}

namespace rules {
static constexpr FieldRule recommendedFlow{&quantity::flow, 0, most, 0}, pressureDrop{&head, 0, most, 0};
static constexpr FieldRule ratingFlow{&quantity::flow, -most, most, 0};
static constexpr FieldRule sourceTemperature[]{entry(temperature, 212, 90), entry(temperature, 212, 50)};
static constexpr FieldRule ratedCapacity = entry(capacity, most, 0), ratedPower = entry(power, most, 0);
static constexpr FieldRule loadTemperature = entry(temperature, 212, 0, "###0.0");
static constexpr FieldRule percent = entry(quantity::plain, 10000, 100, "###0");
static constexpr FieldRule correction = entry(factor, most, 1);
static constexpr FieldRule loadFlow[]{entry(airFlow, 1e6, 0), entry(quantity::flow, 1e6, 0)}; // by pump type
static constexpr FieldRule testTemperature = entry(temperature, 212, 55), testFlow = entry(quantity::flow, most, 1);
static constexpr FieldRule testLoadTemperature = entry(temperature, 212, 68);
}

PumpTabs::PumpTabs(std::function<EditedPump *()> selected) : m_selected(std::move(selected)), m_fields(this)
{
    setObjectName("PumpDataTabs");
    addTab(generalPage(), GetResString(Text::General));
    addTab(sourcePage(0), GetResString(Text::Cooling));
    addTab(sourcePage(1), GetResString(Text::Heating));
    addTab(loadPage(LoadTemperatures), GetResString(Text::LoadTemperatures));
    addTab(loadPage(LoadFlows), GetResString(Text::LoadFlows));
    addTab(testPage(), GetResString(Text::Test));
    bindGeneral();
    for (int side : {cooling, heating}) {
        bindSource(side);
        bindLoad(side);
    }
    bindTest();
}

QSize PumpTabs::sizeHint() const
{
    QSize size = QTabWidget::sizeHint();
    for (int i = 0; i < count(); ++i) {
        const QSize content = static_cast<const Page *>(widget(i))->widget()->sizeHint();
        size = size.expandedTo(content + QSize(4, tabBar()->sizeHint().height() + 4));
    }
    return size;
}

template <class Value>
void PumpTabs::bind(const QStringList &boxes, Value valueOf, const FieldRule &rule, FieldEvents events)
{
    m_fields.bind(boxes, [=, this]() -> double * {
        EditedPump *pump = m_selected();
        return pump ? &valueOf(*pump) : nullptr;
    }, rule, std::move(events));
}

FieldEvents PumpTabs::marks(QList<PumpFit> fits, std::function<void()> also)
{
    return {.left = [=, this] {
        EditedPump *pump = m_selected();
        if (!pump)
            return;
        for (const PumpFit fit : fits)
            pump->stale[fit] = true;
        if (also)
            also();
        emit edited();
        refresh();
    }};
}

void PumpTabs::coefficient(const QString &box, const char *pattern, std::function<double()> value)
{
    m_fields.output({box}, [=, this] { return m_selected() ? formatNumber(value(), pattern) : QString(); });
}

void PumpTabs::bindGeneral()
{
    m_fields.bind({"PumpModelText"}, [this]() -> QString * { return m_selected() ? &m_selected()->name : nullptr; });
    m_fields.bind({"PumpTypeOption(0)", "PumpTypeOption(1)"},
                  [this]() -> int * { return m_selected() ? &m_selected()->pumpType : nullptr; },
                  {.changed = [this] { useLoadTemperaturesOfType(); refresh(); }});
    for (int k : {0, 1}) {
        bind({element("txtRecommendedFlow", k)}, [=](pump &pump) -> double & { return pump.recommendedFlow[k]; },
             rules::recommendedFlow, marks({}));
        bind({element("txtRecommendedPressureDrop", k)},
             [=](pump &pump) -> double & { return pump.recommendedPressureDrop[k]; }, rules::pressureDrop, marks({}));
    }
    const auto bracketed = [this](const Quantity &quantity) { return "( " + quantity.unit(m_units) + " )"; };
    m_fields.output({"lblRecommend(4)", "FlowRateUnitsLabel(4)"}, [=] { return bracketed(quantity::flow); });
    m_fields.output({"lblRecommend(5)"}, [=] { return bracketed(head); });
    m_fields.output({"NominalFlowRateLabel(2)"}, [=, this] { return bracketed(*rules::loadFlow[m_type].quantity); });
    m_fields.output({"NominalFlowRateLabel(1)"}, [this] { return rules::loadFlow[m_type].quantity->unit(m_units); });
    m_fields.unit({"FlowRateUnitsLabel(0)", "FlowRateUnitsLabel(1)", "FlowRateUnitsLabel(2)", "FlowRateUnitsLabel(3)"},
                  quantity::flow);
    m_fields.unit({"EWTUnitsLabel(0)", "EWTUnitsLabel(1)", "EWTUnitsLabel(2)", "ELTUnitsLabel(2)"}, temperature);
    m_fields.unit({"CapacityUnitsLabel(0)", "CapacityUnitsLabel(1)", "CapacityUnitsLabel(2)", "CapacityUnitsLabel(3)",
                   "CapacityUnitsLabel(4)"}, capacity);
    connect(&m_fields, &FieldSet::edited, this, &PumpTabs::edited);
}

void PumpTabs::bindSource(int side)
{
    const QString name = sideName[side];
    const int firstRow = side == cooling ? 3 : 0;
    if (side == cooling) { // the rating flows hold for both sides
        const auto left = marks({}, [this] {
            EditedPump &pump = *m_selected();
            if (pump.ewt[3].flowRate[1].flowRate != 0)
                pump.stale[CoolingSource] = pump.stale[HeatingSource] = true;
            m_test.sourceFlow = SetTestDefaults(pump).sourceFlow;
        });
        for (int flow : {0, 1})
            bind({element("CoolingFlowRateText", flow), element("HeatingFlowRateText", flow)},
                 [=](pump &pump) -> double & { return pump.ewt[3].flowRate[flow].flowRate; }, rules::ratingFlow, left);
    }
    for (int row : {0, 1, 2}) {
        const auto left = marks({PumpFit(side)}, [=, this] {
            if (row == 1)
                m_test.sourceEWT[side] = m_selected()->ewt[firstRow + 1].temperature;
        });
        bind({element(name + "EWTText", row)},
             [=](pump &pump) -> double & { return pump.ewt[firstRow + row].temperature; },
             rules::sourceTemperature[side], left);
        for (int flow : {0, 1}) {
            const QString box = name + "FR" + QString::number(flow + 1);
            const auto rating = [=](pump &pump) -> HeatMode & {
                return pump.ewt[firstRow + row].flowRate[flow].mode[side];
            };
            bind({element(box + "CapacityText", row)}, [=](pump &pump) -> double & { return rating(pump).capacity; },
                 rules::ratedCapacity, marks({PumpFit(side)}));
            bind({element(box + "PowerText", row)}, [=](pump &pump) -> double & { return rating(pump).watts; },
                 rules::ratedPower, marks({PumpFit(side)}));
        }
        coefficient(element(name + "CoefficientsCapacityText", row), "###0.00000",
                    [=, this] { return m_shown.capacity[row][side]; });
        coefficient(element(name + "CoefficientsPowerText", row), "###0.00000",
                    [=, this] { return m_shown.watts[row][side]; });
    }
    for (int k : {0, 1})
        coefficient(element(name + "FlowFactorText", k), "###0.00",
                    [=, this] { return m_selected()->flowCf[k][side]; });
}

void PumpTabs::bindLoad(int side)
{
    const QString name = sideName[side];
    const auto bindRows = [&](auto rows, PumpFit fit, const QString &pointBox, const FieldRule &pointRule,
                              int firstBox) {
        for (int row = 0; row < 5; ++row) {
            bind({element(name + pointBox, row)}, [=](pump &pump) -> double & { return (pump.*rows)[row].point[side]; },
                 pointRule, marks({fit}));
            bind({element(name + "CorrectionsCapacityFactorText", firstBox + row)},
                 [=](pump &pump) -> double & { return (pump.*rows)[row].capacityCorrection[side]; }, rules::correction,
                 marks({fit}));
            bind({element(name + "CorrectionsPowerFactorText", firstBox + row)},
                 [=](pump &pump) -> double & { return (pump.*rows)[row].wattsCorrection[side]; }, rules::correction,
                 marks({fit}));
        }
    };
    bindRows(&pump::eat, LoadTemperatures, "ELTText", rules::loadTemperature, 0);
    bindRows(&pump::elf, LoadFlows, "PercentNominalText", rules::percent, 5);

    static constexpr const char *patterns[]{"###0.00000", "###0.00000", "###0.000000", "###0.0000000"};
    for (int term = 0; term < 4; ++term) {
        const auto show = [&](const QString &box, int index, auto curve) {
            coefficient(element(name + box, index), patterns[term], [=, this] { return (m_shown.*curve)[term][side]; });
        };
        show("CorrectionsCapacityCoefficientsText", term, &coefficients::capacityCorrection);
        show("CorrectionsPowerCoefficientsText", term, &coefficients::wattsCorrection);
        show("CorrectionsCapacityCoefficientsText", 4 + term, &coefficients::capacityFlowCorrection);
        show("CorrectionsPowerCoefficientsText", 4 + term, &coefficients::wattsFlowCorrection);
    }
    m_fields.output({element("ELTLabel", side)}, [=, this] {
        return GetResString(m_type == waterToAir ? std::array{Text::EATWetBulb, Text::EATDryBulb}[side] : Text::EWT) +
            '\n' + temperature.unit(m_units);
    });
}

void PumpTabs::bindTest()
{
    bind({"NominalFlowText"}, [](pump &pump) -> double & { return pump.nominalFlow; }, rules::loadFlow[waterToAir],
         marks({LoadFlows}, [this] { m_test.loadFlow.fill(m_selected()->nominalFlow); }));
    const FieldEvents left{.left = [this] { m_testStale = true; refresh(); }, .marksStale = false};
    for (int side : {cooling, heating}) {
        const auto condition = [&](const QString &box, Sides<double> TestConditions::*value, const FieldRule &rule) {
            m_fields.bind({element(box, side)}, [=, this] { return m_selected() ? &(m_test.*value)[side] : nullptr; },
                          rule, left);
        };
        condition("TestSourceEWTText", &TestConditions::sourceEWT, rules::testTemperature);
        condition("TestSourceFlowText", &TestConditions::sourceFlow, rules::testFlow);
        condition("TestLoadELTText", &TestConditions::loadELT, rules::testLoadTemperature);
        condition("TestLoadFlowText", &TestConditions::loadFlow, rules::loadFlow[waterToAir]);

        const auto result = [&](const QString &name, double SideRating::*value, const Quantity &quantity) {
            m_fields.output({element(name, side)},
                            [=, this] { return quantity.text(m_results[side].*value, m_units); });
        };
        result("TestCapacityLabel", &SideRating::capacity, capacity);
        result("TestPowerLabel", &SideRating::watts, power);
        result("TestCOPLabel", &SideRating::efficiency,
               {0, 1, "###0.0", "###0.0", noText, noText, side == cooling ? BtuPerWh : 1});
    }
    m_fields.output({"ELTLabel(2)"}, [this] {
        return m_type == waterToAir ? GetResString(Text::EATWetBulb) + " / " + GetResString(Text::EATDryBulb)
                                    : GetResString(Text::EWT);
    });
    m_fields.output({"COPLabel(0)"}, [this] {
        return m_units == Units::Metric ? GetResString(Text::COP)
                                        : GetResString(Text::EER) + '/' + GetResString(Text::COP);
    });
    connect(TestCommand, &QPushButton::clicked, this, [this] {
        settle();
        m_results = CalculateTestPerformance(*m_selected(), m_test);
        refresh();
    });
}

void PumpTabs::useLoadTemperaturesOfType()
{
    m_test.loadELT = m_selected()->pumpType == waterToAir ? Sides<double>{67, 70} : Sides<double>{55, 100};
}

void PumpTabs::emptyRow(PumpFit fit, int row, int side)
{
    settle();
    EditedPump &pump = *m_selected();
    CorrectionRow &point = (fit == LoadTemperatures ? pump.eat : pump.elf)[row];
    point.point[side] = point.capacityCorrection[side] = point.wattsCorrection[side] = 0;
    pump.stale[fit] = true;
    m_fitButtons[fit]->setFocus();
    emit edited();
    refresh();
}

void PumpTabs::runFit(PumpFit fit)
{
    settle();
    const FitFault fault = ::runFit(*m_selected(), fit);
    emit edited();
    refresh();
    if (fault == FitFault::RepeatedPoints)
        message(fitMessage(fault));
    else if (fault != FitFault::None)
        message(fitMessage(fault), QMessageBox::Warning, QMessageBox::Ok, GetResString(Text::WarningTitle));
}

bool PumpTabs::showPump()
{
    const EditedPump *pump = m_selected();
    m_testStale = false;
    m_results = {};
    if (!pump) {
        refresh();
        return false;
    }
    m_test = SetTestDefaults(*pump);
    const bool otherType = pump->pumpType != m_type;
    if (otherType)
        useLoadTemperaturesOfType();
    refresh();
    return otherType;
}

void PumpTabs::show(Units units)
{
    m_units = units;
    m_testStale = false;
    refresh();
}

void PumpTabs::refresh()
{
    const EditedPump *pump = m_selected();
    if (pump) {
        m_type = pump->pumpType;
        m_shown = m_units == Units::Metric ? DisplayCoefficientsMetric(pump->coefficients) : pump->coefficients;
        for (const char *box : {"NominalFlowText", "TestLoadFlowText(0)", "TestLoadFlowText(1)"})
            m_fields.setRule(box, rules::loadFlow[m_type]);
    }
    m_fields.show(m_units);
    for (const PumpFit fit : {CoolingSource, HeatingSource, LoadTemperatures, LoadFlows})
        mark(m_fitButtons[fit], "stale", pump && pump->stale[fit] ? "heat-pumps" : "");
    mark(TestCommand, "stale", m_testStale ? "heat-pumps" : "");
}
