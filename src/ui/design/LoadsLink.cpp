#include "LoadsLink.h"

#include "DesignWindow.h"

#include "core/base/Texts.h"
#include "core/design/DesignFile.h"
#include "core/design/LoadsTransfer.h"
#include "core/design/surfacewater/SurfaceWaterDocument.h"
#include "core/loads/ZoneCommands.h"
#include "core/loads/ZoneFileOwner.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/loads/LoadsWindow.h"

#include <QAction>

using modResource::GetResString;

LoadsLink::LoadsLink(DesignWindow &design) : QObject(&design), m_design(design) {}

LoadsWindow *LoadsLink::window() const
{
    LoadsWindow *linked = m_design.LoadsHome;
    return linked && linked->document().designLinkID == m_design.document().myID ? linked : nullptr;
}

void LoadsLink::connectTo(LoadsWindow *loads)
{
    if (m_design.LoadsHome)
        m_design.LoadsHome->disconnect(this);
    m_design.LoadsHome = loads;
    if (loads) {
        m_design.document().linkType = loads->objectName();
        connect(loads, &LoadsWindow::closing, this, &LoadsLink::askForZones);
        connect(loads, &LoadsWindow::zonesSaved, this, &LoadsLink::zonesSaved);
        connect(loads, &LoadsWindow::catalogueRead, this, [this] {
            if (serves())
                return; // its zones are rated with each showing
            rateOwnZones();
            m_design.fields.show();
        });
        connect(loads, &LoadsWindow::closed, this, [this] { end(false); });
        connect(loads, &LoadsWindow::handedBack, this, [this](int designID) {
            if (designID == m_design.document().myID)
                zonesToDesign();
        });
        connect(loads, &LoadsWindow::calledBack, this, [this](int designID) {
            if (designID == m_design.document().myID && claimWindow(true))
                zonesToWindow();
        });
        connect(loads, &LoadsWindow::unitsChanged, this, [this, loads] {
            if (serves())
                m_design.setUnits(loads->units());
        });
        connect(loads, &LoadsWindow::shown, this, [this] {
            if (serves())
                m_design.review();
        });
    }
    emit linked(loads ? loads->caption() : QString());
}

// The loads window serves this design from now on. The one that it served so far gets its zones back; if there is none
// and zones would be replaced, the user is asked to save them. False: cancelled.
bool LoadsLink::claimWindow(bool replacesZones)
{
    LoadsWindow *loads = m_design.LoadsHome;
    LoadsDocument &host = loads->document();
    const int id = m_design.document().myID;
    if (host.designLinkID != 0)
        loads->handBack(id);
    else if (replacesZones && !loads->PromptSaveZoneFile())
        return false;
    host.designLinkID = id;
    host.told = {};
    loads->showLink(m_design.windowTitle(), m_design.file().path());
    return true;
}

void LoadsLink::link(LoadsWindow *loads)
{
    m_design.settle(); // or what is typed there would stay over the value that counts
    loads->settle();
    m_ofAverageBlock = false;
    connectTo(loads);
    claimWindow(false);
    const Sides<double> inletTemp = m_design.document().typedInletTemp();
    const double flowRate = m_design.document().flowRate;
    zonesToDesign();
    loads->InitializeHeatPumpLists();
    keepTyped(inletTemp, flowRate);
}

// What the design had before it was linked holds where nobody typed another value in the loads window, as if it were
// typed now. There may still be what a new pond brought along.
void LoadsLink::keepTyped(const Sides<double> &inletTemp, double flowRate)
{
    DesignDocument &document = m_design.document();
    const LoadsHost newLoads;
    const SurfaceWaterDocument newPond;
    bool kept = false;
    const auto keep = [&kept](double &value, bool typed, double before) {
        if (typed || before == value)
            return;
        value = before;
        kept = true;
    };
    for (const int side : {cooling, heating}) {
        double &value = document.typedInletTemp()[side];
        keep(value, value != newLoads.inletTemp[side] && value != newPond.inletTemp[side], inletTemp[side]);
    }
    keep(document.flowRate, document.flowRate != newLoads.flowRate, flowRate);
    if (!kept)
        return;
    enterConditions();
    zonesToDesign();
}

