/*
 * Calculates a convolution whose inputs arrive one by one. For each input, add writes its direct
 * contributions into the sums up to the end of the current block. When a longer span of inputs is
 * complete, pass adds what it contributes to the sums after it. Both work ahead in m_sums, so a
 * sum is finished as soon as its own input has been added.
 */
#include "RunningConvolution.h"

#include <algorithm>
#include <bit>
#include <numbers>

namespace {

using Complex = std::complex<double>;
// Must be a power of two, so that the direct blocks end exactly where add calls pass. Otherwise
// some sums would miss contributions.
constexpr size_t directSpan = 128;

// std::complex looks for infinities in every product.
Complex product(Complex a, Complex b)
{
    return {a.real() * b.real() - a.imag() * b.imag(), a.real() * b.imag() + a.imag() * b.real()};
}

// exp(-πi·k/half) at [half + k], for every power of two below the size.
std::vector<Complex> unitRoots(size_t size)
{
    std::vector<Complex> roots(size);
    // Each level of a transform finds its roots in one piece from [half]. For half = 2, these are
    // 1 at [2] and -i at [3].
    for (size_t half = 1; half < size; half *= 2)
        for (size_t k = 0; k < half; ++k)
            roots[half + k] = std::polar(1.0, -std::numbers::pi * double(k) / double(half));
    return roots;
}

// The Fourier transform, its values in bit-reversed order. The way back starts from that order, so nothing is sorted.
void transform(std::vector<Complex> &data, const std::vector<Complex> &roots)
{
    for (size_t half = data.size() / 2; half > 0; half /= 2)
        for (size_t start = 0; start < data.size(); start += 2 * half) {
            Complex *low = &data[start], *high = low + half;
            const Complex *root = &roots[half];
            for (size_t k = 0; k < half; ++k) {
                // Both differences are needed before low[k] is overwritten.
                const double real = low[k].real() - high[k].real(), imag = low[k].imag() - high[k].imag();
                low[k] += high[k];
                high[k] = {real * root[k].real() - imag * root[k].imag(),
                           real * root[k].imag() + imag * root[k].real()};
            }
        }
}

// Undoes the steps of transform in reverse order, but without halving. The result is therefore too
// large by the factor data.size(), which pass allows for in the spectrum.
void transformBack(std::vector<Complex> &data, const std::vector<Complex> &roots)
{
    for (size_t half = 1; half < data.size(); half *= 2)
        for (size_t start = 0; start < data.size(); start += 2 * half) {
            Complex *low = &data[start], *high = low + half;
            const Complex *root = &roots[half];
            for (size_t k = 0; k < half; ++k) {
                const Complex turned = product(high[k], std::conj(root[k]));
                high[k] = low[k] - turned;
                low[k] += turned;
            }
        }
}

}

RunningConvolution::RunningConvolution(std::vector<double> response)
    : m_response(std::move(response)), m_sums(m_response.size())
{
    m_inputs.reserve(m_response.size());
    const size_t size = std::bit_ceil(std::max<size_t>(m_response.size(), 1));
    if (size > directSpan)
        m_twiddles = unitRoots(size);
    m_spectra.resize(size_t(std::bit_width(size)));
}

// Call this at most as often as the response has values.
double RunningConvolution::add(double input)
{
    const size_t now = m_inputs.size();
    // With 300 responses, input 130 reaches directly up to sum 255, and input 260 up to sum 299.
    const size_t spanEnd = std::min(now - now % directSpan + directSpan, m_sums.size());
    const double *response = m_response.data();
    double *sums = m_sums.data() + now;
    for (size_t age = 0; age < spanEnd - now; ++age)
        sums[age] += input * response[age];
    m_inputs.push_back(input);
    const double sum = m_sums[now];
    // After 384 inputs the span is 128, after 256 inputs it is 256.
    const size_t done = now + 1, span = done & -done; // the longest span that ends here: done's largest power of two
    if (span >= directSpan && done < m_sums.size())
        pass(span);
    return sum;
}

void RunningConvolution::pass(size_t length)
{
    std::vector<Complex> &spectrum = m_spectra[size_t(std::countr_zero(length))];
    if (spectrum.empty()) {
        // Twice the length is enough: products beyond the end wrap around into the first half,
        // which isn't read.
        spectrum.resize(2 * length);
        std::copy_n(m_response.begin(), std::min(2 * length, m_response.size()), spectrum.begin());
        transform(spectrum, m_twiddles);
        for (Complex &value : spectrum)
            value /= double(2 * length);
    }
    m_work.assign(2 * length, 0);
    std::copy(m_inputs.end() - std::ptrdiff_t(length), m_inputs.end(), m_work.begin());
    transform(m_work, m_twiddles);
    // Both factors are in the same bit-reversed order, so equal places belong together.
    for (size_t k = 0; k < m_work.size(); ++k)
        m_work[k] = product(m_work[k], spectrum[k]);
    transformBack(m_work, m_twiddles);

    // With 300 sums, a pass after 256 inputs fills only the remaining 44.
    const size_t now = m_inputs.size(), count = std::min(length, m_sums.size() - now);
    for (size_t k = 0; k < count; ++k)
        m_sums[now + k] += m_work[length + k].real();
}
