#pragma once

#include <QString>

// Recognises units in the spellings that people use in tables, on data sheets and in entry boxes.

// Returns the words in lower case, without accents and with "k" for a thousand: "Kühllast_(Btu x 1000)" becomes
// "kuhllast (kbtu)". The patterns below are made for such words.
QString simplifiedWords(const QString &words);

namespace unitPattern {
inline const QString perHour = R"((\s*/\s*h(r|our)?| per h(r|our)?| ?hr?))",
                     heat = "([rc]|[ .]?th?(erm(al|isch)?)?)?"; // as in kWth; kWr and kWc are cooling
inline const QString kilowattHours = "kw[ .·*-]?h" + heat + "|kilowatt[ -]?hours?",
                     kilowatts = "kw" + heat + "|kilowatts?", kBtuPerHour = "mbh|kbtu" + perHour, kBtu = "kbtus?",
                     BtuPerHour = "btu" + perHour;
}

// Returns whether the words name this unit in any spelling: "W/mK" is W/(m*K), "deg F" is °F and "MBH" is kBtu/hr.
// `unit` can also be a caption that ends in a unit, such as "Capacity (kW)". Returns false for other units of the same
// kind, such as "ft" and "m".
bool namesUnit(const QString &words, const QString &unit);
