/*
 * Builds the tab for costs other than the prices of energy: emissions, the building, the ground
 * loop and the equipment. Each section binds its boxes to fields of the window's document, so
 * typed values go straight there and the tab keeps no copies. The equipment boxes have no fixed
 * target: two lists choose a system and a fuel, and the boxes edit the entry for that pair.
 */
#include "FinanceTabs.h"
#include "InputRows.h"

#include "ui/base/Caption.h"

#include <QToolButton>

static void addEmissionCosts(frmFinance &window, PageColumn *column)
{
    // This must stay a reference. Rows bound to a local copy would edit data that the calculation
    // doesn't read.
    CO2Emissions &co2Data = window.document.co2Data;
    InputRows emissions(window.fields, column, {}, Text::EmissionsCosts);
    emissions.input("txtEmissions(0)", input::co2Rate, co2Data)
        .followedBy(window.helpButton("SOC02Emissions", "C02EmissionsRates.htm"));
    emissions.input("txtEmissions(1)", input::co2Cost, co2Data).fitWidthTo(largeAmount);
    emissions.input("txtEmissions(2)", input::co2Delay, co2Data);
}

static void addBuildingCosts(frmFinance &window, PageColumn *column)
{
    InputRows building(window.fields, column, {}, Text::AverageBuildingCosts);
    building.input("txtMechanicalRoom(2)", input::totalFloorSpace, window.document).fitWidthTo(largeAmount);
    building.input("txtMechanicalRoom(0)", input::buildingCost, window.document).fitWidthTo(largeAmount);
    building.input("txtMechanicalRoom(1)", input::leaseRate, window.document).fitWidthTo(largeAmount);
}

// Gives the ground loop and equipment sections the same first half of a title, followed by the
// name of the part.
static QString systemCostsTitle(Text part)
{
    return modResource::GetResString(Text::SystemRelatedCosts) + " - " + modResource::GetResString(part);
}

// Adds two prices for the ground loop: one per length of pipe, and one per excavated area. Only one of them applies.
// The user chooses it with the captions, which are option buttons.
static void addGroundLoopPrices(frmFinance &window, PageColumn *column)
{
    // Opening a file assigns to this same object, so the address of costByArea and the references
    // in the lambdas below stay valid.
    FinanceDocument &document = window.document;
    FieldSet &fields = window.fields;
    const std::array prices{input::pipePrice, input::excavationPrice}; // by length, by area
    const auto captionOf = [](const auto &price) { return modResource::GetResString(price.caption) + ':'; };
    // The order of the options must match `prices`, because the chosen option is stored as a bool
    // that also serves as the index. The second option stores true, which is index 1, the price by
    // area.
    const Row basis = fields.options({"optLA(2)", "optLA(3)"}, QStringList{captionOf(prices[0]), captionOf(prices[1])},
                                     &document.costByArea);
    Section *section = column->section({}, systemCostsTitle(Text::Subsurface));
    section->row(nullptr, boldHeading("lblSubsurfaceCosts", modResource::GetResString(Text::CostsHead)));
    for (const bool byArea : {false, true}) {
        const auto &price = prices[byArea];
        // Only the box of the chosen basis can be edited. With costByArea false,
        // txtSubsurfaceCosts(0) is enabled and txtSubsurfaceCosts(1) is not; the other price keeps
        // its value.
        Row box =
            fields.bind(numberBox(elementName("txtSubsurfaceCosts", byArea)), &(document.*price.member), price.rule)
                .fitWidthTo(largeAmount)
                .enabledWhile([&document, byArea] { return document.costByArea == byArea; });
        // Other kinds of loops have other prices per length. So the kind is stored with this price, and a later import
        // of another kind brings a warning.
        if (!byArea)
            box.onFinished([&document] { document.kindOfPricedLoop = document.importedKind; });
        section->row(basis[byArea], box, fields.output(mutedLabel({}), unitOf(*price.rule.quantity)));
    }
}

static void addEquipmentCosts(frmFinance &window, PageColumn *column)
{
    using enum Equipment;
    static constexpr std::array priced{GeothermalHeatPump, Boiler, Furnace, AirSourceHeatPump, GasFiredHeatPump,
                                       CoolingTower, AirCooledChiller, WaterCooledChiller, UnitaryAirConditioner};
    FinanceDocument &document = window.document;
    const auto fuels = [&document]() -> auto & { return factsOf(document.currentCostSystem).fuels; };
    // Looks up the entry at each call. A pointer taken once would tie the boxes to the system and
    // fuel that were selected when the tab was built.
    const auto entry
        = [&document] { return &document.systemTypeCosts[document.currentCostSystem][document.currentCostFuelType]; };

    // The two lists only choose which costs the boxes below show, so they change no results.
    InputRows costs(window.fields, column, {}, systemCostsTitle(Text::Equipment));
    // Another system may not offer the fuel selected before, so the fuel is chosen anew with it.
    // Otherwise `entry` could lead to costs for a fuel that the second list doesn't contain.
    costs.list("cbxSystemMaintenanceType", Text::SystemType, entriesOf(priced), &document.currentCostSystem)
        .withoutInputChanged()
        .onEachChange([&document] { document.currentCostFuelType = document.fuelInUse(document.currentCostSystem); });
    // The entries come from a function because they depend on the system chosen in the first list.
    costs.list("cbxMaintenanceFuelType", Text::FuelType, [fuels] { return entriesOf(fuels()); },
               &document.currentCostFuelType).withoutInputChanged();
    // The numbers in these names run 0, 4, 1, 3 and don't follow the rows. Keep them, because the
    // program's tests find controls by name.
    costs.input("txtEquipmentCosts(0)", input::installation, entry).fitWidthTo(largeAmount);
    costs.input("txtEquipmentCosts(4)", input::controls, entry).fitWidthTo(largeAmount);
    costs.input("txtEquipmentCosts(1)", input::maintenance, entry).fitWidthTo(largeAmount);
    costs.input("txtEquipmentCosts(3)", input::replacement, entry);
}

// The window calls this before it reads the start values, so nothing here may depend on the
// document's present contents.
void addOtherCostsTab(frmFinance &window)
{
    Page *page = window.addTab(Text::OtherCosts);
    addEmissionCosts(window, page->left());
    addBuildingCosts(window, page->left());
    addGroundLoopPrices(window, page->right());
    addEquipmentCosts(window, page->right());
}
