#include "ConductivityFile.h"

#include "core/base/DocumentLines.h"
#include "core/base/Numbers.h"
#include "core/calc/PipeSizes.h"

#include <QScopeGuard>
#include <algorithm>

static const QString fileKind = "Thermal Conductivity Design";

// Writes or reads the inputs that projects and files with default values both contain.
template <ReaderOrWriter File> static void inputs(File &file, ConductivityDocument &document)
{
    for (double &hour : document.intervalTime)
        file.line(hour);
    file.line(document.boreholeLength);
    file.line(document.boreholeDiameter);
    lineBetween(file, document.uTubeConfiguration, 0, tripleUTube);
    lineBetween(file, document.pipeSize, 0, modPipeDiameterList::sizeCount - 1);
    file.line(document.groutConductivity);
    file.line(document.drillingMethod);
    for (double *value : {&document.drillingTime, &document.thermalDiffusivity, &document.specificHeat,
                          &document.dryDensity, &document.moisture})
        file.line(*value);
}

template <ReaderOrWriter File> static void readOrWriteFinalResults(File &file, ConductivityDocument &document)
{
    TestResults &results = document.results;
    file.line(results.thermalConductivity);
    file.line(results.slope);
    file.writeOrSkipLine(formatForFileOrThrow(quantity::temperatureDifference.shown(results.slope, Units::Metric)));
    for (double *value : {&results.averageHeatFlux, &results.averagePower, &document.thermalDiffusivity,
                          &results.averageFlowRate})
        file.line(*value);
}

// Writes or reads a verdict, as the word True or False. Any number but 0 is also read as True.
template <ReaderOrWriter File> static void readOrWriteVerdict(File &file, bool &passed)
{
    QString word = passed ? "True" : "False";
    file.line(word);
    passed = word.contains("True", Qt::CaseInsensitive) || leadingNumberOrZero(word) != 0;
}

enum class Verdicts { Saved, NotSaved };

template <ReaderOrWriter File>
static void readOrWriteThresholds(File &file, ConductivityDocument &document, Verdicts verdicts)
{
    for (size_t check = 0; check < qualityPlaces; ++check) {
        for (double &threshold : document.qualityThreshold[check])
            file.line(threshold);
        if (verdicts == Verdicts::Saved)
            readOrWriteVerdict(file, document.results.qualityPassed[check]);
    }
}

// Chooses the test unit that a file names. A model in the document's list keeps the coefficients of the list. "Other",
// the user's own unit, gets the coefficients in the file. If the list lacks the model, "Other" takes its place, and a
// notice is returned.
static std::vector<Notice> chooseTestUnit(ConductivityDocument &document, const TCUnit &saved)
{
    const auto found = std::ranges::find(document.tcUnits, saved.name, &TCUnit::name);
    const bool isListed = found != document.tcUnits.end();
    document.selectedModel = isListed ? int(found - document.tcUnits.begin()) : ownTestUnit;
    if (document.selectedModel == ownTestUnit)
        document.tcUnits[ownTestUnit].flowCoefficients = saved.flowCoefficients;
    return isListed ? std::vector<Notice>() : std::vector<Notice>{{Text::TestUnitNotInList}};
}

// Writes or reads the chosen test unit and the points for the user's own one. Returns a notice if a file names an
// unknown unit.
template <ReaderOrWriter File>
static std::vector<Notice> readOrWriteTestUnit(File &file, ConductivityDocument &document)
{
    TCUnit unit = document.testUnit();
    file.line(unit.name);
    for (double &coefficient : unit.flowCoefficients)
        file.line(coefficient);
    std::vector<Notice> notices;
    if constexpr (File::reading)
        notices = chooseTestUnit(document, unit);
    for (auto *points : {&document.fitFlowRate, &document.fitPressureDrop}) {
        for (double &point : *points)
            file.line(point);
    }
    return notices;
}

// Writes or reads the address of the test site and the other lines that files have since version 6.6.
template <ReaderOrWriter File> static void readOrWriteProjectDetails(File &file, ConductivityDocument &document)
{
    const auto lines = [&] {
        file.line(document.estimatesDiffusivity);
        file.line(document.projectEndDate);
        for (QString *text : {&document.projectAddress, &document.projectCity, &document.projectState,
                              &document.projectZip, &document.designerPhone, &document.designerEmail})
            file.line(*text);
    };
    file.since({6, 6}, lines, [&] {
        document.designerPhone = document.designerEmail = {};
        document.projectEndDate = document.projectStartDate;
        document.lacksEndDate = true;
        document.estimatesDiffusivity = document.thermalDiffusivity == 0;
    });
}

