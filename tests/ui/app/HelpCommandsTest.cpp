#include "OpenProgram.h"

#include "ui/base/ChildWindow.h"
#include "ui/help/PageView.h"

#include <QAbstractButton>

namespace {

class HelpCommands : public OpenProgram
{
protected:
    // The name of the page that has just opened, which is then closed.
    QString openedPage()
    {
        ChildWindow *browser = korvane.window("frmBrowser");
        if (!browser)
            return "no browser";
        const QString name = child<PageView>(*browser, "brwWebBrowser").source().fileName();
        EXPECT_NE(browser->windowTitle(), name) << "the page is missing";
        browser->parentWidget()->close();
        return name;
    }
};

}

TEST_F(HelpCommands, TheMenusOpenTheirPagesInTheUnitsOfTheMenu)
{
    choose("Metric");
    const std::pair<const char *, const char *> pages[]{
        {"FluidProperties", "FluidTablesMetric.html"}, {"PipeProperties", "PipeTablesMetric.html"},
        {"SoilProperties", "SoilTablesMetric.html"},   {"Conversions", "ConversionTable.html"},
        {"mnuWebResources", "Resources.html"},         {"mnuTutorial", "Tutorial.html"}};
    for (const auto &[item, page] : pages) {
        choose(item);
        EXPECT_EQ(openedPage(), page);
    }
    EXPECT_FALSE(korvane.command("mnuOnlineForum")->isVisible());
}

TEST_F(HelpCommands, EveryQuestionMarkAndTableButtonOpensAPage)
{
    const struct {
        const char *command;
        QStringList pages;
    } windows[]{
        {"NewBorehole", {"FluidTables.html", "ModelingTimeinfo.htm", "PipeTables.html", "SoilTables.html"}},
        {"NewHorizontal", {"FluidTables.html", "PipeTables.html", "SoilTables.html", "SoilTables.html", "Trenchinfo.htm"}},
        {"NewSurfaceWater", {"FluidTables.html", "SoilTables.html"}},
        {"mnuEnergySlab", {}},
        {"NewHorizontal", {"EnergySlabInfo.htm", "FluidTables.html", "PipeTables.html", "SoilTables.html"}},
        {"mnuZoneManage", {"RunTimeHelp.html"}},
        {"mnuDiffCalc", {"SoilTables.html"}},
        {"mnuPiping", {"FluidTables.html"}},
        {"mnuFinance", {"C02EmissionsRates.htm", "WaterUsageRates.htm"}},
        {"mnuThermalConductivity", {"SoilTables.html"}},
    };
    for (const auto &[command, pages] : windows) {
        choose(command);
        if (pages.isEmpty()) // a setting
            continue;
        QStringList opened;
        for (QAbstractButton *button : korvane.active()->findChildren<QAbstractButton *>()) {
            if (button->toolTip() == "?" || (button->text().startsWith("Check") && button->text().contains("Table"))) {
                button->click();
                opened.append(openedPage());
            }
        }
        opened.sort();
        EXPECT_EQ(opened, pages) << command;
    }
}
