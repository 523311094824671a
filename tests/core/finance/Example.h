/*
 * Provides sample finance documents whose results match their inputs. Each function returns a
 * document of its own, so a test can change it freely, but must pass it through calculated again
 * if it then needs results.
 */
#pragma once

#include "core/finance/Analysis.h"
#include "core/finance/FinanceFile.h"

inline FinanceDocument calculated(FinanceDocument document)
{
    document.results = RecalculateAll(document);
    return document;
}

inline FinanceDocument harbourOffice()
{
    return calculated(openFinanceFile(DATA "/finance/Harbour Office.fin"));
}

// The example project with further inputs: cooling tower and boiler, controls, a fixed tax credit, bonus
// depreciation, MACRS and salvage values.
inline FinanceDocument hybridOffice()
{
    FinanceDocument document = harbourOffice();
    // Assigns a whole new system, so inputs that aren't named here fall back to their defaults
    // instead of keeping the values of the file. The tower stands on the cooling side, the boiler
    // on the heating side.
    document.hybridSystem = {.equipmentName = {Equipment::CoolingTower, Equipment::Boiler},
                             .fuelType = {Fuel::Electricity, Fuel::NaturalGas},
                             .eqvFullLoadHours = {700, 1000},
                             .installedCapacity = {30, 100},
                             .unitEfficiency = {0, 0.8},
                             .annualAdditionalPower = {1.2, 0.3},
                             .installationArea = {20, 35},
                             .waterUsage = {0.035, 0}};
    for (const Equipment equipment :
         {Equipment::GeothermalHeatPump, Equipment::CoolingTower, Equipment::AirCooledChiller})
        document.systemTypeCosts[equipment][Fuel::Electricity].controlsCost = 0.4;
    document.numberOfYears = 20;
    document.taxData = {.fixedTaxCredit = 4000, .firstYearPercentageTaxCredit = 40, .percentageTaxRate = 24};
    document.macrsCheck = document.salvageCheck = true;
    // harbourOffice calculated before these inputs were changed, so its results no longer fit.
    return calculated(document);
}
