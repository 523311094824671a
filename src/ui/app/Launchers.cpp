#include "Launchers.h"

#include "frmDesignerDetails.h"

template <class Window> static ChildWindow *open(Shell &shell)
{
    return new Window(shell);
}

std::vector<Launcher> launchers = {
    {"mnuDesignerInformation", "frmDesignerDetails", open<frmDesignerDetails>},
};

std::vector<DesignLauncher> designLaunchers = {
};