// Writes or reads the ground temperature and the diffusivity, and whether each of them is estimated from the test.
// Versions before 7.3 always estimated the ground temperature, so their files lack these lines. An estimated
// diffusivity is then calculated again from the conductivity in the file.
template <ReaderOrWriter File> static void readOrWriteGroundEstimates(File &file, ConductivityDocument &document)
{
    const auto lines = [&] {
        // The borehole resistance is written, but not read. Opening a project analyses its test again, which calculates
        // this value.
        file.writeOrSkipLine(formatForFileOrThrow(document.results.boreholeResistance));
        file.line(document.estimatesGroundTemp);
        file.line(document.groundTemp);
        file.line(document.estimatesDiffusivity);
        file.line(document.thermalDiffusivity);
    };
    file.since({7, 3}, lines, [&] {
        document.estimatesGroundTemp = true;
        document.estimateDiffusivity();
    });
}

// Some values are in the file several times. The last of these lines applies.
template <ReaderOrWriter File> static std::vector<Notice> projectLines(File &file, ConductivityDocument &document)
{
    projectHead(file, document, fileKind);
    file.line(document.importFileName);
    file.line(document.groundTemp);
    inputs(file, document);
    readOrWriteFinalResults(file, document);
    readOrWriteThresholds(file, document, Verdicts::Saved);
    const std::vector<Notice> notices = readOrWriteTestUnit(file, document);
    readOrWriteProjectDetails(file, document);
    readOrWriteGroundEstimates(file, document);
    return notices;
}

template <ReaderOrWriter File> static void readOrWriteDefaults(File &file, ConductivityDocument &document)
{
    defaultsHead(file, "Thermal Conductivity");
    file.writeOrSkipLine("0"); // a line without a meaning
    inputs(file, document);
    readOrWriteThresholds(file, document, Verdicts::NotSaved);
    readOrWriteTestUnit(file, document);
    file.since({7, 0}, [&] {
        for (QString *text : {&document.designerName, &document.designerEmail, &document.designerPhone})
            file.line(*text);
    });
    readOrWriteGroundEstimates(file, document);
}

void requireConductivityFile(const QString &path)
{
    if (readLines(path).value(1) != fileKind)
        throw RuntimeError(RuntimeError::TypeMismatch, path);
}

std::vector<Notice> readConductivityFile(ConductivityDocument &document, const QString &path)
{
    std::vector<Notice> notices;
    readDocumentLines(path, LineReader::Numbers::Leading,
                      [&](LineReader &file) { notices = projectLines(file, document); });
    return notices;
}

void readConductivityDefaults(ConductivityDocument &document, const QString &path)
{
    // The diffusivity in the defaults belongs to the site of another test, so a new project doesn't get it. The soil's
    // properties belong to that site, too, so nothing is estimated from them until the user asks for it.
    const auto forgetDiffusivity = qScopeGuard([&] {
        document.thermalDiffusivity = 0;
        document.estimatesDiffusivity = false;
    });
    document.groundTemp = 0; // not known, unless the file has it: files before version 7.3 don't
    readDocumentLines(path, LineReader::Numbers::Leading,
                      [&](LineReader &file) { readOrWriteDefaults(file, document); });
    // After the analysis of a short test, older versions saved the interval of this test as a default. Such an interval
    // begins in the first hour. The usual interval replaces it.
    constexpr double earliestTyped = 1;
    if (document.intervalTime[0] <= earliestTyped)
        document.intervalTime = ConductivityDocument::usualInterval;
}

void saveConductivityFile(const ConductivityDocument &document, const QString &path)
{
    ConductivityDocument written = document;
    LineWriter file;
    projectLines(file, written);
    file.save(path);
}

void saveConductivityDefaults(const ConductivityDocument &document, const QString &path)
{
    ConductivityDocument written = document;
    written.intervalTime = document.intervalForNextTest();
    LineWriter file;
    readOrWriteDefaults(file, written);
    file.save(path);
}
