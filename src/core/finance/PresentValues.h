#pragma once

#include <vector>

// Calculates what payments in later years are worth today, within an analysis period. The first year of
// operation is year 0, and its payments aren't discounted. (Interest tables usually discount the first year,
// too.) Rates are percent a year.
class PresentValues
{
public:
    PresentValues(double discountRate, int numberOfYears);

    // Returns the present value of a yearly payment for each year of the period. The payment starts with `amount` in
    // year 0 and grows with the escalation rate. It is due only from `firstYear` on; the values before are 0.
    std::vector<double> escalating(double amount, double escalationRate, int firstYear = 0) const;

    // Returns the present value of all payments together, if the same amount is due every year.
    double constant(double amount) const { return amount * factorSum(0, m_years); }

    // Returns the present value of all replacements within the period. Equipment is replaced at the end of its life,
    // which is given in years, for half of its first cost. A life of 0 means that it is never replaced.
    double replacement(double cost, int life) const;

    // Returns the salvage value at the end of the period: the cost less the discounted depreciation. If the equipment
    // was replaced, this is the value of the last replacement, or the sum for all replacements.
    enum class Cycles { Last, All };
    double salvage(double cost, int life, Cycles) const;
    double groundLoopSalvage(double cost) const;

    // These two return the present value of the depreciation within the period. `basis` is the cost to be depreciated.
    double straightLine(double basis, int schedule) const;
    double acceleratedRecovery(double basis) const; // by MACRS

private:
    double factorSum(int firstYear, int endYear) const; // without endYear itself
    std::vector<int> replacementYears(int life) const;

    double m_discountRate;
    int m_years;
    std::vector<double> m_factors; // of years 0 to m_years
};
