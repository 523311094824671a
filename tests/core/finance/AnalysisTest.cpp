#include "Example.h"

#include "core/base/RuntimeError.h"
#include "core/finance/AnnualAmounts.h"

#include <gtest/gtest.h>

// The building needs 125,000 kBtu of fuel. The amounts follow from the heating value of each fuel's unit.
TEST(AnnualAmounts, EachFuelComesInItsOwnUnit)
{
    const struct {
        Fuel fuel;
        double amount, poundsOfCO2;
    } cases[]{{Fuel::FuelOil, 899.2806, 23.95757}, {Fuel::NaturalGas, 1212.4151, 11.84526},
              {Fuel::Propane, 1364.6288, 13.44418}, {Fuel::Wood, 17.8571, 1823.58399},
              {Fuel::Coal, 5.2083, 5377.69339},     {Fuel::Biomass, 9.6154, 0}};
    for (const auto &[fuel, amount, poundsOfCO2] : cases) {
        const AnnualAmounts amounts = annualAmounts({.fuelType = {fuel, fuel}, .eqvFullLoadHours = {1000, 1000},
                                                     .installedCapacity = {100, 100}, .unitEfficiency = {0, 0.8}}, {});
        EXPECT_EQ(amounts.annualFuelAmount[cooling], 0);
        EXPECT_NEAR(amounts.annualFuelAmount[heating], amount, 1e-4);
        EXPECT_NEAR(amounts.annualCO2Amount[heating] * 2000 / amounts.annualFuelAmount[heating], poundsOfCO2, 1e-5);
        EXPECT_EQ(total(amounts.annualPower), 0);
    }
}

// As calculated by the program: guards against change.
TEST(Analysis, TheExamplePaysBackInEightYears)
{
    const Comparison compared = harbourOffice().comparison();
    EXPECT_NEAR(compared.simplePayback, 8, 0.05);
    EXPECT_NEAR(compared.lifecycleSavings, 91002, 0.5);
}

TEST(Analysis, EachColumnOfAYearlyTableAddsUpToItsLifeCycleCost)
{
    const FinanceResults results = hybridOffice().results;
    for (const CostSummary &summary : std::initializer_list<CostSummary>{results.geo, results.alternates[3]}) {
        for (const auto line : {&AnnualCosts::Energy, &AnnualCosts::CO2Emissions, &AnnualCosts::Water,
                                &AnnualCosts::Maintenance, &AnnualCosts::MechanicalRoomLease}) {
            double sum = 0;
            for (const AnnualCosts &year : summary.years)
                sum += year.*line;
            EXPECT_GT(sum, 0);
            EXPECT_NEAR(sum, summary.lifecycle.*line, 1e-6);
        }
    }
}

TEST(Analysis, ASalvageBelowZeroIsIgnored)
{
    FinanceDocument document = hybridOffice();
    document.numberOfYears = 200;
    document.discountRate = 0;
    const FinanceResults results = RecalculateAll(document);
    EXPECT_EQ(results.geo.lifecycle.Salvage, 0);
    EXPECT_EQ(results.alternates[1].system.lifeCycleSalvageCost, (Sides<double>{}));
    document.salvageCheck = false;
    EXPECT_EQ(results.alternates[1].lifecycleSavings, RecalculateAll(document).alternates[1].lifecycleSavings);
}

TEST(Analysis, ATowerIsMaintainedWhateverItsFanNeeds)
{
    FinanceDocument document = hybridOffice();
    const double maintenance = document.results.hybridSystem.annualMaintenanceCost[cooling];
    document.hybridSystem.annualAdditionalPower[cooling] = 0;
    EXPECT_GT(maintenance, 0);
    EXPECT_EQ(RecalculateAll(document).hybridSystem.annualMaintenanceCost[cooling], maintenance);
}

TEST(Analysis, TheHeatPumpsRentTheirLargerRoomAndOthersRentOnlyWithCapacity)
{
    FinanceDocument document = hybridOffice();
    document.geoSystem.installationArea = {60, 40};
    document.leaseRate = 2;
    const auto rents = [&document] {
        const FinanceResults results = RecalculateAll(document);
        return std::array{results.geoSystem.annualMechanicalRoomLeaseCost,
                          results.hybridSystem.annualMechanicalRoomLeaseCost};
    };
    using Rents = std::array<Sides<double>, 2>;
    EXPECT_EQ(rents(), (Rents{{{120, 0}, {40, 70}}})); // the larger room of the heat pumps serves both sides
    document.geoSystem.installedCapacity[cooling] = document.hybridSystem.installedCapacity[cooling] = 0;
    EXPECT_EQ(rents(), (Rents{{{120, 0}, {0, 70}}}));
    document.geoSystem.installedCapacity[heating] = 0;
    EXPECT_EQ(rents(), (Rents{{{0, 0}, {0, 70}}}));
}

