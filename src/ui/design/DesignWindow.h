#pragma once

#include "core/design/DesignDocument.h"
#include "core/design/GroundLoop.h"
#include "core/design/HybridShare.h"
#include "core/design/PumpRating.h"
#include "core/design/ResultRow.h"
#include "core/design/SizingRun.h"
#include "ui/base/CalculationStatus.h"
#include "ui/base/CatalogueUser.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/Rows.h"
#include "ui/base/SaveQuestion.h"
#include "ui/reports/DesignSource.h"
#include "ui/reports/ProjectReports.h"

#include <QPointer>

class LinkLamp;
class LoadsLink;
class LoadsWindow;
class Page;
class PageColumn;
class QBoxLayout;
class QLabel;
class QLayout;
class QPushButton;
class QTabWidget;
class ResultsPanel;
class Section;

// The names and texts in which the three kinds of design differ: borehole, horizontal and surface water.
struct DesignKind {
    QString window;       // the object name of the windows: "frmBHDesign"
    QString fileKind;     // the second line of the design files: "Borehole Design"
    QString defaultsFile; // the file with the start values of new designs: "kvnbh.ini"
    QString staleColour;  // the colour of Calculate while results are out of date, a name in style.css: "borehole"
    QString icon;
    Text caption;
    Text resultsTitle = Text::RequiredBoreLengths;
    // What happens if a design file names a zone file, but not the loads window for it. True: the Zone Manager opens
    // the zone file. False: the design opens without loads.
    bool linksByZoneFile = true;
};

// The common part of the windows for borehole, horizontal and surface-water designs. The command panel is at the left.
// A strip above the tabs repeats the main results, and the status strip is below the tabs. A double click on the tabs
// hides the command panel and the results strip.
//
// A kind of design adds its document, sections, tabs, files, result rows and calculation. Its constructor builds the
// sections and tabs first and then calls openOrStartNewDesign(path).
class DesignWindow : public ChildWindow, public DesignSource, public CatalogueUser
{
    Q_OBJECT

public:
    DesignWindow(Shell &shell, const DesignKind &kind, int slot); // slot: the window's number, from 1 to 50
    ~DesignWindow() override;

    const DesignKind &kind() const { return m_kind; }
    QPointer<LoadsWindow> LoadsHome; // the linked loads window, or null

    // The functions from here on are called by the main window, the loads windows, reports and graphs.
    void Form_Activate() override;
    void MetricCheck_Click() override;
    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    int slot() const override { return m_slot; }
    const KnownFile &file() const { return m_file; } // the design's file as it was last read or written
    void settle() override { fields.acceptOrUndoEntryInFocusedBox(); }
    void refresh() override; // also reads the design's zone file again if another design has changed it
    bool resultsCurrent() override;
    void link(LoadsWindow *window); // links the design to this loads window and copies the loads from there
    // Ends the link to the loads window and removes the zones from the design. The loads window keeps these zones if it
    // shows them or if they are unsaved.
    void unlink();
    // Call this before the design is saved. Asks whether to save the design's zones first. There is no question if the
    // zones are saved and the design will find them when it is opened again. newFile: the path that Save As gives the
    // design.
    SaveAnswer checkZoneFile(const QString &newFile = {});
    // Writes the design to a file. If this fails, shows a message and returns false.
    bool saveKVNFile(const QString &path);
    // Writes the design to a file, which becomes the design's own file. If this fails, shows a message and returns
    // false. A zone file without an owner gets one: this design, or after Save As usually the former one.
    bool saveAsAndClaimZoneFile(const QString &path);
    // Returns the path of the zone file that opens with the design's file, if the results don't belong to the present
    // zones. Otherwise returns an empty text.
    QString fileOfFormerZones();
    // Returns the zones of the last calculation that didn't fail. Empty if there was none since the design was opened.
    const std::vector<Zone> &calculatedZones() const { return m_calculatedZones; }
    // Call this after the zones were saved. Updates the name of the zone file in the design's file, and changes nothing
    // else there.
    void saveZoneFileNameInDesignFile();
    // Call this in place of saveZoneFileNameInDesignFile() if the zones were saved in a new file because somebody else
    // had changed the former one. The design's file then names the former zone file until the design itself is saved.
    void keepFormerZoneFileNameUntilSave() { m_keepsFormerZoneFile = true; }
    void saveINIFile(); // saves the inputs as start values of new designs; shows a message if this fails
    void Print_Click(ProjectForm form) { showReport(form); } // opens the preview of the design's report
    virtual bool printsLoadsAndTemperatures() const { return false; }
    // Returns whether Calculate simulates months or hours instead of sizing the field for the design day.
    virtual bool simulates() const = 0;

