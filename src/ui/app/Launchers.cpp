#include "Launchers.h"

std::vector<Launcher> launchers = {
};

std::vector<DesignLauncher> designLaunchers = {
};
