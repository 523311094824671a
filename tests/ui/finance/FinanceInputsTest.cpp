/*
 * Checks the inputs of the finance window: how typed text is corrected, converted, stored in the
 * document, shown again and printed in the report on the inputs. Further tests follow values that
 * depend on each other, such as equipment and fuel, hours and capacities, or two kinds of tax
 * credit. enter() completes an entry, while typeInto() leaves it unfinished, which matters where a
 * test asks what happens in between. Some tests reopen the document to see whether typed values
 * are still told apart from values that merely follow others.
 */
#include "FinanceWindow.h"

#include "ui/finance/FinanceReports.h"

// A box, the text that is typed into it, and the place where the report on the inputs must show this text.
struct Entry {
    // The cell is the place of the text within its row of the report: 1 for the first value, 2 for
    // the second, which here belongs to heating or winter.
    const char *box, *text, *row;
    int cell = 1;
};

// Each text has to be written just as the window formats it, with separators and decimals
// ("2,400", "15,000.00"), because it is compared as text. The percentage tax credit,
// txtTaxCredit(0), can't be listed along with txtTaxCredit(1): entering one clears the other.
static const Entry entries[]{
    {"txtGeoEqvFullLoadHours(1)", "1234", "FullLoadHours", 2},
    {"txtGeoInstalledCapacity(0)", "45.6", "PeakCapacity"},
    {"txtGeoSeasonalEfficiency(0)", "13.65", "AverageHeatPumpEfficiency"},
    {"txtGeoCirculationPumpPower(1)", "0.75", "PumpPower", 2},
    {"txtGeoCirculationPumpMotorEfficiency(1)", "88.5", "PumpMotorEfficiency", 2},
    {"txtGeoAdditionalPower(0)", "0.04", "AdditionalPower"},
    {"txtGeoInstallationArea(1)", "12.3", "InstallationArea", 2},
    {"txtLAbox", "1801.5", "InstalledPipeLength"},
    {"txtHybridEqvFullLoadHours(1)", "456", "HybridFullLoadHours", 2},
    {"txtHybridInstalledCapacity(1)", "17.1", "HybridSystemCapacity", 2},
    {"txtHybridUnitEfficiency(1)", "84.25", "HybridUnitEfficiency", 2},
    {"txtHybridAdditionalPower(0)", "2.2", "HybridAdditionalPower"},
    {"txtHybridInstallationArea(0)", "7.7", "HybridInstallationArea"},
    {"txtHybridWaterUsage(0)", "0.0355", "HybridWaterUsageRate"},
    {"txtAltInstalledCapacity(0)", "66.6", "Alt1SystemCapacity"},
    {"txtAltUnitEfficiency(0)", "9.85", "Alt1UnitEfficiency"},
    {"txtAltAdditionalPower(1)", "3.3", "Alt1AdditionalPower", 2},
    {"txtAltInstallationArea(1)", "21.4", "Alt1InstallationArea", 2},
    {"txtAltWaterUsage(0)", "0.0125", "Alt1WaterUsageRate"},
    {"txtSummerRate(0)", "0.085", "Costs0"},
    {"txtWinterRate(2)", "0.0725", "Costs2", 2},
    {"txtWinterRate(6)", "287.50", "Costs6", 2},
    {"txtInflationRate(0)", "5.25", "OverallDiscountRate"},
    {"txtInflationRate(1)", "2.75", "InflationRate0"},
    {"txtInflationRate(2)", "1.9", "MaintenanceInflationRate"},
    {"txtEmissions(0)", "0.23", "EmissionsRate"},
    {"txtEmissions(1)", "45.00", "CO2EmissionsCost"},
    {"txtEmissions(2)", "4", "InitiationDelay"},
    {"txtMechanicalRoom(0)", "1850.00", "ConstructionCosts"},
    {"txtMechanicalRoom(1)", "1.225", "LeaseValue"},
    {"txtMechanicalRoom(2)", "2,400", "StructureFloorSpace"},
    {"txtSubsurfaceCosts(0)", "12.375", "SubsurfaceInstallationCosts"},
    {"txtEquipmentCosts(0)", "61.00", "GeothermalInstallationCosts"},
    {"txtEquipmentCosts(1)", "0.125", "GeothermalMaintenanceCosts"},
    {"txtEquipmentCosts(3)", "18", "GeothermalReplacementPeriod"},
    {"txtEquipmentCosts(4)", "6.40", "GeothermalControlsCosts"},
    {"txtTaxCredit(1)", "15,000.00", "FixedTaxCredit"},
    {"txtTaxCredit(4)", "40.0", "BonusDepreciation"},
    {"txtTaxCredit(5)", "23.75", "TaxRate"},
    {"txtTaxCredit(6)", "0.012", "RHI"}};

