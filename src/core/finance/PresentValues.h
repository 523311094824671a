#pragma once

#include <vector>

// What money of later years is worth today, within an analysis period. Years of operation count from 0, and the first
// stands at face value: the factors are 1 + rate times those of an interest table. Rates are percent a year.
class PresentValues
{
public:
    PresentValues(double discountRate, int numberOfYears);

    // Year by year, of a payment that grows from its amount in year 0 and falls due from the first year on.
    std::vector<double> escalating(double amount, double escalationRate, int firstYear = 0) const;
    double constant(double amount) const { return amount * factorSum(0, m_years); } // of every year together

    // Equipment is renewed at half its first cost whenever its life ends within the period. A life of 0 never ends.
    double replacement(double cost, int life) const;

    // Cost less discounted depreciation; after replacements that of the last one, or of each.
    enum class Cycles { Last, All };
    double salvage(double cost, int life, Cycles) const;
    double groundLoopSalvage(double cost) const;

    // The write-offs that fall within the period.
    double straightLine(double basis, int schedule) const;
    double acceleratedRecovery(double basis) const; // MACRS

private:
    double factorSum(int firstYear, int endYear) const; // the end is not among them
    std::vector<int> replacementYears(int life) const;

    double m_discountRate;
    int m_years;
    std::vector<double> m_factors; // of years 0 to m_years
};
