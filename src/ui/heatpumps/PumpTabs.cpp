#include "PumpTabs.h"

#include "core/base/Numbers.h"
#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QGridLayout>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QTabBar>
#include <limits>

using modResource::GetResString;

static constexpr double most = std::numeric_limits<double>::max(), marker = -1; // stored while a box holds no number

static constexpr Quantity waterFlow{0, 3.785412, "###0.0", "###0.0", 3215, 3214};
static constexpr Quantity airFlow{0, 0.4719474, "###0", "###0", 2874, 2873};
static constexpr Quantity head{0, 0.3048, "###0.0", "###0.0", 3411, 3410};
static constexpr Quantity temperature{32, 5 / 9.0, "###0.0", "###0.0", 4232, 4231};
static constexpr Quantity capacity{0, 0.2931, "###0.0", "###0.0", 4235, 4234};
static constexpr Quantity power{0, 1, "###0.00", "###0.00", 4234, 4234};
static constexpr Quantity factor{0, 1, "###0.000", "###0.000"};

static constexpr FieldRule entry(const Quantity &quantity, double high, double outside, const char *zero = nullptr)
{
    return {.quantity = &quantity, .low = 0, .high = high, .outside = outside, .whenLeft = true, .noNumber = marker,
            .zero = zero};
}

namespace rules {
static constexpr FieldRule recommendedFlow{&waterFlow, 0, most, 0}, pressureDrop{&head, 0, most, 0};
static constexpr FieldRule ratingFlow{&waterFlow, -most, most, 0};
static constexpr FieldRule sourceTemperature[]{entry(temperature, 212, 90), entry(temperature, 212, 50)};
static constexpr FieldRule ratedCapacity = entry(capacity, most, 0), ratedPower = entry(power, most, 0);
static constexpr FieldRule loadTemperature = entry(temperature, 212, 0, "###0.0");
static constexpr FieldRule percent = entry(quantity::plain, 10000, 100, "###0");
static constexpr FieldRule correction = entry(factor, most, 1);
static constexpr FieldRule loadFlow[]{entry(airFlow, 1e6, 0), entry(waterFlow, 1e6, 0)}; // by pump type
static constexpr FieldRule testTemperature = entry(temperature, 212, 55), testFlow = entry(waterFlow, most, 1);
static constexpr FieldRule testLoadTemperature = entry(temperature, 212, 68);
}

static const QString sideName[]{"Cooling", "Heating"};

// A table of boxes under column heads, at the left of a section.
static QGridLayout *table(Section *section)
{
    auto *area = new QWidget;
    auto *grid = new QGridLayout(area);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setHorizontalSpacing(8);
    grid->setVerticalSpacing(6);
    grid->setColumnStretch(20, 1);
    section->wide(area);
    return grid;
}

static QString text(int uiString, int second, const char *between)
{
    return GetResString(uiString) + between + GetResString(second);
}

static void put(QGridLayout *grid, int row, int column, QWidget *widget)
{
    grid->addWidget(widget, row, column, Qt::AlignRight | Qt::AlignVCenter);
}

static void putHead(QGridLayout *grid, int row, int column, QWidget *head) // over the columns from this one on
{
    grid->addWidget(head, row, column, 1, 3, Qt::AlignLeft | Qt::AlignVCenter);
}

static QLabel *columnHead(const QString &name, const QString &text = {})
{
    QLabel *head = unitLabel(name, text);
    head->setAlignment(Qt::AlignRight | Qt::AlignBottom);
    return head;
}

// Boxes as wide as the coefficients below them.
static QLineEdit *valueBox(const QString &name, int side)
{
    QLineEdit *box = numberBox(name, side);
    box->setFixedWidth(box->fontMetrics().horizontalAdvance("-0000.00000") + 14);
    return box;
}

static QLineEdit *resultBox(const QString &name)
{
    QLineEdit *box = valueBox(name, noSide);
    box->setReadOnly(true);
    box->setFocusPolicy(Qt::ClickFocus);
    return box;
}

PumpTabs::PumpTabs(std::function<EditedPump *()> selected) : m_selected(std::move(selected)), m_fields(this)
{
    setObjectName("PumpDataTabs");
    addTab(generalPage(), GetResString(4220));
    addTab(sourcePage(0), GetResString(2839));
    addTab(sourcePage(1), GetResString(2840));
    addTab(loadPage(LoadTemperatures), GetResString(4251));
    addTab(loadPage(LoadFlows), GetResString(4252));
    addTab(testPage(), GetResString(4260));
    bindGeneral();
    for (int side : {0, 1}) {
        bindSource(side);
        bindLoad(side);
    }
    bindTest();
}

