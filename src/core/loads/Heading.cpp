#include "Heading.h"

#include "core/base/UnitNames.h"
#include "core/base/Units.h"

#include <QRegularExpression>
#include <map>

// All patterns in this file are for words that lowerCaseWithKiloUnits has returned. So they are in lower case and have
// "a" for "ä". Patterns of one kind stand in a list, with the language behind each line.

static const QRegularExpression &compiled(const QString &pattern)
{
    // Each pattern is compiled only once, because compiling takes longer than reading a whole table.
    thread_local std::map<QString, QRegularExpression> known;
    return known.try_emplace(pattern, pattern, QRegularExpression::CaseInsensitiveOption).first->second;
}

static bool contains(const QString &words, const QString &pattern)
{
    return words.contains(compiled(pattern));
}

static QString anyOf(const QStringList &patterns)
{
    return '(' + patterns.join('|') + ')';
}

// The usual words for cooling and heating. Only with these words a column is certainly meant, see Heading::doubt.
static const QString usualCooling = anyOf({
    "cool|clg", // English
    "kue?hl",   // German
    "froid",    // French
});
static const QString usualHeating = anyOf({
    "heat(?! ?(pump|gain|rej|inj|to |into))|htg", // English; "heat gain" means cooling
    "heiz",                                       // German
    "chauff",                                     // French
});

// All words for cooling and heating. A building that is cooled puts heat into the ground. So words such as "inject"
// mean cooling, and words such as "extract" mean heating.
static const QString coolingWords = anyOf({
    usualCooling,
    R"(\bchill|\bcold\b(?! water)|inject|reject|heat ?gain|heat (in)?to )", // English
    "k(a|ae)lte|eintrag",                                                   // German
    "rafraich|refrig",                                                      // French; also Spanish and Portuguese
    R"(\bfrio|nfriam|inye[ck])",                                            // Spanish
    "sfriam|arrefec",                                                       // Portuguese
    "raffre|freddo|iniez",                                                  // Italian
    "koel|koude",                                                           // Dutch
    R"(køl|kjøl|kulde|\bkyl)",                                              // Danish, Norwegian, Swedish
    "ch[lł]od|chla[dz]",                                                    // Polish, Czech
    "jaahdy",                                                               // Finnish
    "охлаж",                                                                // Russian
});
static const QString heatingWords = anyOf({
    usualHeating,
    R"(\bboiler|extract(i|ed))",                 // English
    "w(a|ae)rme(?!pumpe|eintrag|gewinn)|entzug", // German
    "chaud|chaleur",                             // French
    R"(calef|calent|\bcalor\b|extracc)",         // Spanish
    "aquec",                                     // Portuguese
    R"(riscald|\bcaldo\b|estrazi)",              // Italian
    "verwarm|warmte",                            // Dutch
    "varm(e|n|ing)",                             // Danish, Norwegian, Swedish
    R"(ogrzew|\bciep[lł]|vytap|topeni)",         // Polish, Czech
    "lammit",                                    // Finnish
    "отопл",                                     // Russian
});
static const QString airConditioning =
    R"(\b(a/?c|a(ir|ire|ria) ?a?con[a-z]*|clima?|climati[sz][a-z]*|klima(anlage|t[iy][sz][a-z]*)?)\b)";

