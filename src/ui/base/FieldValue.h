#pragma once

#include "Wording.h"

#include <QStringList>
#include <optional>
#include <ranges>
#include <span>
#include <variant>

// Where a field's value lives: a double, whole number, bool, named choice or QString.
//
//     &document.flowRate                   it stays at that place
//     at(zone, &Zone::hours, side)         in what zone() points to; null (none is selected) empties and locks the box
//     [&] { return &costs[chosen].life; }  any other pointer that is asked for at each use
//     {get, set}                           it isn't stored as it is shown, or storing it changes more; where get gives
//                                          an optional, nothing empties and locks the box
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

    static int whole(double value);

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
            return T(whole(std::get<double>(value)));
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

// The rule of a number box: a FieldRule, or a function that gives the one that holds now.
struct BoxRule {
    BoxRule() = default; // of a text, a date or a choice
    BoxRule(const FieldRule &rule) : now([rule] { return rule; }), unit(unitOf(*rule.quantity)) {}
    template <std::invocable Ask>
    BoxRule(Ask ask) : now(ask), unit([ask](Units units) { return ask().quantity->unit(units); })
    {
    }

    std::function<FieldRule()> now;
    Wording unit;
};

// What a list offers. Texts stand for 0, 1, 2 and so on, a ListEntry for its own value; a function that gives either
// is asked at each show.
struct ListEntry {
    template <class Choice> ListEntry(Choice value, const QString &text) : value(int(value)), text(text) {}
    template <class Choice> ListEntry(Choice value, Text text) : ListEntry(value, modResource::GetResString(text)) {}
    bool operator==(const ListEntry &) const = default;

    int value;
    QString text;
};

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

// What a window does when the user changes a field. The value is stored before each of these, and they come in this
// order:
//
//     a keystroke     changed
//     a pick          (the box that is typed into is left) accepts, changed, committed
//     leaving a box   accepts, committed, if it was typed into; left
//                     (left alone, if what was typed is no number or isn't accepted: all is as before then)
//
// FieldSet::changed and edited follow a keystroke or a pick. Then, as when a changed box was left, all is shown anew.
struct FieldEvents {
    std::function<void()> changed;   // the value is another one
    std::function<void()> committed; // and the user is done with it
    std::function<void()> left;      // whenever a box is left, changed or not
    std::function<bool()> accepts;   // false brings the former value back
    bool marksStale = true;          // the change counts for FieldSet::edited

    void add(const FieldEvents &more); // they follow those that are there
};
