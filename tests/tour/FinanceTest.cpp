#include "Tour.h"

#include "ui/finance/frmFinance.h"

class FinanceTour : public Tour
{
protected:
    FinanceTour()
    {
        command("mnuFinance");
        finance = korvane.active();
        dialogs.file(folder.path("finance/Harbour Office.fin"));
        click(*finance, "FIOpenCommand");
    }

    ChildWindow *finance;
};

TEST_F(FinanceTour, TabsAndGraphs)
{
    see("Harbour Office");
    click(*finance, "finGraphCommand");
    for (int type = 0; type < 4; ++type) {
        click(*korvane.active(), QString("optGraphType(%1)").arg(type));
        see(*korvane.active(), QString("frmEcGraphFinance %1").arg(type));
    }
}

TEST_F(FinanceTour, Dialogs)
{
    dialog("frmFinanceOptions", [this] { click(*finance, "FIPrintCommand"); });
    openDesign("Harbour Office.kvn");
    dialog("frmFinanceImport", [this] { click(*finance, "btnFinanceImport"); });
}
