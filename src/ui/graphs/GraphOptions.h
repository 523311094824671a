#pragma once

#include <optional>

// Questions that a graph window asks before it imports, prints or saves. These functions
// return nothing if the user cancels.

enum class GraphSteps { Monthly, Hourly };
std::optional<GraphSteps> Graph2DOptions();

enum class GraphScope { Current, All };
std::optional<GraphScope> Graph2DPrintOptions();
std::optional<GraphScope> Graph2DSaveOptions();