TEST_F(FinanceWindow, WhatWasTypedReadsAndPrintsSoAfterSwitchingBrowsingAndReopening)
{
    // The same texts are typed under both units, so what is stored differs but what is shown must
    // not.
    for (const Units units : {Units::English, Units::Metric}) {
        window.setUnits(units);
        for (const Entry &entry : entries)
            enter(entry.box, entry.text);
        // This copy holds only the inputs. It is compared after the units were switched there and
        // back and the systems stepped through and back, so a conversion that rounds stored values
        // would show up.
        const FinanceInputs typed = document;
        click(window, "MetricCheck");
        step(onInputsTab);
        click(window, "MetricCheck");
        step(onInputsTab, Qt::Key_Down);
        calculate();
        EXPECT_TRUE(typed == FinanceInputs(document));

        // Opening the document fills the boxes from stored values, so the texts below no longer
        // come from typing.
        open(document);
        const report::Report report = financeReport(window.calculated(), FinanceForm::DetailedInputs, {units});
        for (const Entry &entry : entries) {
            EXPECT_EQ(shown(entry.box), entry.text) << entry.box;
            // The next line dereferences the row, so a missing one has to end the test here.
            ASSERT_TRUE(report.row(entry.row)) << entry.row;
            EXPECT_EQ(report.row(entry.row)->texts().value(entry.cell), entry.text) << entry.row;
        }
    }
}

TEST_F(FinanceWindow, MetricEntriesAreStoredInEnglishUnits)
{
    window.setUnits(Units::Metric);
    const struct {
        const char *box, *text;
        // Being a reference, this reads the document after the entry, although the table is built
        // before it.
        const double &stored;
        // Amounts and prices convert in opposite directions. An area of 5 becomes 5 × 10.76 =
        // 53.8, but a price of 5 per metre becomes 5 × 0.3048 = 1.524 per foot. Efficiencies in
        // percent are stored as fractions: 80 becomes 0.8.
        double expected;
    } cases[]{{"txtGeoInstalledCapacity(0)", "10", document.geoSystem.installedCapacity[cooling], 34.11805},
              {"txtHybridUnitEfficiency(1)", "80", document.hybridSystem.unitEfficiency[heating], 0.8},
              {"txtAltWaterUsage(1)", "0.054", document.alternateSystem[0].waterUsage[heating], 3.01082},
              {"txtAltInstallationArea(0)", "5", document.alternateSystem[0].installationArea[cooling], 53.8},
              {"txtSummerRate(2)", "0.05", document.utility[Fuel::NaturalGas].cost[cooling], 1.465006},
              {"txtSummerRate(5)", "100", document.utility[Fuel::Coal].cost[cooling], 90.7185},
              {"txtEmissions(0)", "1", document.co2Data.rate, 2.204623},
              {"txtSubsurfaceCosts(0)", "5", document.subsurfaceCostPerLength, 1.524},
              {"txtMechanicalRoom(0)", "10.76", document.buildingCost, 1},
              {"txtTaxCredit(6)", "0.2", document.taxData.renewableHeatIncentive, 0.05862}};
    for (const auto &[box, text, stored, expected] : cases) {
        enter(box, text);
        EXPECT_NEAR(stored, expected, 1e-5) << box;
    }
}

