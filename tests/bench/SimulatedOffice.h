/*
 * Builds a complete borehole design with made-up loads and runs the program's calculation on it.
 * The object itself supplies what the calculation asks for: the rated zones, the heat pump, and
 * the permission to go on. run() returns the results without storing them, so a caller that needs
 * them in the document puts them there. plainHours() takes such results and works out the same
 * temperatures by direct summation, as a check.
 */
#pragma once

#include "core/design/borehole/BoreholeRun.h"
#include "core/heatpumps/PerformanceModel.h"
#include "core/loads/MonthlyLoads.h"

#include <algorithm>
#include <cmath>
#include <numbers>

// A borehole design for an office: eight bores of 270 ft, with loads for each month and each hour.
struct SimulatedOffice : PumpRating, RunControl {
    BoreholeDocument document;
    pump model = NewPump(waterToAir);

    explicit SimulatedOffice(double years, TimeMode timeMode)
    {
        document.timeModeValue = timeMode;
        document.numberOfYears = years;
        document.groundTemperature = 57;
        document.patternRows = {4, 2};
        document.fixedLengthMode = true;
        document.fixedBoreLength = 270;

        Zone &zone = document.ZoneList.emplace_back();
        zone.gains = {{{55, 80}, {92, 60}, {88, 55}, {30, 66}}};
        zone.days = 7;
        zone.hours = {1200, 1100};
        zone.pump.capacity = {104, 100};
        zone.pump.watts = {7.4, 7.7};
        zone.pump.elt = {67, 70};
        for (size_t month = 0; month < 12; ++month) {
            // Runs from 0 in January through 0.5 in April to 1 in July. Cooling follows it and
            // heating follows the rest up to 1, so January has no cooling and July no heating.
            const double warmth = 0.5 - 0.5 * std::cos(std::numbers::pi / 6 * double(month));
            zone.peakLoads[month] = {92000 * warmth, 80000 * (1 - warmth)};
            for (int hour = 0; hour < 24 * daysInMonth[month]; ++hour) {
                // Lowest at hour 3 with 0.15 and highest at hour 15 with 0.65. A July afternoon
                // thus has a cooling load of 92 * 0.65 = 59.8. The hourly loads are in thousands
                // of the unit of peakLoads.
                const double sun = 0.4 - 0.25 * std::cos(std::numbers::pi / 12 * (hour % 24 - 3));
                const Sides<double> load{92 * warmth * sun, 80 * (1 - warmth) * (0.8 - sun)};
                zone.hourlyLoads.push_back(load);
                for (int side : {cooling, heating})
                    zone.totalLoads[month][side] += load[side];
            }
        }
        // Replaces the fixed hours above by hours derived from the loads. This comes before the
        // peaks are set below, so it uses the smooth loads.
        if (timeMode != TimeMode::DesignDay) {
            for (int side : {cooling, heating})
                zone.hours[side] = int(std::round(summariseYear(zone, side).eqvHours()));
        }
        const auto peakHour = [&](int side) -> Sides<double> & {
            // Finds the first hour with the highest load. For heating that is hour 3 of the year,
            // with 80 * 0.65 = 52.
            return *std::ranges::max_element(zone.hourlyLoads, {}, [side](const auto &load) { return load[side]; });
        };
        // The smooth loads stay well below the monthly peaks, so one hour for each side is raised
        // to the full 92 or 80. The totals were summed before and keep the smooth values.
        peakHour(cooling) = {92, 0};
        peakHour(heating) = {0, 80};
        model.ratingFlow(firstFlow) = 6;
        model.coefficients.capacity = {{{38.5, 16}, {0.03, 0.38}, {-0.001, -0.0005}}};
        model.coefficients.watts = {{{1.2, 2.1}, {0.002, 0.008}, {0.0002, 0.00002}}};
    }

    // Ignores the temperatures it is given: the zones keep the ratings set in the constructor.
    const std::vector<Zone> &zonesRatedAt(const Sides<double> &) override { return document.ZoneList; }
    bool hasAverageBlock() const override { return true; }
    const pump *activePump() const override { return &model; }
    bool proceed(double) override { return true; }

    BoreholeRun run() { return calculateBorehole(document, {}, *this, *this); }

    // Returns the entering water temperature of each hour in °F. Calculates each hour in the simplest way, as a sum
    // over all hours before. The program's own simulation is compared with this one, in time and in results.
    std::vector<double> plainHours(const BoreholeResults &results) const
    {
        // The 8 is the number of bores, 4 by 2 in patternRows, and must change with it. 8 * 270 ft
        // make 2160 ft.
        const double length = 8 * document.fixedBoreLength;
        const double depth = document.fixedBoreLength * 0.3048, diffusivity = document.soilDiffusivity / 930001.85856;
        const double characteristicTime = depth * depth / (9 * diffusivity);
        const double capacityRate = std::ranges::max(results.systemFlowRate) * 60 * 0.1337 * 62.4; // Btu/(h·°F)
        const Zone &zone = document.ZoneList[0];
        const int hours = int(document.numberOfYears * 8760);
        // Starts with the ground temperature for hour 0, so the result has one element more than
        // there are hours, and the index is the hour.
        std::vector<double> enteringTemp{document.groundTemperature}, change;
        double heat = 0;
        for (int hour = 1; hour <= hours; ++hour) {
            // The year repeats: hour 8760 takes element 0 again.
            Sides<double> loads = zone.hourlyLoads[size_t(hour) % 8760];
            for (double &load : loads)
                load *= 1000 / length;
            // Uses the temperature of the hour before, so no iteration is needed within an hour.
            const Sides<double> watts = LOGetWatts(model, std::min(enteringTemp.back(), 120.0), loads, zone.pump.elt);
            const double before = heat;
            // Positive when heat is taken from the ground. In cooling, the pump's power adds to
            // the heat put into the ground; in heating, it lessens the heat taken out.
            heat = -loads[0] - 3.412 * watts[0] + loads[1] - 3.412 * watts[1];
            change.push_back(heat - before);
            double drop = 0;
            // Each change in heat acts from its own hour on. The latest has i = hour - 1 and acts
            // for one hour, so the logarithm never gets 0. A negative g-value counts as 0. The sum
            // grows with every hour, so one year takes 8760 * 8761 / 2, about 38 million terms.
            for (int i = 0; i < hour; ++i)
                drop += std::max(results.gFunctionTable.at(std::log((hour - i) * 3600 / characteristicTime)), 0.0)
                           * change[size_t(i)] / (2 * std::numbers::pi * document.soilConductivity);
            const double fluid = document.groundTemperature - drop - document.boreholeResistance * heat;
            // `fluid` is the mean temperature in the bores. The water leaves them warmer than that
            // by half of its total temperature change when heat is taken out, and cooler when heat
            // is put in.
            enteringTemp.push_back(fluid + length * heat / (2 * capacityRate));
        }
        return enteringTemp;
    }
};