void LoadsLink::unlink()
{
    if (LoadsWindow *loads = window(); loads && loads->document().modified && followsAnotherDesign(loads->document()))
        leaveFile(loads->document()); // or they would be proposed for that design's file
    if (!m_design.LoadsHome) { // its loads were missing, or their window was closed
        m_design.document().workingZoneFile.clear();
        m_design.document().workingFileCheck = false;
    }
    end(true);
}

// Else the design's file keeps the link, and next time its zones are there again.
void LoadsLink::end(bool forGood)
{
    DesignDocument &document = m_design.document();
    m_design.dropZones();
    if (serves())
        cleanUp();
    connectTo(nullptr);
    if (forGood || !document.workingFileCheck)
        document.linkType.clear();
    m_design.fields.show();
}

// While the loads window serves another design, this one alone has its zones.
bool LoadsLink::keepsUnsavedZones() const
{
    const DesignDocument &document = m_design.document();
    return m_design.LoadsHome && !serves() && !document.ZoneList.empty() && document.loadsSaveEnabled;
}

bool LoadsLink::showUnsavedZones()
{
    if (!keepsUnsavedZones())
        return true;
    if (!claimWindow(true))
        return false;
    zonesToWindow();
    return true;
}

void LoadsLink::askForZones(int askedDesign, bool &mayClose)
{
    if (!mayClose || m_design.document().myID == askedDesign || !keepsUnsavedZones())
        return;
    claimWindow(false);
    zonesToWindow();
    mayClose = window()->askBeforeClosing();
}

// The design opens with them next time, even if it isn't saved itself.
void LoadsLink::zonesSaved(const QString &design)
{
    if (!serves() || design != m_design.file().path()) // for one that it is saved as
        return;
    zonesToDesign();
    m_design.saveLink();
}

void LoadsLink::cleanUp()
{
    LoadsWindow *loads = window();
    loads->document().designLinkID = 0;
    loads->document().fieldTemp.reset();
    static_cast<ProjectInfo &>(loads->document()) = {};
    loads->showLink({});
    loads->showAll();
}

void LoadsLink::activate()
{
    if (!m_design.LoadsHome)
        return;
    if (serves())
        zonesToDesign();
    else if (!m_design.document().ZoneList.empty() && claimWindow(true))
        zonesToWindow();
}

void LoadsLink::prepareCalculation()
{
    if (m_design.LoadsHome && !serves() && m_design.document().ZoneList.empty()) {
        claimWindow(false);
        zonesToDesign();
    } else {
        activate();
    }
    if (LoadsWindow *loads = window()) {
        copyZonesToDesign(loads->document(), m_design.document());
        loads->warnOfPumps();
        if (m_design.needsHours())
            loads->warnOfHours();
    } else {
        rateOwnZones();
    }
}

// They count while the loads window doesn't serve the design.
void LoadsLink::rateOwnZones()
{
    DesignDocument &document = m_design.document();
    document.ZoneList = m_design.pumps()->zonesAt(document.inletTemp);
}

// Opens the loads window of that kind, or brings it forward. Null without a catalogue: then it doesn't open.
static LoadsWindow *loadsWindow(const Shell &shell, bool averageBlock)
{
    shell.command(averageBlock ? "mnuAvgBlock" : "mnuZoneManage")->trigger();
    return qobject_cast<LoadsWindow *>(shell.window(averageBlock ? "frmAvgBlock" : "frmZoneManage"));
}

