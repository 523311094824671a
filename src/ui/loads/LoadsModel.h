#pragma once

#include "core/loads/PumpSelection.h"

#include <QDateTime>
#include <QList>

// What the panes of a loads window work on. It knows no control.
class LoadsModel
{
public:
    explicit LoadsModel(Ending ending) : m_ending(ending) {}
    LoadsModel(const LoadsModel &) = delete;

    LoadsDocument own; // which no design has
    // That of the design that the window serves, else its own: another one the next time, perhaps.
    LoadsDocument &document() { return *m_shown; }
    const LoadsDocument &document() const { return *m_shown; }
    bool servesDesign() const { return m_shown != &own; }
    void serve(LoadsDocument *design) { m_shown = design ? design : &own; }

    QList<int> selected;      // places of the selected zones, ascending; the first is shown
    bool residential = false; // loads are a peak and a running time

    bool manager() const { return m_ending == Ending::EachSide; } // the zone manager, else the average-block window
    // How heat pumps are rated: as the window does, but those of an average block alike in both windows.
    Ending endingFor(const LoadsDocument &loads) const
    {
        return loads.isAverageBlock() ? Ending::GoverningSide : m_ending;
    }
    Ending ending() const { return endingFor(document()); }
    Zone *zone();         // the one that is shown; null for none

    void readCatalogue(); // throws, with the former catalogue kept, when the list cannot be opened
    bool catalogueChanged() const; // its files, since they were read
    const Catalogue &catalogue() const { return m_catalogue; }
    int seriesCount() const;
    std::optional<SeriesPlace> activeSeries() const;
    // The pumps of a series; none when there is no such series. Throws when its file cannot be read.
    const std::vector<pump> &pumps(std::optional<SeriesPlace> series);
    QStringList pumpNames(std::optional<SeriesPlace> series); // to choose from; an empty series throws, too
    const pump *pumpOf(const Zone &zone); // its catalogue pump, or null; throws when its series can't be read
    const pump *knownPumpOf(const Zone &zone) { return knownPump(zone.pump, m_shelf); } // null then too
    void rateZones() { ::rateZones(document(), m_shelf, ending()); }
    // A zone file has its heat pumps as they are at the typed temperatures, whatever a design's field reaches.
    void save(const QString &path, const QString &newDesign);
    bool differsFromItsFile(); // so that Save would change it
    QStringList unfittedPumps();          // of the zones: their coefficients don't belong to their ratings
    // Sides of zones, as "Zone 2 (Heating)", with a load and a pump that was entered by hand without the one or other.
    QStringList withoutCapacity() const, withoutPower() const;
    // Their peak exceeds what their pumps can do, or they have no pump at all, unless no zone has one.
    QStringList overloadedSides();
    QStringList missingPumps(); // what is to be said of zones whose pumps the catalogue lacks, rated for former loads
    SeriesShelf &shelf() { return m_shelf; }
    const SeriesShelf &shelf() const { return m_shelf; }
    void reloadPumps() { m_shelf = SeriesShelf(m_catalogue); } // series files may have changed since

private:
    LoadsDocument forFile();

    const Ending m_ending;
    LoadsDocument *m_shown = &own;
    Catalogue m_catalogue;
    QList<QDateTime> m_catalogueTimes;
    SeriesShelf m_shelf{{}};
};
