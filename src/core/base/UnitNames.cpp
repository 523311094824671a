#include "UnitNames.h"

#include "Units.h"

#include <QHash>
#include <QRegularExpression>
#include <QStringList>
#include <algorithm>
#include <map>
#include <optional>
#include <utility>

static QRegularExpression pattern(const QString &text)
{
    return QRegularExpression(text, QRegularExpression::CaseInsensitiveOption);
}

QString lowerCaseWithKiloUnits(const QString &words)
{
    static const QString thousand = R"((1[.,' ]?000(['’]?s)?|10\^3|10³|thousands?)( of)?)", times = R"(\s*[x×*·])";
    // Beside a multiplication sign, "103" is 10³ without its raised digit. In "Room 103 W" it isn't.
    static const QRegularExpression
        before = pattern("\\b(" + thousand + '(' + times + ")?|103" + times + R"()\s*(?=btu|wh?\b|watt))"),
        behind = pattern(R"(\b(btu[^\s)\]]*|wh?|watts?))" + times + "\\s*(" + thousand + "|103)");
    QString text = words.toLower().normalized(QString::NormalizationForm_D);
    text.removeIf([](QChar c) { return c.isMark(); });
    text.replace('_', ' ');
    text.replace(before, "k");
    text.replace(behind, "k\\1");
    return text;
}

// Returns all units in which programs give cooling and heating loads. The spellings are regular expressions. All
// spellings of a unit have the same formula, by which units are compared: "kilowatt" and "kWth" are both "kw".
const std::vector<LoadUnit> &loadUnits()
{
    static const QString
        // After kW and kWh, these letters say that the unit measures heat or cold: "kWth", "kWh thermal", "kWr", "kWc".
        heat = "([rc]|[ .]?th?(erm(al|isch)?)?)?",
        perHour = R"((\s*/\s*h(r|our)?| per h(r|our)?| ?hr?))"; // "Btu/h", "Btu per hour", "Btuh"
    static const std::vector<LoadUnit> units{
        {.spellings = "kw[ .·*-]?h" + heat + "|kilowatt[ -]?hours?",
         .formula = "kw*h", .perKBtu = kWhPerKBtu, .isPower = false},
        {.spellings = "kw" + heat + "|kilowatts?", .formula = "kw", .perKBtu = kWhPerKBtu, .isPower = true},
        {.spellings = "(watt[ -]?|w)(h|hours?)", .formula = "w*h", .perKBtu = 1000 * kWhPerKBtu, .isPower = false},
        // This accepts the "w" in "cooling (w)", but not in "w wing".
        {.spellings = R"(w(?=\s*([)\]]|$))|watts?)", .formula = "w", .perKBtu = 1000 * kWhPerKBtu, .isPower = true},
        {.spellings = "mbh|kbtu" + perHour, .formula = "kbtu/h", .perKBtu = 1, .isPower = true},
        {.spellings = "kbtus?", .formula = "kbtu", .perKBtu = 1, .isPower = false},
        {.spellings = "btu" + perHour, .formula = "btu/h", .perKBtu = 1000, .isPower = true},
        {.spellings = "btus?", .formula = "btu", .perKBtu = 1000, .isPower = false}};
    return units;
}

// The basic units, one in each line with all its spellings. The first spelling identifies the unit. Other currencies
// are spellings of "$": a cost analysis has a single currency, so nothing is converted.
static const char units[] = R"(ft feet foot '
in inch inches "
m meter meters metre metres
cm
mm
h hr hrs hour hours
min mins minute minutes
s sec secs second seconds
day days d
yr yrs year years
gal gals gallon gallons
l liter liters litre litres
lb lbs lbm pound pounds
kg kilogram kilograms
ton tons
tonne tonnes t
btu btus
kbtu
w watt watts
kw
kj
therm therms
hp horsepower
kpa
mpa
f fahrenheit
c celsius
k kelvin
deg degree degrees °
% percent
$ usd dollar dollars € eur euro euros £ gbp)";

