#pragma once

#include "core/loads/PumpSelection.h"

#include <QDateTime>
#include <QList>

enum class LoadsWindowKind { ZoneManager, AverageBlock };

// The data behind the panes of a loads window: the document, the selected zones and the catalogue. This class doesn't
// use the window's controls.
class LoadsModel
{
public:
    explicit LoadsModel(LoadsWindowKind window) : m_window(window) {}
    LoadsModel(const LoadsModel &) = delete;

    LoadsDocument own; // the window's own document, whose loads belong to no design
    // Returns the document of the design that the window shows, or `own` if it shows no design. Don't keep the
    // reference, because the window may show another design later.
    LoadsDocument &document() { return *m_shown; }
    const LoadsDocument &document() const { return *m_shown; }
    bool servesDesign() const { return m_shown != &own; }
    void showLoadsOf(LoadsDocument *design) { m_shown = design ? design : &own; }

    QList<int> selected; // indexes of the selected zones, in ascending order; the first of them is shown
    // In Residential mode, the user enters a peak load and a running time for each side. Only the Zone Manager has it.
    bool residential = false;

    bool isZoneManager() const { return m_window == LoadsWindowKind::ZoneManager; }
    // Returns how the heat pumps of these loads are rated. An average block is rated in the same way in both loads
    // windows.
    RatingMethod ratingMethodFor(const LoadsDocument &loads) const
    {
        return isZoneManager() && !loads.isAverageBlock() ? RatingMethod::EachZone : RatingMethod::WholeBuilding;
    }
    RatingMethod ratingMethod() const { return ratingMethodFor(document()); }
    Zone *zone(); // returns the shown zone, or null

    // Reads the list of makers and series again. Throws if the list can't be read.
    void readCatalogue();
    bool catalogueChanged() const; // returns whether files of the catalogue were changed since they were read
    const Catalogue &catalogue() const { return m_catalogue; }
    int seriesCount() const;
    std::optional<SeriesPlace> activeSeries() const;
    // Returns the heat pumps of a series, or none if there is no such series. Throws if the series' file can't be read.
    const std::vector<pump> &pumpsOfSeriesOrNone(std::optional<SeriesPlace> series);
    // Throws if the series has no heat pumps or can't be read. Returns an empty list if there is no such series.
    QStringList pumpNamesOrThrow(std::optional<SeriesPlace> series);
    // Returns the zone's heat pump in the catalogue. Returns null if it isn't there or if its series can't be read.
    const pump *knownPumpOf(const Zone &zone) { return findCataloguePump(zone.pump, m_pumpCache); }
    void rateZones() { ::rateZones(document(), m_pumpCache, ratingMethod()); }
    // Saves the zones in a file. newDesign: the path that Save As gives the design, or an empty text. The file contains
    // the ratings of the heat pumps at the typed inlet temperatures, even if a field of fixed size reaches other
    // temperatures.
    void saveWithRatingsAtTypedTemps(const QString &path, const QString &newDesign);
    // Returns whether saving the zones would change their file. New names of heat pumps in the catalogue are ignored.
    bool differsFromItsFile();
    // Returns the names of the zones' heat pumps whose coefficients don't match their ratings in the catalogue.
    QStringList pumpsNeedingFit();
    // These two functions return the sides of zones, such as "Zone 2 (Heating)", that have a load and a heat pump
    // without capacity or without power. The user entered such a heat pump by hand.
    QStringList sidesWithoutCapacity() const, sidesWithoutPower() const;
    // Returns the sides of zones whose peak load exceeds the capacity of their heat pumps. Sides without a heat pump
    // are included if any zone has one.
    QList<OverloadedSide> overloadedSides();
    // Returns messages about zones whose heat pumps aren't in the catalogue. Such heat pumps can't be rated for loads
    // that were changed.
    QStringList missingPumpMessages();
    PumpCache &pumpCache() { return m_pumpCache; }
    const PumpCache &pumpCache() const { return m_pumpCache; }
    void reloadPumps() { m_pumpCache = PumpCache(m_catalogue); } // call this when files of series may have changed

private:
    bool isOverloaded(const Zone &zone, int side);
    LoadsDocument documentRatedAtTypedTemps();

    const LoadsWindowKind m_window;
    LoadsDocument *m_shown = &own;
    Catalogue m_catalogue;
    QList<QDateTime> m_catalogueTimes;
    PumpCache m_pumpCache{{}};
};
