#pragma once

#include <vector>

// Calculates the present value of payments within the analysis period: what payments in later years are worth today.
// The first year of operation is year 0, and its payments aren't discounted. (Interest tables usually discount the
// first year, too.) All rates are in percent a year.
class PresentValues
{
public:
    PresentValues(double discountRate, int numberOfYears);

    // Returns the present values of a yearly payment, one for each year of the period. The payment is `amount` at
    // today's prices and grows with the escalation rate. In the first `freeYears` years nothing is paid, so their
    // values are 0.
    std::vector<double> escalating(double amount, double escalationRate, int freeYears = 0) const;

    // Returns the total present value if the same amount is paid in every year.
    double ofYearlyPayment(double amount) const { return amount * factorSum(0, m_years); }

    // Returns the present value of all replacements within the period. Equipment is replaced after `life` years, and a
    // replacement costs half of the first cost. A life of 0 means that the equipment is never replaced.
    double replacement(double firstCost, int life) const;

    enum class SalvageOf { LastReplacement, AllReplacements };

    // Returns the salvage value at the end of the period: the cost minus the discounted depreciation. If the equipment
    // was replaced, `SalvageOf` says whether this is the value of the last replacement or the sum for all replacements.
    // Returns 0 if the life is 0.
    double salvage(double cost, int life, SalvageOf) const;
    double groundLoopSalvage(double cost) const; // at least 0; ground loops aren't replaced

    // Return the present value of the depreciation within the period. `basis` is the cost that can be depreciated.
    // straightLine depreciates it in equal parts over `schedule` years, acceleratedRecovery by the US rules of MACRS.
    double straightLine(double basis, int schedule) const;
    double acceleratedRecovery(double basis) const;

private:
    // Returns the sum of the discount factors of the years from `firstYear` to `yearAfterLast` - 1.
    double factorSum(int firstYear, int yearAfterLast) const;
    // Returns the years in which equipment with this life is replaced. At the end of the period nothing is replaced.
    std::vector<int> replacementYears(int life) const;

    double m_discountRate;
    int m_years;
    std::vector<double> m_factors; // the discount factors of the years 0 to m_years
};
