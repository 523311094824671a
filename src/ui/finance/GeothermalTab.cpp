#include "FinanceTabs.h"
#include "InputRows.h"

#include <memory>

// When a box that was typed into is left, others follow: the work gets the value as it was before.
static void follow(frmFinance &window, const Row &boxes, const std::function<double(int side)> &value,
                   const std::function<void(int side, double former)> &work)
{
    struct Entry {
        double former = 0;
        bool typing = false;
    };
    for (int side : {cooling, heating}) {
        const auto entry = std::make_shared<Entry>();
        boxes[side].onChange([entry] { entry->typing = true; }).onCommit([=] {
            entry->typing = false;
            work(side, entry->former);
        });
        window.fields.onShow([=] {
            if (!entry->typing)
                entry->former = value(side);
        });
    }
}

static void followCapacity(frmFinance &window, const Row &boxes)
{
    FinanceDocument &document = window.document;
    follow(window, boxes, [&document](int side) { return document.sharedPeak(side); },
           [&document](int side, double former) { document.followSharedPeak(side, former); });
}

static void addHeatPumps(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    SystemRows geo({window.fields, column, {}, Text::PrimaryGeothermal}, [&] { return &document.geoSystem; });
    geo.heads();
    const auto hours = [&document](int side) { return document.geoSystem.eqvFullLoadHours[side]; };
    follow(window, geo.input("txtGeoEqvFullLoadHours", input::hours), hours, [=, &document](int side, double former) {
        if (int &ofHybrid = document.hybridSystem.eqvFullLoadHours[side]; ofHybrid == former)
            ofHybrid = hours(side);
    });
    followCapacity(window, geo.input("txtGeoInstalledCapacity", input::peakCapacity));
    geo.input("txtGeoSeasonalEfficiency", input::heatPumpEfficiency);
    geo.twinOutput("lblGeoCirculationPumpInputPower", Text::CirculationPumpInputPower, [&](int side) {
        return Readout([&document, side] { return document.geoSystem.circulationPumpInputPower(side); },
                       quantity::typedPower);
    });
    geo.input("txtGeoCirculationPumpPower", input::pumpPower);
    geo.input("txtGeoCirculationPumpMotorEfficiency", input::motorEfficiency);
    geo.input("txtGeoAdditionalPower", input::additionalPower);
    geo.input("txtGeoInstallationArea", input::heatPumpRoom);
}

static void addGroundLoop(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    Rows loop(window.fields, column, {}, Text::Subsurface);
    loop.optionLine("optLA", {Text::BasisLength, Text::BasisArea}, &document.costByArea)[1]
        .enabledWhile([&window] { return window.offersAreaBasis; });
    loop.number("txtLAbox", [&] { return modResource::GetResString(input::loopSize(document).caption) + ':'; },
                [&] { return &(document.*input::loopSize(document).member); },
                [&] { return input::loopSize(document).rule; })
        .widthOf(largeAmount)
        .onLeave([&window] {
            if (!std::exchange(window.offersAreaBasis, true))
                window.fields.show();
        });
}

static void addHybridComponent(frmFinance &window, PageColumn *column)
{
    FinanceDocument &document = window.document;
    SystemRows hybrid({window.fields, column, {}, Text::HybridComponent}, [&] { return &document.hybridSystem; });
    hybrid.heads();
    hybrid.equipment("cbxHybridEquipmentType", Text::HybridType, {{{Equipment::CoolingTower}, {Equipment::Boiler}}});
    hybrid.fuels("cbxHybridFuelType", Text::FuelType);
    hybrid.input("txtHybridEqvFullLoadHours", input::hours);
    followCapacity(window, hybrid.input("txtHybridInstalledCapacity", input::hybridCapacity));
    hybrid.input("txtHybridUnitEfficiency", input::hybridEfficiency)[cooling]
        .enabledWhile([&] { return document.hybridSystem.equipmentName[cooling] != Equipment::CoolingTower; });
    hybrid.input("txtHybridAdditionalPower", input::additionalPower);
    hybrid.input("txtHybridInstallationArea", input::hybridRoom);
    hybrid.input("txtHybridWaterUsage", input::waterRate);
}

void addGeothermalTab(frmFinance &window)
{
    Page *page = window.addTab(Text::GeothermalTab);
    addHeatPumps(window, page->left());
    addGroundLoop(window, page->left());
    addHybridComponent(window, page->right());
    addAnnualAmounts(window, page->right(), Text::GeothermalSystem, [] { return geothermalSystem; },
                     {{Amount::GeothermalPower, "lblTotalGeothermalPower"},
                      {Amount::HybridPower, "lblTotalExtraPower"},
                      {Amount::TotalPower, "lblSeasonalTotalAnnualPower"},
                      {Amount::Other, "lblHybridOtherFuel"},
                      {Amount::Water, "lblHybridRequiredWater"}});
}
