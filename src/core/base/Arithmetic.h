#pragma once

#include "RuntimeError.h"

#include <cmath>

// Arithmetic that throws a RuntimeError where plain C++ would continue with infinity or not-a-number.

inline double finiteValue(double value)
{
    if (!std::isfinite(value))
        throw RuntimeError(RuntimeError::Overflow);
    return value;
}

inline double quotientOrThrow(double dividend, double divisor)
{
    if (divisor == 0)
        throw RuntimeError(RuntimeError::DivisionByZero);
    return finiteValue(dividend / divisor);
}

inline double logarithm(double value)
{
    if (!(value > 0))
        throw RuntimeError(RuntimeError::InvalidCall);
    return std::log(value);
}

inline double squareRoot(double value)
{
    if (!(value >= 0))
        throw RuntimeError(RuntimeError::InvalidCall);
    return std::sqrt(value);
}

// Returns 0 if the divisor is 0. Other results aren't checked.
inline double quotientOrZero(double dividend, double divisor)
{
    return divisor == 0 ? 0 : dividend / divisor;
}
