#pragma once

#include <QString>
#include <vector>

// Recognises units in the spellings that people use in tables, on data sheets and in entry boxes.

// Returns the words in lower case, without accents, and with "k" for a thousand. "Kühllast_(Btu x 1000)" becomes
// "kuhllast (kbtu)".
QString lowerCaseWithKiloUnits(const QString &words);

// A unit in which programs give cooling and heating loads.
struct LoadUnit {
    QString spellings; // a regular expression for this unit in words that lowerCaseWithKiloUnits has returned
    QString formula;   // the unit in basic units, such as "kw*h"
    double perKBtu;    // how many of this unit equal one kBtu, or one kBtu/h if it is a unit of power
    bool isPower;      // true for kW, false for kWh
};

// Returns all units of loads. A text may contain the spelling of several units, as "kWh" contains "kW". The first unit
// of the list that fits is the right one.
const std::vector<LoadUnit> &loadUnits();

// Returns whether the words name this unit in any spelling: "W/mK" is W/(m*K), "deg F" is °F and "MBH" is kBtu/hr.
// `unit` can also be a caption with a unit at its end, such as "Capacity (kW)". Units of the same kind aren't equal:
// for "ft" and "m" the result is false.
bool namesUnit(const QString &words, const QString &unit);
