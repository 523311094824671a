#include "PageMarks.h"

#include "ReferenceTables.h"
#include "TextsByName.h"

#include "core/design/DesignQuantities.h"
#include "core/design/borehole/BoreholeDocument.h"
#include "core/design/horizontal/TrenchRules.h"
#include "core/finance/FinanceDocument.h"
#include "core/finance/FinanceQuantities.h"

#include <QLocale>
#include <QRegularExpression>

namespace {

constexpr Quantity load{.factor = quantity::capacity.factor, .english = "0.0", .metric = "0.0",
                        .englishUnit = Text::UnitKBtuPerHour, .metricUnit = Text::UnitKilowatts};
constexpr Quantity energy{.factor = quantity::capacity.factor, .english = "#,##0", .metric = "#,##0",
                          .englishUnit = Text::UnitKBtu, .metricUnit = Text::UnitKilowattHours};
constexpr Quantity rateOfEmission = quantity::asTyped(quantity::emissionRate, "0.00");

const QHash<QString, const Quantity *> quantities{
    {"conductivity", &quantity::conductivity},
    {"density", &quantity::density},
    {"energy", &energy},
    {"gallons", &quantity::gallons},
    {"length", &quantity::length},
    {"load", &load},
    {"specificHeat", &quantity::specificHeat},
    {"temperature", &quantity::temperature},
    {"waterUsage", &quantity::waterUsage},
};

// Returns a number without ".0" at its end, so "20" for "20.0". Numbers in a sentence read better this way.
QString shortText(const Quantity &quantity, double stored, Units units)
{
    const QString text = quantity.text(stored, units);
    const QString zeroDecimal = QLocale().decimalPoint() + '0';
    return text.endsWith(zeroDecimal) ? text.chopped(zeroDecimal.size()) : text;
}

QString inBothUnits(const Quantity &quantity, double stored, Units first)
{
    const auto in = [&](Units units) { return shortText(quantity, stored, units) + "&nbsp;" + quantity.unit(units); };
    return in(first) + " (" + in(first == Units::Metric ? Units::English : Units::Metric) + ')';
}

// Returns the loop pitch that the program uses if the user types this one. For a pitch that is too small or too large,
// this is the smallest or the largest allowed pitch.
QString nearestAllowedLoopPitch(double typed, Units units)
{
    HorizontalDocument document;
    document.slinkyDimension[loopPitch] = typed;
    limitLoopPitch(document);
    return inBothUnits(quantity::inches, document.slinkyDimension[loopPitch], units);
}

constexpr double tooSmallPitch = 0, tooLargePitch = 1000; // inches

// Help pages contain marks such as {{boreholeYears}}. These functions return the text or the HTML that replaces a mark,
// so that the pages always show the present values of the program.
const QHash<QString, QString (*)(Units)> programValues{
    {"fluids", fluidTablesHtml},
    {"pipeLinks", [](Units) { return pipeTableLinksHtml(); }},
    {"pipes", pipeTablesHtml},
    {"boreholeResistances", boreholeResistancesHtml},
    {"soils", soilPropertiesHtml},
    {"swingAtDepth", temperatureSwingByDepthHtml},
    {"conversions", [](Units) { return unitConversionsHtml(); }},
    {"runningTimes", fullLoadHoursByRunningTimeHtml},
    {"fuels", [](Units) { return fuelEmissionsHtml(); }},
    {"usualEmissionRate", [](Units in) { return inBothUnits(rateOfEmission, CO2Emissions().rate, in); }},
    {"BtuPerWh", [](Units) { return QLocale().toString(BtuPerWh); }},
    {"boreholeYears", [](Units) { return QString::number(BoreholeDocument().numberOfYears); }},
    {"trenchYears", [](Units) { return QString::number(HorizontalDocument().numberOfYears); }},
    {"radiationLimit", [](Units in) { return inBothUnits(quantity::length, BoreholeDocument().radiationLimit, in); }},
    {"mostPipesPerTrench", [](Units) { return QString::number(mostPipesPerTrench); }},
    {"leastPitch", [](Units in) { return nearestAllowedLoopPitch(tooSmallPitch, in); }},
    {"mostPitch", [](Units in) { return nearestAllowedLoopPitch(tooLargePitch, in); }},
};

// Returns the captions for a mark such as {{FileMenu > NewBorehole}} in bold. Returns nothing if it isn't made of names
// of texts.
std::optional<QString> captionPathAsHtml(const QString &mark)
{
    static const QRegularExpression colon(":$"), unit(R"( \([^()]*\)$)");
    QStringList words;
    for (const QString &name : mark.split(" > ")) {
        const auto *found = std::ranges::find(textsByName, name, [](const NamedText &text) { return text.name; });
        if (found == std::end(textsByName))
            return {};
        QString caption = modResource::GetResString(found->text).trimmed().remove(colon);
        // Captions whose names end with "English" contain an English unit, as in "Total Length (ft)". Help pages are
        // also read by users of metric units, so the unit is removed.
        if (name.endsWith("English"))
            caption.remove(unit);
        words.append("<b>" + caption.toHtmlEscaped() + "</b>");
    }
    return words.join(" &gt; ");
}

// Returns the replacement of a mark such as {{length 20}}, {{unit density}} or {{range density 80 110}}.
std::optional<QString> valueRangeOrUnitForMark(const QStringList &words, Units units)
{
    if (const Quantity *quantity = quantities.value(words[0]); quantity && words.size() == 2)
        return inBothUnits(*quantity, words[1].toDouble(), units);

    const Quantity *quantityOfUnitOrRange = quantities.value(words.value(1));
    if (!quantityOfUnitOrRange)
        return {};
    const auto number = [&](int word) { return shortText(*quantityOfUnitOrRange, words[word].toDouble(), units); };
    if (words[0] == "unit")
        return quantityOfUnitOrRange->unit(units);
    if (words[0] == "range" && words.size() == 4)
        return number(2) + " to " + number(3);
    return {};
}

std::optional<QString> replacementOfMark(const QString &mark, Units units)
{
    if (const auto fill = programValues.value(mark))
        return fill(units);
    return mark[0].isUpper() ? captionPathAsHtml(mark) : valueRangeOrUnitForMark(mark.split(' '), units);
}

}

QString replaceMarksInPage(const QString &page, Units units)
{
    static const QRegularExpression marks(R"(\{\{(\w[^{}]*)\}\})");
    QString filled;
    qsizetype copied = 0;
    for (const QRegularExpressionMatch &mark : marks.globalMatch(page)) {
        filled += page.mid(copied, mark.capturedStart() - copied);
        filled += replacementOfMark(mark.captured(1).simplified(), units).value_or(mark.captured());
        copied = mark.capturedEnd();
    }
    return filled + page.mid(copied);
}
