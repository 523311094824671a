#include "LinkCommands.h"

#include "FileCommands.h"
#include "Korvane.h"

#include "core/base/Texts.h"
#include "ui/base/OptionDialog.h"
#include "ui/design/DesignWindow.h"
#include "ui/loads/LoadsWindow.h"

using modResource::GetResString;

// The one design that is linked to the loads window, or to none; null when there are several or none.
static DesignWindow *onlyDesign(const Korvane &shell, const LoadsWindow *loads)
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

// The active design; from a loads window the single one that is not linked yet.
static DesignWindow *designToLink(const Korvane &shell)
{
    if (qobject_cast<LoadsWindow *>(shell.active()))
        return onlyDesign(shell, nullptr);
    auto *design = qobject_cast<DesignWindow *>(shell.active());
    const bool loadsOpen = shell.window("frmAvgBlock") || shell.window("frmZoneManage");
    return design && loadsOpen && !design->LoadsHome ? design : nullptr;
}

// The active design; from a loads window the single one linked to it.
static DesignWindow *designToUnlink(const Korvane &shell)
{
    if (auto *loads = qobject_cast<LoadsWindow *>(shell.active()))
        return onlyDesign(shell, loads);
    auto *design = qobject_cast<DesignWindow *>(shell.active());
    const bool hasLoads = design && (!design->document().linkType.isEmpty() || !design->document().ZoneList.empty());
    return hasLoads ? design : nullptr;
}

static LoadsWindow *loadsToLink(const Korvane &shell)
{
    if (auto *loads = qobject_cast<LoadsWindow *>(shell.active()))
        return loads;
    ChildWindow *blocks = shell.window("frmAvgBlock"), *zones = shell.window("frmZoneManage");
    if (blocks && zones) {
        static int last = 0;
        const std::optional<int> chosen = askOption(
            {.dialog = "frmLinkOptions", .option = "LinkOption", .title = Text::TypeOfLink,
             .section = Text::LinkModuleSelection,
             .texts = {GetResString(Text::AverageBlockLoads), GetResString(Text::ZoneManager)}, .preselected = last,
             .question = GetResString(Text::WhichLoadsModule), .bySelect = true});
        if (!chosen)
            return nullptr;
        last = *chosen;
        return qobject_cast<LoadsWindow *>(last == 0 ? blocks : zones);
    }
    return qobject_cast<LoadsWindow *>(zones ? zones : blocks);
}

void addLinkCommands(Korvane &shell)
{
    shell.on("mnuLink", [&shell] {
        if (LoadsWindow *loads = loadsToLink(shell))
            designToLink(shell)->link(loads);
    });
    shell.on("mnuUnlink", [&shell] { designToUnlink(shell)->unlink(); });
    shell.enableWhile({"mnuLink"}, [&shell] { return designToLink(shell) != nullptr; });
    shell.enableWhile({"mnuUnlink"}, [&shell] { return designToUnlink(shell) != nullptr; });
}
