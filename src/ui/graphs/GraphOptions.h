#pragma once

#include <optional>

enum class GraphSteps { Monthly, Hourly };
// Asks whether to import monthly or hourly data into a graph. Returns nothing if the user cancels.
std::optional<GraphSteps> Graph2DOptions();

enum class GraphScope { Current, All };
// These functions ask whether to print or save only the graph that is shown, or all graphs of the window. They return
// nothing if the user cancels.
std::optional<GraphScope> Graph2DPrintOptions();
std::optional<GraphScope> Graph2DSaveOptions();
