#include "LoadsLink.h"

#include "DesignWindow.h"

#include "core/base/Texts.h"
#include "core/design/DesignFile.h"
#include "core/loads/ZoneCommands.h"
#include "core/loads/ZoneFileOwner.h"
#include "platform/Dialogs.h"
#include "ui/base/Shell.h"
#include "ui/loads/LoadsWindow.h"

#include <QAction>

using modResource::GetResString;

// The two loads windows, as DesignDocument::linkType and their object names call them.
static constexpr const char *averageBlockLoads = "frmAvgBlock", *zoneManager = "frmZoneManage";

LoadsLink::LoadsLink(DesignWindow &design) : QObject(&design), m_design(design) {}

LoadsWindow *LoadsLink::window() const
{
    LoadsWindow *linked = m_design.LoadsHome;
    return linked && linked->servedDesign() == &m_design.document() ? linked : nullptr;
}

bool LoadsLink::showsOtherZones() const
{
    return m_design.LoadsHome && !serves();
}

// Makes this the design's loads window, or ends the link if `loads` is null.
void LoadsLink::connectTo(LoadsWindow *loads)
{
    if (m_design.LoadsHome)
        m_design.LoadsHome->disconnect(this);
    m_design.LoadsHome = loads;
    if (loads) {
        m_design.document().linkType = loads->objectName();
        connect(loads, &LoadsWindow::closing, this, &LoadsLink::askToSaveHiddenZones);
        connect(loads, &LoadsWindow::zonesSaved, this, [this](const QString &design, bool avoidedChangedFile) {
            // Writes the name of the zone file to the design's file at once. So the design opens with these zones next
            // time, even if the user doesn't save the design. During Save As this isn't needed, because the new design
            // file is written later anyway.
            if (serves() && design == m_design.document().designFile)
                m_design.saveZoneFileNameInDesign(avoidedChangedFile);
        });
        connect(loads, &LoadsWindow::catalogueRead, this, [this] {
            if (serves())
                return; // the loads window rates the heat pumps of the design that it shows
            rateHeatPumps();
            m_design.fields.show();
        });
        connect(loads, &LoadsWindow::closed, this, [this] { endLinkAndRemoveZones(LinkEnd::LoadsWindowClosed); });
        connect(loads, &LoadsWindow::unitsChanged, this, [this, loads] {
            if (serves())
                m_design.setUnits(loads->units());
        });
        connect(loads, &LoadsWindow::shown, this, &LoadsLink::updateLinkTypeAndShowDesign);
    }
    emit linked(loads ? loads->caption() : QString());
}

// Called after each change of the zones in the loads window.
void LoadsLink::updateLinkTypeAndShowDesign()
{
    if (!serves())
        return;
    // In Residential mode, the Zone Manager also edits the loads of an average block. The design file must then name
    // Average Block Loads, unless the user has added zones.
    DesignDocument &document = m_design.document();
    document.linkType = document.isAverageBlock() ? averageBlockLoads : window()->objectName();
    m_design.fields.show();
}

// Shows this design's zones in the linked loads window. If the window shows unsaved zones that belong to no design,
// first asks whether to save them. Returns false if the user cancels.
bool LoadsLink::showZonesAfterPrompt()
{
    if (!m_design.LoadsHome->clearOwnLoadsAfterPrompt())
        return false;
    rereadChangedZoneFile(); // the user may have saved the window's zones to the zone file of this design
    m_design.LoadsHome->showLoadsOf(&m_design.document());
    return true;
}

// Gives the zones in the loads window to this design, which the window shows from then on. Zones that belonged to no
// design are removed from the window's own document. Zones of another design are copied.
void LoadsLink::moveOrCopyZonesFromWindow()
{
    LoadsWindow *loads = m_design.LoadsHome;
    DesignDocument &document = m_design.document();
    copyLoads(loads->document(), document);
    document.shownWarnings = {};
    const bool belongToOtherDesign = loads->servedDesign() != nullptr;
    if (belongToOtherDesign)
        document.fromOtherDesign = true;
    else
        loads->InitializeVariables(); // empties the window's own document
    loads->showLoadsOf(&document);
}

