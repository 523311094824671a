#pragma once

#include "PipingNetwork.h"
#include "PipingNotice.h"

#include <optional>

// The first root that is a pipe pair with nothing below it.
std::optional<PipingNotice> bareRoot(const PipingNetwork &);

// Pipes of a size that their type doesn't come in, as an older file may hold them: they keep their diameters. Each size
// is told once.
std::vector<PipingNotice> pipesNotMade(const PipingNetwork &, const std::vector<int> &places);

// What the first fault of a tree has to say, depth first; nothing when its flows can be found.
std::vector<PipingNotice> firstFault(const PipingNetwork &, const std::vector<int> &subTree);
