#pragma once

#include "LoadsModel.h"

#include "core/design/PumpRating.h"
#include "ui/base/CatalogueUser.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"
#include "ui/reports/ZoneReports.h"

#include <memory>

class LinkLamp;
class LoadsSource;
class QHBoxLayout;
class QListWidget;
class QToolButton;
class ZonePane;

// The common part of the two loads windows, frmAvgBlock and frmZoneManage. They show zones with their loads and heat
// pumps, and read and save zone files.
//
// One or more design windows can be linked to a loads window. The loads window serves one design at a time, which means
// that it shows this design's document. While it serves none, it shows a document of its own.
//
// The constructors of frmAvgBlock and frmZoneManage arrange the controls and then call connectAndShowControls().
class LoadsWindow : public ChildWindow, public CatalogueUser
{
    Q_OBJECT

public:
    LoadsWindow(Shell &shell, const QString &name, Text caption, const QString &icon, LoadsWindowKind kind);
    ~LoadsWindow() override { hide(); } // a visible table could still ask for zones that are already destroyed

    // The functions from here on are called by design windows, tools and the main window.
    LoadsDocument &document() { return m_model.document(); } // the shown design's document, or the window's own
    LoadsDocument *servedDesign() { return m_model.servesDesign() ? &document() : nullptr; }
    QString caption() const; // the window's title without the name of the design
    // Returns the number of series in the catalogue, for all makers. The window opens only if there is at least one.
    int kvnTotalSeriesCount() const { return m_model.seriesCount(); }
    // Call this after document() was changed from outside. Shows the document and selects a zone; -1 selects none.
    virtual void showDocument(int selectedZone);
    int selectedZone() const { return m_model.selected.value(0, -1); }
    void markUnsaved(); // call this after the zones were changed
    // Call this after the inlet temperatures or the flow rate were changed. Marks the zones as unsaved, unless their
    // file belongs to another design. In this case, the design that is shown saves these values in its own file.
    void markUnsavedUnlessShared();

    void InitializeVariables();     // replaces the window's own document by an empty one
    void InitializeHeatPumpLists(); // reads the catalogue of heat pumps again
    // Shows the heat pumps of the document's series in the lists. If the catalogue doesn't have this series any more,
    // stores the first series in its place.
    virtual void storeAndShowSeries();
    virtual void showAll();         // rates the heat pumps for the present inputs and shows all values
    // Call this after a zone file was opened for a design. Replaces the temperatures and the flow rate of the file by
    // those of the design. Returns false if they were equal already.
    bool applyDesignConditionsIfDifferent(const EnteringFluid &conditionsOfDesign);
    // Adapts the heat pumps of all zones to the present loads and temperatures. The Zone Manager also chooses other
    // models and numbers of units for this, but Average Block Loads only rates the pumps again.
    void LOUpdatePumpsCommand_Click();
    void updatePumpsForConditions(); // adapts the heat pumps to a new inlet temperature or flow rate
    // Tries other heat pumps for the zones, and keeps them only if `acceptsUpdatedZones` returns true for the zones
    // with these pumps.
    void updatePumpsIfAccepted(const std::function<bool(const LoadsDocument &)> &acceptsUpdatedZones);
    // Asks for a file name and saves the zones there. Returns false if they weren't saved. newDesign: the path that
    // Save As gives the design. afterQuestion: whether the user has just answered a question about saving, which also
    // said if the zones' file is gone.
    bool LOSaveCommand_Click(const QString &newDesign = {}, bool afterQuestion = false);
    bool openZoneFile(const QString &path); // opens the file without a dialog; returns false after a failure
    // Reads the zones of a linked design again if their file has changed, for example because another design saved new
    // loads there. Does nothing if this design has unsaved zones.
    //
    // The design keeps its inlet temperatures, flow rate and series. The heat pumps in the file may have been chosen
    // for other temperatures or another flow rate. Then the zones can get other heat pumps: if possible, those with
    // which the design was calculated, so that its results stay current. `wasCalculatedWith` returns whether the
    // design was calculated with the given zones and heat pumps.
    void rereadChangedZoneFile(LoadsDocument &design,
                               const std::function<bool(const LoadsDocument &)> &wasCalculatedWith);
    // Replaces the zones of a linked design by those in this file. Chooses heat pumps as rereadChangedZoneFile does.
    // `former` contains the zones whose heat pumps the design may keep. Throws if the file can't be read. The design
    // then keeps its zones.
    void readZonesOfDesign(LoadsDocument &design, const QString &zoneFile, const std::vector<Zone> &former,
                           const std::function<bool(const LoadsDocument &)> &wasCalculatedWith);
    // Asks whether to save the zones if they are unsaved. Returns false if the user cancels. extraText: is shown with
    // the question.
    bool PromptSaveZoneFile(const QString &extraText = {});
    // Asks whether to save the zones if they are unsaved. The question names the design to which the zones belong.
    // Returns false if the user cancels.
    bool askBeforeClosing();
    void ClearZonesAfterSavePrompt();