// Copies the loads from the loads window to this design. Inlet temperatures and flow are copied only if the user typed
// them in a loads window. Otherwise the design keeps its own values, and the heat pumps are adapted to them.
void LoadsLink::adoptLoadsFromWindow()
{
    DesignDocument &document = m_design.document();
    const EnteringFluid ofDesign = document;
    moveOrCopyZonesFromWindow();
    const EnteringFluid ofWindow = document;
    for (const int side : {cooling, heating}) {
        if (!ofWindow.inletFromLoadsWindow[side])
            document.inletTemp[side] = ofDesign.inletTemp[side];
    }
    if (!ofWindow.flowFromLoadsWindow)
        document.flowRate = ofDesign.flowRate;
    const bool keepsOwnValues = document.inletTemp != ofWindow.inletTemp || document.flowRate != ofWindow.flowRate;
    if (keepsOwnValues)
        applyEnteredConditions();
}

void LoadsLink::link(LoadsWindow *loads)
{
    // Stores what the user is still typing in a box. Otherwise this box wouldn't show the value from the loads window.
    m_design.settle();
    loads->settle();
    connectTo(loads);
    loads->InitializeHeatPumpLists();
    adoptLoadsFromWindow();
    activate();
}

void LoadsLink::unlink()
{
    // After Unlink, the loads window keeps the zones only if it shows them.
    if (hasHiddenUnsavedZones() && !showZonesAfterPrompt())
        return;
    // A design without a loads window may still name the zone file with which it will be opened next time. Unlink
    // removes this name.
    if (!m_design.LoadsHome)
        m_design.document().forgetZoneFile();
    endLinkAndRemoveZones(LinkEnd::ByUser);
}

// Returns the design's loads as they are when they belong to no design any more. If their file belongs to another
// design, Save must not propose to replace this file.
LoadsDocument LoadsLink::loadsWithoutDesign() const
{
    LoadsDocument loads = m_design.document();
    // If the design was never saved and its zones weren't copied from another design, the user has opened their file by
    // hand. Save may then propose the same file.
    const bool wasOpenedByHand = !loads.fromOtherDesign && loads.designFile.isEmpty();
    loads.fromOtherDesign = !wasOpenedByHand && usesFileOfAnotherDesign(loads);
    return loads;
}

// Ends the link and removes the zones from the design. After Unlink, the loads window keeps the zones that it shows. If
// the loads window was closed, the design remembers the zone file, if there is one, and opens with these zones next
// time.
void LoadsLink::endLinkAndRemoveZones(LinkEnd reason)
{
    DesignDocument &document = m_design.document();
    if (serves())
        m_design.LoadsHome->settle();
    const LoadsDocument left = loadsWithoutDesign();
    m_design.removeZones();
    if (LoadsWindow *loads = window()) {
        if (reason == LinkEnd::ByUser)
            loads->keepUnlinkedLoads(left);
        loads->showLoadsOf(nullptr);
    }
    connectTo(nullptr);
    if (reason == LinkEnd::ByUser || !document.hasZoneFile())
        document.linkType.clear();
    m_design.fields.show();
}

// Returns whether this design has unsaved zones that the user can't see, because the loads window shows other zones.
bool LoadsLink::hasHiddenUnsavedZones() const
{
    return showsOtherZones() && hasUnsavedZones(m_design.document());
}

// Returns false if the user cancels.
bool LoadsLink::askToSaveDesignAndZones(const std::function<SaveAnswer()> &askToSaveDesign)
{
    const SaveAnswer answer = askToSaveDesign();
    if (answer == SaveAnswer::Cancelled)
        return false;
    const bool wasAskedForZones = answer == SaveAnswer::Saved; // saving a design includes checkZoneFile
    return wasAskedForZones || !serves() || window()->PromptSaveZoneFile();
}

bool LoadsLink::mayClose(const std::function<SaveAnswer()> &askToSaveDesign)
{
    m_declinedFile.clear();
    rereadChangedZoneFile(); // otherwise the user would be asked to save zones that another design has saved already
    LoadsDocument *shownBefore = m_design.LoadsHome ? m_design.LoadsHome->servedDesign() : nullptr;
    if (hasHiddenUnsavedZones() && !showZonesAfterPrompt())
        return false;
    const bool may = askToSaveDesignAndZones(askToSaveDesign);
    // For the questions, the loads window may have changed to this design's zones. Now it returns to those of the other
    // design, or to its own loads if this design closes.
    if (LoadsWindow *loads = window()) {
        const bool showedOtherDesign = shownBefore && shownBefore != &m_design.document();
        if (showedOtherDesign)
            loads->showLoadsOf(shownBefore);
        else if (may)
            loads->showLoadsOf(nullptr);
    }
    if (may)
        connectTo(nullptr);
    return may;
}

