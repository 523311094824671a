/*
 * Builds the menu bar and the toolbar from two static tables and keeps their enabled states in
 * step. The menus must be built first, because a toolbar button looks up the menu action of the
 * same name, follows its enabled state and triggers it on a click. Both sets of actions are stored
 * by command name, which is also how buttons are later shown or hidden.
 */
#include "Menus.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"

#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>
#include <QToolBar>

using modResource::GetResString;

// One row of the flat menu table. Nesting follows from the level and the order of the rows alone,
// so moving a row can change its parent or turn its neighbour into a submenu.
struct Item {
    // How deep the item lies in the menus: 0 for the menu bar itself. An item is a submenu if the next item has a
    // higher level.
    int level;
    const char *name = ""; // an item without a name is a separator
    Text caption = noText;
    // The shortcut, which is used for commands but ignored for submenus.
    const char *keys = "";
    // Is added to the caption after a space, as in Text::English followed by Text::Units.
    Text secondWord = noText;
    const char *fixedCaption = ""; // in place of `caption`, for words that are the same in all languages
};

// From one row to the next, the level may rise by one at most, and only after a named row, because
// addMenus() needs an open menu for each lower level. Separators need level 1 or more. Names must
// be unique, since a later row would replace an earlier one in the lookup by name.
static const Item menuTree[] = {
    {0, "File", Text::FileMenu},
    {1, "NewBorehole", Text::NewBorehole},
    {1, "NewHorizontal", Text::NewHorizontal},
    {1, "NewSurfaceWater", Text::NewSurfaceWater},
    {1, "mnuFinance", Text::NewFinance},
    {1, "mnuThermalConductivity", Text::NewThermalConductivity},
    {1, "mnuPiping", Text::NewPiping},
    {1, "mnuFileOpen", Text::Open, "Ctrl+O"},
    {1},
    {1, "mnuFileSave", Text::Save, "Ctrl+S"},
    {1, "mnuFileSaveAs", Text::SaveAs, "Ctrl+A"},
    {1},
    {1, "mnuExportFile", Text::ExportFile},
    {2, "mnuFileExportIDF", Text::ExportIDF},
    {2, "mnuExportAPS", Text::ExportAPS},
    {2, "mnuExportAutoCadGrid", Text::GridFileToAutoCad},
    {3, "mnuACenglishUnits", Text::English, "", Text::Units},
    {4, "mnuExportACGFeet", Text::Feet},
    {4, "mnuExportACGInches", Text::Inches},
    {3, "mnuACmetricUnits", Text::Metric, "", Text::Units},
    {4, "mnuExportACGMeters", Text::Meters},
    {4, "mnuExportACGcentimeters", Text::Centimeters},
    {1},
    {1, "mnuFilePrint", Text::Print, "Ctrl+P"},
    {1},
    {1, "mnuFileExit", Text::Exit, "Ctrl+Q"},

    {0, "mnuView", Text::View},
    {1, "mnuShowToolbar", Text::ShowToolbar},
    {1, "mnuCommercial", noText, "", noText, "Commercial"},
    {1, "mnuResidential", noText, "", noText, "Residential"},

    {0, "mnuLoads", Text::Loads},
    {1, "mnuAvgBlock", Text::AverageBlockLoads},
    {1, "mnuZoneManage", Text::ZoneManager, "Ctrl+M"},
    {1},
    {1, "mnuLink", Text::Link},
    {1, "mnuUnlink", Text::Unlink},
    {1},
    {1, "mnuMonthlyLoadsImport", Text::ImportLoads},

    {0, "mnuHeatPumps", Text::HeatPumpsMenu},
    {1, "EditAdd", Text::EditAddPumps},

    {0, "mnuTools", Text::Tools},
    {1, "mnuDiffCalc", Text::DiffusivityCalculator},
    {1, "mnuEqvHours", Text::EquivalentHoursCalculator},
    {1, "mnuPumpPowerCalc", Text::PumpPowerCalculator},
    {1, "mnuGraphData", Text::GraphData},
    {1, "mnuGridBuilder", Text::GridBuilder},

    {0, "mnuUnits", Text::Units},
    {1, "Metric", Text::Metric},
    {1, "English", Text::English},

    {0, "Tables", Text::Tables},
    {1, "FluidProperties", Text::FluidProperties},
    {1, "SoilProperties", Text::SoilProperties},
    {1, "PipeProperties", Text::PipeProperties},
    {1, "Conversions", Text::Conversions},

    {0, "mnuSettings", Text::Settings},
    {1, "mnuDesignerInformation", Text::DesignerInformation},
    {1},
    {1, "mnuIncludeDesignerDetailsInProjects", Text::IncludeDesignerDetails},
    {1, "mnuUseCustomReportLogo", Text::UseCustomReportLogo},
    {1},
    {1, "mnuEnergyPile", Text::EnergyPileDesignProject},
    {1, "mnuEnergySlab", Text::EnergySlabDesignProject},

    {0, "Window", Text::Window},

    {0, "Help", Text::Help},
    {1, "mnuHelp", Text::Help},
    {1, "mnuAbout", Text::About},
    {1},
    {1, "mnuWebResources", Text::WebResources},
    {1, "mnuOnlineForum", Text::OnlineForum},
    {1},
    {1, "mnuTutorial", Text::Tutorial},
};

struct Button {
    const char *command = ""; // a button without a command is a separator
    // The file name of an SVG icon in the resources, without its extension.
    const char *icon = "";
    Text tip = noText;
    // Follows the first tip after a dash.
    Text secondTip = noText;
};

