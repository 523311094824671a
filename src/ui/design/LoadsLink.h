#pragma once

#include "core/base/Units.h"
#include "ui/base/SaveQuestion.h"

#include <QObject>

class DesignWindow;
class LoadsWindow;

// The link between a design and the loads window that it takes its zones from. One loads window may have several
// linked designs; it serves the one whose id is its designLinkID.
class LoadsLink : public QObject
{
    Q_OBJECT

public:
    explicit LoadsLink(DesignWindow &design);

    LoadsWindow *window() const; // while it serves this design, else null; DesignWindow::LoadsHome is it in any case
    bool serves() const { return window() != nullptr; }
    void link(LoadsWindow *window);
    void unlink();
    void activate();             // the loads window turns to this design
    void prepareCalculation();   // the design gets the loads as they are now
    void reopen();               // after a design file was read: its loads window opens the zone file that it names
    bool showUnsavedZones();     // in the loads window, before the design closes; false: cancelled
    bool release(bool saved);    // the design closes; false: cancelled

    void zonesToDesign();        // with their conditions; project and client go the other way
    void zonesToWindow();
    SaveAnswer checkZoneFile(const QString &newFile); // of the design, if it gets one

    void sendInletTemps();       // after a change of the length mode: heat pumps are rated at the present ones
    void enterConditions();      // the user's temperatures and flow, for which the loads window may choose other pumps
    void takeFoundTemps();       // the temperatures that a given field reaches: its heat pumps work at them

signals:
    void linked(const QString &caption); // of the loads window; empty for none
    void transferred();

private:
    bool keepsUnsavedZones() const;
    bool claimWindow(bool replacesZones);
    void keepTyped(const Sides<double> &inletTemp, double flowRate);
    void rateOwnZones();
    void cleanUp();
    void connectTo(LoadsWindow *window);
    void end(bool forGood);
    void askForZones(int askedDesign, bool &mayClose);
    void zonesSaved(const QString &design);

    DesignWindow &m_design;
    bool m_ofAverageBlock = false; // as its file says; Residential opens the zone manager and leaves the file so
};