    // The members from here on are used by the code of the design's tabs and sections.
    FieldSet fields;
    Page *resultsPage; // the page of the first tab, Results
    Section *commandsOnResultsTab; // repeats commands of the command panel; visible only while this panel is hidden
    Shell &shell() const { return m_shell; }
    LoadsLink &loads() const { return *m_loads; }
    bool residential() { return document().residential; }
    void adoptProgramMode(); // switches the design to the program's present mode, Residential or Commercial
    const Condition commercial = [this] { return !residential(); };
    Page *addTab(Text caption);
    Section *addPanel(const QString &name, Text caption); // adds a section to the command panel
    // Adds the section with the Calculate button to the command panel. The other buttons are placed beside Calculate.
    void addCalculateSection(const QString &name, QWidget *graphButton = nullptr, QWidget *compareButton = nullptr);
    // Returns the rows of the section with the Calculate button. Tabs repeat inputs there, such as the inlet
    // temperatures.
    Rows calculations() { return {fields, m_calculations}; }
    // Call this when inputs or loads may have changed. Tints Calculate if the results are out of date, and stops a
    // calculation that was started with other inputs or loads.
    void recheckResultsAndCancelOutdatedWork();
    // Removes the zones from the design when its link to the loads window ends. Results that are current now stay
    // current, and results that are out of date stay out of date.
    void removeZones();
    // Call this after the results of a calculation were stored. They are current from then on, unless the calculation
    // failed.
    void markCurrent();
    // Call this for a window that shows results of this design, such as a graph, if these results are current. Returns
    // a function that tells whether inputs and loads are still those of the results. After the design was closed, the
    // function keeps its last answer.
    std::function<bool()> watchWhetherUnchanged();
    // Calls the Form_Activate of another window whenever this design changes. A graph or report can then show at once
    // that its results are out of date.
    void refreshOnChanges(ChildWindow *view);
    // Asks the loads window whether the inlet temperatures are outside the range of the heat pumps, and stores the
    // answer in the document. Call this before displayResults().
    void storeWhetherInletsAreOutOfRange();
    // Shows the results. Marks inlet temperatures for which the heat pumps aren't rated, on the Fluid tab and in the
    // command panel at the left of the window.
    void displayResults();

    // Starts the calculation, unless one is running. towerAndBoiler: the part of the load that tower and boiler take
    // off the ground loop. If it is missing, they take nothing. onSuccess: called when the results were stored, but
    // only if they are current.
    void calculateUnlessBusy(const std::optional<HybridShare> &towerAndBoiler = {},
                             const std::function<void()> &onSuccess = {});
    std::optional<HybridShare> shareOfRunningCalculation() const; // returns nothing if no calculation is running
    // Starts long work for this design, such as a calculation, unless other work is running. Drops the results if
    // inputs or loads change meanwhile. towerAndBoiler: the part of the load that tower and boiler take in this work.
    // The window shows it until the work ends. onSuccess: see calculateUnlessBusy.
    void startUnlessBusy(const LongWork &work, const std::optional<HybridShare> &towerAndBoiler = {},
                         const std::function<void()> &onSuccess = {});
    void disableDuringRuns(QWidget *command) { m_status->disableDuringRuns(command); }
    const CalculationStatus &status() const { return *m_status; }
    // Returns an object that rates the heat pumps of the design's zones at other temperatures, for calculations.
    // Without a linked loads window, the heat pumps keep their present ratings.
    std::shared_ptr<PumpRating> pumpRating();
    void showNotices(const std::vector<Notice> &notices);

