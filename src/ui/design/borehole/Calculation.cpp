#include "GridCommands.h"
#include "frmBHDesign.h"

#include "core/base/Texts.h"
#include "core/design/TimeStepFile.h"
#include "core/design/borehole/DesignMode.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/design/LoadsLink.h"
#include "ui/graphs/frmCompareResults.h"
#include "ui/graphs/frmEcGraph2D.h"

#include <QAction>
#include <QFileInfo>

using modResource::GetResString;

// The outcome of a calculation and of writing its data files.
struct FinishedRun {
    BoreholeRun run;
    QString timeDataFileName;
    bool canBeExported = false; // whether an .aps file can be exported; it needs hourly results of one year at most
    std::exception_ptr failure;
};

// Writes the time steps of a simulation to data files. This function runs in the thread of the calculation. It must not
// use the window, because the user may have closed it.
static std::shared_ptr<FinishedRun> writeDataFiles(BoreholeRun run, const BoreholeDocument &design, Units units,
                                                   RunControl &control)
{
    auto finished = std::make_shared<FinishedRun>();
    const QList<TimeStep> &steps = run.results.timeSteps;
    const bool simulated = run.mayBeStored && !steps.empty();
    finished->canBeExported = simulated && run.results.hourly && steps.size() <= hoursPerYear;
    try {
        std::vector<FileContent> files;
        if (simulated)
            files.push_back(encodeTimeSteps(steps, run.results.hourly, design, units));
        if (finished->canBeExported)
            files.push_back(encodeApsExchange(steps, run.results.simulatedLoad, design));
        const auto proceed = [&control] { return control.proceed(1); };
        if (simulated && proceed() && writeFiles(files, proceed))
            finished->timeDataFileName = QFileInfo(files[0].path).fileName();
    } catch (...) {
        finished->failure = std::current_exception();
    }
    finished->run = std::move(run);
    return finished;
}

void frmBHDesign::storeRunAndEnableExport(FinishedRun &finished)
{
    if (!takeResults(std::move(finished.run)))
        return;
    m_timeDataFileName = finished.timeDataFileName;
    shell().command("mnuExportAPS")->setEnabled(finished.canBeExported && !finished.failure);
    if (finished.failure)
        writeOrWarnOnce(Text::DataFileNotSaved, [&] { std::rethrow_exception(finished.failure); });
}

// Simulations need the monthly or hourly loads of the average-block window. If the design's zones come from elsewhere,
// this function shows a message, returns to the design day and returns true.
bool frmBHDesign::refuseImpossibleSimulation(const PumpRating &rating)
{
    if (m_document.timeModeValue == TimeMode::DesignDay || m_document.ZoneList.empty() || rating.hasAverageBlock())
        return false;
    message(noticeOfMissingAverageBlock(residential()).text());
    returnToDesignDayWithResults();
    return true;
}

// Returns whether the calculation can start. Shows the reason if it can't. Asks the user first if the calculation takes
// minutes. Also reads the design's grid file again.
bool frmBHDesign::checkInputsAndReloadGridFile(const PumpRating &rating)
{
    constexpr double mostQuickYears = 100;
    // After a refused simulation, the former results of the design day are shown again. A design that was opened in a
    // simulation mode has no such results, so it is calculated for the design day now.
    if (refuseImpossibleSimulation(rating) && m_designDay)
        return false;
    const bool hours = m_document.timeModeValue == TimeMode::Hourly && !m_document.ZoneList.empty()
                       && !m_document.ZoneList[0].hourlyLoads.empty();
    if (hours && m_document.numberOfYears > mostQuickYears
        && message(GetResString(Text::CalculationTakesTime) + "\n" + GetResString(Text::ShorterPeriodRecommended),
                   QMessageBox::NoIcon, QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel) != QMessageBox::Yes)
        return false;
    return reloadGridFile(*this);
}

DesignWindow::Work frmBHDesign::run(const HybridShare &share)
{
    const std::shared_ptr<PumpRating> rating = pumps();
    if (!checkInputsAndReloadGridFile(*rating))
        return {};
    return [this, design = m_document, share, rating, units = units()](RunControl &control) -> LongRun::Outcome {
        const auto finished
            = writeDataFiles(calculateBorehole(design, share, *rating, control), design, units, control);
        return [this, finished] { storeRunAndEnableExport(*finished); };
    };
}

