#include "frmConductivity.h"

#include "ConductivityReport.h"
#include "ConductivityTabs.h"
#include "frmEcGraph2DTC.h"

#include "core/base/Arithmetic.h"
#include "core/base/DesignerDetails.h"
#include "core/base/Folders.h"
#include "core/conductivity/AnalysisFile.h"
#include "core/conductivity/ConductivityFile.h"
#include "core/conductivity/LineSource.h"
#include "core/conductivity/LoggerFile.h"
#include "platform/Dialogs.h"
#include "ui/base/CommandRow.h"
#include "ui/base/Form.h"
#include "ui/base/Shell.h"
#include "ui/reports/ReportWindow.h"

#include <QFileInfo>
#include <QTabWidget>
#include <QToolButton>

using modResource::GetResString;

static const DocumentKind conductivityKind{.window = "frmConductivity",
                                           .caption = Text::ThermalConductivityCalculationProject,
                                           .icon = "conductivity",
                                           .folder = "Thermal Conductivity",
                                           .suffix = ".gtc",
                                           .files = "Thermal Conductivity Files",
                                           .defaultsFile = "kvntc.ini",
                                           .open = {"TCOpenCommand", Text::OpenThermalConductivityProject},
                                           .save = {"TCSaveCommand", Text::SaveThermalConductivityProject},
                                           .fileBox = "txtWorkingConductivityFile",
                                           .tabs = "TCTabs",
                                           .fileCaption = Text::ProjectFile};

static void showNotices(const std::vector<Notice> &notices)
{
    for (const Notice &notice : notices)
        message(notice);
}

// A new window has no test yet. The graph of a test is a window of its own, which stays open when its conductivity
// window is closed. The next conductivity window takes it over.
frmConductivity::frmConductivity(Shell &shell) : SingleDocumentWindow(shell, conductivityKind)
{
    InitialiseProject(); // an empty project; begin() reads the saved start values
    addCommands();
    addResultsTab(*this);
    addBoreTab(*this);
    addFlowTab(*this);
    addDiffusivityTab(*this);
    addInformationTab(*this);
    // Each typed digit is stored at once, and marks as outdated what depends on it: the coefficients of the user's own
    // test unit, or the line in the graph. If the finished entry is refused, all this must be as before.
    fields.onRefusedEntryRestore(m_document);
    fields.onRefusedEntryRestore(ownTestUnitNeedsFit);
    fields.onRefusedEntryRestore(m_fitOutdated);
    fields.onShow([this] {
        // Without a fitted line, the graph can still show the test of the closed window.
        const bool graphShowsThisTest = graph() && m_document.results.hasFit();
        if (graphShowsThisTest)
            graph()->setFitOutdated(m_fitOutdated);
    });
    begin(); // reads the defaults and shows everything
    runAndShowError([this] { copyDesignerDetailsTo(m_document); });
    markCurrent(); // without a test there is nothing to calculate, so Calculate isn't tinted
    refresh(); // shows the designer, too
    if (graph())
        graph()->setImportTarget(*this); // the graph's own Import command imports tests into this window from now on
}

QSize frmConductivity::sizeHint() const
{
    constexpr int lines = 38; // the height in lines of text at which all tabs fit
    return {std::max(SingleDocumentWindow::sizeHint().width(), 760), lines * fontMetrics().height()};
}

void frmConductivity::addCommands()
{
    QToolButton *print = iconCommand("TCPrintCommand", "print", Text::Print, &frmConductivity::TCPrintCommand_Click);
    fields.control(print).enabledWhile([this] { return m_document.hasTest(); });
    commands().add({print});
    commands().addGroup(
        {iconCommand("TCImportCommand", "import", Text::Import, &frmConductivity::TCImportCommand_Click)});

    QLineEdit *importBox = commands().addFileNameDisplay("txtImportFileName", Text::ImportDataFile);
    fields.onShow([this, importBox] {
        // Projects store the path of this file with backslashes, as on Windows.
        showFile(importBox, QString(m_document.importFileName).replace('\\', '/'));
    });
}

