/*
 * Opens help pages from menus, from buttons in the windows and through HTMLHelp, and checks which
 * page appears and in which units. The tests mostly read a page with openedPage(), which also
 * closes it, so that the next call finds another page or none. One test also calculates the
 * example of the tutorial and compares the lengths with the text of its page.
 */
#include "support/OpenProgram.h"
#include "ui/base/Caption.h"
#include "ui/design/borehole/frmBHDesign.h"
#include "ui/help/HTMLHelp.h"
#include "ui/help/PageView.h"

#include <QAbstractButton>
#include <QMdiArea>
#include <QMdiSubWindow>

namespace {

class HelpCommands : public OpenProgram
{
protected:
    // Returns the file name of the help page that has just opened, and closes the page.
    QString openedPage()
    {
        ChildWindow *browser = korvane.window("frmBrowser");
        // The text goes back to the caller, whose comparison then fails and shows it, instead of a
        // crash on a null pointer.
        if (!browser)
            return "no browser";
        const QString name = child<PageView>(*browser, "brwWebBrowser").source().fileName();
        // A page that was loaded has a title of its own. If the title is just the file name, the
        // page counts as missing.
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

TEST_F(HelpCommands, ATableHasTheUnitsOfTheWindowThatAsksAndPassesThemOn)
{
    open("NewBorehole").setUnits(Units::Metric); // the Units menu still says English
    choose("mnuDesignerInformation"); // a window without units
    choose("SoilProperties");
    // The active window is now the soil table, so the metric units have to come from that page.
    choose("PipeProperties"); // while the first table is in front
    // The newer page is found first. Closing it leaves the older one for the second call.
    EXPECT_EQ(openedPage(), "PipeTablesMetric.html");
    EXPECT_EQ(openedPage(), "SoilTablesMetric.html");
}

TEST_F(HelpCommands, EveryQuestionMarkAndTableButtonOpensAPage)
{
    // The pages of each window are in alphabetical order, because the opened ones are sorted
    // before the comparison. A page is listed once for each button that leads to it, so
    // "SoilTables.html" stands twice for the trenches. The order of the rows matters as well:
    // "mnuEnergySlab" switches the setting, so the second "NewHorizontal" opens a slab with other
    // buttons.
    const struct {
        const char *command;
        QStringList pages;
    } windows[]{
        {"NewBorehole", {"FluidTables.html", "ModelingTimeinfo.htm", "PipeTables.html", "SoilTables.html"}},
        {"NewHorizontal",
         {"FluidTables.html", "PipeTables.html", "SoilTables.html", "SoilTables.html", "Trenchinfo.htm"}},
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
        if (pages.isEmpty()) // the command is a setting and opens no window
            continue;
        QStringList opened;
        // The search goes through all levels of children, so buttons on tabs that aren't in front
        // are clicked too.
        for (QAbstractButton *button : korvane.active()->findChildren<QAbstractButton *>()) {
            if (button->toolTip() == "?" || (button->text().startsWith("Check") && button->text().contains("Table"))) {
                button->click();
                // The page is read and closed at once. Otherwise a button that opens nothing could
                // pass with the page of the button before it.
                opened.append(openedPage());
            }
        }
        opened.sort();
        EXPECT_EQ(opened, pages) << command;
    }
}

TEST_F(HelpCommands, TheTutorialsStepsGiveTheLengthsThatItNames)
{
    choose("mnuZoneManage");
    const ChildWindow &zones = *korvane.active();
    click(zones, "LONewCommand");
    // The position of each load is the index of its box, from LOGainsText(0) to LOGainsText(7).
    const QStringList loads{"109", "143", "151", "65", "141", "106", "89", "74"};
    for (int box = 0; box < loads.size(); ++box)
        enter(zones, elementName("LOGainsText", box), loads[box]);
    enter(zones, "LOHoursText(0)", "1005");
    enter(zones, "LOHoursText(1)", "1083");
    enter(zones, "LODaysperWeekText", "5");
    click(zones, "LOAutoSelectCommand");

    choose("NewBorehole");
    choose("mnuLink");
    auto &window = dynamic_cast<frmBHDesign &>(*korvane.active());
    BoreholeDocument &design = window.document();
    applyFluidType(design.fluid, propyleneGlycol);
    // The freezing point is set after the fluid type and before the table is applied, so that
    // applyAntifreezeTable() finds both in place.
    design.fluid.freezePoint = 20;
    applyAntifreezeTable(design.fluid);
    design.groundTemperature = 56;
    design.soilConductivity = 1.37;
    design.soilDiffusivity = 0.91;
    design.patternRows = {4, 3};
    runCalculation(window);
    ASSERT_TRUE(window.resultsCurrent());

    choose("mnuTutorial");
    // The results are in inches and the page names whole feet. A length of 24000, for example,
    // would be looked for as 2000 ft.
    const QString lengths = QString("about %1 ft for cooling and %2 ft for heating")
                                .arg(qRound(design.results.totalLength[cooling] / 12))
                                .arg(qRound(design.results.totalLength[heating] / 12));
    EXPECT_TRUE(child<PageView>(*korvane.active(), "brwWebBrowser").toPlainText().contains(lengths))
        << qPrintable(lengths);
}

TEST_F(HelpCommands, HelpOnTopStaysAboveItsCallerAndClosesWithIt)
{
    choose("mnuDiffCalc");
    HTMLHelp help(korvane);
    help.CHMFile = "OnlineHelp/kvn.chm";
    help.CallingForm = korvane.active();
    // The caller is activated first, so it would be on top if nothing held the help above it. Qt
    // lists the stacking order from the bottom up, so the last window is the topmost.
    const auto topmost = [&] {
        korvane.activate(help.CallingForm);
        return korvane.findChild<QMdiArea *>()->subWindowList(QMdiArea::StackingOrder).last()->widget();
    };
    help.HHDisplayContents();
    EXPECT_EQ(topmost(), help.CallingForm);
    help.HHShowOnTop = true;
    // The contents are shown once more after the flag is set, and the help then stays above the
    // caller.
    help.HHDisplayContents();
    EXPECT_EQ(topmost(), help.HHWndHandle());
    help.CallingForm->parentWidget()->close();
    // Only the caller was closed, so an empty list shows that the help went with it.
    EXPECT_TRUE(korvane.windows().isEmpty());
}
