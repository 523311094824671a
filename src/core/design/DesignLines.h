#pragma once

#include "CoolingTower.h"
#include "DesignFile.h"

#include "core/base/DocumentLines.h"
#include "core/base/LineDigest.h"
#include "core/calc/Antifreeze.h"
#include "core/calc/PipeSizes.h"
#include "core/design/TimeStep.h"
#include "core/loads/ZoneFile.h"

#include <QHash>
#include <QScopeGuard>
#include <algorithm>
#include <functional>

// Templates for the design files and defaults files of all kinds of design. The source file of each kind defines the
// following functions. What readOrWriteMainLines and readOrWriteLinesOfLaterVersions do with the lines of a file
// depends on the type of `file`: LineWriter writes them, LineReader reads them into the document, and LineDigest adds
// them to a checksum.
//
//     template <ReaderOrWriter File>
//     void readOrWriteMainLines(File &file, auto &site, auto &results, bool isDefaultsFile) { ... }
//     template <ReaderOrWriter File>
//     void readOrWriteLinesOfLaterVersions(File &file, auto &site, auto &results) { ... }
//     void calculateResultsNotInFile(SiteResults &results, const SiteDocument &site) { ... }
//     template void openKVNFile(SiteDocument &, const QString &); // and for the other functions of DesignFile.h
//
// A kind can also define the following functions. Make them static: the compiler then warns if a name is misspelt.
// - clearSimulationResultsAndTemps(site) and prepareDefaults(site) change a copy of the document that is about to be
//   written to a design file or defaults file.
// - calculateInputsNotInDefaults(site) is called after a defaults file was read.
// - copyHiddenInputs(site, from) copies the inputs that the window hides in Residential, apart from the fluid's.
//
// To save a new value in design files, add its line at the end of readOrWriteLinesOfLaterVersions, within if
// (file.hasMoreLines()), because older files end before this line. To save it in the defaults file, too, add a second
// line at the end of readOrWriteMainLines, only if `isDefaultsFile` is true, within file.since(version, ...).

void readOrWritePair(ReaderOrWriter auto &file, auto &values)
{
    file.line(values.front(), values.back());
}

// Writes or reads the line with the size of a pipe, as an index in the list of pipe sizes. Throws if the index lies
// outside the given range. Before version 7, this list lacked its three smallest sizes, so the indexes in older files
// are smaller by 3.
template <ReaderOrWriter File>
void readOrWritePipeSize(File &file, auto &size, int smallest = 0, int largest = modPipeDiameterList::sizeCount - 1)
{
    constexpr int lacking = 3;
    file.since({7, 0}, [&] { lineBetween(file, size, smallest, largest); }, [&] {
        lineBetween(file, size, std::max(smallest - lacking, 0), largest - lacking);
        if constexpr (File::reading)
            size += lacking;
    });
}

void readOrWriteFlowAndFluid(ReaderOrWriter auto &file, auto &document)
{
    auto &fluid = document.fluid;
    file.line(document.flowRate);
    file.line(fluid.percentAntifreeze);
    lineBetween(file, fluid.fluidType, 0, fluidNamedByUser);
    file.line(fluid.fluidName);
    file.line(fluid.fluidDensity);
    file.line(fluid.specificHeat);
}

// Writes or reads the line that says whether the fluid's properties come from the antifreeze table or were entered by
// hand. Results depend only on the properties themselves. So LineDigest gets the same value in both cases, and the
// checksum of the inputs doesn't change.
template <ReaderOrWriter File> void readOrWriteFluidEntry(File &file, auto &fluid)
{
    if constexpr (std::same_as<File, LineDigest>)
        file.line(true);
    else
        file.line(fluid.automaticEntry);
}

// Writes or reads the lines with the name and the folder of the zone file. A folder that was saved before version 7.4
// is ignored. findZoneFileAndStorePlace then searches for the zone file.
template <ReaderOrWriter File> void readOrWriteZoneFileName(File &file, auto &document)
{
    file.line(document.workingZoneFile);
    file.line(document.workingZoneDirectory);
    file.since({7, 4}, [] {}, [&] {
        if constexpr (File::reading)
            document.workingZoneDirectory.clear();
    });
}

