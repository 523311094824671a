/*
 * Fills the tab of the geothermal system, with the heat pumps and the ground loop at the left, and
 * the hybrid component and a table of annual amounts at the right. The rows are tied to members of
 * the window's document, which they read and change through pointers and lambdas, so the document
 * has to live as long as the rows. Some inputs affect other systems: when the user finishes them,
 * the document updates the hours of the hybrid component and the capacity of the conventional
 * systems.
 */
#include "FinanceTabs.h"
#include "InputRows.h"

static void addHeatPumpInputs(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    // The lambda refers to the window's document and not to a local object, so it can still be
    // called after this function has returned.
    SystemRows geo({window.fields, column, {}, Text::PrimaryGeothermal}, [&] { return &document.geoSystem; });
    geo.tabGoesAcross();
    geo.heads();
    // Hours and capacity of the heat pumps both start this update, because the values of the other
    // systems are derived from them.
    const auto updateOtherSystems = [&document] { document.updateHybridHoursAndConventionalCapacity(); };
    geo.input("txtGeoEqvFullLoadHours", input::hours).onFinished(updateOtherSystems);
    geo.input("txtGeoInstalledCapacity", input::peakCapacity).onFinished(updateOtherSystems);
    geo.input("txtGeoSeasonalEfficiency", input::heatPumpEfficiency);
    // This power is calculated, so the row shows it without a box to type in. The inner lambda
    // copies `side`, a parameter that is gone when the outer lambda returns.
    geo.outputPair("lblGeoCirculationPumpInputPower", Text::CirculationPumpInputPower, [&](int side) {
        return Readout([&document, side] { return document.geoSystem.circulationPumpInputPower(side); },
                       quantity::typedPower);
    });
    geo.input("txtGeoCirculationPumpPower", input::pumpPower);
    geo.input("txtGeoCirculationPumpMotorEfficiency", input::motorEfficiency);
    geo.input("txtGeoAdditionalPower", input::additionalPower);
    geo.input("txtGeoInstallationArea", input::heatPumpRoom);
}

// Adds one box for the length or the area of the ground loop, whichever its cost is calculated from, and the options to
// choose one of them.
static void addGroundLoopSize(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    // Looks up the input anew at each call. Caption, member and rule of the box below therefore
    // change together when the user switches between length and area.
    const auto size = [&document]() -> auto & { return input::loopSize(document); };
    Rows loop(window.fields, column, {}, Text::Subsurface);
    // Index 1 is the second option, the area. It sets costByArea and can be chosen only while the
    // window allows prices by area.
    Row byArea = loop.optionLine("optLA", {Text::BasisLength, Text::BasisArea}, &document.costByArea)[1];
    byArea.enabledWhile([&window] { return window.allowsPriceByArea; });
    loop.number("txtLAbox", [size] { return modResource::GetResString(size().caption) + ':'; },
                [size, &document] { return &(document.*size().member); }, [size] { return size().rule; })
        .fitWidthTo(largeAmount)
        .onLeave([&window] { window.unlockPriceByArea(); });
}

static void addHybridComponentInputs(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    SystemRows hybrid({window.fields, column, {}, Text::HybridComponent}, [&] { return &document.hybridSystem; });
    hybrid.tabGoesAcross();
    hybrid.heads();
    hybrid.equipmentLists("cbxHybridEquipmentType", Text::HybridType,
                          {{{Equipment::CoolingTower}, {Equipment::Boiler}}});
    hybrid.fuels("cbxHybridFuelType", Text::FuelType, document);
    // Finishing a box marks the hours of that side as typed, so that later updates don't replace
    // them. The other side can still be calculated.
    const Row hours = hybrid.input("txtHybridEqvFullLoadHours", input::hours);
    for (const int side : {cooling, heating})
        hours[side].onFinished([&document, side] { document.hybridSystem.typedHours[side] = true; });
    // A side of the component without capacity runs 0 hours, and the conventional systems get the total capacity of
    // heat pumps and component. Hours and capacities that the user typed stay.
    hybrid.input("txtHybridInstalledCapacity", input::hybridCapacity).onFinished([&document] {
        document.updateHybridHoursAndConventionalCapacity();
    });
    // The list above offers only cooling towers, but a file can contain other equipment, which has an efficiency.
    hybrid.input("txtHybridUnitEfficiency", input::hybridEfficiency)[cooling]
        .enabledWhile([&] { return document.hybridSystem.equipmentName[cooling] != Equipment::CoolingTower; });
    hybrid.input("txtHybridAdditionalPower", input::additionalPower);
    hybrid.input("txtHybridInstallationArea", input::hybridRoom);
    hybrid.input("txtHybridWaterUsage", input::waterRate);
}

void addGeothermalTab(frmFinance &window)
{
    Page *page = window.addTab(Text::GeothermalTab);
    addHeatPumpInputs(window, page->left());
    addGroundLoopSize(window, page->left());
    addHybridComponentInputs(window, page->right());
    // The table asks for the index of its system through a function. Here the function returns a
    // constant, as this tab has just one geothermal system. Without a minimum width the table
    // fills the column.
    addAnnualAmountsTable(window, page->right(), Text::GeothermalSystem, [] { return geothermalSystem; },
                          {{Amount::GeothermalPower, "lblTotalGeothermalPower"},
                           {Amount::HybridPower, "lblTotalExtraPower"},
                           {Amount::TotalPower, "lblSeasonalTotalAnnualPower"},
                           {Amount::Other, "lblHybridOtherFuel"},
                           {Amount::Water, "lblHybridRequiredWater"}});
}
