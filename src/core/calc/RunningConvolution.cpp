#include "RunningConvolution.h"

#include <algorithm>

static constexpr size_t directSpan = 32, spansInNext = 16;

RunningConvolution::RunningConvolution(std::vector<double> response)
    : m_response(std::move(response)), m_sums(m_response.size())
{
    m_inputs.reserve(m_response.size());
    for (size_t span = directSpan; span < m_response.size(); span *= spansInNext)
        m_levels.push_back({span});
    if (!m_levels.empty())
        m_roots = Spectrum::rootsInSplitOrder(m_levels.back().span);
}

double RunningConvolution::add(double input)
{
    const size_t now = m_inputs.size();
    if (now > 0 && now % directSpan == 0)
        addFinishedSpans(*std::find_if(m_levels.rbegin(), m_levels.rend(),
                                       [now](const Level &level) { return now % level.span == 0; }));
    m_inputs.push_back(input);
    double earlier = m_sums[now];
    for (size_t age = now % directSpan; age > 0; --age)
        earlier += m_inputs[now - age] * m_response[age];
    return earlier + input * m_response[0];
}

// Adds the effect of earlier inputs to many later sums at once, with Fourier transforms. For this, the inputs are
// divided into spans of 32, and on the next levels into longer spans of 16 · 32 = 512, 16 · 512 = 8192 and so on.
//
// Example: after 1120 = 2 · 512 + 3 · 32 inputs, a span of 32 begins. The last three spans of 32 then affect the next
// 32 sums. The 1024 inputs before were already added to these sums when the present span of 512 began.
//
// Call this for the highest level on which a span begins now.
void RunningConvolution::addFinishedSpans(Level &level)
{
    const size_t now = m_inputs.size(), span = level.span;
    const size_t finished = now / span % spansInNext; // 3 in the example; never 0, because no longer span begins now
    const size_t latest = finished - 1;
    const bool needsNewSpectra = level.inputSpectra.size() < finished; // never before were there so many finished spans
    if (needsNewSpectra) {
        // The part of the response by which the oldest of these spans affects the new one. In the example, the first
        // new sum comes 65 to 96 places after the inputs of the oldest span, and the last one 96 to 127 places. So the
        // part has the values 64 to 127: two spans.
        const std::span remaining = std::span(m_response).subspan(latest * span);
        const std::span part = remaining.first(std::min(2 * span, remaining.size()));
        level.responseSpectra.emplace_back(span).transform(part, m_roots);
        level.inputSpectra.emplace_back(span);
    }
    level.inputSpectra[latest].transform(std::span(m_inputs).last(span), m_roots);

    // Multiplying spectra gives the convolution of their values.
    level.sumSpectrum.clear();
    for (size_t age = 0; age < finished; ++age) // the latest span has age 0
        level.sumSpectrum.addProduct(level.inputSpectra[latest - age], level.responseSpectra[age]);
    // One span of inputs and two of the response make a convolution of three spans: a, b and c. A Spectrum has room for
    // only two, and returns a - c and b. The second one, b, belongs to the new sums.
    const std::span added = level.sumSpectrum.invertInPlaceUnscaled(m_roots).last(span);
    const double scale = 1.0 / double(span); // the inverse transform returns values that are `span` times too large
    for (size_t k = 0; k < std::min(span, m_sums.size() - now); ++k)
        m_sums[now + k] += added[k] * scale;
}
