#pragma once

#include "LoadsHost.h"

#include "core/heatpumps/CatalogueFile.h"
#include "core/heatpumps/PerformanceModel.h"

#include <optional>

Sides<double> designPeaks(const Zone &);                       // largest block of the design day, at least 0, kBtu/h
Sides<double> designLoadTemp(const LoadsHost &, int pumpType); // air or water, °F

// Gives the zone so many units of a catalogue pump, rated at the host's design temperatures and flow.
void SetPumpValues(Zone &, const pump &, int number, const LoadsHost &, const LoadSide &, Ending);

void clearPump(MiniPump &); // no pump, to be entered by hand

// The catalogue pump that serves the zone; null when it was entered by hand or left the catalogue.
const pump *LOGetActivePump(const MiniPump &, SeriesShelf &);

struct Choice {
    int index, number; // position in the series, units
    bool operator==(const Choice &) const = default;
};

// The fewest units (up to 100) with which some pump of the series covers the zone's loads, and of the pumps that do the
// one with the least surplus. None when the zone has no load or no pump fits.
std::optional<Choice> AutoFindBestPump(const std::vector<pump> &, const Zone &, const LoadsHost &,
                                       const Sides<double> &loadTemp);

// Sizes the zone from the series at the host's design load temperatures; false: no pump fits and the zone stays.
bool autoSelectPump(Zone &, const std::vector<pump> &, const LoadsHost &);

// Rates every zone's catalogue pump again after a change of the design conditions: with GoverningSide the same model,
// with EachSide whatever number and model of its series fits best. Returns what is to be said of zones that stay as
// they were.
enum class PumpsToRate { All, WithNewLoads };
QStringList updatePumps(std::vector<Zone> &, SeriesShelf &, const LoadsHost &, Ending, PumpsToRate = PumpsToRate::All);
QString pumpNotFound(const Zone &); // "Zone 1 pump not found ..."

// Typing loads leaves the heat pump as it was rated before.
bool ratedForItsLoads(const Zone &); // always, when entered by hand

// So many units can't cover the zone's peak at the host's design temperatures and flow.
bool exceedsItsPumps(const Zone &, const pump &unit, const LoadsHost &);