TEST_F(FinanceWindow, ABoxThatIsLeftShowsWhatIsCalculatedWith)
{
    const struct {
        const char *what, *box, *former, *typed, *shown;
    } cases[] = {
        {"no years: the former ones", "txtYears", "25", "", "25"},
        {"part of a year is cut off", "txtYears", "25", "12.5", "12"},
        {"more hours than a year has: none", "txtGeoEqvFullLoadHours(0)", "900", "8929", "0"},
        {"no length: the former one", "txtLAbox", "30", "", "30.0"},
        {"a negative length: the former one", "txtLAbox", "30", "-5", "30.0"},
        {"no price of CO2: 0", "txtEmissions(1)", "3", "", "0.00"},
        {"no delay: the former one", "txtEmissions(2)", "3", "", "3"},
        {"too many years: the most", "txtTaxCredit(2)", "5", "40000", "32767"},
        {"over 100 %: none", "txtTaxCredit(5)", "7", "101", "0.0"},
        {"a negative price: the former one", "txtSummerRate(0)", "0.12", "-2", "0.12"},
    };
    // Entering a valid value first shows whether a refused one gives way to it or to something
    // else: -5 after 30 gives 30.0, but 8929 hours after 900 give 0.
    for (const auto &[what, box, former, typed, result] : cases) {
        enter(box, former);
        enter(box, typed);
        EXPECT_EQ(shown(box), result) << what;
    }
    // The replacement isn't fixed here. The box has to agree with the document, and the period
    // must not exceed 999.
    enter("txtYears", "40000");
    EXPECT_EQ(shown("txtYears"), QString::number(document.numberOfYears));
    EXPECT_LE(document.numberOfYears, 999);
}

TEST_F(FinanceWindow, TheEquipmentDecidesFuelsAndTheUnitOfItsEfficiency)
{
    const SystemDetails &system = document.alternateSystem[0];
    pickEntry(window, "cbxAltFuelType(1)", "Fuel Oil");
    enter("txtAltUnitEfficiency(1)", "80");
    // This equipment doesn't burn fuel oil, so the fuel has to change with it. Its efficiency is a
    // ratio and not a percentage, so the 80 typed before is shown as 0.8.
    pickEntry(window, "cbxAltEquipmentType(1)", "Gas-Fired Heat Pump");
    pickEntry(window, "cbxAltEquipmentType(0)", "Water-cooled Chiller");
    // Typed in kW/Ton but stored as COP: 3.517 / 0.9 = 3.90778. The equipment must be chosen
    // first, because it decides how the number is read.
    enter("txtAltUnitEfficiency(0)", "0.9");

    EXPECT_EQ(child<QComboBox>(window, "cbxAltFuelType(1)").count(), 2);
    EXPECT_EQ(child<QComboBox>(window, "cbxAltFuelType(1)").currentText(), "Natural Gas");
    EXPECT_EQ(system.fuelType[heating], Fuel::NaturalGas);
    EXPECT_EQ(shown("txtAltUnitEfficiency(1)"), "0.8");
    EXPECT_NEAR(system.unitEfficiency[cooling], 3.90778, 1e-5);
    EXPECT_EQ(shown("txtAltUnitEfficiency(0).unit"), "kW/Ton, COP");
}

TEST_F(FinanceWindow, TheCostTableEditsTheChosenEntry)
{
    // No fuel is chosen for this equipment, yet the cost has to land in its natural gas entry.
    pickEntry(window, "cbxSystemMaintenanceType", "Gas-Fired Heat Pump");
    enter("txtEquipmentCosts(0)", "4.25");
    pickEntry(window, "cbxSystemMaintenanceType", "Boiler");
    pickEntry(window, "cbxMaintenanceFuelType", "Biomass");
    // The period is kept in whole years, so 3.5 is stored as 4.
    enter("txtEquipmentCosts(3)", "3.5");
    EXPECT_EQ(document.systemTypeCosts[Equipment::GasFiredHeatPump][Fuel::NaturalGas].installationCost, 4.25);
    EXPECT_EQ(document.systemTypeCosts[Equipment::Boiler][Fuel::Biomass].replacementPeriod, 4);

    pickEntry(window, "cbxAltFuelType(1)", "Natural Gas");
    EXPECT_EQ(document.currentCostFuelType, Fuel::NaturalGas); // as Other Costs shows the boiler
    // Going to another type and back drops the fuel chosen by hand and looks it up again.
    pickEntry(window, "cbxSystemMaintenanceType", "Furnace");
    pickEntry(window, "cbxSystemMaintenanceType", "Boiler");
    EXPECT_EQ(document.currentCostFuelType, Fuel::NaturalGas); // the fuel of the current system's boiler
    click(window, "updCurrentSystem(0)Up");
    EXPECT_EQ(document.currentCostFuelType, Fuel::Electricity);
}

