/*
 * Checks the texts in the result table of a borehole design against figures that can be worked out
 * by hand. A document gets made-up results in ft, °F and kBtu/h, resultRows turns them into rows
 * for one unit system, and a helper picks the row under test. The first test changes mode, hybrid
 * share and failure flags of a single document step by step, so later expectations depend on the
 * earlier changes. The second makes sure that figures of a run that didn't take place, or of a
 * side that failed, appear as N/A instead of as zeros.
 */
#include "core/design/borehole/BoreholeRows.h"

#include "core/design/borehole/DesignMode.h"
#include "support/Results.h"

#include <gtest/gtest.h>

// Gives caption, cooling value and heating value, or an empty list if the row is absent or hidden.
// An expected {} therefore means that the row isn't shown.
static QStringList shown(const BoreholeDocument &document, Units units, const QString &control)
{
    for (const ResultRow &row : resultRows(document, units))
        if (row.control == control && row.shown)
            return {row.caption, row.value[0], row.value[1]};
    return {};
}

TEST(BoreholeRows, FollowUnitsAndDesignMode)
{
    BoreholeDocument document;
    document.numberOfBoreholes = 10;
    document.hybridPercent = {25, 10};
    BoreholeResults results;
    results.totalLength = {1500, 1200};
    results.totalCapacity = {120, 100};
    results.unreducedPeakLoad = {120, 89};
    results.peakLoad = {90, 80};
    results.peakDemand = {6, 5};
    results.pumpCOP = {4, 3.5};
    results.systemFlowRate = {30, 20};
    results.temperaturePenalty = {-3, 2};
    results.inletPkMaxMin = {{{77, 57}, {41, 14}}};
    results.timeStepPumpCOP = {3.5, 3};
    results.annualEnergy = {7178.87, 10679.7};
    document.replaceResults(results);
    document.extraKW[circulationPumps] = 0.5;
    document.extraKW[additionalPower] = 0.25;
    document.extraKW[towerPump] = document.extraKW[towerFan] = 0.125;

    // The mode stays set in the document after the call, so code that reads the document directly
    // has to set its own mode first.
    const auto expect = [&](TimeMode mode, Units units, const QString &control, const QStringList &row) {
        document.timeModeValue = mode;
        EXPECT_EQ(shown(document, units, control), row) << qPrintable(control);
    };
    using enum TimeMode;
    const Units metric = Units::Metric, english = Units::English;
    expect(DesignDay, english, "CATotalLengthLabel", {"Total Length (ft):", "1500.0", "1200.0"});
    // 1500 ft over 10 bores are 150 ft each, or 45.7 m.
    expect(DesignDay, metric, "CABoreholeLengthLabel", {"Borehole Length (m):", "45.7", "36.6"});
    // On the design day, the temperatures come from the document (90 °F is 32.2 °C). The months
    // show the simulated peaks instead: 77 °F is 25.0 °C.
    expect(DesignDay, metric, "CAUnitInletLabel", {"Unit Inlet (°C):", "32.2", "4.4"});
    expect(Monthly, metric, "CAUnitInletLabel", {"Peak Unit Inlet (°C):", "25.0", "5.0"});
    // The loop keeps 75 % of cooling and 90 % of heating: 120 * 0.75 = 90 and 100 * 0.9 = 90.
    expect(DesignDay, english, "CATotalCapacityLabel", {"Total Unit Capacity (kBtu/Hr):", "90.0", "90.0"});
    expect(Monthly, english, "CATotalCapacityLabel", {"Total Unit Capacity (kBtu/Hr):", "N/A", "N/A"});
    // Cooling adds all four extras: 6 + 0.5 + 0.25 + 0.125 + 0.125 = 7. Heating leaves out the
    // tower: 5 + 0.5 + 0.25 = 5.75.
    expect(DesignDay, english, "CAPeakDemandLabel", {"Peak Demand (kW):", "7.0", "5.8"}); // with the tower's motors
    // In English units, cooling is an EER, 4 * 3.412 = 13.6, while heating remains a COP.
    expect(DesignDay, english, "CAPumpCOPLabel", {"Heat Pump EER/COP:", "13.6", "3.5"});
    expect(DesignDay, metric, "CAPumpCOPLabel", {"Heat Pump COP:", "4.0", "3.5"});
    expect(Monthly, english, "CASystemCOPLabel", {"Seasonal Heat Pump EER/COP:", "0.0", "0.0"});
    expect(DesignDay, english, "CAFlowRateLabel", {"System Flow Rate (gpm):", "22.5", "18.0"});
    // A penalty is a difference, so it is scaled by 5/9 without the offset of 32. Its sign is
    // turned: -3 °F becomes +1.7 °C.
    expect(DesignDay, metric, "CASoilTempChangeLabel", {"Ground Temperature Change (°C):", "+1.7", "-1.1"});
    expect(Hourly, metric, "CASoilTempChangeLabel", {"Ground Temperature Change (°C):", "N/A", "N/A"});
    expect(Hourly, metric, "CAEnergyUsageLabel", {"Avg. Annual Power (kWh):", "7.18E+3", "1.07E+4"});
    expect(DesignDay, metric, "CAEnergyUsageLabel", {});

    document.peakOnly = {true, false}; // so the loop carries the whole annual load
    expect(Monthly, english, "CAFlowRateLabel", {"System Flow Rate (gpm):", "30.0", "18.0"});
    expect(Monthly, english, "CAPeakLoadLabel", {"Peak Load (kBtu/Hr):", "90.0", "80.0"});
    expect(Hourly, english, "CAPeakLoadLabel", {"Peak Load (kBtu/Hr):", "120.0", "80.0"}); // hours have no peaks
    document.timeModeValue = TimeMode::DesignDay;
    // The design day ignores peakOnly, so the flow is reduced again: 30 * 0.75 = 22.5.
    EXPECT_EQ(currentResults(document).savedFlowRate, (Sides<double>{22.5, 18}));
    EXPECT_EQ(currentResults(document).savedEquipFlowRate[cooling], 30); // for 120 kBtu/h, with or without a tower

    document.hybridPercent[cooling] = 100;
    results.peakLoad[cooling] = results.peakDemand[cooling] = 0; // the remaining power runs tower and loop
    document.replaceResults(results);
    expect(DesignDay, english, "CAPeakDemandLabel", {"Peak Demand (kW):", "1.0", "5.8"});
    // Without bores there is nothing to divide the total length by, and the row must show 0.0.
    document.numberOfBoreholes = 0;
    document.energyPileMode = true;
    expect(DesignDay, metric, "CABoreholeLengthLabel", {"Energy Pile Length (m):", "0.0", "0.0"});
    document.fixedLengthMode = true;
    document.numberOfBoreholes = 10;
    // A given length comes from the inputs, 10 bores of 300 ft, and not from the 1500 and 1200 ft
    // of the results.
    expect(DesignDay, english, "CATotalLengthLabel", {"Total Length (ft):", "3000.0", "3000.0"});

    results.systemFlowRate[heating] = 0; // no heating load
    results.failed = {true, false};
    document.replaceResults(results);
    // Cooling is N/A because it failed, heating because it has no flow. The rows below keep their
    // heating value, since they depend on the failure alone.
    expect(DesignDay, english, "CAUnitInletLabel", {"Unit Inlet (°F):", "N/A", "N/A"});
    expect(DesignDay, english, "CAPeakDemandLabel", {"Peak Demand (kW):", "N/A", "5.8"});
    expect(DesignDay, metric, "CAPumpCOPLabel", {"Heat Pump COP:", "N/A", "3.5"});
    expect(DesignDay, metric, "CASoilTempChangeLabel", {"Ground Temperature Change (°C):", "N/A", "-1.1"});
}

