#pragma once

#include <QString>

// Recognises units in the spellings that people use in tables, on data sheets and in entry boxes.

// Returns the words in lower case, without accents, and with "k" for a thousand. "Kühllast_(Btu x 1000)" becomes
// "kuhllast (kbtu)".
QString simplifiedWords(const QString &words);

// Regular expressions for units of loads, in words that simplifiedWords has returned.
namespace unitPattern {
inline const QString perHour = R"((\s*/\s*h(r|our)?| per h(r|our)?| ?hr?))",

                     // Letters that may follow a unit to say that it measures heat or cold, as in kWth, kWr and kWc.
                     heat = "([rc]|[ .]?th?(erm(al|isch)?)?)?";

inline const QString kilowattHours = "kw[ .·*-]?h" + heat + "|kilowatt[ -]?hours?",
                     kilowatts = "kw" + heat + "|kilowatts?", kBtuPerHour = "mbh|kbtu" + perHour, kBtu = "kbtus?",
                     BtuPerHour = "btu" + perHour;
}

// Returns whether the words name this unit in any spelling: "W/mK" is W/(m*K), "deg F" is °F and "MBH" is kBtu/hr.
// `unit` can also be a caption with a unit at its end, such as "Capacity (kW)". Units of the same kind aren't equal:
// for "ft" and "m" the result is false.
bool namesUnit(const QString &words, const QString &unit);
