// Damages a valid file in COUNT ways. Opens, calculates and saves each damaged file as the program's window would.
//
//     damaged_files KIND COUNT [FIRST]      FIRST is the number of the first damaged file, 0 if it is left out
//     damaged_files all COUNT
//
// The same number always gives the same damaged file.
//
// The kinds: gfd xml kvnfd fin kvnfi gtc kvntc units logger bores trenches pond zon monthly hourly.
//
// The program may refuse a damaged file. These are faults: a crash, a hang, an error that isn't a RuntimeError, and a
// saved file that contains "nan" or "inf" or can't be opened again. After a crash, the damaged file is still in its
// folder, whose path is printed at the start. With TMPDIR=/dev/shm the test is much faster.

#include "Damage.h"
#include "Watchdog.h"
#include "support/ProgramFolder.h"

#include "core/base/LineFile.h"
#include "core/conductivity/AnalysisFile.h"
#include "core/conductivity/ConductivityFile.h"
#include "core/conductivity/LineSource.h"
#include "core/conductivity/LoggerFile.h"
#include "core/design/DesignFile.h"
#include "core/design/borehole/BoreholeRun.h"
#include "core/design/horizontal/HorizontalRun.h"
#include "core/design/surfacewater/SurfaceWaterRun.h"
#include "core/finance/Analysis.h"
#include "core/finance/FinanceFile.h"
#include "core/finance/FinanceRows.h"
#include "core/finance/Rounding.h"
#include "core/loads/LoadsImport.h"
#include "core/loads/PumpSelection.h"
#include "core/loads/ZoneFile.h"
#include "core/piping/CircuitTally.h"
#include "core/piping/PipingFile.h"
#include "core/piping/PipingRun.h"
#include "platform/TextLibrary.h"

#include <QCoreApplication>
#include <QFile>
#include <functional>
#include <stdexcept>

namespace {

// Takes the place of the window during a calculation: it lets every run go on and answers each
// request for rated zones with the stored list, whatever the temperatures. The list must be filled
// before a run that needs zones.
struct Unattended : RunControl, PumpRating {
    std::vector<Zone> zones;
    bool proceed(double) override { return true; }
    const std::vector<Zone> &zonesRatedAt(const Sides<double> &) override { return zones; }
};

// One kind of file to damage. The function reads the file anew on each call, so it meets whatever
// countFaults has just written there.
struct Reader {
    QByteArray kind;
    QString path; // the valid file, which is overwritten by each damaged one
    std::function<void()> use;
};

}

