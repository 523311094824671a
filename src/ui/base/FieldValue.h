#pragma once

#include "Wording.h"

#include <QStringList>
#include <optional>
#include <ranges>
#include <span>
#include <variant>

// Tells a field where its value is stored. The value is a double, int, bool, enum or QString. These forms exist:
//
//     &document.flowRate                   the address of the value
//     at(zone, &Zone::hours, side)         a member of the object that zone() returns
//     [&] { return &costs[chosen].life; }  a function that returns the address; it is called at each use
//     {get, set}                           functions that read and write the value. Use them if the value is shown in
//                                          another form than it is stored, or if storing it changes other values, too.
//
// There may be no value: zone() or another function returns null, or `get` returns an empty optional. Then the box is
// empty and disabled.
class FieldValue
{
public:
    using Content = std::variant<std::monostate, double, QString>;

    template <class T> FieldValue(T *place) : FieldValue([place] { return place; }) {}
    template <std::invocable Where>
    FieldValue(Where where)
        : read([where] {
              const auto *place = where();
              return place ? content(*place) : Content();
          }),
          store([where](const Content &value) {
              if (auto *place = where())
                  *place = as<std::remove_reference_t<decltype(*place)>>(value);
          })
    {
    }
    template <std::invocable Get, class Set>
    FieldValue(Get get, Set set)
        : read([get] { return content(get()); }),
          store([set](const Content &value) { set(as<Stored<std::decay_t<std::invoke_result_t<Get>>>>(value)); })
    {
    }

    std::function<Content()> read;
    std::function<void(const Content &)> store;

private:
    template <class T> struct Inner { using type = T; };
    template <class T> struct Inner<std::optional<T>> { using type = T; };
    template <class T> using Stored = typename Inner<T>::type;

    static int toClampedInt(double value);

    template <class T> static Content content(const std::optional<T> &value)
    {
        return value ? content(*value) : Content();
    }
    template <class T> static Content content(const T &value)
    {
        if constexpr (std::is_enum_v<T>)
            return double(int(value));
        else if constexpr (std::is_arithmetic_v<T>)
            return double(value);
        else
            return value;
    }
    template <class T> static T as(const Content &value)
    {
        if constexpr (std::is_floating_point_v<T>)
            return T(std::get<double>(value));
        else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>)
            return T(toClampedInt(std::get<double>(value)));
        else
            return std::get<T>(value);
    }
};

template <std::invocable Owner, class Member> FieldValue at(Owner owner, Member member)
{
    return [=] {
        auto *object = owner();
        return object ? &(object->*member) : nullptr;
    };
}

template <std::invocable Owner, class Member> FieldValue at(Owner owner, Member array, int index)
{
    return [=] {
        auto *object = owner();
        return object ? &(object->*array)[size_t(index)] : nullptr;
    };
}

// The rule of a number box: a fixed FieldRule, or a function that returns the rule that applies at the moment.
struct BoxRule {
    BoxRule() = default; // for texts, dates and choices, which have no rule
    BoxRule(const FieldRule &rule) : now([rule] { return rule; }), unit(unitOf(*rule.quantity)) {}
    template <std::invocable Ask>
    BoxRule(Ask ask) : now(ask), unit([ask](Units units) { return ask().quantity->unit(units); })
    {
    }

    std::function<FieldRule()> now;
    Wording unit;
};

// An entry of a list or a group of options: the value that is stored when the user chooses it, and its text.
struct ListEntry {
    template <class Choice> ListEntry(Choice value, const QString &text) : value(int(value)), text(text) {}
    template <class Choice> ListEntry(Choice value, Text text) : ListEntry(value, modResource::GetResString(text)) {}
    bool operator==(const ListEntry &) const = default;

    int value;
    QString text;
};

// The entries of a list or a group of options. If only texts are given, their values are 0, 1, 2 and so on. A function
// that returns the entries is called each time the values are shown.
struct ListEntries {
    ListEntries(const QList<ListEntry> &entries) : fixed(entries) {}
    ListEntries(const QStringList &texts);
    ListEntries(std::initializer_list<Text> texts) : ListEntries(std::span(texts.begin(), texts.size())) {}
    template <std::ranges::range Texts>
        requires std::same_as<std::ranges::range_value_t<Texts>, Text>
    ListEntries(const Texts &texts)
    {
        for (const Text text : texts)
            fixed.append({fixed.size(), modResource::GetResString(text)});
    }
    template <std::invocable Ask> ListEntries(Ask ask) : asked([ask] { return ListEntries(ask()).fixed; }) {}

    QList<ListEntry> fixed;
    std::function<QList<ListEntry>()> asked;
};

// What a window does when the user changes a field. The new value is already stored when these functions are called:
//
//     after each typed character    `eachChange` if the text in the box gives a value
//     after pasting a table         `eachChange` for each cell
//     after a choice                `accepts`, `eachChange`, `finished`
//     after leaving a box           `accepts` and `finished` if the user typed into the box; `left` in any case
//
// If the text in a box isn't a number, or if `accepts` returns false, the former value comes back and `finished` isn't
// called. If the user makes a choice while typing into a box, the functions for leaving this box are called first. A
// command that the user starts while typing also finishes the entry as if the box was left.
//
// After each typed value, pasted table and choice, FieldSet emits its signals `changed` and `inputChanged` and shows
// all values anew.
struct FieldEvents {
    std::function<void()> eachChange; // the value has changed
    std::function<void()> finished;   // the user has finished the change
    std::function<void()> left;       // the user has left the box, with or without a change
    std::function<bool()> accepts;    // returns false to restore the former value
    bool emitsInputChanged = true;    // false if a change doesn't concern who listens to FieldSet::inputChanged

    void add(const FieldEvents &more); // adds functions that run after the present ones
};
