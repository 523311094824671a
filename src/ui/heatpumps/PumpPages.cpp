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

static QString twoLines(int uiString, int second)
{
    return GetResString(uiString) + '\n' + GetResString(second);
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
    const QString name = sideName[side];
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
    Section *corrections = page->left()->section(element("CorrectionsFrame", frame), GetResString(frame ? 4250 : 4240));
    if (frame)
        corrections->row(label("NominalFlowRateLabel(0)", GetResString(4247) + ':'), numberBox("NominalFlowText"),
                         unitLabel("NominalFlowRateLabel(1)"));
    QGridLayout *grid = table(corrections);
    for (int side : {0, 1}) {
        const int column = 5 * side;
        const QString name = sideName[side];
        putHead(grid, 0, column,
                sideHead(element("Corrections" + name + "Label", frame), side, GetResString(4241 + side)));
        put(grid, 1, column, frame ? columnHead(element("PercentLabel", 2 * side), twoLines(4248, 4249))
                                   : columnHead(element("ELTLabel", side)));
        put(grid, 1, column + 1,
            columnHead(element(name + "CorrectionsCapacityFactorLabel", 2 * frame), twoLines(4233, 4245)));
        put(grid, 1, column + 2,
            columnHead(element(name + "CorrectionsPowerFactorLabel", 2 * frame), twoLines(4236, 4245)));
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
        for (int side : {0, 1}) {
            values[side] = sideHead(element(name, side), side);
            values[side]->setFixedWidth(numberWidth(this));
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
