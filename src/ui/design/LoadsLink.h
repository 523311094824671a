#pragma once

#include "core/base/Units.h"
#include "ui/base/SaveQuestion.h"

#include <QObject>
#include <functional>

class DesignWindow;
class LoadsWindow;
struct LoadsDocument;

// The link between a design and its loads window. Several designs can be linked to the same loads window. The window
// serves one design at a time, which means that it shows this design's zones. So there are three cases:
// - The design has no loads window: DesignWindow::LoadsHome is null.
// - Its loads window shows the zones of this design: serves() is true.
// - Its loads window shows other zones: showsOtherZones() is true. The design keeps its zones in its own document.
class LoadsLink : public QObject
{
    Q_OBJECT

public:
    explicit LoadsLink(DesignWindow &design);

    LoadsWindow *window() const; // returns the linked loads window while it shows this design's zones, otherwise null
    bool serves() const { return window() != nullptr; }
    bool showsOtherZones() const;
    void link(LoadsWindow *window); // call this only for a design without a loads window
    void unlink();
    void activate(); // shows the design's zones in the linked loads window, if there are any
    // Reads the zone file again if another design has saved other loads there, see LoadsWindow::rereadChangedZoneFile.
    void rereadChangedZoneFile();
    // Call this before a calculation. Copies zones from the loads window if the design has none. Warns the user of
    // unsuitable heat pumps, missing full-load hours, and monthly loads that aren't used yet.
    void prepareCalculation();
    // Call this after a design file was read. The file names a zone file and a loads window. Opens the zone file in
    // this window and links the design to the window.
    void openAndLinkZoneFile();
    // Call this before the design closes. Calls `askToSaveDesign`, and then asks whether to save the zones, which the
    // loads window shows meanwhile. Returns false if the design must stay open.
    bool mayClose(const std::function<SaveAnswer()> &askToSaveDesign);
    void detachDocument() noexcept; // call this before the design's document is destroyed
    // Call this before the design is saved. Asks whether to save its zones first, if they are unsaved or the design
    // wouldn't find their file next time. newFile: the path that Save As gives the design, otherwise empty.
    SaveAnswer checkZoneFile(const QString &newFile);

    // Rates the heat pumps at the present water temperatures. Call this after the length mode was changed, because each
    // mode has its own temperatures.
    void rateHeatPumps();
    // Call this after the user entered temperatures or flow in the design. The loads window may then choose more
    // suitable heat pumps.
    void applyEnteredConditions();
    // Call this after a calculation. If the user has fixed the length of the field, rates the heat pumps at the
    // calculated temperatures and warns of unsuitable ones. Otherwise does nothing.
    void ratePumpsAndWarnIfLengthFixed();

signals:
    void linked(const QString &caption); // the link began or ended; `caption` names the loads window or is empty
    void transferred(); // the linked loads window was told to show this design's zones

private:
    bool hasHiddenUnsavedZones() const;
    bool showZonesAfterPrompt();
    void moveOrCopyZonesFromWindow();
    void adoptLoadsFromWindow();
    void connectTo(LoadsWindow *window);
    enum class LinkEnd { ByUser, LoadsWindowClosed };
    void endLinkAndRemoveZones(LinkEnd reason);
    LoadsDocument loadsWithoutDesign() const;
    void updateLinkTypeAndShowDesign();
    bool askToSaveDesignAndZones(const std::function<SaveAnswer()> &askToSaveDesign);
    void askToSaveHiddenZones(const LoadsDocument *askedDesign, bool &mayClose);
    LoadsWindow *openInLoadsWindow(const QString &zoneFile);
    void linkToOpenedZones(LoadsWindow *window);

    DesignWindow &m_design;
    // If the design won't find its zone file next time, the user is asked to save the zones again. This is the path of
    // the zone file if the last answer was No, so that File > Save doesn't repeat the question.
    QString m_declinedFile;
};
