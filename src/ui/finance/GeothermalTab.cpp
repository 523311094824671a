#include "FinanceTabs.h"
#include "InputRows.h"

static void addHeatPumpInputs(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    SystemRows geo({window.fields, column, {}, Text::PrimaryGeothermal}, [&] { return &document.geoSystem; });
    geo.tabGoesAcross();
    geo.heads();
    const auto follow = [&document] { document.followHeatPumps(); };
    geo.input("txtGeoEqvFullLoadHours", input::hours).onFinished(follow);
    geo.input("txtGeoInstalledCapacity", input::peakCapacity).onFinished(follow);
    geo.input("txtGeoSeasonalEfficiency", input::heatPumpEfficiency);
    geo.outputPair("lblGeoCirculationPumpInputPower", Text::CirculationPumpInputPower, [&](int side) {
        return Readout([&document, side] { return document.geoSystem.circulationPumpInputPower(side); },
                       quantity::typedPower);
    });
    geo.input("txtGeoCirculationPumpPower", input::pumpPower);
    geo.input("txtGeoCirculationPumpMotorEfficiency", input::motorEfficiency);
    geo.input("txtGeoAdditionalPower", input::additionalPower);
    geo.input("txtGeoInstallationArea", input::heatPumpRoom);
}

static void addGroundLoopSize(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    Rows loop(window.fields, column, {}, Text::Subsurface);
    loop.optionLine("optLA", {Text::BasisLength, Text::BasisArea}, &document.costByArea)[1]
        .enabledWhile([&window] { return window.allowsPriceByArea; });
    loop.number("txtLAbox", [&] { return modResource::GetResString(input::loopSize(document).caption) + ':'; },
                [&] { return &(document.*input::loopSize(document).member); },
                [&] { return input::loopSize(document).rule; })
        .fitWidthTo(largeAmount)
        .onLeave([&window] {
            if (!std::exchange(window.allowsPriceByArea, true))
                window.fields.show();
        });
}

static void addHybridComponentInputs(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    SystemRows hybrid({window.fields, column, {}, Text::HybridComponent}, [&] { return &document.hybridSystem; });
    hybrid.tabGoesAcross();
    hybrid.heads();
    hybrid.equipmentLists("cbxHybridEquipmentType", Text::HybridType,
                          {{{Equipment::CoolingTower}, {Equipment::Boiler}}});
    hybrid.fuels("cbxHybridFuelType", Text::FuelType);
    const Row hours = hybrid.input("txtHybridEqvFullLoadHours", input::hours);
    for (const int side : {cooling, heating})
        hours[side].onFinished([&document, side] { document.hybridSystem.typedHours[side] = true; });
    hybrid.input("txtHybridInstalledCapacity", input::hybridCapacity).onFinished([&document] {
        document.followHeatPumps();
    });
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
    addAnnualAmounts(window, page->right(), Text::GeothermalSystem, [] { return geothermalSystem; },
                     {{Amount::GeothermalPower, "lblTotalGeothermalPower"},
                      {Amount::HybridPower, "lblTotalExtraPower"},
                      {Amount::TotalPower, "lblSeasonalTotalAnnualPower"},
                      {Amount::Other, "lblHybridOtherFuel"},
                      {Amount::Water, "lblHybridRequiredWater"}});
}
