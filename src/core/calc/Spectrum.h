#pragma once

#include <complex>
#include <span>
#include <vector>

// The Fourier transform of 2n real numbers, for fast convolutions. The product of two spectra is the spectrum of the
// convolution of their numbers. A full convolution has about 4n numbers. Here number 2n + k is subtracted from number
// k, so that 2n numbers remain.
//
// In terms of mathematics, the numbers are the coefficients of a polynomial, and the spectrum has the values of this
// polynomial at the n roots of xⁿ = i. This transform needs no sorting and no steps before or after it: R. Crandall and
// B. Fagin, "Discrete weighted transforms and large-integer arithmetic", Math. Comp. 62 (1994).
class Spectrum
{
public:
    using Roots = std::vector<std::complex<double>>;
    // Returns the constants for transform() and invertInPlaceUnscaled(). They are valid for spectra of this n and of
    // every smaller n.
    static Roots rootsInSplitOrder(size_t n);

    explicit Spectrum(size_t n) : m_parts(2 * n) {} // n must be a power of two

    // Calculates the spectrum of these numbers. There can be up to 2n of them, with the n of the constructor. Missing
    // numbers are taken as 0.
    void transform(std::span<const double> numbers, const Roots &);

    // Reverses transform(): returns the 2n numbers that have this spectrum, each multiplied by n. Overwrites the
    // spectrum.
    std::span<const double> invertInPlaceUnscaled(const Roots &);

    void clear();
    void addProduct(const Spectrum &, const Spectrum &);

private:
    size_t size() const { return m_parts.size() / 2; }

    // First all real parts and then all imaginary parts. In this order the compiler can process several values at a
    // time.
    std::vector<double> m_parts;
};