static const QString means = anyOf({
    R"(average|\bavg|\bmean)",                  // English
    R"(\bmittel|durchschnitt)",                 // German
    "moyen",                                    // French
    R"(\bmedi[ao]|promedio)",                   // Spanish, Portuguese, Italian
    "gemiddeld",                                // Dutch
    R"(gennemsnit|gjennomsnitt|\bsnitt|medel)", // Danish, Norwegian, Swedish
    "sredni|prumer",                            // Polish, Czech
    "keskiarvo",                                // Finnish
    "средн",                                    // Russian
});
static const QString sums = anyOf({
    R"(tota[lau]|\bsum)",             // English; also in many other languages
    "gesamt",                         // German
    R"(\bsom(m[ae]|a)?\b)",           // French, Italian, Portuguese, Dutch
    "razem|[lł]acznie|celkem|soucet", // Polish, Czech
    "yhteensa",                       // Finnish
    "итог|всего|сумм",                // Russian
});
static const QString years = anyOf({
    R"(\byear|\bannu)",             // English
    "jahr",                         // German
    R"(\bann(ee|o)|anual|\bano\b)", // French, Italian, Spanish, Portuguese
    R"(\bjaar)",                    // Dutch
    R"(\bar(et|s|lig[a-z]*)?\b)",   // Danish, Norwegian, Swedish
    R"(\brok\b|\broc[nz])",         // Polish, Czech
    "vuosi|vuode",                  // Finnish
    R"(\bгод)",                     // Russian
});
static const QString extremes = anyOf({
    R"(\bma(x|ks|ssim)|\bmin(\b|im)|extrem)", // many languages
    "peak|(high|low|larg|small)est",          // English
    "ho(e)?chst|spitze",                      // German
    R"(pointe|\bpi(c|co|ek)\b|\bpunta)",      // French, Spanish, Dutch, Italian
    R"(spids|\btopp?\b)",                     // Danish, Norwegian, Swedish
    "szczyt|spick",                           // Polish, Czech
    "huippu",                                 // Finnish
    R"(\bмакс|\bмин)",                        // Russian
});

static constexpr Heading::Unit unreadableUnit{0, Heading::Peak};

// Loads for each metre, foot or ton, and for each square metre or square foot.
static const QString loadPerSize =
    "(k?wh?|k?btu([ /]*hr?)?)"
    + anyOf({
        R"(\s*(/|per)\s*\(?(m|ft|ton))",                          // "kWh/m" and "Btu per ft", but not "kWh/month"
        R"([ /.*·(-]*(per )?(sf|sq|qm|(m|ft) ?\^?-?[2²])[a-z]*)", // "kWh/m²", "Wm2", "btu per sq ft", but not "kW main"
    });
// Units that the program can't convert to kBtu, or that aren't units of loads.
static const QString unusableUnits = anyOf({
    "[mg]wh?|kw[a-z]+|[kmg]?jh?|[a-z]*joules?|[a-z]*btu[a-z]*|(deka)?therms?|thm|[kmg]?cal|[a-z]*calor(y|ies?)",
    "ton[ -]?h(r|our)?s?|tons?|(us)?rt|tr|quads?|bhp|[a-z ]*horse ?power",
    "k?g/h|%|°[cf]|[€$£]",
});

// Returns the unit of loads in these words, such as kWh in "cooling (kwh)". Returns unreadableUnit if there is a unit
// that can't be used, such as tons or "kWh/m²", and nothing if there is none. `patternBefore` and `patternAfter` are
// regular expressions for the text right before and right after the unit.
static std::optional<Heading::Unit> findUnit(const QString &words, const QString &patternBefore,
                                             const QString &patternAfter)
{
    const auto hasUnit = [&](const QString &unit) {
        return contains(words, patternBefore + '(' + unit + ')' + patternAfter);
    };
    if (hasUnit(loadPerSize)) // comes first, because the "kWh" in "kWh/m²" would be found below
        return unreadableUnit;
    for (const LoadUnit &unit : loadUnits()) {
        if (hasUnit(unit.spellings))
            return Heading::Unit{unit.perKBtu, unit.isPower ? Heading::Peak : Heading::Total};
    }
    // The loop above finds a "w" that surely means watts, as in "cooling (w)". In "cooling w wing" this isn't clear.
    const bool isUnusable = hasUnit(unusableUnits) || hasUnit("w");
    return isUnusable ? std::optional(unreadableUnit) : std::nullopt;
}

// Fits a division that changes the meaning of a unit: "/person" and " per m²", but not "/h", "/peak" and " per month".
// A "/" before a blank only separates words.
static const QString perOtherQuantity = R"((/| (per|pro|je|par|por) )(?! |(peak|mon(th|at)|mo|mois|mes|hr?|hour)s?\b))";

// Returns the unit of loads that these words contain, as findUnit does. But returns unreadableUnit if the words after
// the unit change its meaning.
static std::optional<Heading::Unit> findUnitOrUnreadable(const QString &words, const QString &patternBefore,
                                                         const QString &patternAfter = "(?![a-z])")
{
    static const QString changesMeaning = "(?![a-z])" + anyOf({
        perOtherQuantity,                   // "kWh/person"
        R"( ?[x×*·-] ?(\d|s?f|m\^?[2²]))",  // "kW x 100", "Btu/h-ft²" and "W·m^2", but not "kW - Zone 1"
        R"([ .,]+(el(ec[a-z]*)?\b|e\s*$))", // "kW el.", "kWh electric" and "kW e", but not "kW east"
    });
    return findUnit(words, patternBefore, changesMeaning) ? unreadableUnit
                                                          : findUnit(words, patternBefore, patternAfter);
}

