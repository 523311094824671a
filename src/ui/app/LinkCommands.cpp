#include "LinkCommands.h"

#include "FileCommands.h"
#include "Korvane.h"

#include "core/base/Texts.h"
#include "ui/base/OptionDialog.h"
#include "ui/design/DesignWindow.h"
#include "ui/loads/LoadsWindow.h"

using modResource::GetResString;

// Returns the only design that is linked to this loads window. If `loads` is null, returns the only design without a
// link. Returns null if there is no such design or more than one.
static DesignWindow *onlyDesignLinkedTo(const Korvane &shell, const LoadsWindow *loads)
{
    DesignWindow *only = nullptr;
    for (DesignWindow *design : designWindows(shell)) {
        if (design->LoadsHome != loads)
            continue;
        if (only)
            return nullptr;
        only = design;
    }
    return only;
}

// Returns the design that the command Link applies to: the active design. If a loads window is active, returns the only
// design without a link. Returns null if the command can't be used.
static DesignWindow *designToLink(const Korvane &shell)
{
    if (qobject_cast<LoadsWindow *>(shell.active()))
        return onlyDesignLinkedTo(shell, nullptr);
    auto *design = qobject_cast<DesignWindow *>(shell.active());
    const bool loadsOpen = shell.window("frmAvgBlock") || shell.window("frmZoneManage");
    return design && loadsOpen && !design->LoadsHome ? design : nullptr;
}

// Returns the design that the command Unlink applies to: the active design. If a loads window is active, returns the
// design that it shows, provided that no other design is linked to the window. Returns null if the command can't be
// used.
static DesignWindow *designToUnlink(const Korvane &shell)
{
    if (auto *loads = qobject_cast<LoadsWindow *>(shell.active()))
        return loads->servedDesign() ? onlyDesignLinkedTo(shell, loads) : nullptr;
    auto *design = qobject_cast<DesignWindow *>(shell.active());
    if (!design)
        return nullptr;
    // A design can also have zones, or the name of a link, while no loads window is open. Unlink removes these, too.
    const bool hasLoads = !design->document().linkType.isEmpty() || !design->document().ZoneList.empty();
    return hasLoads ? design : nullptr;
}

static bool hasLoadsWithoutDesign(LoadsWindow &window)
{
    return !window.servedDesign() && std::ranges::any_of(window.document().ZoneList, [](const Zone &zone) {
        return designPeaks(zone) != Sides<double>{} || zone.hasMonths(cooling) || zone.hasMonths(heating);
    });
}

// Returns the loads window that Link proposes: the only one with loads that belong to no design yet, or else the one
// that was used last. Using a linked design counts as using its loads window.
static LoadsWindow *loadsToPropose(const Korvane &shell, LoadsWindow *blocks, LoadsWindow *zones)
{
    const bool blocksAreFree = hasLoadsWithoutDesign(*blocks), zonesAreFree = hasLoadsWithoutDesign(*zones);
    if (blocksAreFree != zonesAreFree)
        return blocksAreFree ? blocks : zones;
    for (ChildWindow *window : shell.windowsByUse()) {
        if (auto *loads = qobject_cast<LoadsWindow *>(window))
            return loads;
        if (auto *design = qobject_cast<DesignWindow *>(window); design && design->LoadsHome)
            return design->LoadsHome;
    }
    return nullptr; // is never reached, because both loads windows are open
}

// Returns the loads window to which a design will be linked. If both loads windows are open and none is active, asks
// the user. Returns null if the user cancelled.
static LoadsWindow *chooseLoadsToLink(const Korvane &shell)
{
    if (auto *loads = qobject_cast<LoadsWindow *>(shell.active()))
        return loads;
    auto *blocks = qobject_cast<LoadsWindow *>(shell.window("frmAvgBlock"));
    auto *zones = qobject_cast<LoadsWindow *>(shell.window("frmZoneManage"));
    if (!blocks || !zones)
        return zones ? zones : blocks;
    const std::optional<int> chosen = askOption(
        {.dialog = "frmLinkOptions", .option = "LinkOption", .title = Text::TypeOfLink,
         .section = Text::LinkModuleSelection,
         .texts = {GetResString(Text::AverageBlockLoads), GetResString(Text::ZoneManager)},
         .preselected = loadsToPropose(shell, blocks, zones) == blocks ? 0 : 1,
         .question = GetResString(Text::WhichLoadsModule), .usesSelectButton = true});
    if (!chosen)
        return nullptr;
    return *chosen == 0 ? blocks : zones;
}

void connectLinkCommands(Korvane &shell)
{
    // The commands only run while these conditions are true, so there is a design to link or unlink.
    shell.enableWhile({"mnuLink"}, [&shell] { return designToLink(shell) != nullptr; });
    shell.enableWhile({"mnuUnlink"}, [&shell] { return designToUnlink(shell) != nullptr; });
    shell.onCommand("mnuLink", [&shell] {
        if (LoadsWindow *loads = chooseLoadsToLink(shell))
            designToLink(shell)->link(loads);
    });
    shell.onCommand("mnuUnlink", [&shell] { designToUnlink(shell)->unlink(); });
}
