#pragma once

#include "Units.h"

#include <cmath>

// Which values of a pair somebody typed. The others follow what they are made from.
class Typed
{
public:
    bool operator[](int side) const { return m_typed[side]; }
    void mark(int side, bool typed = true) { m_typed[side] = typed; }

    // Files don't say it: what was read was typed if it isn't what it would follow. They round, too.
    template <class T> void markOthers(const Sides<T> &values, const Sides<T> &source)
    {
        for (const int side : {cooling, heating})
            m_typed[side] = std::abs(values[side] - source[side]) > 1e-6 * std::abs(source[side]);
    }

    template <class T> void follow(Sides<T> &values, const Sides<T> &source) const
    {
        for (const int side : {cooling, heating}) {
            if (!m_typed[side])
                values[side] = source[side];
        }
    }

    bool operator==(const Typed &) const { return true; } // equal values are equal, whoever set them

private:
    Sides<bool> m_typed{};
};
