#pragma once

#include <optional>
#include <vector>

// The least-squares polynomial, constant term first; none when there are fewer different x than coefficients, or
// when these overflow.
std::optional<std::vector<double>> FitPolynomial(const std::vector<double> &x, const std::vector<double> &y, int order);

// The same, with "Fitting error." in place of none.
std::vector<double> requirePolynomial(const std::vector<double> &x, const std::vector<double> &y, int order);
