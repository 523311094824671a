#include "Heading.h"

#include "core/base/UnitNames.h"
#include "core/base/Units.h"

#include <QRegularExpression>
#include <map>
#include <utility>

static const QRegularExpression &compiled(const QString &pattern)
{
    thread_local std::map<QString, QRegularExpression> known; // compiling them takes longer than reading a year
    return known.try_emplace(pattern, pattern, QRegularExpression::CaseInsensitiveOption).first->second;
}

static bool holds(const QString &words, const QString &pattern)
{
    return words.contains(compiled(pattern));
}

static constexpr Heading::Unit unknownUnit{0, Heading::Peak};

// Before and after are patterns for what stands around a unit.
static std::optional<Heading::Unit> unitIn(const QString &words, const QString &before, const QString &after)
{
    namespace spelled = unitPattern;
    const struct {
        QString pattern;
        Heading::Unit unit;
    } units[] = { // the first that fits counts, and "kBtu" fits "kBtu/h" too
        // For each area, as in "kWh/m²", "Wm2" and "btu per sq ft".
        {R"((k?wh?|k?btu([ /]*hr?)?)(\s*(/|per)\s*\(?(m|ft|ton)|[ /.*·(-]*(per )?(sf|sq|qm|(m|ft) ?\^?-?[2²])[a-z]*))",
         unknownUnit},
        {spelled::kilowattHours, {kWhPerKBtu, Heading::Total}},
        {spelled::kilowatts, {kWhPerKBtu, Heading::Peak}},
        {"wh|watt[ -]?hours?", {1000 * kWhPerKBtu, Heading::Total}},
        {R"(w(?=\s*([)\]]|$))|watts?)", {1000 * kWhPerKBtu, Heading::Peak}},
        {spelled::kBtuPerHour, {1, Heading::Peak}},
        {spelled::kBtu, {1, Heading::Total}},
        {spelled::BtuPerHour, {1000, Heading::Peak}},
        {"btus?", {1000, Heading::Total}},
        {"w|[mg]wh?|kw[a-z]+|[kmg]?jh?|[a-z]*joules?|[a-z]*btu[a-z]*|(deka)?therms?|thm|ton[ -]?h(r|our)?s?|tons?|"
         "(us)?rt|tr|[kmg]?cal|[a-z]*calor(y|ies?)|quads?|bhp|[a-z ]*horse ?power|k?g/h|%|°[cf]|[€$£]",
         unknownUnit},
    };
    for (const auto &[pattern, unit] : units) {
        if (holds(words, before + '(' + pattern + ')' + after))
            return unit;
    }
    return {};
}

static const QString forEachOther = R"((/| (per|pro|je|par|por) )(?! |(peak|mon(th|at)|mo|mois|mes|hr?|hour)s?\b))";

// Of "kWh/person", "Btu/h-ft²", "kW x 100" and "kW el." only the beginning is a unit of loads.
static std::optional<Heading::Unit> wholeUnitIn(const QString &words, const QString &before,
                                                const QString &after = "(?![a-z])")
{
    const QString more = "(?![a-z])(" + forEachOther
        + R"(| ?[x×*·-] ?(\d|s?f|m\^?[2²])|[ .,]+(el(ec[a-z]*)?\b|e\s*$)))";
    return unitIn(words, before, more) ? unknownUnit : unitIn(words, before, after);
}

// In the languages in which the sides are known.
static const QString means = R"(average|\bavg|\bmean|\bmittel|durchschnitt|moyen|\bmedi[ao]|promedio|gemiddeld|)"
                             R"(gennemsnit|gjennomsnitt|\bsnitt|medel|sredni|prumer|keskiarvo|средн)",
                     sums = R"(tota[lau]|\bsum|\bsom(m[ae]|a)?\b|gesamt|razem|[lł]acznie|celkem|soucet|yhteensa|итог|)"
                            R"(всего|сумм)",
                     years = R"(\byear|\bann(ee|u|o)|anual|\bano\b|jahr|\bjaar|\bar(et|s|lig[a-z]*)?\b|\brok\b|)"
                             R"(\broc[nz]|vuosi|vuode|\bгод)",
                     extremes = R"(\bma(x|ks|ssim)|\bmin(\b|im)|peak|(high|low|larg|small)est|ho(e)?chst|spitze|)"
                                R"(pointe|\bpi(c|co|ek)\b|\bpunta|spids|\btopp?\b|szczyt|spick|huippu|\bмакс|\bмин|)"
                                "extrem";