    // Returns for each side whether the inlet temperature is outside of the range for which the heat pump is rated.
    virtual Sides<bool> outOfRange() const { return {}; }
    // Returns a copy of these zones whose heat pumps can be rated at other temperatures, for calculations. The zones
    // may also be those of a linked design that the window doesn't show now.
    std::unique_ptr<PumpRating> pumpRating(const LoadsDocument &zones) const;
    // Warns of heat pumps that are missing, incomplete, not fitted to their ratings, or too small for their zone.
    // Faults that the last call found, too, aren't reported again.
    void warnOfNewPumpProblems();
    void warnOfMissingHours(); // warns once of each load without full-load hours
    // Warns if the user has edited monthly loads, but hasn't pressed Update yet. Calculations don't use such loads.
    void warnOfEditedMonths();
    DefaultPumps defaultPumps() const; // returns the default series and load temperatures for the report of a design

    // Shows the loads of this design from now on. If `design` is null, shows the window's own document.
    void showLoadsOf(LoadsDocument *design);
    // If the window shows its own document, asks whether to save the zones and then clears them. Returns false if the
    // user cancels. Call showLoadsOf() or showDocument() afterwards.
    bool clearOwnLoadsUnlessCancelled();
    // Copies the loads of a design to the window's own document when the design is unlinked.
    void keepUnlinkedLoads(const Loads &loads) { copyLoads(loads, m_model.own); }
    void detachDocument(const LoadsDocument &design) noexcept; // call this before the design's document is destroyed
    void showNameOfDesign(); // shows the name of the design in the title and the status strip
    void flashTransfer();    // makes the lamp in the status strip flicker, to show that a linked design uses the window

    void renamePumps(const std::vector<RenamedSeries> &renamed) override { ::renamePumps(m_model.own, renamed); }

    void Form_Activate() override;
    void refresh() override; // also reads the catalogue again if it was changed
    void MetricCheck_Click() override;
    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    void settle() override { fields.acceptOrUndoEntryInFocusedBox(); }
    QPoint initialPosition(int others, QSize) const override;

signals:
    // Linked design windows use these signals, and also unitsChanged() and closed().

    void shown(); // all values were shown again; this happens after each change of the document
    // The zones were saved. design: the path of the design to which they belong; during Save As, this file doesn't
    // exist yet. avoidedChangedFile: the zones were saved in a new file, because somebody else had changed their former
    // file.
    void zonesSaved(const QString &design, bool avoidedChangedFile);
    // The window is about to close. The user has already answered the question about the unsaved zones of askedDesign.
    // Now each other linked design can ask about its own zones. If `may` becomes false, the window stays open.
    void closing(const LoadsDocument *askedDesign, bool &may);
    void catalogueRead(); // the catalogue was read again, so heat pumps may have other data
    // The loads of the design `from` were copied to another design, which the window shows now.
    void copiedToOtherDesign(const LoadsDocument *from);

protected:
    // Makes the row at the top of the window, with these groups of buttons and the name of the zone file.
    QWidget *makeCommandRowWithFile(const QList<QList<QWidget *>> &groups);
    QWidget *makeConditionsRow(); // makes the row with the boxes for inlet temperatures and flow rate
    QHBoxLayout *makeStatusStrip();
    void connectAndShowControls(); // also reads the catalogue and begins with an empty document
    void select(int zone); // selects only this zone; -1 selects none
    // Call this after zones were removed or got other loads. Monthly loads that come from hourly loads can't be edited.
    // If no zone has hourly loads any more, this function allows editing again.
    void updateHourlyDataMark();
    static void showMessages(QStringList messages);
    virtual bool showsZone() const { return !m_model.document().ZoneList.empty(); }
    // Called after the user entered an inlet temperature or the flow rate. Marks temperatures for which the heat pump
    // isn't rated. Only Average Block Loads does so.
    virtual void markEnteredTempsOutOfRange() {}
    // Called after each try to read a zone file. Removes from the document what this window doesn't support, and adds
    // messages about this.
    virtual void removeUnsupportedZoneData(QStringList & /* messages */) {}
    // Called after loads were imported into the selected zones. Their heat pumps were chosen for the former loads.
    // Average Block Loads removes the heat pump and adds a message about this.
    virtual void adaptToImportedLoads(QStringList & /* messages */) {}

    void LONewCommand_Click();
    void LOOpenCommand_Click();
    void LOImportCommand_Click();
    void LOPrintCommand_Click();

    LoadsModel m_model;
    FieldSet fields{this};
    QListWidget *LOZoneList;
    QList<QWidget *> m_conditions; // the boxes for inlet temperatures and flow rate
    ZonePane *LOZoneFrame = nullptr;
    QToolButton *LONewCommand, *LOClearCommand, *LOOpenCommand, *LOSaveCommand, *LOPrintCommand, *LOImportCommand;

private:
    void showZonePickedInList();
    FieldSet::Restore makeUndoOfEntry();
    void connectButtonsForTools();
    void updatePumpsAndShowMessages(RatingMethod method);
    void applyConditionsAndChoosePumps(LoadsDocument &read, const LoadsDocument &design,
                                       const std::vector<Zone> &former,
                                       const std::function<bool(const LoadsDocument &)> &wasCalculatedWith);
    void useCalculatedOrFormerPumps(LoadsDocument &read, const std::vector<Zone> &former,
                                    const std::function<bool(const LoadsDocument &)> &wasCalculatedWith);
    LoadsSource *chooseTransferTool();
    void transferLoadsToSelectedZones();
    bool chooseFileAndSaveZones(const QString &newDesign, bool afterQuestion);

    const Text m_caption;
    std::optional<ZoneForm> LOPrintOption; // the user's last choice in the print dialog
    LinkLamp *m_lamp;
};
