#include "Launchers.h"

#include "ui/graphs/ResultsGraph.h"

std::vector<Launcher> launchers = {
    {"mnuGraphData", "frmEcGraph2D", [](Shell &shell) -> ChildWindow * { return new ResultsGraph(shell); }, false},
};

std::vector<DesignLauncher> designLaunchers = {
};
