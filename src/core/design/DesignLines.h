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

// What the design files of all kinds have in common. Each kind lists its own lines once, for writer and reader, and
// says what follows from them. The document is constant but for the reader:
//
//     template <class File> void body(File &file, auto &site, auto &results, bool defaults) { ... }
//     template <class File> void laterLines(File &file, auto &site, auto &results) { ... }
//     void complete(SiteResults &results, const SiteDocument &site) { ... }
//     template void openKVNFile(SiteDocument &, const QString &); // and the other six
//
// A kind may add prepareForFile(site), prepareDefaults(site) and completeDefaults(site), and takeHidden(site, from) for
// what its window hides in Residential.
//
// A new line of a design goes to the end of laterLines, within if (!file.atEnd()), for older files end before it. One
// that the defaults file holds too goes to the end of body, in file.since(version, ...).

void pairLine(auto &file, auto &values)
{
    file.line(values.front(), values.back());
}

// A place in the list of pipe sizes. Before version 7 the list lacked its three small sizes.
template <class File>
void pipeSize(File &file, auto &size, int last = modPipeDiameterList::sizeCount - 1, int first = 0)
{
    file.since({7, 0}, [&] { place(file, size, last, first); }, [&] {
        place(file, size, last - 3, std::max(first - 3, 0));
        if constexpr (File::reading)
            size += 3;
    });
}

void flowAndFluid(auto &file, auto &document)
{
    auto &fluid = document.fluid;
    file.line(document.flowRate);
    file.line(fluid.percentAntifreeze);
    place(file, fluid.fluidType, fluidNamedByUser);
    file.line(fluid.fluidName);
    file.line(fluid.fluidDensity);
    file.line(fluid.specificHeat);
}

// By hand or from the table, equal properties have equal results; the sums of saved ones have a 1 here.
template <class File> void entryMode(File &file, auto &fluid)
{
    if constexpr (std::same_as<File, LineDigest>)
        file.line(true);
    else
        file.line(fluid.automaticEntry);
}

// The file of the linked loads window. Before version 7.4 its folder doesn't count: it is looked for.
template <class File> void zoneFile(File &file, auto &document)
{
    file.line(document.workingZoneFile);
    file.line(document.workingZoneDirectory);
    file.since({7, 4}, [] {}, [&] {
        if constexpr (File::reading)
            document.workingZoneDirectory.clear();
    });
}

void designerDetails(auto &file, auto &document, bool defaults)
{
    file.since({7, 0}, [&] {
        if (defaults) // else in the head
            file.line(document.designerName);
        file.line(document.designerEmail);
        file.line(document.designerPhone);
    });
}

void solutionBasis(auto &file, auto &fluid)
{
    file.since({7, 1}, [&] {
        file.line(fluid.percentByWeight);
        file.line(fluid.fluidDesignTemperature);
    });
}

// A file has the temperatures that count first, those that were typed below, where older ones end.
template <class File> void readTemperatures(auto &document, const LoopTemperatures &counting)
{
    if constexpr (File::reading) {
        document.reached = counting;
        document.inletTemp = counting.inletTemp;
        document.outletTemp = counting.outletTemp;
    }
}

// Of a design whose field isn't given they are the typed ones, whatever stands below.
inline void sortTemperatures(DesignDocument &document)
{
    if (document.fixedLengthMode || !document.reached)
        return;
    document.inletTemp = document.reached->inletTemp;
    document.outletTemp = document.reached->outletTemp;
    document.reached.reset();
}

void towerLines(auto &file, auto &tower, auto &results)
{
    file.line(tower.condenserCapacity);
    file.line(results.leastCondenserCapacity);
    file.line(tower.coolingTowerFlowRate);
    file.line(tower.coolingRange);
    file.line(tower.coolingTowerHours);
}

// Files of earlier versions lack both; they follow from the zones while these are still the same.
void heatPumpLines(auto &file, auto &results)
{
    pairLine(file, results.totalCapacity);
    pairLine(file, results.annualLoadTonHours);
}

// Refuses files of versions before the first and after this program's; tells where in the file a failure came from.
void readDesignLines(const QString &path, Version firstVersion, LineReader::Numbers,
                     const std::function<void(LineReader &)> &lines);

// The line that says what the results were calculated with has three forms: the three sums; for results that belong to
// nothing, "0" and which sides failed; in files of an earlier time fewer items, which tell nothing any more.
QString basisLine(const Basis &, const Sides<bool> &failed);
void readBasis(const QString &line, Basis &, Sides<bool> &failed);

// Stands for the formulas that a design is calculated with. Count it up when equal inputs give other results: those
// that were saved before then open as out of date. Designs that the change leaves alone keep the former number.
template <class Document> QString formulas(const Document &document)
{
    bool changed = false;
    if constexpr (requires { document.useGFunction; }) // its bores feel their neighbours within a month
        changed = document.useGFunction && document.numberOfBoreholes > 1;
    if constexpr (requires { hadAnotherWave(document); })
        changed = hadAnotherWave(document);
    return changed ? "formulas 5" : "formulas 4";
}

