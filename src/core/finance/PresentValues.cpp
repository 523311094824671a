#include "PresentValues.h"

#include "core/base/Arithmetic.h"

#include <algorithm>
#include <array>
#include <numeric>

static constexpr double replacedShare = 0.5; // the cost of a replacement divided by the first cost

PresentValues::PresentValues(double discountRate, int numberOfYears)
    : m_discountRate(discountRate), m_years(numberOfYears), m_factors{1}
{
    for (int year = 1; year <= m_years; ++year)
        m_factors.push_back(quotientOrThrow(m_factors.back(), 1 + discountRate / 100));
}

double PresentValues::factorSum(int firstYear, int yearAfterLast) const
{
    return std::accumulate(m_factors.begin() + std::min(firstYear, yearAfterLast), m_factors.begin() + yearAfterLast,
                           0.0);
}

std::vector<double> PresentValues::escalating(double amount, double escalationRate, int freeYears) const
{
    // The constructor has checked that the divisor isn't 0.
    const double growth = (1 + escalationRate / 100) / (1 + m_discountRate / 100);
    std::vector<double> values(m_years);
    for (int year = 0; year < m_years; ++year, amount *= growth)
        values[year] = year < freeYears ? 0 : amount;
    return values;
}

std::vector<int> PresentValues::replacementYears(int life) const
{
    std::vector<int> years;
    for (int year = life; life > 0 && year < m_years; year += life)
        years.push_back(year);
    return years;
}

double PresentValues::replacement(double firstCost, int life) const
{
    double value = 0;
    for (const int year : replacementYears(life))
        value += replacedShare * firstCost * m_factors[year];
    return value;
}

// Returns what equipment is still worth at the end of the analysis period: its cost minus its depreciation, both as
// present values. Equipment loses the same part of its cost in each year.
//
// If it was replaced, the value is that of the last replacement, or the sum for all. The sum is a simplified rule: it
// treats all replacements alike, as if each were kept and depreciated until the end of the period.
double PresentValues::salvage(double cost, int life, SalvageOf salvaged) const
{
    if (life <= 0)
        return 0;
    std::vector<int> years = replacementYears(life);
    const bool neverReplaced = years.empty();
    if (neverReplaced)
        return cost - ofYearlyPayment(cost / life);
    if (salvaged == SalvageOf::LastReplacement)
        years = {years.back()};

    const double replacementCost = replacedShare * cost;
    // Another simplification: the cost of every replacement is discounted like that of the first, which comes after one
    // life. Only the depreciation depends on the year of the replacement.
    const double discountFactor = m_factors[life];
    double value = 0;
    for (const int year : years) {
        // Each year until the end of the period takes the same part of the cost: 1 / life.
        const int firstDepreciated = year + 1, yearAfterLast = m_years + 1;
        const double depreciatedShare = factorSum(firstDepreciated, yearAfterLast) / life;
        value += replacementCost * (discountFactor - depreciatedShare);
    }
    return value;
}

// A ground loop loses a fiftieth of its cost in each year. If the period is longer than half of the loop's life, all
// these losses are doubled.
double PresentValues::groundLoopSalvage(double cost) const
{
    constexpr int life = 50;
    const int lossFactor = m_years > life / 2 ? 2 : 1;
    return std::max(cost - lossFactor * ofYearlyPayment(cost / life), 0.0);
}

double PresentValues::straightLine(double basis, int schedule) const
{
    return schedule > 0 ? basis / schedule * factorSum(0, std::min(schedule, m_years)) : 0;
}

double PresentValues::acceleratedRecovery(double basis) const
{
    // The share of the cost that can be depreciated in each year. Source: IRS Publication 946, table A-1, five-year
    // property, half-year convention.
    static constexpr std::array shares{0.2, 0.32, 0.192, 0.1152, 0.1152, 0.0576};
    const auto end = shares.begin() + std::min(int(shares.size()), m_years);
    return basis * std::inner_product(shares.begin(), end, m_factors.begin(), 0.0);
}
