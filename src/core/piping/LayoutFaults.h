#pragma once

#include "PipingNetwork.h"
#include "PipingNotice.h"

#include <optional>

// Returns a notice about the first root that isn't a circuit and has no children. Empty if there is no such root.
std::optional<PipingNotice> noticeOfOpenRoot(const PipingNetwork &);

// Returns notices about pipes in sizes that their type isn't made in, one for each size and type. Older files may hold
// such pipes. They are calculated with the diameters that the file gives.
std::vector<PipingNotice> noticesOfPipesNotMade(const PipingNetwork &, const std::vector<int> &places);

// Returns what to tell the user about the first fault of a tree, in depth-first order. Empty if the tree has no fault.
std::vector<PipingNotice> noticesOfFirstFault(const PipingNetwork &, const std::vector<int> &subTree);
