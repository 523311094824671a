#pragma once

#include <QString>
#include <optional>

// The meaning of the words above a column in a table of loads, such as "Heating peak (kW)" or "cooling_kBtu".
struct Heading {
    enum Figure { Total, Peak, Average }; // a month's total load, its peak load or its mean load

    struct Unit {
        // How many of this unit equal one kBtu (or kBtu/h): 0.2931 for kWh. 0 if loads in this unit can't be read.
        double perKBtu;
        Figure figure; // Total for a unit of energy such as kWh, Peak for a unit of power such as kW

        bool isReadable() const { return perKBtu > 0; }
        bool operator==(const Unit &) const = default;
    };

    // How doubtful it is that a column has the cooling or heating load.
    enum Doubt {
        NoDoubt,             // "Cooling"
        RareWordForSide,     // "Chiller (kW)"
        OnlyAirConditioning, // "A/C (kW)"
        PerhapsNoLoad        // "Cooling valve open"
    };

    explicit Heading(const QString &words);

    std::optional<int> side;
    std::optional<Figure> figure; // found by a word such as "peak", or else by the unit
    std::optional<Unit> unit;
    bool time = false;            // whether the column has hours, dates or months
    bool isOtherThanLoad = false; // whether the column has other values than loads, such as temperatures or a COP
    // Whether the heading has unusual words. In "Solar heat gain (kW)", the word "Solar" shows that the column may have
    // only a part of the load.
    bool hasUnusualWords = false;
    Doubt doubt = NoDoubt; // if several headings name the same side, the least doubtful one is used
};

// Returns the unit of loads that these words contain, such as the words after a number: "kBtu/h" in "12 kBtu/h".
std::optional<Heading::Unit> loadUnitIn(const QString &words);

// Finds the units that the title of a table names for all its columns, as in "Harbour School [W]" or "Energy in kWh,
// peaks in kW". Returns for each of them how many make one kBtu (or kBtu/h): 0.2931 for kWh and kW, and also for the
// title "Metric", which stands for them. A unit that can't be used, such as MWh, gives 0.
QList<double> unitFactorsInTitle(const QString &title);

// Returns whether these words label a row with a sum, a mean or an extreme, such as "Total", "Jahr" or "Minimum of
// Months". Such rows often follow the twelve months.
bool isSumOrExtreme(const QString &words);
