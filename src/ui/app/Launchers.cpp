#include "Launchers.h"

const std::vector<Launcher> launchers = {
};
