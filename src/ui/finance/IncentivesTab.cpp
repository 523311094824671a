#include "FinanceTabs.h"
#include "InputRows.h"

#include "ui/base/Style.h"

// Adds the boxes for the two tax credits, of which only one can be used. Typing one credit sets the other to 0. The
// other box then looks grey, but the user can still type into it.
static void addTaxCredits(frmFinance &window, PageColumn *column)
{
    TaxIncentives &tax = window.document.taxData;
    InputRows credits(window.fields, column, {}, Text::TaxIncentives);
    const auto addCredit = [&](const QString &name, const auto &input, double &otherCredit) {
        const double &credit = tax.*input.member;
        const Row row = credits.input(name, input, tax).fitWidthTo(largeAmount).onFinished([&credit, &otherCredit] {
            if (credit != 0)
                otherCredit = 0;
        });
        window.fields.onShow([box = row.as<QWidget>(), &credit, &otherCredit] {
            mark(box, "excluded", credit == 0 && otherCredit != 0);
        });
    };
    addCredit("txtTaxCredit(0)", input::percentageTaxCredit, tax.fixedTaxCredit);
    addCredit("txtTaxCredit(1)", input::fixedTaxCredit, tax.percentageTaxCredit);
}

static void addDepreciation(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    TaxIncentives &tax = document.taxData;
    InputRows depreciation(window.fields, column, {}, Text::DepreciationSchedule);
    const auto check = [&](Text caption, const QString &name, Text text, bool &value) {
        depreciation.row(caption, window.fields.bind(checkBox(name, modResource::GetResString(text)), &value));
    };
    depreciation.input("txtTaxCredit(5)", input::taxRate, tax);
    depreciation.input("txtTaxCredit(4)", input::bonusDepreciation, tax);
    depreciation.input("txtTaxCredit(2)", input::conventionalSchedule, tax);
    depreciation.gap();
    // The geothermal system is depreciated by the MACRS schedule, or evenly over a number of years that the user
    // enters.
    check(input::geothermalSchedule.caption, "macrsCheck", Text::MACRS, document.macrsCheck);
    depreciation.input("txtTaxCredit(3)", input::geothermalSchedule.called(Text::StraightLineDepreciation), tax)
        .enabledWhile([&] { return !document.macrsCheck; });
    depreciation.gap();
    check(Text::SalvageValueCalculations, "salvageCheck", Text::OnOff, document.salvageCheck);
}

void addIncentivesTab(frmFinance &window)
{
    Page *page = window.addTab(Text::Incentives);
    addTaxCredits(window, page->left());
    InputRows(window.fields, page->left(), {}, Text::RenewableHeatIncentive)
        .input("txtTaxCredit(6)", input::renewableHeat, window.document.taxData).fitWidthTo(largeAmount);
    addDepreciation(window, page->right());
}
