#include "GridCommands.h"
#include "frmBHDesign.h"

#include "core/base/Texts.h"
#include "core/design/LengthMode.h"
#include "core/design/TimeStepFile.h"
#include "core/design/borehole/BorePattern.h"
#include "core/design/borehole/IdfFile.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/design/LoadsLink.h"
#include "ui/graphs/frmCompareResults.h"
#include "ui/graphs/frmEcGraph2D.h"

#include <QAction>
#include <QFileInfo>

using modResource::GetResString;

// Runs beside the window up to where it returns; the data files belong to the work.
LongRun::Outcome frmBHDesign::takeOver(BoreholeRun run, const BoreholeDocument &design, Units units,
                                       RunControl &control)
{
    QString fileName;
    std::exception_ptr failure;
    const std::vector<TimeStep> &steps = run.results.timeSteps;
    const bool simulated = run.completed && !steps.empty(),
               exchanged = simulated && run.results.hourly && steps.size() <= hoursPerYear;
    try {
        std::vector<FileContent> files;
        if (simulated)
            files.push_back(encodeTimeSteps(steps, run.results.hourly, design, units));
        if (exchanged)
            files.push_back(encodeApsExchange(steps, run.results.simulatedLoad, design));
        if (simulated && control.proceed(1)) {
            writeFiles(files);
            fileName = QFileInfo(files[0].path).fileName();
        }
    } catch (...) {
        failure = std::current_exception();
    }
    return [this, run = std::make_shared<BoreholeRun>(std::move(run)), fileName, exchanged, failure] {
        showNotices(run->notices);
        if (!run->completed)
            return;
        takeRun(m_document, std::move(*run));
        m_timeDataFileName = fileName;
        loads().takeFoundTemps();
        markCurrent();
        shell().command("mnuExportAPS")->setEnabled(exchanged && !failure);
        QAction *exportIDF = shell().command("mnuFileExportIDF");
        exportIDF->setEnabled(false); // a file that can't be written leaves that of another field
        attempt([&] { exportIDF->setEnabled(IDFout(m_document)); });
        if (failure)
            attempt([&] { std::rethrow_exception(failure); });
    };
}

DesignWindow::Work frmBHDesign::run(const HybridShare &share)
{
    const std::shared_ptr<PumpRating> rating = pumps();
    if (m_document.timeModeValue != TimeMode::DesignDay && !m_document.ZoneList.empty() && !rating->hasAverageBlock()) {
        message(GetResString(Text::RequiresMonthlyLoads));
        leaveRefusedMode();
        if (m_designDay) // else the design opened in that mode, without results that could come back
            return {};
    }
    const bool hours = m_document.timeModeValue == TimeMode::Hourly && !m_document.ZoneList.empty() &&
        !m_document.ZoneList[0].hourlyLoads.empty();
    if (hours &&
        message(GetResString(Text::CalculationTakesTime) + "\n" + GetResString(Text::ShorterPeriodRecommended),
                QMessageBox::NoIcon, QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel) != QMessageBox::Yes)
        return {};
    if (!renewGridFile(*this))
        return {};
    return
        [this, design = m_document, share, rating, units = units(), residential = residential()](RunControl &control) {
            return takeOver(calculateBorehole(design, share, *rating, control, residential), design, units, control);
        };
}

void frmBHDesign::setDesignMode(TimeMode mode)
{
    if (mode == m_document.timeModeValue)
        return;
    if (m_document.timeModeValue == TimeMode::DesignDay)
        m_designDay = m_document;
    const double length = m_document.fixedLengthMode ? m_document.fixedBoreLength : requiredBoreLength(m_document);
    m_document.timeModeValue = mode;
    if (mode != TimeMode::DesignDay) { // simulations follow a given field
        if (length > 0)
            m_document.fixedBoreLength = length;
        m_document.fixedForSimulation |= !m_document.fixedLengthMode;
        switchFixedLength(m_document, true);
        loads().sendInletTemps();
    }
    clearResults(m_document);
    fields.show();
}

// The design day comes back as it was left, with its length mode and its results.
void frmBHDesign::leaveRefusedMode()
{
    const bool fixedByUser = !m_document.fixedForSimulation;
    setDesignMode(TimeMode::DesignDay);
    switchFixedLength(m_document, fixedByUser);
    if (m_designDay) {
        m_document.fixedBoreLength = m_designDay->fixedBoreLength;
        m_document.inletTemp = m_designDay->inletTemp;
        m_document.outletTemp = m_designDay->outletTemp;
        m_document.hybridPercent = m_designDay->hybridPercent;
        m_document.replaceResults(m_designDay->results);
        m_document.calculatedWith = m_designDay->calculatedWith;
    }
    loads().sendInletTemps();
    fields.show();
}

void frmBHDesign::openSimulationGraph()
{
    const std::vector<TimeStep> &steps = m_document.results.timeSteps;
    if (!steps.empty())
        shell().show(new frmEcGraph2D(shell(),
                                      {.steps = steps,
                                       .hourly = m_document.timeModeValue == TimeMode::Hourly,
                                       .units = units(),
                                       .fileName = m_timeDataFileName,
                                       .design = windowTitle()}));
}

void frmBHDesign::showTimeGraph()
{
    settle();
    if (m_document.timeModeValue == TimeMode::DesignDay)
        return showDesignDayCurve();
    if (m_document.timeModeValue == TimeMode::Hourly)
        return openSimulationGraph();
    if (!renewGridFile(*this))
        return;
    start([this, current = resultsCurrent(), design = m_document, rating = pumps(),
           units = units()](RunControl &control) -> LongRun::Outcome {
        BoreholeRun run = simulateBorehole(design, false, *rating, control);
        return [this, current, completed = run.completed, take = takeOver(std::move(run), design, units, control)] {
            take();
            if (completed && !current)
                m_document.calculatedWith = {}; // the field is still the one sized before
            if (completed)
                openSimulationGraph();
        };
    });
}

void frmBHDesign::compareModes()
{
    settle();
    const bool hours = m_document.timeModeValue == TimeMode::Hourly;
    if (hours &&
        message(GetResString(Text::ComparisonTakesTime) + "\n" + GetResString(Text::ComparisonUsesOneYear) + "\n" +
                    GetResString(Text::ContinueQuestion),
                QMessageBox::NoIcon, QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel) != QMessageBox::Yes)
        return;
    if (!renewGridFile(*this))
        return;
    start([this, hours, design = m_document, rating = pumps(), units = units(),
           residential = residential()](RunControl &control) {
        ModeRuns runs = calculateModes(design, *rating, control, residential);
        return [this, hours, saved = runs.saved, take = takeOver(std::move(runs.run), design, units, control)] {
            take();
            m_document.saved = saved;
            if (hours && m_document.numberOfYears != 1)
                m_document.calculatedWith = {}; // they tell of a single year
            frmCompareResults::compare(shell(), windowTitle(), saved, this->units());
        };
    });
}