void readOrWriteDesigner(ReaderOrWriter auto &file, auto &document, bool isDefaultsFile)
{
    file.since({7, 0}, [&] {
        if (isDefaultsFile) // design files have the designer's name in their first lines
            file.line(document.designerName);
        file.line(document.designerEmail);
        file.line(document.designerPhone);
    });
}

void readOrWriteSolution(ReaderOrWriter auto &file, auto &fluid)
{
    file.since({7, 1}, [&] {
        file.line(fluid.percentByWeight);
        file.line(fluid.fluidDesignTemperature);
    });
}

// Call this after reading the temperatures at the beginning of a file. In a given field, these are the temperatures
// that the field reaches, otherwise the typed ones. This function stores them as both. Newer files have further lines
// for the typed temperatures, which then replace the stored ones.
template <ReaderOrWriter File> void storeReadTemperatures(auto &document, const LoopTemperatures &inUse)
{
    if constexpr (File::reading) {
        document.givenFieldTemps = inUse;
        document.inletTemp = inUse.inletTemp;
        document.setWarming(inUse);
    }
}

// Writes or reads the typed inlet temperatures, and the outlet temperatures that belong to them.
template <ReaderOrWriter File> void readOrWriteTypedTemperatures(File &file, auto &document)
{
    LoopTemperatures typed = document.typedTemperatures();
    readOrWritePair(file, typed.inletTemp);
    readOrWritePair(file, typed.outletTemp);
    if constexpr (File::reading) {
        document.inletTemp = typed.inletTemp;
        document.setWarming(typed);
    }
}

// Call this after reading all lines. In a design without a given field, the temperatures at the beginning of the file
// are the typed ones. This function stores them as such, even if readOrWriteTypedTemperatures has read others.
inline void storeFirstTemperaturesAsTyped(DesignDocument &document)
{
    const bool isGivenField = document.fixedLengthMode;
    if (isGivenField || !document.givenFieldTemps)
        return;
    const LoopTemperatures first = *document.givenFieldTemps; // stored there by storeReadTemperatures
    document.inletTemp = first.inletTemp;
    document.setWarming(first);
    document.givenFieldTemps.reset();
}

// Writes or reads the lines of the cooling tower. Earlier versions could save a negative range, which also made the
// flow negative. Both are read as 0.
template <ReaderOrWriter File> void readOrWriteTower(File &file, auto &tower, auto &results)
{
    file.line(tower.condenserCapacity);
    file.line(results.leastCondenserCapacity);
    file.line(tower.coolingTowerFlowRate);
    file.line(tower.coolingRange);
    file.line(tower.coolingTowerHours);
    if constexpr (File::reading) {
        for (double *value : {&tower.coolingRange, &tower.coolingTowerFlowRate})
            *value = std::max(*value, 0.0);
    }
}

// Writes or reads the lines with the total capacity and the annual loads. Files of earlier versions lack these lines.
// The values are then calculated from the zones, if the zones haven't changed since the calculation.
void readOrWriteCapacityAndLoads(ReaderOrWriter auto &file, auto &results)
{
    readOrWritePair(file, results.totalCapacity);
    readOrWritePair(file, results.annualLoadTonHours);
}

// Opens a design file or defaults file and calls `lines`, which reads its lines. Throws if the version of the file is
// older than firstVersion or newer than the program. If a line is faulty, the message names this line.
void readDesignLines(const QString &path, Version firstVersion, LineReader::Numbers,
                     const std::function<void(LineReader &)> &lines);

// lineOfBasisOrFailedSides returns the line that says what the results were calculated with, and readBasisOrFailedSides
// reads it. The line normally has the three checksums of Basis. Without checksums, it has "0" and for each side whether
// its calculation failed. Lines of earlier versions have fewer items and are ignored.
QString lineOfBasisOrFailedSides(const Basis &, const Sides<bool> &failed);
void readBasisOrFailedSides(const QString &line, Basis &, Sides<bool> &failed);

