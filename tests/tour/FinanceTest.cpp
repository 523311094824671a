/*
 * Visits the finance window with its tabs, graphs, reports and dialogs. Each test starts with a
 * new window in which the fixture has opened the example project. The tests keep using the
 * fixture's pointer to it, because graphs and designs that they open become the active window.
 */
#include "Tour.h"

#include "support/Reports.h"
#include "ui/base/ChildWindow.h"

class FinanceTour : public Tour
{
protected:
    FinanceTour()
    {
        command("mnuFinance");
        finance = korvane.active();
        // The file name has to be ready before the click that asks for it.
        dialogs.file(folder.path("finance/Harbour Office.fin"));
        click(*finance, "FIOpenCommand");
    }

    ChildWindow *finance;
};

TEST_F(FinanceTour, TabsAndGraphs)
{
    seeAllTabsInBothUnits("Harbour Office");
    click(*finance, "finGraphCommand");
    for (int type = 0; type < 4; ++type) {
        click(*korvane.active(), QString("optGraphType(%1)").arg(type));
        see(*korvane.active(), QString("frmEcGraphFinance %1").arg(type));
    }
}

TEST_F(FinanceTour, LongestNamesAndFigures)
{
    enter(*finance, "txtYears", "999");
    for (int steps = 0; steps < 2; ++steps)
        QTest::keyClick(&child(*finance, "updCurrentSystem(1)"), Qt::Key_Up);
    see(*finance, "frmFinance 999 years");
    // Prices of countries whose money has small units
    for (const char *price : {"txtEmissions(1)", "txtSubsurfaceCosts(0)", "txtEquipmentCosts(0)",
                              "txtEquipmentCosts(1)", "txtEquipmentCosts(4)"}) {
        // The prices are on different tabs, so the right one is opened before typing.
        turnTo(*finance, price);
        enter(*finance, price, "1234567");
    }
    see(*finance, "frmFinance large prices");
}

TEST_F(FinanceTour, Reports)
{
    for (int form = 0; form < 5; ++form) {
        // Each click on the print button asks for the form again, so the choice is given anew in
        // every round.
        chooseForm(dialogs, "frmFinanceOptions", elementName("FIPrintOption", form));
        click(*finance, "FIPrintCommand");
        seeReport();
    }
}

TEST_F(FinanceTour, Dialogs)
{
    // Here the dialog itself is to be seen, so the click that opens it is passed on as a function
    // and no option is chosen.
    dialog("frmFinanceOptions", [this] { click(*finance, "FIPrintCommand"); });
    openDesign("Harbour Office");
    dialog("frmFinanceImport", [this] { click(*finance, "btnFinanceImport"); });
}
