#pragma once

#include "core/finance/FinanceDocument.h"
#include "ui/reports/ReportFrame.h"

enum class FinanceForm { Concise, Detailed, ConciseInputs, DetailedInputs, Comparison };
inline constexpr std::array financeFormNames{Text::ConciseForm, Text::DetailedForm, Text::ConciseInputsForm,
                                             Text::DetailedInputsForm, Text::FinancialAnalysis};

// Returns a report on the analysis. The detailed forms include each conventional system that is in use. The comparison
// shows only the current conventional system.
report::Report financeReport(const FinanceDocument &, FinanceForm, const PrintContext &);
