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

LoadsLink::LoadsLink(DesignWindow &design) : QObject(&design), m_design(design) {}

LoadsWindow *LoadsLink::window() const
{
    LoadsWindow *linked = m_design.LoadsHome;
    return linked && linked->servedDesign() == &m_design.document() ? linked : nullptr;
}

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
        connect(loads, &LoadsWindow::closed, this, [this] { endLink(false); });
        connect(loads, &LoadsWindow::unitsChanged, this, [this, loads] {
            if (serves())
                m_design.setUnits(loads->units());
        });
        connect(loads, &LoadsWindow::shown, this, &LoadsLink::refreshDesign);
    }
    emit linked(loads ? loads->caption() : QString());
}

void LoadsLink::refreshDesign()
{
    LoadsWindow *loads = window();
    if (!loads)
        return;
    DesignDocument &document = m_design.document();
    document.linkType = document.isAverageBlock() ? "frmAvgBlock" : loads->objectName();
    m_design.fields.show();
}

// Shows this design's zones in the linked loads window. If the window shows unsaved zones that belong to no design,
// first asks whether to save them. Returns false if the user cancels.
bool LoadsLink::claimWindowAfterPrompt()
{
    if (!m_design.LoadsHome->clearOwnLoadsAfterPrompt())
        return false;
    rereadChangedZoneFile(); // the user may have saved the window's zones to the zone file of this design
    m_design.LoadsHome->showLoadsOf(&m_design.document());
    return true;
}

// Copies the zones from the loads window to this design. The window shows this design from then on. If the zones
// belonged to no design, they are removed from the window's own document. If they belong to another design, that design
// keeps them, too.
void LoadsLink::copyZonesFromWindow()
{
    LoadsWindow *loads = m_design.LoadsHome;
    copyLoads(loads->document(), m_design.document());
    m_design.document().shownWarnings = {};
    if (loads->servedDesign())
        m_design.document().fromOtherDesign = true;
    else
        loads->InitializeVariables();
    loads->showLoadsOf(&m_design.document());
}

// Copies the loads from the loads window to this design. Inlet temperatures and flow are copied only if the user typed
// them in a loads window. Otherwise the design keeps its own values, and the heat pumps are adapted to them.
void LoadsLink::adoptLoadsFromWindow()
{
    DesignDocument &document = m_design.document();
    const EnteringFluid own = document;
    copyZonesFromWindow();
    const EnteringFluid taken = document;
    document.inletTyped.follow(document.inletTemp, own.inletTemp);
    if (!document.flowTyped)
        document.flowRate = own.flowRate;
    if (document.inletTemp != taken.inletTemp || document.flowRate != taken.flowRate)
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
    if (hasHiddenUnsavedZones() && !claimWindowAfterPrompt())
        return;
    // A design without a loads window may still name the zone file with which it will be opened next time. Unlink
    // removes this name.
    if (!m_design.LoadsHome)
        m_design.document().forgetZoneFile();
    endLink(true);
}

// Ends the link and removes the zones from the design. If the user has unlinked the design (`unlinkedByUser`), the
// loads window keeps the zones that it shows. Otherwise the loads window was closed. The design then remembers the zone
// file, if there is one, and opens with these zones next time.
void LoadsLink::endLink(bool unlinkedByUser)
{
    DesignDocument &document = m_design.document();
    if (serves())
        m_design.LoadsHome->settle();
    LoadsDocument left = document;
    // The loads window keeps these zones. If their file belongs to another design, Save must not propose to replace the
    // file. There is one exception: if this design was never saved and its zones weren't copied from another design,
    // the user has opened the file by hand. Save may then propose the same file.
    const bool isVariant = left.fromOtherDesign || !left.designFile.isEmpty();
    left.fromOtherDesign = isVariant && usesFileOfAnotherDesign(left);
    m_design.removeZones();
    if (LoadsWindow *loads = window()) {
        if (unlinkedByUser)
            loads->keepUnlinkedLoads(left);
        loads->showLoadsOf(nullptr);
    }
    connectTo(nullptr);
    if (unlinkedByUser || !document.hasZoneFile())
        document.linkType.clear();
    m_design.fields.show();
}

// Returns whether this design has unsaved zones that the user can't see, because the loads window shows another design.
bool LoadsLink::hasHiddenUnsavedZones() const
{
    return m_design.LoadsHome && !serves() && hasUnsavedZones(m_design.document());
}

bool LoadsLink::mayClose(const std::function<SaveAnswer()> &askForDesign)
{
    m_declinedMissingFile.clear();
    rereadChangedZoneFile(); // otherwise the user would be asked to save zones that another design has saved already
    const QPointer<LoadsWindow> loads = m_design.LoadsHome;
    LoadsDocument *before = loads ? loads->servedDesign() : nullptr;
    if (hasHiddenUnsavedZones() && !claimWindowAfterPrompt())
        return false;
    const SaveAnswer answer = askForDesign();
    const bool may = answer == SaveAnswer::Saved
        || (answer != SaveAnswer::Cancelled && (!serves() || loads->PromptSaveZoneFile()));
    const bool own = before == &m_design.document();
    // For the questions, the loads window may have changed to this design's zones. If it showed another design before,
    // it shows that design again. Otherwise it shows its own document if this design closes, and this design's zones if
    // the design stays open.
    if (serves() && (may || (before && !own)))
        loads->showLoadsOf(own ? nullptr : before);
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
    if (!m_design.LoadsHome || (!serves() && (m_design.document().ZoneList.empty() || !claimWindowAfterPrompt())))
        return;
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
    if (m_design.LoadsHome && !serves() && m_design.document().ZoneList.empty())
        adoptLoadsFromWindow();
    activate();
    if (LoadsWindow *loads = window()) {
        loads->warnOfPumps();
        if (!m_design.simulates())
            loads->warnOfEditedMonths();
        if (!m_design.simulates() && m_design.document().seasonalFactor > 0)
            loads->warnOfMissingHours();
    } else {
        rateHeatPumps();
    }
}

