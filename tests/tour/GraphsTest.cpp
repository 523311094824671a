/*
 * Calculates a borehole design with hourly loads and visits the graphs, comparisons and reports
 * that come from it. The fixture takes the loads of a simulated office through a CSV file into a
 * block, and links a new design to this block. The tests then choose a time mode, calculate, and
 * open the views of the results. As each view comes to the front, the design is activated again
 * before its next button is pressed.
 */
#include "Tour.h"

#include "bench/SimulatedOffice.h"
#include "core/base/LineFile.h"
#include "support/Reports.h"
#include "ui/base/ChildWindow.h"
#include "ui/graphs/GraphOptions.h"

#include <QAction>
#include <QComboBox>

// Makes a borehole design for an office with hourly loads. Its tests visit the graphs and reports with the results.
class ResultsTour : public Tour
{
protected:
    ResultsTour()
    {
        const SimulatedOffice office(1, TimeMode::Hourly);
        QStringList hours{"Cooling (kBtu),Heating (kBtu)"};
        // Side 0 is cooling and side 1 is heating, in the order of the header. Each hour becomes
        // one line.
        for (const Sides<double> &load : office.document.ZoneList[0].hourlyLoads)
            hours.append(QString("%1,%2").arg(load[0]).arg(load[1]));
        writeFile(folder.path("Office.csv"), encodeLines(hours));
        command("mnuAvgBlock");
        click(*korvane.active(), "LONewCommand");
        dialogs.file(folder.path("Office.csv"));
        click(*korvane.active(), "LOImportCommand");
        click(*korvane.active(), "LOSelectCommand");
        enter(*korvane.active(), "LONumberOfUnitsText(1)", "5");
        click(*korvane.active(), "LOSelectPumpCommand");

        command("NewBorehole");
        design = korvane.active();
        // The block and the design both have to exist by now, since this command links them.
        korvane.command("mnuLink")->trigger();
        enter(*design, "PAPatternRowsText(2)", "4");
        enter(*design, "PAPatternRowsText(3)", "2");
    }

    void press(const QString &button, bool asksFirst = false)
    {
        // The answer is given before the button is pressed, because the question appears while the
        // press is still being handled.
        if (asksFirst)
            dialogs.anyMessage(QMessageBox::Yes);
        korvane.activate(design);
        runCalculation(*design, button);
    }

    ChildWindow *design;
};

TEST_F(ResultsTour, EveryDesignMode)
{
    auto &modes = child<QComboBox>(*design, "CATimeModeCbox(1)");
    for (const int mode : {0, 1, 2}) {
        const QString name = modes.itemText(mode).toLower();
        pickEntry(*design, "CATimeModeCbox(1)", mode);
        press("CACalculateCommand(1)");
        for (const char *units : {"English", "Metric"}) {
            const QString view = name + (units == QString("Metric") ? " metric" : "");
            korvane.activate(design);
            korvane.command(units)->trigger();
            see(*design, "frmBHDesign calculated " + view);
            press("CATimeNewGraphCommand(1)");
            ChildWindow *graph = korvane.active();
            // Only switches series in the modes that are simulated: none in mode 0, the series 2,
            // 3, 4, 6 and 7 in mode 1, and all seven of the list in mode 2.
            for (const int series : {0, 1, 2, 3, 4, 6, 7})
                if (mode == 2 || (mode == 1 && series > 1))
                    click(*graph, QString("GRGraphCheck(%1)").arg(series));
            see(*graph, "frmEcGraph2D " + view);
            press("GMapButton");
            see(*korvane.active(), "frmEcGraph3DForm " + view);
            if (mode == 2) {
                press("CARecallLast", true);
                // The first time, the window is opened. The second time, it comes to the front.
                EXPECT_EQ(korvane.active()->objectName(), "frmCompareResults");
                // Leaves out the name of the mode: "monthly metric" without its first 7 characters
                // is " metric", and in English units nothing remains.
                see(*korvane.active(), "frmCompareResults" + view.mid(name.size()));
                click(*korvane.active(), "cmdPrint");
                seeReport(units);
            }
        }
        // The next mode is then calculated in English units, as the first one was.
        korvane.activate(design);
        korvane.command("English")->trigger();
    }
}

TEST_F(ResultsTour, ReportsOfSimulations)
{
    auto &modes = child<QComboBox>(*design, "CATimeModeCbox(1)");
    for (const int mode : {1, 2}) {
        pickEntry(*design, "CATimeModeCbox(1)", mode);
        press("CACalculateCommand(1)");
        korvane.activate(design);
        // Each mode is printed in one system of units, so both systems are covered with 2 x 6 = 12
        // reports.
        korvane.command(mode == 1 ? "English" : "Metric")->trigger();
        for (int form = 0; form < 6; ++form) {
            printDesign(korvane, dialogs, form);
            seeReport(modes.currentText().toLower());
        }
    }
    // The last round above chose Metric and nothing has changed it since, so these reports follow
    // that choice.
    for (const int form : {0, 1, 3}) {
        printZones(*korvane.window("frmAvgBlock"), dialogs, form);
        seeReport("block");
    }
}

// Needs no results, so it uses Tour itself and is spared the calculations and imports of the
// fixture above.
TEST_F(Tour, GraphOptions)
{
    dialog("frmGraph2DSelectOptions", [] { Graph2DOptions(); });
    dialog("frmGraph2DPrintOptions", [] { Graph2DPrintOptions(); });
}
