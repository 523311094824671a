#pragma once

#include "PipingNetwork.h"
#include "PipingNotice.h"

#include <optional>

// Returns a notice about the first root that is an open loop: a pipe pair without anything below it. Returns nothing if
// there is no such root.
std::optional<PipingNotice> noticeOfOpenRoot(const PipingNetwork &);

// Returns notices about pipes whose type isn't made in their size, one notice for each such size and type. Older files
// may contain these pipes. They are calculated with the diameters in the file.
std::vector<PipingNotice> noticesOfPipesNotMade(const PipingNetwork &, const std::vector<int> &places);

// Returns a message that names the pipes whose inner diameter isn't that of the catalogue. Returns an empty text if there
// are none. Projects from before a correction of the catalogue have such pipes. They are calculated with these diameters.
QString messageOnFormerCatalogue(const PipingNetwork &);

// Returns the notices about the first fault in a tree, whose elements are given in depth-first order. Returns an empty
// list if the tree has no fault.
std::vector<PipingNotice> noticesOfFirstFault(const PipingNetwork &, const std::vector<int> &subTree);
