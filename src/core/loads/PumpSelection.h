#pragma once

#include "LoadsDocument.h"

#include "core/heatpumps/CatalogueEdits.h"
#include "core/heatpumps/CatalogueFile.h"
#include "core/heatpumps/PerformanceModel.h"

#include <functional>
#include <optional>

// Sides with a load for which this holds, as "Zone 2 (Heating)".
QStringList loadedSides(const std::vector<Zone> &, const std::function<bool(const Zone &, int side)> &);
Sides<double> designLoadTemp(const LoadsDocument &, int pumpType); // air or water, °F

void followLoadTemp(LoadsDocument &); // after a change of that; the heat pumps stay

// Gives the zone so many units of a catalogue pump, rated at the host's design temperatures and flow.
void SetPumpValues(Zone &, const pump &, int number, const LoadsDocument &, const LoadSide &, Ending);

// After series or models were renamed in the catalogue. False: no zone has such a heat pump.
bool takeNewNames(Loads &, const std::vector<RenamedSeries> &);

void clearPump(Zone &, const LoadsDocument &); // no pump, to be entered by hand

// The name that the user gives the pump. One of a catalogue pump's series chooses that model; with any other the pump
// counts as entered by hand, with the figures that it has.
void namePump(Zone &, const QString &name, const LoadsDocument &, SeriesShelf &, Ending);

// The catalogue pump that serves the zone; null when it was entered by hand or left the catalogue. Throws when its
// series' file can't be read; knownPump gives null then, too.
const pump *LOGetActivePump(const MiniPump &, SeriesShelf &);
const pump *knownPump(const MiniPump &, SeriesShelf &);

// A catalogue pump's figures are a function of the zone's present loads, the present design temperatures and flow, the
// model, the number of units and their load side. This works them out for every zone, after any change of these; it
// never chooses another model or number. A pump that the catalogue lacks keeps its figures; of one that was entered by
// hand, flow and part-load factor follow until they are typed.
void rateZones(LoadsDocument &, SeriesShelf &, Ending);

// No file says which of these, and of the load temperatures, were typed: those that are what they would follow go on
// following.
void followAsBefore(LoadsDocument &);

struct Choice {
    int index, number; // position in the series, units
    bool operator==(const Choice &) const = default;
};

using LoadSideOf = std::function<LoadSide(const pump &)>;

// What it would be with this pump if the zone kept what it can: its temperatures with a pump of the same type, its
// flows with the same model.
LoadSide keptLoadSide(const pump &, const Zone &, const LoadsDocument &);

// The fewest units (up to 100) with which some pump of the series covers the zone's loads, and of the pumps that do the
// one with the least surplus. None when the zone has no load or no pump fits. Where no pump of the series has a
// capacity, the load plays no part: some houses are cooled by their ground alone.
std::optional<Choice> AutoFindBestPump(const std::vector<pump> &, const Zone &, const LoadsDocument &,
                                       const LoadSideOf &);

// Sizes the zone from the series at the host's design load temperatures; false: no pump fits and the zone stays.
bool autoSelectPump(Zone &, const std::vector<pump> &, const LoadsDocument &);

// Update Pumps: with EachSide every catalogue pump gives way to whatever number and model of its series fits best now,
// with GoverningSide it stays. Returns what is to be said of zones with loads whose pumps stay as they were, because
// the catalogue lacks them or none fits.
QStringList updatePumps(LoadsDocument &, SeriesShelf &, Ending);

// For zones that were read again because another design has changed their file. Each zone gets back the model and the
// number of units that it had in the former zones. If its load has changed and exceeds them, it gets the number and the
// model of the same series that fit best. Pumps that were entered by hand stay as the file has them.
void keepPumps(LoadsDocument &, const std::vector<Zone> &former, SeriesShelf &, Ending);

// Chooses heat pumps for all zones, as Update Pumps does, or else only for zones whose load exceeds theirs. Does so at
// the temperatures that count and, if a field reaches others, at the typed ones. Takes over the first wanted outcome.
// False: there is none, and nothing has changed.
bool choosePumps(LoadsDocument &, SeriesShelf &, Ending, const std::function<bool(const LoadsDocument &)> &wanted);
QString pumpNotFound(const Zone &); // "Zone 1 pump not found ..."

// Not always so of a pump that the catalogue lacks.
bool ratedForItsLoads(const Zone &);

// So many units can't cover the side's peak at the host's design temperatures and flow; without a catalogue pump, what
// the zone's own pump can do.
bool exceedsItsPumps(const Zone &, int side, const pump *unit, const LoadsDocument &, Ending);
