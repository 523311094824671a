#pragma once

#include "core/base/Units.h"
#include "ui/base/SaveQuestion.h"

#include <QObject>
#include <functional>

class DesignWindow;
class LoadsWindow;
struct LoadsDocument;

// The link between a design and its loads window. Several designs can be linked to the same loads window, which shows
// the zones of one design at a time. So there are three cases:
// 1. The design has no loads window. DesignWindow::LoadsHome is null.
// 2. Its loads window shows the zones of this design. serves() is true.
// 3. Its loads window shows other zones. windowShowsOtherZones() is true. The design's zones stay in its document.
class LoadsLink : public QObject
{
    Q_OBJECT

public:
    explicit LoadsLink(DesignWindow &design);

    // Returns the linked loads window while it shows this design's zones, otherwise null.
    LoadsWindow *window() const;
    bool serves() const { return window() != nullptr; }
    bool windowShowsOtherZones() const;
    void linkAndAdoptLoads(LoadsWindow *window); // call this only for a design without a loads window
    // Ends the link and removes the zones from the design. If they are unsaved and the loads window shows other zones,
    // first shows them there, and does nothing if the user cancels.
    void unlinkAndRemoveZonesAfterPrompt();
    // Shows the design's zones in the linked loads window, if there are any. First asks about unsaved zones there that
    // belong to no design. Then the lamps in both windows flash.
    void showZonesAndFlashLamps();
    // Reads the zone file again if another design has saved other loads there, see LoadsWindow::rereadChangedZoneFile.
    void rereadChangedZoneFile();
    // Call this before a calculation. Copies zones from the loads window if the design has none, and rates the heat
    // pumps at the design's temperatures. Warns of loads and heat pumps with which the results would be wrong.
    void prepareLoadsForCalculation();
    // Call this after a design file was read. Its loads are in a zone file. Opens the zone file in the loads window
    // that `linkType` names, and links the design to this window.
    void openAndLinkOwnZoneFile();
    // Call this before the design closes. Asks whether to save the design and its zones, and ends the link. Several
    // designs can share a loads window, so it may show the zones of another design. While the user is asked about the
    // zones of this design, it shows these. Returns false if the user cancels and the design must stay open.
    bool askToSaveAndDisconnect(const std::function<SaveAnswer()> &askToSaveDesign);
    void detachDocument() noexcept; // call this before the design's document is destroyed
    // Call this before the design is saved. Its zones are in a file of their own. Asks whether to save them first, if
    // they were changed or the design wouldn't find their file next time. newDesign: the path that Save As gives the
    // design. For File > Save it is empty.
    SaveAnswer checkZoneFile(const QString &newDesign);

    // Rates the heat pumps at the present water temperatures. Call this after the length mode was changed, because each
    // mode has its own temperatures.
    void rateHeatPumps();
    // Call this after the user entered temperatures or flow in the design. The loads window may then choose more
    // suitable heat pumps.
    void updatePumpsForEnteredConditions();
    // Call this after the temperatures of a given field were calculated. Rates the heat pumps at these temperatures and
    // warns of unsuitable ones.
    void ratePumpsAndWarn();

signals:
    void linked(const QString &caption); // the link began or ended; `caption` names the loads window or is empty
    void transferred(); // the linked loads window was told to show this design's zones

private:
    bool hasHiddenUnsavedZones() const;
    bool showZonesUnlessCancelled();
    void takeZonesFromLoadsWindow();
    void adoptLoadsFromWindow();
    void askWhetherToKeepChangedLoads();
    void connectTo(LoadsWindow *window);
    void connectSignalsOf(LoadsWindow *window);
    void nameSavedZoneFileInDesignFile(const QString &savedFor, bool avoidedChangedFile);
    void rateHeatPumpsUnlessShown();
    enum class LinkEnd { ByUser, LoadsWindowClosed };
    void endLinkAndRemoveZones(LinkEnd reason);
    LoadsDocument loadsAfterUnlinking() const;
    void updateLinkTypeAndShowDesign();
    bool askToSaveDesignAndZones(const std::function<SaveAnswer()> &askToSaveDesign);
    void askToSaveHiddenZones(const LoadsDocument *alreadyAsked, bool &mayClose);
    LoadsWindow *replaceLoadsWindowContent(const QString &zoneFile);
    void linkAndAdaptOpenedZones(LoadsWindow *window);
    void returnToPumpsOfResults(LoadsWindow &window);

    DesignWindow &m_design;
    // If the design won't find its zone file next time, the user is asked to save the zones again. This is the path of
    // the zone file if the last answer was No, so that File > Save doesn't repeat the question.
    QString m_lostFileNotToAskAbout;
};