void frmConductivity::InitialiseProject()
{
    const TestUnitTable table = ReadModelCoefficients(programPath("Thermal Conductivity/ModelCoefficients.txt"));
    m_document = {};
    m_document.groundTemp = 0; // not known yet
    // Without a defaults file, the ground temperature of a new project is estimated. If there is a defaults file, it is
    // read later. It contains the choice of the project that was saved last: estimated or typed.
    m_document.estimatesGroundTemp = true;
    m_document.setTestUnits(table.units);
    m_groundTempWarned = ownTestUnitNeedsFit = false;
    showNotices(table.notices);
}

// Opens a project. Throws if the file is of another type. If the file is damaged, shows a message, keeps the part that
// could be read, and returns false.
bool frmConductivity::readFile(const QString &path)
{
    requireConductivityFile(path);
    InitialiseProject();
    clearGraph();
    applyDefaults();
    return runAndShowError([&] { showNotices(readConductivityFile(m_document, path)); });
}

// Called after a project was opened. Reads the test's readings again from the logger's file, and analyses them.
void frmConductivity::opened()
{
    // If a file is damaged and could only be read in part, the path is empty. Some of the borehole's values may then be
    // defaults, so the test isn't analysed.
    if (filePath().isEmpty())
        return;
    m_document.lengthEntered = true; // so the next import doesn't warn that the bore length is missing
    m_document.guessWhetherDatesWereTyped(); // the next import keeps typed dates, and replaces others by the test's own
    if (m_document.importFileName.isEmpty())
        return;
    const NamedFile file = findLoggerFile(m_document.importFileName, QFileInfo(filePath()).path());
    if (!file)
        throw RuntimeError(RuntimeError::FileNotFound, fullPath(loggerFolder(), m_document.importFileName));
    m_document.importFileName = loggerFileName(file.path);
    showNotice(file); // if there are two files with this name, says which one is used
    const TestResults saved = m_document.results;
    if (!replaceTestFromFile(file.path))
        return;
    const auto [firstDay, lastDay] = m_document.test.days;
    if (m_document.lacksEndDate && firstDay == m_document.projectStartDate)
        m_document.projectEndDate = lastDay;
    analyseAndShowNewTest();
    warnIfConductivityDiffersFrom(saved, file.path);
}

// Shows a message if the calculated conductivity differs from the saved one by more than 5 %. Then the logger's file
// may be that of another test.
void frmConductivity::warnIfConductivityDiffersFrom(const TestResults &saved, const QString &loggerFile)
{
    constexpr double largestDeviation = 0.05;
    // The saved conductivity belongs to the bore length of the last calculation. The user may have typed another length
    // before saving. So the conductivity is converted to the present length.
    const double savedLength = quotientOrZero(saved.averagePower, saved.averageHeatFlux);
    const double expected = quotientOrZero(saved.thermalConductivity * savedLength, m_document.boreholeLength);
    const double calculated = m_document.results.thermalConductivity;
    const bool canCompare = expected != 0 && m_document.results.hasFit();
    if (canCompare && std::abs(calculated / expected - 1) > largestDeviation) {
        message({.uiString = Text::LoggerFileGivesOther,
                 .tail = '\n' + loggerFile,
                 .values = {calculated, expected},
                 .valueQuantity = &quantity::conductivity},
                units());
    }
}

void frmConductivity::writeFile(const QString &path)
{
    saveConductivityFile(m_document, path);
}

void frmConductivity::readDefaults(const QString &path)
{
    readConductivityDefaults(m_document, path);
}

void frmConductivity::writeDefaults(const QString &path)
{
    saveConductivityDefaults(m_document, path);
}

void frmConductivity::markStale()
{
    SingleDocumentWindow::markStale();
    m_fitOutdated = true;
}

