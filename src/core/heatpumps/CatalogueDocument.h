#pragma once

#include "CatalogueEdits.h"
#include "PerformanceFit.h"

#include "core/base/KnownFile.h"

struct EditedPump : pump {
    std::array<bool, 4> stale{};           // by PumpFit: the coefficients don't belong to the points any more
    std::optional<QString> savedName = {}; // by which documents find it, if they can
};
FitFault runFit(EditedPump &, PumpFit);

// What the catalogue editor has open: the list, and one series with its pumps.
struct CatalogueDocument {
    Catalogue catalogue;
    std::optional<SeriesPlace> currentSeries;
    std::vector<EditedPump> pumps;
    int newPumpCounter = 0;
    bool modified = false; // the pumps differ from their file
    KnownFile file;        // of the series
};

// What saving the open series with this entry renames.
std::vector<RenamedSeries> renamedSeries(const CatalogueDocument &, const SeriesEntry &);
QStringList unfittedPumps(const CatalogueDocument &); // the names of those whose coefficients don't fit their points

// Files. A failure throws and leaves catalogue and files as they were. Changes of the list are made to the list as it
// lies on the disk at that moment, so that what another program added to it stays.
void readCatalogue(CatalogueDocument &);             // of a damaged list, the makers read in full
void openSeries(CatalogueDocument &, SeriesPlace);   // after a failure no series is open
void closeSeries(CatalogueDocument &);               // drops its changes
void saveSeries(CatalogueDocument &);
Text changeSeries(CatalogueDocument &, const SeriesEntry &, SeriesChange); // opens a new series; a refusal or noText
void deleteSeries(CatalogueDocument &);              // the open one; its file stays

// Pumps of the open series. Each returns the position to select, -1 when no pump is left.
int addPump(CatalogueDocument &);
int copyPump(CatalogueDocument &, int position); // its fits are to be run anew
int removePump(CatalogueDocument &, int position);
int reorderPumps(CatalogueDocument &);
void clearPumps(CatalogueDocument &);