// Returns whether the unit is multiplied by a power of ten, as in "1000 kWh", "10^6 Btu" and "kWh (000s)". Loads in
// such a unit can't be read. The number in "Zone 1 kW" doesn't multiply the unit.
static bool hasUnitTimesPowerOfTen(const QString &words)
{
    // These words multiply the unit wherever they stand, as in "Loads in thousands (kWh)".
    static const QString multiplierAnywhere = anyOf({
        R"((?<![a-z])[x×*·]\s*(1[.,' ]?000|10\^?\d))",  // "x 1000" and "x 10^6", but not "max 1000"
        R"(\b(1?000['’]?s|000|thousands|millions?)\b)", // "000s", "millions" and "1,000 kWh", but not "2000"
    });
    // These numbers multiply the unit only if they stand beside it. Elsewhere they may number a zone, for example.
    static const QString multiplierBesideUnit = anyOf({
        "100+",                  // "100", "1000" and so on
        R"(1([.,' ]000)+)",      // "1,000kWh", without a blank, which the pattern above doesn't find
        R"(10 ?(\^|\*\*) ?\d+)", // "10^6" and "10**6"
        "10[²³⁴-⁹]",             // "10⁶"
        R"(10?e\+?\d+)",         // "1e6"
        R"(mio\.?|tsd\.?)",      // German for million and thousand
        "hundreds?",
    });
    static const QString unit = // also with an ending: "btuh", "watts" and "wth", but not "west"
        "((k?btu|kw|(kilo)?watt)[a-z]*|w(h(rs?|ours?)?)?(th?(erm(al|isch)?)?)?(?![a-z]))";
    static const QString beforeUnit = // as in "1000 kWh", "10^6 x Btu" and "hundreds of (kWh)"
        R"((?<![a-z\d]))" + multiplierBesideUnit + R"([ x×*·]*(of )?[(\[]?)" + unit;
    static const QString afterUnit = // as in "kWh 1000" and "(kWh) 10^3"
        "(?<![a-z])" + unit + R"([)\]]? +)" + multiplierBesideUnit + R"((?!\w))";
    return contains(words, multiplierAnywhere) || contains(words, beforeUnit) || contains(words, afterUnit);
}

// Returns a pattern that fits the name of any readable unit of loads.
static const QString &loadUnitPattern()
{
    static const QString pattern = [] {
        QStringList spellings;
        for (const LoadUnit &unit : loadUnits())
            spellings.append(unit.spellings);
        return "(?<![a-z])" + anyOf(spellings << "w") + "(?![a-z])";
    }();
    return pattern;
}

// Returns whether a word is usual in the heading of a building's load, such as "whole" and "cooling". Any other word
// makes the column doubtful: with "Solar" in its heading, it may have only a part of the load.
static bool isUsualInLoadsHeading(const QString &word)
{
    // These may also be parts of a word, as in "Jahressumme".
    static const QString usualParts = anyOf({means, sums, years, extremes, coolingWords, heatingWords});
    // These must fit the whole word.
    static const QString usualWords = '^' + anyOf({
        "th.*|sens.*|lat.*",                                       // thermal, sensible, latent, in many languages
        ".*energ.*|q",                                             // "q" is the usual symbol for heat
        ".*load.*|.*demand.*|requi.*|power|rate|gains?|loss(es)?", // load, in English
        ".*last.*|.*leistung|.*bedarf",                            // German
        "charge|puissance|besoins?",                               // French
        "carga|carico|fabbisogno",                                 // Spanish, Italian
        "mon(th|at).*|mo|mois|mes|hour(ly)?|hr?",                  // months and hours
        "rooms?|space|zone|bldg|building|facility|whole",          // what is heated or cooled
        "plant|coils?|central|terminal|main|ideal|supply|air|system|side|district.*", // by what
        "a|and|in|of|de|for|from|per|pro|by|the|net",
    }) + '$';
    return contains(word, usualParts) || contains(word, usualWords);
}

