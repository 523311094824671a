#include "Menus.h"

#include "core/base/Texts.h"
#include "ui/base/Caption.h"

#include <QMainWindow>
#include <QMenu>
#include <QMenuBar>
#include <QToolBar>

using modResource::GetResString;

struct Item {
    int level;             // 0 stands on the menu bar; an item with deeper ones behind it is their menu
    const char *name = ""; // none: a separator
    int caption = 0;
    const char *keys = "";
    int secondWord = 0;
    const char *fixedCaption = "";
};

static const Item menuTree[] = {
    {0, "File", 1002},
    {1, "NewBorehole", 1003},
    {1, "NewHorizontal", 1025},
    {1, "NewSurfaceWater", 1004},
    {1, "mnuFinance", 1026},
    {1, "mnuThermalConductivity", 1027},
    {1, "mnuPiping", 1029},
    {1, "mnuFileOpen", 1005, "Ctrl+O"},
    {1},
    {1, "mnuFileSave", 1007, "Ctrl+S"},
    {1, "mnuFileSaveAs", 1008, "Ctrl+A"},
    {1},
    {1, "mnuExportFile", 6541},
    {2, "mnuFileExportIDF", 6504},
    {2, "mnuExportAPS", 6542},
    {2, "mnuExportAutoCadGrid", 6577},
    {3, "mnuACenglishUnits", 1016, "", 1014},
    {4, "mnuExportACGFeet", 6578},
    {4, "mnuExportACGInches", 6579},
    {3, "mnuACmetricUnits", 1015, "", 1014},
    {4, "mnuExportACGMeters", 6580},
    {4, "mnuExportACGcentimeters", 6581},
    {1},
    {1, "mnuFilePrint", 1010, "Ctrl+P"},
    {1},
    {1, "mnuFileExit", 1011, "Ctrl+Q"},

    {0, "mnuView", 1040},
    {1, "mnuShowToolbar", 1039},
    {1, "mnuCommercial", 0, "", 0, "Commercial"},
    {1, "mnuResidential", 0, "", 0, "Residential"},

    {0, "mnuLoads", 2009},
    {1, "mnuAvgBlock", 1030},
    {1, "mnuZoneManage", 1031, "Ctrl+M"},
    {1},
    {1, "mnuLink", 1034},
    {1, "mnuUnlink", 1032},
    {1},
    {1, "mnuMonthlyLoadsImport", 1501},

    {0, "mnuHeatPumps", 1012},
    {1, "EditAdd", 1013},

    {0, "mnuTools", 1036},
    {1, "mnuDiffCalc", 1037},
    {1, "mnuEqvHours", 1038},
    {1, "mnuPumpPowerCalc", 5155},
    {1, "mnuGraphData", 6501},
    {1, "mnuGridBuilder", 14200},

    {0, "mnuUnits", 1014},
    {1, "Metric", 1015},
    {1, "English", 1016},

    {0, "Tables", 1017},
    {1, "FluidProperties", 1018},
    {1, "SoilProperties", 1020},
    {1, "PipeProperties", 1019},
    {1, "Conversions", 1021},

    {0, "mnuSettings", 12900},
    {1, "mnuDesignerInformation", 12901},
    {1},
    {1, "mnuIncludeDesignerDetailsInProjects", 12902},
    {1, "mnuUseCustomReportLogo", 12903},
    {1},
    {1, "mnuEnergyPile", 14400},
    {1, "mnuEnergySlab", 14430},

    {0, "Window", 1024},

    {0, "Help", 1022},
    {1, "mnuHelp", 1022},
    {1, "mnuAbout", 1023},
    {1},
    {1, "mnuWebResources", 9063},
    {1, "mnuOnlineForum", 6732},
    {1},
    {1, "mnuTutorial", 1028},
};

struct Button {
    int position; // a gap before it shows as a separator
    const char *command, *icon;
    int tip;
};

static const Button toolbarButtons[] = {
    {2, "mnuFileOpen", "open", 1006},
    {3, "mnuFileSave", "save", 1009},
    {4, "mnuFilePrint", "print", 1010},
    {6, "NewBorehole", "borehole", 1003},
    {7, "NewHorizontal", "horizontal", 1025},
    {8, "NewSurfaceWater", "surface-water", 1004},
    {10, "mnuAvgBlock", "block-loads", 1030},
    {11, "mnuZoneManage", "zones", 1031},
    {12, "mnuLink", "link", 1035},
    {13, "mnuUnlink", "unlink", 1033},
    {15, "EditAdd", "heat-pumps", 1013},
    {17, "", "units", 1015},
    {19, "mnuPiping", "piping", 1029},
    {20, "mnuFinance", "finance", 1026},
    {22, "mnuThermalConductivity", "conductivity", 1027},
    {25, "mnuGridBuilder", "grid-builder", 6752},
};

Menus::Menus(QMainWindow &window)
{
    QList<QMenu *> open; // the menu of each level
    for (const Item *item = std::begin(menuTree); item != std::end(menuTree); ++item) {
        open.resize(item->level);
        if (!*item->name) {
            open.last()->addSeparator();
            continue;
        }
        QString caption = item->caption ? GetResString(item->caption) : item->fixedCaption;
        if (item->secondWord)
            caption += ' ' + GetResString(item->secondWord);
        caption.replace('&', "&&");

        const Item *next = item + 1;
        QAction *action;
        if (item->level == 0 || (next != std::end(menuTree) && next->level > item->level)) {
            QMenu *menu = item->level ? open.last()->addMenu(caption) : window.menuBar()->addMenu(caption);
            open.append(menu);
            action = menu->menuAction();
        } else {
            action = open.last()->addAction(caption);
            action->setShortcut(QKeySequence(item->keys));
            action->setEnabled(false);
        }
        action->setObjectName(item->name);
        items[item->name] = action;
    }

    toolbar = window.addToolBar(GetResString(1036)); // Tools
    toolbar->setObjectName("tbrMain");
    toolbar->setMovable(false);
    toolbar->setIconSize({24, 24});
    toolbar->setContextMenuPolicy(Qt::PreventContextMenu);
    int last = 0;
    for (const Button &button : toolbarButtons) {
        if (last && button.position > last + 1)
            toolbar->addSeparator();
        last = button.position;
        QAction *made = toolbar->addAction(QIcon(QString(":/icons/%1.svg").arg(button.icon)), GetResString(button.tip));
        made->setObjectName(element("tbrMain", button.position));
        buttons[button.position] = made;
        if (QAction *command = items.value(button.command)) {
            const auto follow = [made, command] { made->setEnabled(command->isEnabled()); };
            follow();
            QObject::connect(command, &QAction::enabledChanged, made, follow);
            QObject::connect(made, &QAction::triggered, command, &QAction::trigger);
        }
    }
    buttons[17]->setText(GetResString(1015) + " - " + GetResString(1016)); // Metric - English
}

void Menus::showButtons(std::initializer_list<int> positions, bool on)
{
    for (const int position : positions)
        buttons[position]->setVisible(on);
    bool group = false; // a separator stands only behind a group that shows
    for (QAction *action : toolbar->actions()) {
        if (action->isSeparator())
            action->setVisible(std::exchange(group, false));
        else
            group |= action->isVisible();
    }
}
