#include "CatalogueDocument.h"

#include "CatalogueFile.h"

#include "core/base/LineFile.h"
#include "core/base/Names.h"
#include "core/base/Texts.h"

#include <QFile>
#include <QSet>
#include <algorithm>

using modResource::GetResString;

FitFault runFit(EditedPump &pump, PumpFit fit)
{
    const FitFault fault = calculateCoefficients(pump, fit);
    pump.stale[fit] = fault != FitFault::None;
    return fault;
}

// Returns whether one group of the pump's coefficients must be calculated again. Coefficients that are marked as stale
// can still be right, so they are compared with new ones.
static bool mustBeFittedAgain(const EditedPump &pump, PumpFit fit)
{
    ::pump fitted = pump;
    return pump.stale[fit] && (calculateCoefficients(fitted, fit) != FitFault::None || needsFit(pump, fit));
}

std::vector<RenamedSeries> findRenamedSeries(const CatalogueDocument &document, const SeriesEntry &entry)
{
    std::vector<RenamedSeries> renamed;
    const CatalogueManufacturer &maker = document.catalogue.at(document.currentSeries->maker);
    for (int place = 0; place < int(maker.seriesInfo.size()); ++place) {
        const QString &former = maker.seriesInfo[place].seriesName;
        const bool open = place == document.currentSeries->series;
        RenamedSeries series{{maker.mfgInfo.mfgName, former},
                             {entry.maker.mfgName, open ? entry.series.seriesName : former}};
        for (const EditedPump &pump : document.pumps) {
            if (open && pump.savedName && pump.savedName != pump.name)
                series.models[*pump.savedName] = pump.name;
        }
        if (series.now != series.former || !series.models.isEmpty())
            renamed.push_back(series);
    }
    return renamed;
}

// Sets savedName for each pump, the name by which designs find it. Call this after reading or writing the file. If
// several pumps have the same name, designs find only the first.
static void rememberSavedNames(std::vector<EditedPump> &pumps)
{
    QSet<QString> names;
    for (EditedPump &pump : pumps)
        pump.savedName = names.contains(pump.name) ? std::nullopt : std::optional(*names.insert(pump.name));
}

QStringList pumpsNeedingFit(const CatalogueDocument &document)
{
    QStringList names;
    for (const EditedPump &pump : document.pumps) {
        if (std::ranges::any_of(allFits, [&pump](PumpFit fit) { return mustBeFittedAgain(pump, fit); }))
            names.append(pump.name);
    }
    return names;
}

// Returns the list of all makers and series as it is on the disk, where another program may have changed it.
static Catalogue readLatestPumpList(const CatalogueDocument &document)
{
    // If the list has no file yet, the list in memory is used.
    Catalogue catalogue = document.catalogue;
    if (QFile::exists(pumpListPath()))
        readPumpList(catalogue);
    return catalogue;
}

void readCatalogue(CatalogueDocument &document)
{
    closeSeries(document);
    readPumpList(document.catalogue);
}

void openSeries(CatalogueDocument &document, SeriesPlace place)
{
    closeSeries(document);
    // Created before reading the file, so that a change by another program in the meantime is noticed.
    const KnownFile file(seriesPath(entryAt(document.catalogue, place).series.FileName));
    std::vector<pump> pumps;
    readPumps(document.catalogue, place, pumps);
    for (pump &read : pumps) {
        if (read.pumpType != waterToAir) // files may have any other number
            read.pumpType = waterToWater;
        EditedPump &opened = document.pumps.emplace_back(EditedPump{std::move(read)});
        for (const PumpFit fit : allFits) // the coefficients in the file may not match its ratings and corrections
            opened.stale[fit] = needsFit(opened, fit);
    }
    rememberSavedNames(document.pumps);
    document.newPumpCounter = int(pumps.size());
    document.currentSeries = place;
    document.file = file;
}

void closeSeries(CatalogueDocument &document)
{
    document = {.catalogue = std::move(document.catalogue)};
}

static FileContent encodeOpenSeries(const CatalogueDocument &document)
{
    return encodeSeriesFile(document.catalogue, *document.currentSeries,
                            {document.pumps.begin(), document.pumps.end()});
}

static void markAsSaved(CatalogueDocument &document, const QString &seriesFile)
{
    rememberSavedNames(document.pumps);
    document.file = KnownFile(seriesFile);
    document.modified = false;
}

void saveSeries(CatalogueDocument &document)
{
    const FileContent file = encodeOpenSeries(document);
    writeAllFilesOrNone({file});
    markAsSaved(document, file.path);
}

// Saves the pumps of the open series and the list of all makers and series.
static void saveSeriesAndList(CatalogueDocument &document)
{
    const FileContent file = encodeOpenSeries(document);
    writeAllFilesOrNone({file, encodePumpListFile(document.catalogue)});
    markAsSaved(document, file.path);
}

// Replaces the names of the open series and its maker by those in `newEntry`, and saves them with the pumps. Returns
// noText, or the message that says why the new names are refused.
static Text saveEditedSeriesOrRefuse(CatalogueDocument &document, const SeriesEntry &newEntry)
{
    Catalogue catalogue = readLatestPumpList(document);
    const SeriesEntry formerEntry = entryAt(document.catalogue, *document.currentSeries);
    auto place = findSeries(catalogue, formerEntry.maker.mfgName, formerEntry.series.seriesName);
    // Another program may have removed the series from the list. It is added again with its former names, so that they
    // can be checked and replaced like those of any other series.
    if (!place)
        place = AddNewSeries(catalogue, formerEntry);
    if (const Text text = whyRefused(catalogue, newEntry, SeriesChange::EditSeries, place); text != noText)
        return text;
    const QString path = seriesPath(newEntry.series.FileName);
    // A series that was deleted from the list leaves its file behind. This file must not be overwritten.
    if (path != document.file.path() && QFile::exists(path))
        return Text::FilenameAlreadyExists;
    CatalogueDocument changed = document; // if saving fails, `document` stays as it is
    changed.currentSeries = UpdateSeriesInfo(catalogue, *place, newEntry);
    changed.catalogue = std::move(catalogue);
    saveSeriesAndList(changed);
    document = std::move(changed);
    return noText;
}

