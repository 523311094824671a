#pragma once

#include "Units.h"

// Remembers for a pair of values, for cooling and heating, which of them the user has typed. A value that wasn't typed
// follows its source, such as a default.
class Typed
{
public:
    bool operator[](int side) const { return m_typed[side]; }
    bool &operator[](int side) { return m_typed[side]; }

    // Call this after reading the values from a file, because files don't store which ones were typed. A value was typed
    // if it reads differently from its source.
    void markDifferent(const Sides<double> &values, const Sides<double> &source, const Quantity &quantity)
    {
        for (const int side : {cooling, heating})
            m_typed[side] = !quantity.readsSame(values[side], source[side]);
    }

    // Copies the source to the values that weren't typed.
    template <class T> void follow(Sides<T> &values, const Sides<T> &source) const
    {
        for (const int side : {cooling, heating}) {
            if (!m_typed[side])
                values[side] = source[side];
        }
    }

    // Always true, so that documents with the same values are equal, whether the user typed these values or not.
    bool operator==(const Typed &) const { return true; }

private:
    Sides<bool> m_typed{};
};
