#pragma once

#include "LoadsModel.h"

#include "core/design/PumpRating.h"
#include "ui/base/CatalogueUser.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"
#include "ui/reports/ZoneReports.h"

#include <memory>

class LinkLamp;
class QHBoxLayout;
class QListWidget;
class QToolButton;
class QVBoxLayout;
class ZonePane;

// What the two loads windows, frmAvgBlock and frmZoneManage, have in common: zones with their loads and heat pumps,
// their file, and the design that they belong to. Their constructors arrange the parts, then call begin().
class LoadsWindow : public ChildWindow, public CatalogueUser
{
    Q_OBJECT

public:
    LoadsWindow(Shell &shell, const QString &name, Text caption, const QString &icon, Ending ending);
    ~LoadsWindow() override { hide(); } // while shown, its tables ask for the zones

    // What design windows, tools and the main window ask.
    LoadsDocument &document() { return m_model.document(); } // of the design that it serves, else its own
    LoadsDocument *servedDesign() { return m_model.servesDesign() ? &document() : nullptr; }
    QString caption() const;                      // without the design that it serves
    int kvnTotalSeriesCount() const { return m_model.seriesCount(); } // with none the window does not open
    virtual void showDocument(int selectedZone);  // after document() was changed from outside; -1 selects none
    int selectedZone() const { return m_model.selected.value(0, -1); }
    void changed();                               // zones differ from their file now
    // The inlet temperatures or the flow do. A design has them in its own file, too: for them alone it doesn't cease to
    // follow the zones of another one.
    void conditionsChanged();

    void InitializeVariables();                   // a new document in place of its own
    void InitializeHeatPumpLists();               // reads the catalogue list again
    virtual void showSeries();                    // the lists of heat pumps follow the document's series
    virtual void showAll();                       // anew, with the heat pumps rated for what document() holds now
    bool takeConditions(const EnteringFluid &designs); // which hold over those of a zone file; false: they are the same
    void LOUpdatePumpsCommand_Click();            // see updatePumps
    void followConditions();                      // the same for new inlet temperatures or another flow
    void choosePumps(const std::function<bool(const LoadsDocument &)> &wanted); // the same, if the outcome is wanted
    // newDesign: the file that their design gets; asked: after a question about unsaved loads; false: not saved
    bool LOSaveCommand_Click(const QString &newDesign = {}, bool asked = false);
    bool openZoneFile(const QString &path);       // without a dialog: a design file names it
    // Reads the zone file of a linked design again if another design has saved other zones there and this one's are
    // unchanged. The design keeps its inlet temperatures, flow and series, and heat pumps that cover their load.
    void rereadZoneFile(LoadsDocument &design);
    bool PromptSaveZoneFile(const QString &more = {}); // false: stop
    bool askBeforeClosing();                      // the same, naming the design whose zones these are
    void ClearZonesAfterSavePrompt();

    virtual Sides<bool> outOfRange() const { return {}; } // design temperature outside the pump's rating range
    // For calculations with these zones, its own or those of a linked design that it doesn't serve; works on a copy.
    std::unique_ptr<PumpRating> pumpRating(const LoadsDocument &zones) const;
    void warnOfPumps(); // unfitted ones, those too small for their zone, and missing ones; each once
    void warnOfHours(); // loads without full-load hours, once
    void warnOfMonths(); // that were edited, until they are updated
    DefaultPumps defaultPumps() const;              // for a design's report

    // The window turns to a design, or to its own document, which no design has.
    void serve(LoadsDocument *design);
    bool giveUpLoads(); // that no design has, after asking to save them; false: cancelled
    void keep(const Loads &loads) { static_cast<Loads &>(m_model.own) = loads; } // of a design that is unlinked
    void letGo(const LoadsDocument &design) noexcept; // which ends
    void showLink();                              // the design's name in title and lamp
    void flashTransfer();                         // the lamp of a transfer, beside the work

    void takeNewNames(const std::vector<RenamedSeries> &renamed) override { ::takeNewNames(m_model.own, renamed); }

    void Form_Activate() override;
    void refresh() override;                      // the catalogue may have changed, too
    void MetricCheck_Click() override;
    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    void settle() override { fields.settle(); }
    QPoint startPlace(int others, QSize) const override;

signals: // a linked design listens to these, to unitsChanged() and to closed()
    void shown(); // anew, as after each change of the document
    // For this file of their design, which may not be written yet. besideOthers: not in the design's own zone file, as
    // others have changed that.
    void zonesSaved(const QString &design, bool besideOthers);
    // The window closes and has asked for its zones, those of one design. Others may have some of their own to ask for.
    void closing(const LoadsDocument *askedDesign, bool &may);
    void catalogueRead(); // its heat pumps may be others now

protected:
    QWidget *commandRow(const QList<QList<QWidget *>> &groups); // ends with the zone file's name
    QWidget *conditionsRow();
    QHBoxLayout *statusStrip();
    void begin();
    void select(int zone); // that one alone; -1 for none
    void checkHourlyLoads();
    static void tell(QStringList messages); // all in one
    virtual bool showsZone() const { return !m_model.document().ZoneList.empty(); }
    virtual void conditionsEntered() {} // in their boxes
    virtual void zonesRead(QStringList & /* messages */) {} // from a zone file, maybe without success
    virtual void imported() {}  // loads from a file came into the selected zones

    void LONewCommand_Click();
    void LOOpenCommand_Click();
    void LOImportCommand_Click();
    void LOPrintCommand_Click();

    LoadsModel m_model;
    FieldSet fields{this};
    QListWidget *LOZoneList;
    QList<QWidget *> m_conditions; // the boxes of conditionsRow()
    ZonePane *LOZoneFrame = nullptr;
    QToolButton *LONewCommand, *LOClearCommand, *LOOpenCommand, *LOSaveCommand, *LOPrintCommand, *LOImportCommand;

private:
    void updatePumps(Ending ending);
    void transfer();
    bool saveZones(const QString &newDesign, bool asked);

    const Text m_caption;
    int m_transferTool = 0;                // from which the last transfer came
    std::optional<ZoneForm> LOPrintOption; // of the print dialog
    LinkLamp *m_lamp;
};