// "1000 kWh", "10^6 Btu" and "kWh (000s)", but not "Zone 1 kW".
static bool isScaled(const QString &words)
{
    const QString power = R"((1(0{2,}|([.,' ]000)+|0 ?(\^|\*\*) ?\d+|0[²³⁴-⁹]|0?e\+?\d+)|mio\.?|tsd\.?|hundreds?))",
                  unit = "(k?btu|k?wh?|(kilo)?watt)[a-z]*";
    return holds(words, R"((?<![a-z])[x×*·]\s*(1[.,' ]?000|10\^?\d)|\b(1?000['’]?s|000|thousands|millions?)\b)")
        || holds(words, R"((?<![a-z\d]))" + power + R"([ x×*·]*(of )?[(\[]?)" + unit)
        || holds(words, "(?<![a-z])" + unit + R"([)\]]? +)" + power + R"((?!\w))");
}

// Beside the unit in "peak kW" and "Zone 1, thermal kWh" stand only words that explain it; not so in "12 kWh" and
// "kWh primary".
static bool isExplained(const QString &wordsWithUnit)
{
    namespace spelled = unitPattern;
    static const QString units = QStringList{spelled::kilowattHours, spelled::kilowatts, "(watt[ -]?|w)(h|hours?)",
                                             "w|watts?", spelled::kBtuPerHour, spelled::kBtu, spelled::BtuPerHour,
                                             "btus?"}.join('|'),
                         unit = "(?<![a-z])(" + units + ")(?![a-z])",
                         explaining = means + '|' + sums + '|' + years + '|' + extremes +
                             "|^(in|of|for|per|pro|and|net|th.*|sens.*|lat.*|heat.*|cool.*|clg|htg|load.*|last.*|"
                             "leistung|energ.*|power|demand|bedarf|mon(th|at).*|mo|mois|mes|hour.*|hr?)$";
    for (QString part : wordsWithUnit.split(compiled("[,;:]"))) {
        if (!holds(part, unit))
            continue;
        part.remove(compiled(unit));
        for (const QString &word : part.split(compiled("\\W+"), Qt::SkipEmptyParts)) {
            if (!holds(word, explaining))
                return false;
        }
    }
    return true;
}

static std::optional<Heading::Unit> unitOf(const QString &heading)
{
    if (isScaled(heading))
        return unknownUnit;
    for (const QRegularExpressionMatch &match : compiled(R"([(\[{<]([^()\[\]{}<>]*)[)\]}>])").globalMatch(heading)) {
        const QString words = match.captured(1), behind = heading.mid(match.capturedEnd()); // as in "(kWh) per m²"
        if (const auto unit = wholeUnitIn(words, "(?<![a-z])"))
            return isExplained(words) && !holds(behind, "^ ?" + forEachOther) ? unit : unknownUnit;
    }
    return wholeUnitIn(heading, "((?<![a-z])|(?<=ing|load|peak|total))");
}

bool isSumOrExtreme(const QString &words)
{
    return holds(simplifiedWords(words), means + '|' + sums + '|' + years + '|' + extremes);
}

static std::optional<int> sideIn(const QString &words, const QString &ofCooling, const QString &ofHeating)
{
    const bool cools = holds(words, ofCooling), heats = holds(words, ofHeating);
    return cools == heats ? std::nullopt : std::optional<int>(cools ? cooling : heating);
}