void LoadsLink::detachDocument() noexcept
{
    if (!m_design.LoadsHome)
        return;
    m_design.LoadsHome->disconnect(this);
    m_design.LoadsHome->detachDocument(m_design.document());
}

// Called when the loads window is about to close. The user has already answered for the zones of `askedDesign`, which
// the window showed. Sets mayClose to false if the user cancels.
void LoadsLink::askToSaveHiddenZones(const LoadsDocument *askedDesign, bool &mayClose)
{
    if (!mayClose || askedDesign == &m_design.document())
        return;
    rereadChangedZoneFile();
    if (!hasHiddenUnsavedZones())
        return;
    m_design.LoadsHome->showLoadsOf(&m_design.document());
    mayClose = m_design.LoadsHome->askBeforeClosing();
}

void LoadsLink::activate()
{
    if (!m_design.LoadsHome)
        return;
    if (showsOtherZones()) {
        const bool hasZones = !m_design.document().ZoneList.empty();
        if (!hasZones || !showZonesAfterPrompt())
            return;
    }
    m_design.LoadsHome->setUnits(m_design.units());
    m_design.LoadsHome->flashTransfer();
    emit transferred();
}

void LoadsLink::rereadChangedZoneFile()
{
    DesignDocument &document = m_design.document();
    if (m_design.LoadsHome)
        m_design.LoadsHome->rereadChangedZoneFile(
            document, [&document](const LoadsDocument &zones) { return wasCalculatedWith(document, zones); });
}

void LoadsLink::prepareCalculation()
{
    if (showsOtherZones() && m_design.document().ZoneList.empty())
        adoptLoadsFromWindow();
    activate();
    LoadsWindow *loads = window();
    if (!loads) {
        rateHeatPumps(); // a loads window that shows the zones has already done this
        return;
    }
    loads->warnOfPumps();
    if (m_design.simulates())
        return;
    loads->warnOfEditedMonths();
    if (m_design.document().seasonalFactor > 0)
        loads->warnOfMissingHours();
}

// Opens the loads window that the design names, or brings it forward. Returns null if there is no catalogue of heat
// pumps, because the window doesn't open without one.
static LoadsWindow *openLoadsWindow(const Shell &shell, const DesignDocument &design)
{
    // In Residential mode, only the Zone Manager can be opened.
    const bool averageBlock = design.linkType == averageBlockLoads && !design.residential;
    shell.command(averageBlock ? "mnuAvgBlock" : "mnuZoneManage")->trigger();
    return qobject_cast<LoadsWindow *>(shell.window(averageBlock ? averageBlockLoads : zoneManager));
}

void LoadsLink::openAndLinkZoneFile()
{
    DesignDocument &document = m_design.document();
    if (document.linkType.isEmpty() && m_design.kind().linksByZoneFile && document.hasZoneFile())
        document.linkType = zoneManager;
    if (document.linkType.isEmpty())
        return;
    const NamedFile zones = findZoneFileAndStorePlace(document);
    if (!zones) {
        message(GetResString(Text::LoadsFileNotFound) + "\n\n" + zoneFileName(document), QMessageBox::Information);
        return;
    }
    showNotice(zones);
    const bool itsOwn = isZoneFileOfDesign(document, zones.path);
    LoadsWindow *loads = openInLoadsWindow(zones.path);
    if (!loads)
        return;
    linkToOpenedZones(loads);
    activate();
    if (!itsOwn)
        message(GetResString(Text::LoadsOfAnotherDesign).arg(document.designFileName()) + "\n\n" + zones.path,
                QMessageBox::Information);
}

// Reads the zone file in the loads window that the design names. Returns null if the user cancels or the file can't be
// read.
LoadsWindow *LoadsLink::openInLoadsWindow(const QString &zoneFile)
{
    const bool ofAverageBlock = m_design.document().linkType == averageBlockLoads;
    LoadsWindow *loads = openLoadsWindow(m_design.shell(), m_design.document());
    if (!loads || !loads->clearOwnLoadsAfterPrompt())
        return nullptr;
    // The file is read into the window's own document first. If the file is damaged, the readable zones stay there.
    loads->showLoadsOf(nullptr);
    if (!loads->openZoneFile(zoneFile))
        return nullptr;
    loads->document().ofAverageBlock = ofAverageBlock;
    return loads;
}

