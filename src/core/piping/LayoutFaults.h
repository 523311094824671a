#pragma once

#include "PipingNetwork.h"
#include "PipingNotice.h"

#include <optional>

// The first root that is a pipe pair with nothing below it.
std::optional<PipingNotice> bareRoot(const PipingNetwork &);

// What the first fault of a tree has to say, depth first; nothing when its flows can be found.
std::vector<PipingNotice> firstFault(const PipingNetwork &, const std::vector<int> &subTree);
