#pragma once

#include "core/base/Units.h"
#include "ui/base/SaveQuestion.h"

#include <QObject>
#include <functional>

class DesignWindow;
class LoadsWindow;
struct LoadsDocument;

// The link between a design and the loads window that shows its zones. Several designs can be linked to the same loads
// window. The window serves one design at a time, which means that it shows this design's document. Meanwhile the other
// designs keep their zones in their own documents.
class LoadsLink : public QObject
{
    Q_OBJECT

public:
    explicit LoadsLink(DesignWindow &design);

    // Returns the linked loads window while it shows this design's zones, otherwise null. While the window shows other
    // zones, it is still linked: see DesignWindow::LoadsHome.
    LoadsWindow *window() const;
    bool serves() const { return window() != nullptr; }
    void link(LoadsWindow *window);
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
    // Call this before the design closes. First calls `askForDesign`, which asks whether to save the design. Then asks
    // whether to save the zones, which the loads window shows meanwhile. Returns false if the design must stay open.
    bool mayClose(const std::function<SaveAnswer()> &askForDesign);
    void detachDocument() noexcept; // call this before the design's document is destroyed
    SaveAnswer checkZoneFile(const QString &newFile); // see DesignWindow::checkZoneFile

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
    void transferred(); // loads were copied between the two windows

private:
    bool hasHiddenUnsavedZones() const;
    bool claimWindowAfterPrompt();
    void copyZonesFromWindow();
    void adoptLoadsFromWindow();
    void connectTo(LoadsWindow *window);
    void endLink(bool unlinkedByUser);
    void refreshDesign();
    void askToSaveHiddenZones(const LoadsDocument *askedDesign, bool &mayClose);

    DesignWindow &m_design;
    // The path of the design's zone file, if this file is missing and the user chose not to save the loads again. File
    // > Save then doesn't repeat the question.
    QString m_declinedMissingFile;
};