// Links the design to this window and copies the zones that were just opened there. The design keeps its own
// temperatures, flow and series, because the zone file may have other ones.
void LoadsLink::linkToOpenedZones(LoadsWindow *loads)
{
    DesignDocument &document = m_design.document();
    const EnteringFluid conditions = document;
    const QString series = document.activeSeries;
    connectTo(loads);
    moveOrCopyZonesFromWindow();
    if (!series.isEmpty())
        document.activeSeries = series;
    loads->InitializeHeatPumpLists();
    const bool fileHadOtherConditions = loads->applyDesignConditionsIfDifferent(conditions);
    loads->showAll();
    // If the heat pumps in the file were chosen for another design, the results of this design may belong to other heat
    // pumps. So the heat pumps are chosen anew, and kept only if the results were calculated with them.
    const auto resultsBelongTo = [&document](const LoadsDocument &zones) { return wasCalculatedWith(document, zones); };
    const bool maybeForOtherDesign = fileHadOtherConditions || usesFileOfAnotherDesign(document);
    if (maybeForOtherDesign && !resultsBelongTo(document))
        loads->updatePumpsIfAccepted(resultsBelongTo);
}

// Returns the question whether to save the zones before the design. isGone: whether their file doesn't exist any more.
// foundInstead: the file that the design would open in its place.
static QString questionAboutZones(bool isGone, const QString &foundInstead)
{
    const QString reason = isGone ? GetResString(Text::LoadsFileGone) + "  " : QString();
    if (!foundInstead.isEmpty())
        return reason + GetResString(Text::OtherLoadsThere) + "\n\n" + foundInstead;
    return reason + GetResString(isGone ? Text::SaveLoadsFirst : Text::SaveZoneFileFirst);
}

SaveAnswer LoadsLink::checkZoneFile(const QString &newFile)
{
    LoadsWindow *loads = window();
    if (!loads)
        return SaveAnswer::NotSaved;
    const LoadsDocument &document = m_design.document();
    const QString foundInstead = otherZoneFileNearDesign(document, newFile);
    const bool opensWrongFile = !foundInstead.isEmpty();
    if (!hasUnsavedZones(document) && !opensWrongFile)
        return SaveAnswer::NotSaved;

    // File > Save doesn't ask again about a lost file if the user has said No and the zones are unchanged.
    const bool isGone = isZoneFileMissing(document), isLost = isGone || opensWrongFile;
    const QString lostFile = isLost ? zoneFileOf(document) : QString();
    const bool wasDeclined = !document.differsFromFile() && lostFile == m_declinedFile;
    const bool isSaveAs = !newFile.isEmpty();
    if (wasDeclined && !isSaveAs)
        return SaveAnswer::NotSaved;

    const auto answer = message(questionAboutZones(isGone, foundInstead), QMessageBox::NoIcon,
                                QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
    if (answer == QMessageBox::No) {
        m_declinedFile = lostFile;
        return SaveAnswer::NotSaved;
    }
    constexpr bool afterQuestion = true;
    if (answer == QMessageBox::Yes && loads->LOSaveCommand_Click(newFile, afterQuestion))
        return SaveAnswer::Saved;
    message(GetResString(Text::ProjectFileNotSaved), QMessageBox::Warning);
    return SaveAnswer::Cancelled;
}

void LoadsLink::rateHeatPumps()
{
    DesignDocument &document = m_design.document();
    if (LoadsWindow *loads = window())
        loads->showAll(); // also rates the heat pumps
    else
        document.ZoneList = m_design.pumps()->zonesRatedAt(document.ratingTemps());
}

void LoadsLink::applyEnteredConditions()
{
    if (LoadsWindow *loads = window())
        loads->updatePumpsForConditions();
}

void LoadsLink::ratePumpsAndWarnIfLengthFixed()
{
    if (!m_design.document().fixedLengthMode)
        return;
    rateHeatPumps();
    if (LoadsWindow *loads = window())
        loads->warnOfPumps();
}
