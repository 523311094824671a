#pragma once

#include "LayoutSettings.h"
#include "PipingDocument.h"

#include "core/base/TextTable.h"
#include "core/base/Units.h"

// Texts for the piping elements in the tree and in the review table.

inline constexpr ByFlowCase<Text> flowCaseNames{Text::PeakLoad, Text::Equipment, Text::Purge};
QString displayQuantityName(DisplayQuantity);

// Returns the element's caption in the tree: its name and the quantities that the user chose. The values of the return
// pipe are in parentheses, and the pressure drop of the whole branch is in brackets: "Loop A     | 12.00 gpm | (12.00
// gpm) |  [12.3 ft. hd] | ".
QString elementCaption(const PipingUnit &, const DisplayOptions &, FlowCase, Units);

// The contents of the review table, which lists the elements with the quantities that the user chose.
struct ElementReview {
    TextTable table;     // has a row for each pipe pair, each circuit or both, as the user chose
    QStringList keys;    // the key of the element in each row
    int textColumns = 1; // the first columns contain text, not numbers: the name, and the group name if it is shown
};
ElementReview tableOfElements(const PipingDocument &, const DisplayOptions &, Units);
