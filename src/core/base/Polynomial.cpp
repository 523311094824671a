/*
 * Fits a polynomial by adding up the normal equations point by point and then solving them in
 * place. Too few different values of x are refused before this work. A system that turns out
 * singular while it is solved is caught afterwards, by its coefficients. requirePolynomial turns
 * both empty results into one error.
 */
#include "Polynomial.h"

#include "RuntimeError.h"

#include <algorithm>
#include <cmath>
#include <set>

// Solves the linear equations a * x = b by Gauss-Jordan elimination with partial pivoting. Stores the solution x in b
// and overwrites a.
static void solveLinearEquationsInPlace(std::vector<std::vector<double>> &a, std::vector<double> &b)
{
    const size_t size = b.size();
    for (size_t k = 0; k < size; ++k) {
        size_t pivot = k;
        for (size_t row = k + 1; row < size; ++row) {
            // Taking the largest entry avoids a zero divisor as long as a row from k on has
            // another value in this column. If all are zero, the division leaves infinity or
            // not-a-number in b, which FitPolynomial checks for.
            if (std::abs(a[row][k]) > std::abs(a[pivot][k]))
                pivot = row;
        }
        std::swap(a[k], a[pivot]);
        std::swap(b[k], b[pivot]);
        // Copied first, because the loop changes a[k][k] itself to 1. The same holds for `factor`
        // below.
        const double divisor = a[k][k];
        for (size_t column = k; column < size; ++column)
            a[k][column] /= divisor;
        b[k] /= divisor;
        // Rows above k are cleared too, so b holds the solution without back substitution.
        for (size_t row = 0; row < size; ++row) {
            if (row == k)
                continue;
            const double factor = a[row][k];
            for (size_t column = k; column < size; ++column)
                a[row][column] -= a[k][column] * factor;
            b[row] -= b[k] * factor;
        }
    }
}

static bool hasEnoughDifferentValues(const std::vector<double> &values, size_t count)
{
    std::set<double> different;
    for (auto value = values.begin(); value != values.end() && different.size() < count; ++value)
        different.insert(*value);
    return different.size() == count;
}

std::optional<std::vector<double>> FitPolynomial(const std::vector<double> &x, const std::vector<double> &y, int order)
{
    const size_t terms = order + 1;
    if (!hasEnoughDifferentValues(x, terms))
        return {};
    std::vector<std::vector<double>> normal(terms, std::vector<double>(terms));
    std::vector<double> rightSide(terms), powers(terms, 1);
    for (size_t point = 0; point < x.size(); ++point) {
        // powers[0] stays 1 for the constant. With order 2 and x = 3, the powers are 1, 3 and 9,
        // and normal[1][2] grows by 27.
        for (size_t i = 1; i < terms; ++i)
            powers[i] = powers[i - 1] * x[point];
        for (size_t row = 0; row < terms; ++row) {
            for (size_t column = 0; column < terms; ++column)
                normal[row][column] += powers[row] * powers[column];
            rightSide[row] += powers[row] * y[point];
        }
    }
    solveLinearEquationsInPlace(normal, rightSide);
    const std::vector<double> &coefficients = rightSide;
    if (!std::ranges::all_of(coefficients, [](double term) { return std::isfinite(term); }))
        return {};
    return coefficients;
}

std::vector<double> requirePolynomial(const std::vector<double> &x, const std::vector<double> &y, int order)
{
    if (const auto fitted = FitPolynomial(x, y, order))
        return *fitted;
    throw RuntimeError::withMessage(RuntimeError::InvalidCall, "Fitting error.");
}