    QSize sizeHint() const override;

signals:
    void resultsRechecked(); // inputs or loads may have changed
    void pumpsRenamed();     // heat pumps got new names, which changes no result

protected:
    // The following functions are implemented by each kind of design.

    // Replaces the document by an empty one. A design for energy piles or for an energy slab stays one.
    virtual void resetDocumentExceptKind() = 0;
    // Reads a design file into a new document. If this throws, the document has the values that could be read.
    virtual void readFile(const QString &path) = 0;
    virtual void writeFile(const QString &path) = 0;
    virtual void writeLink(const QString &path) = 0; // updates only the name of the zone file in a design file
    virtual void addResultsMissingInFile() = 0;      // calculates from the zones what files of earlier versions lack
    virtual void readDefaults(const QString &path) = 0;
    virtual void writeDefaults(const QString &path) = 0;
    virtual void resetHiddenInputs() = 0;
    virtual Text caption() const { return m_kind.caption; }
    virtual std::vector<ResultRow> resultRows(Units units) = 0;
    virtual report::Report projectReport(ProjectForm form, const PrintContext &context) const = 0;
    // Returns the work that Calculate starts. It is empty if the design can't be calculated. May ask the user first.
    virtual LongWork prepareRun(const HybridShare &share) = 0;
    virtual Basis basis() = 0; // returns checksums of the present inputs and loads
    // Returns a function that calculates checksums of the present inputs and loads each time it is called. Changes that
    // don't affect the results shown now, such as another design mode, don't change these checksums.
    virtual std::function<Basis()> makeBasisReaderOfShownResults();

    // Opens a design file, or starts a new design if the path is empty. If the file is damaged, the user gets a new
    // design with the inputs that could be read.
    void openOrStartNewDesign(const QString &path);
    // Returns whether the results are out of date because of new loads that have no file yet. The design's file can't
    // name a file for these loads, so the design will be opened without them.
    bool hasNewLoadsWithoutFile();
    void openInletTempsGraph(const InletTempsOverYears &curve);

private:
    void setFile(const KnownFile &file);
    // Names the design after its file. Shows this name in the titles of this window and of the loads window.
    void updateDesignNameAndTitles();
    void showReport(ProjectForm form);
    void showAllInPresentUnits();
    Sides<bool> governingSides();
    QPushButton *makeCalculateButton(int place);
    void readFileOrStartValues(const QString &path);
    void orderTabStopsOfPanelAndTabs();
    void readStartValues();
    void buildStatusStrip(QBoxLayout *column);
    void togglePanels();
    bool loadsCurrent(const Basis &now);

    const DesignKind &m_kind;
    int m_slot;
    KnownFile m_file;
    QString m_zoneFileOfDesignFile; // the full path of the zone file that opens with the design's file
    std::vector<Zone> m_calculatedZones; // see calculatedZones
    // Whether the design's file keeps the name of the former zone file until the design is saved, see
    // keepFormerZoneFileNameUntilSave.
    bool m_keepsFormerZoneFile = false;
    QWidget *m_panel, *m_strip;
    PageColumn *m_panelColumn;
    Section *m_calculations = nullptr;
    QLayout *m_right; // contains the results strip and the tabs
    QTabWidget *m_tabs;
    QLabel *m_rangeNotice;
    LinkLamp *m_lamp;
    ResultsPanel *m_results;
    LoadsLink *m_loads;
    CalculationStatus *m_status;
    Basis m_basisOfRunningWork; // the checksums of the inputs and loads that the running work uses
    // The share of the load that tower and boiler take off the ground loop in the running calculation.
    std::optional<HybridShare> m_shareOfRunningWork;
    bool m_compact = false;
};