// A file that can't be opened counts as empty here.
static QByteArray contents(const QString &path)
{
    QFile file(path);
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

// Looks for the words as whole values. In "1,nan,2" the word stands between commas and is
// reported, but the "inf" in "info" is followed by a letter and is not. The logic_error passes
// through tryCommand, so it is counted as a fault and not as a refusal.
static void requireFinite(const QByteArray &saved)
{
    for (const char *word : {"nan", "inf", "NAN", "INF"}) {
        for (qsizetype at = saved.indexOf(word); at > 0; at = saved.indexOf(word, at + 1)) {
            // At the end of the text, mid returns an empty array, which contains accepts. So a
            // word at the very end is found too.
            if (QByteArray("\n ,-").contains(saved[at - 1]) && QByteArray("\r ,").contains(saved.mid(at + 3, 1)))
                throw std::logic_error("saved a number that isn't finite");
        }
    }
}

// True only during the loop in countFaults. The preparation of the readers and the first run with
// the valid file are therefore strict.
static bool refusalsAllowed = false; // whether the files that are read are damaged

// Runs a command and returns whether it succeeded. After a RuntimeError the test goes on, as the program's windows do.
// But if the file isn't damaged, the error is passed on and ends the test.
static bool tryCommand(const std::function<void()> &command)
{
    try {
        command();
        return true;
    } catch (const RuntimeError &) {
        if (!refusalsAllowed)
            throw;
        return false;
    }
}

static int calculated = 0; // number of files whose calculation was completed

// A refused calculation isn't counted, but the caller goes on to save the document all the same.
static void calculate(const std::function<void()> &command)
{
    calculated += tryCommand(command);
}

// A RuntimeError while saving goes to the caller as a refusal. The same error while reopening
// becomes a logic_error, because the program must be able to read its own files.
static void saveAndReopen(const QString &name, auto save, auto open)
{
    const QString path = programFolder() + '/' + name;
    save(path);
    requireFinite(contents(path));
    try {
        open(path);
    } catch (const RuntimeError &error) {
        throw std::logic_error(std::string("can't open what it saved: ") + error.what());
    }
}

static void calculateAndSave(PipingDocument document)
{
    Unattended control;
    // If the run returns no document, the one that was opened is kept and saved.
    calculate([&] { document = calculatePiping(document, control).document.value_or(document); });
    // Stands outside calculate, so an error here ends the whole use of the file.
    circuitsStillNeeded(document);
    saveAndReopen("saved.gfd", [&](auto path) { savePipingFile(document, path); },
                  [&](auto path) {
                      std::ignore = openPipingFile(document, path);
                      // The node tree is a second file beside the project, and saveAndReopen
                      // checks only the project itself.
                      requireFinite(contents(nodeTreePath(path)));
                  });
}

static void calculateAndSave(FinanceDocument document)
{
    calculate([&] {
        document.results = RecalculateAll(document);
        // The rounded results and the rows below are thrown away. They are made only to see
        // whether damaged values break them.
        roundedToCents(document.results);
        for (const FinanceMetric metric : financeMetrics)
            metricRow(document, metric, Units::Metric);
    });
    saveAndReopen("saved.fin", [&](auto path) { saveFinanceFile(document, path); }, openFinanceFile);
}

static void calculateAndSave(ConductivityDocument document)
{
    // Without a test or a ground temperature there is nothing to analyse, but the document is
    // still saved and reopened.
    if (document.hasTest() && !document.lacksGroundTemp()) {
        calculate([&] {
            analyseTest(document);
            requireFinite(encodeAnalysis(document, "saved.gtc", Units::Metric).bytes);
        });
    }
    saveAndReopen("saved.gtc", [&](auto path) { saveConductivityFile(document, path); },
                  [&](auto path) { readConductivityFile(document, path); });
}

// The three overloads give the design calculations one form, so that the template below can serve
// every kind of design.
static BoreholeRun sized(const BoreholeDocument &design, Unattended &control)
{
    return calculateBorehole(design, {}, control, control);
}

static HorizontalRun sized(const HorizontalDocument &design, Unattended &control)
{
    return calculateHorizontal(design, {}, control);
}

static SurfaceWaterRun sized(const SurfaceWaterDocument &design, Unattended &) { return calculateSurfaceWater(design); }

template <class Document> static void calculateAndSave(Document design, const std::vector<Zone> &loads)
{
    // The design and the control get the same zones, so a request for rated zones during the run
    // returns the design's own loads.
    design.ZoneList = loads;
    Unattended control;
    control.zones = loads;
    calculate([&] { storeRunAndUpdateInputs(design, sized(design, control)); });
    // Built after the run, so the zone file is saved from the design as the calculation left it.
    LoadsDocument zones{design};
    saveAndReopen("saved.zon", [&](auto path) { SaveZoneFile(zones, path); },
                  [&](auto path) { OpenZoneFile(zones, path, {}); });
    saveAndReopen("saved.kvn", [&](auto path) { saveKVNFile(design, path); },
                  [&](auto path) { openKVNFile(design, path); });
}

static std::vector<Reader> pipingReaders()
{
    const QString project = programPath("Piping/Harbour Office.gfd"), defaults = programPath("kvnfd.ini");
    PipingDocument example;
    std::ignore = openPipingFile(example, project);
    // Makes the valid defaults file that the third kind will damage.
    savePipingDefaults(example, {}, defaults);
    const auto open = [project] {
        PipingDocument document;
        std::ignore = openPipingFile(document, project);
        calculateAndSave(document);
    };
    // Each call starts from a fresh copy of the example, so nothing is left over from the file
    // before.
    const auto begin = [example, defaults] {
        PipingDocument document = example;
        LayoutSettings settings;
        tryCommand([&] { readPipingDefaults(document, settings, defaults); });
        calculateAndSave(document);
    };
    // The "xml" kind damages the node tree but opens the project it belongs to, so both kinds
    // share one function.
    return {{"gfd", project, open}, {"xml", nodeTreePath(project), open}, {"kvnfd", defaults, begin}};
}

static std::vector<Reader> financeReaders()
{
    const QString project = programPath("finance/Harbour Office.fin"), defaults = programPath("kvnfi.ini");
    const FinanceDocument example = openFinanceFile(project);
    saveINIFile(example, defaults);
    const auto begin = [example, defaults] {
        FinanceDocument document = example;
        tryCommand([&] { ReadINIFile(document, defaults); });
        calculateAndSave(document);
    };
    // Opening isn't wrapped in tryCommand here, so a refused project ends the use and nothing is
    // saved. Refused defaults, in contrast, leave a document to go on with.
    return {{"fin", project, [project] { calculateAndSave(openFinanceFile(project)); }}, {"kvnfi", defaults, begin}};
}

static std::vector<Reader> conductivityReaders()
{
    const QString project = programPath("Thermal Conductivity/Harbour Test Bore.gtc"),
                  table = programPath("Thermal Conductivity/ModelCoefficients.txt"),
                  defaults = programPath("kvntc.ini"), logger = fullPath(loggerFolder(), "Harbour Test Bore.csv");
    ConductivityDocument example;
    example.setTestUnits(ReadModelCoefficients(table).units);
    readConductivityFile(example, project);
    // Fails with an exception if the valid logger file yields no test.
    example.replaceTestAndResetAnalysis(readLoggerFile(logger).test.value());
    saveConductivityDefaults(example, defaults);
    // Turns a way of reading into a complete use: copy the example, read into the copy, then
    // calculate and save, even if the reading was refused. The copies held by the inner function
    // keep it usable after this function has returned.
    const auto after = [example](std::function<void(ConductivityDocument &)> read) {
        return [example, read] {
            ConductivityDocument document = example;
            tryCommand([&] { read(document); });
            calculateAndSave(document);
        };
    };
    const auto import = [logger](ConductivityDocument &document) {
        // A file that is read without yielding a test leaves the example's test in place.
        if (const LoggerReading reading = readLoggerFile(logger); reading.test)
            document.replaceTestAndResetAnalysis(*reading.test);
    };
    const auto takeUnits = [table](auto &document) { document.setTestUnits(ReadModelCoefficients(table).units); };
    return {{"gtc", project, after([=](auto &document) { readConductivityFile(document, project); })},
            {"kvntc", defaults, after([=](auto &document) { readConductivityDefaults(document, defaults); })},
            {"units", table, after(takeUnits)},
            {"logger", logger, after(import)}};
}

template <class Document>
static Reader designReader(const char *kind, const QString &name, const std::vector<Zone> &loads)
{
    const QString project = programPath("work files/" + name);
    // Captures copies, because the reader outlives the arguments. After a refusal, the design goes
    // on in the state that the reading left.
    return {kind, project, [=] {
                Document design;
                tryCommand([&] { openKVNFile(design, project); });
                calculateAndSave(design, loads);
            }};
}

static std::vector<Reader> designReaders()
{
    const QString zones = programPath("zones/Harbour Office.zon");
    // The three design kinds call this once, now, and keep the valid zones. The "zon" kind calls
    // it on every use and so reads the damaged file.
    const auto readZones = [zones] {
        LoadsDocument loads;
        tryCommand([&] { OpenZoneFile(loads, zones, {}); });
        return loads.ZoneList;
    };
    return {designReader<BoreholeDocument>("bores", "Harbour Office.kvn", readZones()),
            designReader<HorizontalDocument>("trenches", "Harbour Lawn.kvn", readZones()),
            designReader<SurfaceWaterDocument>("pond", "Harbour Basin.kvn", readZones()),
            {"zon", zones, [readZones] { calculateAndSave(BoreholeDocument(), readZones()); }}};
}

static std::vector<Reader> loadsReaders()
{
    BoreholeDocument design;
    openKVNFile(design, programPath("work files/Harbour Office.kvn"));
    Catalogue catalogue;
    readPumpList(catalogue);
    std::vector<pump> pumps;
    readPumps(catalogue, firstSeries(catalogue).value(), pumps);
    const auto reader = [&](const char *kind, const QString &path) {
        // The pumps and the design are copied into the function. Only the loads file is read again
        // on each use, and its refusal ends the use before anything is calculated.
        return Reader{kind, path, [=] {
                          Zone zone;
                          std::ignore = setZoneLoads(zone, readLoadsFile(path));
                          autoSelectPump(zone, pumps, design);
                          calculateAndSave(design, {zone});
                      }};
    };
    return {reader("monthly", programPath("Loads Files/Harbour School Monthly.csv")),
            reader("hourly", programPath("Loads Files/Hourly Data Files/Harbour School.csv"))};
}

static void overwrite(const QString &path, const QByteArray &bytes)
{
    QFile file(path);
    // Going on after a failed write would test the wrong contents, so the program stops.
    if (!file.open(QFile::WriteOnly) || file.write(bytes) != bytes.size())
        qFatal("can't write %s", qPrintable(path));
}

// Runs the numbers from first to first + count - 1, for example 10 to 14 for 10 and 5, and returns
// how many of them ended in a fault.
static int countFaults(const Reader &reader, int first, int count)
{
    printf("%s: damaging %s\n", reader.kind.data(), qPrintable(reader.path));
    reader.use(); // the valid file must not be refused
    const QByteArray sound = contents(reader.path);
    int saved = 0, faults = 0;
    // Reset after the run with the valid file, which has also been counted.
    calculated = 0;
    refusalsAllowed = true;
    for (int number = first; number < first + count; ++number) {
        // The time limit starts again for each file, so a long series doesn't run into it.
        restartWatchdog(30);
        // The number is the seed, so a fault can be repeated alone: "gfd 1 57" makes file 57 of a
        // longer run again.
        QRandomGenerator dice{quint32(number)};
        // Starts from the sound bytes each time, so damage doesn't pile up from file to file.
        overwrite(reader.path, damaged(sound, dice));
        try {
            // Adds 1 if the use ran to its end, saving included, and 0 if it was refused.
            saved += tryCommand(reader.use);
        } catch (const std::exception &error) {
            printf("FAULT %s %d: %s\n", reader.kind.data(), number, error.what());
            ++faults;
        }
    }
    refusalsAllowed = false;
    // Other kinds may read this file too. The project, for example, is opened by both "gfd" and
    // "xml".
    overwrite(reader.path, sound);
    printf("%s: %d files, %d calculated, %d saved, %d faults\n", reader.kind.data(), count, calculated, saved, faults);
    return faults;
}

int main(int argc, char **argv)
{
    if (argc < 3)
        return puts("usage: damaged_files KIND COUNT [FIRST]"), EXIT_FAILURE;
    // Writes out each line at once, even into a file or a pipe, so the path and the faults so far
    // are kept after a crash.
    setvbuf(stdout, nullptr, _IOLBF, 0);
    const QCoreApplication application(argc, argv);
    modResource::LoadResourceLibrary(QLocale(), PROGRAM_FOLDER);
    const ProgramFolder folder;
    setDocumentsFolder(programFolder());
    const QByteArray kind = argv[1];
    int kinds = 0, faults = 0;
    // All readers are prepared before the first file is damaged. This order matters, because they
    // load examples from the same files: "bores" damages the work file from which loadsReaders
    // takes its design.
    for (const auto &readers :
         {pipingReaders(), financeReaders(), conductivityReaders(), designReaders(), loadsReaders()}) {
        for (const Reader &reader : readers) {
            if (kind == "all" || kind == reader.kind) {
                faults += countFaults(reader, argc > 3 ? atoi(argv[3]) : 0, atoi(argv[2]));
                ++kinds;
            }
        }
    }
    // An unknown kind matches no reader, and this counts as a failure too.
    return kinds > 0 && faults == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
