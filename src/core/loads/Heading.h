#pragma once

#include <QString>
#include <optional>

// What the words above a column of loads tell of it, such as "Heating peak (kW)" or "cooling_kBtu".
struct Heading {
    enum Figure { Total, Peak, Average }; // of a month

    struct Unit {
        double perKBtu; // so many of it are a kBtu, or a kBtu/h; 0 for a unit that loads are not read in
        Figure figure;  // that it can measure: a total is energy, a peak is power
        bool operator==(const Unit &) const = default;
    };

    explicit Heading(const QString &words);

    std::optional<int> side;
    std::optional<Figure> figure; // by a word, else by the unit
    std::optional<Unit> unit;
    bool time = false;            // hours, dates or months
    bool noLoad = false;          // what goes with a load, as electricity or a COP
    bool holdsMore = false;       // than its side, its unit and plain words: "Solar heat gain (kW)"
    // Of several columns of a side the one with the least is its load. It rises from "Cooling" over "Chiller (kW)" and
    // "A/C (kW)" to "Cooling valve open".
    int doubt = 0;
};

// The units that a line above the headings gives the whole table: "Metric", "Harbour School [W]", "Energy in kWh, peaks
// in kW".
QList<Heading::Unit> unitsOfTitle(const QString &words);

// What stands in front of a row below the months: "Total", "Jahr", "Minimum of Months".
bool isSumOrExtreme(const QString &words);
