#pragma once

#include "core/design/DesignDocument.h"
#include "ui/base/Rows.h"

class DesignWindow;

struct SoilPropertiesOptions {
    double conductivity, diffusivity; // what replaces an impossible value
    bool offersOther = false;         // the list has an entry for soils that are none of its types
};

struct SoilRows {
    Row type, buttons;
};

// Adds the undisturbed ground temperature and the soil's type, conductivity and diffusivity.
SoilRows addSoilProperties(DesignWindow &window, PageColumn *column, SoilInputs &soil,
                           const SoilPropertiesOptions &options);
