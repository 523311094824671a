#pragma once

#include "core/base/Typed.h"
#include "core/base/Units.h"
#include "core/heatpumps/HeatPump.h"

#include <QString>
#include <vector>

// The heat pumps of a zone: one or more units of the same model, chosen from the catalogue or entered by hand.
// Capacity, power and flowRate are those of all units together. For a catalogue pump, rateZones calculates them.
struct MiniPump {
    QString name, mfgName, seriesName; // maker and series are empty for a pump entered by hand
    int customPump = 1;                // 0 for a catalogue pump, 1 for one entered by hand or for none
    int number = 1;                    // the number of units
    int pumpType = waterToAir;         // files may have any other number for water-to-water
    // The usual flow of one unit on the building's side: air in whole cfm, or water in gpm with one decimal.
    double nominalFlow = 0;
    Sides<double> capacity{}, watts{}; // kBtu/h, kW; if no power was entered, watts is 0: see power()
    Sides<double> efficiency{};        // COP
    Sides<double> flowRate{};          // gpm
    Sides<double> plf{};               // part-load factor: the peak load divided by the capacity
    Sides<double> elt{}, elf{};        // temperature (°F) and flow on the building's side; a flow of 0: nominalFlow
    QString curves;                    // checksumOfCurves() of the catalogue pump; isn't saved in files
    // For a pump entered by hand: whether these values are calculated from the zone's loads. They are until the user
    // types them.
    Sides<bool> flowRateFollows{}, plfFollows{};
    Typed eltTyped; // whether the user typed elt; if not, the document's default is used

    // Returns the power in kW. If the user entered only capacity and efficiency, the power is calculated from these.
    double power(int side) const
    {
        const bool follows = watts[side] == 0 && efficiency[side] > 0;
        return follows ? capacity[side] / (efficiency[side] * BtuPerWh) : watts[side];
    }
    bool serves(int side) const { return capacity[side] > 0 && power(side) > 0; }
    // These two return whether a pump can't serve the side because the user entered only a part of its values.
    bool lacksCapacity(int side) const
    {
        return customPump && capacity[side] == 0 && (watts[side] > 0 || efficiency[side] > 0);
    }
    bool lacksPower(int side) const { return customPump && capacity[side] > 0 && power(side) == 0; }

    // These functions store a value that the user typed. All except enterPartLoadFactor turn a catalogue pump into one
    // that was entered by hand. A typed capacity or power changes the efficiency, and a typed efficiency changes the
    // power.
    //
    // The last three functions also accept `calculated`, for a box that the user emptied. The value is then calculated
    // from the others.
    static constexpr double calculated = -1;
    void markAsEnteredByHand();
    void enterCapacity(int side, double kBtuPerHour);
    void enterPower(int side, double kW);
    void enterEfficiency(int side, double COP);
    void enterFlowRate(int side, double gpm);
    void enterPartLoadFactor(int side, double factor);
    bool operator==(const MiniPump &) const = default;
};

struct MonthlyLoads {
    std::array<Sides<double>, 12> totalLoads{}, peakLoads{}; // kBtu, Btu/h

    bool hasMonths(int side) const; // returns whether any total or peak isn't 0
    bool operator==(const MonthlyLoads &) const = default;
};

struct Zone : MonthlyLoads {
    QString name, title;                    // a name such as "Zone 3", and a title that the user typed
    // The mean loads of the four blocks of the design day, in kBtu/h. The blocks begin at 8 a.m., noon, 4 p.m. and 8
    // p.m.
    std::array<Sides<double>, 4> gains{};
    Sides<int> hours{};                     // equivalent full-load hours a year
    double days = 0;                        // days a week with these loads
    Sides<double> hoursAtPeak{};            // hours a day; 0: not entered
    std::vector<Sides<double>> hourlyLoads; // kBtu/h, for 8760 hours; empty without hourly loads
    QString hourlyLoadsFile;                // the file from which the hourly loads were read
    MiniPump pump;

    QString number() const { return name.section(' ', -1); }
    static constexpr int residentialBlock = 1; // the block with the peak of a house; its other blocks are empty
    bool hasOnlyPeak(int side) const;         // returns whether the other three blocks are empty
    bool hasOnlyPeakAndHours(int side) const; // returns whether there is only the peak of a house, and no monthly loads
    bool operator==(const Zone &) const = default;
};

// Returns the largest load of the four blocks in kBtu/h, or 0 if there is none.
Sides<double> designPeaks(const Zone &);
