#pragma once

#include "core/base/Notice.h"
#include "core/base/Numbers.h"

#include <QJsonArray>
#include <QJsonObject>
#include <array>
#include <ranges>
#include <vector>

// read() and write() convert values from and to JSON, also lists of values and lists of lists. A file of cases adds
// static overloads for its own structs, and can then convert lists of them, too. These overloads must not be in a
// nameless namespace.

inline void read(const QJsonValue &json, double &value) { value = json.toDouble(); }
inline void read(const QJsonValue &json, int &value) { value = toInt32(json.toDouble()); }
inline void read(const QJsonValue &json, bool &value) { value = json.toBool(json.toDouble() != 0); }
inline void read(const QJsonValue &json, QString &value) { value = json.toString(); }

template <class Choice> requires std::is_enum_v<Choice> void read(const QJsonValue &json, Choice &value)
{
    value = Choice(json.toInt());
}

template <class Value, size_t size> void read(const QJsonValue &json, std::array<Value, size> &values)
{
    for (size_t i = 0; i < size; ++i)
        read(json[qsizetype(i)], values[i]);
}

template <class List> requires requires(List list) { list.emplace_back(); }
void read(const QJsonValue &json, List &values)
{
    values.resize(json.toArray().size());
    for (qsizetype place = 0; auto &value : values)
        read(json[place++], value);
}

// Reads the member `name` of an object. The value stays as it is if the object has no such member.
template <class Value> void read(const QJsonValue &object, const char *name, Value &value)
{
    if (!object[name].isUndefined() && !object[name].isNull())
        read(object[name], value);
}

template <class Number> requires std::is_arithmetic_v<Number> QJsonValue write(Number value) { return double(value); }
template <class Choice> requires std::is_enum_v<Choice> QJsonValue write(Choice value) { return int(value); }
inline QJsonValue write(const QString &text) { return text; }
inline QJsonValue write(const Notice &notice) { return int(notice.uiString); }

template <std::ranges::range List> QJsonValue write(const List &values)
{
    QJsonArray array;
    for (const auto &value : values)
        array.append(write(value));
    return array;
}
