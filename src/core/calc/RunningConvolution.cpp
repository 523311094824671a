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
        m_roots = Spectrum::roots(m_levels.back().span);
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

void RunningConvolution::addFinishedSpans(Level &level)
{
    const size_t now = m_inputs.size(), span = level.span;
    // The number of spans that have ended since the present span of the next level began. This is at least 1: if a span
    // of the next level began now, add() would have chosen that level.
    const size_t finished = now / span % spansInNext, latest = finished - 1;
    const bool needsNewSpectra = level.inputs.size() < finished; // never before were there so many finished spans
    if (needsNewSpectra) {
        // The oldest span affects the new one by this part of the response.
        const std::span remaining = std::span(m_response).subspan(latest * span);
        level.responses.emplace_back(span).transform(remaining.first(std::min(2 * span, remaining.size())), m_roots);
        level.inputs.emplace_back(span);
    }
    level.inputs[latest].transform(std::span(m_inputs).last(span), m_roots);

    // Multiplying spectra gives the convolution of their values.
    level.sums.clear();
    for (size_t age = 0; age < finished; ++age) // the latest span has age 0
        level.sums.addProduct(level.inputs[latest - age], level.responses[age]);
    // Only the second half of the result is used. The first half is wrong, because a Spectrum subtracts the values
    // beyond the end of the result from it.
    const std::span added = level.sums.unscaledInverse(m_roots).last(span);
    for (size_t k = 0; k < std::min(span, m_sums.size() - now); ++k)
        m_sums[now + k] += added[k] * (1.0 / double(span));
}