// Units that are made up of basic units, with their formulas.
static const std::pair<const char *, const char *> derivedUnits[]{
    {"gpm", "gal/min"},  {"lpm", "l/min"},  {"lps", "l/s"},   {"cfm", "ft^3/min"},    {"fps", "ft/s"},
    {"psi", "lb/in^2"},  {"sf", "ft^2"},    {"sqft", "ft^2"}, {"kwh", "kw*h"},        {"mbh", "kbtu/h"},
    {"kbtuh", "kbtu/h"}, {"btuh", "btu/h"}, {"cp", "mpa*s"},  {"centipoise", "mpa*s"}};

static const QHash<QString, QString> &unitDefinitions()
{
    static const QHash<QString, QString> known = [] {
        QHash<QString, QString> made;
        for (const QString &names : QString(units).split('\n')) {
            const QStringList each = names.split(' ');
            for (const QString &name : each)
                made[name] = each.first();
        }
        for (const auto &[name, meaning] : derivedUnits)
            made[name] = '(' + QString(meaning) + ')';
        return made;
    }();
    return known;
}

// Returns what a unit means: for a basic unit its first spelling, such as "ft" for "feet", and for a derived unit its
// formula. Units that are written together are separated: "mk" from "W/mK" becomes "m*k". Returns nothing for an
// unknown word.
static std::optional<QString> definitionOfUnit(const QString &word)
{
    const QHash<QString, QString> &definitions = unitDefinitions();
    if (const auto known = definitions.find(word); known != definitions.end())
        return *known;
    for (qsizetype length = word.size() - 1; length > 0; --length) {
        const auto first = definitions.find(word.first(length));
        if (first == definitions.end())
            continue;
        if (const auto rest = definitionOfUnit(word.sliced(length)))
            return *first + '*' + *rest;
    }
    return {};
}

// A part of a unit's text: in "gal/ft^2" these are "gal", "/", and "ft" with the power 2.
struct UnitPart {
    QString text; // a name, a number, "/", "(" or ")"
    int power = 1;
};

// Splits "btu per square ft" into "btu", "/", and "ft" with the power 2. Returns nothing if the text contains something
// that can't belong to a unit.
static std::optional<std::vector<UnitPart>> partsOfUnit(const QString &words)
{
    static const QString separators = R"([\s*·⋅×.,-]*)";
    static const QString anyName = R"((?<name>[a-z]+|['"°%$€£]))"; // a word, or a sign such as ' for feet
    // One digit after a name is its power, as in "m2" and "s^-1". Several digits are a number, as in "btu1000".
    static const QString anyPower = R"((\^?(?<power>-?\d)(?!\d))?)";
    static const QString numberOrSign = R"((?<other>\d+(\.\d+)?|[/()]))";
    static const QString end = "$"; // separators may also stand at the end of the text
    static const QRegularExpression next(separators + '(' + anyName + anyPower + '|' + numberOrSign + '|' + end + ')');
    std::vector<UnitPart> parts;
    int powerOfNext = 1;
    for (qsizetype place = 0; place < words.size();) {
        const auto match =
            next.match(words, place, QRegularExpression::NormalMatch, QRegularExpression::AnchorAtOffsetMatchOption);
        if (!match.hasMatch())
            return {};
        place = match.capturedEnd();
        const QString name = match.captured(u"name"), power = match.captured(u"power"), other = match.captured(u"other");
        if (!other.isEmpty()) {
            parts.push_back({other});
        } else if (name == "per") {
            parts.push_back({"/"});
        } else if (name == "sq" || name == "square") {
            powerOfNext = 2;
        } else if (name == "cu" || name == "cubic") {
            powerOfNext = 3;
        } else if (!name.isEmpty() && !QStringList{"of", "head", "hd"}.contains(name)) { // "ft of head" means "ft"
            parts.push_back({name, powerOfNext * (power.isEmpty() ? 1 : power.toInt())});
            powerOfNext = 1;
        }
    }
    return parts;
}

// Basic units with their powers: "ft/s" is ft to the power 1 and s to the power -1.
using Powers = std::map<QString, int>;

