#pragma once

#include <optional>
#include <vector>

// Fits a polynomial to points by least squares and returns its coefficients, beginning with the constant. Returns
// nothing if the points don't determine the polynomial, because there are fewer different values of x than
// coefficients, or if a coefficient isn't finite.
std::optional<std::vector<double>> FitPolynomial(const std::vector<double> &x, const std::vector<double> &y, int order);

// Returns the result of FitPolynomial. Throws an error with the message "Fitting error." if there is none.
std::vector<double> requirePolynomial(const std::vector<double> &x, const std::vector<double> &y, int order);
