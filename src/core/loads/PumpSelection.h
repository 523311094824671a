#pragma once

#include "LoadsDocument.h"

#include "core/heatpumps/CatalogueEdits.h"
#include "core/heatpumps/CatalogueFile.h"
#include "core/heatpumps/PerformanceModel.h"

#include <functional>
#include <optional>

// Returns the sides of zones that have a peak load and for which the function returns true, as in "Zone 2 (Heating)".
QStringList loadedSideNames(const std::vector<Zone> &, const std::function<bool(const Zone &, int side)> &);

// Returns the design temperatures in °F with which air or water enters the heat pumps on the building's side.
Sides<double> designLoadTemp(const LoadsDocument &, int pumpType);

// Call this after a change of these design temperatures. Passes them on to all heat pumps whose load temperature wasn't
// typed. Doesn't choose other pumps.
void applyDesignLoadTemp(LoadsDocument &);

// Gives the zone a number of units of a catalogue pump. Rates them under the zone's loads, at the document's design
// temperatures and flow.
void SetPumpValues(Zone &, const pump &, int number, const LoadsDocument &, const LoadSide &, RatingMethod);

// Call this after series or models were renamed in the catalogue. Renames the heat pumps of the zones accordingly.
// Returns false if no zone has a renamed heat pump.
bool renamePumps(Loads &, const std::vector<RenamedSeries> &);

// Removes the zone's heat pump. The user can then enter another one by hand.
void clearPump(Zone &, const LoadsDocument &);

// Gives the zone's heat pump the name that the user typed. If the series of a catalogue pump has a model with this
// name, this model is chosen. With any other name the pump becomes one that was entered by hand, and keeps its values.
void applyPumpName(Zone &, const QString &name, const LoadsDocument &, PumpCache &, RatingMethod);

// Both functions return the catalogue's entry for a zone's heat pump. They return null if the pump was entered by hand
// or is missing in the catalogue. If the file of its series can't be read, LOGetActivePump throws, and
// findCataloguePump returns null.
const pump *LOGetActivePump(const MiniPump &, PumpCache &);
const pump *findCataloguePump(const MiniPump &, PumpCache &);

// Calculates the capacity, power and flow of all heat pumps anew. Call this after any change of the values on which
// they depend: the zones' loads, the design temperatures and flow, the models, the numbers of units, and the
// temperature and flow on the building's side.
//
// Never chooses another model or number. A pump that is missing in the catalogue keeps its values. For a pump that was
// entered by hand, only the flow and the part-load factor are calculated, unless the user typed them.
void rateZones(LoadsDocument &, PumpCache &, RatingMethod);

// Call this after reading a zone file, because files don't store which values the user typed. Load temperatures, flows
// and part-load factors that equal their calculated or default values are marked as not typed.
void detectTypedValues(LoadsDocument &);

// A model of a series, and how many units of it a zone needs.
struct PumpChoice {
    int index, number; // the model's position in the series, the number of units
    bool operator==(const PumpChoice &) const = default;
};

using LoadSideOf = std::function<LoadSide(const pump &)>;

// Returns the temperatures and flows on the building's side for the case that the zone gets this pump. The zone keeps
// its temperatures if the new pump has the same type, and its flows if it is the same model.
LoadSide loadSideWithPump(const pump &, const Zone &, const LoadsDocument &);

// Finds the model of a series that covers the zone's loads with the fewest units, at most 100. If several models need
// the same number, the one with the least surplus capacity is chosen. Returns nothing if the zone has no load or no
// model fits. A series may have only heating pumps, because some houses are cooled by the ground alone. Then the
// cooling load is ignored.
std::optional<PumpChoice> AutoFindBestPump(const std::vector<pump> &, const Zone &, const LoadsDocument &,
                                           const LoadSideOf &);

// Chooses the best pump of the series for the zone, at the design temperatures on the building's side. Returns false if
// no pump fits. The zone then keeps its pump.
bool autoSelectPump(Zone &, const std::vector<pump> &, const LoadsDocument &);

// Adapts the heat pumps of all zones to the present loads and temperatures, for the command Update Pumps. With
// EachSide, catalogue pumps are replaced by the number and model of their series that fits best. With GoverningSide,
// they are only rated anew. Returns messages for the zones with loads whose pumps couldn't be adapted: the catalogue
// lacks them, or no model fits.
QStringList updatePumps(LoadsDocument &, PumpCache &, RatingMethod);

// Adapts the heat pumps of zones that were read again, because another design has changed their file. Each zone gets
// back the model and the number of units that it had in the former zones. If its load has changed and exceeds their
// capacity, the number and model of the same series that fit best are chosen. Pumps that were entered by hand stay as
// in the file.
void keepPumps(LoadsDocument &, const std::vector<Zone> &former, PumpCache &, RatingMethod);

// Does the same as updatePumps, but keeps the new pumps only if `wanted` returns true for them. Otherwise it tries new
// pumps only for the zones whose loads exceed theirs. If the user has fixed the size of the field, both are also tried
// at the typed temperatures, as before the size was fixed. Returns whether new pumps were kept.
bool updatePumpsIf(LoadsDocument &, PumpCache &, RatingMethod,
                   const std::function<bool(const LoadsDocument &)> &wanted);

QString pumpNotFoundMessage(const Zone &); // returns the message "Zone 1 pump not found ..."

// Returns whether the heat pumps were rated under the zone's present loads. A pump that is missing in the catalogue
// keeps its former ratings when the loads change.
bool isRatedForPresentLoads(const Zone &);

// Returns whether the zone's peak load is larger than the capacity of its heat pumps, at the document's design
// temperatures and flow. Pass the zone's catalogue pump as `unit`. If it is null, the zone's stored capacity is used.
bool peakExceedsPumps(const Zone &, int side, const pump *unit, const LoadsDocument &, RatingMethod);
