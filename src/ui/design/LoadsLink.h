#pragma once

#include "core/base/Units.h"
#include "ui/base/SaveQuestion.h"

#include <QObject>
#include <functional>

class DesignWindow;
class LoadsWindow;
struct LoadsDocument;

// The link between a design and the loads window that shows its zones. One loads window may have several linked
// designs; it serves the one whose document it shows. The others keep their zones meanwhile.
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
    void prepareCalculation();   // the design gets loads if it has none, and the user hears what they lack
    void reopen();               // after a design file was read: its loads window opens the zone file that it names
    // The design closes: the question for it and that for its zones show these, then what stood there before returns.
    bool mayClose(const std::function<SaveAnswer()> &askForDesign);
    void letGo() noexcept;       // the document ends
    SaveAnswer checkZoneFile(const QString &newFile); // of the design, if it gets one

    void rateHeatPumps();        // after a change of the length mode: at the temperatures that count now
    void enterConditions();      // the user's temperatures and flow, for which the loads window may choose other pumps
    void takeFoundTemps();       // the temperatures that a given field reaches: its heat pumps work at them

signals:
    void linked(const QString &caption); // of the loads window; empty for none
    void transferred();

private:
    bool keepsUnsavedZones() const;
    bool claimWindow();
    void takeZones();
    void takeLoads();
    void connectTo(LoadsWindow *window);
    void end(bool forGood);
    void loadsShown();
    void askForZones(const LoadsDocument *askedDesign, bool &mayClose);

    DesignWindow &m_design;
    QString m_missedFile; // of its loads: it is gone, and File > Save was told to go on without
};