// Returns a name for the formulas with which the program calculates this design. The name is part of the checksum of
// the inputs. When a change of the formulas gives other results for the same inputs, add a name with a higher number.
// Saved designs with the former results then open as out of date. Designs that the change doesn't affect must keep the
// former name.
template <class Document> QString formulas(const Document &document)
{
    // Since "formulas 5", neighbouring bores affect each other already within a month, if the g-function is used.
    if constexpr (requires { document.useGFunction; }) {
        if (document.useGFunction && document.numberOfBoreholes > 1)
            return "formulas 5";
    }
    // Since "formulas 5", the air above some slabs changes the temperature of the pipes less, or later in the year.
    if constexpr (requires { document.energySlabMode; }) {
        if (slabTemperatureWaveDiffersFromOlderVersions(document))
            return "formulas 5";
    }
    return "formulas 4";
}

template <class Document> void openKVNFile(Document &document, const QString &path)
{
    auto results = document.results;
    // This runs at the end of the function, also after an error. So the document gets everything that could be read
    // from a damaged file.
    const auto taken = qScopeGuard([&] {
        storeFirstTemperaturesAsTyped(document);
        document.replaceResults(results);
    });
    readDesignLines(path, Document::firstFileVersion, Document::fileNumbers, [&](LineReader &file) {
        projectHead(file, document, Document::fileKind);
        readOrWriteMainLines(file, document, results, false);
        if (file.hasMoreLines()) // older files end here
            readBasisOrFailedSides(file.next(), document.calculatedWith, results.failed);
        readOrWriteLinesOfLaterVersions(file, document, results);
    });
    results.seasonalCOP = results.pumpCOP;
    calculateResultsNotInFile(results, document);
}

template <class Document> void saveKVNFile(const Document &document, const QString &path)
{
    Document written = document;
    written.fluid = document.enteredFluid();
    // When a design with a linkType is opened, its zones are searched for. This design has no zones, so its linkType
    // isn't saved.
    if (!document.hasZoneFile() && document.ZoneList.empty() && document.calculatedWith.loads.isEmpty())
        written.linkType.clear();
    if constexpr (requires { clearSimulationResultsAndTemps(written); })
        clearSimulationResultsAndTemps(written);
    LineWriter file;
    projectHead(file, written, Document::fileKind);
    readOrWriteMainLines(file, std::as_const(written), written.results, false);
    // Other programs read the lines before this one, so new lines may only follow here.
    file.writeOrSkipLine(lineOfBasisOrFailedSides(written.calculatedWith, written.results.failed));
    readOrWriteLinesOfLaterVersions(file, std::as_const(written), written.results);
    file.save(path);
}

// Reads the lines of a design file and remembers in which line each text of the document stands.
class TextPlaces : public LineReader
{
public:
    using LineReader::LineReader;

    void line(QString &text)
    {
        m_places.insert(&text, position());
        LineReader::line(text);
    }
    template <class... Value> void line(Value &...values) { LineReader::line(values...); }
    // Returns the index of the line from which this member of the document was read, or -1 if an older file lacks it.
    qsizetype of(const QString &text) const { return m_places.value(&text, -1); }

private:
    QHash<const QString *, qsizetype> m_places;
};

template <class Document> void saveLink(const Document &document, const QString &path)
{
    const QStringList before = readLines(path);
    if (before.value(1) != Document::fileKind)
        throw RuntimeError(RuntimeError::TypeMismatch, path);
    // The file is read only to find the lines of the three texts. What was read isn't used.
    Document saved;
    auto results = saved.results;
    TextPlaces places(before, Document::fileNumbers);
    projectHead(places, saved, Document::fileKind);
    readOrWriteMainLines(places, saved, results, false);

    QStringList lines = before;
    constexpr QString DesignDocument::*link[]{&DesignDocument::workingZoneFile, &DesignDocument::workingZoneDirectory,
                                              &DesignDocument::linkType};
    for (QString DesignDocument::*text : link) {
        LineWriter written;
        written.line(document.*text);
        if (const qsizetype place = places.of(saved.*text); place >= 0)
            lines[place] = written.lines().first();
    }
    if (lines != before)
        writeFile(path, encodeLines(lines));
}

