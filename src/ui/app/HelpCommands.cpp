/*
 * Connects the commands for tables, help and web pages to the shell, which shows the pages. The
 * units of a table page are looked up at each click, but the web addresses are read from the texts
 * once, while connecting, so the text library has to be loaded before.
 */
#include "HelpCommands.h"

#include "Korvane.h"

#include "core/base/Folders.h"
#include "core/base/Texts.h"
#include "ui/help/AboutBox.h"
#include "ui/help/HTMLHelp.h"

#include <QAction>

using modResource::GetResString;

void connectHelpCommands(Korvane &shell)
{
    shell.onCommand("FluidProperties", [&shell] { shell.openPage(shell.pageInUnits("FluidTables.html")); });
    shell.onCommand("PipeProperties", [&shell] { shell.openPage(shell.pageInUnits("PipeTables.html")); });
    shell.onCommand("SoilProperties", [&shell] { shell.openPage(shell.pageInUnits("SoilTables.html")); });
    shell.onCommand("Conversions", [&shell] { shell.openPage("ConversionTable.html"); });

    shell.onCommand("mnuHelp", [&shell] {
        HTMLHelp help(shell);
        help.CHMFile = programPath("OnlineHelp/kvn.chm");
        help.HHDisplayContents();
    });
    shell.onCommand("mnuAbout", [&shell] { AboutBox(&shell).exec(); });

    const std::pair<const char *, Text> addressed[]{{"mnuWebResources", Text::WebResourcesPage},
                                                    {"mnuOnlineForum", Text::OnlineForumAddress},
                                                    {"mnuTutorial", Text::TutorialPage}};
    for (const auto &[item, text] : addressed) {
        // A text of nothing but spaces is trimmed to an empty address, which hides the menu item.
        // So a language can do without such a page.
        const QString address = GetResString(text).trimmed();
        shell.onCommand(item, [&shell, address] { shell.openPage(address); });
        shell.command(item)->setVisible(!address.isEmpty());
    }
}