Heading::Heading(const QString &heading)
{
    const QString words = simplifiedWords(heading);
    const QString plainCooling = "cool|clg|kue?hl|froid",
                  plainHeating = "heat(?! ?(pump|gain|rej|inj|to |into))|htg|heiz|chauff";
    side = sideIn(words,
                  plainCooling + // heat that goes into the ground comes from cooling
                      "|\\bchill|k(a|ae)lte|rafraich|refrig|\\bfrio|raffre|freddo|arrefec|koel|køl|kjøl|\\bkyl|"
                      "ch[lł]od|chlaz|jaahdy|охлаж|inject|inye[ck]|iniez|reject|heat ?gain|heat (in)?to |"
                      "eintrag",
                  plainHeating +
                      "|w(a|ae)rme(?!pumpe|eintrag|gewinn)|chaud|chaleur|calef|\\bcalor\\b|riscald|aquec|verwarm|"
                      "warmte|varme|varmn|ogrzew|\\bciep[lł]|vytap|lammit|отопл|extracti|extracc|estrazi|entzug");
    plainSide = sideIn(words, plainCooling, plainHeating).has_value();
    unit = unitOf(words);
    time = !side && holds(words, R"(^(hours?|hr|date|time|months?|days?)\b)");
    const QString figures = R"(\bs?cop\b|\bs?eer\b|efficien|set[ -]?point|temp(?!erate|or)|cost)",
                  energy = R"(ele[ck]t?r|\belec\b|strom\b|\bgas\b|fuel|\bfans?\b|(?<!heat)(?<!heat[ -])pumps?\b)";
    noLoad = holds(words, figures) || (holds(words, energy) && !holds(words, "(cool|heat)ing load|(kuhl|heiz)last"));
    const QString others = // a side may include them, as in "Heating (incl. hot water)"
        R"(\bdhw\b|(hot|warm|domestic|service|tap)[ -]?water|(warm|brauch)wasser|eau chaude|\b[ea]cs\b|)"
        R"(agua (cal|que)|acqua calda|\baqs\b|varmt|brugsvand|\bcwu\b|\btuv\b|kayttoves|гвс|горяч|\blight|beleucht|)"
        "licht|eclair|il?lumina|belys|oswietl|osvetl|valaist|освещ";
    noLoad = noLoad || (!side && holds(words, others));
    const bool single = !holds(words, R"(\w\W+\w)");
    load = (unit && unit->perKBtu > 0) || single ||
        holds(words, "load|demand|last|bedarf|besoin|charge|carga|carico|fabbisogno");

    if (holds(words, "peak|max")) // "Total cooling peak" is a peak
        figure = Peak;
    else if (holds(words, "total|energy|sum"))
        figure = Total;
    else if (holds(words, means) && !(unit && unit->figure == Total))
        figure = Average;
    else if (unit)
        figure = unit->figure;
}

QList<Heading::Unit> unitsOfTitle(const QString &title)
{
    const QString words = simplifiedWords(title);
    if (holds(words, "^(metric|english)$"))
        return {{holds(words, "metric") ? kWhPerKBtu : 1, Heading::Peak}};
    static const QString separator = R"([,;&)\]]|\b(and|und|et)\b)", introduction = R"(\bin |\bunits?:? *|[(\[])",
                         after = R"((?=[. ]*$| (for|fur|pour|para|per|pro|je|at|each)\b))";
    QList<Heading::Unit> units;
    bool mayFollow = !words.contains(' '); // without an introduction: a single word, or more units behind the first
    for (const QString &part : words.split(compiled(separator))) {
        bool introduced = false;
        for (const QString &named : part.split(compiled(introduction))) {
            const QString unitWords = named.trimmed();
            if (std::exchange(introduced, true) || mayFollow) {
                const auto unit = isScaled(unitWords) ? unknownUnit : wholeUnitIn(unitWords, "^", after);
                mayFollow = unit.has_value();
                if (unit)
                    units.append(*unit);
            }
        }
    }
    return units;
}
