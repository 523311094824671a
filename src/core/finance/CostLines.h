#pragma once

#include "FinanceResults.h"

enum class Period { Annual, LifeCycle };

// A line of a cost table, such as "Energy". The Results tab, the graphs and the reports all show these lines.
struct CostLine {
    const char *name;
    std::vector<Text> words; // the parts of the caption, such as "Installation" and "Equipment"
    double LifeCycleCosts::*member;
    // The numbers of the boxes that show this cost on the Results tab. Fixed costs have no annual box.
    int lifecycleBox, annualBox = -1;
    bool credit = false; // whether the value is subtracted from the total, although it is stored as a positive one
    bool geothermalOnly = false;
    const char *printedSeparator = " - "; // the text between the parts of the caption in reports
    std::optional<Text> printedAs;        // a special caption for reports; usually empty

    QString caption() const;        // returns the caption for the Results tab
    QString printedCaption() const; // returns the caption for reports
    int boxNumber(Period period) const { return period == Period::Annual ? annualBox : lifecycleBox; }
    bool isFixed() const { return annualBox < 0; }
    double costIn(const CostSummary &, Period) const; // returns 0 for a fixed cost in the annual table
};

const std::vector<CostLine> &variableCostLines();
const std::vector<CostLine> &fixedCostLines(); // lines for life-cycle tables; annual tables don't have them
CostLine totalLine(Period);
