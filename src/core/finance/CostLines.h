#pragma once

#include "FinanceResults.h"

enum class Period { Annual, LifeCycle };

// A line of a cost table. The Results tab, the graphs and the reports all walk these.
struct CostLine {
    const char *name;
    std::vector<Text> words;
    double LifeCycleCosts::*member;
    int lifecycleCell, annualCell = -1; // its place among the cells of the Results tab; a fixed cost has no annual one
    bool credit = false;                // stored positive, taken off the total
    bool geothermalOnly = false;
    const char *printedJoint = " - ";   // between its words
    std::optional<Text> printedAs;      // in place of its words

    QString caption() const; // on the Results tab
    QString printedCaption() const;
    int cell(Period period) const { return period == Period::Annual ? annualCell : lifecycleCell; }
    bool isFixed() const { return annualCell < 0; }
    double of(const CostSummary &, Period) const;
};

const std::vector<CostLine> &variableCostLines();
const std::vector<CostLine> &fixedCostLines(); // of the life cycle only
CostLine totalLine(Period);