// Lets the user choose the file of a data logger, and analyses the test in it.
void frmConductivity::TCImportCommand_Click()
{
    if (m_document.lacksGroundTemp() && !m_groundTempWarned) {
        m_groundTempWarned = true; // so the next import isn't refused
        askForGroundTemp(GetResString(Text::NewCSVFileImport) + GetResString(Text::SetGroundTemperatureOrEstimate));
        return;
    }
    const QString filter = "All Files (*.*)|*.*|Text Files(*.txt)|*.txt|CSV Files (*.csv)|*.csv";
    const QString path =
        openFileDialog({.folder = loggerFolder(), .filter = filter, .chosenFilter = FileChoice::lastFilter});
    if (path.isEmpty()) {
        message("Cancel was selected.");
        return;
    }
    if (!replaceTestFromFile(path))
        return;
    storeFileAndDatesOfTest(path);
    forgetFile(); // so that Save doesn't replace the former test's project
    edited();
    analyseAndShowNewTest();
    if (!m_document.lengthEntered) {
        message({.uiString = Text::BoreLengthNotEntered,
                 .values = {m_document.boreholeLength},
                 .valueQuantity = &quantity::length},
                units());
    }
}

// Call this after a test was imported from a logger's file. Inputs that the user typed for another test don't apply to
// this one: its dates come from the file, and the bore length must be entered again.
void frmConductivity::storeFileAndDatesOfTest(const QString &loggerFile)
{
    const QString former = m_document.importFileName;
    m_document.importFileName = loggerFileName(loggerFile);
    const bool isAnotherTest = !former.isEmpty() && former != m_document.importFileName;
    if (isAnotherTest)
        m_document.lengthEntered = false;
    const bool keepsTypedDates = !isAnotherTest;
    m_document.takeDatesFromTest(keepsTypedDates);
}

bool frmConductivity::replaceTestFromFile(const QString &path)
{
    LoggerReading reading = readLoggerFile(path);
    showNotices(reading.notices);
    if (!reading.test)
        return false;
    m_document.replaceTestAndResetAnalysis(std::move(*reading.test));
    clearGraph();
    return true;
}

// Analyses a test that was just imported or opened, and shows its graph without the fitted line. The Calculate button
// stays tinted, to remind the user to check the interval first.
void frmConductivity::analyseAndShowNewTest()
{
    if (!analyseAndShowGraph())
        return;
    graph()->hideFit();
    markStale();
    m_fitOutdated = false;
    m_groundTempWarned = false;
}

// Analyses the test like analyseAndUpdateGraph(). The graph then shows the temperature with the fitted line.
bool frmConductivity::analyseAndShowGraph()
{
    if (!analyseAndUpdateGraph())
        return false;
    graph()->showTemperatureWithFit();
    return true;
}

// Calculates the results of the test and updates its graph, which keeps the views that the user has chosen. If the
// graph is closed, opens it. If the ground temperature is missing, asks the user for it and returns false.
bool frmConductivity::analyseAndUpdateGraph()
{
    if (m_document.lacksGroundTemp()) {
        askForGroundTemp(GetResString(Text::SetGroundTemperatureOrEstimate));
        return false;
    }
    showNotices(analyseTest(m_document));
    markCurrent();         // removes the tint of the Calculate button
    m_fitOutdated = false; // removes the graph's note that its fitted line is out of date
    if (userSavesGraphData)
        runAndShowError([this] { writeAllFilesOrNone({encodeAnalysis(m_document, fileName(), units())}); });
    if (graph()) {
        graph()->replaceTest(hourlyPoints(m_document), units());
    } else {
        openGraph();
        shell().activate(this); // the new graph mustn't hide the results
    }
    return true;
}

void frmConductivity::askForGroundTemp(const QString &text)
{
    message(text);
    tabs().setCurrentIndex(boreTab);
}

void frmConductivity::TCPrintCommand_Click()
{
    if (analyseAndUpdateGraph())
        ReportWindow::open(this, conductivityReport(m_document, {units(), shell().reportLogo()}));
}

void frmConductivity::cmdGrphButton_Click()
{
    if (!graph())
        return openGraph();
    graph()->setUnits(units());
    shell().activate(graph());
}

frmEcGraph2DTC *frmConductivity::graph() const
{
    return qobject_cast<frmEcGraph2DTC *>(shell().window("frmEcGraph2DTC"));
}

void frmConductivity::openGraph()
{
    auto *made = new frmEcGraph2DTC(shell(), *this);
    made->replaceTest(hourlyPoints(m_document), units());
    shell().show(made);
}

void frmConductivity::clearGraph()
{
    if (!graph())
        return;
    graph()->replaceTest({}, units());
    graph()->showTemperatureWithFit();
}
