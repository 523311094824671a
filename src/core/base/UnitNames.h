#pragma once

#include <QString>

// How people spell units: above tables, in their cells, on data sheets and in boxes.

// "Kühllast_(Btu x 1000)" as "kuhllast (kbtu)"; the patterns are for such words.
QString simplifiedWords(const QString &words);

namespace unitPattern {
inline const QString perHour = R"((\s*/\s*h(r|our)?| per h(r|our)?| ?hr?))",
                     heat = "([rc]|[ .]?th?(erm(al|isch)?)?)?"; // kWr and kWc are of cooling
inline const QString kilowattHours = "kw[ .·*-]?h" + heat + "|kilowatt[ -]?hours?",
                     kilowatts = "kw" + heat + "|kilowatts?", kBtuPerHour = "mbh|kbtu" + perHour, kBtu = "kbtus?",
                     BtuPerHour = "btu" + perHour;
}

// Whether the words name the unit: "W/mK" is W/(m*K), "deg F" is °F, "MBH" is kBtu/hr. A caption that ends in a unit,
// such as "Capacity (kW)", stands for it. A unit that could be converted is another one.
bool namesUnit(const QString &words, const QString &unit);
