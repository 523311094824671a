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
    constexpr int frame = 4; // room for the frame around a page
    QSize size = QTabWidget::sizeHint();
    for (int i = 0; i < count(); ++i) {
        const QSize content = static_cast<const Page *>(widget(i))->widget()->sizeHint();
        size = size.expandedTo(content + QSize(frame, tabBar()->sizeHint().height() + frame));
    }
    return size;
}

FieldEvents PumpTabs::onLeaveMarkEdited(std::function<void(EditedPump &)> work)
{
    return {.left = [=, this] {
        if (!m_selected())
            return;
        if (work)
            work(*m_selected());
        emit edited();
        refresh();
    }};
}

FieldEvents PumpTabs::onLeaveMarkCoefficientsStale(PumpFit fit, std::function<void(EditedPump &)> work)
{
    return onLeaveMarkEdited([=](EditedPump &pump) {
        pump.stale[fit] = true;
        if (work)
            work(pump);
    });
}

// Call this after the user has chosen another type of heat pump: for a building with air or with water. Corrections for
// temperatures on the building's side that still have the usual values of the former type get those of the new type. If
// the user changes the type back, the temperatures from before are restored.
void PumpTabs::swapLoadTemperaturesForType()
{
    EditedPump &pump = *m_selected();
    const int formerType = m_type; // refresh() replaces m_type by the new type
    const CorrectionRows beforeChange = pump.eat; // the corrections for temperatures on the building's side
    // There are only two types. So after a first change, every further change goes back to the type from before.
    const bool changedBack = m_formerLoadTemps.has_value();
    if (changedBack) {
        for (size_t row = 0; row < beforeChange.size(); ++row)
            pump.eat[row].point = (*m_formerLoadTemps)[row].point;
    } else {
        replaceDefaultLoadTemperatures(pump, formerType);
    }
    m_formerLoadTemps = beforeChange;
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
    if (fit == LoadTemperatures)
        m_formerLoadTemps.reset();
    m_fitButtons[fit]->setFocus(); // the coefficients must be calculated next
    emit edited();
    refresh();
}

void PumpTabs::fitCoefficients(PumpFit fit)
{
    settle();
    const FitFault fault = runFit(*m_selected(), fit);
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
    m_isTestButtonColoured = false;
    m_results = {};
}

void PumpTabs::selectNameForTyping()
{
    setCurrentIndex(0);
    auto *name = findChild<QLineEdit *>("PumpModelText");
    name->setFocus();
    name->selectAll();
}

void PumpTabs::showSelectedPumpAndRestartTest()
{
    m_formerLoadTemps.reset();
    clearTest();
    if (const EditedPump *pump = m_selected()) {
        m_test = defaultTestConditions(*pump);
        // The test begins at load temperatures of the heat pump's corrections. But after a heat pump of the other type,
        // it begins at the usual temperatures of the new type.
        if (pump->pumpType != m_type)
            resetTestLoadTemperatures();
    }
    refresh();
}

void PumpTabs::showInUnits(Units units)
{
    m_units = units;
    m_isTestButtonColoured = false;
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
    const auto markStale = [](QPushButton *button, bool isStale) {
        mark(button, "stale", isStale ? "heat-pumps" : ""); // the style sheet has a colour for this name
    };
    for (const PumpFit fit : allFits)
        markStale(m_fitButtons[fit], pump && pump->stale[fit]);
    markStale(TestCommand, m_isTestButtonColoured);
}
