#pragma once

#include <array>

// One value for each choice of an enumeration, in its order.
template <class Choice, class Value, int count> struct ByChoice : std::array<Value, count> {
    constexpr Value &operator[](Choice choice) { return this->at(int(choice)); }
    constexpr const Value &operator[](Choice choice) const { return this->at(int(choice)); }
};
