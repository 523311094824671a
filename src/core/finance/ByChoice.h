#pragma once

#include <array>

// An array with one value for each member of an enumeration. The members are the indexes.
template <class Choice, class Value, int count> struct ByChoice : std::array<Value, count> {
    constexpr Value &operator[](Choice choice) { return this->at(int(choice)); }
    constexpr const Value &operator[](Choice choice) const { return this->at(int(choice)); }
};