TEST_F(FinanceWindow, OtherCostsShowAFuelThatASystemUses)
{
    const auto fuelOfBoiler = [this] { return document.fuelInUse(Equipment::Boiler); };
    // The order of preference is the current system, then the hybrid system if in use, then
    // another system in use, and last the hybrid system even if unused. System 1 gets a furnace so
    // that the current system has no boiler to decide the matter.
    document.currentSystem = 1;
    document.alternateSystem[1].equipmentName[heating] = Equipment::Furnace;
    document.alternateSystem[3].fuelType[heating] = Fuel::NaturalGas;
    document.hybridSystem.fuelType[heating] = Fuel::Propane;
    EXPECT_EQ(fuelOfBoiler(), Fuel::Propane); // no system is in use yet
    // An efficiency is enough for system 3 to count as in use; for the hybrid system below it is a
    // capacity.
    document.alternateSystem[3].unitEfficiency[heating] = 0.85;
    EXPECT_EQ(fuelOfBoiler(), Fuel::NaturalGas);
    document.hybridSystem.installedCapacity[heating] = 100;
    EXPECT_EQ(fuelOfBoiler(), Fuel::Propane);
    // System 3 is now the current one and comes before the hybrid system, although that has a
    // capacity.
    document.currentSystem = 3;
    EXPECT_EQ(fuelOfBoiler(), Fuel::NaturalGas);
}

TEST_F(FinanceWindow, HoursAndCapacitiesPassOnOnlyWhenTypedAndAmountsFollow)
{
    enter("txtGeoEqvFullLoadHours(1)", "1000");
    EXPECT_EQ(shown("txtHybridEqvFullLoadHours(1)"), "0"); // without a boiler, its hours stay 0
    enter("txtHybridAdditionalPower(1)", "5");
    enter("txtHybridEqvFullLoadHours(1)", "1000");
    // Reopening leaves only the stored values to tell whether the boiler's hours may be changed.
    open(document);
    enter("txtGeoInstalledCapacity(1)", "50");
    EXPECT_EQ(shown("txtHybridEqvFullLoadHours(1)"), "1000"); // kept, because the additional power needs these hours
    enter("txtHybridAdditionalPower(1)", "0");
    open(document);
    // The capacity now needs the hours in place of the additional power, so they have to survive
    // this entry too.
    enter("txtHybridInstalledCapacity(1)", "20");
    EXPECT_EQ(shown("txtHybridEqvFullLoadHours(1)"), "1000");
    enter("txtHybridInstalledCapacity(1)", "0");
    enter("txtHybridEqvFullLoadHours(1)", "500");
    open(document);
    // Visiting the box without typing must not pass its 1000 hours on to the boiler.
    child(window, "txtGeoEqvFullLoadHours(1)").setFocus();
    enter("txtGeoInstalledCapacity(1)", "60");
    EXPECT_EQ(shown("txtHybridEqvFullLoadHours(1)"), "500");

    enter("txtGeoEqvFullLoadHours(1)", "1200"); // doesn't change the boiler's hours, which were typed
    EXPECT_EQ(shown("txtHybridEqvFullLoadHours(1)"), "500");

    enter("txtHybridUnitEfficiency(1)", "100");
    // The total follows while the number is still being typed: 100 × 500 hours at 100 %, divided
    // by 3.412, gives 14,654.2.
    typeInto("txtHybridInstalledCapacity(1)", "100");
    EXPECT_EQ(shown("lblTotalExtraPower(1)"), "14,654.2");
    child(window, "txtHybridUnitEfficiency(1)").setFocus();
    // Once the box is left, the untouched capacity of the fifth system follows as the sum of both:
    // 60 + 100 = 160.
    EXPECT_EQ(document.alternateSystem[4].installedCapacity[heating], 160);
}

