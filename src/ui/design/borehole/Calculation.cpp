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

// The results of a calculation, and what became of its data files.
struct FinishedRun {
    BoreholeRun run;
    QString timeDataFileName;
    bool canBeExported = false; // whether an .aps file can be exported; it needs hourly results of one year at most
    std::exception_ptr failure; // the error if the files couldn't be written
};

// Writes the time steps of a simulation to data files. This function runs in the thread of the calculation. It must not
// use the window, because the user may have closed it. If the user cancels, what this function returns is dropped.
static FinishedRun writeDataFiles(BoreholeRun run, const BoreholeDocument &design, Units units, RunControl &control)
{
    FinishedRun finished;
    const QList<TimeStep> &steps = run.results.timeSteps;
    const bool simulated = run.mayBeStored && !steps.empty();
    finished.canBeExported = simulated && run.results.hourly && steps.size() <= hoursPerYear;
    try {
        std::vector<FileContent> files;
        if (simulated)
            files.push_back(encodeTimeSteps(steps, run.results.hourly, design, units));
        if (finished.canBeExported)
            files.push_back(encodeApsExchange(steps, run.results.simulatedLoad, design));
        constexpr double wholeCalculation = 1; // only the files are still missing
        const auto proceed = [&control] { return control.proceed(wholeCalculation); };
        if (simulated && proceed() && writeAllFilesOrNone(files, proceed))
            finished.timeDataFileName = QFileInfo(files[0].path).fileName();
    } catch (...) {
        finished.failure = std::current_exception();
    }
    finished.run = std::move(run);
    return finished;
}

// Returns false if the calculation wasn't completed. The design then keeps its former results.
bool frmBHDesign::storeRunAndEnableExport(FinishedRun finished)
{
    if (!takeResults(std::move(finished.run)))
        return false;
    m_timeDataFileName = finished.timeDataFileName;
    shell().command("mnuExportAPS")->setEnabled(finished.canBeExported && !finished.failure);
    if (finished.failure) {
        const auto reportFailure = [&finished] { std::rethrow_exception(finished.failure); };
        writeOrWarnOnce(Text::DataFileNotSaved, reportFailure);
    }
    return true;
}

// Simulations need the monthly or hourly loads of the Average Block window. If the design's zones come from elsewhere,
// this function shows a message, switches the design back to the design day and returns true.
bool frmBHDesign::returnToDesignDayIfSimulationImpossible(const PumpRating &rating)
{
    if (m_document.timeModeValue == TimeMode::DesignDay || m_document.ZoneList.empty() || rating.hasAverageBlock())
        return false;
    message(noticeOfMissingAverageBlock(residential()).text());
    restoreDesignDayAndItsResults();
    return true;
}

static bool confirmLongCalculation(const QStringList &question)
{
    return message(question.join('\n'), QMessageBox::NoIcon, QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel)
           == QMessageBox::Yes;
}

// Returns whether the calculation takes minutes, because it simulates the hours of more than a hundred years.
static bool takesMinutes(const BoreholeDocument &design)
{
    const std::vector<Zone> &zones = design.ZoneList;
    const bool hasHourlyLoads = !zones.empty() && !zones.front().hourlyLoads.empty(); // an average block has one zone
    return design.timeModeValue == TimeMode::Hourly && hasHourlyLoads && design.numberOfYears > 100;
}

// Returns whether the calculation should start. An impossible simulation becomes a calculation for the design day. If
// the calculation takes minutes, the user is asked first.
bool frmBHDesign::chooseModeAndConfirmLongCalculation(const PumpRating &rating)
{
    // A refused simulation returns the design to the design day and restores its former results. A design that was
    // opened in a simulation mode has none, so it is calculated for the design day now.
    const bool wasRefused = returnToDesignDayIfSimulationImpossible(rating), hasFormerResults = m_designDay.has_value();
    if (wasRefused && hasFormerResults)
        return false;
    return !takesMinutes(m_document)
           || confirmLongCalculation(
               {GetResString(Text::CalculationTakesTime), GetResString(Text::ShorterPeriodRecommended)});
}

