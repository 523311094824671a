#pragma once

#include <complex>
#include <span>
#include <vector>

// The Fourier transform of 2n real numbers, for fast convolutions. The numbers are the coefficients of a polynomial,
// and the spectrum consists of the polynomial's values at the n roots of xⁿ = i. The product of two spectra is the
// spectrum of the convolution. Values beyond its end are added at its start with the opposite sign. This transform
// needs no sorting and no steps before or after it: R. Crandall and B. Fagin, "Discrete weighted transforms and
// large-integer arithmetic", Math. Comp. 62 (1994).
class Spectrum
{
public:
    using Roots = std::vector<std::complex<double>>;
    static Roots roots(size_t n); // also valid for every smaller n

    explicit Spectrum(size_t n) : m_parts(2 * n) {} // n must be a power of two

    void transform(std::span<const double> numbers, const Roots &); // missing numbers up to 2n are 0
    std::span<const double> transformBack(const Roots &);           // returns n times the numbers; the spectrum is lost

    void clear();
    void addProduct(const Spectrum &, const Spectrum &);

private:
    size_t size() const { return m_parts.size() / 2; }

    // All real parts and then all imaginary parts, so that the compiler can process several values at a time.
    std::vector<double> m_parts;
};
