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

// What tells the kinds of design apart in the main window and in the common frame.
struct DesignKind {
    QString window;       // "frmBHDesign"
    QString fileKind;     // second line of its files: "Borehole Design"
    QString defaultsFile; // "kvnbh.ini"
    QString stale;        // tint of Calculate while inputs are changed: "borehole"
    QString icon;
    Text caption;
    Text resultsTitle = Text::RequiredBoreLengths;
    bool linksByZoneFile = true; // a file of an unlinked design that names a zone file opens it in the zone manager
};

// The frame of the borehole, horizontal and surface-water design: commands and repeated inputs at the left, a strip of
// main results above the tabs, a status strip below. Double-clicking the tabs hides all but these.
//
// A kind of design adds its document, its own sections and tabs, its files, its result rows and its calculation. Its
// constructor builds sections and tabs, then calls open(path).
class DesignWindow : public ChildWindow, public DesignSource, public CatalogueUser
{
    Q_OBJECT

public:
    DesignWindow(Shell &shell, const DesignKind &kind, int slot); // slot from 1 to 50
    ~DesignWindow() override;

    const DesignKind &kind() const { return m_kind; }
    QPointer<LoadsWindow> LoadsHome; // the linked loads window; document().linkType names the one to open next time

    // What the main window, the loads windows, reports and graphs ask.
    void Form_Activate() override;
    void MetricCheck_Click() override;
    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    int slot() const override { return m_slot; }
    const KnownFile &file() const { return m_file; } // document().designFile as it was read or written last
    void settle() override { fields.settle(); }
    void refresh() override; // another design may have changed the file of its loads, too
    bool resultsCurrent() override;
    void link(LoadsWindow *window); // and takes its loads in
    void unlink();                  // zones go, the lamp follows
    SaveAnswer checkZoneFile(const QString &newFile = {}); // offers to save changed zones, those of the file it gets
    bool saveKVNFile(const QString &path); // reports its own failure
    bool saveTo(const QString &path);      // the same, and that is its file from then on
    // To its zone file alone, if it has a file; reports its own failure. What others saved stays the design's until it
    // is saved itself.
    void saveLink(bool besideOthers);
    void saveINIFile();                    // new designs begin with these inputs; reports its own failure
    void Print_Click(ProjectForm form);    // opens the preview of its report
    virtual bool printsLoadsAndTemperatures() const { return false; }
    virtual bool simulates() const = 0;    // the next calculation follows months or hours, not the design day

    // What its tabs ask.
    FieldSet fields;
    Page *resultsPage; // first tab: result rows at the left
    Shell &shell() const { return m_shell; }
    LoadsLink &loads() const { return *m_loads; }
    bool residential() { return document().residential; }
    void followMode(); // Residential or Commercial
    const Condition commercial = [this] { return !residential(); };
    Page *addTab(Text caption);                           // a further page behind the results
    Section *addPanel(const QString &name, Text caption); // a further section of commands at the left
    // One with Calculate and what stands beside it; the tabs repeat inlet temperatures and years below.
    Section *addCalculations(const QString &name, const QList<QWidget *> &more = {});
    Rows calculations() { return {fields, m_calculations}; }
    void review();      // inputs or loads may have changed: then a calculation that runs ends and Calculate is tinted
    void dropZones();   // as their link ends; results that were out of date for them stay so
    void markCurrent(); // after a calculation was taken over; one that failed leaves the results out of date
    // For a window that shows results of this design: whether they still belong to it. A closed design changes no more.
    std::function<bool()> watchResults(bool current);
    void keepMarked(ChildWindow *view); // such a window says so as soon as it changes
    void displayResults(); // shows the result rows anew, and which temperatures leave the heat pumps' range

    // Calculate: plain, or with a share of the load for tower and boiler. What is to follow does once results are current.
    void calculate(const std::optional<HybridShare> &share = {}, const std::function<void()> &next = {});
    std::optional<HybridShare> shareInWork() const; // while Calculate works
    // Other long work of the design. It gets copies and returns what takes the results over; null: there is none to do.
    using Work = std::function<LongRun::Outcome(RunControl &)>;
    void start(const Work &work, const std::optional<HybridShare> &share = {});
    void disableDuringRuns(QWidget *command) { m_status->disableDuringRuns(command); }
    const CalculationStatus &status() const { return *m_status; }
    std::shared_ptr<PumpRating> pumps(); // those of the linked loads window, or the zones as they are
    void showNotices(const std::vector<Notice> &notices);

    QSize sizeHint() const override;

signals:
    void reviewed(); // inputs or loads may have changed
    void renamed();  // the heat pumps of the loads, which changes no result

protected:
    // The kind's own part.
    virtual void newDocument() = 0;
    virtual void readFile(const QString &path) = 0; // into a new document; after a failure it holds what could be read
    virtual void writeFile(const QString &path) = 0;
    virtual void writeLink(const QString &path) = 0;
    virtual void completeResults() = 0; // by what their file lacks, from the zones
    virtual void readDefaults(const QString &path) = 0;
    virtual void writeDefaults(const QString &path) = 0;
    virtual void beginResidential() = 0;
    virtual Text caption() const { return m_kind.caption; }
    virtual std::vector<ResultRow> resultRows(Units units) = 0;
    virtual report::Report projectReport(ProjectForm form, const PrintContext &context) const = 0;
    virtual Work run(const HybridShare &share) = 0; // sizes the field
    virtual Basis basis() = 0; // the inputs and loads as they are now
    // Gives, now and later on, the inputs and loads as the results that are shown now depend on them.
    virtual std::function<Basis()> basisOfResults();

    void open(const QString &path); // a design file, or a new document without one
    bool losesOtherLoads();         // than those of its results, if it closes now: they have no file
    void openGraph(const DesignDayCurve &curve);

private:
    void takeFile(const KnownFile &file);
    void showFile(); // in the titles
    QPushButton *calculateCommand(int place);
    void readStartValues();
    void buildStatusStrip(QBoxLayout *column);
    void toggleLayout();
    bool loadsCurrent(const Basis &now);

    const DesignKind &m_kind;
    int m_slot;
    KnownFile m_file;
    bool m_namesOthersLoads = false; // its file does
    QWidget *m_panel, *m_strip;
    PageColumn *m_panelColumn;
    Section *m_calculations = nullptr;
    QLayout *m_right; // strip and tabs
    QTabWidget *m_tabs;
    QLabel *m_rangeNotice;
    LinkLamp *m_lamp;
    ResultsPanel *m_results;
    LoadsLink *m_loads;
    CalculationStatus *m_status;
    Basis m_calculating; // what the work that runs was given
    std::optional<HybridShare> m_calculatedShare; // and the share
    bool m_compact = false;
};