// Returns whether all words are usual for the load of a whole building, as in "Central cooling coil load (kW)". In
// "Solar heat gain (kW)", the word "Solar" isn't.
static bool hasOnlyUsualWords(QString words)
{
    words.remove(compiled(loadUnitPattern())).remove(compiled(airConditioning));
    const QStringList each = words.split(compiled(R"([^\p{L}\p{N}]+)"), Qt::SkipEmptyParts);
    return std::ranges::all_of(each, isUsualInLoadsHeading);
}

// Returns whether all words beside the unit are usual, as in "peak kW" and in "thermal kWh". Unusual words may change
// the unit's meaning, as in "12 kWh" and "kWh primary". If the text has commas, only the part with the unit is checked.
static bool hasOnlyUsualWordsBesideUnit(const QString &wordsWithUnit)
{
    for (const QString &part : wordsWithUnit.split(compiled("[,;:]"))) {
        if (contains(part, loadUnitPattern()) && !hasOnlyUsualWords(part))
            return false;
    }
    return true;
}

// Returns the unit in simplified words. A unit in brackets is preferred.
static std::optional<Heading::Unit> unitOf(const QString &words)
{
    if (hasUnitTimesPowerOfTen(words))
        return unreadableUnit;
    for (const QRegularExpressionMatch &match : compiled(R"([(\[{<]([^()\[\]{}<>]*)[)\]}>])").globalMatch(words)) {
        // In "heating (kwh) per m²", `inBrackets` is "kwh" and `behind` is " per m²".
        const QString inBrackets = match.captured(1), behind = words.mid(match.capturedEnd());
        if (const auto unit = findUnitOrUnreadable(inBrackets, "(?<![a-z])")) {
            const bool isDivided = contains(behind, "^ ?" + perOtherQuantity);
            return hasOnlyUsualWordsBesideUnit(inBrackets) && !isDivided ? unit : unreadableUnit;
        }
    }
    // Without brackets, the unit may stand at the end of a word: "coolingkwh", "peakkw".
    return findUnitOrUnreadable(words, "((?<![a-z])|(?<=ing|load|peak|total))");
}

std::optional<Heading::Unit> loadUnitIn(const QString &words)
{
    return unitOf(lowerCaseWithKiloUnits(words));
}

bool isSumOrExtreme(const QString &words)
{
    static const QString any = anyOf({means, sums, years, extremes});
    return contains(lowerCaseWithKiloUnits(words), any);
}

// Returns the side that the words name. Returns nothing if they name neither side or both.
static std::optional<int> sideIn(const QString &words, const QString &ofCooling, const QString &ofHeating)
{
    const bool cools = contains(words, ofCooling), heats = contains(words, ofHeating);
    return cools == heats ? std::nullopt : std::optional<int>(cools ? cooling : heating);
}

// Separates words that are written together with capital letters: returns "mass Flow Rate Heating" for
// "massFlowRateHeating". A single letter isn't separated from the next word, so "kWh" stays whole. "EnergyTransfer" and
// "DistrictHeatingWater" stay whole, too, because they are usual names of loads.
static QString withWordsApart(QString heading)
{
    static const QRegularExpression nextWord(R"((?<=\p{Ll}{2}|\p{Lu}{2}|\d)(?=\p{Lu}\p{Ll})(?!Transfer|Water))");
    return heading.replace(nextWord, " ");
}

// Returns whether the words name something else than a load, such as a temperature or the electricity of a pump.
static bool namesOtherThanLoad(const QString &words)
{
    const bool isFigure = contains(words, R"(\bs?cop\b|\bs?eer\b|efficien|set[ -]?point|temp(?!erate|or)|cost)"),
               isEnergyUsed = contains(words, R"(ele[ck]t?r|\belec\b|strom\b|\bgas\b|fuel|\bfans?\b|)"
                                              R"((?<!heat)(?<!heat[ -])pumps?\b)"),
               isLoad = contains(words, "(cool|heat)ing load|(kuhl|heiz)last"); // as in "electric room cooling load"
    return isFigure || (isEnergyUsed && !isLoad);
}

