#pragma once

#include <complex>
#include <span>
#include <vector>

// 2n real numbers, seen as the coefficients of a polynomial, are known by its values at the n roots of xⁿ = i. The
// product of two such spectra belongs to the convolution of their numbers; what passes the end comes in again at the
// start, with the other sign. This Fourier transform of real data needs no sorting and no steps before or after it:
// R. Crandall and B. Fagin, "Discrete weighted transforms and large-integer arithmetic", Math. Comp. 62 (1994).
class Spectrum
{
public:
    using Roots = std::vector<std::complex<double>>;
    static Roots roots(size_t n); // serve every smaller n too

    explicit Spectrum(size_t n) : m_parts(2 * n) {} // a power of two

    void transform(std::span<const double> numbers, const Roots &); // those missing to 2n are 0
    std::span<const double> transformBack(const Roots &);           // n times the numbers, in place of the spectrum

    void clear();
    void addProduct(const Spectrum &, const Spectrum &);

private:
    size_t size() const { return m_parts.size() / 2; }

    std::vector<double> m_parts; // all real parts, then all imaginary ones: the compiler can take several at a time
};
