#pragma once

#include "LoadsDocument.h"

#include "core/heatpumps/CatalogueEdits.h"
#include "core/heatpumps/CatalogueFile.h"
#include "core/heatpumps/PerformanceModel.h"

#include <functional>
#include <optional>

QString nameOfSide(const Zone &, int side); // returns a name such as "Zone 2 (Heating)"

// Returns the names of all sides of zones that have a peak load and for which the given function returns true.
QStringList namesOfLoadedZoneSides(const std::vector<Zone> &, const std::function<bool(const Zone &, int side)> &);

// Returns the design temperatures in °F with which air or water enters the heat pumps on the building's side.
Sides<double> designLoadTemp(const LoadsDocument &, int pumpType);

// Call this after the user has changed the design temperatures on the building's side. Copies them to all heat pumps
// for which the user hasn't typed other temperatures. Doesn't choose other pumps.
void applyDesignLoadTemp(LoadsDocument &);

// Replaces the zone's heat pump by `number` units of a catalogue pump. `buildingSide` has the temperatures and flows
// with which air or water enters them there. Calculates their capacity, power and flow for the zone's loads, at the
// document's design temperatures and flow.
void SetPumpValues(Zone &, const pump &, int number, const LoadsDocument &, const LoadSide &buildingSide, RatingMethod);

// Call this after series or models were renamed in the catalogue. Gives the new names to the zones' heat pumps, and to
// the series from which the user chooses pumps. Returns false if no zone has a renamed heat pump.
bool renamePumps(Loads &, const std::vector<RenamedSeries> &editedSeries);

// Removes the zone's heat pump. The user can then enter another one by hand.
void clearPump(Zone &, const LoadsDocument &);

// Gives the zone's heat pump the name that the user typed. If the pump's series or the active series has a model with
// this name, this model is chosen. Otherwise the pump is regarded as entered by hand, and keeps its ratings. It also
// keeps them if the user typed them, or if they come from a file where the pump was entered by hand.
void switchToNamedPumpOrRename(Zone &, const QString &name, const LoadsDocument &, PumpCache &, RatingMethod);

// Both functions return the catalogue's data for a zone's heat pump. They return null if the pump was entered by hand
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

// Call this after reading a zone file, because files don't store which values the user typed. A load temperature, flow
// or part-load factor is marked as typed if it differs from its default or calculated value.
void guessWhichPumpValuesWereTyped(LoadsDocument &);

// A model of a series, and how many units of it a zone needs.
struct PumpChoice {
    int index, number; // the index of the model in the series, and the number of units
    bool operator==(const PumpChoice &) const = default;
};

// A function that returns the temperatures and flows on the building's side at which the zone would use this pump.
using LoadSideOf = std::function<LoadSide(const pump &)>;

// Returns the temperatures and flows on the building's side that the zone would have with this pump. The present
// temperatures stay if the pump has the same type (water-to-air or water-to-water) as the present one. The present
// flows stay if it is also the same model.
LoadSide loadSideWithPump(const pump &, const Zone &, const LoadsDocument &);

// Finds the model of a series that covers the zone's loads with the fewest units, at most 100. If several models need
// the same number of units, the one with the least surplus capacity is chosen. Returns nothing if the zone has no load
// or if no model fits.
//
// A series may have only heating pumps, for houses that are cooled without heat pumps. Then the cooling load is
// ignored.
std::optional<PumpChoice> AutoFindBestPump(const std::vector<pump> &, const Zone &, const LoadsDocument &,
                                           const LoadSideOf &);

// Chooses the best pump of the series for the zone, at the nominal flow on the building's side. Temperatures that the
// user typed for the zone stay if the type of its pump does. Returns false if no pump fits. The zone then keeps its
// pump.
bool autoSelectPump(Zone &, const std::vector<pump> &, const LoadsDocument &);

// Adapts the heat pumps of all zones to the present loads and temperatures, for the command Update Pumps. With
// RatingMethod::EachZone, each catalogue pump is replaced by the model and number of units of the same series that fit
// best. With WholeBuilding, only the ratings are calculated again, because the user chooses model and number.
//
// Returns messages about zones whose pumps couldn't be adapted, because the catalogue lacks them or no model fits.
QStringList rateOrReplacePumps(LoadsDocument &, PumpCache &, RatingMethod);

// Call this after another design has changed the zone file and the zones were read again. Each zone gets back the model
// and the number of units that it had in `former`. But if its loads have changed and exceed the capacity of these
// units, the best model and number of the same series are chosen. A side that no model of the series serves is ignored.
// Pumps that were entered by hand stay as in the file.
void restorePumpsOrReplaceTooSmall(LoadsDocument &, const std::vector<Zone> &former, PumpCache &, RatingMethod);

// Looks for the heat pumps with which a design was calculated, and gives them to the zones. Call this if the zones have
// other pumps, because another design has saved their file since. `isAccepted` compares zones and pumps with those of
// the calculation. Returns false and changes nothing if no pumps are accepted.
//
// The program may have chosen the pumps of all zones, or only those of zones whose former pumps were too small. If the
// size of the field is fixed, it may have done so at the temperatures that the field reaches, or before, at those that
// the user typed. All of this is tried.
bool tryPumpsUntilAccepted(LoadsDocument &, PumpCache &, RatingMethod,
                           const std::function<bool(const LoadsDocument &)> &isAccepted);

QString pumpNotFoundMessage(const Zone &); // returns a message such as "Zone 1 pump not found ..."

// Returns whether the ratings of the zone's heat pumps were calculated for its present loads. They weren't if the loads
// have changed and the catalogue lacks the pump.
bool isRatedForPresentLoads(const Zone &);

// Returns whether the zone's peak load exceeds the capacity of its heat pumps at the document's design temperatures and
// flow. Pass the catalogue's data of these pumps as `unit`, or null to compare with the capacity that the zone stores.
bool peakExceedsPumps(const Zone &, int side, const pump *unit, const LoadsDocument &, RatingMethod);
