#pragma once

#include "FinanceResults.h"

enum class Period { Annual, LifeCycle };

// A line of a cost table. The Results tab, the graphs and the reports all use the same lines.
struct CostLine {
    const char *name;
    std::vector<Text> words;
    double LifeCycleCosts::*member;
    // Indices of the cells for this cost on the Results tab. Fixed costs have no annual cell.
    int lifecycleCell, annualCell = -1;
    bool credit = false; // stored as a positive value, but subtracted from the total
    bool geothermalOnly = false;
    const char *printedJoint = " - ";   // joins the words in reports
    std::optional<Text> printedAs;      // replaces the words in reports

    QString caption() const; // on the Results tab
    QString printedCaption() const;
    int cell(Period period) const { return period == Period::Annual ? annualCell : lifecycleCell; }
    bool isFixed() const { return annualCell < 0; }
    double of(const CostSummary &, Period) const;
};

const std::vector<CostLine> &variableCostLines();
const std::vector<CostLine> &fixedCostLines(); // only for life-cycle tables
CostLine totalLine(Period);
