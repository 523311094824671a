#pragma once

#include <optional>

// What a graph window asks before it imports, prints or saves; nothing after Cancel.

enum class GraphSteps { Monthly, Hourly };
std::optional<GraphSteps> Graph2DOptions();

enum class GraphScope { Current, All };
std::optional<GraphScope> Graph2DPrintOptions();
std::optional<GraphScope> Graph2DSaveOptions();
