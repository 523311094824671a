#pragma once

#include "CatalogueEdits.h"
#include "PerformanceFit.h"

#include "core/base/KnownFile.h"

struct EditedPump : pump {
    // For each PumpFit, whether its coefficients may be out of date because ratings or corrections have changed.
    std::array<bool, 4> stale{};

    // The name by which saved designs find the pump. It is missing for a new pump, and for a pump that has the same
    // name as an earlier one of the series.
    std::optional<QString> savedName = {};
};

// Calculates one group of the pump's coefficients from its ratings or corrections. If this fails, the coefficients are
// marked as stale.
FitFault runFit(EditedPump &, PumpFit);

// The document of the catalogue editor: the list of all makers and series, and the pumps of one series, which is open
// for editing.
struct CatalogueDocument {
    Catalogue catalogue;
    std::optional<SeriesPlace> currentSeries;
    std::vector<EditedPump> pumps;
    int newPumpCounter = 0;
    bool modified = false; // whether there are unsaved changes
    KnownFile file;        // the file of the open series
};

// Returns the series and models that will have other names after the open series is saved with this entry. A new name
// of the maker changes the names of all its series.
std::vector<RenamedSeries> findRenamedSeries(const CatalogueDocument &, const SeriesEntry &);

// Returns the names of the pumps whose coefficients don't match their ratings and corrections.
QStringList pumpsNeedingFit(const CatalogueDocument &);

// These functions read and write the files of the catalogue. If one of them fails, it throws, and the files stay
// unchanged. A function that changes the list first reads it from the disk, so that changes by another program aren't
// lost.

// Reads the list and closes the open series. If the list is damaged, keeps the makers before the damage and throws.
void readCatalogue(CatalogueDocument &);

void openSeries(CatalogueDocument &, SeriesPlace); // no series is open if this fails
void closeSeries(CatalogueDocument &); // unsaved changes are lost
void saveSeries(CatalogueDocument &);

// Adds a series and opens it, or changes the entry of the open series. Returns noText, or the message that says why the
// entry is refused.
//
// When a series is added, unsaved changes of the series that was open are lost. When an entry is changed, the pumps are
// saved, too. If the entry has another file name then, the former file stays on the disk.
Text changeOrRefuseSeries(CatalogueDocument &, const SeriesEntry &, SeriesChange);

// Removes the open series from the list and closes it. The file with its pumps stays on the disk.
void removeOpenSeriesFromListFile(CatalogueDocument &);

// These functions change the pumps of the open series in memory. Some return the position of the pump to select next,
// or -1 if no pump is left.
int addPump(CatalogueDocument &);
int copyPump(CatalogueDocument &, int position);
int removePump(CatalogueDocument &, int position);
void sortPumpsByName(CatalogueDocument &);
void clearPumps(CatalogueDocument &);
