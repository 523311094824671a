#include "LoadsLink.h"

#include "DesignWindow.h"

#include "core/base/Texts.h"
#include "core/design/DesignFile.h"
#include "core/design/ZoneLoads.h"
#include "core/loads/ZoneCommands.h"
#include "core/loads/ZoneFile.h"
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

bool LoadsLink::windowShowsOtherZones() const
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
        connectSignalsOf(loads);
    }
    emit linked(loads ? loads->caption() : QString());
}

// Lets the design react to what happens in its loads window. Some reactions are only for the design whose zones the
// window shows now, because several designs can be linked to the same window.
void LoadsLink::connectSignalsOf(LoadsWindow *loads)
{
    connect(loads, &LoadsWindow::closing, this, &LoadsLink::askToSaveHiddenZones);
    connect(loads, &LoadsWindow::zonesSaved, this, &LoadsLink::nameSavedZoneFileInDesignFile);
    connect(loads, &LoadsWindow::catalogueRead, this, &LoadsLink::rateHeatPumpsUnlessShown);
    connect(loads, &LoadsWindow::closed, this, [this] { endLinkAndRemoveZones(LinkEnd::LoadsWindowClosed); });
    connect(loads, &LoadsWindow::unitsChanged, this, [this, loads] {
        if (serves())
            m_design.setUnits(loads->units());
    });
    connect(loads, &LoadsWindow::shown, this, &LoadsLink::updateLinkTypeAndShowDesign);
    connect(loads, &LoadsWindow::copiedToOtherDesign, this, [this](const LoadsDocument *from) {
        if (from == &m_design.document())
            askWhetherToKeepChangedLoads();
    });
}

// Called after the user saved the zones in the loads window. Writes the name of the zone file into the design file at
// once, so that the design opens with these zones next time, even if the user doesn't save it.
//
// savedFor: the path of the design to which the zones belong. avoidedChangedFile: whether the zones were saved in a new
// file, because somebody else had changed their former one.
void LoadsLink::nameSavedZoneFileInDesignFile(const QString &savedFor, bool avoidedChangedFile)
{
    // During Save As, the zones are saved first, for a design file that doesn't exist yet.
    const bool isForPresentFile = savedFor == m_design.document().designFile;
    if (!serves() || !isForPresentFile)
        return;
    // A colleague who has changed the former zone file may be working with the same design file. So the design file
    // keeps the colleague's zones until the user saves the design, too.
    if (avoidedChangedFile)
        m_design.keepFormerZoneFileNameUntilSave();
    else
        m_design.saveZoneFileNameInDesignFile();
}

// Called after the catalogue of heat pumps was read again.
void LoadsLink::rateHeatPumpsUnlessShown()
{
    if (serves())
        return; // the loads window rates the heat pumps of the design that it shows
    rateHeatPumps();
    m_design.fields.show();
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
bool LoadsLink::showZonesUnlessCancelled()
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
    const LoadsDocument *otherDesign = loads->servedDesign(); // null if the zones belong to no design
    if (otherDesign)
        document.fromOtherDesign = true;
    else
        loads->InitializeVariables(); // empties the window's own document
    loads->showLoadsOf(&document);
    if (otherDesign)
        emit loads->copiedToOtherDesign(otherDesign);
}

// Returns a function that tells whether the design's results were calculated with the given zones and heat pumps.
static std::function<bool(const LoadsDocument &)> comparisonWithResults(const DesignDocument &design)
{
    return [&design](const LoadsDocument &zones) { return wasCalculatedWith(design, zones); };
}

// Returns whether the document has the loads of these zones. Names, titles and heat pumps of the zones may differ.
static bool hasLoadsOf(std::vector<Zone> zones, const LoadsDocument &document)
{
    if (zones.size() != document.ZoneList.size())
        return false;
    for (size_t i = 0; i < zones.size(); ++i) {
        const Zone &present = document.ZoneList[i];
        zones[i].name = present.name;
        zones[i].title = present.title;
        zones[i].pump = present.pump;
    }
    LoadsDocument others = document;
    others.ZoneList = std::move(zones);
    return wouldSaveTheSame(document, others);
}

// Called after another design was linked and has copied this design's loads. If this design was neither calculated nor
// saved with them, the user may have entered them for the other design's project. So this function asks whether they
// are for this design, too. If not, this design gets back the loads of its own zone file.
void LoadsLink::askWhetherToKeepChangedLoads()
{
    const QString ownFile = m_design.fileOfFormerZones();
    if (ownFile.isEmpty())
        return;
    DesignDocument &document = m_design.document();
    const std::vector<Zone> &calculated = m_design.calculatedZones();
    if (!calculated.empty() && hasLoadsOf(calculated, document))
        return;
    LoadsDocument inFile = document;
    const bool wasRead = runAndShowError([&] {
        // The heat pumps of the changed zones may have been chosen for the other project, so none of them are kept.
        const std::vector<Zone> noFormerZones;
        m_design.LoadsHome->readZonesOfDesign(inFile, ownFile, noFormerZones, comparisonWithResults(document));
    });
    if (!wasRead || hasLoadsOf(inFile.ZoneList, document))
        return;
    const QString question = GetResString(Text::LoadsChangedForOtherDesign).arg(document.designFileName());
    const auto answer =
        message(question, QMessageBox::Question, QMessageBox::Yes | QMessageBox::No, {}, QMessageBox::No);
    if (answer == QMessageBox::Yes)
        return;
    copyLoads(inFile, document);
    m_design.fields.show();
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
        updatePumpsForEnteredConditions();
}

