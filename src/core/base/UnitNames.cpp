#include "UnitNames.h"

#include <QHash>
#include <QRegularExpression>
#include <QStringList>
#include <array>
#include <map>
#include <optional>
#include <utility>
#include <vector>

static QRegularExpression pattern(const QString &text)
{
    return QRegularExpression(text, QRegularExpression::CaseInsensitiveOption);
}

QString simplifiedWords(const QString &words)
{
    static const QString thousand = R"(((1[.,' ]?000(['’]?s)?|10\^?3|10³|thousands?)( of)?))", times = R"(\s*[x×*·])";
    static const QRegularExpression before = pattern("\\b" + thousand + '(' + times + R"()?\s*(?=btu|wh?\b|watt))"),
                                    behind = pattern(R"(\b(btu[^\s)\]]*|wh?|watts?))" + times + "\\s*" + thousand);
    QString text = words.toLower().normalized(QString::NormalizationForm_D);
    text.removeIf([](QChar c) { return c.isMark(); });
    text.replace('_', ' ');
    text.replace(before, "k");
    text.replace(behind, "k\\1");
    return text;
}

// The basic units, one in each line with all its spellings. The first spelling identifies the unit.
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
tonne tonnes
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
$ usd dollar dollars)";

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
// formula. Units that are written together are separated: "mk" from "W/mK" becomes "m*k". Returns an unknown word
// unchanged.
static QString definitionOfUnit(const QString &word)
{
    if (const auto known = unitDefinitions().find(word); known != unitDefinitions().end())
        return *known;
    for (qsizetype length = word.size() - 1; length > 0; --length) {
        const QString rest = word.sliced(length);
        if (!unitDefinitions().contains(word.first(length)))
            continue;
        if (const QString meaning = definitionOfUnit(rest); meaning != rest || unitDefinitions().contains(rest))
            return unitDefinitions()[word.first(length)] + '*' + meaning;
    }
    return word;
}

// Basic units with their powers: "ft/s" is ft to the power 1 and s to the power -1.
using Powers = std::map<QString, int>;

// Splits a unit into basic units and adds their powers, multiplied by `power`, to `powers`. Returns false if the text
// contains something that can't belong to a unit.
static bool addUnitPowers(const QString &words, int power, Powers &powers)
{
    static const QRegularExpression part(
        R"([\s*·⋅×.,-]*(?:(?<name>[a-z]+|['"°%$])(?:\^?(?<power>-?\d)(?!\d))?|(?<number>\d+(\.\d+)?)|(?<mark>[/()])|$))");
    struct Group {
        // The powers of the units in one pair of parentheses are multiplied by `next`. At first this is the factor
        // `begin`. After a "/" it is -begin.
        int begin, next;
    };
    std::vector<Group> groups{{power, power}};
    int ofNext = 1; // the power of the next unit: 2 after "square", 3 after "cubic"
    for (qsizetype place = 0; place < words.size();) {
        const auto match =
            part.match(words, place, QRegularExpression::NormalMatch, QRegularExpression::AnchorAtOffsetMatchOption);
        if (!match.hasMatch())
            return false;
        place = match.capturedEnd();
        const QString name = match.captured(u"name"), mark = match.captured(u"mark");
        Group &group = groups.back();
        if (mark == "/" || name == "per") {
            group.next = -group.begin;
        } else if (mark == "(") {
            groups.push_back({group.next, group.next});
        } else if (mark == ")") {
            if (groups.size() == 1)
                return false;
            groups.pop_back();
        } else if (name == "sq" || name == "square") {
            ofNext = 2;
        } else if (name == "cu" || name == "cubic") {
            ofNext = 3;
        } else if (const QString number = match.captured(u"number"); !number.isEmpty()) {
            powers[number] += group.next;
        } else if (!name.isEmpty() && name != "hd" && name != "head" && name != "of") { // "ft of head"
            const QString typed = match.captured(u"power"), meaning = definitionOfUnit(name);
            const int whole = group.next * std::exchange(ofNext, 1) * (typed.isEmpty() ? 1 : typed.toInt());
            if (meaning == name)
                powers[name] += whole;
            else if (!addUnitPowers(meaning, whole, powers))
                return false;
        }
    }
    return groups.size() == 1;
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

// Splits a unit into its basic units and returns their powers. Returns nothing if the words can't be a unit.
static std::optional<Powers> powersOfUnit(const QString &words)
{
    namespace spelled = unitPattern;
    static const auto whole = [](const QString &spelling) { return pattern("^(" + spelling + ")$"); };
    static const std::array<std::pair<QRegularExpression, QString>, 5> loads{{{whole(spelled::kilowattHours), "kw*h"},
                                                                              {whole(spelled::kilowatts), "kw"},
                                                                              {whole(spelled::kBtuPerHour), "kbtu/h"},
                                                                              {whole(spelled::kBtu), "kbtu"},
                                                                              {whole(spelled::BtuPerHour), "btu/h"}}};
    QString text = simplifiedWords(withPlainSigns(words)).trimmed();
    for (const auto &[spelling, name] : loads) {
        if (text.contains(spelling))
            text = name;
    }
    Powers powers;
    if (!addUnitPowers(text, 1, powers))
        return {};
    for (const char *scale : {"f", "c", "k"}) {
        if (powers.contains(scale))
            powers.erase("deg");
    }
    // Within a compound unit, kelvin and °C mean the same: "W/K" equals "W/°C". But 20 K aren't 20 °C.
    if (powers.size() > 1 && powers.contains("k")) {
        powers["c"] += powers["k"];
        powers.erase("k");
    }
    return powers;
}

bool namesUnit(const QString &words, const QString &unit)
{
    static const QRegularExpression endOfCaption(R"(^[^/]*\(([^()]*)\)\s*:?$)");
    const QRegularExpressionMatch caption = endOfCaption.match(unit);
    const auto named = powersOfUnit(words), own = powersOfUnit(caption.hasMatch() ? caption.captured(1) : unit);
    if (!named || !own || own->empty())
        return false;
    // A sign alone can stand for a longer unit: "$0.12" may mean "$0.12 / kWh".
    const bool sign = *named == Powers{{"$", 1}} || *named == Powers{{"%", 1}};
    return named == own || (sign && own->contains(named->begin()->first));
}