void frmBHDesign::setDesignMode(TimeMode mode)
{
    if (mode == m_document.timeModeValue)
        return;
    if (m_document.timeModeValue == TimeMode::DesignDay)
        m_designDay = m_document;
    ::setDesignMode(m_document, mode);
    loads().rateHeatPumps();
    fields.show();
}

// Returns to the design day and restores its former results, if there are any.
void frmBHDesign::returnToDesignDayWithResults()
{
    ::setDesignMode(m_document, TimeMode::DesignDay);
    if (m_designDay) {
        m_document.reached = m_designDay->reached;
        m_document.hybridPercent = m_designDay->hybridPercent;
        m_document.tower = m_designDay->tower;
        m_document.replaceResults(m_designDay->results);
        m_document.calculatedWith = m_designDay->calculatedWith;
    }
    loads().rateHeatPumps();
    fields.show();
}

void frmBHDesign::renamePumps(const std::vector<RenamedSeries> &series)
{
    DocumentWindow::renamePumps(series);
    if (m_designDay)
        ::renamePumps(*m_designDay, series);
}

void frmBHDesign::openSimulationGraph()
{
    const QList<TimeStep> &steps = m_document.results.timeSteps;
    if (steps.empty())
        return;
    auto *graph = new frmEcGraph2D(shell(), {.steps = steps,
                                             .hourly = m_document.timeModeValue == TimeMode::Hourly,
                                             .units = units(),
                                             .fileName = m_timeDataFileName,
                                             .design = windowTitle(),
                                             .current = watchWhetherCurrent(resultsCurrent()),
                                             .afterwards = m_document.results.afterwards});
    shell().show(graph);
    refreshOnChanges(graph);
}

// The checksums ignore the design mode and the inputs that a new mode changes by itself. So a graph isn't marked as out
// of date when the user only chooses another mode.
std::function<Basis()> frmBHDesign::basisOfShownResults()
{
    return [this, mode = m_document.timeModeValue, share = m_document.hybridPercent] {
        BoreholeDocument design = m_document;
        if (design.timeModeValue != mode)
            ::setDesignMode(design, mode);
        const bool calculated = m_document.results.systemFlowRate != Sides<double>{};
        design.hybridPercent = calculated ? m_document.hybridPercent : share;
        if (design.fixedLengthMode) // for a fixed length, the temperatures are results, not inputs
            design.ratingTemps() = fixedLengthStart;
        design.ZoneList = pumps()->zonesRatedAt(design.ratingTemps());
        return basisOf(design, design);
    };
}

void frmBHDesign::showUpToDateTimeGraph()
{
    settle();
    const auto show = [this] {
        m_document.timeModeValue == TimeMode::DesignDay ? showInletTempsOverYears() : openSimulationGraph();
    };
    if (!resultsCurrent())
        return calculate({}, show);
    if (m_document.timeModeValue != TimeMode::Monthly)
        return show();
    start([this, show, design = m_document, rating = pumps(),
           units = units()](RunControl &control) -> LongRun::Outcome {
        const auto finished
            = writeDataFiles(simulateBorehole(design, false, *rating, control), design, units, control);
        return [this, show, finished] {
            storeRunAndEnableExport(*finished);
            if (finished->run.mayBeStored)
                show();
        };
    });
}

void frmBHDesign::compareModes()
{
    settle();
    const std::shared_ptr<PumpRating> rating = pumps();
    if (refuseImpossibleSimulation(*rating))
        return;
    const bool hours = m_document.timeModeValue == TimeMode::Hourly;
    if (hours &&
        message(GetResString(Text::ComparisonTakesTime) + "\n" + GetResString(Text::ComparisonUsesOneYear) + "\n" +
                    GetResString(Text::ContinueQuestion),
                QMessageBox::NoIcon, QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel) != QMessageBox::Yes)
        return;
    if (!reloadGridFile(*this))
        return;
    start([this, hours, design = m_document, rating, units = units()](RunControl &control) -> LongRun::Outcome {
        ModeRuns runs = calculateModesToCompare(design, *rating, control);
        const auto finished = writeDataFiles(std::move(runs.run), design, units, control);
        return [this, hours, saved = runs.saved, finished] {
            storeRunAndEnableExport(*finished);
            m_document.saved = saved;
            if (hours && m_document.numberOfYears != 1)
                m_document.calculatedWith = {}; // the results are out of date, because they are for a single year
            refreshOnChanges(frmCompareResults::compare(shell(), windowTitle(), m_document, saved, this->units(),
                                                        watchWhetherCurrent(true)));
        };
    });
}
