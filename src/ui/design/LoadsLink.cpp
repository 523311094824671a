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
            // The design's file names the zone file at once. So the design opens with these zones next time, even if it
            // isn't saved itself. During Save As, the new design file is written later anyway.
            if (serves() && design == m_design.document().designFile)
                m_design.saveLink(avoidedChangedFile);
        });
        connect(loads, &LoadsWindow::catalogueRead, this, [this] {
            if (serves())
                return; // the loads window rates the zones itself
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

// Makes the loads window serve this design. First asks whether to save zones in that window that belong to no design.
// Returns false if the user cancels.
bool LoadsLink::claimWindow()
{
    if (!m_design.LoadsHome->clearOwnLoadsAfterPrompt())
        return false;
    m_design.LoadsHome->serve(&m_design.document());
    return true;
}

// Those in sight: what no design has leaves the window's own document, another design keeps its own.
void LoadsLink::copyZonesFromWindow()
{
    LoadsWindow *loads = m_design.LoadsHome;
    static_cast<Loads &>(m_design.document()) = loads->document();
    m_design.document().shownWarnings = {};
    if (loads->servedDesign())
        m_design.document().fromOtherDesign = true;
    else
        loads->InitializeVariables();
    loads->serve(&m_design.document());
}

// Temperatures and flow only where they were typed in a loads window, else the design has its own.
void LoadsLink::takeLoads()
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
    m_design.settle(); // otherwise an unfinished entry would hide the value that is used from now on
    loads->settle();
    m_design.document().ofAverageBlock = false;
    connectTo(loads);
    loads->InitializeHeatPumpLists();
    takeLoads();
    activate();
}

void LoadsLink::unlink()
{
    if (hasHiddenUnsavedZones() && !claimWindow())
        return;
    if (!m_design.LoadsHome) { // the zone file was missing, or the loads window was closed
        m_design.document().workingZoneFile.clear();
        m_design.document().workingFileCheck = false;
    }
    endLink(true);
}

// Removes the zones from the design. unlinkedByUser: the user has unlinked the design, so the loads window keeps them.
// Otherwise the loads window was closed. The design's file then keeps the link, and the design opens with its zones
// next time.
void LoadsLink::endLink(bool unlinkedByUser)
{
    DesignDocument &document = m_design.document();
    if (serves())
        m_design.LoadsHome->settle();
    LoadsDocument left = document;
    // The zones may have been opened by hand before a new design was linked. If this design never had a file, the zones
    // still belong to the file that they were opened from.
    const bool isVariant = left.fromOtherDesign || !left.designFile.isEmpty();
    left.fromOtherDesign = isVariant && usesFileOfAnotherDesign(left);
    m_design.removeZones();
    if (LoadsWindow *loads = window()) {
        if (unlinkedByUser)
            loads->keepUnlinkedLoads(left);
        loads->serve(nullptr);
    }
    connectTo(nullptr);
    if (unlinkedByUser || !document.workingFileCheck)
        document.linkType.clear();
    m_design.fields.show();
}

// Returns whether this design has unsaved zones while the loads window serves another design. Only the design's
// document has these zones.
bool LoadsLink::hasHiddenUnsavedZones() const
{
    return m_design.LoadsHome && !serves() && hasUnsavedZones(m_design.document());
}

bool LoadsLink::mayClose(const std::function<SaveAnswer()> &askForDesign)
{
    m_declinedMissingFile.clear();
    const QPointer<LoadsWindow> loads = m_design.LoadsHome;
    LoadsDocument *before = loads ? loads->servedDesign() : nullptr;
    if (hasHiddenUnsavedZones() && !claimWindow())
        return false;
    const SaveAnswer answer = askForDesign();
    const bool may = answer == SaveAnswer::Saved
        || (answer != SaveAnswer::Cancelled && (!serves() || loads->PromptSaveZoneFile()));
    const bool own = before == &m_design.document();
    // The loads window goes back to what it showed before the questions. If the design stays open, and the window
    // showed no other design before, it continues to show these zones.
    if (serves() && (may || (before && !own)))
        loads->serve(own ? nullptr : before);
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
    if (!mayClose || askedDesign == &m_design.document() || !hasHiddenUnsavedZones())
        return;
    m_design.LoadsHome->serve(&m_design.document());
    mayClose = m_design.LoadsHome->askBeforeClosing();
}

void LoadsLink::activate()
{
    if (!m_design.LoadsHome || (!serves() && (m_design.document().ZoneList.empty() || !claimWindow())))
        return;
    m_design.LoadsHome->setUnits(m_design.units());
    m_design.LoadsHome->flashTransfer();
    emit transferred();
}

void LoadsLink::rereadZoneFile()
{
    DesignDocument &document = m_design.document();
    if (m_design.LoadsHome)
        m_design.LoadsHome->rereadZoneFile(
            document, [&document](const LoadsDocument &zones) { return wasCalculatedWith(document, zones); });
}

void LoadsLink::prepareCalculation()
{
    if (m_design.LoadsHome && !serves() && m_design.document().ZoneList.empty())
        takeLoads();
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

void LoadsLink::openNamedZoneFile()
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
    showNotice(zones);
    const bool itsOwn = isZoneFileOfDesign(document, zones.path);
    document.ofAverageBlock = document.linkType == "frmAvgBlock";
    LoadsWindow *loads = openLoadsWindow(m_design.shell(), document.ofAverageBlock && !m_design.residential());
    if (!loads || !loads->clearOwnLoadsAfterPrompt())
        return;
    loads->serve(nullptr); // a damaged file leaves there what it still gives
    if (!loads->openZoneFile(zones.path))
        return;
    const EnteringFluid conditions = document; // they hold over those of the zone file, as does the series
    const QString series = document.activeSeries;
    connectTo(loads);
    copyZonesFromWindow();
    if (!series.isEmpty())
        document.activeSeries = series;
    loads->InitializeHeatPumpLists();
    const bool savedForOthers = loads->takeConditions(conditions);
    loads->showAll();
    const auto calculated = [&document](const LoadsDocument &zones) { return wasCalculatedWith(document, zones); };
    // Maybe with pumps that were chosen for this design and not saved, as the file belongs to another one.
    if ((savedForOthers || usesFileOfAnotherDesign(document)) && !calculated(document))
        loads->updatePumpsIf(calculated);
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
    // A file that the design won't find next time is as good as gone.
    const QString missing = gone || !other.isEmpty() ? zoneFileOf(document) : QString();
    if (!document.modified && newFile.isEmpty() && missing == m_declinedMissingFile)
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

void LoadsLink::ratePumpsAtReachedTemps()
{
    if (!m_design.document().fixedLengthMode)
        return;
    rateHeatPumps();
    if (LoadsWindow *loads = window())
        loads->warnOfPumps();
}
