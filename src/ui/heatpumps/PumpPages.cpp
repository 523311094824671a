#include "PumpTabs.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"

#include <QGridLayout>
#include <QPushButton>
#include <QRadioButton>

using modResource::GetResString;

// What stands on the pages; their values are bound in PumpTabs.cpp.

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

static QString twoLines(Text first, Text second)
{
    return GetResString(first) + '\n' + GetResString(second);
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
static QLineEdit *valueBox(const QString &name, int side = noSide)
{
    return numberBox(name, side, "-0000.00000");
}

static Page *newPage()
{
    auto *page = new Page({}, 1);
    page->left()->setMaximumWidth(QWIDGETSIZE_MAX); // tables are as wide as they are
    return page;
}

QWidget *PumpTabs::generalPage()
{
    auto *page = new Page({}, 1);
    Section *details = page->left()->section("PumpTabsFrame(0)", GetResString(Text::PumpDetails));
    details->row(label("PumpModelFrame", GetResString(Text::PumpModel)), textBox("PumpModelText"));
    details->row(label("PumpTypeFrame", GetResString(Text::PumpType)),
                 optionButton("PumpTypeOption(0)", GetResString(Text::WaterToAir)));
    details->row(label({}), optionButton("PumpTypeOption(1)", GetResString(Text::WaterToWater)));
    QGridLayout *grid = table(
        page->left()->section("frmManufacturersRecommendations", GetResString(Text::ManufacturerRecommendations)));
    put(grid, 0, 1, columnHead("lblRecommend(2)", GetResString(Text::FlowRate)));
    put(grid, 0, 2, columnHead("lblRecommend(3)", GetResString(Text::PressureDrop)));
    put(grid, 1, 1, columnHead("lblRecommend(4)"));
    put(grid, 1, 2, columnHead("lblRecommend(5)"));
    for (int k : {0, 1}) {
        grid->addWidget(label(element("lblRecommend", k),
                              GetResString(std::array{Text::Recommended, Text::Minimum, Text::Maximum}[k]) + ':'),
                        2 + k, 0);
        put(grid, 2 + k, 1, numberBox(element("txtRecommendedFlow", k)));
        put(grid, 2 + k, 2, numberBox(element("txtRecommendedPressureDrop", k)));
    }
    return page;
}

QPushButton *PumpTabs::fitButton(const QString &name, PumpFit fit)
{
    m_fitButtons[fit] = button(name, GetResString(Text::CalculateCoefficients));
    connect(m_fitButtons[fit], &QPushButton::clicked, this, [=, this] { runFit(fit); });
    return m_fitButtons[fit];
}

QWidget *PumpTabs::sourcePage(int side)
{
    const QString name = sideName[side];
    Page *page = newPage();
    Section *ratings = page->left()->section(
        element("PumpTabsFrame", 1 + side),
        GetResString(std::array{Text::SourceSpecificationsCooling, Text::SourceSpecificationsHeating}[side]));
    QGridLayout *grid = table(ratings);
    put(grid, 2, 0, columnHead(element("EWTLabel", side), GetResString(Text::EWT)));
    put(grid, 3, 0, columnHead(element("EWTUnitsLabel", side)));
    for (int row : {0, 1, 2})
        put(grid, 4 + row, 0, numberBox(element(name + "EWTText", row), side));
    for (int flow : {0, 1}) {
        const int column = 1 + 3 * flow, head = 2 * side + flow;
        const QString box = name + "FR" + QString::number(flow + 1);
        putHead(grid, 0, column,
                label(element("FlowRateLabel", head),
                      GetResString(std::array{Text::FirstFlowRate, Text::SecondFlowRate}[flow])));
        put(grid, 1, column, valueBox(element(name + "FlowRateText", flow), side));
        grid->addWidget(unitLabel(element("FlowRateUnitsLabel", head)), 1, column + 1);
        put(grid, 2, column, columnHead(element("CapacityLabel", head), GetResString(Text::Capacity)));
        put(grid, 2, column + 1, columnHead(element("PowerLabel", head), GetResString(Text::Power)));
        put(grid, 3, column, columnHead(element("CapacityUnitsLabel", head)));
        put(grid, 3, column + 1, columnHead(element("PowerUnitsLabel", head), GetResString(Text::InKilowatts)));
        for (int row : {0, 1, 2}) {
            put(grid, 4 + row, column, valueBox(element(box + "CapacityText", row), side));
            put(grid, 4 + row, column + 1, valueBox(element(box + "PowerText", row), side));
        }
    }
    putHead(grid, 7, 1, label(element("CoefficientsLabel", 4 * side), GetResString(Text::Coefficients)));
    putHead(grid, 7, 4, label(element("FlowCfLabel", side), GetResString(Text::FlowFactor)));
    for (int term : {0, 1, 2}) {
        put(grid, 8 + term, 0, columnHead({}, QChar('a' + term)));
        put(grid, 8 + term, 1, valueBox(element(name + "CoefficientsCapacityText", term)));
        put(grid, 8 + term, 2, valueBox(element(name + "CoefficientsPowerText", term)));
    }
    for (int k : {0, 1})
        put(grid, 8, 4 + k, valueBox(element(name + "FlowFactorText", k)));
    grid->setColumnMinimumWidth(3, 12);
    ratings->buttons({fitButton(element("CalculateCoefficientsCommand", side), PumpFit(side))});
    return page;
}

QWidget *PumpTabs::loadPage(PumpFit fit)
{
    const int frame = fit - LoadTemperatures;
    Page *page = newPage();
    Section *corrections =
        page->left()->section(element("CorrectionsFrame", frame),
                              GetResString(frame ? Text::FlowCorrectionsLOAD : Text::TemperatureCorrectionsLOAD));
    if (frame)
        corrections->row(label("NominalFlowRateLabel(0)", GetResString(Text::NominalFlowRate) + ':'),
                         numberBox("NominalFlowText"), unitLabel("NominalFlowRateLabel(1)"));
    QGridLayout *grid = table(corrections);
    for (int side : {cooling, heating}) {
        const int column = 5 * side;
        const QString name = sideName[side];
        putHead(grid, 0, column,
                sideHead(element("Corrections" + name + "Label", frame), side,
                         GetResString(std::array{Text::CoolingCorrectionsHead, Text::HeatingCorrectionsHead}[side])));
        put(grid, 1, column,
            frame ? columnHead(element("PercentLabel", 2 * side), twoLines(Text::PercentOf, Text::Nominal))
                  : columnHead(element("ELTLabel", side)));
        put(grid, 1, column + 1,
            columnHead(element(name + "CorrectionsCapacityFactorLabel", 2 * frame),
                       twoLines(Text::Capacity, Text::Factor)));
        put(grid, 1, column + 2,
            columnHead(element(name + "CorrectionsPowerFactorLabel", 2 * frame), twoLines(Text::Power, Text::Factor)));
        for (int row = 0; row < 5; ++row) {
            put(grid, 2 + row, column,
                numberBox(element(name + (frame ? "PercentNominalText" : "ELTText"), row), side));
            put(grid, 2 + row, column + 1,
                valueBox(element(name + "CorrectionsCapacityFactorText", 5 * frame + row), side));
            put(grid, 2 + row, column + 2,
                valueBox(element(name + "CorrectionsPowerFactorText", 5 * frame + row), side));
            if (row >= 3) { // the first three points are needed
                auto *zero = button(element("cmdZeroZap", 4 * frame + 2 * side + row - 3), "0");
                zero->setToolTip(GetResString(Text::Clear));
                connect(zero, &QPushButton::clicked, this, [=, this] { emptyRow(fit, row, side); });
                put(grid, 2 + row, column + 3, zero);
            }
        }
        putHead(grid, 7, column + 1, label({}, GetResString(Text::Coefficients)));
        for (int term = 0; term < 4; ++term) {
            put(grid, 8 + term, column, columnHead({}, QChar('a' + term)));
            put(grid, 8 + term, column + 1,
                valueBox(element(name + "CorrectionsCapacityCoefficientsText", 4 * frame + term)));
            put(grid, 8 + term, column + 2,
                valueBox(element(name + "CorrectionsPowerCoefficientsText", 4 * frame + term)));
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
        for (int side : {cooling, heating}) {
            values[side] = sideHead(element(name, side), side);
            values[side]->setFixedWidth(numberWidth(this));
        }
        section->twin(caption, values[0], values[1], unit);
    };
    Section *source = page->left()->section("SourceLoadLabel(0)", GetResString(Text::SourceHead));
    source->heads(sideHead({}, 0, GetResString(Text::Cooling)), sideHead({}, 1, GetResString(Text::Heating)));
    boxes(source, label("EWTLabel(2)", GetResString(Text::EWT)), "TestSourceEWTText", unitLabel("EWTUnitsLabel(2)"));
    boxes(source, label("FlowRateLabel(4)", GetResString(Text::Flow)), "TestSourceFlowText",
          unitLabel("FlowRateUnitsLabel(4)"));
    Section *load = page->left()->section("SourceLoadLabel(1)", GetResString(Text::LoadHead));
    boxes(load, label("ELTLabel(2)"), "TestLoadELTText", unitLabel("ELTUnitsLabel(2)"));
    boxes(load, label("FlowRateLabel(5)", GetResString(Text::Flow)), "TestLoadFlowText",
          unitLabel("NominalFlowRateLabel(2)"));
    TestCommand = button("TestCommand", GetResString(Text::Test));
    load->buttons({TestCommand});
    Section *outcome = page->left()->section("SourceLoadLabel(2)", GetResString(Text::ResultsHead));
    results(outcome, label("CapacityLabel(4)", GetResString(Text::Capacity)), "TestCapacityLabel",
            unitLabel("CapacityUnitsLabel(4)"));
    results(outcome, label("PowerLabel(4)", GetResString(Text::Power)), "TestPowerLabel",
            unitLabel("PowerUnitsLabel(4)", GetResString(Text::InKilowatts)));
    results(outcome, label("COPLabel(0)"), "TestCOPLabel");
    return page;
}
