#pragma once

#include "LayoutSettings.h"
#include "PipingDocument.h"

#include "core/base/TextTable.h"
#include "core/base/Units.h"

// Texts for the piping elements in the tree and in the review table.

inline constexpr ByFlowCase<Text> flowCaseNames{Text::PeakLoad, Text::Equipment, Text::Purge};
QString displayQuantityName(DisplayQuantity);

// Returns the element's name, followed by the quantities that the user chose:
// "Loop A     | 12.00 gpm | (12.00 gpm) |  [12.3 ft. hd] | ".
QString elementCaption(const PipingUnit &, const DisplayOptions &, FlowCase, Units);

struct ElementReview {
    TextTable table;     // one row for each element of the kinds to be shown
    QStringList keys;    // the elements' keys, row by row
    int textColumns = 1; // number of leading columns with text: name and group name
};
ElementReview reviewElements(const PipingDocument &, const DisplayOptions &, Units);
