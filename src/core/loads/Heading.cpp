#include "Heading.h"

#include "core/base/UnitNames.h"
#include "core/base/Units.h"

#include <QRegularExpression>
#include <map>
#include <utility>

static const QRegularExpression &compiled(const QString &pattern)
{
    // Each pattern is compiled only once, because compiling takes longer than reading a whole table.
    thread_local std::map<QString, QRegularExpression> known;
    return known.try_emplace(pattern, pattern, QRegularExpression::CaseInsensitiveOption).first->second;
}

static bool fits(const QString &words, const QString &pattern)
{
    return words.contains(compiled(pattern));
}

static constexpr Heading::Unit unknownUnit{0, Heading::Peak};

// Returns the unit of loads that these words contain. Returns unknownUnit for a unit that can't be used, such as tons,
// and nothing if there is no unit. `before` and `after` are patterns that the text around the unit must match.
static std::optional<Heading::Unit> findUnit(const QString &words, const QString &before, const QString &after)
{
    namespace spelled = unitPattern;
    const struct {
        QString pattern;
        Heading::Unit unit;
    } units[] = {
        // The first pattern that fits is used. So "kBtu/h" comes before "kBtu", which would fit "kBtu/h", too.
        //
        // The next pattern fits loads per area, which can't be used: "kWh/m²", "Wm2", "btu per sq ft".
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
        if (fits(words, before + '(' + pattern + ')' + after))
            return unit;
    }
    return {};
}

static const QString perOtherQuantity = R"((/| (per|pro|je|par|por) )(?! |(peak|mon(th|at)|mo|mois|mes|hr?|hour)s?\b))";

// Returns the unit of loads that these words contain, as findUnit does. But returns unknownUnit if the words after the
// unit change its meaning, as in "kWh/person", "Btu/h-ft²", "kW x 100" and "kW el.".
static std::optional<Heading::Unit> findCompleteUnit(const QString &words, const QString &before,
                                                     const QString &after = "(?![a-z])")
{
    const QString more = "(?![a-z])(" + perOtherQuantity
        + R"(| ?[x×*·-] ?(\d|s?f|m\^?[2²])|[ .,]+(el(ec[a-z]*)?\b|e\s*$)))";
    return findUnit(words, before, more) ? unknownUnit : findUnit(words, before, after);
}

// Patterns for words such as "average", "total", "year" and "peak", in the same languages as the words for cooling and
// heating below.
static const QString means = R"(average|\bavg|\bmean|\bmittel|durchschnitt|moyen|\bmedi[ao]|promedio|gemiddeld|)"
                             R"(gennemsnit|gjennomsnitt|\bsnitt|medel|sredni|prumer|keskiarvo|средн)",
                     sums = R"(tota[lau]|\bsum|\bsom(m[ae]|a)?\b|gesamt|razem|[lł]acznie|celkem|soucet|yhteensa|итог|)"
                            R"(всего|сумм)",
                     years = R"(\byear|\bann(ee|u|o)|anual|\bano\b|jahr|\bjaar|\bar(et|s|lig[a-z]*)?\b|\brok\b|)"
                             R"(\broc[nz]|vuosi|vuode|\bгод)",
                     extremes = R"(\bma(x|ks|ssim)|\bmin(\b|im)|peak|(high|low|larg|small)est|ho(e)?chst|spitze|)"
                                R"(pointe|\bpi(c|co|ek)\b|\bpunta|spids|\btopp?\b|szczyt|spick|huippu|\bмакс|\bмин|)"
                                "extrem";

// Returns whether the unit is multiplied by a power of ten, as in "1000 kWh", "10^6 Btu" and "kWh (000s)". The number
// in "Zone 1 kW" doesn't multiply the unit.
static bool hasUnitTimesPowerOfTen(const QString &words)
{
    const QString power = R"((1(0{2,}|([.,' ]000)+|0 ?(\^|\*\*) ?\d+|0[²³⁴-⁹]|0?e\+?\d+)|mio\.?|tsd\.?|hundreds?))",
                  unit = "(k?btu|k?wh?|(kilo)?watt)[a-z]*";
    return fits(words, R"((?<![a-z])[x×*·]\s*(1[.,' ]?000|10\^?\d)|\b(1?000['’]?s|000|thousands|millions?)\b)")
        || fits(words, R"((?<![a-z\d]))" + power + R"([ x×*·]*(of )?[(\[]?)" + unit)
        || fits(words, "(?<![a-z])" + unit + R"([)\]]? +)" + power + R"((?!\w))");
}

