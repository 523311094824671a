#pragma once

#include <optional>

// These functions ask the user what to import, print or save, before a graph window does so. They return nothing if the
// user cancels.

enum class GraphSteps { Monthly, Hourly };
std::optional<GraphSteps> Graph2DOptions();

enum class GraphScope { Current, All };
std::optional<GraphScope> Graph2DPrintOptions();
std::optional<GraphScope> Graph2DSaveOptions();
