#pragma once

#include "core/design/DesignDocument.h"

#include <functional>

class DesignWindow;
class PageColumn;

struct SoilPropertiesOptions {
    std::function<SoilInputs &()> soil;
    double conductivity, diffusivity;      // what replaces an impossible value
    bool offersOther = false;              // the list has an entry for soils that are none of its types
    std::function<void()> changed = [] {}; // after every change
};

// Adds the undisturbed ground temperature and the soil's type, conductivity and diffusivity.
void addSoilProperties(DesignWindow &window, PageColumn *column, const SoilPropertiesOptions &options);