template <class Document> void openKVNFile(Document &document, const QString &path)
{
    auto results = document.results;
    const auto taken = qScopeGuard([&] { // also what a damaged file still gave
        sortTemperatures(document);
        document.replaceResults(results);
    });
    readDesignLines(path, Document::firstFileVersion, Document::fileNumbers, [&](LineReader &file) {
        projectHead(file, document, Document::fileKind);
        body(file, document, results, false);
        if (!file.atEnd()) // older files end here
            readBasis(file.next(), document.calculatedWith, results.failed);
        laterLines(file, document, results);
    });
    document.workingFileCheck = !document.workingZoneFile.isEmpty();
    results.seasonalCOP = results.pumpCOP;
    complete(results, document);
}

template <class Document> void saveKVNFile(const Document &document, const QString &path)
{
    Document written = document;
    written.fluid = document.enteredFluid();
    if (!document.workingFileCheck) { // unsaved zones: "Untitled.zon" may be those of another design
        written.workingZoneFile.clear();
        if (document.ZoneList.empty() && document.calculatedWith.loads.isEmpty()) // none that could be found again
            written.linkType.clear();
    }
    if constexpr (requires { prepareForFile(written); })
        prepareForFile(written);
    LineWriter file;
    projectHead(file, written, Document::fileKind);
    body(file, std::as_const(written), written.results, false);
    file.fixed(basisLine(written.calculatedWith, written.results.failed)); // behind all that other programs read
    laterLines(file, std::as_const(written), written.results);
    file.save(path);
}

// Reads a design's lines and remembers where its texts stand.
class TextPlaces : public LineReader
{
public:
    using LineReader::LineReader;

    template <class... Value> void line(Value &...values)
    {
        if constexpr (sizeof...(Value) == 1 && (std::same_as<Value, QString> && ...))
            (m_places.insert(&values, position()), ...);
        LineReader::line(values...);
    }
    qsizetype of(const QString &text) const { return m_places.value(&text, -1); } // -1: older files lack it

private:
    QHash<const QString *, qsizetype> m_places;
};

template <class Document> void saveLink(const Document &document, const QString &path)
{
    const QStringList before = readLines(path);
    if (before.value(1) != Document::fileKind)
        throw RuntimeError(RuntimeError::TypeMismatch, path);
    Document saved;
    auto results = saved.results;
    TextPlaces places(before, Document::fileNumbers);
    projectHead(places, saved, Document::fileKind);
    body(places, saved, results, false);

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

template <class Document> QString sumOfInputs(const Document &document, const QString &calculatedBy)
{
    LineDigest inputs;
    inputs.fixed(calculatedBy);
    body(inputs, document, document.results, false);
    laterLines(inputs, document, document.results);
    return inputs.sum();
}

template <class Document> Basis basisOf(const Document &document, const LoadsDocument &loads)
{
    bool simulated = false;
    if constexpr (requires { document.timeModeValue; })
        simulated = document.timeModeValue != TimeMode::DesignDay;
    try {
        LineDigest curves;
        bool anyCurves = false;
        for (const Zone &zone : loads.ZoneList) {
            curves.fixed(zone.pump.curves);
            anyCurves |= !zone.pump.curves.isEmpty();
        }
        // Before, a field was sized with the heat of pumps at both typed temperatures.
        if (std::derived_from<Document, SoilInputs> && anyCurves && !document.fixedLengthMode)
            curves.fixed("at the temperatures reached");
        return {sumOfInputs(document, formulas(document)), sumOfLoads(loads, simulated, document.seasonOverYear),
                curves.sum()};
    } catch (const RuntimeError &) { // a value that no file may hold, while it is being typed
        return {};
    }
}

template <class Document> void readINIFile(Document &document, const QString &path)
{
    Document read = document;
    auto none = read.results; // a defaults file has no lines for them
    readDesignLines(path, Document::firstFileVersion, Document::fileNumbers, [&](LineReader &file) {
        defaultsHead(file, Document::fileKind);
        body(file, read, none, true);
    });
    sortTemperatures(read);
    FluidInputs &fluid = read.fluid; // its freezing point isn't in every kind's file
    fluid.freezePoint
        = freezePointOf(fluid.fluidType, fluid.percentAntifreeze, fluid.percentByWeight).value_or(fluid.freezePoint);
    if constexpr (requires { completeDefaults(read); })
        completeDefaults(read);
    document = read;
}

template <class Document> void beginResidential(Document &document)
{
    document.fluid = enteredFromTable(document.fluid);
    if constexpr (requires { takeHidden(document, document); })
        takeHidden(document, Document());
}

template <class Document> void keepHidden(Document &document, const QString &path)
{
    Document saved;
    try {
        readINIFile(saved, path);
    } catch (const RuntimeError &) { // the program's own, then
    }
    if (sameSolution(document.fluid, enteredFromTable(saved.fluid)))
        document.fluid = saved.fluid;
    if constexpr (requires { takeHidden(document, saved); })
        takeHidden(document, saved);
}

template <class Document> void saveINIFile(const Document &document, const QString &path)
{
    Document written = document;
    if (document.residential)
        keepHidden(written, path);
    written.reached.reset();
    written.fixedLengthMode &= !document.fixedForSimulation;
    if constexpr (requires { prepareDefaults(written); })
        prepareDefaults(written);
    LineWriter file;
    defaultsHead(file, Document::fileKind);
    body(file, std::as_const(written), written.results, true);
    file.save(path);
}