LongWork frmBHDesign::prepareRun(const HybridShare &share)
{
    const std::shared_ptr<PumpRating> rating = pumpRating();
    if (!chooseModeAndConfirmLongCalculation(*rating) || !reloadGridFile(*this))
        return {};
    return {[design = m_document, share, rating, units = units()](RunControl &control) {
                return writeDataFiles(calculateBorehole(design, share, *rating, control), design, units, control);
            },
            [this](FinishedRun finished) {
                // The results are stored first, because the user may correct the grid file while the warning is shown.
                if (storeRunAndEnableExport(std::move(finished)))
                    showNewGridWarning(m_document);
            }};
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

// Call this after a simulation was refused. Returns to the design day and restores its former results, if there are
// any. When the user chooses the design day himself, it has no results until the next calculation.
void frmBHDesign::restoreDesignDayAndItsResults()
{
    ::setDesignMode(m_document, TimeMode::DesignDay);
    if (m_designDay) { // restores all that setDesignMode has just reset
        m_document.givenFieldTemps = m_designDay->givenFieldTemps;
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
    const std::function<bool()> neverCurrent = [] { return false; };
    auto *graph = new frmEcGraph2D(shell(), {.steps = steps,
                                             .hourly = m_document.timeModeValue == TimeMode::Hourly,
                                             .units = units(),
                                             .fileName = m_timeDataFileName,
                                             .design = windowTitle(),
                                             .current = resultsCurrent() ? watchWhetherUnchanged() : neverCurrent,
                                             .afterwards = m_document.results.afterwards});
    shell().show(graph);
    refreshOnChanges(graph);
}

// Returns a function that calculates the checksums as if the design were still in the mode of the results shown now. So
// a graph isn't marked as out of date when the user only chooses another mode.
std::function<Basis()> frmBHDesign::makeBasisReaderOfShownResults()
{
    return [this, shownMode = m_document.timeModeValue, shownShare = m_document.hybridPercent] {
        BoreholeDocument design = m_document;
        if (design.timeModeValue != shownMode)
            ::setDesignMode(design, shownMode);
        // Choosing a mode also removes the results and the share of tower and boiler. The user hasn't changed the share
        // then, so the former one is used until there are new results.
        const bool wasShareRemoved = !m_document.results.isCalculated();
        design.hybridPercent = wasShareRemoved ? shownShare : m_document.hybridPercent;
        if (design.fixedLengthMode) // for a fixed length, the temperatures are results, not inputs
            design.ratingTemps() = fixedLengthStart;
        design.ZoneList = pumpRating()->zonesRatedAt(design.ratingTemps());
        return basisOfDesign(design);
    };
}

void frmBHDesign::showUpToDateTimeGraph()
{
    settle();
    if (!resultsCurrent())
        calculateUnlessBusy({}, [this] { openGraphOfMode(); });
    else if (m_document.timeModeValue == TimeMode::Monthly)
        simulateMonthsAgainAndOpenGraph();
    else
        openGraphOfMode();
}

void frmBHDesign::openGraphOfMode()
{
    if (m_document.timeModeValue == TimeMode::DesignDay)
        showInletTempsOverYears();
    else
        openSimulationGraph();
}

// If the results of a simulation of months are current, the months are simulated once more before the graph opens. This
// also writes their data file again.
void frmBHDesign::simulateMonthsAgainAndOpenGraph()
{
    startUnlessBusy({[design = m_document, rating = pumpRating(), units = units()](RunControl &control) {
                         constexpr bool hourly = false;
                         return writeDataFiles(simulateBorehole(design, hourly, *rating, control), design, units,
                                               control);
                     },
                     [this](FinishedRun finished) {
                         if (storeRunAndEnableExport(std::move(finished)))
                             openGraphOfMode();
                     }});
}

// The results of a comparison: all results of the mode that the user has chosen, and the main ones of each mode.
struct ModeComparison {
    FinishedRun chosenMode;
    std::array<SavedResults, 3> allModes;
    bool simulatedHours; // these are always the hours of a single year, because more would take too long
};

void frmBHDesign::compareModes()
{
    settle(); // finishes an entry that the user is still typing
    const std::shared_ptr<PumpRating> rating = pumpRating();
    if (returnToDesignDayIfSimulationImpossible(*rating))
        return;
    if (m_document.timeModeValue == TimeMode::Hourly
        && !confirmLongCalculation({GetResString(Text::ComparisonTakesTime), GetResString(Text::ComparisonUsesOneYear),
                                    GetResString(Text::ContinueQuestion)}))
        return;
    const bool canReadBores = reloadGridFile(*this); // the file with the positions of the bores may have been edited
    if (!canReadBores)
        return;
    startUnlessBusy({[design = m_document, rating, units = units()](RunControl &control) {
                         ModeRuns runs = calculateModesToCompare(design, *rating, control);
                         return ModeComparison{
                             .chosenMode = writeDataFiles(std::move(runs.runInChosenMode), design, units, control),
                             .allModes = runs.saved,
                             .simulatedHours = design.timeModeValue == TimeMode::Hourly};
                     },
                     [this](ModeComparison comparison) { storeAndShowComparison(std::move(comparison)); }});
}

// Stores the results of the chosen mode in the design, and opens the window that compares all modes.
void frmBHDesign::storeAndShowComparison(ModeComparison comparison)
{
    storeRunAndEnableExport(std::move(comparison.chosenMode));
    m_document.saved = comparison.allModes;
    // If the design asks for more than the single year of a comparison, these results are out of date for the design.
    const bool simulatedOtherPeriod = comparison.simulatedHours && m_document.numberOfYears != 1;
    if (simulatedOtherPeriod)
        m_document.calculatedWith = {};
    // In the window with the comparison they are current, until the inputs differ from those of this moment.
    const std::function<bool()> areInputsUnchanged = watchWhetherUnchanged();
    refreshOnChanges(frmCompareResults::showComparison(shell(), windowTitle(), m_document, comparison.allModes, units(),
                                                       areInputsUnchanged));
    showNewGridWarning(m_document);
}
