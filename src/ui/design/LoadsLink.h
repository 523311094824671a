#pragma once

#include "core/base/Units.h"
#include "ui/base/SaveQuestion.h"

#include <QObject>
#include <functional>

class DesignWindow;
class LoadsWindow;
struct LoadsDocument;

// The link between a design and the loads window that shows its zones. Several designs can be linked to one loads
// window. It serves one of them at a time, which means that it shows this design's document. Meanwhile the other
// designs keep their zones in their own documents.
class LoadsLink : public QObject
{
    Q_OBJECT

public:
    explicit LoadsLink(DesignWindow &design);

    // Returns the linked loads window while it serves this design, otherwise null. DesignWindow::LoadsHome is the
    // linked window in both cases.
    LoadsWindow *window() const;
    bool serves() const { return window() != nullptr; }
    void link(LoadsWindow *window);
    void unlink();
    void activate(); // makes the linked loads window serve this design
    void rereadZoneFile(); // takes over loads that another design has saved; see LoadsWindow::rereadZoneFile
    // Call this before a calculation. Copies zones from the loads window if the design has none. Warns the user of
    // missing loads and unsuitable heat pumps.
    void prepareCalculation();
    // Call this after a design file was read. Opens the zone file that the design names, in the loads window that it
    // names.
    void openNamedZoneFile();
    // Asks about unsaved changes before the design closes, first with `askForDesign`, then for its zones. The loads
    // window shows these zones meanwhile. Returns false if the design must stay open.
    bool mayClose(const std::function<SaveAnswer()> &askForDesign);
    void detachDocument() noexcept; // call this before the design's document is destroyed
    SaveAnswer checkZoneFile(const QString &newFile); // see DesignWindow::checkZoneFile

    // Rates the heat pumps at the present water temperatures. Call this after the length mode was changed, because each
    // mode has its own temperatures.
    void rateHeatPumps();
    // Call this after the user entered temperatures or flow in the design. The loads window may choose other heat pumps
    // for them.
    void applyEnteredConditions();
    // Call this after a calculation. If the design has a given field, rates the heat pumps at the calculated
    // temperatures.
    void ratePumpsAtReachedTemps();

signals:
    void linked(const QString &caption); // the loads window's caption; empty after the link has ended
    void transferred();

private:
    bool hasHiddenUnsavedZones() const;
    bool claimWindow();
    void copyZonesFromWindow();
    void takeLoads();
    void connectTo(LoadsWindow *window);
    void endLink(bool unlinkedByUser);
    void refreshDesign();
    void askToSaveHiddenZones(const LoadsDocument *askedDesign, bool &mayClose);

    DesignWindow &m_design;
    // The path of the design's missing zone file, after the user chose not to save the loads again. File > Save doesn't
    // ask about this file again.
    QString m_declinedMissingFile;
};
