/*
 * Builds the tab for energy prices and yearly rates. Each utility has a summer and a winter price,
 * all visible at once, while the inflation of energy prices has a single box that shows the
 * utility selected in a list.
 */
#include "FinanceTabs.h"
#include "InputRows.h"

#include "ui/base/Caption.h"

static void addEnergyPrices(frmFinance &window, PageColumn *column)
{
    // Wide enough for 0.000396, the default price of a litre of water. The additional digit makes up for the padding.
    constexpr const char *longestPrice = "0.0000000";
    Rows prices(window.fields, column, {}, Text::RatesForCommonFuels);
    prices.tabGoesAcross().heads(Text::SummerHead, Text::WinterHead);
    for (const Fuel fuel : utilities) {
        // The value of the Fuel enumerator becomes the number in both control names, so reordering
        // that enum would rename the boxes.
        const ControlNames boxes(elementName("txtSummerRate", int(fuel)), elementName("txtWinterRate", int(fuel)));
        const auto price = input::price(fuel);
        prices.boxPair(boxes, price.caption, &(window.document.utility[fuel].*price.member), price.rule)
            .plainBoxPair()
            .fitWidthTo(longestPrice);
    }
}

static void addInflationRates(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    InputRows rates(window.fields, column, {}, Text::AnnualInflationRates);
    rates.input("txtInflationRate(0)", input::discountRate, document);
    rates.input("txtInflationRate(2)", input::maintenanceInflation, document);
    rates.gap();
    rates.list("cbxEnergyInflationRate", Text::EnergySource, entriesOf(utilities), &document.currentUtility)
        .withoutInputChanged();
    // Returns the utility selected at the time of the call, so one box serves the rates of all
    // utilities. The two rates above belong to the whole analysis and are bound to the document
    // itself.
    rates.input("txtInflationRate(1)", input::fuelInflation,
                [&] { return &document.utility[document.currentUtility]; });
}

void addUtilitiesTab(frmFinance &window)
{
    Page *page = window.addTab(Text::Utilities);
    addEnergyPrices(window, page->left());
    addInflationRates(window, page->right());
}
