#include "Heading.h"

#include "core/base/Units.h"

#include <QRegularExpression>
#include <map>

static bool holds(const QString &words, const QString &pattern)
{
    thread_local std::map<QString, QRegularExpression> compiled; // compiling them takes longer than reading a year
    const auto found = compiled.try_emplace(pattern, pattern, QRegularExpression::CaseInsensitiveOption).first;
    return words.contains(found->second);
}

// Before and after are patterns for what stands around a unit.
static std::optional<Heading::Unit> unitIn(const QString &words, const QString &before, const QString &after)
{
    const QString perHour = R"((\s*/\s*h(r|our)?|[ _]per[ _]h(r|our)?|[ _]?hr?))";
    const struct {
        QString pattern;
        Heading::Unit unit;
    } units[] = {
        {R"((k?wh?|k?btu(/?hr?)?)\s*(/|per)\s*\(?(m\^?[2²]?|ft|sf|sq))", {0, Heading::Peak}}, // for each area
        {"kwh|kilowatt[ -]?hours?", {kWhPerKBtu, Heading::Total}},
        {"kw|kilowatts?", {kWhPerKBtu, Heading::Peak}},
        {"wh|watt[ -]?hours?", {1000 * kWhPerKBtu, Heading::Total}},
        {R"(w(?=\s*([)\]]|$))|watts?)", {1000 * kWhPerKBtu, Heading::Peak}},
        {"mbh|kbtu" + perHour, {1, Heading::Peak}},
        {"kbtus?", {1, Heading::Total}},
        {"btu" + perHour, {1000, Heading::Peak}},
        {"btus?", {1000, Heading::Total}},
        {"w|[mg]wh?|[kmg]?j|joules?|mm?btuh?|therms?|tons?|tr|rt|kcal|%|°[cf]", {0, Heading::Peak}},
    };
    for (const auto &[pattern, unit] : units) {
        if (holds(words, before + '(' + pattern + ')' + after))
            return unit;
    }
    return {};
}

static std::optional<int> sideIn(const QString &words)
{
    const bool cools = holds(words, "cool|clg|k(ü|Ü|ue)hl|froid"),
               heats = holds(words, "heat(?![ _]?(pump|gain|rej|inj))|htg|heiz|chauff");
    return cools == heats ? std::nullopt : std::optional<int>(cools ? cooling : heating);
}

Heading::Heading(const QString &words)
    : side(sideIn(words)), unit(unitIn(words, "((?<![a-z])|(?<=ing|load|peak|total))", "(?![a-z])")),
      time(!side && holds(words, R"(^(hours?|hr|date|time|months?|days?)\b)"))
{
    if (holds(words, "peak|max")) // "Total cooling peak" is a peak
        figure = Peak;
    else if (holds(words, "total|energy|sum"))
        figure = Total;
    else if (unit)
        figure = unit->figure;
}

std::optional<Heading::Unit> unitOfTitle(const QString &words)
{
    if (holds(words, "^(metric|english)$"))
        return Heading::Unit{holds(words, "metric") ? kWhPerKBtu : 1, Heading::Peak};
    return unitIn(words, R"((^(?=\S+$)|[(\[]|\bin |\bunits?:? *))", R"(\s*([)\].,;]\s*$|[)\]]|$))");
}
