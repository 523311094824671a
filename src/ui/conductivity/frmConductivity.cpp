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

static void showNotice(const std::vector<Notice> &notices)
{
    for (const Notice &notice : notices)
        message(notice);
}

frmConductivity::frmConductivity(Shell &shell) : SingleDocumentWindow(shell, conductivityKind)
{
    InitialiseProject();
    addCommands();
    addResultsTab(*this);
    addBoreTab(*this);
    addFlowTab(*this);
    addDiffusivityTab(*this);
    addInformationTab(*this);
    fields.onRefusedEntryRestore(m_document);
    fields.onRefusedEntryRestore(fitPointsChanged);
    fields.onRefusedEntryRestore(m_fitOutdated);
    fields.onShow([this] {
        // Without a fitted line, the graph still shows the test of a window that was closed.
        if (graph() && m_document.results.hasFit())
            graph()->setFitOutdated(m_fitOutdated);
    });
    begin();
    runAndShowError([this] { copyDesignerDetailsTo(m_document); });
    markCurrent(); // without a test there is nothing to calculate, so Calculate isn't tinted
    refresh();
    if (graph())
        graph()->setAnalyser(*this);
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

    QLineEdit *importBox = commands().addFileBox("txtImportFileName", Text::ImportDataFile);
    fields.onShow([this, importBox] { showFile(importBox, QString(m_document.importFileName).replace('\\', '/')); });
}

void frmConductivity::InitialiseProject()
{
    const TestUnitTable table = ReadModelCoefficients(programPath("Thermal Conductivity/ModelCoefficients.txt"));
    m_document = {};
    m_document.groundTemp = 0;
    // Without a defaults file, the ground temperature of a new project is estimated. If there is a defaults file, it is
    // read later. It contains the choice of the project that was saved last: estimated or typed.
    m_document.estimatesGroundTemp = true;
    m_document.setTestUnits(table.units);
    m_groundTempWarned = fitPointsChanged = false;
    showNotice(table.notices);
}

bool frmConductivity::readFile(const QString &path)
{
    requireConductivityFile(path);
    InitialiseProject();
    clearGraph();
    applyDefaults();
    return runAndShowError([&] { showNotice(readConductivityFile(m_document, path)); });
}

void frmConductivity::opened()
{
    // If a file is damaged and could only be read in part, the path is empty. Some of the borehole's values may then be
    // defaults, so the test isn't analysed.
    if (filePath().isEmpty())
        return;
    m_document.lengthEntered = true;
    m_document.keepSavedDates();
    if (m_document.importFileName.isEmpty())
        return;
    const NamedFile file = findLoggerFile(m_document.importFileName, QFileInfo(filePath()).path());
    if (!file)
        throw RuntimeError(RuntimeError::FileNotFound, fullPath(loggerFolder(), m_document.importFileName));
    m_document.importFileName = loggerFileName(file.path);
    showNotice(file);
    const TestResults former = m_document.results;
    // The saved conductivity belongs to the bore length of the last calculation. The user may have typed another length
    // before saving. So the conductivity is converted to the present length.
    const double formerLength = quotientOrZero(former.averagePower, former.averageHeatFlux);
    const double saved = quotientOrZero(former.thermalConductivity * formerLength, m_document.boreholeLength);
    if (!replaceTestFromFile(file.path))
        return;
    analyseNewTest();
    // A message appears if the calculated conductivity differs from the saved one by more than 5 %.
    constexpr double largestDeviation = 0.05;
    const TestResults &results = m_document.results;
    if (saved != 0 && results.hasFit() && std::abs(results.thermalConductivity / saved - 1) > largestDeviation) {
        message({.uiString = Text::LoggerFileGivesOther,
                 .tail = '\n' + file.path,
                 .values = {results.thermalConductivity, saved},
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

void frmConductivity::TCImportCommand_Click()
{
    if (m_document.lacksGroundTemp() && !std::exchange(m_groundTempWarned, true)) {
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
    const QString former = std::exchange(m_document.importFileName, loggerFileName(path));
    const bool isAnotherTest = !former.isEmpty() && former != m_document.importFileName;
    m_document.lengthEntered = m_document.lengthEntered && !isAnotherTest;
    m_document.takeDatesFromTest(!isAnotherTest);
    forgetFile(); // so that Save doesn't replace the former test's project
    edited();
    analyseNewTest();
    if (!m_document.lengthEntered) {
        message({.uiString = Text::BoreLengthNotEntered,
                 .values = {m_document.boreholeLength},
                 .valueQuantity = &quantity::length},
                units());
    }
}

bool frmConductivity::replaceTestFromFile(const QString &path)
{
    LoggerReading reading = readLoggerFile(path);
    showNotice(reading.notices);
    if (!reading.test)
        return false;
    m_document.replaceTestAndClearResults(std::move(*reading.test));
    clearGraph();
    return true;
}

// Analyses a test that was just read, and shows its graph without the fitted line. The Calculate button stays tinted,
// because the user still has to choose the interval and calculate again.
void frmConductivity::analyseNewTest()
{
    if (!analyseAndShowGraph())
        return;
    graph()->hideFit();
    markStale();
    m_fitOutdated = false;
    m_groundTempWarned = false;
}

bool frmConductivity::analyseAndShowGraph()
{
    if (m_document.lacksGroundTemp()) {
        askForGroundTemp(GetResString(Text::SetGroundTemperatureOrEstimate));
        return false;
    }
    showNotice(analyseTest(m_document));
    markCurrent();
    m_fitOutdated = false;
    if (savesGraphData)
        runAndShowError([this] { writeFiles({encodeAnalysis(m_document, fileName(), units())}); });
    if (graph()) {
        graph()->showTest(hourlyPoints(m_document), units());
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
    if (analyseAndShowGraph())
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
    made->showTest(hourlyPoints(m_document), units());
    shell().show(made);
}

void frmConductivity::clearGraph()
{
    if (graph())
        graph()->showTest({}, units());
}