void LoadsLink::linkAndAdoptLoads(LoadsWindow *loads)
{
    // Stores what the user is still typing in a box. Otherwise this box wouldn't show the value from the loads window.
    m_design.settle();
    loads->settle();
    // Linked windows have the design's units. But a user who has entered loads in kW will enter the next one in kW, too.
    if (!loads->servedDesign() && loads->units() == Units::Metric)
        m_design.setUnits(Units::Metric);
    connectTo(loads);
    loads->InitializeHeatPumpLists();
    adoptLoadsFromWindow();
    showZonesAndFlashLamps();
}

void LoadsLink::unlinkAndRemoveZonesAfterPrompt()
{
    // After Unlink, the loads window keeps the zones only if it shows them.
    if (hasHiddenUnsavedZones() && !showZonesUnlessCancelled())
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
    LoadsWindow *loads = window(); // null if the loads window shows other zones
    if (loads)
        loads->settle(); // stores an entry that the user is still typing there
    const LoadsDocument copyForWindow = loadsAfterUnlinking();
    m_design.removeZones();
    if (loads) {
        if (reason == LinkEnd::ByUser)
            loads->keepUnlinkedLoads(copyForWindow);
        loads->showLoadsOf(nullptr); // shows the window's own loads, which are the copy after Unlink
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
    return wasAskedForZones || !serves() || window()->PromptSaveZoneFile();
}

bool LoadsLink::askToSaveAndDisconnect(const std::function<SaveAnswer()> &askToSaveDesign)
{
    // If the user has said No to saving the zones of a lost file, File > Save doesn't ask about this file again. But
    // now the zones would be lost, so the question comes once more.
    m_lostFileNotToAskAbout.clear();
    rereadChangedZoneFile(); // otherwise the user would be asked to save zones that another design has saved already

    // The user should see the zones about which he is asked. If the loads window shows those of another design, it
    // changes to this design's zones for the questions, and then back.
    LoadsDocument *otherDesign = windowShowsOtherZones() ? m_design.LoadsHome->servedDesign() : nullptr;
    if (hasHiddenUnsavedZones() && !showZonesUnlessCancelled())
        return false;
    const bool mayClose = askToSaveDesignAndZones(askToSaveDesign);
    if (LoadsWindow *loads = window()) { // it shows the zones of this design
        if (otherDesign)
            loads->showLoadsOf(otherDesign);
        else if (mayClose)
            loads->showLoadsOf(nullptr); // the window's own loads
    }
    if (mayClose)
        connectTo(nullptr);
    return mayClose;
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

void LoadsLink::showZonesAndFlashLamps()
{
    if (!m_design.LoadsHome)
        return;
    if (windowShowsOtherZones()) {
        const bool hasZones = !m_design.document().ZoneList.empty();
        if (!hasZones || !showZonesUnlessCancelled())
            return;
    }
    m_design.LoadsHome->setUnits(m_design.units());
    m_design.LoadsHome->flashTransfer();
    emit transferred(); // flashes the lamp of the design window
}

void LoadsLink::rereadChangedZoneFile()
{
    DesignDocument &document = m_design.document();
    if (m_design.LoadsHome)
        m_design.LoadsHome->rereadChangedZoneFile(document, comparisonWithResults(document));
}

// Warns the user of unsuitable heat pumps, missing full-load hours, and monthly loads that the calculation doesn't use
// yet. The loads window must show the zones of this design.
static void warnOfFaultyLoads(LoadsWindow &loads, DesignWindow &design)
{
    loads.warnOfNewPumpProblems();
    if (design.simulates())
        return; // the following warnings concern only the calculation for a design day
    loads.warnOfEditedMonths();
    // The factor is 0 if the length depends on the peak loads alone. Otherwise it also depends on the annual load,
    // which is calculated from the full-load hours.
    if (design.document().seasonalFactor > 0)
        loads.warnOfMissingHours();
}

void LoadsLink::prepareLoadsForCalculation()
{
    const bool hasZones = !m_design.document().ZoneList.empty();
    if (windowShowsOtherZones() && !hasZones)
        adoptLoadsFromWindow();
    showZonesAndFlashLamps();
    if (LoadsWindow *loads = window())
        warnOfFaultyLoads(*loads, m_design); // the heat pumps were rated when the window showed the zones
    else // there is no loads window, or the user has refused to replace the zones that it shows
        rateHeatPumps();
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

// Returns whether the zones of a design have the peak loads with which it was calculated, with a tolerance of 1 %. If
// not, they may be those of another job. Always true for a design without results.
static bool zonesHavePeaksOfResults(DesignWindow &design)
{
    constexpr double notCalculated = 1; // kBtu/h; earlier versions saved this peak for a design without results
    const Sides<double> &calculated = design.results().unreducedPeakLoad;
    const Sides<double> present = modCalculations::SumZoneLoads(design.document().ZoneList).peakLoad;
    const auto isSame = [&](int side) {
        return calculated[side] <= notCalculated
               || std::abs(present[side] - calculated[side]) <= 0.01 * calculated[side];
    };
    return isSame(cooling) && isSame(heating);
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
    showNotice(zones); // if there are two files with this name, says which one is used
    // The design's results are compared with the zones in the file. Linking changes the design, so this comes first.
    const bool belongsToDesign = isZoneFileOfDesign(document, zones.path);
    LoadsWindow *loads = replaceLoadsWindowContent(zones.path);
    if (!loads)
        return;
    linkAndAdaptOpenedZones(loads);
    showZonesAndFlashLamps();
    // Some design files don't say with which loads they were calculated. If the peak loads differ, the zones may be those
    // of another job. But if the zone file names this design, its own loads may have changed since.
    const bool maybeOfOtherJob = !zonesHavePeaksOfResults(m_design) && !namesAsOwner(zones.path, document.designFile);
    if (!belongsToDesign || maybeOfOtherJob)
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
    const EnteringFluid ownConditions = document;
    const QString ownSeries = document.activeSeries;
    connectTo(loads);
    takeZonesFromLoadsWindow(); // also replaces the conditions and the series
    if (!ownSeries.isEmpty())
        document.activeSeries = ownSeries;
    loads->InitializeHeatPumpLists();
    const bool fileHadOtherConditions = loads->applyDesignConditionsIfDifferent(ownConditions);
    loads->showAll();
    const bool maybeSavedByOtherDesign = fileHadOtherConditions || usesFileOfAnotherDesign(document);
    if (maybeSavedByOtherDesign)
        returnToPumpsOfResults(*loads);
}

// Gives the zones the heat pumps with which the design's results were calculated, if possible. The zone file can have
// other ones, because another design uses the same file at other temperatures. The results would then be out of date,
// although the loads are the same.
void LoadsLink::returnToPumpsOfResults(LoadsWindow &loads)
{
    const DesignDocument &document = m_design.document();
    const auto hasPumpsOfResults = comparisonWithResults(document);
    const LoadsDocument &zonesFromFile = document;
    if (!hasPumpsOfResults(zonesFromFile))
        loads.updatePumpsIfAccepted(hasPumpsOfResults); // tries those that fit the design's own temperatures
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

SaveAnswer LoadsLink::checkZoneFile(const QString &newDesign)
{
    LoadsWindow *loads = window();
    const LoadsDocument &document = m_design.document();
    if (!loads || document.ZoneList.empty())
        return SaveAnswer::NotSaved;

    // The file is lost for the design if it doesn't exist any more, or if the design would open another file next time.
    // This happens if the design's own folder has a file with the same name, because this folder is searched first.
    const bool isGone = isZoneFileMissing(document);
    const QString foundInstead = otherZoneFileNearDesign(document, newDesign);
    const bool isLost = isGone || !foundInstead.isEmpty();
    const QString lostFile = isLost ? zoneFileOf(document) : QString();
    // If the user has said No to saving the zones of a lost file, File > Save doesn't ask about this file again. Save
    // As does, because it makes a new design file.
    const bool isSaveAs = !newDesign.isEmpty();
    const bool saidNoBefore = isLost && lostFile == m_lostFileNotToAskAbout;
    const bool asksAboutLostFile = isLost && (isSaveAs || !saidNoBefore);
    if (!document.differsFromFile() && !asksAboutLostFile)
        return SaveAnswer::NotSaved;

    const auto answer = message(questionAboutLoadsFile(isGone, foundInstead), QMessageBox::NoIcon,
                                QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel, {}, QMessageBox::Yes);
    if (answer == QMessageBox::No) {
        m_lostFileNotToAskAbout = lostFile; // empty if the question was only about changed zones
        return SaveAnswer::NotSaved;
    }
    constexpr bool toldIfFileIsGone = true; // so the save dialog doesn't say so again
    // Asks for the name of the zone file and saves the zones there. The file also names the design to which it belongs.
    if (answer == QMessageBox::Yes && loads->LOSaveCommand_Click(newDesign, toldIfFileIsGone))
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
        document.ZoneList = m_design.pumpRating()->zonesRatedAt(document.ratingTemps());
}

void LoadsLink::updatePumpsForEnteredConditions()
{
    if (LoadsWindow *loads = window())
        loads->updatePumpsForConditions();
}

void LoadsLink::ratePumpsAndWarn()
{
    rateHeatPumps();
    if (LoadsWindow *loads = window())
        loads->warnOfNewPumpProblems();
}
