#pragma once

#include "CatalogueEdits.h"
#include "PerformanceFit.h"

#include "core/base/KnownFile.h"

struct EditedPump : pump {
    std::array<bool, 4> stale{}; // by PumpFit: whether the coefficients may no longer belong to the ratings
    // The name by which saved designs find the pump. It is empty for a new pump, and for one whose name another pump of
    // the series has, too.
    std::optional<QString> savedName = {};
};

// Calculates one group of the pump's coefficients anew. They are marked as stale if this fails.
FitFault runFit(EditedPump &, PumpFit);

// The document of the catalogue editor: the list of all makers and series, and the pumps of the series that is open.
struct CatalogueDocument {
    Catalogue catalogue;
    std::optional<SeriesPlace> currentSeries;
    std::vector<EditedPump> pumps;
    int newPumpCounter = 0;
    bool modified = false; // whether the pumps differ from their file
    KnownFile file;        // the file of the open series
};

// Returns the series and models that will have other names after the open series is saved with this entry.
std::vector<RenamedSeries> findRenamedSeries(const CatalogueDocument &, const SeriesEntry &);

// Returns the names of the pumps whose coefficients don't belong to their ratings.
QStringList pumpsNeedingFit(const CatalogueDocument &);

// These functions read and write the files of the catalogue. If one fails, it throws, and the files stay unchanged.
// Each change of the list begins by reading it from the disk, so that changes by another program aren't lost.
void readCatalogue(CatalogueDocument &);           // keeps the complete makers of a damaged list, and throws
void openSeries(CatalogueDocument &, SeriesPlace); // after a failure no series is open
void closeSeries(CatalogueDocument &);             // drops unsaved changes
void saveSeries(CatalogueDocument &);
// Adds a series and opens it, or changes the entry of the open series. Returns the message that says why the entry is
// refused, or noText.
Text changeSeries(CatalogueDocument &, const SeriesEntry &, SeriesChange);
void deleteSeries(CatalogueDocument &); // removes the open series from the list, but keeps its file

// These functions change the pumps of the open series. They return the position of the pump to select next, or -1 if no
// pump is left.
int addPump(CatalogueDocument &);
int copyPump(CatalogueDocument &, int position);
int removePump(CatalogueDocument &, int position);
int reorderPumps(CatalogueDocument &);
void clearPumps(CatalogueDocument &);
