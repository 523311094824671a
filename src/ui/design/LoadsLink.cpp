#include "LoadsLink.h"

#include "DesignWindow.h"

#include "core/base/Texts.h"
#include "core/design/DesignFile.h"
#include "core/design/LoadsTransfer.h"
#include "core/loads/ZoneCommands.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/loads/LoadsWindow.h"

#include <QAction>

using modResource::GetResString;

LoadsLink::LoadsLink(DesignWindow &design) : QObject(&design), m_design(design) {}

LoadsWindow *LoadsLink::window() const
{
    return m_design.LoadsHome;
}

bool LoadsLink::serves() const
{
    return window() && window()->document().designLinkID == m_design.document().myID;
}

void LoadsLink::connectTo(LoadsWindow *loads)
{
    if (m_design.LoadsHome)
        m_design.LoadsHome->disconnect(this);
    m_design.LoadsHome = loads;
    if (loads) {
        m_design.document().linkType = loads->objectName();
        connect(loads, &LoadsWindow::closing, this, &LoadsLink::askForZones);
        connect(loads, &LoadsWindow::closed, this, &LoadsLink::unlink);
        connect(loads, &LoadsWindow::handedBack, this, [this](int designID) {
            if (designID == m_design.document().myID)
                zonesToDesign();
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
    LoadsWindow *loads = window();
    LoadsDocument &host = loads->document();
    const int id = m_design.document().myID;
    if (host.designLinkID != 0)
        loads->handBack(id);
    else if (replacesZones && !loads->PromptSaveZoneFile())
        return false;
    host.designLinkID = id;
    loads->showLink(m_design.windowTitle(), m_design.document().FileName);
    return true;
}

void LoadsLink::link(LoadsWindow *loads)
{
    m_design.settle(); // or what is typed there would stay over the value that counts
    loads->settle();
    connectTo(loads);
    claimWindow(false);
    zonesToDesign();
    loads->InitializeHeatPumpLists();
}

void LoadsLink::unlink()
{
    DesignDocument &document = m_design.document();
    m_design.dropZones();
    if (serves())
        cleanUp();
    if (!window()) { // its loads were missing
        document.workingZoneFile.clear();
        document.workingFileCheck = false;
    }
    connectTo(nullptr);
    document.linkType.clear();
    checkPumpRange();
    m_design.fields.show();
}

// While the loads window serves another design, this one alone has its zones.
bool LoadsLink::keepsUnsavedZones() const
{
    const DesignDocument &document = m_design.document();
    return window() && !serves() && !document.ZoneList.empty() && document.loadsSaveEnabled;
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

void LoadsLink::askForZones(int askedDesign, QStringList &askedFiles, bool &mayClose)
{
    if (!mayClose || m_design.document().myID == askedDesign || !keepsUnsavedZones())
        return;
    claimWindow(false);
    zonesToWindow();
    askedFiles.append(proposedZoneFile(window()->document(), askedFiles));
    mayClose = window()->PromptSaveZoneFile(askedFiles.last());
}

void LoadsLink::cleanUp()
{
    LoadsWindow *loads = window();
    loads->document().designLinkID = 0;
    static_cast<ProjectInfo &>(loads->document()) = {};
    loads->showHours(true);
    loads->showLink({});
}

void LoadsLink::activate()
{
    if (!window())
        return;
    if (serves())
        zonesToDesign();
    else if (!m_design.document().ZoneList.empty() && claimWindow(true))
        zonesToWindow();
}

void LoadsLink::prepareCalculation()
{
    if (window() && !serves() && m_design.document().ZoneList.empty()) {
        claimWindow(false);
        zonesToDesign();
    } else {
        activate();
    }
    if (serves()) {
        copyZonesToDesign(window()->document(), m_design.document());
        window()->warnOfPumps();
    }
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
    if (!findZoneFile(document)) {
        message(GetResString(Text::LoadsFileNotFound) + "\n\n" + proposedZoneFile(document), QMessageBox::Information);
        return;
    }
    const QString path = existingPath(document.workingZoneDirectory + '/' + document.workingZoneFile);
    const bool averageBlock = document.linkType == "frmAvgBlock" && !m_design.residential();
    LoadsWindow *loads = loadsWindow(m_design.shell(), averageBlock);
    if (!loads)
        return;
    connectTo(loads);
    if (!claimWindow(true)) {
        connectTo(nullptr);
        return;
    }
    if (!loads->openZoneFile(path)) {
        cleanUp();
        connectTo(nullptr);
        return;
    }
    LoadsDocument &host = loads->document();
    if (!document.activeSeries.isEmpty())
        host.activeSeries = document.activeSeries;
    loads->InitializeHeatPumpLists();
    if (host.inletTemp != document.inletTemp || host.flowRate != document.flowRate) { // saved without its loads
        host.inletTemp = document.inletTemp;
        host.flowRate = document.flowRate;
        if (document.fixedLengthMode)
            loads->conditionsChanged();
        else // they were typed, and pumps were chosen for them
            loads->LOUpdatePumpsCommand_Click();
    }
    zonesToDesign();
}

bool LoadsLink::release(bool saved)
{
    if (serves()) {
        LoadsWindow *loads = window();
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
    host.designLinkID = document.myID;
    if (document.fixedLengthMode && host.inletTemp != document.inletTemp) // the field's, which only Calculate finds
        sendInletTemps();
    copyZonesToDesign(host, document);
    document.loadsSelectedZone = std::max(loads->selectedZone(), 0);
    handOverProject(document, host);
    loads->showHours(m_design.kind().usesHours);
    loads->flashTransfer();
    emit transferred();
    checkPumpRange();
    m_design.fields.show();
}

void LoadsLink::zonesToWindow()
{
    LoadsWindow *loads = window();
    const DesignDocument &document = m_design.document();
    copyZonesToWindow(document, loads->document());
    handOverProject(document, loads->document());
    loads->showHours(m_design.kind().usesHours);
    loads->showSeries();
    loads->showDocument(std::min(document.loadsSelectedZone, document.zoneNumber() - 1));
    loads->flashTransfer();
    emit transferred();
    checkPumpRange();
}

SaveAnswer LoadsLink::checkZoneFile()
{
    if (!serves() || !window()->document().modified)
        return SaveAnswer::NotSaved;
    LoadsWindow *loads = window();
    const auto answer = message(GetResString(Text::SaveZoneFileFirst), QMessageBox::NoIcon,
                                QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
    if (answer == QMessageBox::No)
        return SaveAnswer::NotSaved;
    if (answer != QMessageBox::Yes || !loads->LOSaveCommand_Click()) {
        message(GetResString(Text::ProjectFileNotSaved), QMessageBox::Warning);
        return SaveAnswer::Cancelled;
    }
    zonesToDesign(); // with the name of the zone file
    return SaveAnswer::Saved;
}

void LoadsLink::sendInletTemps()
{
    if (serves()) {
        window()->document().inletTemp = m_design.document().inletTemp;
        window()->conditionsChanged();
    }
    checkPumpRange();
}

void LoadsLink::enterConditions()
{
    if (serves()) {
        window()->document().inletTemp = m_design.document().inletTemp;
        window()->document().flowRate = m_design.document().flowRate;
        window()->LOUpdatePumpsCommand_Click();
    }
    checkPumpRange();
}

void LoadsLink::takeFoundTemps()
{
    if (!m_design.document().fixedLengthMode || !serves())
        return;
    sendInletTemps();
    zonesToDesign();
    window()->warnOfPumps();
}

void LoadsLink::checkPumpRange()
{
    const Sides<bool> outside = serves() ? window()->outOfRange() : Sides<bool>{};
    m_design.document().coolInletOutOfRange = outside[cooling];
    m_design.document().heatInletOutOfRange = outside[heating];
    m_design.showRange();
}
