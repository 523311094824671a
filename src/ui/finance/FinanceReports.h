#pragma once

#include "core/finance/FinanceDocument.h"
#include "ui/reports/ReportFrame.h"

enum class FinanceForm { Concise, Detailed, ConciseInputs, DetailedInputs, Comparison };
inline constexpr std::array financeFormNames{Text::ConciseForm, Text::DetailedForm, Text::ConciseInputsForm,
                                             Text::DetailedInputsForm, Text::FinancialAnalysis};

// The detailed forms add each conventional system that is in use; the comparison is with the current one.
report::Report financeReport(const FinanceDocument &, FinanceForm, const PrintContext &);
