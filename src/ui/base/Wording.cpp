/*
 * Builds the texts of controls as functions that get the unit system at each showing. Captions and
 * units are made by wrapping one such function in another, and each result records what it depends
 * on.
 */
#include "Wording.h"

#include "Caption.h"

#include "core/base/Arithmetic.h"
#include "core/base/Words.h"

using modResource::GetResString;

Wording::Wording(Text text) : Wording(GetResString(text))
{
    m_fromLibrary = true;
}

Wording::Wording(const QString &text) : m_words([text](Units) { return text; }) {}

Wording Wording::asCaption() const
{
    if (!m_fromLibrary)
        return *this;
    // The result no longer counts as a library text, so a second asCaption() adds no second colon.
    return {[words = m_words](Units units) { return withColon(words(units)); }, m_follows};
}

Wording Wording::onTwoLines() const
{
    return {[caption = asCaption()](Units units) { return ::onTwoLines(caption.in(units)); }, m_follows};
}

Wording byUnits(Text metric, Text english)
{
    // Without the explicit Follows::Units, a text made from a function would count as dependent on
    // the document.
    Wording made([=](Units units) { return textFor(units, metric, english); }, Wording::Follows::Units);
    made.m_fromLibrary = true;
    return made;
}

Wording unitOf(const Quantity &quantity)
{
    if (quantity.unit(Units::English).isEmpty() && quantity.unit(Units::Metric).isEmpty())
        return {};
    return {[quantity](Units units) { return quantity.unit(units); }, Wording::Follows::Units};
}

Wording bracketedUnitOf(const Quantity &quantity)
{
    return {[quantity](Units units) { return '(' + quantity.unit(units) + ')'; }, Wording::Follows::Units};
}

Wording withUnit(Text caption, const Quantity &quantity)
{
    return {[=](Units units) { return withDetail(caption, quantity.unit(units)) + ':'; }, Wording::Follows::Units};
}

Readout::Readout(std::function<double()> value, const Quantity &quantity)
    : text([=](Units units) { return quantity.text(finiteValue(value()), units); }), unit(unitOf(quantity))
{
}
