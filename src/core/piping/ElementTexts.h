#pragma once

#include "LayoutSettings.h"
#include "PipingDocument.h"

#include "core/base/TextTable.h"
#include "core/base/Units.h"

// The elements as the tree and the review table show them.

inline constexpr ByFlowCase<Text> flowCaseNames{Text::PeakLoad, Text::Equipment, Text::Purge};
QString displayQuantityName(DisplayQuantity);

// The name, then the chosen quantities: "Loop A     | 12.00 gpm | (12.00 gpm) |  [12.3 ft. hd] | ".
QString elementCaption(const PipingUnit &, const DisplayOptions &, FlowCase, Units);

struct ElementReview {
    TextTable table;     // a row for each element of the chosen kinds, in the order of adding
    QStringList keys;    // of the rows
    int wordColumns = 1; // the name, and the group's if it is chosen
};
ElementReview reviewElements(const PipingDocument &, const DisplayOptions &, Units);
