#include "PumpTabs.h"

#include "core/base/Texts.h"
#include "platform/Dialogs.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QLineEdit>
#include <QPushButton>
#include <QTabBar>

using modResource::GetResString;

PumpTabs::PumpTabs(std::function<EditedPump *()> selected, Condition hasUniqueName)
    : m_selected(std::move(selected)), m_hasUniqueName(std::move(hasUniqueName)), m_fields(this)
{
    setObjectName("PumpDataTabs");
    addTab(generalPage(), GetResString(Text::General));
    addTab(sourceRatingsPage(cooling), GetResString(Text::Cooling));
    addTab(sourceRatingsPage(heating), GetResString(Text::Heating));
    addTab(loadCorrectionsPage(LoadTemperatures), GetResString(Text::LoadTemperatures));
    addTab(loadCorrectionsPage(LoadFlows), GetResString(Text::LoadFlows));
    addTab(performanceTestPage(), GetResString(Text::Test));
    connect(&m_fields, &FieldSet::inputChanged, this, &PumpTabs::edited);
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

FieldEvents PumpTabs::markFitsStaleOnLeave(QList<PumpFit> fits, std::function<void()> alsoOnLeave)
{
    return {.left = [=, this] {
        EditedPump *pump = m_selected();
        if (!pump)
            return;
        for (const PumpFit fit : fits)
            pump->stale[fit] = true;
        if (alsoOnLeave)
            alsoOnLeave();
        emit edited();
        refresh();
    }};
}

void PumpTabs::replaceLoadTemperaturesForType()
{
    EditedPump &pump = *m_selected();
    const CorrectionRows before = pump.eat;
    // If the user changes the type back, the load temperatures that belonged to this type are restored.
    if (m_formerLoadTemps) {
        for (size_t row = 0; row < before.size(); ++row)
            pump.eat[row].point = (*m_formerLoadTemps)[row].point;
    } else {
        replaceDefaultLoadTemperatures(pump, m_type);
    }
    m_formerLoadTemps = before;
    pump.stale[LoadTemperatures] |= needsFit(pump, LoadTemperatures);
    resetTestLoadTemperatures();
    refresh();
}

void PumpTabs::resetTestLoadTemperatures()
{
    m_test.loadELT = m_selected()->pumpType == waterToAir ? Sides<double>{67, 70} : Sides<double>{55, 100};
}

void PumpTabs::clearCorrectionPoint(PumpFit fit, int row, int side)
{
    settle();
    EditedPump &pump = *m_selected();
    CorrectionRow &point = (fit == LoadTemperatures ? pump.eat : pump.elf)[row];
    point.point[side] = point.capacityCorrection[side] = point.wattsCorrection[side] = 0;
    pump.stale[fit] = true;
    m_formerLoadTemps.reset();
    m_fitButtons[fit]->setFocus();
    emit edited();
    refresh();
}

void PumpTabs::runFit(PumpFit fit)
{
    settle();
    const FitFault fault = ::runFit(*m_selected(), fit);
    clearTest();
    emit edited();
    refresh();
    if (fault == FitFault::RepeatedPoints)
        message(fitMessage(fault));
    else if (fault != FitFault::None)
        message(fitMessage(fault), QMessageBox::Warning, QMessageBox::Ok, GetResString(Text::WarningTitle));
}

void PumpTabs::clearTest()
{
    m_testStale = false;
    m_results = {};
}

void PumpTabs::selectNameForTyping()
{
    setCurrentIndex(0);
    auto *name = findChild<QLineEdit *>("PumpModelText");
    name->setFocus();
    name->selectAll();
}

bool PumpTabs::showPumpAndCheckIfTypeDiffers()
{
    const EditedPump *pump = m_selected();
    m_formerLoadTemps.reset();
    clearTest();
    if (!pump) {
        refresh();
        return false;
    }
    m_test = SetTestDefaults(*pump);
    const bool otherType = pump->pumpType != m_type;
    if (otherType)
        resetTestLoadTemperatures();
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
        m_coefficients = m_units == Units::Metric ? DisplayCoefficientsMetric(pump->coefficients) : pump->coefficients;
    }
    m_fields.show(m_units);
    for (const PumpFit fit : {CoolingSource, HeatingSource, LoadTemperatures, LoadFlows})
        mark(m_fitButtons[fit], "stale", pump && pump->stale[fit] ? "heat-pumps" : "");
    mark(TestCommand, "stale", m_testStale ? "heat-pumps" : "");
}
