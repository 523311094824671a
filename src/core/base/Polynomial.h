#pragma once

#include <optional>
#include <vector>

// Fits a polynomial to points by least squares and returns its coefficients, beginning with the constant. Returns
// nothing if there are fewer different values of x than coefficients, or if a coefficient is too large.
std::optional<std::vector<double>> FitPolynomial(const std::vector<double> &x, const std::vector<double> &y, int order);

// Does the same, but throws an error with the message "Fitting error." instead of returning nothing.
std::vector<double> requirePolynomial(const std::vector<double> &x, const std::vector<double> &y, int order);