TEST(BoreholeRows, ShowNothingOfASimulationThatDidNotRun)
{
    BoreholeDocument document;
    setDesignMode(document, TimeMode::Monthly);
    // Dropping the caption with mid(1) leaves the two values. A hidden row would leave an empty
    // list and fail the check.
    for (const char *control : {"CAUnitInletLabel", "CAPeakLoadLabel", "CAPeakDemandLabel", "CAPumpCOPLabel",
                                "CASystemCOPLabel", "CAEnergyUsageLabel", "CAFlowRateLabel"})
        EXPECT_EQ(shown(document, Units::English, control).mid(1), (QStringList{"N/A", "N/A"})) << control;
    EXPECT_EQ(shown(document, Units::English, "CABoreholeLengthLabel").mid(1), (QStringList{"300.0", "300.0"}));

    // A stored length alone must not make the other rows believe that a run took place.
    changeResults(document, [](auto &sized) { sized.totalLength = {1500, 1200}; });
    setDesignMode(document, TimeMode::DesignDay); // keeps only the lengths
    for (const char *control :
         {"CATotalCapacityLabel", "CAPeakLoadLabel", "CAPumpCOPLabel", "CAFlowRateLabel", "CASoilTempChangeLabel"})
        EXPECT_EQ(shown(document, Units::English, control).mid(1), (QStringList{"N/A", "N/A"})) << control;
    EXPECT_EQ(shown(document, Units::English, "CATotalLengthLabel").mid(1), (QStringList{"1500.0", "1200.0"}));
    setDesignMode(document, TimeMode::Monthly);

    BoreholeResults results; // of a simulation whose heating side failed
    results.systemFlowRate = {30, 20};
    results.annualEnergy = {7178.87, 10679.7};
    results.failed = {false, true};
    document.replaceResults(results);
    EXPECT_EQ(shown(document, Units::English, "CAEnergyUsageLabel").mid(1), (QStringList{"7.18E+3", "N/A"}));
    // Nothing here sets an outlet temperature, so 32.0 is what untouched results show.
    EXPECT_EQ(shown(document, Units::English, "CAUnitOutletLabel").mid(1), (QStringList{"32.0", "N/A"}));
}