// Opens a loads window or brings it forward. Returns null if there is no catalogue of heat pumps, because the window
// doesn't open without one.
static LoadsWindow *openLoadsWindow(const Shell &shell, bool averageBlock)
{
    shell.command(averageBlock ? "mnuAvgBlock" : "mnuZoneManage")->trigger();
    return qobject_cast<LoadsWindow *>(shell.window(averageBlock ? "frmAvgBlock" : "frmZoneManage"));
}

void LoadsLink::openAndLinkZoneFile()
{
    DesignDocument &document = m_design.document();
    if (document.linkType.isEmpty() && m_design.kind().linksByZoneFile && document.hasZoneFile())
        document.linkType = "frmZoneManage";
    if (document.linkType.isEmpty())
        return;
    const NamedFile zones = findZoneFileAndStorePlace(document);
    if (!zones) {
        message(GetResString(Text::LoadsFileNotFound) + "\n\n" + zoneFileName(document), QMessageBox::Information);
        return;
    }
    showNotice(zones);
    const bool itsOwn = isZoneFileOfDesign(document, zones.path);
    const bool ofAverageBlock = document.linkType == "frmAvgBlock";
    LoadsWindow *loads = openLoadsWindow(m_design.shell(), ofAverageBlock && !m_design.residential());
    if (!loads || !loads->clearOwnLoadsAfterPrompt())
        return;
    // The file is read into the window's own document first. If the file is damaged, the readable zones stay there.
    loads->showLoadsOf(nullptr);
    if (!loads->openZoneFile(zones.path))
        return;
    loads->document().ofAverageBlock = ofAverageBlock;
    // The design keeps its own temperatures, flow and series. The zone file may have other ones.
    const EnteringFluid conditions = document;
    const QString series = document.activeSeries;
    connectTo(loads);
    copyZonesFromWindow();
    if (!series.isEmpty())
        document.activeSeries = series;
    loads->InitializeHeatPumpLists();
    const bool savedForOthers = loads->applyDesignConditionsIfDifferent(conditions);
    loads->showAll();
    const auto calculated = [&document](const LoadsDocument &zones) { return wasCalculatedWith(document, zones); };
    // The design's results may belong to other heat pumps than those in the zone file. This happens if the pumps were
    // chosen for this design, but the zone file belongs to another design and wasn't changed. So the pumps are chosen
    // anew, and kept only if the results were calculated with them.
    if ((savedForOthers || usesFileOfAnotherDesign(document)) && !calculated(document))
        loads->updatePumpsIfAccepted(calculated);
    activate();
    if (!itsOwn)
        message(GetResString(Text::LoadsOfAnotherDesign).arg(document.designFileName()) + "\n\n" + zones.path,
                QMessageBox::Information);
}

SaveAnswer LoadsLink::checkZoneFile(const QString &newFile)
{
    LoadsWindow *loads = window();
    const LoadsDocument &document = m_design.document();
    const QString other = zoneFileFoundInstead(document, newFile);
    if (!loads || (!hasUnsavedZones(document) && other.isEmpty()))
        return SaveAnswer::NotSaved;
    const bool gone = isZoneFileMissing(document);
    // The path of the zone file, if this file is gone or if the design would open another file in its place next time.
    // If the user has already declined to save the zones again, the question is repeated only after the zones were
    // changed.
    const QString missing = gone || !other.isEmpty() ? zoneFileOf(document) : QString();
    if (!document.differsFromFile() && newFile.isEmpty() && missing == m_declinedMissingFile)
        return SaveAnswer::NotSaved;
    QString question = gone ? GetResString(Text::LoadsFileGone) + "  " : QString();
    if (other.isEmpty())
        question += GetResString(gone ? Text::SaveLoadsFirst : Text::SaveZoneFileFirst);
    else
        question += GetResString(Text::OtherLoadsThere) + "\n\n" + other;
    const auto answer =
        message(question, QMessageBox::NoIcon, QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel);
    if (answer == QMessageBox::No) {
        m_declinedMissingFile = missing;
        return SaveAnswer::NotSaved;
    }
    if (answer != QMessageBox::Yes || !loads->LOSaveCommand_Click(newFile, true)) {
        message(GetResString(Text::ProjectFileNotSaved), QMessageBox::Warning);
        return SaveAnswer::Cancelled;
    }
    return SaveAnswer::Saved;
}

void LoadsLink::rateHeatPumps()
{
    DesignDocument &document = m_design.document();
    if (LoadsWindow *loads = window())
        loads->showAll();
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
