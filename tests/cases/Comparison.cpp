/*
 * Compares two JSON results from the top down and stops at the first difference. A pair of values
 * is split into pairs of parts as long as both sides have a matching shape, and each part carries
 * its place in the results. What cannot be split is compared as a whole. The expected side leads:
 * its members and rows decide what is looked up on the actual side, and a part missing there is
 * undefined and shown as "nothing".
 */
#include "Comparison.h"

#include "core/base/Texts.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <cmath>

static QString valueText(const QJsonValue &value)
{
    if (value.isUndefined())
        return "nothing";
    if (value.isDouble())
        return QString::number(value.toDouble(), 'g', 12);
    // A JSON document holds only a list or an object, so the value is wrapped in a list and the
    // brackets are cut off again.
    return QJsonDocument(QJsonArray{value}).toJson(QJsonDocument::Compact).mid(1).chopped(1);
}

static bool isNumber(const QJsonValue &value) { return value.isDouble() || value.isBool(); }
// The truth value is the default for a value that is not a number, so true gives 1 and false gives
// 0.
static double number(const QJsonValue &value) { return value.toDouble(value.toBool()); }

static bool valuesAgree(const QJsonValue &expected, const QJsonValue &actual, double tolerance)
{
    if (isNumber(expected) && isNumber(actual))
        return std::abs(number(actual) - number(expected)) <= std::max(tolerance * std::abs(number(expected)), 1e-6);
    // Gives 0 for a text that is no number and for a value that is no text, so these have to be
    // equal to agree.
    const int textNumber = expected.toString().toInt();
    return expected == actual || (textNumber > 0 && actual == modResource::GetResString(Text(textNumber)));
}

namespace {

struct Pair {
    QString place;
    QJsonValue expected, actual;
};

}

static std::vector<Pair> members(const Pair &objects)
{
    std::vector<Pair> pairs;
    // The keys are sorted, so the first difference is the first by name and not by the order in
    // the case file.
    for (const QString &name : objects.expected.toObject().keys())
        pairs.push_back({objects.place + '.' + name, objects.expected[name], objects.actual[name]});
    return pairs;
}

static std::vector<Pair> elements(const Pair &lists)
{
    std::vector<Pair> pairs;
    for (qsizetype i = 0; i < lists.expected.toArray().size(); ++i)
        pairs.push_back({lists.place + QString("(%1)").arg(i), lists.expected[i], lists.actual[i]});
    return pairs;
}

static std::vector<Pair> rowsFoundBy(const QString &key, const Pair &tables)
{
    // One list for both iterators, as each call of toArray returns a list of its own.
    const QJsonArray all = tables.actual.toArray();
    std::vector<Pair> pairs;
    for (const QJsonValue &row : tables.expected.toArray()) {
        // A tolerance of 0 still leaves the fixed limit of 1e-6, so a tiny rounding error in the
        // key does not lose the row.
        const auto found = std::find_if(all.begin(), all.end(),
                                        [&](const QJsonValue &other) { return valuesAgree(row[key], other[key], 0); });
        pairs.push_back({tables.place + '(' + key + ' ' + valueText(row[key]) + ')', row,
                         found == all.end() ? QJsonValue(QJsonValue::Undefined) : QJsonValue(*found)});
    }
    return pairs;
}

// Divides a pair of objects or lists into pairs of members or elements. Returns nothing for values that can only be
// compared as a whole.
static std::optional<std::vector<Pair>> partsOf(const Pair &pair)
{
    if (pair.expected.isObject() && pair.actual.isObject())
        return members(pair);
    if (!pair.expected.isArray() || !pair.actual.isArray())
        return {};
    // The first expected row decides for the whole list. Rows that are found by a key may stand in
    // a different order.
    for (const char *key : {"step", "year", "hour"})
        if (pair.expected[0][key].isDouble())
            return rowsFoundBy(key, pair);
    if (pair.expected.toArray().size() == pair.actual.toArray().size())
        return elements(pair);
    // Lists of different lengths are compared as a whole, and so they differ.
    return {};
}

static QString difference(const Pair &pair, double tolerance)
{
    if (const auto parts = partsOf(pair)) {
        for (const Pair &part : *parts)
            if (const QString found = difference(part, tolerance); !found.isEmpty())
                return found;
        return {};
    }
    if (valuesAgree(pair.expected, pair.actual, tolerance))
        return {};
    // The place starts with the dot that members() puts before a name, as in .a.b(1), and mid(1)
    // drops it.
    return pair.place.mid(1) + ": " + valueText(pair.actual) + " instead of " + valueText(pair.expected);
}

QString firstDifference(const QJsonObject &expected, const QJsonObject &actual, double tolerance)
{
    return difference({{}, expected, actual}, tolerance);
}