template <class Document> QString checksumOfInputs(const Document &document)
{
    LineDigest inputs;
    inputs.addWords(formulas(document));
    readOrWriteMainLines(inputs, document, document.results, false);
    readOrWriteLinesOfLaterVersions(inputs, document, document.results);
    return inputs.sum();
}

template <class Document> Basis basisOf(const Document &document, const LoadsDocument &loads)
{
    bool simulated = false;
    if constexpr (requires { document.timeModeValue; })
        simulated = document.timeModeValue != TimeMode::DesignDay;
    try {
        LineDigest curves;
        bool anyCurves = false; // heat pumps without curves have the same power at all temperatures
        for (const Zone &zone : loads.ZoneList) {
            curves.addWords(zone.pump.curves);
            anyCurves |= !zone.pump.curves.isEmpty();
        }
        // When earlier versions sized a field of bores or trenches, they calculated its annual load with heat pumps at
        // the typed temperatures. Now it is calculated with heat pumps at the temperatures that the field reaches. This
        // text changes the checksum, so that such designs of earlier versions open as out of date.
        const bool isSizedInGround = std::derived_from<Document, SoilInputs> && !document.fixedLengthMode;
        if (isSizedInGround && anyCurves)
            curves.addWords("at the temperatures reached");
        return {checksumOfInputs(document), checksumOfLoads(loads, simulated, document.seasonalFactor), curves.sum()};
    } catch (const RuntimeError &) { // while the user is typing, a box can have an impossible value
        return {};
    }
}

template <class Document> void readINIFile(Document &document, const QString &path)
{
    Document read = document;
    // Defaults files have no lines for results. `none` only fills the parameter that readOrWriteMainLines() has for
    // results.
    auto none = read.results;
    readDesignLines(path, Document::firstFileVersion, Document::fileNumbers, [&](LineReader &file) {
        defaultsHead(file, Document::fileKind);
        readOrWriteMainLines(file, read, none, true);
    });
    storeFirstTemperaturesAsTyped(read);
    for (const int side : {cooling, heating}) { // what another field has reached is no start value
        if (isReachedByGivenField(read.inletTemp[side]))
            read.inletTemp[side] = document.inletTemp[side];
    }
    // The defaults files of some kinds of design have no line for the freezing point. It follows from the antifreeze
    // and its percentage.
    FluidInputs &fluid = read.fluid;
    fluid.freezePoint = listedFreezePointOf(fluid.fluidType, fluid.percentAntifreeze, fluid.percentByWeight)
                            .value_or(fluid.freezePoint);
    if constexpr (requires { calculateInputsNotInDefaults(read); })
        calculateInputsNotInDefaults(read);
    document = read;
}

template <class Document> void resetHiddenInputs(Document &document)
{
    document.fluid = withAutomaticEntry(document.fluid);
    if constexpr (requires { copyHiddenInputs(document, document); }) // bores have no other hidden inputs
        copyHiddenInputs(document, Document());
}

// Call this before a design in Residential mode replaces the defaults file `path`. Takes over the hidden inputs from
// the present file.
template <class Document> void keepSavedHiddenInputs(Document &document, const QString &path)
{
    Document saved;
    try {
        readINIFile(saved, path);
    } catch (const RuntimeError &) {
        // If the file can't be read, `saved` keeps the start values of the program.
    }
    // Residential mode replaces typed properties of the fluid by those of the antifreeze table. They are kept in the
    // file, unless the user has chosen another solution.
    const bool isSavedSolution = sameSolution(document.fluid, withAutomaticEntry(saved.fluid));
    if (isSavedSolution)
        document.fluid = saved.fluid;
    if constexpr (requires { copyHiddenInputs(document, saved); })
        copyHiddenInputs(document, saved);
}

template <class Document> void saveINIFile(const Document &document, const QString &path)
{
    Document written = document;
    if (document.residential)
        keepSavedHiddenInputs(written, path);
    // The typed temperatures are written, not those that a given field reaches.
    written.givenFieldTemps.reset();
    if constexpr (requires { prepareDefaults(written); })
        prepareDefaults(written);
    LineWriter file;
    defaultsHead(file, Document::fileKind);
    readOrWriteMainLines(file, std::as_const(written), written.results, true);
    file.save(path);
}