// Copies those lines of the address that `maker` lacks.
static void copyMissingAddressLines(PumpManufacturerInfo &maker, const PumpManufacturerInfo &source)
{
    for (const auto line : {&PumpManufacturerInfo::addressLine1, &PumpManufacturerInfo::addressLine2,
                            &PumpManufacturerInfo::country, &PumpManufacturerInfo::phone}) {
        if ((maker.*line).isEmpty())
            maker.*line = source.*line;
    }
}

// Adds a series to the list of makers and series, and opens it. Returns noText, or the message that says why the series
// is refused.
static Text addSeriesOrRefuse(CatalogueDocument &document, const SeriesEntry &entry, SeriesChange change)
{
    CatalogueDocument changed{.catalogue = readLatestPumpList(document)}; // replaces `document` if all succeeds
    if (const Text text = whyRefused(changed.catalogue, entry, change); text != noText)
        return text;
    const SeriesPlace place = AddNewSeries(changed.catalogue, entry);
    // A series that was deleted from the list has left its file behind. A new series with this file gets its pumps.
    if (QFile::exists(seriesPath(entry.series.FileName))) {
        openSeries(changed, place);
        // The file also has the address of its maker. A maker that is already in the list keeps its address there.
        if (change == SeriesChange::NewManufacturer)
            copyMissingAddressLines(changed.catalogue[place.maker].mfgInfo, makerInSeriesFile(entry.series.FileName));
        writeAllFilesOrNone({encodePumpListFile(changed.catalogue)});
    } else {
        changed.currentSeries = place; // without pumps
        saveSeriesAndList(changed);
    }
    document = std::move(changed);
    return noText;
}

// Adds a series to the list of makers and series and opens it, or changes the entry of the open series. Returns noText,
// or the message that says why the entry is refused.
Text changeOrRefuseSeries(CatalogueDocument &document, const SeriesEntry &entry, SeriesChange change)
{
    return change == SeriesChange::EditSeries ? saveEditedSeriesOrRefuse(document, entry)
                                              : addSeriesOrRefuse(document, entry, change);
}

void removeOpenSeriesFromListFile(CatalogueDocument &document)
{
    Catalogue catalogue = readLatestPumpList(document);
    const SeriesEntry entry = entryAt(document.catalogue, *document.currentSeries);
    if (const auto place = findSeries(catalogue, entry.maker.mfgName, entry.series.seriesName)) {
        removeSeriesAndEmptyMaker(catalogue, *place);
        writeAllFilesOrNone({encodePumpListFile(catalogue)});
    }
    document = {.catalogue = std::move(catalogue)};
}

// Returns the position of the new pump.
static int appendPump(CatalogueDocument &document, EditedPump pump)
{
    document.pumps.push_back(std::move(pump));
    ++document.newPumpCounter;
    document.modified = true;
    return int(document.pumps.size()) - 1;
}

// Prepares a new pump for typing its data sheet. It gets the temperatures and flows at which the user rated the last
// pump of the series, but not its ratings.
static void copyTypeAndRatingPoints(pump &made, const std::vector<EditedPump> &series)
{
    made.pumpType = series.front().pumpType; // the first pump decides which type the series has
    const pump &last = series.back();
    for (size_t row = 0; row < made.ewt.size(); ++row)
        made.ewt[row].temperature = last.ewt[row].temperature;
    for (size_t row = 0; row < made.eat.size(); ++row) {
        made.eat[row].point = last.eat[row].point;
        made.elf[row].point = last.elf[row].point;
    }
    // There are five corrections each for temperature and flow. A curve needs three, so these keep the factor 1 of a
    // new pump. The last two are optional. The factor 0 marks them as empty until the user fills them in.
    for (CorrectionRows *rows : {&made.eat, &made.elf}) {
        for (const size_t optional : {3, 4})
            (*rows)[optional].capacityCorrection = (*rows)[optional].wattsCorrection = {0, 0};
    }
}

int addPump(CatalogueDocument &document)
{
    EditedPump made{NewPump(waterToAir)};
    if (document.pumps.empty())
        document.newPumpCounter = 0;
    else
        copyTypeAndRatingPoints(made, document.pumps);
    made.name = unusedName(document.pumps, GetResString(Text::Pump), document.newPumpCounter + 1);
    return appendPump(document, std::move(made));
}

int copyPump(CatalogueDocument &document, int position)
{
    EditedPump copy = document.pumps.at(position);
    copy.savedName.reset();
    copy.name += ' ' + GetResString(Text::Copy);
    if (isTaken(document.pumps, copy.name))
        copy.name = unusedName(document.pumps, copy.name, 2);
    return appendPump(document, std::move(copy));
}

int removePump(CatalogueDocument &document, int position)
{
    document.pumps.erase(document.pumps.begin() + position);
    document.modified = !document.pumps.empty();
    return std::min(position, int(document.pumps.size()) - 1);
}

void sortPumpsByName(CatalogueDocument &document)
{
    std::stable_sort(document.pumps.begin(), document.pumps.end(),
                     [](const pump &a, const pump &b) { return sortsBefore(a.name, b.name); });
    document.modified = true;
}

void clearPumps(CatalogueDocument &document)
{
    document.pumps.clear();
    document.modified = true;
}