// Typed values stay, even while the values that they would otherwise follow happen to be equal to them.
TEST_F(FinanceWindow, TypedCapacitiesAndHoursStay)
{
    enter("txtGeoInstalledCapacity(1)", "60");
    enter("txtGeoEqvFullLoadHours(1)", "1000");
    enter("txtAltInstalledCapacity(1)", "90");
    enter("txtHybridEqvFullLoadHours(1)", "500");
    // 90 equals the typed capacity and 500 the typed hours. Passing through them must not tie the
    // typed values to the others again, which the final 80 would reveal.
    for (const char *passing : {"90", "500", "80"}) {
        enter("txtGeoInstalledCapacity(1)", passing);
        enter("txtGeoEqvFullLoadHours(1)", passing);
    }
    EXPECT_EQ(document.alternateSystem[0].installedCapacity[heating], 90);
    EXPECT_EQ(document.alternateSystem[4].installedCapacity[heating], 80);
    EXPECT_EQ(document.hybridSystem.eqvFullLoadHours[heating], 500);

    // After reopening, the first system still keeps its 90 while the fifth, never typed, follows
    // to 70.
    open(document);
    enter("txtGeoInstalledCapacity(1)", "70");
    EXPECT_EQ(document.alternateSystem[0].installedCapacity[heating], 90);
    EXPECT_EQ(document.alternateSystem[4].installedCapacity[heating], 70);
}

TEST_F(FinanceWindow, OneTaxCreditExcludesTheOther)
{
    enter("txtTaxCredit(0)", "30");
    enter("txtTaxCredit(1)", "5000");
    EXPECT_EQ(document.taxData.percentageTaxCredit, 0);
    // The percentage is still being typed when the calculation starts, so calculate() has to take
    // it over and drop the fixed 5,000 first.
    typeInto("txtTaxCredit(0)", "10");
    calculate();
    EXPECT_EQ(shown("lblGeothermalCosts(16)"), "(5,500.00)");
}

TEST_F(FinanceWindow, APriceThatIsTypedAgainIsForTheDesignImportedLast)
{
    document.importedKind = "Horizontal Design";
    enter("txtSubsurfaceCosts(0)", "18");
    document.importedKind = "Borehole Design";
    // Focus goes into the price box and out again without typing, so the price still belongs to
    // the horizontal design.
    child(window, "txtSubsurfaceCosts(0)").setFocus();
    child(window, "txtMechanicalRoom(0)").setFocus();
    EXPECT_EQ(document.kindOfPricedLoop, "Horizontal Design");
    // The number is the same as before. Typing it is what counts, not a difference in value.
    enter("txtSubsurfaceCosts(0)", "18");
    EXPECT_EQ(document.kindOfPricedLoop, "Borehole Design");
}

TEST_F(FinanceWindow, BothTabsShowOneBasisForTheLoop)
{
    click(window, "optLA(3)");
    // The options on the two tabs are twins: choosing (3) on one checks (1) on the other.
    EXPECT_TRUE(child<QAbstractButton>(window, "optLA(1)").isChecked());
    EXPECT_FALSE(child(window, "txtSubsurfaceCosts(0)").isEnabled());
    enter("txtLAbox", "500");
    enter("txtSubsurfaceCosts(1)", "3");
    calculate();
    // 500 × 3 = 1,500. The length typed under this basis is kept apart from the total pipe length,
    // which stays 20.
    EXPECT_EQ(shown("lblGeothermalCosts(14)"), "1,500.00");
    EXPECT_EQ(document.totalPipeLength, 20);
}