TEST(Analysis, ACreditAboveTwiceTheCostLeavesNothingToWriteOff)
{
    FinanceDocument document = hybridOffice();
    document.taxData.fixedTaxCredit = 3 * document.results.geo.lifecycle.totalInstall();
    EXPECT_EQ(RecalculateAll(document).geo.lifecycle.depreciation, 0);
}

TEST(Analysis, AWoodstoveCostsOnlyItsFuelAndRoom)
{
    FinanceDocument document = harbourOffice();
    document.alternateSystem[0].setEquipmentAndFitFuel(1, Equipment::Woodstove);
    const SystemResults stove = RecalculateAll(document).alternates[0].system;
    EXPECT_EQ(document.alternateSystem[0].fuelType[heating], Fuel::Wood);
    EXPECT_GT(stove.annualOtherEnergyCost[heating], 0);
    EXPECT_EQ(stove.annualMaintenanceCost[heating], 0);
    EXPECT_EQ(stove.lifecycleInstallationCost[heating], 60 * 160);
}

TEST(Analysis, ABuildingThatOnlyHeatsNeedsNoChiller)
{
    FinanceDocument document = hybridOffice();
    document.hybridSystem = {};
    document.geoSystem.eqvFullLoadHours[cooling] = 0;
    const Comparison heated = RecalculateAll(document).alternates[0];
    EXPECT_EQ(heated.system.lifecycleInstallationCost[cooling], 0);
    EXPECT_EQ(heated.system.lifeCycleControlsCost[cooling], 0);
    EXPECT_EQ(heated.lifecycle.totalInstall(), heated.system.lifecycleInstallationCost[heating]);
    EXPECT_GT(heated.lifecycle.totalInstall(), 0);

    document.hybridSystem = hybridOffice().hybridSystem; // the cooling tower cools the building
    EXPECT_GT(RecalculateAll(document).alternates[0].system.lifecycleInstallationCost[cooling], 0);
    document.hybridSystem = {};
    document.geoSystem.eqvFullLoadHours = {}; // as long as no hours are entered
    EXPECT_GT(RecalculateAll(document).alternates[0].system.lifecycleInstallationCost[cooling], 0);

    document = hybridOffice(); // the conventional system can't cool, but the heat pumps can
    document.alternateSystem[0].installedCapacity[cooling] = 0;
    EXPECT_EQ(RecalculateAll(document).alternates[0].system.lifecycleInstallationCost[cooling], 0);
}

TEST(Analysis, OneYearHasARateOfReturn)
{
    FinanceDocument document = harbourOffice();
    document.numberOfYears = 1;
    const FinanceResults results = RecalculateAll(document);
    const std::vector<AnnualCosts> &geo = results.geo.years, &other = results.alternates[0].years;
    EXPECT_NEAR(results.alternates[0].irr,
                ((other[1].Total - geo[1].Total) / (geo[0].Total - other[0].Total) - 1) * 100, 1e-6);
}

TEST(Analysis, WhatIsNotFiniteIsAnOverflow)
{
    const std::pair<const char *, std::function<void(FinanceDocument &)>> absurd[]{
        {"inflation", [](FinanceDocument &document) { document.utility[Fuel::FuelOil].inflationRate = 900; }},
        {"water usage", [](FinanceDocument &document) { document.hybridSystem.waterUsage[cooling] = 1e306; }},
        {"incentive", [](FinanceDocument &document) { document.taxData.renewableHeatIncentive = 1e305; }},
        {"floor space", [](FinanceDocument &document) { document.floorSpace = 1e308; }}};
    for (const auto &[what, enter] : absurd) {
        FinanceDocument document = hybridOffice();
        document.numberOfYears = 999;
        document.discountRate = 200; // its powers alone are too large for a double
        EXPECT_NO_THROW(RecalculateAll(document));
        enter(document);
        try {
            RecalculateAll(document);
            ADD_FAILURE() << what;
        } catch (const RuntimeError &error) {
            EXPECT_EQ(error.number(), RuntimeError::Overflow);
        }
    }
}
