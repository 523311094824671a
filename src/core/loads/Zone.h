#pragma once

#include "core/base/Typed.h"
#include "core/base/Units.h"
#include "core/heatpumps/HeatPump.h"

#include <QString>
#include <vector>

// The heat pumps of a zone: one or more units of the same model, chosen from the catalogue or entered by hand.
// Capacity, power and flowRate are those of all units together. For a catalogue pump, rateZones calculates them.
struct MiniPump {
    // Maker and series are empty for a pump that was entered by hand. A new zone has no pump yet, but already a maker
    // and a series. If the user types the name of a model, it is searched for there first.
    QString name, mfgName, seriesName;
    int customPump = 1;                // 0 for a catalogue pump, 1 for one entered by hand or if there is no pump
    int number = 1;                    // the number of units
    int pumpType = waterToAir;         // any other number means water-to-water, because files may have any number
    // The usual flow of one unit on the building's side: air in whole cfm, or water in gpm with one decimal.
    double nominalFlow = 0;
    // The capacity in kBtu/h and the power in kW. `watts` is 0 if the user didn't enter the power: see power().
    Sides<double> capacity{}, watts{};
    Sides<double> efficiency{}; // COP
    Sides<double> flowRate{};   // gpm
    Sides<double> plf{};        // part-load factor: the peak load divided by the capacity
    // The temperature in °F and the flow with which air or water enters on the building's side. If the flow is 0,
    // nominalFlow is used.
    Sides<double> elt{}, elf{};
    // checksumOfCurves() of the catalogue pump. If it changes, the results of designs with this pump are out of date.
    // Zone files don't have it.
    QString curves;
    // For a pump that was entered by hand: whether flowRate and plf are calculated from the zone's loads. Once the user
    // types one of these two values, it is no longer calculated.
    Sides<bool> calculatesFlowRate{}, calculatesPlf{};
    Typed eltTyped; // whether the user typed the temperatures in elt; if not, the document's are used
    // For a pump that was entered by hand: whether the user typed one of its ratings, or they were read from a file. If
    // not, they are those of the catalogue pump that the zone had before, or 0. Pumps that differ only in this are
    // equal.
    struct OwnRatings {
        bool exist = false;
        bool operator==(const OwnRatings &) const { return true; }
    } ownRatings;

    // Returns the power in kW. If the user entered only capacity and efficiency, the power is calculated from these.
    double power(int side) const
    {
        const bool follows = watts[side] == 0 && efficiency[side] > 0;
        return follows ? capacity[side] / (efficiency[side] * BtuPerWh) : watts[side];
    }
    bool serves(int side) const { return capacity[side] > 0 && power(side) > 0; }
    // Returns whether the zone has a heat pump: one of the catalogue, or one whose capacity was entered by hand.
    bool exists() const { return !customPump || capacity != Sides<double>{}; }
    QString nameIfAny() const; // empty if the user hasn't named or chosen a pump yet
    // These two functions return whether the user entered only some of the side's values, so that the pump can't be
    // used for this side: power, efficiency or just the pump's name without a capacity, or a capacity without a power.
    bool lacksCapacity(int side) const;
    bool lacksPower(int side) const { return customPump && capacity[side] > 0 && power(side) == 0; }

    // The "enter" functions store a value that the user typed. If the pump is from the catalogue, it is then regarded
    // as entered by hand, except after enterPartLoadFactor. A typed capacity or power changes the efficiency, and a
    // typed efficiency changes the power.
    //
    // If the user emptied the box of an efficiency, flow or part-load factor, pass `calculated`. Then the value is
    // calculated from the others. An efficiency stays as it is if capacity or power are missing.
    static constexpr double calculated = -1;
    void turnIntoCustomPump();
    void enterCapacityAndAdaptEfficiency(int side, double kBtuPerHour);
    void enterPowerAndAdaptEfficiency(int side, double kW);
    void enterEfficiencyAndAdaptPower(int side, double COPOrCalculated);
    void enterFlowRate(int side, double gpmOrCalculated);
    void enterPartLoadFactor(int side, double factorOrCalculated);
    bool operator==(const MiniPump &) const = default;
};

struct MonthlyLoads {
    std::array<Sides<double>, 12> totalLoads{}, peakLoads{}; // totals in kBtu, peaks in Btu/h

    bool hasMonths(int side) const; // returns whether any month has a total or a peak other than 0
    void setMonthlyLoads(const MonthlyLoads &loads) { *this = loads; }
    bool operator==(const MonthlyLoads &) const = default;
};

struct Zone : MonthlyLoads {
    QString name, title;                    // a name such as "Zone 3", and a title that the user typed
    // The mean loads of the four blocks of the design day, in kBtu/h. The blocks begin at 8 a.m., noon, 4 p.m. and 8
    // p.m.
    std::array<Sides<double>, 4> gains{};
    Sides<int> hours{};                     // equivalent full-load hours a year
    double days = 0;                        // the number of days a week on which the zone has loads
    // How many hours a day the peak load lasts; 0 if this is unknown. Zones that the user adds begin with 3.
    Sides<double> hoursAtPeak{};
    std::vector<Sides<double>> hourlyLoads; // the loads of all 8760 hours in kBtu/h; empty if they are unknown
    QString hourlyLoadsFile;                // the file from which the hourly loads were read
    MiniPump pump;

    QString number() const { return name.section(' ', -1); }
    // In Residential mode, the user enters only a peak load and the full-load hours. The peak load is stored in this
    // block of the design day, and the other three blocks have no load.
    static constexpr int residentialBlock = 1;
    bool hasNoLoadBesidesPeak(int side) const; // returns whether no block except residentialBlock has a load
    // Returns whether the side has a load as Residential mode stores it: a peak load in residentialBlock, and no loads
    // in the other blocks or months.
    bool hasResidentialLoad(int side) const;
    bool operator==(const Zone &) const = default;
};

// Returns the peak loads for cooling and heating in kBtu/h: the largest loads of the design day's four blocks.
Sides<double> designPeaks(const Zone &);
