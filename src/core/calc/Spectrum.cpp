#include "Spectrum.h"

#include <algorithm>

// The transform splits the remainder of a polynomial divided by x²ʰ - r² into the remainders for xʰ - r and xʰ + r.
// Each of these is split in the same way, so the splits form a binary tree. Split 1 is the first, and splits 2k and 2k
// + 1 follow split k. This function returns the r of each split.
Spectrum::Roots Spectrum::rootsInSplitOrder(size_t n)
{
    Roots roots(std::max<size_t>(n, 2));
    roots[1] = std::sqrt(std::complex<double>(0, 1));
    for (size_t split = 2; split < n; split += 2) {
        // The remainder for xʰ - r is split next with the square root of r, and the remainder for xʰ + r with that of
        // -r. The latter is the former one multiplied by i.
        roots[split] = std::sqrt(roots[split / 2]);
        roots[split + 1] = {-roots[split].imag(), roots[split].real()};
    }
    return roots;
}

namespace {

// A complex number. std::complex would be slower, because it checks every product for infinity.
struct Value {
    double real, imag;

    Value operator+(Value other) const { return {real + other.real, imag + other.imag}; }
    Value operator-(Value other) const { return {real - other.real, imag - other.imag}; }
    Value operator*(Value other) const
    {
        return {real * other.real - imag * other.imag, real * other.imag + imag * other.real};
    }
};

// Carries out one of the steps of a fast Fourier transform. Each step combines the values in pairs that lie `distance`
// places apart: `combine` returns the two values that replace a pair. The pairs in a group of 2 * distance values share
// a complex constant, which `combine` also gets.
//
// `distance` is a number, or an std::integral_constant, with which the compiler makes faster loops. For this reason
// __restrict also says that the real and the imaginary parts don't overlap.
void combinePairsAtDistance(std::vector<double> &realThenImaginary, auto distance, const Spectrum::Roots &roots,
                            auto combine)
{
    const size_t n = realThenImaginary.size() / 2, groups = n / (2 * distance);
    double *__restrict real = realThenImaginary.data(), *__restrict imag = real + n;
    for (size_t group = 0; group < groups; ++group) {
        const std::complex<double> constant = roots[groups + group]; // before it are those of steps with fewer groups
        const Value root{constant.real(), constant.imag()};
        for (size_t k = 0; k < distance; ++k) {
            const size_t low = 2 * distance * group + k, high = low + distance;
            const auto [first, second] = combine(Value{real[low], imag[low]}, Value{real[high], imag[high]}, root);
            real[low] = first.real;
            imag[low] = first.imag;
            real[high] = second.real;
            imag[high] = second.imag;
        }
    }
}

// Calls combinePairsAtDistance. If `distance` is 1, 2 or 4, it is passed as a constant, because such short loops are
// only fast if the compiler knows their length.
void combinePairsFast(std::vector<double> &realThenImaginary, size_t distance, const Spectrum::Roots &roots,
                      auto combine)
{
    switch (distance) {
    case 1:
        return combinePairsAtDistance(realThenImaginary, std::integral_constant<size_t, 1>(), roots, combine);
    case 2:
        return combinePairsAtDistance(realThenImaginary, std::integral_constant<size_t, 2>(), roots, combine);
    case 4:
        return combinePairsAtDistance(realThenImaginary, std::integral_constant<size_t, 4>(), roots, combine);
    default:
        return combinePairsAtDistance(realThenImaginary, distance, roots, combine);
    }
}

}

void Spectrum::transform(std::span<const double> numbers, const Roots &roots)
{
    // For n values, xⁿ is i. So number n + k is added to number k as its imaginary part. m_parts has the imaginary
    // parts behind all real ones, so the numbers are simply copied.
    std::fill(std::ranges::copy(numbers, m_parts.begin()).out, m_parts.end(), 0);
    for (size_t distance = size() / 2; distance > 0; distance /= 2)
        combinePairsFast(m_parts, distance, roots, [](Value low, Value high, Value root) {
            return std::pair(low + high * root, low - high * root);
        });
}

std::span<const double> Spectrum::invertInPlaceUnscaled(const Roots &roots)
{
    for (size_t distance = 1; distance < size(); distance *= 2)
        combinePairsFast(m_parts, distance, roots, [](Value low, Value high, Value root) {
            return std::pair(low + high, (low - high) * Value{root.real, -root.imag});
        });
    return m_parts;
}

void Spectrum::clear()
{
    std::ranges::fill(m_parts, 0);
}

void Spectrum::addProduct(const Spectrum &a, const Spectrum &b)
{
    const size_t n = size();
    double *__restrict sum = m_parts.data();
    for (size_t k = 0; k < n; ++k) {
        const Value product = Value{a.m_parts[k], a.m_parts[n + k]} * Value{b.m_parts[k], b.m_parts[n + k]};
        sum[k] += product.real;
        sum[n + k] += product.imag;
    }
}