// Returns which of a month's values the column has. Only English words are recognised for a total and a peak. In other
// languages the unit tells them apart.
static std::optional<Heading::Figure> figureOf(const QString &words, const std::optional<Heading::Unit> &unit)
{
    if (contains(words, "peak|max")) // is checked before "total", because "Total cooling peak" is a peak
        return Heading::Peak;
    if (contains(words, "total|energy|sum"))
        return Heading::Total;
    if (contains(words, means) && !(unit && unit->figure == Heading::Total))
        return Heading::Average;
    return unit ? std::optional(unit->figure) : std::nullopt;
}

// Returns how doubtful it is that a column has the load of the side that its heading names.
static Heading::Doubt doubtAbout(const QString &words, const std::optional<Heading::Unit> &unit)
{
    const bool namesLoad = contains(words, "load|demand|last|bedarf|besoin|charge|carga|carico|fabbisogno"),
               isOneWord = contains(words, R"(^\W*\w+\W*$)"), hasReadableUnit = unit && unit->isReadable();
    if (!namesLoad && !isOneWord && !hasReadableUnit)
        return Heading::PerhapsNoLoad;
    return sideIn(words, usualCooling, usualHeating) ? Heading::NoDoubt : Heading::RareWordForSide;
}

Heading::Heading(const QString &heading)
{
    const QString words = lowerCaseWithKiloUnits(heading);
    side = sideIn(words, coolingWords, heatingWords);
    const bool isAirConditioning = !side && contains(words, airConditioning);
    if (isAirConditioning)
        side = cooling;
    unit = unitOf(words);
    figure = figureOf(words, unit);
    time = !side && contains(words, R"(^(hours?|hr|date|time|months?|days?)\b)");
    isOtherThanLoad = namesOtherThanLoad(words);
    // Without a side, words that are written together stay one unusual word. So "NetLoss" isn't taken for a load.
    hasUnusualWords = !hasOnlyUsualWords(side ? lowerCaseWithKiloUnits(withWordsApart(heading)) : words);
    doubt = isAirConditioning ? OnlyAirConditioning : doubtAbout(words, unit);
}

// Returns how many of the unit that these words name make one kBtu: 0.2931 for "kwh". Returns 0 for a unit that can't
// be used, such as "mwh", and nothing if the words aren't a unit.
static std::optional<double> unitsPerKBtu(const QString &words)
{
    if (words == "metric") // the loads are in kWh and kW
        return kWhPerKBtu;
    if (words == "english") // the loads are in kBtu and kBtu/h
        return 1;
    // Words may follow that don't change the unit: "kwh/month" at the end, "kw for each hour".
    const QString end = R"((?=( ?/ ?(h|hr|hour|month))?[. ]*$| (for|fur|pour|para|per|pro|je|at|each)\b))";
    const auto unit = hasUnitTimesPowerOfTen(words) ? unreadableUnit : findUnitOrUnreadable(words, "^", end);
    return unit ? std::optional(unit->perKBtu) : std::nullopt;
}

QList<double> unitFactorsInTitle(const QString &title)
{
    const QString words = lowerCaseWithKiloUnits(title);
    // "Energy in kWh, peaks (kW)" has two parts, which end with the comma and the closing bracket. A word or a bracket
    // that introduces a unit divides each part into pieces: "energy" and "kwh", then "peaks" and "kw".
    const QRegularExpression &endOfPart = compiled(R"([,;&)\]]|\b(and|und|et)\b)"),
                             &introduction = compiled(R"(\bin |\bunits?[:= ]*|[(\[])");
    QList<double> factors;
    // A unit usually follows a word such as "in", as in "Loads in kW". Without such a word, only two things are read as
    // a unit: the whole title, as in "Metric units", and what follows another unit, as "MWh" in "Loads in kW and MWh".
    bool isUnitExpected = contains(words, R"(^\S*( units)?$)");
    for (const QString &part : words.split(endOfPart)) {
        const QStringList pieces = part.split(introduction);
        for (qsizetype i = 0; i < pieces.size(); ++i) {
            const bool isIntroduced = i > 0; // split() has removed the "in" or "(" before this piece
            const std::optional<double> factor =
                isIntroduced || isUnitExpected ? unitsPerKBtu(pieces[i].trimmed()) : std::nullopt;
            if (factor)
                factors.append(*factor);
            isUnitExpected = factor.has_value();
        }
    }
    return factors;
}