// Splits a unit into basic units and adds their powers, multiplied by `factor`, to `powers`. Numbers and unknown words
// are added like basic units, because "3.5 kW" isn't the unit "kW". Returns false if the text can't be a unit.
static bool addUnitPowers(const QString &words, int factor, Powers &powers)
{
    const auto parts = partsOfUnit(words);
    if (!parts)
        return false;
    // A "/" divides by all units after it, up to the end of the parentheses: "W/m K" means W/(m*K).
    struct Parentheses {
        int factorBeforeSlash, factor;
    };
    std::vector<Parentheses> open{{factor, factor}}; // begins with the whole text
    for (const auto &[text, power] : *parts) {
        const Parentheses inner = open.back();
        if (text == "/") {
            open.back().factor = -inner.factorBeforeSlash;
        } else if (text == "(") {
            open.push_back({inner.factor, inner.factor});
        } else if (text == ")") {
            open.pop_back();
            if (open.empty())
                return false;
        } else {
            const QString definition = definitionOfUnit(text).value_or(text);
            if (definition == text)
                powers[text] += inner.factor * power;
            else if (!addUnitPowers(definition, inner.factor * power, powers))
                return false;
        }
    }
    return open.size() == 1;
}

// Replaces special signs by plain ones: "m²" becomes "m2", and signs that look like °, ' or " become these.
static QString withPlainSigns(QString words)
{
    static constexpr std::pair<const char16_t *, char16_t> others[]{{u"º˚", u'°'}, {u"′’", u'\''}, {u"″”", u'"'}};
    for (const auto &[signs, plain] : others) {
        for (const QChar sign : QStringView(signs))
            words.replace(sign, plain);
    }
    return words.normalized(QString::NormalizationForm_KC);
}

// Temperature differences have the same unit in kelvin and in °C, so "W/K" equals "W/°C". But 20 K aren't 20 °C.
static void replaceKelvinByCelsiusInCompound(Powers &powers)
{
    if (powers.size() > 1 && powers.contains("k")) {
        powers["c"] += powers["k"];
        powers.erase("k");
    }
}

// Returns the formula of the unit of loads that this text spells: "kw" for "kwth". Returns any other text unchanged.
static QString standardLoadUnitOrSameText(const QString &text)
{
    static const auto formulas = [] {
        std::vector<std::pair<QRegularExpression, QString>> made;
        for (const LoadUnit &unit : loadUnits())
            made.emplace_back("^(" + unit.spellings + ")$", unit.formula);
        return made;
    }();
    const auto spelled = std::ranges::find_if(formulas, [&](const auto &known) { return text.contains(known.first); });
    return spelled == formulas.end() ? text : spelled->second;
}

// Splits a unit into its basic units and returns their powers. Returns nothing if the words can't be a unit.
static std::optional<Powers> powersOfUnit(const QString &words)
{
    const QString text = lowerCaseWithKiloUnits(withPlainSigns(words)).trimmed();
    Powers powers;
    if (!addUnitPowers(standardLoadUnitOrSameText(text), 1, powers))
        return {};
    for (const char *scale : {"f", "c", "k"}) {
        if (powers.contains(scale))
            powers.erase("deg"); // "deg F" means "F"
    }
    replaceKelvinByCelsiusInCompound(powers);
    return powers;
}

bool namesUnit(const QString &words, const QString &unit)
{
    // "Capacity (kW)" is a caption with a unit. "W/(m*K)" isn't, because a "/" stands before the parenthesis.
    static const QRegularExpression captionWithUnit(R"(^[^/]*\(([^()]*)\)\s*:?$)");
    const QRegularExpressionMatch caption = captionWithUnit.match(unit);
    const auto named = powersOfUnit(words), own = powersOfUnit(caption.hasMatch() ? caption.captured(1) : unit);
    if (!named || !own || own->empty())
        return false;
    // A sign alone can stand for a longer unit: "$0.12" may mean "$0.12 / kWh".
    const bool isSign = *named == Powers{{"$", 1}} || *named == Powers{{"%", 1}};
    return named == own || (isSign && own->contains(named->begin()->first));
}
