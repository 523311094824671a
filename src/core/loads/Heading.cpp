#include "Heading.h"

#include "core/base/Units.h"

#include <QRegularExpression>
#include <map>

static const QRegularExpression &compiled(const QString &pattern)
{
    thread_local std::map<QString, QRegularExpression> known; // compiling them takes longer than reading a year
    return known.try_emplace(pattern, pattern, QRegularExpression::CaseInsensitiveOption).first->second;
}

static bool holds(const QString &words, const QString &pattern)
{
    return words.contains(compiled(pattern));
}

// "Kühllast (Btu x 1000)" as "kuhllast (kbtu)"
static QString simplified(const QString &words)
{
    QString text = words.toLower().normalized(QString::NormalizationForm_D);
    text.removeIf([](QChar c) { return c.isMark(); });
    const QString thousand = R"((1[.,' ]?000|10\^?3|10³|thousands?( of)?))", times = R"(\s*[x×*·])";
    text.replace(compiled("\\b" + thousand + '(' + times + R"()?\s*(?=btu|wh?\b|watt))"), "k");
    text.replace(compiled(R"(\b(btu[^\s)\]]*|wh?|watts?))" + times + "\\s*" + thousand), "k\\1");
    return text;
}

// Before and after are patterns for what stands around a unit.
static std::optional<Heading::Unit> unitIn(const QString &words, const QString &before, const QString &after)
{
    const QString perHour = R"((\s*/\s*h(r|our)?|[ _]per[ _]h(r|our)?|[ _]?hr?))",
                  heat = "([ _.]?th?(erm(al|isch)?)?)?";
    const struct {
        QString pattern;
        Heading::Unit unit;
    } units[] = {
        {R"((k?wh?|k?btu(/?hr?)?)\s*(/|per)\s*\(?(m\^?[2²]?|ft|sf|sq|ton))", {0, Heading::Peak}}, // for each area
        {"kw[ .·*-]?h" + heat + "|kilowatt[ -]?hours?", {kWhPerKBtu, Heading::Total}},
        {"kw" + heat + "|kilowatts?", {kWhPerKBtu, Heading::Peak}},
        {"wh|watt[ -]?hours?", {1000 * kWhPerKBtu, Heading::Total}},
        {R"(w(?=\s*([)\]]|$))|watts?)", {1000 * kWhPerKBtu, Heading::Peak}},
        {"mbh|kbtu" + perHour, {1, Heading::Peak}},
        {"kbtus?", {1, Heading::Total}},
        {"btu" + perHour, {1000, Heading::Peak}},
        {"btus?", {1000, Heading::Total}},
        {"w|[mg]wh?|kw[a-z]+|[kmg]?j|[a-z]*joules?|[a-z]*btu[a-z]*|(deka)?therms?|ton[ -]?h(r|our)?s?|tons?|tr|rt|kcal|"
         "%|°[cf]",
         {0, Heading::Peak}},
    };
    for (const auto &[pattern, unit] : units) {
        if (holds(words, before + '(' + pattern + ')' + after))
            return unit;
    }
    return {};
}

static std::optional<Heading::Unit> unitOf(const QString &heading)
{
    constexpr Heading::Unit unknown{0, Heading::Peak};
    if (holds(heading, R"((?<![a-z])[x×*·]\s*(1[.,' ]?000|10\^?\d))"))
        return unknown;

    const QString words = "[ ,;:/._-]|peak|max(imum)?|total|sum|loads?|heating|cooling|hourly|monthly",
                  besideUnit = '(' + words + "|per|month|mo|hr?|hour)*$",
                  noUnit = "^(" + words +
        "|[0-9]|annual|sensible|latent|net|gross|th|design|demand|zones?|building|block|"
        "floor|room|system)*$";
    bool hasUnknown = false;
    for (const QRegularExpressionMatch &match : compiled(R"([(\[{<]([^()\[\]{}<>]*)[)\]}>])").globalMatch(heading)) {
        const QString content = match.captured(1).trimmed();
        if (const auto unit = unitIn(content, "^(in |units?:? *)?", besideUnit))
            return unit;
        hasUnknown = hasUnknown || !holds(content, noUnit);
    }
    return hasUnknown ? unknown : unitIn(heading, "((?<![a-z])|(?<=ing|load|peak|total))", "(?![a-z])");
}

// Heat that goes into the ground comes from cooling.
static std::optional<int> sideIn(const QString &words)
{
    const bool cools = holds(words,
                             "cool|clg|\\bchill|kue?hl|k(a|ae)lte|froid|rafraich|refrig|\\bfrio|raffre|freddo|"
                             "arrefec|koel|køl|kjøl|\\bkyl|ch[lł]od|chlaz|jaahdy|охлаж|"
                             "inject|inye[ck]|iniez|reject|heat[ _]?gain|heat[ _](in)?to[ _]|eintrag"),
               heats = holds(words,
                             "heat(?![ _]?(pump|gain|rej|inj|to[ _]|into))|htg|heiz|"
                             "w(a|ae)rme(?!pumpe|eintrag|gewinn)|chauff|chaleur|calef|\\bcalor\\b|riscald|aquec|"
                             "verwarm|warmte|varme|varmn|ogrzew|\\bciep[lł]|vytap|lammit|отопл|"
                             "extracti|extracc|estrazi|entzug");
    return cools == heats ? std::nullopt : std::optional<int>(cools ? cooling : heating);
}

Heading::Heading(const QString &heading)
{
    const QString words = simplified(heading);
    side = sideIn(words);
    unit = unitOf(words);
    time = !side && holds(words, R"(^(hours?|hr|date|time|months?|days?)\b)");
    noLoad = holds(words,
                   R"(ele[ck]t?r|\belec\b|strom\b|\bs?cop\b|\bs?eer\b|efficien|set[ _-]?point|temp|\bgas\b|fuel)"
                   R"(|cost|\bfans?\b|(?<!heat)(?<!heat[ _-])pumps?\b)");
    const bool single = !holds(words, R"(\w\W+\w)");
    load = (unit && unit->perKBtu > 0) || single ||
        holds(words, "load|demand|last|bedarf|besoin|charge|carga|carico|fabbisogno");

    if (holds(words, "peak|max")) // "Total cooling peak" is a peak
        figure = Peak;
    else if (holds(words, "total|energy|sum"))
        figure = Total;
    else if (unit)
        figure = unit->figure;
}

std::optional<Heading::Unit> unitOfTitle(const QString &title)
{
    const QString words = simplified(title);
    if (holds(words, "^(metric|english)$"))
        return Heading::Unit{holds(words, "metric") ? kWhPerKBtu : 1, Heading::Peak};
    return unitIn(words, R"((^(?=\S+$)|[(\[]|\bin |\bunits?:? *))", R"(\s*([)\].,;]\s*$|[)\]]|$))");
}
