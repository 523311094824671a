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
    const size_t now = m_inputs.size(), span = level.span, finished = now / span % spansInNext;
    if (level.inputs.size() < finished) {
        const std::span late = std::span(m_response).subspan((finished - 1) * span);
        level.responses.emplace_back(span).transform(late.first(std::min(2 * span, late.size())), m_roots);
        level.inputs.emplace_back(span);
    }
    level.inputs[finished - 1].transform(std::span(m_inputs).last(span), m_roots);

    level.sums.clear();
    for (size_t age = 0; age < finished; ++age)
        level.sums.addProduct(level.inputs[finished - 1 - age], level.responses[age]);
    // Only the second half of the result is used. The first half is wrong, because values from beyond the end were
    // added to it.
    const std::span added = level.sums.unscaledInverse(m_roots).last(span);
    for (size_t k = 0; k < std::min(span, m_sums.size() - now); ++k)
        m_sums[now + k] += added[k] * (1.0 / double(span));
}