// Apart from Menus::otherUnits, each command must be spelled as in menuTree. A misspelled name
// still compiles, but its button would be enabled and do nothing. The separators also mark the
// groups that showButtons() works with.
static const Button toolbarButtons[] = {
    {"mnuFileOpen", "open", Text::OpenProject},
    {"mnuFileSave", "save", Text::SaveProject},
    {"mnuFilePrint", "print", Text::Print},
    {},
    {"NewBorehole", "borehole", Text::NewBorehole},
    {"NewHorizontal", "horizontal", Text::NewHorizontal},
    {"NewSurfaceWater", "surface-water", Text::NewSurfaceWater},
    {},
    {"mnuAvgBlock", "block-loads", Text::AverageBlockLoads},
    {"mnuZoneManage", "zones", Text::ZoneManager},
    {"mnuLink", "link", Text::LinkToLoads},
    {"mnuUnlink", "unlink", Text::UnlinkFromLoads},
    {},
    {"EditAdd", "heat-pumps", Text::EditAddPumps},
    {},
    {Menus::otherUnits, "units", Text::Metric, Text::English},
    {},
    {"mnuPiping", "piping", Text::NewPiping},
    {"mnuFinance", "finance", Text::NewFinance},
    {},
    {"mnuThermalConductivity", "conductivity", Text::NewThermalConductivity},
    {},
    {"mnuGridBuilder", "grid-builder", Text::NewGridBuilder},
};

Menus::Menus(QMainWindow &window)
{
    addMenus(window);
    addToolbar(window);
}

void Menus::addMenus(QMainWindow &window)
{
    // The menus that lead to the item that is being added: first the one in the menu bar, last the innermost submenu.
    QList<QMenu *> open;
    for (const Item *item = std::begin(menuTree); item != std::end(menuTree); ++item) {
        // Closes the menus that the previous rows opened at this level or deeper. After
        // mnuExportACGcentimeters four menus are open, and the separator of level 1 that follows
        // cuts the list back to File alone.
        open.resize(item->level);
        const bool isSeparator = *item->name == '\0';
        if (isSeparator) {
            open.last()->addSeparator();
            continue;
        }
        QString caption = item->caption != noText ? GetResString(item->caption) : item->fixedCaption;
        if (item->secondWord != noText)
            caption += ' ' + GetResString(item->secondWord);
        // Qt takes a single ampersand in a caption as the mark of an access key, and a doubled one
        // as the character itself. This must come after both words are joined, so that it covers
        // the whole caption.
        caption.replace('&', "&&");

        const Item *next = item + 1;
        // Level 0 is a menu even without rows below it, as with Window. The check for the end of
        // the table must come before the next row is read.
        const bool isMenu = item->level == 0 || (next != std::end(menuTree) && next->level > item->level);
        QAction *action;
        if (isMenu) {
            QMenu *menu = item->level ? open.last()->addMenu(caption) : window.menuBar()->addMenu(caption);
            open.append(menu);
            // A submenu is stored through its own action, so it can be looked up by name like a
            // command. It stays enabled, unlike the commands below.
            action = menu->menuAction();
        } else {
            action = open.last()->addAction(caption);
            action->setShortcut(QKeySequence(item->keys));
            action->setEnabled(false); // until Korvane::onCommand() sets what the command does
        }
        action->setObjectName(item->name);
        items[item->name] = action;
    }
}

void Menus::addToolbar(QMainWindow &window)
{
    toolbar = window.addToolBar(GetResString(Text::Tools));
    toolbar->setObjectName("tbrMain");
    toolbar->setMovable(false);
    toolbar->setIconSize({24, 24});
    // Otherwise a right click would go on to the main window, whose standard context menu lets the
    // user hide toolbars.
    toolbar->setContextMenuPolicy(Qt::PreventContextMenu);
    for (const Button &button : toolbarButtons) {
        if (!*button.command) {
            toolbar->addSeparator();
            continue;
        }
        QString tip = GetResString(button.tip);
        if (button.secondTip != noText)
            tip += " - " + GetResString(button.secondTip);
        QAction *made = toolbar->addAction(QIcon(QString(":/icons/%1.svg").arg(button.icon)), tip);
        made->setObjectName(QString("tbrMain(%1)").arg(button.command));
        buttons[button.command] = made;
        QAction *command = items.value(button.command);
        if (!command) // the button otherUnits has no menu item
            continue;
        // The signal below reports later changes only, so the present state has to be copied once.
        // At this point the commands are still disabled, and their buttons start out the same way.
        made->setEnabled(command->isEnabled());
        QObject::connect(command, &QAction::enabledChanged, made, &QAction::setEnabled);
        // The button runs the menu action instead of having work of its own, so what is set for
        // the command applies to both.
        QObject::connect(made, &QAction::triggered, command, &QAction::trigger);
    }
}

// Shows or hides the buttons of these commands, then works out all separators anew from the
// buttons that are visible now. Each name must belong to a toolbar button, because the result of
// the lookup is used unchecked.
void Menus::showButtons(const QStringList &commands, bool on)
{
    for (const QString &command : commands)
        buttons[command]->setVisible(on);
    // A separator is shown only after a group with at least one visible button.
    bool groupIsVisible = false;
    // If mnuPiping and mnuFinance are hidden, the separator before them stays, because the units
    // button precedes it. The one after them disappears, as no visible button has come since, so
    // one line remains before mnuThermalConductivity.
    for (QAction *action : toolbar->actions()) {
        if (action->isSeparator()) {
            action->setVisible(groupIsVisible);
            groupIsVisible = false;
        } else if (action->isVisible()) {
            groupIsVisible = true;
        }
    }
}
