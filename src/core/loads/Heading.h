#pragma once

#include <QString>
#include <optional>

// The meaning of the words above a column in a table of loads, such as "Heating peak (kW)" or "cooling_kBtu".
struct Heading {
    enum Figure { Total, Peak, Average }; // the kinds of values that a month can have

    struct Unit {
        double perKBtu; // how many of this unit are one kBtu or kBtu/h; 0 if loads in this unit can't be read
        Figure figure;  // Total for a unit of energy, Peak for a unit of power
        bool operator==(const Unit &) const = default;
    };

    explicit Heading(const QString &words);

    std::optional<int> side;
    std::optional<Figure> figure; // from a word such as "peak", or else from the unit
    std::optional<Unit> unit;
    bool time = false;                     // the column has hours, dates or months
    bool isOtherThanLoad = false;          // the column has other values, such as electricity, temperatures or a COP
    // Whether there are unusual words beside the side and the unit. In "Solar heat gain (kW)", the word "Solar" shows
    // that the column may not have the whole load.
    bool hasUnusualWords = false;
    // How doubtful it is that this column has the load of its side: 0 for "Cooling", 1 for "Chiller (kW)", 2 for "A/C
    // (kW)", 3 for "Cooling valve open". If several columns name the same side, the least doubtful one is used.
    int doubt = 0;
};

// Returns the units that a title above the headings names for the whole table, as in "Metric", "Harbour School [W]" or
// "Energy in kWh, peaks in kW".
QList<Heading::Unit> unitsOfTitle(const QString &words);

// Returns whether these words label a sum or an extreme below the months, such as "Total", "Jahr" or "Minimum of
// Months".
bool isSumOrExtreme(const QString &words);
