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

LoadsWindow *LoadsLink::windowShowingDesign() const
{
    LoadsWindow *linked = m_design.LoadsHome;
    return linked && linked->servedDesign() == &m_design.document() ? linked : nullptr;
}

bool LoadsLink::windowShowsOtherZones() const
{
    return m_design.LoadsHome && !windowShowsDesign();
}

// Makes this the design's loads window, or ends the link if `loads` is null.
void LoadsLink::connectTo(LoadsWindow *loads)
{
    if (m_design.LoadsHome)
        m_design.LoadsHome->disconnect(this);
    m_design.LoadsHome = loads;
    if (loads) {
        m_design.document().linkType = loads->objectName();
        connectSignalsOf(loads);
    }
    emit linked(loads ? loads->caption() : QString());
}

// Lets the design react to what happens in its loads window. Some reactions are only for the design whose zones the
// window shows now, because several designs can be linked to the same window.
void LoadsLink::connectSignalsOf(LoadsWindow *loads)
{
    connect(loads, &LoadsWindow::closing, this, &LoadsLink::askToSaveHiddenZones);
    connect(loads, &LoadsWindow::zonesSaved, this, [this](const QString &savedFor, bool isNewFileBesideChangedOne) {
        // During Save As, the zones are saved first, for a design file that doesn't exist yet.
        const bool isForPresentFile = savedFor == m_design.document().designFile;
        if (!windowShowsDesign() || !isForPresentFile)
            return;
        // The design's file gets the name of the zone file at once. So the design opens with these zones next time,
        // even if the user doesn't save it.
        if (isNewFileBesideChangedOne)
            m_design.keepFormerZoneFileNameUntilSave();
        else
            m_design.saveZoneFileNameInDesignFile();
    });
    connect(loads, &LoadsWindow::catalogueRead, this, &LoadsLink::rateHeatPumpsUnlessShown);
    connect(loads, &LoadsWindow::closed, this, [this] { endLinkAndRemoveZones(LinkEnd::LoadsWindowClosed); });
    connect(loads, &LoadsWindow::unitsChanged, this, [this, loads] {
        if (windowShowsDesign())
            m_design.setUnits(loads->units());
    });
    connect(loads, &LoadsWindow::shown, this, &LoadsLink::updateLinkTypeAndShowDesign);
}

// Called after the catalogue of heat pumps was read again.
void LoadsLink::rateHeatPumpsUnlessShown()
{
    if (windowShowsDesign())
        return; // the loads window rates the heat pumps of the design that it shows
    rateHeatPumps();
    m_design.fields.show();
}

// Called after each change of the zones in the loads window.
void LoadsLink::updateLinkTypeAndShowDesign()
{
    if (!windowShowsDesign())
        return;
    // In Residential mode, the Zone Manager also edits the loads of an average block. The design file must then name
    // Average Block Loads, unless the user has added zones.
    DesignDocument &document = m_design.document();
    document.linkType = document.isAverageBlock() ? averageBlockLoads : windowShowingDesign()->objectName();
    m_design.fields.show();
}

// Shows this design's zones in the linked loads window. If the window shows unsaved zones that belong to no design,
// first asks whether to save them. Returns false if the user cancels.
bool LoadsLink::replaceShownLoadsAfterPrompt()
{
    if (!m_design.LoadsHome->clearOwnLoadsUnlessCancelled())
        return false;
    rereadChangedZoneFile(); // the user may have saved the window's zones to the zone file of this design
    m_design.LoadsHome->showLoadsOf(&m_design.document());
    return true;
}

// Gives the zones in the loads window to this design, which the window shows from then on. Zones that belonged to no
// design are removed from the window's own document. Zones of another design are copied.
void LoadsLink::takeZonesFromLoadsWindow()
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
    takeZonesFromLoadsWindow();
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

void LoadsLink::linkAndAdoptLoads(LoadsWindow *loads)
{
    // Stores what the user is still typing in a box. Otherwise this box wouldn't show the value from the loads window.
    m_design.settle();
    loads->settle();
    connectTo(loads);
    loads->InitializeHeatPumpLists();
    adoptLoadsFromWindow();
    showZonesAndSignalTransfer();
}

void LoadsLink::unlinkAndRemoveZonesAfterPrompt()
{
    // After Unlink, the loads window keeps the zones only if it shows them.
    if (hasHiddenUnsavedZones() && !replaceShownLoadsAfterPrompt())
        return;
    // A design without a loads window may still name the zone file with which it will be opened next time. Unlink
    // removes this name.
    if (!m_design.LoadsHome)
        m_design.document().forgetZoneFile();
    endLinkAndRemoveZones(LinkEnd::ByUser);
}

