#include "Launchers.h"

#include "ui/loads/frmAvgBlock.h"

// A loads window without a catalogue of heat pumps isn't shown.
template <class Window> static ChildWindow *openLoads(Shell &shell)
{
    auto *window = new Window(shell);
    if (window->kvnTotalSeriesCount() > 0)
        return window;
    delete window;
    return nullptr;
}

std::vector<Launcher> launchers = {
    {"mnuAvgBlock", "frmAvgBlock", openLoads<frmAvgBlock>},
};

std::vector<DesignLauncher> designLaunchers = {
};
