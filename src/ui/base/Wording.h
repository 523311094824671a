#pragma once

#include "core/base/Texts.h"
#include "core/base/Units.h"

#include <concepts>
#include <functional>

// The text of a control: a text of the interface's library, a fixed string, or a function that is called each time the
// values are shown.
//
//     Text::FlowRate    "%"    [&] { return zone.name; }    [&](Units units) { return length.text(depth, units); }
class Wording
{
public:
    enum class Follows { Nothing, Units, Document }; // what the text depends on

    Wording() = default; // without a text, no label is created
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

    Wording asCaption() const;  // returns the text with a colon, if it comes from the text library
    Wording onTwoLines() const; // returns the caption, broken into two lines

private:
    std::function<QString(Units)> m_words;
    Follows m_follows = Follows::Nothing;
    bool m_fromLibrary = false;

    friend Wording byUnits(Text metric, Text english);
};

Wording byUnits(Text metric, Text english);               // shows the first text in metric units, else the second
Wording unitOf(const Quantity &quantity);                 // the unit, such as "ft"; empty if the quantity has none
Wording bracketedUnitOf(const Quantity &quantity);        // the unit in brackets: "(ft)"
Wording withUnit(Text caption, const Quantity &quantity); // the caption with the unit: "Depth (ft):"

// What an output shows: a text, or a stored value. The quantity of the value defines its format and unit.
struct Readout {
    template <std::convertible_to<Wording> Words> Readout(Words words) : text(std::move(words)) {}
    Readout(std::function<double()> value, const Quantity &quantity);
    Readout(const double *value, const Quantity &quantity) : Readout([value] { return *value; }, quantity) {}

    Wording text, unit;
};