// Patterns for words that mean cooling or heating, in many languages. A building that is cooled puts heat into the
// ground. So words such as "inject" mean cooling, and words such as "extract" mean heating.
static const QString coolingNames = "cool|clg|kue?hl|froid",
                     heatingNames = "heat(?! ?(pump|gain|rej|inj|to |into))|htg|heiz|chauff",
                     moreCoolingNames =
                         R"(|\bchill|\bcold\b(?! water)|k(a|ae)lte|rafraich|refrig|\bfrio|[ns]friam|raffre|freddo|)"
                         R"(arrefec|koel|koude|køl|kjøl|kulde|\bkyl|ch[lł]od|chla[dz]|jaahdy|охлаж|inject|inye[ck]|)"
                         "iniez|reject|heat ?gain|heat (in)?to |eintrag",
                     moreHeatingNames =
                         R"(|\bboiler|w(a|ae)rme(?!pumpe|eintrag|gewinn)|chaud|chaleur|calef|calent|\bcalor\b|riscald|)"
                         R"(\bcaldo\b|aquec|verwarm|warmte|varm(e|n|ing)|ogrzew|\bciep[lł]|vytap|topeni|lammit|отопл|)"
                         "extract(i|ed)|extracc|estrazi|entzug",
                     airConditioning = R"(\b(a/?c|a(ir|ire|ria) ?a?con[a-z]*|clima?|climati[sz][a-z]*|)"
                                       R"(klima(anlage|t[iy][sz][a-z]*)?)\b)";

static const QString &loadUnitPattern()
{
    namespace spelled = unitPattern;
    static const QString units = QStringList{spelled::kilowattHours, spelled::kilowatts, "(watt[ -]?|w)(h|hours?)",
                                             "w|watts?", spelled::kBtuPerHour, spelled::kBtu, spelled::BtuPerHour,
                                             "btus?"}.join('|'),
                         whole = "(?<![a-z])(" + units + ")(?![a-z])";
    return whole;
}

// Returns whether all words are usual for the load of a whole building, as in "Central cooling coil load (kW)". In
// "Solar heat gain (kW)", the word "Solar" isn't.
static bool hasOnlyUsualWords(QString words)
{
    static const QString plain =
        means + '|' + sums + '|' + years + '|' + extremes + '|' + coolingNames + moreCoolingNames + '|' + heatingNames +
        moreHeatingNames +
        "|^(a|and|in|of|de|for|from|per|pro|by|the|net|th.*|sens.*|lat.*|.*load.*|.*last.*|.*leistung|.*energ.*|power|"
        "rate|.*demand.*|requi.*|.*bedarf|besoins?|puissance|charge|carga|carico|fabbisogno|mon(th|at).*|mo|mois|mes|"
        "hour(ly)?|hr?|rooms?|space|zone|bldg|building|facility|whole|plant|coils?|central|terminal|main|ideal|supply|"
        "air|system|side|district.*|gains?|loss(es)?|q)$";
    words.remove(compiled(loadUnitPattern())).remove(compiled(airConditioning));
    const QStringList each = words.split(compiled(R"([^\p{L}\p{N}]+)"), Qt::SkipEmptyParts);
    return std::ranges::all_of(each, [](const QString &word) { return fits(word, plain); });
}

// Returns whether all words beside the unit are usual, as in "peak kW" and in "thermal kWh". Unusual words may change
// the unit's meaning, as in "12 kWh" and "kWh primary". If the text has commas, only the part with the unit is checked.
static bool hasOnlyUsualWordsBesideUnit(const QString &wordsWithUnit)
{
    for (const QString &part : wordsWithUnit.split(compiled("[,;:]"))) {
        if (fits(part, loadUnitPattern()) && !hasOnlyUsualWords(part))
            return false;
    }
    return true;
}

static std::optional<Heading::Unit> unitOf(const QString &heading)
{
    if (hasUnitTimesPowerOfTen(heading))
        return unknownUnit;
    for (const QRegularExpressionMatch &match : compiled(R"([(\[{<]([^()\[\]{}<>]*)[)\]}>])").globalMatch(heading)) {
        // In "Heating (kWh) per m²", `words` is "kWh" and `behind` is " per m²".
        const QString words = match.captured(1), behind = heading.mid(match.capturedEnd());
        if (const auto unit = findCompleteUnit(words, "(?<![a-z])"))
            return hasOnlyUsualWordsBesideUnit(words) && !fits(behind, "^ ?" + perOtherQuantity) ? unit : unknownUnit;
    }
    return findCompleteUnit(heading, "((?<![a-z])|(?<=ing|load|peak|total))");
}