// Returns the design's loads as they are when they belong to no design any more. If their file belongs to another
// design, Save must not propose to replace this file.
LoadsDocument LoadsLink::loadsAfterUnlinking() const
{
    LoadsDocument loads = m_design.document();
    // If the design was never saved and its zones weren't copied from another design, the user has opened their file by
    // hand. Save may then propose the same file.
    const bool wasOpenedByHand = !loads.fromOtherDesign && loads.designFile.isEmpty();
    loads.fromOtherDesign = !wasOpenedByHand && usesFileOfAnotherDesign(loads);
    return loads;
}

// Ends the link between the design and its loads window, and removes the zones from the design. If the user has chosen
// Unlink, the zones that the loads window shows stay there.
void LoadsLink::endLinkAndRemoveZones(LinkEnd reason)
{
    DesignDocument &document = m_design.document();
    if (windowShowsDesign())
        m_design.LoadsHome->settle();
    const LoadsDocument remainingLoads = loadsAfterUnlinking();
    m_design.removeZones();
    if (LoadsWindow *loads = windowShowingDesign()) {
        if (reason == LinkEnd::ByUser)
            loads->keepUnlinkedLoads(remainingLoads);
        loads->showLoadsOf(nullptr); // the window's own loads
    }
    connectTo(nullptr);
    // `linkType` names the loads window in which the design opens its zones next time. After Unlink it opens none. If
    // the loads window was only closed, the zones come back with the design.
    if (reason == LinkEnd::ByUser || !document.hasZoneFile())
        document.linkType.clear();
    m_design.fields.show();
}

// Returns whether this design has unsaved zones that the user can't see, because the loads window shows other zones.
bool LoadsLink::hasHiddenUnsavedZones() const
{
    return windowShowsOtherZones() && hasUnsavedZones(m_design.document());
}

// Returns false if the user cancels.
bool LoadsLink::askToSaveDesignAndZones(const std::function<SaveAnswer()> &askToSaveDesign)
{
    const SaveAnswer answer = askToSaveDesign();
    if (answer == SaveAnswer::Cancelled)
        return false;
    const bool wasAskedForZones = answer == SaveAnswer::Saved; // saving a design includes checkZoneFile
    return wasAskedForZones || !windowShowsDesign() || windowShowingDesign()->PromptSaveZoneFile();
}