void LoadsLink::reopen()
{
    DesignDocument &document = m_design.document();
    if (document.linkType.isEmpty() && m_design.kind().linksByZoneFile && !document.workingZoneFile.isEmpty())
        document.linkType = "frmZoneManage";
    if (document.linkType.isEmpty())
        return;
    const NamedFile zones = findZoneFile(document);
    if (!zones) {
        message(GetResString(Text::LoadsFileNotFound) + "\n\n" + zoneFileName(document), QMessageBox::Information);
        return;
    }
    tell(zones);
    m_ofAverageBlock = document.linkType == "frmAvgBlock";
    LoadsWindow *loads = loadsWindow(m_design.shell(), m_ofAverageBlock && !m_design.residential());
    if (!loads)
        return;
    connectTo(loads);
    if (!claimWindow(true)) {
        connectTo(nullptr);
        return;
    }
    if (!loads->openZoneFile(zones.path)) {
        cleanUp();
        connectTo(nullptr);
        return;
    }
    LoadsDocument &host = loads->document();
    if (!document.activeSeries.isEmpty())
        host.activeSeries = document.activeSeries;
    loads->InitializeHeatPumpLists();
    host.fieldTemp = fieldTemp(document);
    const bool savedForOthers = loads->takeConditions(document.typedInletTemp(), document.flowRate);
    loads->showAll();
    const auto calculated = [&document](const LoadsHost &zones) { return wasCalculatedWith(document, zones); };
    if (savedForOthers && !calculated(host)) // maybe with pumps that were chosen for its conditions and not saved
        loads->choosePumps(calculated);
    zonesToDesign();
}

bool LoadsLink::release(bool saved)
{
    if (LoadsWindow *loads = window()) {
        if (!saved && !loads->PromptSaveZoneFile())
            return false;
        loads->ClearZones();
        loads->InitializeVariables();
        cleanUp();
    }
    connectTo(nullptr);
    return true;
}

void LoadsLink::zonesToDesign()
{
    LoadsWindow *loads = window();
    DesignDocument &document = m_design.document();
    LoadsDocument &host = loads->document();
    if (host.fieldTemp != fieldTemp(document))
        sendInletTemps();
    copyZonesToDesign(host, document);
    document.linkType = m_ofAverageBlock && document.zoneNumber() <= 1 ? "frmAvgBlock" : loads->objectName();
    document.loadsSelectedZone = std::max(loads->selectedZone(), 0);
    handOverProject(document, host);
    loads->flashTransfer();
    emit transferred();
    m_design.fields.show();
}

void LoadsLink::zonesToWindow()
{
    LoadsWindow *loads = window();
    const DesignDocument &document = m_design.document();
    copyZonesToWindow(document, loads->document());
    handOverProject(document, loads->document());
    loads->showSeries();
    loads->showDocument(std::min(document.loadsSelectedZone, document.zoneNumber() - 1));
    loads->flashTransfer();
    emit transferred();
}

SaveAnswer LoadsLink::checkZoneFile(const QString &newFile)
{
    LoadsWindow *loads = window();
    if (!loads)
        return SaveAnswer::NotSaved;
    zonesToDesign(); // which need not have been active since they changed
    if (!loads->document().modified)
        return SaveAnswer::NotSaved;
    const auto answer = message(GetResString(Text::SaveZoneFileFirst), QMessageBox::NoIcon,
                                QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
    if (answer == QMessageBox::No)
        return SaveAnswer::NotSaved;
    if (answer != QMessageBox::Yes || !loads->LOSaveCommand_Click(newFile)) {
        message(GetResString(Text::ProjectFileNotSaved), QMessageBox::Warning);
        return SaveAnswer::Cancelled;
    }
    zonesToDesign(); // with the name of the zone file
    return SaveAnswer::Saved;
}

void LoadsLink::sendInletTemps()
{
    if (LoadsWindow *loads = window()) {
        loads->document().fieldTemp = fieldTemp(m_design.document());
        loads->showAll();
    }
}

void LoadsLink::enterConditions()
{
    if (LoadsWindow *loads = window()) {
        loads->document().inletTemp = m_design.document().typedInletTemp();
        loads->document().flowRate = m_design.document().flowRate;
        loads->followConditions();
    }
}

void LoadsLink::takeFoundTemps()
{
    if (!m_design.document().fixedLengthMode)
        return;
    if (LoadsWindow *loads = window()) {
        zonesToDesign();
        loads->warnOfPumps();
    } else {
        rateOwnZones();
    }
}