bool isSumOrExtreme(const QString &words)
{
    return fits(simplifiedWords(words), means + '|' + sums + '|' + years + '|' + extremes);
}

static std::optional<int> sideIn(const QString &words, const QString &ofCooling, const QString &ofHeating)
{
    const bool cools = fits(words, ofCooling), heats = fits(words, ofHeating);
    return cools == heats ? std::nullopt : std::optional<int>(cools ? cooling : heating);
}

// Separates words that are written together: returns "mass Flow Rate Heating" for "massFlowRateHeating". Units such as
// "kWh" stay whole. So do "EnergyTransfer" and "DistrictHeatingWater", which are usual names of loads.
static QString withWordsApart(QString heading)
{
    static const QRegularExpression nextWord(R"((?<=\p{Ll}{2}|\p{Lu}{2}|\d)(?=\p{Lu}\p{Ll})(?!Transfer|Water))");
    return heading.replace(nextWord, " ");
}

Heading::Heading(const QString &heading)
{
    const QString words = simplifiedWords(heading);
    side = sideIn(words, coolingNames + moreCoolingNames, heatingNames + moreHeatingNames);
    const bool byAirConditioning = !side && fits(words, airConditioning);
    if (byAirConditioning)
        side = cooling;
    unit = unitOf(words);
    time = !side && fits(words, R"(^(hours?|hr|date|time|months?|days?)\b)");
    const QString figures = R"(\bs?cop\b|\bs?eer\b|efficien|set[ -]?point|temp(?!erate|or)|cost)",
                  energy = R"(ele[ck]t?r|\belec\b|strom\b|\bgas\b|fuel|\bfans?\b|(?<!heat)(?<!heat[ -])pumps?\b)";
    isOtherThanLoad =
        fits(words, figures) || (fits(words, energy) && !fits(words, "(cool|heat)ing load|(kuhl|heiz)last"));
    hasUnusualWords = !hasOnlyUsualWords(side ? simplifiedWords(withWordsApart(heading)) : words);
    const bool namesLoad = fits(words, R"(load|demand|last|bedarf|besoin|charge|carga|carico|fabbisogno|^\W*\w+\W*$)");
    if (byAirConditioning)
        doubt = 2;
    else if (!namesLoad && !(unit && unit->perKBtu > 0))
        doubt = 3;
    else if (!sideIn(words, coolingNames, heatingNames))
        doubt = 1;

    if (fits(words, "peak|max")) // is checked before "total", because "Total cooling peak" is a peak
        figure = Peak;
    else if (fits(words, "total|energy|sum"))
        figure = Total;
    else if (fits(words, means) && !(unit && unit->figure == Total))
        figure = Average;
    else if (unit)
        figure = unit->figure;
}

QList<Heading::Unit> unitsOfTitle(const QString &title)
{
    const QString words = simplifiedWords(title);
    static const QString separator = R"([,;&)\]]|\b(and|und|et)\b)", introduction = R"(\bin |\bunits?[:= ]*|[(\[])",
                         after = R"((?=( ?/ ?(h|hr|hour|month))?[. ]*$| (for|fur|pour|para|per|pro|je|at|each)\b))";
    const auto unitNamed = [](const QString &unit) -> std::optional<Heading::Unit> {
        if (fits(unit, "^(metric|english)$"))
            return Heading::Unit{fits(unit, "metric") ? kWhPerKBtu : 1, Heading::Peak};
        return hasUnitTimesPowerOfTen(unit) ? unknownUnit : findCompleteUnit(unit, "^", after);
    };
    QList<Heading::Unit> units;
    // Usually a word such as "in" introduces a unit. This word may be missing if the title consists of the unit, as in
    // "Metric units", and after another unit, as in "kW and MWh".
    bool mayLackIntroduction = fits(words, R"(^\S*( units)?$)");
    for (const QString &part : words.split(compiled(separator))) {
        bool introduced = false;
        for (const QString &named : part.split(compiled(introduction))) {
            const QString unitWords = named.trimmed();
            if (std::exchange(introduced, true) || mayLackIntroduction) {
                const auto unit = unitNamed(unitWords);
                mayLackIntroduction = unit.has_value();
                if (unit)
                    units.append(*unit);
            }
        }
    }
    return units;
}
