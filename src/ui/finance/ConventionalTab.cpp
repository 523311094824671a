#include "FinanceTabs.h"
#include "InputRows.h"

#include "ui/base/Steppers.h"

#include <QToolButton>

static void addConventionalSystemInputs(frmFinance &window, PageColumn *column)
{
    using enum Equipment;
    FinanceDocument &document = window.document;
    SystemRows system({window.fields, column, {}, Text::SystemDetails},
                      [&] { return &document.alternateSystem[document.currentSystem]; });
    system.tabGoesAcross();
    system.heads();
    system.equipmentLists("cbxAltEquipmentType", Text::EquipmentType,
                          {{{AirCooledChiller, WaterCooledChiller, UnitaryAirConditioner},
                            {Boiler, Furnace, AirSourceHeatPump, GasFiredHeatPump}}});
    system.fuels("cbxAltFuelType", Text::PowerSource, document);
    // All systems are compared for the same load, so the conventional ones run as many hours as the heat pumps. The
    // hours are only shown. They get the width of the lists above, as the boxes below do.
    system.withListWidth(system.outputPair("lblAltEqvHours", input::hours.caption, [&](int side) {
        return Readout([&document, side] { return document.geoSystem.eqvFullLoadHours[side]; },
                       quantity::yearlyHours);
    }));
    // Until the user types a capacity, it is that of the geothermal system, and changes with it.
    const Row capacity = system.input("txtAltInstalledCapacity", input::installedCapacity);
    for (const int side : {cooling, heating}) {
        capacity[side].onFinished([&document, side] {
            document.alternateSystem[document.currentSystem].typedCapacity[side] = true;
        });
    }
    system.input("txtAltUnitEfficiency", input::conventionalEfficiency);
    system.input("txtAltAdditionalPower", input::extraPower);
    system.input("txtAltInstallationArea", input::conventionalRoom);
    system.input("txtAltWaterUsage", input::waterRate)
        .followedBy(window.helpButton("SOWaterUsageButton", "WaterUsageRates.htm"));
}

void addConventionalTab(frmFinance &window)
{
    constexpr int columnCount = 1;
    Page *page = window.addTab(Text::Conventional, columnCount);
    page->left()->section({}, modResource::GetResString(Text::AlternateSystems))
        ->line({caption({}, Text::System), conventionalSystemStepper(window, 0)});
    addConventionalSystemInputs(window, page->left());
    // The table with the amounts gets about the same width as the rows of boxes above it.
    const int widthOfBoxes = 82 * page->fontMetrics().averageCharWidth();
    addAnnualAmountsTable(
        window, page->left(), Text::AnnualAmounts, [&window] { return window.document.currentSystem; },
        {{Amount::TotalPower, "lblAltPower"},
         {Amount::Other, "lblAltOtherFuel"},
         {Amount::Water, "lblAltRequiredWater"}},
        widthOfBoxes);
}