static Page *newPage()
{
    auto *page = new Page({}, 1);
    page->left()->setMaximumWidth(QWIDGETSIZE_MAX); // tables are as wide as they are
    return page;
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

QWidget *PumpTabs::generalPage()
{
    auto *page = new Page({}, 1);
    Section *details = page->left()->section("PumpTabsFrame(0)", GetResString(4222));
    details->row(label("PumpModelFrame", GetResString(4223)), textBox("PumpModelText"));
    details->row(label("PumpTypeFrame", GetResString(4224)), optionButton("PumpTypeOption(0)", GetResString(2862)));
    details->row(label({}), optionButton("PumpTypeOption(1)", GetResString(2863)));
    QGridLayout *grid = table(page->left()->section("frmManufacturersRecommendations", GetResString(12433)));
    put(grid, 0, 1, columnHead("lblRecommend(2)", GetResString(3213)));
    put(grid, 0, 2, columnHead("lblRecommend(3)", GetResString(11545)));
    put(grid, 1, 1, columnHead("lblRecommend(4)"));
    put(grid, 1, 2, columnHead("lblRecommend(5)"));
    for (int k : {0, 1}) {
        grid->addWidget(label(element("lblRecommend", k), GetResString(12430 + k) + ':'), 2 + k, 0);
        put(grid, 2 + k, 1, numberBox(element("txtRecommendedFlow", k)));
        put(grid, 2 + k, 2, numberBox(element("txtRecommendedPressureDrop", k)));
    }
    return page;
}

QPushButton *PumpTabs::fitButton(const QString &name, PumpFit fit)
{
    m_fitButtons[fit] = button(name, GetResString(4239));
    connect(m_fitButtons[fit], &QPushButton::clicked, this, [=, this] { runFit(fit); });
    return m_fitButtons[fit];
}

QWidget *PumpTabs::sourcePage(int side)
{
    const QString &name = sideName[side];
    Page *page = newPage();
    Section *ratings = page->left()->section(element("PumpTabsFrame", 1 + side), GetResString(4225 + side));
    QGridLayout *grid = table(ratings);
    put(grid, 2, 0, columnHead(element("EWTLabel", side), GetResString(4230)));
    put(grid, 3, 0, columnHead(element("EWTUnitsLabel", side)));
    for (int row : {0, 1, 2})
        put(grid, 4 + row, 0, numberBox(element(name + "EWTText", row), side));
    for (int flow : {0, 1}) {
        const int column = 1 + 3 * flow, head = 2 * side + flow;
        const QString box = name + "FR" + QString::number(flow + 1);
        putHead(grid, 0, column, label(element("FlowRateLabel", head), GetResString(4228 + flow)));
        put(grid, 1, column, valueBox(element(name + "FlowRateText", flow), side));
        grid->addWidget(unitLabel(element("FlowRateUnitsLabel", head)), 1, column + 1);
        put(grid, 2, column, columnHead(element("CapacityLabel", head), GetResString(4233)));
        put(grid, 2, column + 1, columnHead(element("PowerLabel", head), GetResString(4236)));
        put(grid, 3, column, columnHead(element("CapacityUnitsLabel", head)));
        put(grid, 3, column + 1, columnHead(element("PowerUnitsLabel", head), GetResString(4234)));
        for (int row : {0, 1, 2}) {
            put(grid, 4 + row, column, valueBox(element(box + "CapacityText", row), side));
            put(grid, 4 + row, column + 1, valueBox(element(box + "PowerText", row), side));
        }
    }
    putHead(grid, 7, 1, label(element("CoefficientsLabel", 4 * side), GetResString(4237)));
    putHead(grid, 7, 4, label(element("FlowCfLabel", side), GetResString(4238)));
    for (int term : {0, 1, 2}) {
        put(grid, 8 + term, 0, columnHead({}, QChar('a' + term)));
        put(grid, 8 + term, 1, resultBox(element(name + "CoefficientsCapacityText", term)));
        put(grid, 8 + term, 2, resultBox(element(name + "CoefficientsPowerText", term)));
    }
    for (int k : {0, 1})
        put(grid, 8, 4 + k, resultBox(element(name + "FlowFactorText", k)));
    grid->setColumnMinimumWidth(3, 12);
    ratings->buttons({fitButton(element("CalculateCoefficientsCommand", side), PumpFit(side))});
    return page;
}

QWidget *PumpTabs::loadPage(PumpFit fit)
{
    const int frame = fit - LoadTemperatures;
    Page *page = newPage();
    Section *corrections = page->left()->section(element("CorrectionsFrame", frame), GetResString(frame ? 4250 : 4240));
    if (frame)
        corrections->row(label("NominalFlowRateLabel(0)", GetResString(4247) + ':'), numberBox("NominalFlowText"),
                         unitLabel("NominalFlowRateLabel(1)"));
    QGridLayout *grid = table(corrections);
    for (int side : {0, 1}) {
        const int column = 5 * side;
        const QString &name = sideName[side];
        putHead(grid, 0, column,
                sideHead(element("Corrections" + name + "Label", frame), side, GetResString(4241 + side)));
        put(grid, 1, column, frame ? columnHead(element("PercentLabel", 2 * side), text(4248, 4249, "\n"))
                                   : columnHead(element("ELTLabel", side)));
        put(grid, 1, column + 1,
            columnHead(element(name + "CorrectionsCapacityFactorLabel", 2 * frame), text(4233, 4245, "\n")));
        put(grid, 1, column + 2,
            columnHead(element(name + "CorrectionsPowerFactorLabel", 2 * frame), text(4236, 4245, "\n")));
        for (int row = 0; row < 5; ++row) {
            put(grid, 2 + row, column,
                numberBox(element(name + (frame ? "PercentNominalText" : "ELTText"), row), side));
            put(grid, 2 + row, column + 1,
                valueBox(element(name + "CorrectionsCapacityFactorText", 5 * frame + row), side));
            put(grid, 2 + row, column + 2,
                valueBox(element(name + "CorrectionsPowerFactorText", 5 * frame + row), side));
            if (row >= 3) { // the first three points are needed
                auto *zero = button(element("cmdZeroZap", 4 * frame + 2 * side + row - 3), "0");
                zero->setToolTip(GetResString(2833)); // Clear
                connect(zero, &QPushButton::clicked, this, [=, this] { emptyRow(fit, row, side); });
                put(grid, 2 + row, column + 3, zero);
            }
        }
        putHead(grid, 7, column + 1, label({}, GetResString(4237)));
        for (int term = 0; term < 4; ++term) {
            put(grid, 8 + term, column, columnHead({}, QChar('a' + term)));
            put(grid, 8 + term, column + 1,
                resultBox(element(name + "CorrectionsCapacityCoefficientsText", 4 * frame + term)));
            put(grid, 8 + term, column + 2,
                resultBox(element(name + "CorrectionsPowerCoefficientsText", 4 * frame + term)));
        }
    }
    grid->setColumnMinimumWidth(4, 12);
    corrections->buttons({fitButton(element("CoefficientsCalculateCommand", frame), fit)});
    return page;
}

QWidget *PumpTabs::testPage()
{
    auto *page = new Page({}, 1);
    const auto boxes = [](Section *section, QLabel *caption, const QString &name, QLabel *unit) {
        section->twin(caption, numberBox(element(name, 0), 0), numberBox(element(name, 1), 1), unit);
    };
    const auto results = [this](Section *section, QLabel *caption, const QString &name, QLabel *unit = nullptr) {
        QLabel *values[2];
        for (int side : {0, 1}) {
            values[side] = sideHead(element(name, side), side);
            values[side]->setFixedWidth(fontMetrics().horizontalAdvance("00000.00") + 14);
        }
        section->twin(caption, values[0], values[1], unit);
    };
    Section *source = page->left()->section("SourceLoadLabel(0)", GetResString(4261));
    source->heads(sideHead({}, 0, GetResString(2839)), sideHead({}, 1, GetResString(2840)));
    boxes(source, label("EWTLabel(2)", GetResString(4230)), "TestSourceEWTText", unitLabel("EWTUnitsLabel(2)"));
    boxes(source, label("FlowRateLabel(4)", GetResString(9212)), "TestSourceFlowText",
          unitLabel("FlowRateUnitsLabel(4)"));
    Section *load = page->left()->section("SourceLoadLabel(1)", GetResString(4262));
    boxes(load, label("ELTLabel(2)"), "TestLoadELTText", unitLabel("ELTUnitsLabel(2)"));
    boxes(load, label("FlowRateLabel(5)", GetResString(9212)), "TestLoadFlowText",
          unitLabel("NominalFlowRateLabel(2)"));
    TestCommand = button("TestCommand", GetResString(4260));
    load->buttons({TestCommand});
    Section *outcome = page->left()->section("SourceLoadLabel(2)", GetResString(4263));
    results(outcome, label("CapacityLabel(4)", GetResString(4233)), "TestCapacityLabel",
            unitLabel("CapacityUnitsLabel(4)"));
    results(outcome, label("PowerLabel(4)", GetResString(4236)), "TestPowerLabel",
            unitLabel("PowerUnitsLabel(4)", GetResString(4234)));
    results(outcome, label("COPLabel(0)"), "TestCOPLabel");
    return page;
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
    m_fields.output({"lblRecommend(4)", "FlowRateUnitsLabel(4)"}, [=] { return bracketed(waterFlow); });
    m_fields.output({"lblRecommend(5)"}, [=] { return bracketed(head); });
    m_fields.output({"NominalFlowRateLabel(2)"}, [=, this] { return bracketed(*rules::loadFlow[m_type].quantity); });
    m_fields.output({"NominalFlowRateLabel(1)"}, [this] { return rules::loadFlow[m_type].quantity->unit(m_units); });
    m_fields.unit({"FlowRateUnitsLabel(0)", "FlowRateUnitsLabel(1)", "FlowRateUnitsLabel(2)", "FlowRateUnitsLabel(3)"},
                  waterFlow);
    m_fields.unit({"EWTUnitsLabel(0)", "EWTUnitsLabel(1)", "EWTUnitsLabel(2)", "ELTUnitsLabel(2)"}, temperature);
    m_fields.unit({"CapacityUnitsLabel(0)", "CapacityUnitsLabel(1)", "CapacityUnitsLabel(2)", "CapacityUnitsLabel(3)",
                   "CapacityUnitsLabel(4)"}, capacity);
    connect(&m_fields, &FieldSet::edited, this, &PumpTabs::edited);
}

void PumpTabs::bindSource(int side)
{
    const QString &name = sideName[side];
    const int firstRow = side == 0 ? 3 : 0;
    if (side == 0) { // the rating flows hold for both sides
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
    const QString &name = sideName[side];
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
        return GetResString(m_type == 0 ? 4243 + side : 4230) + '\n' + temperature.unit(m_units);
    });
}

