#pragma once

#include "core/finance/FinanceDocument.h"
#include "ui/reports/ReportFrame.h"

enum class FinanceForm { Concise, Detailed, ConciseInputs, DetailedInputs, Comparison };
inline constexpr std::array financeFormNames{Text::ConciseForm, Text::DetailedForm, Text::ConciseInputsForm,
                                             Text::DetailedInputsForm, Text::FinancialAnalysis};

// Returns a report on the analysis. The detailed forms include all conventional systems that are in use. The comparison
// only has the conventional system that is selected in the window.
report::Report financeReport(const FinanceDocument &, FinanceForm, const PrintContext &);
