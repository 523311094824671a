#pragma once

#include "ConductivityDocument.h"

#include "core/base/Texts.h"

// Six checks show whether the readings in the analysed interval agree with the line-source model, see LineSource.h.

struct QualityCheck {
    Text name;
    size_t verdict;     // the index of the check's verdict in qualityPassed
    size_t row, column; // the indexes of the check's threshold in qualityThreshold

    double threshold(const ConductivityDocument &document) const { return document.qualityThreshold[row][column]; }
    bool passed(const TestResults &results) const { return results.qualityPassed[verdict]; }
};

namespace quality {
inline constexpr QualityCheck powerDeviation{Text::PowerStandardDeviation, 0, 0, 0};
inline constexpr QualityCheck temperature{Text::Temperature, 1, 1, 0};
inline constexpr QualityCheck flowRate{Text::FlowRate, 2, 2, 0};
inline constexpr QualityCheck slopeStability{Text::SlopeStability, 3, 3, 0};
inline constexpr QualityCheck powerVariation{Text::PowerVariation, 4, 0, 1};
inline constexpr QualityCheck groundwater{Text::WaterFlowTest, 5, 3, 1};
}

inline constexpr std::array qualityChecks{quality::powerDeviation, quality::powerVariation, // in the order shown
                                          quality::temperature,    quality::flowRate,
                                          quality::slopeStability, quality::groundwater};

// Makes all checks and stores their verdicts in the results. Call this when the results already contain the analysed
// interval and the averages of power and flow.
void CheckDataQuality(const ConductivityDocument &, TestResults &);