void PumpTabs::bindTest()
{
    bind({"NominalFlowText"}, [](pump &pump) -> double & { return pump.nominalFlow; }, rules::loadFlow[0],
         marks({LoadFlows}, [this] { m_test.loadFlow.fill(m_selected()->nominalFlow); }));
    const FieldEvents left{.left = [this] { m_testStale = true; refresh(); }, .marksStale = false};
    for (int side : {0, 1}) {
        const auto condition = [&](const QString &box, Sides<double> TestConditions::*value, const FieldRule &rule) {
            m_fields.bind({element(box, side)}, [=, this] { return m_selected() ? &(m_test.*value)[side] : nullptr; },
                          rule, left);
        };
        condition("TestSourceEWTText", &TestConditions::sourceEWT, rules::testTemperature);
        condition("TestSourceFlowText", &TestConditions::sourceFlow, rules::testFlow);
        condition("TestLoadELTText", &TestConditions::loadELT, rules::testLoadTemperature);
        condition("TestLoadFlowText", &TestConditions::loadFlow, rules::loadFlow[0]);

        const auto result = [&](const QString &name, double SideRating::*value, const Quantity &quantity) {
            m_fields.output({element(name, side)},
                            [=, this] { return quantity.text(m_results[side].*value, m_units); });
        };
        result("TestCapacityLabel", &SideRating::capacity, capacity);
        result("TestPowerLabel", &SideRating::watts, power);
        result("TestCOPLabel", &SideRating::efficiency, {0, 1, "###0.0", "###0.0", 0, 0, side == 0 ? BtuPerWh : 1});
    }
    m_fields.output({"ELTLabel(2)"}, [this] { return m_type == 0 ? text(4243, 4244, " / ") : GetResString(4230); });
    m_fields.output({"COPLabel(0)"},
                    [this] { return m_units == Units::Metric ? GetResString(2844) : text(4264, 2844, "/"); });
    connect(TestCommand, &QPushButton::clicked, this, [this] {
        settle();
        m_results = CalculateTestPerformance(*m_selected(), m_test);
        refresh();
    });
}

void PumpTabs::useLoadTemperaturesOfType()
{
    m_test.loadELT = m_selected()->pumpType == 0 ? Sides<double>{67, 70} : Sides<double>{55, 100};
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
        message(fitMessage(fault), QMessageBox::Warning, QMessageBox::Ok, GetResString(4511));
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
