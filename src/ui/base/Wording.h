#pragma once

#include "core/base/Texts.h"
#include "core/base/Units.h"

#include <concepts>
#include <functional>

// What a control says: a text of the library, a ready string, or a function that is asked at each show.
//
//     Text::FlowRate    "%"    [&] { return zone.name; }    [&](Units units) { return length.text(depth, units); }
class Wording
{
public:
    enum class Follows { Nothing, Units, Document };

    Wording() = default; // no words, and no label for them
    Wording(Text text);
    Wording(const QString &text);
    Wording(const char *text) : Wording(QString(text)) {}
    template <std::invocable<Units> Words>
    Wording(Words words, Follows follows = Follows::Document) : m_words(std::move(words)), m_follows(follows)
    {
    }
    template <std::invocable Words> Wording(Words words) : Wording([words](Units) { return words(); }) {}

    explicit operator bool() const { return bool(m_words); }
    QString in(Units units) const { return m_words ? m_words(units) : QString(); }
    Follows follows() const { return m_follows; }

    Wording asCaption() const; // a text of the library ends in a colon; other words stand as they are
    Wording folded() const;    // the caption over two lines

private:
    std::function<QString(Units)> m_words;
    Follows m_follows = Follows::Nothing;
    bool m_fromLibrary = false;

    friend Wording byUnits(Text metric, Text english);
};

Wording byUnits(Text metric, Text english);               // a text that names its unit
Wording unitOf(const Quantity &quantity);                 // "ft"; no words for a quantity without unit
Wording bracketedUnitOf(const Quantity &quantity);        // "(ft)"
Wording withUnit(Text caption, const Quantity &quantity); // "Depth (ft):"

// What an output shows: words, or a stored value with its quantity, which also gives the unit behind it.
struct Readout {
    template <std::convertible_to<Wording> Words> Readout(Words words) : text(std::move(words)) {}
    Readout(std::function<double()> value, const Quantity &quantity);
    Readout(const double *value, const Quantity &quantity) : Readout([value] { return *value; }, quantity) {}

    Wording text, unit;
};
