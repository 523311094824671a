#pragma once

#include <optional>

// What a graph window asks before it imports, prints or saves.

std::optional<int> Graph2DOptions();      // 0 monthly data, 1 hourly data; nothing after Cancel
std::optional<int> Graph2DPrintOptions(); // 0 the current graph, 1 all of them