bool LoadsLink::askToSaveAndDisconnect(const std::function<SaveAnswer()> &askToSaveDesign)
{
    // If the user has said No to saving the zones of a lost file, File > Save doesn't ask about this file again. But
    // now the zones would be lost, so the question comes once more.
    m_lostFileNotToAskAbout.clear();
    rereadChangedZoneFile(); // otherwise the user would be asked to save zones that another design has saved already
    LoadsDocument *shownBefore = m_design.LoadsHome ? m_design.LoadsHome->servedDesign() : nullptr;
    if (hasHiddenUnsavedZones() && !replaceShownLoadsAfterPrompt())
        return false;
    const bool may = askToSaveDesignAndZones(askToSaveDesign);
    // For the questions, the loads window may have changed to this design's zones. Now it returns to those of the other
    // design, or to its own loads if this design closes.
    if (LoadsWindow *loads = windowShowingDesign()) {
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

// Called when the loads window is about to close. The user has already answered for the zones of the design
// `alreadyAsked`, which the window showed. Sets mayClose to false if the user cancels.
void LoadsLink::askToSaveHiddenZones(const LoadsDocument *alreadyAsked, bool &mayClose)
{
    if (!mayClose || alreadyAsked == &m_design.document())
        return;
    rereadChangedZoneFile();
    if (!hasHiddenUnsavedZones())
        return;
    m_design.LoadsHome->showLoadsOf(&m_design.document());
    mayClose = m_design.LoadsHome->askBeforeClosing();
}

void LoadsLink::showZonesAndSignalTransfer()
{
    if (!m_design.LoadsHome)
        return;
    if (windowShowsOtherZones()) {
        const bool hasZones = !m_design.document().ZoneList.empty();
        if (!hasZones || !replaceShownLoadsAfterPrompt())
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

void LoadsLink::adoptLoadsAndWarnBeforeCalculation()
{
    if (windowShowsOtherZones() && m_design.document().ZoneList.empty())
        adoptLoadsFromWindow();
    showZonesAndSignalTransfer(); // the warnings are about the zones that the loads window shows
    LoadsWindow *loads = windowShowingDesign();
    if (!loads) {
        rateHeatPumps(); // a loads window that shows the zones has already done this
        return;
    }
    loads->warnOfNewPumpProblems();
    if (m_design.simulates())
        return; // the following warnings concern only the calculation for a design day
    loads->warnOfEditedMonths();
    // The factor is 0 if the length depends on the peak loads alone. Otherwise it also depends on the annual load,
    // which is calculated from the full-load hours.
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

void LoadsLink::openAndLinkOwnZoneFile()
{
    DesignDocument &document = m_design.document();
    // Some files of earlier versions name only the zone file. For most kinds of design, the Zone Manager then opens it.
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
    const bool belongsToDesign = isZoneFileOfDesign(document, zones.path);
    LoadsWindow *loads = replaceLoadsWindowContent(zones.path);
    if (!loads)
        return;
    linkAndAdaptOpenedZones(loads);
    showZonesAndSignalTransfer();
    if (!belongsToDesign)
        message(GetResString(Text::LoadsOfAnotherDesign).arg(document.designFileName()) + "\n\n" + zones.path,
                QMessageBox::Information);
}

// Reads the zone file in the loads window that the design names. The window's own loads are cleared first, after a
// question if they are unsaved. Returns null if the user cancels or the file can't be read.
LoadsWindow *LoadsLink::replaceLoadsWindowContent(const QString &zoneFile)
{
    const bool ofAverageBlock = m_design.document().linkType == averageBlockLoads;
    LoadsWindow *loads = openLoadsWindow(m_design.shell(), m_design.document());
    if (!loads || !loads->clearOwnLoadsUnlessCancelled())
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
void LoadsLink::linkAndAdaptOpenedZones(LoadsWindow *loads)
{
    DesignDocument &document = m_design.document();
    const EnteringFluid conditions = document;
    const QString series = document.activeSeries;
    connectTo(loads);
    takeZonesFromLoadsWindow();
    if (!series.isEmpty())
        document.activeSeries = series;
    loads->InitializeHeatPumpLists();
    const bool fileHadOtherConditions = loads->applyDesignConditionsIfDifferent(conditions);
    loads->showAll();
    // The heat pumps in the file may have been chosen for another design that uses the same file. If the results of
    // this design were calculated with other heat pumps, the program chooses new ones for the design's conditions. The
    // new heat pumps replace those of the file only if the results were calculated with the new ones.
    const auto pumpsMatchResults = [&document](const LoadsDocument &zones) {
        return wasCalculatedWith(document, zones);
    };
    const bool maybeForOtherDesign = fileHadOtherConditions || usesFileOfAnotherDesign(document);
    if (maybeForOtherDesign && !pumpsMatchResults(document))
        loads->updatePumpsIfAccepted(pumpsMatchResults);
}

// Returns the question whether to save the zones before the design. isFileGone: whether their file doesn't exist any
// more. foundInstead: the file that the design would open in its place.
static QString questionAboutLoadsFile(bool isFileGone, const QString &foundInstead)
{
    const QString reason = isFileGone ? GetResString(Text::LoadsFileGone) + "  " : QString();
    if (!foundInstead.isEmpty())
        return reason + GetResString(Text::OtherLoadsThere) + "\n\n" + foundInstead;
    return reason + GetResString(isFileGone ? Text::SaveLoadsFirst : Text::SaveZoneFileFirst);
}

SaveAnswer LoadsLink::checkZoneFile(const QString &newFile)
{
    LoadsWindow *loads = windowShowingDesign();
    const LoadsDocument &document = m_design.document();
    if (!loads || document.ZoneList.empty())
        return SaveAnswer::NotSaved;
    const bool isGone = isZoneFileMissing(document);
    const QString foundInstead = zoneFileFoundInstead(document, newFile); // another file with the same name
    const bool isLost = isGone || !foundInstead.isEmpty();
    const QString lostFile = isLost ? zoneFileOf(document) : QString();
    // If the user has said No to saving the zones of a lost file, File > Save doesn't ask about this file again.
    const bool isSaveAs = !newFile.isEmpty(), saidNoBefore = lostFile == m_lostFileNotToAskAbout;
    const bool mustAsk = document.differsFromFile() || (isLost && (isSaveAs || !saidNoBefore));
    if (!mustAsk)
        return SaveAnswer::NotSaved;

    const auto answer = message(questionAboutLoadsFile(isGone, foundInstead), QMessageBox::NoIcon,
                                QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
    if (answer == QMessageBox::No) {
        m_lostFileNotToAskAbout = lostFile;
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
    if (LoadsWindow *loads = windowShowingDesign())
        loads->showAll(); // also rates the heat pumps
    else
        document.ZoneList = m_design.pumpRating()->zonesRatedAt(document.ratingTemps());
}

void LoadsLink::applyEnteredConditions()
{
    if (LoadsWindow *loads = windowShowingDesign())
        loads->updatePumpsForConditions();
}

void LoadsLink::ratePumpsAndWarn()
{
    rateHeatPumps();
    if (LoadsWindow *loads = windowShowingDesign())
        loads->warnOfNewPumpProblems();
}
