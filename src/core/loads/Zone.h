#pragma once

#include "core/base/Typed.h"
#include "core/base/Units.h"
#include "core/heatpumps/HeatPump.h"

#include <QString>
#include <vector>

// The heat pump of a zone: chosen from the catalogue or entered by hand. Values of all units together. Those of a
// catalogue pump follow the zone's loads and the design conditions, see rateZones.
struct MiniPump {
    QString name, mfgName, seriesName; // maker and series are empty for a pump entered by hand
    int customPump = 1;                // 1 entered or cleared by hand, 0 evaluated from the catalogue
    int number = 1;                    // units
    int pumpType = waterToAir;         // any other number in a file is water-to-water
    double nominalFlow = 0;            // cfm (air), a whole number, or gpm (water), with one decimal
    Sides<double> capacity{}, watts{}; // kBtu/h; kW, 0 where only capacity and efficiency were entered: see power
    Sides<double> efficiency{};        // COP
    Sides<double> flowRate{};          // gpm
    Sides<double> plf{};               // part-load factor
    Sides<double> elt{}, elf{};        // entering load temperature °F; load flow, 0 = the nominal flow
    QString curves;                    // sumOfCurves of the catalogue pump that the values come from; in no file
    Sides<bool> flowRateFollows{}, plfFollows{}; // the zone's loads: until they are typed of a pump entered by hand
    Typed eltTyped;                    // else it follows the default of the pump's type

    double power(int side) const // kW
    {
        const bool follows = watts[side] == 0 && efficiency[side] > 0;
        return follows ? capacity[side] / (efficiency[side] * BtuPerWh) : watts[side];
    }
    bool serves(int side) const { return capacity[side] > 0 && power(side) > 0; }
    // One that was entered by hand, but only in part, so that it doesn't serve the side.
    bool lacksCapacity(int side) const
    {
        return customPump && capacity[side] == 0 && (watts[side] > 0 || efficiency[side] > 0);
    }
    bool lacksPower(int side) const { return customPump && capacity[side] > 0 && power(side) == 0; }

    // Whoever types a figure enters the pump by hand. Capacity, power and efficiency belong together: what is typed
    // renews the third.
    static constexpr double calculated = -1; // of the last three: as it follows from the rest, if it does
    void enterByHand();
    void typeCapacity(int side, double kBtuPerHour);
    void typePower(int side, double kW);
    void typeEfficiency(int side, double COP);
    void typeFlowRate(int side, double gpm);
    void typePartLoadFactor(int side, double factor); // also of a catalogue pump that stands for all
    bool operator==(const MiniPump &) const = default;
};

struct MonthlyLoads {
    std::array<Sides<double>, 12> totalLoads{}, peakLoads{}; // kBtu; Btu/h

    bool hasMonths(int side) const; // any total or peak
    bool operator==(const MonthlyLoads &) const = default;
};

struct Zone : MonthlyLoads {
    QString name, title;                                       // "Zone 3"; the user's own words
    std::array<Sides<double>, 4> gains{};                      // kBtu/h: 8 a.m. - noon, - 4 p.m., - 8 p.m., - 8 a.m.
    Sides<int> hours{};                                        // equivalent full-load hours a year
    double days = 0;                                           // days a week
    Sides<double> hoursAtPeak{};                               // a day; 0 = not given
    std::vector<Sides<double>> hourlyLoads;                    // kBtu/h, empty or 8760 hours
    QString hourlyLoadsFile;                                   // where they came from
    MiniPump pump;

    QString number() const { return name.section(' ', -1); }
    static constexpr int residentialBlock = 1; // has the peak of a house, whose other blocks are empty
    bool hasPeakAlone(int side) const;
    bool isPeakAndHours(int side) const; // all that is known of its load is a peak and a running time
    bool operator==(const Zone &) const = default;
};

Sides<double> designPeaks(const Zone &); // largest block of the design day, at least 0, kBtu/h
